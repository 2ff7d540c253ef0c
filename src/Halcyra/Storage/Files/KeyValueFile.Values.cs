/*
 * Lets a caller ask for, get, set and remove each kind of value by key, on top of the maps
 * declared in the other half of the class. The helpers at the end treat a map that was never made
 * like an empty one, and make it with the first value set. Maps of different kinds know nothing of
 * each other, so one key may stand in several of them. Getting a value changes nothing, except in
 * GetBool, which may move an entry from one map to another.
 */
namespace Halcyra.Storage;

/// <summary>
/// The four accessors of each kind of value. Signed kinds share the map of the unsigned kind of the same width, and
/// dates that of the 64-bit numbers, so one key can't hold both.
/// </summary>
public abstract partial class KeyValueFile<TKey>
{
    public bool HasByte(TKey key) => HasKey(uint8S, key);
    public byte GetByte(TKey key, byte fallback) => SafeGetValue(uint8S, key, fallback);
    public void SetByte(TKey key, byte value) => SafeSetValue(ref uint8S, key, value);
    /// <summary>
    /// Removing the last entry leaves an empty map behind, which a write passes over as if it had
    /// never been made.
    /// </summary>
    public void RemoveByte(TKey key) => uint8S?.Remove(key);

    public bool HasSByte(TKey key) => HasByte(key);
    /// <summary>
    /// The fallback goes through the casts as well: -1 becomes 255 on the way in and comes back as
    /// -1.
    /// </summary>
    public sbyte GetSByte(TKey key, sbyte fallback) => (sbyte)GetByte(key, (byte)fallback);
    public void SetSByte(TKey key, sbyte value) => SetByte(key, (byte)value);
    public void RemoveSByte(TKey key) => RemoveByte(key);

    public bool HasBool(TKey key) => HasByte(key);

    /// <summary>
    /// A get that can write: with no byte under the key but a 32-bit number, it turns that number
    /// into the switch, and the fallback no longer counts. The key must not hold a 32-bit number
    /// that is still needed as such.
    /// </summary>
    public bool GetBool(TKey key, bool fallback)
    {
        // Old files keep their switches among the integers: such a one moves over when it is first asked for.
        if (!HasBool(key) && HasInt32(key))
        {
            // Above zero is on: an old 1 becomes the byte 1, while 0 and -1 become 0.
            SetBool(key, GetInt32(key, 0) > 0);
            // Left in place, the number would be saved beside the byte, and would bring the switch
            // back after a RemoveBool.
            RemoveInt32(key);
        }
        return GetByte(key, fallback ? (byte)1 : (byte)0) != 0;
    }

    public void SetBool(TKey key, bool value) => SetByte(key, value ? (byte)1 : (byte)0);
    public void RemoveBool(TKey key) => RemoveByte(key);

    public bool HasUInt16(TKey key) => HasKey(uint16S, key);
    public ushort GetUInt16(TKey key, ushort fallback) => SafeGetValue(uint16S, key, fallback);
    public void SetUInt16(TKey key, ushort value) => SafeSetValue(ref uint16S, key, value);
    public void RemoveUInt16(TKey key) => uint16S?.Remove(key);

    public bool HasInt16(TKey key) => HasUInt16(key);
    public short GetInt16(TKey key, short fallback) => (short)GetUInt16(key, (ushort)fallback);
    public void SetInt16(TKey key, short value) => SetUInt16(key, (ushort)value);
    public void RemoveInt16(TKey key) => RemoveUInt16(key);

    public bool HasUInt32(TKey key) => HasKey(uint32S, key);
    public uint GetUInt32(TKey key, uint fallback) => SafeGetValue(uint32S, key, fallback);
    public void SetUInt32(TKey key, uint value) => SafeSetValue(ref uint32S, key, value);
    public void RemoveUInt32(TKey key) => uint32S?.Remove(key);

    public bool HasInt32(TKey key) => HasUInt32(key);
    public int GetInt32(TKey key, int fallback) => (int)GetUInt32(key, (uint)fallback);
    public void SetInt32(TKey key, int value) => SetUInt32(key, (uint)value);
    public void RemoveInt32(TKey key) => RemoveUInt32(key);

    public bool HasUInt64(TKey key) => HasKey(uint64S, key);
    public ulong GetUInt64(TKey key, ulong fallback) => SafeGetValue(uint64S, key, fallback);
    public void SetUInt64(TKey key, ulong value) => SafeSetValue(ref uint64S, key, value);
    public void RemoveUInt64(TKey key) => uint64S?.Remove(key);

    public bool HasInt64(TKey key) => HasUInt64(key);
    public long GetInt64(TKey key, long fallback) => (long)GetUInt64(key, (ulong)fallback);
    public void SetInt64(TKey key, long value) => SetUInt64(key, (ulong)value);
    public void RemoveInt64(TKey key) => RemoveUInt64(key);

    public bool HasDateTime(TKey key) => HasUInt64(key);
    /// <summary>
    /// Presence is asked first, since the 0 that GetInt64 would give for a missing key is itself a
    /// valid date. ToDate gives null for a number that is no date, and then the fallback counts
    /// too.
    /// </summary>
    public DateTime GetDateTime(TKey key, DateTime fallback) =>
        HasDateTime(key) ? EncodingExtensions.ToDate(GetInt64(key, 0)) ?? fallback : fallback;

    public void SetDateTime(TKey key, DateTime value) => SetInt64(key, value.ToBinary());
    public void RemoveDateTime(TKey key) => RemoveUInt64(key);

    public bool HasFloat(TKey key) => HasKey(singles, key);
    public float GetFloat(TKey key, float fallback) => SafeGetValue(singles, key, fallback);
    public void SetFloat(TKey key, float value) => SafeSetValue(ref singles, key, value);
    public void RemoveFloat(TKey key) => singles?.Remove(key);

    public bool HasDouble(TKey key) => HasKey(doubles, key);
    public double GetDouble(TKey key, double fallback) => SafeGetValue(doubles, key, fallback);
    public void SetDouble(TKey key, double value) => SafeSetValue(ref doubles, key, value);
    public void RemoveDouble(TKey key) => doubles?.Remove(key);

    public bool HasString(TKey key) => HasKey(strings, key);
    public string GetString(TKey key, string fallback) => SafeGetValue(strings, key, fallback);
    public void SetString(TKey key, string value) => SafeSetValue(ref strings, key, value);
    public void RemoveString(TKey key) => strings?.Remove(key);

    public bool HasBlob(TKey key) => HasKey(blobs, key);
    public byte[] GetBlob(TKey key, byte[] fallback) => SafeGetValue(blobs, key, fallback);
    /// <summary>
    /// The map keeps the array itself and GetBlob hands out the same one, so a later change to its
    /// bytes ends up in the next save.
    /// </summary>
    public void SetBlob(TKey key, byte[] value) => SafeSetValue(ref blobs, key, value);
    public void RemoveBlob(TKey key) => blobs?.Remove(key);

    /// <summary>
    /// Packed numbers have maps of their own: one set here isn't found by GetUInt32. Packed, 200
    /// takes one byte instead of four, but from 16777216 on it takes five.
    /// </summary>
    public bool HasPackedUInt32(TKey key) => HasKey(packedUInt32S, key);
    public uint GetPackedUInt32(TKey key, uint fallback) => SafeGetValue(packedUInt32S, key, fallback);
    public void SetPackedUInt32(TKey key, uint value) => SafeSetValue(ref packedUInt32S, key, value);
    public void RemovePackedUInt32(TKey key) => packedUInt32S?.Remove(key);

    public bool HasPackedUInt64(TKey key) => HasKey(packedUInt64S, key);
    public ulong GetPackedUInt64(TKey key, ulong fallback) => SafeGetValue(packedUInt64S, key, fallback);
    public void SetPackedUInt64(TKey key, ulong value) => SafeSetValue(ref packedUInt64S, key, value);
    public void RemovePackedUInt64(TKey key) => packedUInt64S?.Remove(key);

    static bool HasKey<T>(Dictionary<TKey, T>? map, TKey key) => map?.ContainsKey(key) ?? false;

    static T SafeGetValue<T>(Dictionary<TKey, T>? map, TKey key, T fallback) =>
        map is not null && map.TryGetValue(key, out var value) ? value : fallback;

    /// <summary>
    /// By reference, since the field itself is null until the first value of its kind comes. A
    /// value already under the key is replaced.
    /// </summary>
    static void SafeSetValue<T>(ref Dictionary<TKey, T>? map, TKey key, T value) => (map ??= [])[key] = value;
}
