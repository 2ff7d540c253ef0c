/*
 * Gives single values their form in a message. Serialize writes the current Value, and Deserialize
 * reads the same form and hands it to Receive, which stores it without marking it dirty again and,
 * unless IgnoreDirtyCheck is set, raises the change events only when it differs. Packing and
 * compression settings aren't sent, so both sides must have the same ones whenever an update is
 * written or read.
 */
using Runtime.Networking;

namespace Halcyra.Sessions;

public sealed class BoolSyncVar(string name, bool defaultValue = false) : SyncVar<bool>(name, defaultValue)
{
    public override void Serialize(MessageWriter writer) => writer.Write(Value);
    public override void Deserialize(MessageReader reader) => Receive(reader.ReadBool());
}

public sealed class IntSyncVar(string name, int defaultValue = 0) : SyncVar<int>(name, defaultValue)
{
    /// <summary>Small numbers travel in a byte or two, but those below 0 in five.</summary>
    public bool UsePacking = true;

    public override void Serialize(MessageWriter writer)
    {
        // The cast keeps the bits: -1 goes as 4294967295, and Deserialize turns it back into -1.
        if (UsePacking) writer.WritePacked((uint)Value);
        else writer.Write(Value);
    }

    public override void Deserialize(MessageReader reader) => Receive(UsePacking ? (int)reader.ReadPackedUInt32() : reader.ReadInt32());
}

public sealed class FloatSyncVar(string name, Compression compression, float range, float defaultValue = 0) : SyncVar<float>(name, defaultValue)
{
    /// <summary>
    /// The range of 0 plays no part without compression, since the value then goes as a full float.
    /// </summary>
    public FloatSyncVar(string name, float defaultValue = 0) : this(name, Compression.None, 0, defaultValue) { }

    public Compression Compression { get; private set; } = compression;
    public float CompressionMaxValue { get; set; } = range;

    public void SetCompression(Compression compression, float range) => (Compression, CompressionMaxValue) = (compression, range);

    /// <summary>
    /// A change is judged by the unrounded value: with one byte and range 100, going from 10 to
    /// 10.1 is sent, but both are step 13, so the receiver sees no change.
    /// </summary>
    public override void Serialize(MessageWriter writer) =>
        SerializationTools.SerializeFloatByRange(Value, CompressionMaxValue, writer, Compression);

    public override void Deserialize(MessageReader reader) =>
        Receive(SerializationTools.DeserializeFloatByRange(CompressionMaxValue, reader, Compression));
}

public sealed class ColorSyncVar(string name, Color defaultValue = default) : SyncVar<Color>(name, defaultValue)
{
    public override void Serialize(MessageWriter writer)
    {
        writer.Write(ToByte(Value.R));
        writer.Write(ToByte(Value.G));
        writer.Write(ToByte(Value.B));
        writer.Write(ToByte(Value.A));
    }

    public override void Deserialize(MessageReader reader) =>
        Receive(new(reader.ReadByte() / 255f, reader.ReadByte() / 255f, reader.ReadByte() / 255f, reader.ReadByte() / 255f));

    /// <summary>
    /// 0.5 becomes 127.5, is rounded to the even 128 and read back as 0.502; channels outside 0 to
    /// 1 are cut off.
    /// </summary>
    static byte ToByte(float channel) => (byte)MathF.Round(Math.Clamp(channel, 0, 1) * 255);
}

public sealed class StringSyncVar(string name, string defaultValue = "") : SyncVar<string>(name, defaultValue)
{
    public override void Serialize(MessageWriter writer) => writer.Write(Value);
    public override void Deserialize(MessageReader reader) => Receive(reader.ReadString());
}

/// <summary>Names an object on the network; 0 for none.</summary>
public sealed class NetworkInstanceIdSyncVar(string name) : SyncVar<uint>(name, 0)
{
    public override void Serialize(MessageWriter writer) => writer.WritePacked(Value);
    public override void Deserialize(MessageReader reader) => Receive(reader.ReadPackedUInt32());
}

/// <summary>
/// What read takes must be exactly what write wrote, since other variables may follow in the same
/// message. A change made inside the value goes unnoticed until SetDirty is called.
/// </summary>
public sealed class CustomSyncVar<T>(string name, T defaultValue, Action<MessageWriter, T> write, Func<MessageReader, T> read) : SyncVar<T>(name, defaultValue)
{
    public override void Serialize(MessageWriter writer) => write(writer, Value);
    public override void Deserialize(MessageReader reader) => Receive(read(reader));
}
