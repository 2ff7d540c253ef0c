namespace Halcyra.Commerce;

/// <summary>What this machine knows of the copy in the cloud: the last one on which both agreed, and one that may have arrived.</summary>
static class CloudMemory
{
    const string VersionKey = "SAVEDATA_VERSION", AccountKey = "SAVEDATA_ACCOUNT", AgreedKey = "SAVEDATA_AGREED", SentKey = "SAVEDATA_SENT", GameKey = "SAVEDATA_GAME";

    public static uint SaveVersion
    {
        get => (uint)Preferences.GetInt(VersionKey);
        set => Preferences.Set(VersionKey, (int)value);
    }

    /// <summary>Whose copy it is.</summary>
    public static string Account => Preferences.GetText(AccountKey);

    /// <summary>Fingerprint of that copy. A new profile counts as agreed: nobody has played with it.</summary>
    public static string Agreed => Preferences.GetText(AgreedKey);

    /// <summary>Fingerprint of a copy that was sent, and not answered yet.</summary>
    public static string Sent => Preferences.GetText(SentKey);

    /// <summary>The game that wrote the copy.</summary>
    public static string GameVersion => Preferences.GetText(GameKey);

    public static bool IsKnown(string fingerprint) => fingerprint != "" && (fingerprint == Agreed || fingerprint == Sent);

    public static void Agree(uint version, string fingerprint, string gameVersion)
    {
        SaveVersion = version;
        Preferences.Set(AgreedKey, fingerprint);
        Preferences.Set(SentKey, "");
        Preferences.Set(GameKey, gameVersion);
        Preferences.FlushInBackground();
    }

    /// <summary>Done when it lies on the disk: then the copy may go.</summary>
    public static Task NoteSent(string fingerprint)
    {
        Preferences.Set(SentKey, fingerprint);
        return Preferences.FlushInBackground();
    }

    /// <summary>Somebody has logged in. What is known of another player's copy says nothing about his.</summary>
    public static void Enter(string account)
    {
        if (Account == account) return;
        if (Account != "") Agree(0, "", "");
        Preferences.Set(AccountKey, account);
        Preferences.FlushInBackground();
    }
}
