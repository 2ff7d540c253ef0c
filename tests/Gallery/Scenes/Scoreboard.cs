/*
 * Fills the scoreboard with two invented teams over a running chase. FillTable serves both tables:
 * it writes the heading, then adds a row for each player. The names mix scripts, some of them
 * written from right to left, to show how the rows cope.
 */
using Runtime.Ui;

namespace Gallery.Scenes;

/// <summary>Both teams of a match over the running game, with players from everywhere.</summary>
sealed class Scoreboard : MenuScene
{
    static readonly (string Name, int Level, int Wrecks, int Lost, int Score, int Ping)[] own =
        [("Rusty Rita", 27, 9, 4, 1250, 34), ("小明赛车手", 14, 6, 5, 940, 77), ("さくら・ドライバー", 31, 5, 6, 820, 58), ("김민준", 9, 3, 5, 510, 64), ("محمد السائق", 12, 1, 7, 260, 91)],
        others = [("Dora Dent", 35, 8, 5, 1120, 47), ("नेहा शर्मा", 22, 5, 5, 760, 66), ("Clutch Carl", 0, 4, 4, 640, 0), ("สมชาย ใจดี", 12, 2, 6, 330, 85), ("דנה 3.5 (לוי)", 8, 0, 4, 90, 112)];

    public override void Build()
    {
        new Chase().Build();
        var menu = Show("UI/Scoreboard");
        Write(menu, ("Spectators", "Val, Lugnut Lou"));
        FillTable(menu.Find("Own")!, "Scrap Dogs", "24 pts", "Wrench", own);
        FillTable(menu.Find("Others")!, "Crash Club", "19 pts", "Wreck", others);
    }

    static void FillTable(SceneObject table, string team, string points, string sign, (string Name, int Level, int Wrecks, int Lost, int Score, int Ping)[] players)
    {
        Write(table, ("Team", team), ("Points", points));
        SetIcon(table.Find("TeamLogo")!, sign);
        foreach (var player in players)
        {
            // Tuples compare by value, so only the first player of the own team gets the
            // highlighted row; nobody in the other team equals him.
            var row = AddLine(table, "Players", player == own[0] ? "OwnScoreRow" : "ScoreRow", ("Name", player.Name), ("Wrecks", player.Wrecks), ("Lost", player.Lost),
                ("Score", player.Score), ("Ping", player.Ping), ("Level", player.Level));
            // Level 0 stands for a computer player. Clutch Carl thus loses the rank shield and
            // gets the computer sign, in the hue of his team's table.
            row.Find("SmallRankShield")!.IsActive = player.Level > 0;
            row.Find("Computer")!.IsActive = player.Level == 0;
            row.Find("Computer")!.Get<Dye>()!.Hue = table.Get<Dye>()!.Hue;
        }
    }
}
