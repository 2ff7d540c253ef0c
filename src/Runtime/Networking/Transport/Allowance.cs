namespace Runtime.Networking;

/// <summary>So much may pass in a second: bytes, messages, lines.</summary>
public sealed class Allowance(int perSecond)
{
    long second;
    int left;

    /// <param name="now">In milliseconds.</param>
    public bool Take(int amount, long now)
    {
        if (now / 1000 != second) (second, left) = (now / 1000, perSecond);
        if (left < amount) return false;
        left -= amount;
        return true;
    }
}
