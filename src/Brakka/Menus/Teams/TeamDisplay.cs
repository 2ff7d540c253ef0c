using Brakka.Leagues;
using Runtime.Ui;

namespace Brakka.Menus;

/// <summary>A team by its name and its badge, and perhaps how good it is.</summary>
[FindsParts]
public sealed class TeamDisplay : Component
{
    public Label? NameText;

    /// <summary>The ground of the badge, and the sign on it.</summary>
    public Dye? TeamLogo;
    public Image? Icon;

    /// <summary>The grade of its line-up.</summary>
    public RankDisplay? Grade;

    public Team? Team { get; set { field = value; UpdateUi(); } }

    public void UpdateUi()
    {
        if (Team is null) return;
        if (NameText.Exists()) NameText.Text = $"{Team.Name}";
        if (TeamLogo.Exists()) TeamLogo.Hue = Team.LogoColor.Color;
        if (Icon.Exists()) Icon.Sprite = Team.Logo?.Sprite;
        if (!Grade.Exists()) return;
        int ranking = (int)MathF.Round(Team.GetRanking(out var quality) * 100);
        Grade.Configure(quality, ranking);
    }
}
