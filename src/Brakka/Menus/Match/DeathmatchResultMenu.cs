/*
 * Lists the ranking of a finished match and can blend between those figures and a picture.
 * OnCreate hands the rankings to Show, which clones a row for each player; ShowSample sends
 * made-up players the same way. SetTransitionProgress then sets widths and opacities for all rows
 * there are, so rows have to exist before it is called.
 */
using System.Numerics;
using Brakka.Bots;
using Brakka.Progression;
using Brakka.Rules;
using Halcyra.Menus;
using Runtime.Drawing;
using Runtime.Ui;

namespace Brakka.Menus;

/// <summary>Who has won, and all others in their order. A picture can take the place of their figures.</summary>
public sealed class DeathmatchResultMenu : Menu
{
    /// <summary>Of the width, for the rows beside the picture.</summary>
    const float NarrowRows = 0.49f;

    /// <summary>From how much of the way on figures can be read.</summary>
    const float FiguresFrom = 0.25f;

    public Rect RowsRoot = null!;
    public CanvasGroup HeaderStats = null!;
    public DeathmatchResultRow RowTemplate = null!;
    public Label WinnerText = null!, PlaystreakText = null!;
    public Image AdImage = null!;

    readonly List<DeathmatchResultRow> rows = [];

    /// <summary>0 shows the picture, 1 the figures.</summary>
    public float TransitionProgress { get; private set; } = 1;

    /// <summary>
    /// At 0.5 the rows reach to 0.49 + 0.51 * 0.5 = 0.745 of the width, the figures are visible by
    /// (0.5 - 0.25) / 0.75, a third, and the picture by half.
    /// </summary>
    public void SetTransitionProgress(float progress)
    {
        TransitionProgress = progress;
        RowsRoot.AnchorMax = RowsRoot.AnchorMax with { X = Maths.Lerp(NarrowRows, 1, progress) };
        // Moving an anchor alone could leave an offset; zero puts the edge right on the anchor.
        RowsRoot.OffsetMax = Vector2.Zero;
        float figures = Maths.InverseLerp(FiguresFrom, 1, progress);
        HeaderStats.Alpha = figures;
        foreach (var row in rows) row.StatsCanvasGroup.Alpha = figures;
        AdImage.Color = AdImage.Color with { A = 1 - progress };
    }

    public void SetAdTexture(Texture texture) => AdImage.Sprite = new PictureSprite { Texture = texture };

    /// <summary>
    /// The scores fall from 870 by 95 to 205, so the list is ranked already, as Show expects. Whole
    /// division gives the first 4 kills and 0 deaths, the last 0 kills and 3 deaths.
    /// </summary>
    public override void ShowSample() => Show([.. Enumerable.Range(0, 8).Select(i =>
    {
        var place = SceneObject.Create("Player", Transform);
        place.IsActive = false; // Or he would look for his match.
        var player = place.Add<BrakkaPlayerState>();
        (player.Name, player.Level, player.Score, player.Kills, player.Deaths) = (BrakkaAiManager.Instance.BotNames[i], 3 * i + 1, 870 - 95 * i, (8 - i) / 2, i / 2);
        return player;
    })]);

    protected override void OnCreate()
    {
        base.OnCreate();
        SupportsBackButton = UseBackToClose = RowTemplate.Object.IsActive = false;
        // Show reads the first entry for the winner, so an empty ranking must not get there.
        if (BrakkaGameState.Instance.OrNull() is { Rankings.Count: > 0 } match) Show(match.Rankings);
        SetTransitionProgress(1);
    }

    protected override void OnStart()
    {
        base.OnStart();
        int streak = PlaystreakChallenge.ConsecutiveMatches, whole = ChallengeManager.Instance.Challenges.OfType<PlaystreakChallenge>().First().RequiredMatches;
        // A count of 0 is shown as a full streak: with 3 required, 0 reads 3/3 and 2 reads 2/3.
        PlaystreakText.Text = $"Playstreak {(streak == 0 ? whole : streak)}/{whole}";
    }

    void Show(IReadOnlyList<BrakkaPlayerState> ranking)
    {
        WinnerText.Text = ranking[0].IsLocalPlayer ? "You won!" : $"{TextTools.NameToRichText(ranking[0].Name)} won the game!";
        foreach (var player in ranking)
        {
            var row = SceneObject.Instantiate(RowTemplate, RowTemplate.Transform.Parent);
            row.Name = $"Row_{player.Name}";
            row.Object.IsActive = true;
            // Added before its place is set, so that the count is the place, beginning with 1.
            rows.Add(row);
            row.SetPlayer(player, rows.Count);
        }
    }
}
