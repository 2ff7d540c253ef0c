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
    /// <summary>The part of its size that must be free, or it folds.</summary>
    const float LeastRoom = 0.92f;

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

    /// <summary>The part of the way that it folds or unfolds in a second.</summary>
    public float FoldSpeed = 12;

    /// <summary>Seconds that there must be room before it unfolds: in a scuffle it would flicker.</summary>
    public float UnfoldDelay = 0.7f;

    Pawn? pawn;
    float scale, size, unfolded = 1;
    double lastCovered = double.MinValue;
    bool hasFlag, isFriend;

    public event Action<PlayerPlate>? OnDestroyed;

    public BrakkaPlayerState? Player { get; private set; }

    /// <summary>Nobody needs to know who sat in a wreck.</summary>
    public bool IsNeeded => pawn.OrNull() is { IsAlive: true };

    /// <summary>He is the one that everybody looks for.</summary>
    public bool HasFlag => pawn.Exists() && (FlagHuntGameState.Instance.OrNull()?.Flag.OrNull()?.Carrier).OrNull() == pawn;

    /// <summary>A guest may learn of his own team after those of the others.</summary>
    bool IsFriend => (Player.OrNull()?.Team).OrNull() is { } team && BrakkaGameState.Instance.OrNull() is { UsesTeams: true } match && team == match.LocalPlayer.OrNull()?.Team;

    /// <summary>It makes room for others, by becoming too small to be seen.</summary>
    public bool IsFolded { get; private set; }

    /// <summary>Metres from the camera.</summary>
    public float Distance { get; private set; }

    /// <summary>The part of the picture that it covers when it is whole, from 0 to 1; nothing behind the camera.</summary>
    public Rectangle NeededArea { get; private set; }

    /// <summary>Metres from the car, whichever way that is turned.</summary>
    public Vector3 Offset { get; private set; }

    /// <summary>Stays with the car that the player drives now.</summary>
    public void SetPlayer(BrakkaPlayerState player)
    {
        Player = player;
        player.OnColorChanged += OnColorChanged;
        if (player.Controller.OrNull()?.Pawn.OrNull() is { } driven) Follow(driven);
        UpdateUi();
        UpdatePose();
    }

    /// <summary>Once a frame.</summary>
    public void MakeRoom(bool isCovered)
    {
        if (isCovered) lastCovered = Clock.Time;
        IsFolded = Clock.Time - lastCovered <= UnfoldDelay;
    }

    protected override void OnCreate() => scale = Transform.LocalScale.X;

    /// <summary>The camera has moved before.</summary>
    protected override void LateTick()
    {
        UpdatePose();
        if (hasFlag != HasFlag || isFriend != IsFriend) UpdateUi();
    }

    protected virtual void UpdatePose()
    {
        if (Camera.Main.OrNull() is not { } camera || !pawn.Exists()) return;
        var place = pawn.Transform.Position + Offset;
        Distance = Vector3.Distance(camera.Transform.Position, place);
        float lead = MathF.Min(Lead / Distance, 0.5f);
        Transform.SetPose(Vector3.Lerp(place, camera.Transform.Position, lead), camera.Transform.Rotation);
        unfolded = Maths.Lerp(unfolded, IsFolded ? 0.001f : 1, Clock.Delta * FoldSpeed);
        size = scale * Math.Clamp(Distance, NearestDistance, FarthestDistance) / OwnDistance * (1 - lead);
        Transform.LocalScale = new(unfolded * size);
        NeededArea = FindNeededArea(camera);
    }

    /// <summary>While it is seen it puts up with less.</summary>
    Rectangle FindNeededArea(Camera camera)
    {
        var area = Get<Rect>()!.Area;
        Vector2 middle = area.Middle, reach = area.Size / 2 * (IsFolded ? 1 : LeastRoom);
        Vector3 low = ToPicture(camera, middle - reach), high = ToPicture(camera, middle + reach);
        return low.Z > 0 ? new(low.X, low.Y, high.X - low.X, high.Y - low.Y) : default;
    }

    Vector3 ToPicture(Camera camera, Vector2 point) =>
        camera.WorldToViewport(Transform.Position + (Transform.Right * point.X + Transform.Up * point.Y) * size);

    protected override void OnRemoved()
    {
        if (Player.Exists()) Player.OnColorChanged -= OnColorChanged;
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
        (hasFlag, isFriend) = (HasFlag, IsFriend);
        (FriendMark.IsActive, OpponentMark.IsActive, FlagMark.IsActive) = (isFriend && !hasFlag, !isFriend && !hasFlag, hasFlag);
        MarkColors.Hue = isFriend ? FriendColor : OpponentColor;
    }

    void OnColorChanged(BrakkaPlayerState player, Color color) => UpdateUi();
    void OnPawnDeath(DamageEvent damage) => Object.IsActive = false;
}
