namespace Halcyra.Core.RemoteConsole;

/// <summary>What a message says.</summary>
public abstract class MessageBase
{
    public abstract void Serialize(NetworkWriter writer);
    public abstract void Deserialize(NetworkReader reader);
}

/// <summary>A message that says all by its type.</summary>
public sealed class EmptyMessage : MessageBase
{
    public override void Serialize(NetworkWriter writer) { }
    public override void Deserialize(NetworkReader reader) { }
}

/// <summary>A line of the log, or one for the console to run.</summary>
public sealed class StringMessage : MessageBase
{
    public string Value = "";

    public override void Serialize(NetworkWriter writer) => writer.Write(Value);
    public override void Deserialize(NetworkReader reader) => Value = reader.ReadString();
}

public sealed class GameStateMessage : MessageBase
{
    public GameState GameState = new();

    public override void Serialize(NetworkWriter writer) => GameState.Serialize(writer);
    public override void Deserialize(NetworkReader reader) => GameState.Deserialize(reader);
}
