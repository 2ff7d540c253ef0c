namespace Halcyra.Toolkit;

/// <summary>Writes numbers with other digits than ours, so that they are short to say and to type, like the code of a lobby.</summary>
public static class BaseEncoding
{
    public const string Base26 = "ABCDEFGHIJKLMNOPQRSTUVWXYZ";
    public const string Base62 = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789";
    public const string Base64 = Base62 + "+/";
    public const string Hex = "0123456789ABCDEF";

    /// <param name="alphabet">The digits, from 0 on.</param>
    public static string Encode(string alphabet, ulong number)
    {
        Span<char> digits = stackalloc char[64];
        int first = digits.Length;
        do
        {
            digits[--first] = alphabet[(int)(number % (ulong)alphabet.Length)];
            number /= (ulong)alphabet.Length;
        }
        while (number > 0);
        return new(digits[first..]);
    }

    /// <summary>Ends of lines around the text don't count. An empty text is 0.</summary>
    /// <exception cref="ArgumentException">It isn't such a number.</exception>
    public static ulong Decode(string alphabet, string text)
    {
        ulong number = 0;
        foreach (char digit in text.AsSpan().Trim("\r\n"))
        {
            int value = alphabet.IndexOf(digit);
            if (value < 0) throw new ArgumentException($"The provided encoding does not support the \"{digit}\" character.");
            try { number = checked(number * (ulong)alphabet.Length + (ulong)value); }
            catch (OverflowException) { throw new ArgumentException($"The number \"{text}\" is too large."); }
        }
        return number;
    }

    public static string EncodeBase26(ulong number) => Encode(Base26, number);
    public static ulong DecodeBase26(string text) => Decode(Base26, text);
    public static string EncodeBase62(ulong number) => Encode(Base62, number);
    public static ulong DecodeBase62(string text) => Decode(Base62, text);
    public static string EncodeBase64(ulong number) => Encode(Base64, number);
    public static ulong DecodeBase64(string text) => Decode(Base64, text);
    public static string EncodeHex(ulong number) => Encode(Hex, number);
    public static ulong DecodeHex(string text) => Decode(Hex, text);
}
