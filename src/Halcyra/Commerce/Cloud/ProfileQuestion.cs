using Halcyra.Storage;

namespace Halcyra.Commerce;

/// <summary>The player has played here and elsewhere, and one of the two can go on. The other one is kept as a file.</summary>
public sealed class ProfileQuestion(PlayerProfile local, PlayerProfile cloud)
{
    /// <summary>For looking at only.</summary>
    public PlayerProfile Local => local;
    public PlayerProfile Cloud => cloud;

    public bool IsAnswered { get; private set; }

    /// <summary>None: the player went away without a choice, and is asked again.</summary>
    public bool? TakesCloud { get; private set; }

    public void Answer(bool? takesCloud)
    {
        if (IsAnswered) return;
        (IsAnswered, TakesCloud) = (true, takesCloud);
    }
}
