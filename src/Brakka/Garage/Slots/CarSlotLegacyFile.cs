/*
 * Reads a car slot from the old binary record into plain lists of modifications and presets.
 * ReadInternal takes the header and then follows one of two layouts: below version 2 everything
 * comes in sequence, while version 2 gives the places of two lists. Modifications must be read
 * before presets, because presets refer to them by id and are linked to the objects already in the
 * list. Each risky step runs inside Try, which turns an exception into a warning and lets the
 * reading go on.
 */
using Brakka.World;
using Halcyra.Storage;

namespace Brakka.Garage;

/// <summary>
/// A car of the player as games before 1.2 saved it, in one record. They are only read: the next save writes nodes. What
/// can't be read is left out with a warning, and the rest goes on.
/// </summary>
public sealed class CarSlotLegacyFile : HcInternalFile
{
    /// <summary>
    /// DatabaseVersion limits the version in front of a list. LatestVersion limits both the version
    /// of the file and that of the records in a list.
    /// </summary>
    const ushort DatabaseVersion = 1, LatestVersion = 2;

    /// <summary>More can't be meant: nobody ever owned so much.</summary>
    const int MostRecords = 10000;

    readonly List<Modification> modifications = [];
    readonly List<Preset> presets = [];

    /// <summary>The modifications of a preset, and whether the player drove with it.</summary>
    public sealed record Preset(bool IsActive, List<Modification> Modifications);

    public string Id => MetaNode?.Name ?? "";
    public BrakkaCar? Car { get; private set; }
    public IReadOnlyList<Modification> Modifications => modifications;
    public IReadOnlyList<Preset> Presets => presets;

    public override void WriteInternal(BinaryWriter writer) =>
        Log.Error($"Tried to write car slot {Id} in legacy format. This is not supported.");

    public override void ReadInternal(BinaryReader reader)
    {
        ushort version = reader.ReadUInt16();
        if (version > LatestVersion)
        {
            Log.Warning($"Unsupported CarSlot serialization version \"{version}\".");
            return;
        }
        Car = CarManager.Instance.GetCar(reader.ReadString());
        reader.ReadInt32(); // The slot gets a new number.
        if (version < 2)
        {
            // There are no places to jump to here, so damage ends the reading of all that follows.
            // What was added to the lists before it stays.
            Try(reader, () =>
            {
                for (int left = Plausible(reader.ReadInt32()); left > 0; left--) ReadModification(reader, 1);
                // Arguments are evaluated from left to right, so the number of presets is read
                // before the index of the active one. Swapping them would swap the values.
                ReadPresets(reader, 1, Plausible(reader.ReadInt32()), reader.ReadInt32());
            });
            return;
        }
        // Both places count from the start of the whole file.
        uint modificationsPlace = reader.ReadUInt32(), presetsPlace = reader.ReadUInt32();
        Try(reader, () =>
        {
            // Set to an absolute place, so it doesn't matter where the reading before it stopped
            // or failed.
            reader.BaseStream.Position = modificationsPlace;
            if (TryReadVersion(reader, "modifications", out ushort recordVersion)) ReadModifications(reader, recordVersion);
        });
        Try(reader, () =>
        {
            reader.BaseStream.Position = presetsPlace;
            if (TryReadVersion(reader, "presets", out ushort recordVersion)) ReadPresets(reader, recordVersion, reader.ReadUInt16(), reader.ReadUInt16());
        });
    }

    /// <summary>Damage costs what it hit, not the whole profile.</summary>
    void Try(BinaryReader reader, Action read)
    {
        // Put back after a failure only. After a success the stream stays where the action left
        // it, which the layout in sequence relies on.
        long start = reader.BaseStream.Position;
        try { read(); }
        catch (Exception exception)
        {
            Log.Warning($"A part of car slot \"{Id}\" can't be read: {exception.Message}");
            reader.BaseStream.Position = start;
        }
    }

    bool TryReadVersion(BinaryReader reader, string what, out ushort recordVersion)
    {
        ushort databaseVersion = reader.ReadUInt16();
        // The second number is read only if the first is supported. For a database version of 2 it
        // becomes 0, the warning shows "2, 0", and the list is skipped.
        recordVersion = databaseVersion <= DatabaseVersion ? reader.ReadUInt16() : (ushort)0;
        if (databaseVersion <= DatabaseVersion && recordVersion <= LatestVersion) return true;
        Log.Warning($"Failed to read {what} of car slot \"{Id}\" because their serialization version is unsupported: {databaseVersion}, {recordVersion}.");
        return false;
    }

    void ReadModifications(BinaryReader reader, ushort version)
    {
        // The count is checked before the array is made, so a damaged one can't ask for a huge
        // amount of memory.
        var places = new uint[Plausible(reader.ReadInt32())];
        for (int i = 0; i < places.Length; i++) places[i] = reader.ReadUInt32();
        foreach (uint place in places)
        {
            if (place == 0)
            {
                Log.Warning($"Found an invalid modification pointer whilst reading car slot \"{Id}\" (serialization version {version}).");
                continue;
            }
            // One Try for each record: a damaged modification is lost alone, and the next is found
            // by its own place.
            Try(reader, () =>
            {
                reader.BaseStream.Position = place;
                ReadModification(reader, version);
            });
        }
    }

    void ReadModification(BinaryReader reader, ushort version)
    {
        var garage = GarageManager.Instance;
        // Older records name a modification by its text id, newer ones by number. The number is
        // kept as text so that lookup and warnings can share one variable.
        string id = version < 2 ? reader.ReadString() : reader.ReadInt32().ToString();
        if ((version < 2 ? garage.GetModificationTemplate(id) : garage.GetModificationTemplate(int.Parse(id))).OrNull() is not { } template)
        {
            Log.Warning($"Failed to read modification \"{id}\" whilst reading car slot \"{Id}\" (serialization version {version}).");
            return;
        }
        var modification = Modification.Instantiate(template, ModificationInstanceType.CarSlotTemplate)!;
        // Added before the level is read, so if the record breaks off there, the modification
        // stays with the level it was created with.
        modifications.Add(modification);
        if (version < 2) return;
        // Read only to get past it to the level that follows.
        reader.ReadUInt16();
        if (modification is UpgradeModification upgrade) upgrade.SetLevel(reader.ReadUInt16());
    }

    void ReadPresets(BinaryReader reader, ushort version, int count, int active)
    {
        for (int i = 0; i < count; i++)
        {
            // An index outside the list leaves no preset active. The preset is listed before it is
            // filled, so damage further on keeps what it has so far.
            var preset = new Preset(i == active, []);
            presets.Add(preset);
            // The older count is a signed number of 32 bits and needs the check; the newer one
            // can't be negative or exceed 65535.
            for (int left = version < 2 ? Plausible(reader.ReadInt32()) : reader.ReadUInt16(); left > 0; left--)
            {
                string id = version < 2 ? reader.ReadString() : reader.ReadUInt32().ToString();
                // Compared as text, by id or by number depending on the version. A modification
                // that couldn't be read before is missing here as well, and the preset goes on
                // without it.
                if (modifications.Find(owned => id == (version < 2 ? owned.Id : owned.NumId.ToString())).OrNull() is { } modification) preset.Modifications.Add(modification);
                else Log.Warning($"Found unlinked modification \"{id}\" whilst deserializing preset in CarSlot \"{Id}\" (serialization version {version}).");
            }
        }
    }

    /// <summary>
    /// Lets 0 to 10000 through and throws for -1 or 10001. The callers run inside Try, which makes
    /// a warning of it.
    /// </summary>
    static int Plausible(int count) => count is >= 0 and <= MostRecords ? count : throw new InvalidDataException($"{count} modifications can't be right.");
}
