/*
 * Shows one player's row on the ranking arc and glides it to its place. The display must set the
 * player and itself before it gives the first target, since that call reads both. Later targets
 * are only stored, and Tick moves the row towards them.
 */
using System.Numerics;
using Brakka.Rules;
using Halcyra.Menus;
using Runtime.Ui;

namespace Brakka.Menus;

/// <summary>A player's place on the arc, with his name or his score.</summary>
[FindsParts]
public class RadialRankingRow : Component
{
    public Label PositionText = null!, MainText = null!;

    /// <summary>For the player of this screen.</summary>
    public Color OwnColor = Color.White;

    string name = "";
    Vector3 target;
    bool hasSnapped;

    public BrakkaPlayerState Player { get; private set; } = null!;
    public RadialRankingDisplay Display { get; set; } = null!;
    public int Position { get; private set; }

    /// <summary>
    /// The name is converted once here, so a later change of it is not shown.
    /// </summary>
    public void SetPlayer(BrakkaPlayerState player) => (Player, name) = (player, TextTools.NameToRichText(player.Name));

    /// <summary>The first time it is there at once.</summary>
    public virtual void SetTargetLocalPosition(Vector3 position)
    {
        target = position;
        PositionText.Color = Player.Color.OnDark(); // A new team may have changed it.
        if (hasSnapped) return;
        hasSnapped = true;
        if (Player.IsLocalPlayer) MainText.Color = OwnColor;
        Transform.LocalPosition = position;
        SetDisplayMode(Display.ShowScoreOnly ? DisplayMode.Score : DisplayMode.Name);
    }

    public void SetPosition(int position)
    {
        // Position starts at 0, so any place from 1 up is written the first time.
        if (position == Position) return;
        Position = position;
        PositionText.Text = $"#{position}";
    }

    public void ShowScore() => MainText.Text = NumberText.OfPoints(Player.Score, Player.IsLocalPlayer);
    public void ShowName() => MainText.Text = name;

    public void SetDisplayMode(DisplayMode mode)
    {
        // With None the text stays as it was.
        if (mode == DisplayMode.Score) ShowScore();
        else if (mode == DisplayMode.Name) ShowName();
    }

    protected override void Tick()
    {
        // The distance is squared, so the row rests within about 0.32 units of its target. At a
        // speed of 10, a frame of 0.02 seconds covers a fifth of the remaining way; the cap at 1
        // keeps a long frame from overshooting.
        if (hasSnapped && Vector3.DistanceSquared(Transform.LocalPosition, target) > 0.1f)
            Transform.LocalPosition = Vector3.Lerp(Transform.LocalPosition, target, Math.Min(Clock.Delta * Display.RowMoveSpeed, 1));
    }
}
