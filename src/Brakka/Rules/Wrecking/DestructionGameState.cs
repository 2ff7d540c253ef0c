/*
 * Gives each peer its view of the contact rules and of the local player's hits. The host sets two
 * synced values, whether timers are on and how long they last, and sends each expiry time as a
 * message, from which the local ContactTimer is built and updated. Damage and kills by the local
 * player are turned into a rating and raised through OnHitRated. Subclasses change the points
 * shown by overriding the two Show methods for ratings.
 */
using Brakka.World;
using Halcyra.Menus;
using Halcyra.Sessions;
using Halcyra.World;
using Runtime.Networking;

namespace Brakka.Rules;

/// <summary>What peers see of a mode of wrecking: the local player's contact timer, and how good his hits were.</summary>
public abstract class DestructionGameState : BrakkaGameState
{
    /// <summary>
    /// Must stay in ascending order, because GetHitRating takes the last entry whose threshold is
    /// met: 20 damage meets 8 and 15 and gives "Smash", while 7 meets none.
    /// </summary>
    static readonly HitRating[] hitRatingsByDamage = [new(8, 1, "Nudge"), new(15, 2, "Smash"), new(25, 3, "Power smash!"), new(30, 4, "Ultra smash!")];

    /// <summary>
    /// Kept out of the table and passed on directly when somebody is wrecked, so its threshold
    /// isn't compared with any damage.
    /// </summary>
    protected static readonly HitRating WreckedHitRating = new(int.MaxValue, 5, "WRECKED!");

    readonly BoolSyncVar areContactTimersEnabled = new("Are contact timers enabled");
    readonly FloatSyncVar maxContactTime = new("Max contact time");

    public static new DestructionGameState? Instance => GameState.Instance as DestructionGameState;

    /// <summary>The local player hit or wrecked somebody, and won so many points.</summary>
    public event Action<HitRating, int>? OnHitRated;

    public bool AreContactTimersEnabled { get => areContactTimersEnabled; set => areContactTimersEnabled.Value = value; }

    /// <summary>Seconds that a full contact timer lasts.</summary>
    public float MaxContactTime { get => maxContactTime; set => maxContactTime.Value = value; }

    /// <summary>The local player's own; none before the host has told of it.</summary>
    public ContactTimer? ContactTimer { get; private set; }

    /// <summary>None for a hit that isn't worth a word.</summary>
    public static HitRating? GetHitRating(int damage) => Array.FindLast(hitRatingsByDamage, rating => damage >= rating.RequiredDamage);

    protected override void OnCreate()
    {
        base.OnCreate();
        RegisterSyncVars(areContactTimersEnabled, maxContactTime);
        areContactTimersEnabled.AddListener(isEnabled =>
        {
            // Before the first message there is no timer to switch; it takes the flag's value when
            // it is made.
            if (ContactTimer is not null) ContactTimer.Enabled = isEnabled;
        });
    }

    protected override void RegisterMessageHandlers()
    {
        base.RegisterMessageHandlers();
        Client.RegisterMessageHandler(MatchMessage.ContactTimerSync, OnContactTimerReceived);
    }

    protected override void UnregisterMessageHandlers()
    {
        base.UnregisterMessageHandlers();
        // Has to name the same message and method as the registration above.
        Client.UnregisterMessageHandler(MatchMessage.ContactTimerSync, OnContactTimerReceived);
    }

    /// <summary>
    /// Rates a hit by the local player, unless it struck a team mate or wrecked the receiver. For
    /// simulated damage the wreck is foretold from the health: 10 left against 12 damage counts as
    /// one and gets no hit rating, while 25 left gives "Nudge". Otherwise IsAlive decides.
    /// </summary>
    protected override void OnLocalPlayerDamagedOpponent(BrakkaCar localCar, BrakkaCar receiver, DamageEvent damage)
    {
        base.OnLocalPlayerDamagedOpponent(localCar, receiver, damage);
        if (UsesTeams && receiver.Team == localCar.Team) return;
        // The wreck has a rating of its own.
        if (damage.IsSimulation ? receiver.Health <= damage.Damage : !receiver.IsAlive) return;
        if (GetHitRating(damage.Damage) is { } rating) ShowHitRating(rating, damage.Damage);
    }

    protected override void OnPlayerKilled(BrakkaPlayerState receiver, BrakkaPlayerState? instigator, DeathFlags flags)
    {
        base.OnPlayerKilled(receiver, instigator, flags);
        // The Exists check is needed besides the comparison: with no instigator and no local
        // player state, two nulls would be equal.
        if (instigator == LocalPlayerState && instigator.Exists() && (!UsesTeams || receiver.Team != instigator.Team)) ShowWreckedHitRating(flags);
    }

    /// <summary>The others learn why somebody breaks whom nobody has touched.</summary>
    protected override void ShowPlayerDeathNotification(BrakkaPlayerState receiver, BrakkaPlayerState? instigator, DeathFlags flags)
    {
        // The local player's own death takes the base's way, even when his contact timer caused
        // it.
        if (receiver == LocalPlayerState || !flags.HasFlag(DeathFlags.ContactTimer)) base.ShowPlayerDeathNotification(receiver, instigator, flags);
        else BrakkaHudPart.OrNull()?.ShowNotification($"{TextTools.NameToRichText(receiver.Name)}'s contact timer expired!");
    }

    /// <summary>
    /// Wrecking modes without points of their own show 0; a mode with points overrides this and the
    /// next method.
    /// </summary>
    protected virtual void ShowHitRating(HitRating rating, int damage) => RateHit(rating, 0);
    protected virtual void ShowWreckedHitRating(DeathFlags flags) => RateHit(WreckedHitRating, 0);

    protected void RateHit(HitRating rating, int score) => OnHitRated.InvokeEach(rating, score);

    void OnContactTimerReceived(MessageReader reader)
    {
        // The timer is made for the local player state, so a message that comes before it exists
        // is dropped.
        if (!LocalPlayerState.Exists()) return;
        var message = reader.Read<ContactTimerSyncMessage>();
        // Made once, with the maximum known at the first message; later messages only move the
        // expiry time. The message doesn't say whether timers are on, so that comes from the
        // synced flag.
        ContactTimer ??= new(LocalPlayerState, MaxContactTime) { Enabled = AreContactTimersEnabled };
        ContactTimer.ExpireTime = message.NextExpireTime;
    }
}
