/*
 * Checks that numbers written in several alphabets read back unchanged, that malformed hex is
 * refused with a telling message, and that network ids parse and format alike.
 */
using Brakka.Sessions;

namespace Tests.Sessions;

public class EncodingTests
{
    /// <summary>
    /// In Base26 the A is zero, so 26 = 1 * 26 + 0 gives "BA". Rows without a text check only the
    /// way there and back.
    /// </summary>
    [Theory]
    [InlineData(BaseEncoding.Base26, 0, "A")]
    [InlineData(BaseEncoding.Base26, 26, "BA")]
    [InlineData(BaseEncoding.Base26, 1_000_000_000, "DGEHTYM")]
    [InlineData(BaseEncoding.Base62, ulong.MaxValue, null)]
    [InlineData(BaseEncoding.Base64, (1ul << 53) + 1, null)]
    [InlineData(BaseEncoding.Hex, 255, "FF")]
    public void Numbers_come_back_exactly(string alphabet, ulong number, string? text)
    {
        string encoded = BaseEncoding.Encode(alphabet, number);
        if (text is not null) Assert.Equal(text, encoded);
        Assert.Equal(number, BaseEncoding.Decode(alphabet, encoded + "\r\n"));
    }

    /// <summary>
    /// Lower case and spaces are not in the alphabet. The last text is 16 to the power of 16, one
    /// more than a ulong holds.
    /// </summary>
    [Theory]
    [InlineData("ff", "does not support the \"f\"")]
    [InlineData("F F", "does not support the \" \"")]
    [InlineData("10000000000000000", "too large")]
    public void What_is_no_number_is_refused(string text, string problem) =>
        Assert.Contains(problem, Assert.Throws<ArgumentException>(() => BaseEncoding.DecodeHex(text)).Message);

    [Theory]
    [InlineData("1234-5678-9", true, 123456789)]
    [InlineData("12 34", false, ulong.MaxValue)]
    public void Network_ids_are_read_as_they_are_shown(string text, bool isId, ulong id)
    {
        Assert.Equal(isId, NetworkTools.TryParseNetworkId(text, out ulong read));
        // A text that is refused leaves ulong.MaxValue in the out parameter.
        Assert.Equal(id, read);
        if (isId) Assert.Equal(text, NetworkTools.FormatNetworkId(id));
    }
}
