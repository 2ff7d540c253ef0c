namespace Runtime.Networking;

/// <summary>The ids of the messages between a game and the match service, and the words by which they find each other.</summary>
public static class ServiceMessage
{
    public const short Answer = 1, Create = 2, List = 3, Join = 4, Destroy = 5, Drop = 6, LetIn = 7, Restore = 8, OpenDoor = 9;

    public static ReadOnlySpan<byte> Search => "match service?"u8;
    public static ReadOnlySpan<byte> Found => "match service!"u8;
}
