using Halcyra.Sessions;
using Runtime.Networking;

namespace Halcyra.World;

/// <summary>One hurt: what it costs, who takes it and who is to blame.</summary>
public class DamageEvent
{
    [Flags]
    enum Attributes : byte { None = 0, IsDeathEvent = 1, Damage = 2, DamageType = 4, Instigator = 8, Causer = 16 }

    /// <summary>The server tells the clients.</summary>
    public bool Replicate = true;

    /// <summary>It happened on the server, and is told again here.</summary>
    public bool IsReplication;

    /// <summary>The receiver died of it.</summary>
    public bool IsDeathEvent;

    /// <summary>Only for the looks, until the server has spoken: it costs no health and is never sent.</summary>
    public bool IsSimulation;

    public DamageType DamageType;
    public int Damage;
    public IHealth? Receiver;
    public IHealth? Instigator;

    /// <summary>The thing that did it.</summary>
    public SceneObject? Causer;

    /// <summary>Each part only if there is one: a plain hit takes two bytes.</summary>
    public void Serialize(MessageWriter writer)
    {
        uint instigator = IdOf(Instigator.OrNull()?.Object), causer = IdOf(Causer);
        var attributes = (IsDeathEvent ? Attributes.IsDeathEvent : 0) | (Damage > 0 ? Attributes.Damage : 0)
            | (DamageType != DamageType.Default ? Attributes.DamageType : 0)
            | (instigator != 0 ? Attributes.Instigator : 0) | (causer != 0 ? Attributes.Causer : 0);
        writer.Write((byte)attributes);
        if (Damage > 0) writer.WritePacked((uint)Damage);
        if (DamageType != DamageType.Default) writer.Write((byte)DamageType);
        if (instigator != 0) writer.WritePacked(instigator);
        if (causer != 0) writer.WritePacked(causer);
    }

    public void Deserialize(MessageReader reader)
    {
        var attributes = (Attributes)reader.ReadByte();
        IsDeathEvent = attributes.HasFlag(Attributes.IsDeathEvent);
        if (attributes.HasFlag(Attributes.Damage)) Damage = (int)reader.ReadPackedUInt32();
        if (attributes.HasFlag(Attributes.DamageType)) DamageType = reader.ReadEnum<DamageType>();
        if (attributes.HasFlag(Attributes.Instigator)) Instigator = NetworkTools.FindLocalObject<IHealth>(reader.ReadPackedUInt32());
        if (attributes.HasFlag(Attributes.Causer)) Causer = NetworkTools.FindLocalObject(reader.ReadPackedUInt32());
        (Replicate, IsReplication) = (false, true);
    }

    static uint IdOf(SceneObject? thing) => thing.OrNull()?.Get<NetworkObject>().OrNull()?.NetworkId ?? 0;
}
