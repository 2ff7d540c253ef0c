/*
 * Tags a hurt; sent as one byte, left out when Default.
 */
namespace Halcyra.World;

public enum DamageType : byte { Default = 0, Fire = 1, Impact = 2 }
