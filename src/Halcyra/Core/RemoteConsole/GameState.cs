namespace Halcyra.Core.RemoteConsole;

sealed record PlayerState(ushort NumId, string Name, bool IsBot);

/// <summary>What a tool gets to know about the running game.</summary>
sealed record GameState
{
    public string GameMode { get; init; } = "";
    public string Scene { get; init; } = "";
    public byte MaxPlayers { get; init; }
    public bool IsUsingMatchmaking { get; init; }
    public byte TickRate { get; init; }
    public TimeSpan UpTime { get; init; }
    public IReadOnlyList<PlayerState> Players { get; init; } = [];

    public NetworkMessage ToMessage()
    {
        using var body = new MemoryStream();
        using var writer = new BinaryWriter(body);
        NetworkMessage.WriteText(writer, GameMode);
        NetworkMessage.WriteText(writer, Scene);
        writer.Write(MaxPlayers);
        writer.Write(IsUsingMatchmaking);
        writer.Write(TickRate);
        writer.Write((long)UpTime.TotalSeconds);
        writer.Write((byte)Math.Min(Players.Count, byte.MaxValue));
        foreach (var player in Players.Take(byte.MaxValue))
        {
            writer.Write(player.NumId);
            NetworkMessage.WriteText(writer, player.Name);
            writer.Write(player.IsBot);
        }
        return new(MessageType.GameState, body.ToArray());
    }
}
