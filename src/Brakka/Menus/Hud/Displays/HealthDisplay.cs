using Halcyra.World;
using Runtime.Ui;

namespace Brakka.Menus;

/// <summary>How much a car can still take. What it has just lost stays for a moment, in another colour.</summary>
[FindsParts]
public sealed class HealthDisplay : Component
{
    const float SmallestChange = 0.001f;

    public Image HealthBar = null!, DamageBar = null!;
    public Label? HealthText;

    /// <summary>Seconds until the lost part begins to go, and the part of the bar that goes in a second.</summary>
    public float CatchUpDelay = 1, HealthLerpSpeed = 0.5f;

    Pawn? pawn;
    float health, lost;
    int points;
    double changeTime;

    public Pawn? Pawn
    {
        get => pawn;
        set
        {
            pawn = value;
            health = lost = NormalizedHealth;
            Show();
        }
    }

    float NormalizedHealth => pawn.OrNull() is { MaxHealth: > 0 } shown ? (float)shown.Health / shown.MaxHealth : 0;

    protected override void Tick()
    {
        if (!pawn.Exists()) return;
        float now = NormalizedHealth;
        if (Math.Abs(now - health) > SmallestChange) (health, changeTime) = (now, Clock.Time);
        else if (lost == health && points == pawn.Health) return;
        if (Clock.Time - changeTime > CatchUpDelay) lost = Maths.MoveTowards(lost, health, HealthLerpSpeed * Clock.Delta);
        Show();
    }

    void Show()
    {
        points = pawn.OrNull()?.Health ?? 0;
        HealthBar.FillAmount = health;
        DamageBar.FillAmount = lost;
        if (HealthText.Exists()) HealthText.Text = NumberText.Of(points);
    }
}
