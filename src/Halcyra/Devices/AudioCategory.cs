namespace Halcyra.Devices;

/// <summary>What a player can turn down by itself. Global is all of it.</summary>
public enum AudioCategory : byte { Global, Fx, Speech, Music }
