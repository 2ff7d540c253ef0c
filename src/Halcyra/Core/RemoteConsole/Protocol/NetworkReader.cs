using System.Text;

namespace Halcyra.Core.RemoteConsole;

/// <summary>Reads the body of a message. What runs past its end fails with an <see cref="EndOfStreamException"/>.</summary>
public sealed class NetworkReader(byte[] body)
{
    readonly NetworkBuffer buffer = new(body);

    public byte ReadByte() => buffer.ReadByte();
    public bool ReadBool() => buffer.ReadBool();
    public short ReadInt16() => buffer.ReadInt16();
    public ushort ReadUInt16() => buffer.ReadUInt16();
    public long ReadInt64() => buffer.ReadInt64();
    public string ReadString() => Encoding.UTF8.GetString(buffer.Read(ReadUInt16()));
}
