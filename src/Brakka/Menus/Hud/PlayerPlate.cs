using System.Numerics;
using Brakka.Rules;
using Brakka.World;
using Halcyra.Menus;
using Halcyra.World;
using Runtime.Drawing;
using Runtime.Ui;

namespace Brakka.Menus;

/// <summary>Floats above a car: who drives it, what it can still take, and whether he is a friend.</summary>
[FindsParts]
public class PlayerPlate : Component
{
    public Label NameText = null!;
    public HealthDisplay HealthDisplay = null!;
    public Image IconImage = null!;
    public Sprite? PlayerIconSprite, BotIconSprite;

    /// <summary>In the colour of the player.</summary>
    public Image[] PlayerColorImages = [];

    /// <summary>A friend's mark and colour; everybody else is an opponent. Whoever carries a flag is marked by that.</summary>
    public SceneObject FriendMark = null!, OpponentMark = null!, FlagMark = null!;
    public Dye MarkColors = null!;
    public Color FriendColor = new(0, 1, 0), OpponentColor = new(1, 0, 0);

    /// <summary>Metres: between the two it looks as large as it would at its own distance. Farther away it shrinks with its car.</summary>
    public float OwnDistance = 8, NearestDistance = 3, FarthestDistance = 35;

    /// <summary>Metres that it stands nearer to the camera than its car, or what lies beside the car would cut into it. It looks the same.</summary>
    public float Lead = 2.5f;

    Pawn? pawn;
    float scale;
    bool hasFlag;

    public event Action<PlayerPlate>? OnDestroyed;

    public BrakkaPlayerState? Player { get; private set; }

    bool HasFlag => pawn.Exists() && (FlagHuntGameState.Instance.OrNull()?.Flag.OrNull()?.Carrier).OrNull() == pawn;

    /// <summary>Metres from the car, whichever way that is turned.</summary>
    public Vector3 Offset { get; private set; }

    /// <summary>Stays with the car that the player drives now.</summary>
    public void SetPlayer(BrakkaPlayerState player)
    {
        Player = player;
        player.OnColorChanged += OnColorChanged;
        player.OnTeamChanged += OnTeamChanged;
        if (player.Controller.OrNull()?.Pawn.OrNull() is { } driven) Follow(driven);
        UpdateUi();
        UpdatePose();
    }

    protected override void OnCreate() => scale = Transform.LocalScale.X;

    /// <summary>The camera has moved before.</summary>
    protected override void LateTick()
    {
        UpdatePose();
        if (hasFlag != HasFlag) UpdateUi();
    }

    protected virtual void UpdatePose()
    {
        if (Camera.Main.OrNull() is not { } camera || !pawn.Exists()) return;
        var place = pawn.Transform.Position + Offset;
        float distance = Vector3.Distance(camera.Transform.Position, place), lead = MathF.Min(Lead / distance, 0.5f);
        Transform.SetPose(Vector3.Lerp(place, camera.Transform.Position, lead), camera.Transform.Rotation);
        Transform.LocalScale = new(scale * Math.Clamp(distance, NearestDistance, FarthestDistance) / OwnDistance * (1 - lead));
    }

    protected override void OnRemoved()
    {
        if (Player.Exists())
        {
            Player.OnColorChanged -= OnColorChanged;
            Player.OnTeamChanged -= OnTeamChanged;
        }
        if (pawn.Exists()) pawn.OnDeath -= OnPawnDeath;
        OnDestroyed.InvokeEach(this);
    }

    void Follow(Pawn driven)
    {
        pawn = driven;
        pawn.OnDeath += OnPawnDeath;
        Offset = pawn.Get<BrakkaCarVisuals>().OrNull()?.PlayerPlateOffset ?? default;
        Transform.SetParent(pawn.Transform);
        HealthDisplay.Pawn = pawn;
    }

    void UpdateUi()
    {
        NameText.Text = TextTools.NameToRichText(Player!.Name);
        IconImage.Sprite = Player.IsBot ? BotIconSprite : PlayerIconSprite;
        foreach (var image in PlayerColorImages) image.Color = Player.Color.OnDark();
        bool isFriend = BrakkaGameState.Instance.OrNull() is { UsesTeams: true } match && Player.Team.Exists() && Player.Team == match.LocalPlayer.OrNull()?.Team;
        hasFlag = HasFlag;
        (FriendMark.IsActive, OpponentMark.IsActive, FlagMark.IsActive) = (isFriend && !hasFlag, !isFriend && !hasFlag, hasFlag);
        MarkColors.Hue = isFriend ? FriendColor : OpponentColor;
    }

    void OnColorChanged(BrakkaPlayerState player, Color color) => UpdateUi();
    void OnTeamChanged(BrakkaPlayerState player, Team team, Team? previous) => UpdateUi();
    void OnPawnDeath(DamageEvent damage) => Object.IsActive = false;
}
