using System.Runtime.CompilerServices;
using System.Text;

namespace Halcyra.Core;

/// <summary>
/// An interpolated text that is only put together when its category is verbose enough: written
/// <c>HcDebug.Log(Lc, Verbosity.Detailed, $"Found {count} cars.")</c>, a line that is gated off costs nothing.
/// </summary>
[InterpolatedStringHandler]
public readonly ref struct GatedMessage
{
    readonly StringBuilder? text;

    public GatedMessage(int literalLength, int formattedCount, LogCategory category, Verbosity verbosity, out bool passes)
    {
        passes = HcDebug.PassesVerbosity(verbosity, category);
        if (passes) text = new(literalLength + 16 * formattedCount);
    }

    public void AppendLiteral(string part) => text!.Append(part);

    public void AppendFormatted<T>(T value, string? format = null) =>
        text!.AppendFormat(System.Globalization.CultureInfo.InvariantCulture, format is null ? "{0}" : $"{{0:{format}}}", value);

    /// <summary>None when the line is gated off.</summary>
    internal string? Text => text?.ToString();
}
