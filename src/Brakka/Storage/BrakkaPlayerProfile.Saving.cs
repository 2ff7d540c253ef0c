/*
 * Writes the profile's level, match totals, flags and viewpoint into Meta and reads them back,
 * each under the same key both ways, after the base class has done its part. A key that is absent
 * on loading gives a default. Steering mode and sensitivity only have their keys here: their
 * properties read and write Properties directly.
 */
using Brakka.World;
using Halcyra.Storage;

namespace Brakka.Storage;

public partial class BrakkaPlayerProfile
{
    const string SteerInputModeKey = "STEER_INPUT_MODE", SensitivityKey = "ACCELEROMETER_SENSITIVITY";
    const string LevelKey = "LEVEL", XpKey = "XP", KillsKey = "KILLS", DeathsKey = "DEATHS", ScoreKey = "SCORE", PlayTimeKey = "PLAY_TIME";
    const string PlayedKey = "MATCHES_PLAYED", CompletedKey = "MATCHES_COMPLETED", WonKey = "MATCHES_WON";
    const string PurchasesKey = "PURCHASES_RESTORED", StartingCurrencyKey = "RECEIVED_STARTING_CURRENCY", AdsKey = "REMOVED_ADS";
    const string ViewpointKey = "CAMERA_VIEWPOINT";

    static readonly Version firstVersionOfToday = new(1, 2);

    /// <summary>It comes from a game before 1.2, which wrote cars and challenges in another form.</summary>
    public bool IsLegacyFormatted { get; private set; }

    protected override void SetGameVersion(string version)
    {
        if (!Version.TryParse(version, out var parsed)) Log.Warning($"Failed to parse brakka game version \"{version}\".");
        // Text that can't be parsed counts as legacy. The comparison goes by number, part by part:
        // 1.1.9 is legacy, while 1.2, 1.2.0 and 1.10 are not.
        IsLegacyFormatted = parsed is null || parsed < firstVersionOfToday;
    }

    protected override void SerializeInternal(Node root)
    {
        base.SerializeInternal(root);
        Meta.SetInt32(LevelKey, Level);
        Meta.SetInt32(XpKey, Xp);
        Meta.SetInt32(KillsKey, Kills);
        Meta.SetInt32(DeathsKey, Deaths);
        Meta.SetInt32(PlayedKey, MatchesPlayed);
        Meta.SetInt32(CompletedKey, MatchesCompleted);
        Meta.SetInt32(WonKey, MatchesWon);
        Meta.SetInt32(ScoreKey, Score);
        Meta.SetPackedUInt32(PlayTimeKey, PlayTime);
        Meta.SetBool(PurchasesKey, HavePurchasesBeenRestored);
        Meta.SetInt32(ViewpointKey, (int)CameraViewpoint);
        Meta.SetBool(StartingCurrencyKey, HasReceivedStartingCurrency);
        Meta.SetBool(AdsKey, HasRemovedAds);
    }

    protected override void DeserializeInternal(Node root)
    {
        base.DeserializeInternal(root);
        // The level has to come before the xp, because SetXp measures against the rank of the
        // current level. It also clamps: a stored xp beyond what the level takes leads on to the
        // next one, and at the highest level it becomes 0.
        SetLevel(Meta.GetInt32(LevelKey, BrakkaPlayerProfileManager.Instance.StartingLevel), resetXp: true);
        SetXp(Meta.GetInt32(XpKey, 0));
        Kills = Meta.GetInt32(KillsKey, 0);
        Deaths = Meta.GetInt32(DeathsKey, 0);
        MatchesPlayed = Meta.GetInt32(PlayedKey, 0);
        MatchesCompleted = Meta.GetInt32(CompletedKey, 0);
        MatchesWon = Meta.GetInt32(WonKey, 0);
        Score = Meta.GetInt32(ScoreKey, 0);
        PlayTime = LoadPlayTime();
        HavePurchasesBeenRestored = Meta.GetBool(PurchasesKey, false);
        CameraViewpoint = (CameraViewpoint)Meta.GetInt32(ViewpointKey, (int)CameraViewpoint.ThirdPerson);
        HasReceivedStartingCurrency = Meta.GetBool(StartingCurrencyKey, false);
        HasRemovedAds = Meta.GetBool(AdsKey, false);
    }

    /// <summary>Early games counted it with fractions.</summary>
    uint LoadPlayTime()
    {
        if (!Meta.HasFloat(PlayTimeKey)) return Meta.GetPackedUInt32(PlayTimeKey, 0);
        float seconds = Meta.GetFloat(PlayTimeKey, 0);
        // SerializeInternal writes the packed number under the same key. A float left beside it
        // would be found first on a later load and bring back the old time.
        Meta.RemoveFloat(PlayTimeKey);
        // Clamped before the cast, so a negative time becomes 0. Halves go to the even number:
        // 90.5 gives 90, 91.5 gives 92.
        return (uint)Math.Clamp(Math.Round(seconds), 0, uint.MaxValue);
    }
}
