namespace Brakka.Rules;

/// <summary>What the display says about a hit of at least so much damage.</summary>
public sealed class HitRating(int requiredDamage, int stars, string description)
{
    public const int MaxStars = 5;

    public int RequiredDamage => requiredDamage;
    public string Description => description;
    public int Stars { get; set => field = Math.Clamp(value, 0, MaxStars); } = Math.Clamp(stars, 0, MaxStars);
}
