using Runtime.Ui;

namespace Halcyra.Core;

/// <summary>A line of the console.</summary>
public readonly record struct LogMessage(string Message, LogMessageType Type)
{
    public static readonly Color DefaultColor = new(1, 1, 1, 1);
    public static readonly Color WarningColor = new(1, 0.60784316f, 0, 1);
    public static readonly Color ErrorColor = new(1, 0.3529412f, 0.3529412f, 1);

    /// <summary>In its colour, for a label. Lists have colours of their own; sizes don't count, since anybody may have written it.</summary>
    public string RichMessage => $"<color={Color.ToHex()}>{Message.Replace("<size", RichText.Neutralise("<size"))}</color>";

    Color Color => Type switch
    {
        LogMessageType.Log => DefaultColor,
        LogMessageType.Warning => WarningColor,
        _ => ErrorColor,
    };
}
