using Runtime.Ui;

namespace Halcyra.Core;

/// <summary>A line of the console.</summary>
public readonly record struct LogMessage(string Message, LogMessageType Type)
{
    public static readonly Color DefaultColor = new(1, 1, 1, 1);
    public static readonly Color WarningColor = new(1, 0.60784316f, 0, 1);
    public static readonly Color ErrorColor = new(1, 0.3529412f, 0.3529412f, 1);

    /// <summary>In its colour, for a label. Anybody may have written it, so marks of its own don't count.</summary>
    public string RichMessage => $"<color={Color.ToHex()}>{RichText.Neutralise(Message)}</color>";

    Color Color => Type switch
    {
        LogMessageType.Log => DefaultColor,
        LogMessageType.Warning => WarningColor,
        _ => ErrorColor,
    };
}
