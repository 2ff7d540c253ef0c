using System.Globalization;
using System.Runtime.CompilerServices;
using System.Text;

namespace Halcyra.Core;

/// <summary>
/// A text that is only put together when its category is verbose enough: written
/// <c>HcDebug.Log(Lc, Verbosity.Detailed, $"Found {count} cars.")</c>, a line that is gated off costs nothing.
/// </summary>
[InterpolatedStringHandler]
public readonly ref struct GatedMessage
{
    readonly string plain = "";
    readonly StringBuilder? text;

    public GatedMessage(int literalLength, int formattedCount, LogCategory category, Verbosity verbosity, out bool passes)
    {
        passes = HcDebug.PassesVerbosity(verbosity, category);
        if (passes) text = new(literalLength + 16 * formattedCount);
    }

    GatedMessage(string plain) => this.plain = plain;

    public static implicit operator GatedMessage(string text) => new(text);

    public void AppendLiteral(string part) => text!.Append(part);

    public void AppendFormatted<T>(T value, string? format = null) =>
        text!.AppendFormat(CultureInfo.InvariantCulture, format is null ? "{0}" : $"{{0:{format}}}", value);

    public override string ToString() => text?.ToString() ?? plain;
}
