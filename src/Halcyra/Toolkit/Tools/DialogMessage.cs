using System.Globalization;

namespace Halcyra.Toolkit;

/// <summary>The two texts of a message.</summary>
public readonly record struct DialogMessage(string HeaderText, string BodyText)
{
    /// <summary>The same with "{0}" and so on filled in.</summary>
    public DialogMessage FormatBody(params object?[] arguments) => this with { BodyText = string.Format(CultureInfo.InvariantCulture, BodyText, arguments) };
}
