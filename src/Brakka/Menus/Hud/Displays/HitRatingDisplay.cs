/*
 * Listens to the game state's hit ratings from creation to removal and shows each one in a box for
 * a moment. The stars are made once and then switched on or off, so a new rating simply replaces
 * the last.
 */
using Brakka.Rules;
using Runtime.Ui;

namespace Brakka.Menus;

/// <summary>How good the player's last hit was: a word, stars, and the points that it brought.</summary>
[FindsParts]
public sealed class HitRatingDisplay : Component
{
    const float StayTime = 2;

    public SceneObject HitRatingBox = null!;
    public Label HitRatingText = null!;
    public SceneObject HitRatingStarTemplate = null!;
    public string ScoreTextFormat = "{0} <size=55><color=orange>+{1} PTS</color></size>";

    readonly SceneObject[] hitRatingStars = new SceneObject[HitRating.MaxStars];
    DestructionGameState? state;

    public void ShowHitRating(HitRating rating, int score)
    {
        // A rating of 2 lights stars 0 and 1 and puts out the rest.
        for (int i = 0; i < hitRatingStars.Length; i++) hitRatingStars[i].IsActive = i < rating.Stars;
        HitRatingText.Text = score == 0 ? rating.Description : string.Format(ScoreTextFormat, rating.Description, score);
        Popping.Show(HitRatingBox, StayTime);
    }

    protected override void OnCreate()
    {
        HitRatingBox.IsActive = HitRatingStarTemplate.IsActive = false;
        // The template stays hidden; its copies become its siblings, so they share its parent's
        // layout.
        for (int i = 0; i < hitRatingStars.Length; i++) hitRatingStars[i] = SceneObject.Instantiate(HitRatingStarTemplate, HitRatingStarTemplate.Transform.Parent);
        // Kept so that OnRemoved unsubscribes from the same object that was subscribed to here.
        state = DestructionGameState.Instance;
        if (state.Exists()) state.OnHitRated += ShowHitRating;
    }

    protected override void OnRemoved()
    {
        if (state.Exists()) state.OnHitRated -= ShowHitRating;
    }
}
