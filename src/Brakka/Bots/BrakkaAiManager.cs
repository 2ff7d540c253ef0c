using System.Globalization;

namespace Brakka.Bots;

/// <summary>Knows what the drivers of the computer are called, and what they are like.</summary>
public sealed class BrakkaAiManager : AiManager
{
    /// <summary>A name a line.</summary>
    public TextAsset? BotNamesFile;

    /// <summary>For when all names are taken.</summary>
    public string FallbackBotNameFormat = "Bot {0}";

    public AiProfile[] Profiles = [];

    public static new BrakkaAiManager Instance => (BrakkaAiManager)AiManager.Instance;

    public IReadOnlyList<string> BotNames { get; private set; } = [];

    protected override void AwakeManager()
    {
        base.AwakeManager();
        BotNames = BotNamesFile.OrNull()?.Text.Split('\n', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries) ?? [];
    }

    /// <summary>Any that isn't taken.</summary>
    public string GetFreeName(IReadOnlyList<string> taken)
    {
        var free = BotNames.Except(taken).ToArray();
        return free.Length > 0 ? Chance.Pick(free) : string.Format(CultureInfo.InvariantCulture, FallbackBotNameFormat, taken.Count + 1);
    }
}
