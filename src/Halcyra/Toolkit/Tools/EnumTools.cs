namespace Halcyra.Toolkit;

public static class EnumTools
{
    /// <summary>A name, several with commas between them, or a number; everything else gives false and the zero value.</summary>
    public static bool TryParse<T>(string? text, bool ignoreCase, out T value) where T : struct, Enum => Enum.TryParse(text, ignoreCase, out value);

    /// <inheritdoc cref="TryParse{T}(string?, bool, out T)"/>
    public static bool TryParse<T>(string? text, out T value) where T : struct, Enum => TryParse(text, false, out value);
}
