/*
 * Polls one team and mirrors it in a panel. SetTeam fills in logo, name and color, and from then
 * on Tick calls UpdatePlayers, which compares score and players with what is shown. Rows are
 * dropped first, then added, then sorted, so the sort deals with current players. The order of
 * playerRows and the order of the rows on screen have to be changed together, which Swap does.
 */
using System.Globalization;
using Brakka.Rules;
using Runtime.Ui;

namespace Brakka.Menus;

/// <summary>A team on the scoreboard, its best player on top.</summary>
[FindsParts]
public sealed class TeamBox : Component
{
    public SceneObject TeamLogoBox = null!;
    public Image TeamLogoImage = null!;
    public Label TeamNameText = null!;
    public Label? TeamScoreText;
    public string TeamScoreFormat = "{0:N0} PTS";
    public PlayerRow PlayerRowTemplate = null!;
    public Dye TeamColors = null!;

    /// <summary>Before anybody has chosen the team.</summary>
    public SceneObject EmptySign = null!;
    public Image EmptyLogoImage = null!;

    readonly List<PlayerRow> playerRows = [];
    Team? team;
    /// <summary>
    /// No score shown yet: the first real one differs from this, even 0, and so gets written.
    /// </summary>
    int shownScore = int.MinValue;

    public void SetTeam(Team newTeam)
    {
        team = newTeam;
        PlayerRowTemplate.Object.IsActive = false;
        TeamLogoImage.Sprite = EmptyLogoImage.Sprite = team.Logo;
        TeamNameText.Text = team.Name;
        // Has to follow the name above, which ShowAsMatch replaces with that of the game mode.
        if (BrakkaGameState.Instance.OrNull() is { UsesTeams: false } match) ShowAsMatch(match);
        TeamColors.Hue = team.Color;
        UpdatePlayers();
    }

    /// <summary>Everybody is in one team where each plays for himself.</summary>
    void ShowAsMatch(BrakkaGameState match)
    {
        TeamNameText.Text = match.GameModeTemplate.OrNull()?.DisplayName ?? "";
        TeamLogoBox.IsActive = false;
        if (TeamScoreText.Exists()) TeamScoreText.Object.IsActive = false;
    }

    protected override void Tick() => UpdatePlayers();

    /// <summary>Players come and go, and overtake each other. After the whistle they stay as they stand on the podium.</summary>
    void UpdatePlayers()
    {
        // Ticks may come before SetTeam; there is nothing to show then.
        if (!team.Exists()) return;
        // The last argument also remembers the score, so the text is built again only after a
        // change. With the default format 1500 becomes "1,500 PTS".
        if (TeamScoreText.Exists() && team.Score != shownScore) TeamScoreText.Text = string.Format(CultureInfo.InvariantCulture, TeamScoreFormat, shownScore = team.Score);
        // Backwards, because Remove shortens the list and a forward loop would skip the row after
        // a removed one.
        for (int i = playerRows.Count - 1; i >= 0; i--)
            if (!playerRows[i].Player.Exists() || !team.HasPlayer(playerRows[i].Player!)) Remove(playerRows[i]);
        foreach (var player in team.Players)
            if (!playerRows.Exists(row => row.Player == player)) Add(player);
        EmptySign.IsActive = playerRows.Count == 0;
        // Insertion sort, with the lowest ranking position on top. Positions 3, 1, 2 become 1, 3,
        // 2 and then 1, 2, 3. Equal positions don't swap, so those rows don't flicker.
        for (int i = 1; i < playerRows.Count; i++)
            for (int k = i; k > 0 && RankOf(playerRows[k]) < RankOf(playerRows[k - 1]); k--) Swap(k);
    }

    /// <summary>
    /// Without a game state all rows get 0, and their order stays as it is.
    /// </summary>
    static int RankOf(PlayerRow row) => BrakkaGameState.Instance.OrNull()?.GetRankingPosition(row.Player!) ?? 0;

    void Add(BrakkaPlayerState player)
    {
        var row = SceneObject.Instantiate(PlayerRowTemplate, PlayerRowTemplate.Transform.Parent);
        row.SetPlayer(player);
        row.Object.IsActive = true;
        playerRows.Add(row);
    }

    void Remove(PlayerRow row)
    {
        playerRows.Remove(row);
        row.Object.Destroy();
    }

    void Swap(int place)
    {
        (playerRows[place - 1], playerRows[place]) = (playerRows[place], playerRows[place - 1]);
        // The list has been exchanged already: place - 1 now holds the row that moves up, and it
        // takes the index of the one it has passed.
        playerRows[place - 1].Transform.SiblingIndex = playerRows[place].Transform.SiblingIndex;
    }
}
