/*
 * Runs the HUD of a driving match. OnCreate ties the buttons, the profile event and, if there is a
 * match, its events; OnRemoved unties the profile and match events. Tick looks for the first
 * touch, follows the local car, colours the connection sign and moves the nitro bar. News arrives
 * through the Show methods, called by the handlers here or from elsewhere, and a new level takes
 * precedence over a finished challenge. The current part is found through Instance.
 */
using Brakka.Controls;
using Brakka.Progression;
using Brakka.Rules;
using Brakka.Storage;
using Brakka.World;
using Halcyra.Controls;
using Halcyra.Menus;
using Halcyra.Sessions;
using Runtime.Ui;

namespace Brakka.Menus;

/// <summary>What a player sees while driving: his car, his score, the map, who wrecked whom, and the buttons.</summary>
[InitialisedAtStart]
public abstract class BrakkaHudPart : MatchHudPart
{
    /// <summary>Seconds that news stay.</summary>
    public const float NewsTime = 3;

    const float ObjectiveTime = 2, ConnectionInterval = 1;

    /// <summary>
    /// Shows a random challenge as completed, without completing it. Does nothing while there is no
    /// HUD.
    /// </summary>
    static readonly ConCommand testChallengeCompletion = new("hud_testchallengecompletion",
        () => Instance.OrNull()?.ShowChallengeCompletionNotification(Chance.Pick(ChallengeManager.Instance.Challenges)));
    /// <summary>
    /// Uses the player's real profile, so it shows nothing if that has no rank.
    /// </summary>
    static readonly ConCommand testLeveledUp = new("hud_testleveledup", () =>
    {
        if (BrakkaPlayerProfile.Instance is { } profile) Instance.OrNull()?.ShowLeveledUpNotification(profile);
    });

    /// <summary>
    /// Asks for the part in sight instead of Instance, and does nothing if that is of another kind.
    /// </summary>
    static readonly ConCommand changeCamera = new("changecamera", () => (InSight as BrakkaHudPart).OrNull()?.ChangeCamera(), "Shows a match from another place.");

    public BrakkaMinimap? Minimap;
    public WreckHistoryDisplay WreckHistoryDisplay = null!;
    public HealthDisplay? HealthDisplay;
    public SpeedDial? SpeedDial;
    public Label ObjectiveText = null!, NotificationText = null!;
    public SceneObject NotificationBox = null!;
    public ChallengeCompletionNotificationDisplay? ChallengeCompletionNotification;
    public LeveledUpNotificationDisplay? LeveledUpNotification;
    public Rect TopLeftBox = null!, MiscButtonsBox = null!;
    public Rect? PositionBox;

    /// <summary>Green for a quick connection, red for a slow one.</summary>
    public Image ConnectionStatusImage = null!;
    public Color GoodConnectionColor = new(0.2f, 0.8039216f, 0.2f), BadConnectionColor = new(1, 0, 0);

    public Button RespawnButton = null!;
    public Button? ChangeCameraModeButton;

    /// <summary>For fingers only.</summary>
    public SceneObject CarButtonsRoot = null!, SteerButtonsRoot = null!;
    public Rect TouchHealthPlace = null!, TouchDialPlace = null!;
    public Component? ForwardButton, BackwardButton, LeftButton, RightButton, NitroButton;

    public Image? NitroBarImage;

    /// <summary>The part of the way that the bar makes in a second.</summary>
    public float NitroLerpSpeed = 2;

    BrakkaGameState? state;
    BrakkaCar? car;
    /// <summary>
    /// From 0 to 1. SetNitro only sets this goal, and Tick moves the bar towards it.
    /// </summary>
    float targetNitroFillAmount;
    /// <summary>
    /// So low that the first tick updates the sign without waiting for the interval.
    /// </summary>
    double lastConnectionStatusUpdate = double.MinValue;
    /// <summary>
    /// What FollowCar saw last, so that the respawn button is touched only when this changes.
    /// </summary>
    bool wasStuck;

    public static BrakkaHudPart? Instance { get; private set; }

    /// <summary>
    /// 1.5 of 3 seconds gives 0.5, and more than the maximum gives 1. A maximum of 0 is replaced by
    /// 1, so that nothing is divided by zero.
    /// </summary>
    public void SetNitro(float timeLeft, float maxTime) => targetNitroFillAmount = Math.Clamp(timeLeft / (maxTime > 0 ? maxTime : 1), 0, 1);

    /// <summary>A line of news. The next one takes its place.</summary>
    public virtual void ShowNotification(string text, float stayTime = NewsTime)
    {
        NotificationText.Text = text;
        Popping.Show(NotificationBox, stayTime);
    }

    /// <summary>What the round is about: as soon as the player sees his car.</summary>
    public void ShowObjectiveNotification(string text)
    {
        ObjectiveText.Text = text;
        Popping.Show(ObjectiveText.Object, ObjectiveTime, waits: true);
    }

    public void ShowLeveledUpNotification(BrakkaPlayerProfile profile)
    {
        // Without a rank there is nothing to show, and a challenge notification on display stays.
        if (profile.Rank.OrNull() is not { } rank) return;
        ChallengeCompletionNotification.OrNull()?.Hide();
        LeveledUpNotification.OrNull()?.Show(rank);
    }

    /// <summary>A new level is the greater news.</summary>
    public void ShowChallengeCompletionNotification(Challenge challenge)
    {
        // The pattern also lets the challenge through when the HUD has no level display at all.
        if (LeveledUpNotification.OrNull() is not { IsShowing: true }) ChallengeCompletionNotification.OrNull()?.Show(challenge);
    }

    /// <summary>
    /// The order turns round here: the display takes the instigator first, who may be null.
    /// </summary>
    public void ShowWreckedNotification(BrakkaPlayerState receiver, BrakkaPlayerState? instigator) => WreckHistoryDisplay.RegisterWreck(instigator, receiver);

    public virtual void SetRespawnButtonEnabled(bool enable)
    {
        RespawnButton.Object.IsActive = enable;
        // Infinite time: the button stays until it is pressed or the car is no longer stuck.
        if (enable) Popping.Show(RespawnButton.Object, float.PositiveInfinity);
    }

    /// <summary>For buttons that stand elsewhere.</summary>
    public void ChangeCamera() => BrakkaGameState.Instance.OrNull()?.ChangeCameraMode();

    protected override void OnCreate()
    {
        base.OnCreate();
        Instance = this;
        ChangeCameraModeButton.OrNull()?.OnClick.Add(_ => ChangeCamera());
        RespawnButton.OnClick.Add(_ =>
        {
            BrakkaGameState.Instance.OrNull()?.RequestSpawn();
            // The press hides the button but leaves wasStuck as it is. FollowCar therefore brings
            // it back only after the car has been free and got stuck again.
            RespawnButton.Object.IsActive = false;
        });
        InputManager.Instance.OrNull()?.UiInputProcessor.AddUiBehaviours(ForwardButton, BackwardButton, LeftButton, RightButton, NitroButton);
        RespawnButton.Object.IsActive = NotificationBox.IsActive = ObjectiveText.Object.IsActive = false;
        BrakkaPlayerProfileManager.OnPlayerLeveledUp += ShowLeveledUpNotification;
        state = BrakkaGameState.Instance;
        // What follows needs a match. The profile event above doesn't, so it is tied either way.
        if (!state.Exists()) return;
        state.OnPlayerFinishedJoining += OnPlayerJoined;
        state.OnPlayerLeft += OnPlayerLeft;
        state.StatsManager.OnChallengeCompleted += OnChallengeCompleted;
    }

    protected override void OnStart()
    {
        // Hidden only in a match with teams; without a match the box is shown.
        if (PositionBox.Exists()) PositionBox.Object.IsActive = state.OrNull() is not { UsesTeams: true };
        CarButtonsRoot.IsActive = false;
    }

    /// <summary>Whoever steers by tilting needs no arrows; he may have changed that in a break.</summary>
    protected override void OnActivated()
    {
        base.OnActivated();
        SteerButtonsRoot.IsActive = BrakkaInputManager.SteerInputMode != SteerInputMode.Accelerometer;
    }

    protected override void Tick()
    {
        base.Tick();
        // The pads are hidden at the start, so the first tick with touch support shows them. While
        // they are shown, the layout isn't applied again.
        if (!CarButtonsRoot.IsActive && InputManager.Instance.SupportsInputDevice(InputDeviceType.Touch)) MakeRoomForFingers();
        FollowCar();
        UpdateConnection();
        // Each tick covers a share of what is left: at speed 2 and a delta of 0.02 seconds, 4
        // percent. The bar would only creep towards the goal, so it rests once it is within 0.001.
        if (NitroBarImage.Exists() && Math.Abs(NitroBarImage.FillAmount - targetNitroFillAmount) > 0.001f)
            NitroBarImage.FillAmount = Maths.Lerp(NitroBarImage.FillAmount, targetNitroFillAmount, Clock.Delta * NitroLerpSpeed);
    }

    protected override void OnRemoved()
    {
        base.OnRemoved();
        if (Instance == this) Instance = null;
        // Comes before the check of the match, since this event is static and would otherwise keep
        // calling a removed HUD when the match is gone first.
        BrakkaPlayerProfileManager.OnPlayerLeveledUp -= ShowLeveledUpNotification;
        if (!state.Exists()) return;
        state.StatsManager.OnChallengeCompleted -= OnChallengeCompleted;
        state.OnPlayerFinishedJoining -= OnPlayerJoined;
        state.OnPlayerLeft -= OnPlayerLeft;
    }

    /// <summary>From the first touch on, pads lie in the lower corners, and what was there moves.</summary>
    void MakeRoomForFingers()
    {
        CarButtonsRoot.IsActive = true;
        if (HealthDisplay.Exists()) new RectTransformSettings(TouchHealthPlace).Apply(HealthDisplay.Get<Rect>()!);
        if (SpeedDial.Exists()) new RectTransformSettings(TouchDialPlace).Apply(SpeedDial.Get<Rect>()!);
    }

    void FollowCar()
    {
        var now = state.OrNull()?.LocalCar.OrNull();
        // Also true when the car is gone: the displays then get null and let go of the old one.
        if (now != car)
        {
            car = now;
            if (HealthDisplay.Exists()) HealthDisplay.Pawn = now;
            if (SpeedDial.Exists()) SpeedDial.Car = now;
        }
        // No car counts as not stuck, so losing a stuck car takes the button away too.
        if (wasStuck == (now.OrNull()?.IsStuck == true)) return;
        // The two differ here, so turning it over gives the new value.
        wasStuck = !wasStuck;
        SetRespawnButtonEnabled(wasStuck);
    }

    void UpdateConnection()
    {
        if (Clock.UnscaledTime - lastConnectionStatusUpdate < ConnectionInterval) return;
        lastConnectionStatusUpdate = Clock.UnscaledTime;
        // A ping of 30 gives the good colour, 500 the bad one, and 265 the even mix of both.
        // Without a client the ping counts as 0.
        ConnectionStatusImage.Color = Color.Lerp(GoodConnectionColor, BadConnectionColor, Maths.InverseLerp(30, 500, GameState.Client.OrNull()?.Ping ?? 0));
    }

    /// <summary>Bots only fill up.</summary>
    void OnPlayerJoined(PlayerState player)
    {
        if (!player.IsBot) TellOf(player, "joined");
    }

    /// <summary>
    /// Unlike joining, leaving is told of bots as well.
    /// </summary>
    void OnPlayerLeft(PlayerState player) => TellOf(player, "left");

    /// <summary>Those who gather before the start are no news, and nobody needs to be told of himself.</summary>
    void TellOf(PlayerState player, string what)
    {
        // The match can't be null here: only its own events lead to this, and they are tied after
        // the check in OnCreate.
        if (!player.IsLocalPlayer && state!.RoundManager.HasGo) ShowNotification($"{TextTools.NameToRichText(player.Name)} {what} the game.");
    }

    void OnChallengeCompleted(BrakkaPlayerState player, Challenge challenge)
    {
        // The match reports the challenges of other players too, and those are passed over.
        if (player.IsLocalPlayer) ShowChallengeCompletionNotification(challenge);
    }
}

/// <summary>The game's own.</summary>
public sealed class MainHudPart : BrakkaHudPart;
