namespace Halcyra.Core;

/// <summary>When a console line may run an entry, and what becomes of a variable's value.</summary>
[Flags]
public enum ConFlags
{
    None = 0,
    Development = 1,
    Cheat = 2,
    ServerOnly = 4,

    // These four and Sensitive tell readers of the code what an entry is for; nothing asks for them.
    SpOnly = 8,
    NotConnected = 16,
    UserInfo = 32,
    Replicated = 64,

    /// <summary>Changes are kept in the player's config file.</summary>
    Archive = 128,
    Sensitive = 256,
}
