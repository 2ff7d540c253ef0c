using System.Numerics;
using Halcyra.Sessions;
using Halcyra.World;
using Runtime.Ui;

namespace Halcyra.Menus;

/// <summary>
/// The level from above, with marks on it: one for each player's pawn, and those that others ask for. In a scene without a
/// picture of itself it isn't seen.
/// </summary>
[FindsParts]
public class Minimap : Component
{
    /// <summary>A mark on the map, and what it follows.</summary>
    public sealed class Indicator(Transform target, Image image)
    {
        public Transform Transform => target;
        public Image Image => image;

        /// <summary>None for what isn't a player.</summary>
        public PlayerState? Player { get; internal set; }

        /// <summary>It turns with its target; otherwise it stays upright on the screen.</summary>
        public bool UpdateRotation { get; set; }

        /// <summary>What lies outside the frame is at its rim, on the way there; otherwise it isn't seen.</summary>
        public bool StaysInFrame { get; set; }
    }

    /// <summary>What the map lies in. Its picture and its mask are there only while the frame is used.</summary>
    public Rect Frame = null!;
    public Image? FrameImage;
    public Mask? FrameMask;
    public bool UseFrame;

    public bool AutoFocusLocalPlayer = true;

    /// <summary>What the map follows stays in the middle.</summary>
    public bool MoveWithFocus = true;

    /// <summary>What lies ahead is at the top.</summary>
    public bool RotateWithCamera = true;

    public Sprite? PlayerSprite;
    public float IndicatorScale = 1;

    /// <summary>Darker than white, the marks stand out.</summary>
    public Color MapColor = Color.White;

    readonly List<Indicator> indicators = [];
    MinimapSettings settings = new();
    Rect indicatorRoot = null!;
    GameState? watched;

    public event Action<PlayerState, Indicator>? OnPlayerIndicatorAdded;

    public Rect RectTransform => Get<Rect>()!;
    public Image MapImage { get; private set; } = null!;
    public float Zoom => settings.Zoom;

    /// <summary>The mark that the map follows.</summary>
    public Indicator? Focus { get; set; }

    protected override void OnCreate()
    {
        settings = WorldSettings.Instance.OrNull()?.MinimapSettings ?? settings;
        if (!settings.MapSprite.Exists())
        {
            Object.IsActive = false;
            return;
        }
        MapImage = CreateLayer("MapImage").Object.Add<Image>();
        (MapImage.Sprite, MapImage.Color, MapImage.TakesHits, MapImage.Rect.Size) = (settings.MapSprite, MapColor, false, new(settings.MapSize));
        indicatorRoot = CreateLayer("Indicators");
        SetFrameEnabled(UseFrame);
        WatchPlayers();
    }

    Rect CreateLayer(string name)
    {
        var layer = SceneObject.Create(name, Frame.Transform).Add<Rect>();
        layer.AnchorMin = layer.AnchorMax = new(0.5f);
        return layer;
    }

    void WatchPlayers()
    {
        watched = GameState.Instance;
        if (!watched.Exists())
        {
            Log.Warning("Can't use GameState events because the GameState could not be found.", this);
            return;
        }
        watched.OnPlayerPawnChangedEvent += OnPlayerPawnChanged;
        watched.OnPlayerJoined += OnPlayerJoined;
        watched.OnPlayerLeft += OnPlayerLeft;
        foreach (var player in watched.Players) OnPlayerJoined(player);
    }

    protected override void OnRemoved()
    {
        if (!watched.Exists()) return;
        watched.OnPlayerPawnChangedEvent -= OnPlayerPawnChanged;
        watched.OnPlayerJoined -= OnPlayerJoined;
        watched.OnPlayerLeft -= OnPlayerLeft;
    }

    protected override void Tick()
    {
        if (!GameState.Instance.Exists()) return;
        for (int i = indicators.Count - 1; i >= 0; i--)
            if (indicators[i].Transform.Exists()) UpdateIndicator(indicators[i]);
            else DestroyIndicator(indicators[i]);
        PlaceMap();
        foreach (var indicator in indicators)
            if (indicator.StaysInFrame) KeepInFrame(indicator.Image);
        SetFrameEnabled(UseFrame);
    }

    /// <summary>Once a frame.</summary>
    protected virtual void UpdateIndicator(Indicator indicator) => Place(indicator);

    void Place(Indicator indicator)
    {
        var mark = indicator.Image.Transform;
        mark.LocalPosition = new(ToMapPosition(indicator.Transform.Position), 0);
        mark.LocalAngles = new(0, 0, indicator.UpdateRotation ? -indicator.Transform.Angles.Y : -MapAngle);
    }

    void PlaceMap()
    {
        var turn = Maths.Rotation(0, 0, MapAngle);
        var shift = MoveWithFocus && Focus is { } focus ? Vector3.Transform(-focus.Image.Transform.LocalPosition, turn) : default;
        MapImage.Transform.LocalScale = new(Zoom);
        foreach (var layer in (ReadOnlySpan<Transform>)[MapImage.Transform, indicatorRoot.Transform])
            (layer.LocalPosition, layer.LocalRotation) = (shift, turn);
    }

    /// <summary>The map turns and the frame doesn't.</summary>
    void KeepInFrame(Image mark)
    {
        var map = indicatorRoot.Transform;
        var place = Vector3.Transform(mark.Transform.LocalPosition, map.LocalRotation) + map.LocalPosition;
        var room = (Frame.Size - mark.Rect.Size * mark.Transform.LocalScale.X) / 2;
        float excess = Math.Max(Math.Abs(place.X) / room.X, Math.Abs(place.Y) / room.Y);
        if (excess > 1) mark.Transform.LocalPosition = Vector3.Transform(place / excess - map.LocalPosition, Quaternion.Inverse(map.LocalRotation));
    }

    float MapAngle => RotateWithCamera ? CameraManager.Instance.MainCamera.OrNull()?.Transform.Angles.Y ?? 0 : 0;

    Vector2 ToMapPosition(Vector3 position)
    {
        var way = position - (settings.Anchor.OrNull()?.Position ?? default);
        return settings.MetreToPixelRatio * Zoom * new Vector2(way.X, way.Z);
    }

    public void SetFrameEnabled(bool isEnabled)
    {
        UseFrame = isEnabled;
        if (FrameMask.Exists()) FrameMask.IsEnabled = isEnabled;
        if (FrameImage.Exists()) FrameImage.IsEnabled = isEnabled;
    }

    public Indicator CreateIndicator(Transform target, Sprite? sprite, Color color)
    {
        var mark = SceneObject.Create(target.Name, indicatorRoot.Transform);
        mark.Add<Rect>(); // While the map is hidden, no image adds its own.
        var image = mark.Add<Image>();
        (image.Sprite, image.Color, image.TakesHits) = (sprite, color, false);
        if (sprite.Exists()) image.Rect.Size = sprite.Size;
        image.Transform.LocalScale = new(IndicatorScale);
        var indicator = new Indicator(target, image);
        indicators.Add(indicator);
        Place(indicator);
        return indicator;
    }

    public void DestroyIndicator(Indicator indicator)
    {
        if (!indicators.Remove(indicator)) return;
        if (indicator.Image.Exists()) indicator.Image.Object.Destroy();
        if (Focus == indicator) Focus = null;
    }

    /// <summary>Takes the last mark off something; nothing happens if it has none.</summary>
    public void DestroyIndicator(Transform target)
    {
        if (indicators.FindLast(indicator => indicator.Transform == target) is { } found) DestroyIndicator(found);
    }

    public void DestroyIndicator(PlayerState player)
    {
        if (GetIndicator(player) is { } found) DestroyIndicator(found);
    }

    public Indicator? GetIndicator(PlayerState player) => indicators.Find(indicator => indicator.Player == player);

    /// <summary>Each new pawn gets a new mark.</summary>
    protected virtual void OnPlayerPawnChanged(PlayerState player, Pawn? newPawn, Pawn? oldPawn)
    {
        DestroyIndicator(player);
        if (!newPawn.Exists()) return;
        var indicator = CreatePlayerIndicator(player);
        indicator.Player = player;
        OnPlayerIndicatorAdded.InvokeEach(player, indicator);
        if (AutoFocusLocalPlayer && player == GameState.Instance.OrNull()?.LocalPlayerState) Focus = indicator;
    }

    protected virtual Indicator CreatePlayerIndicator(PlayerState player)
    {
        var indicator = CreateIndicator(player.Controller!.Pawn!.Transform, PlayerSprite, Color.White);
        indicator.UpdateRotation = true;
        return indicator;
    }

    protected virtual void OnPlayerJoined(PlayerState player)
    {
        if (player.Controller.OrNull()?.Pawn.OrNull() is { } pawn) OnPlayerPawnChanged(player, pawn, null);
    }

    protected virtual void OnPlayerLeft(PlayerState player) => DestroyIndicator(player);
}
