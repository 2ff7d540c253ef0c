using Brakka.Garage;
using Brakka.Storage;
using Brakka.World;
using Runtime.Networking;

namespace Brakka.Rules;

// What travels of a player.
public partial class BrakkaPlayerState
{
    protected override bool OnSerializeInternal(MessageWriter writer, bool isInitial)
    {
        bool hasWritten = base.OnSerializeInternal(writer, isInitial);
        uint written = isInitial ? uint.MaxValue : DirtyBits;
        if (HasDirtyBit(written, KillsBit)) writer.WritePacked((uint)kills);
        if (HasDirtyBit(written, ScoreBit)) writer.WritePacked((uint)(isInitial ? RankedScore : score)); // Whoever comes after the end sees the result.
        if (HasDirtyBit(written, DeathsBit)) writer.WritePacked((uint)deaths);
        if (HasDirtyBit(written, LevelBit)) writer.WritePacked((uint)level);
        if (HasDirtyBit(written, ColorBit))
        {
            writer.Write(color.R);
            writer.Write(color.G);
            writer.Write(color.B);
        }
        if (HasDirtyBit(written, TeamBit)) writer.WritePacked(teamNetId);
        if (HasDirtyBit(written, PingBit)) writer.WritePacked((uint)ping);
        if (HasDirtyBit(written, CarBit)) WriteCar(writer, CarTemplate, Modifications);
        return hasWritten || written >> FreeBitIndex != 0;
    }

    /// <summary>Everything goes the way of local changes, so that the same listeners hear of it. On a client nothing is sent on.</summary>
    protected override void OnDeserializeInternal(MessageReader reader, bool isInitial, uint dirtyBits)
    {
        base.OnDeserializeInternal(reader, isInitial, dirtyBits);
        uint read = isInitial ? uint.MaxValue : dirtyBits;
        if (HasDirtyBit(read, KillsBit)) Kills = (int)reader.ReadPackedUInt32();
        if (HasDirtyBit(read, ScoreBit)) Score = (int)reader.ReadPackedUInt32();
        if (HasDirtyBit(read, DeathsBit)) Deaths = (int)reader.ReadPackedUInt32();
        if (HasDirtyBit(read, LevelBit)) Level = (int)reader.ReadPackedUInt32();
        if (HasDirtyBit(read, ColorBit)) Color = new(reader.ReadFloat(), reader.ReadFloat(), reader.ReadFloat());
        if (HasDirtyBit(read, TeamBit))
        {
            teamNetId = reader.ReadPackedUInt32();
            FindTeam();
        }
        if (HasDirtyBit(read, PingBit)) Ping = (int)reader.ReadPackedUInt32();
        if (HasDirtyBit(read, CarBit)) ReadCar(reader);
    }

    // The profile: what a player's own device tells the host.

    public override void SerializePlayerProfile(MessageWriter writer)
    {
        base.SerializePlayerProfile(writer);
        var garage = GarageModule.Instance;
        writer.WritePacked((uint)(BrakkaPlayerProfile.Instance?.Level ?? Level));
        WriteCar(writer, garage?.SelectedCar, garage?.SelectedCarSlot?.ActiveModifications ?? []);
    }

    /// <summary>Nobody can claim more than the highest rank.</summary>
    public override void DeserializePlayerProfile(MessageReader reader)
    {
        base.DeserializePlayerProfile(reader);
        var ranks = BrakkaPlayerProfileManager.Instance;
        Level = Math.Clamp((int)reader.ReadPackedUInt32(), ranks.StartingLevel, ranks.MaxLevel);
        ReadCar(reader);
    }

    /// <summary>A bot that was given a car keeps it.</summary>
    public override void DeserializeBotPlayerProfile()
    {
        base.DeserializeBotPlayerProfile();
        var cars = CarManager.Instance.GetCars();
        if (CarTemplate.Exists() || cars.Count == 0) return;
        var car = Chance.Pick(cars);
        SetCar(car, GarageManager.Instance.GetRandomModifications(car));
    }

    static void WriteCar(MessageWriter writer, BrakkaCar? car, IReadOnlyList<Modification> modifications)
    {
        writer.Write(car.OrNull()?.Id);
        writer.Write((ushort)modifications.Count);
        foreach (var modification in modifications) Modification.Serialize(modification, writer);
    }

    /// <summary>Behind a modification that this peer's catalogue lacks nothing can be told apart, so the car comes last everywhere.</summary>
    void ReadCar(MessageReader reader)
    {
        var car = CarManager.Instance.GetCar(reader.ReadString());
        var modifications = new List<Modification>();
        for (int left = reader.ReadUInt16(); left > 0; left--)
        {
            if (!Modification.TryDeserialize(reader, out var modification, out string id))
            {
                Log.Warning($"Found unknown modification \"{id}\" whilst deserializing player \"{Name}\".", this);
                break;
            }
            modifications.Add(modification);
        }
        SetCar(car, [.. modifications.Distinct()]); // Everybody is told of them: no peer may name one a thousand times.
    }
}
