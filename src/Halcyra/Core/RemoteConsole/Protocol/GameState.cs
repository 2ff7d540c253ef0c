namespace Halcyra.Core.RemoteConsole;

public sealed record PlayerState(int NumId, string Name, bool IsBot);

/// <summary>What a tool gets to know about the running game.</summary>
public class GameState
{
    /// <summary>With names as long as they can be, a message has no room for more.</summary>
    const int MaxWrittenPlayers = 60;

    public string GameMode { get; set; } = "";
    public string Scene { get; set; } = "";
    public int MaxPlayers { get; set; }
    public bool IsUsingMatchmaking { get; set; }
    public int Tickrate { get; set; }
    public TimeSpan UpTime { get; set; }
    public List<PlayerState> Players { get; } = [];

    public void Serialize(NetworkWriter writer)
    {
        writer.Write(GameMode);
        writer.Write(Scene);
        writer.Write((byte)MaxPlayers);
        writer.Write(IsUsingMatchmaking);
        writer.Write((byte)Tickrate);
        writer.Write((long)UpTime.TotalSeconds);
        writer.Write((byte)Math.Min(Players.Count, MaxWrittenPlayers));
        foreach (var player in Players.Take(MaxWrittenPlayers))
        {
            writer.Write((ushort)player.NumId);
            writer.Write(player.Name);
            writer.Write(player.IsBot);
        }
    }

    public void Deserialize(NetworkReader reader)
    {
        GameMode = reader.ReadString();
        Scene = reader.ReadString();
        MaxPlayers = reader.ReadByte();
        IsUsingMatchmaking = reader.ReadBool();
        Tickrate = reader.ReadByte();
        UpTime = TimeSpan.FromSeconds(reader.ReadInt64());
        Players.Clear();
        for (int left = reader.ReadByte(); left > 0; left--) Players.Add(new(reader.ReadUInt16(), reader.ReadString(), reader.ReadBool()));
    }
}
