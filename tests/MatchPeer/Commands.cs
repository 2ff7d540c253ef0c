/*
 * Console commands by which another process steers this peer and asks what it sees. Each static
 * field ties a name to a method or lambda. What takes several frames, such as joining, pressing
 * buttons or ramming, runs as a routine on NetplayManager, so the command returns before the work
 * is done. The questions print one line that begins with the command's name, in a fixed order and
 * format where peers are to be compared. The watched car and its crash flag are shared: "watch"
 * must come before "crashes".
 */
using System.Globalization;
using System.Numerics;
using Brakka.Garage;
using Brakka.Menus;
using Brakka.Progression;
using Brakka.Rules;
using Brakka.Storage;
using Brakka.World;
using Halcyra.Economy;
using Halcyra.Menus;
using Halcyra.Sessions;
using Halcyra.Storage;
using Runtime.Ui;

namespace MatchPeer;

/// <summary>
/// The commands come into being with the static fields. Naming the type with typeof, as the program
/// does to hand over the assembly, does not run their initialisers.
/// </summary>
[InitialisedAtStart]
public static class Commands
{
    static readonly ConCommand host = new("host_match", Host, "<mode> <port> <seconds>", "Plays a mode with bots, which others can join.");
    static readonly ConCommand hostLobby = new("host_lobby", HostLobby, "<mode> <port> <seconds>", "Waits for strangers to play a mode with.");
    static readonly ConCommand seen = new("seen", ShowSeen, "Tells what this peer sees of the match.");

    static readonly ConCommand press = new("press", names => NetplayManager.Instance.StartRoutine(Press(names)), "<button> ...",
        "Presses buttons of the top menu one after another, each as soon as it can be pressed.");
    /// <summary>
    /// Only the first word is written, into the first input field found below the menu.
    /// </summary>
    static readonly ConCommand write = new("write", words => MenuManager.TopMenu!.Object.GetInChildren<HcInputField>()!.Text = words[0], "<text>", "Fills the top menu's field.");
    static readonly ConCommand menu = new("menu", () => Console.Print($"menu {MenuManager.TopMenu.OrNull()?.Name}"), "Tells which menu is on top.");
    static readonly ConCommand code = new("code", () => Console.Print($"code {Client.Instance.OrNull()?.ServerInfo?.Name}"), "Tells by which code friends join.");
    static readonly ConCommand cars = new("cars", ShowCars, "Tells what each player drives.");
    static readonly ConCommand timers = new("timers", ShowTimers, "Tells when the contact timers that this peer knows run out.");
    static readonly ConCommand books = new("books", ShowBooks, "Tells what the player has gained, and what stands on the cards.");
    static readonly ConCommand podium = new("podium", ShowPodium, "Tells each player's result, once the player looks at the winners.");
    static readonly ConCommand turnTables = new("turn_tables", TurnTables, "Makes the last the first in the moment in which the round ends.");
    static readonly ConCommand ownCar = new("own_car", TakeOwnCar, "Gives the player a car with parts and upgrades.");

    static readonly ConCommand shop = new("shop", words => NetplayManager.Instance.StartRoutine(Shop(words[0])), "<part>",
        "Buys a part for the player's car by the buttons of the garage, and is about to buy the next one.");

    static readonly ConCommand watch = new("watch", Watch, "<player>", "Notes from now on how others crash into a player's car.");
    static readonly ConCommand crashes = new("crashes", ShowCrashes, "Tells what the watched car has lost, once this peer has noticed a crash.");
    static readonly ConCommand ram = new("ram", words => NetplayManager.Instance.StartRoutine(Ram(CarOf(words[0]))), "<player>", "Hunts a player's car until it is hurt.");

    static readonly ConCommand cutLines = new("cut_lines", () =>
    {
        // Clients whose MatchNodeId is 0 are passed over.
        foreach (var client in Server.Instance!.ClientInfos.Where(client => client.MatchNodeId != 0)) new DropConnectionCommand(Server.Instance.MatchInfo!, client.MatchNodeId).Start();
    }, "Has the relay forget the guests of this host, who suddenly hear nothing more.");

    /// <summary>
    /// The switch is static and nothing here turns it back, so it is not bound to one lobby.
    /// </summary>
    static readonly ConCommand neverBegin = new("never_begin", () => BrakkaLobbyGameMode.AutoStart = false, "Lets whoever comes into a lobby of this host wait for ever.");

    static readonly ConCommand join = new("join", words => NetplayManager.Instance.StartRoutine(Join(int.Parse(words[0], CultureInfo.InvariantCulture))), "<port>",
        "Joins a match on this machine over a bad road.");

    /// <summary>
    /// Set by Watch and read by ShowCrashes.
    /// </summary>
    static BrakkaCar? watched;
    static bool hasNoticedCrash;

    static void Host(string[] words) => NetplayManager.Instance.StartHost(ReadSettings(words) with { Password = "friends" }, isOpen: true);

    static void HostLobby(string[] words)
    {
        // What the words ask for is stored as the pending settings. What is hosted now has the
        // main menu and the lobby mode in place of the scene and mode that were read, but keeps
        // their port and rules.
        var settings = LobbyGameMode.PendingServerSettings = ReadSettings(words);
        (settings.Scene, settings.GameMode) = ("MainMenu", GameTypeManager.GetGameMode<BrakkaLobbyGameMode>()!);
        NetplayManager.Instance.StartHost(settings, isOpen: true);
    }

    /// <summary>
    /// Needs all three words: "X 7000 60" gives mode X on port 7000 with a time limit of 60 and
    /// four bots. A missing word, or a port or time that is no whole number, throws.
    /// </summary>
    static ServerSettings ReadSettings(string[] words)
    {
        var settings = ServerSettings.GetDefault();
        (settings.GameMode, settings.Port) = (GameTypeManager.GetGameMode(words[0])!, int.Parse(words[1], CultureInfo.InvariantCulture));
        // The mode must be set by now, since the scene is the first of its levels.
        settings.Scene = GameTypeManager.GetLevels(settings.GameMode!)[0].FileName;
        settings.GameRules = new BrakkaGameRules { BotQuota = 4, TimeLimit = int.Parse(words[2], CultureInfo.InvariantCulture) };
        return settings;
    }

    /// <summary>Fifteen games on a slow machine may keep a guest waiting until he gives up: he calls again.</summary>
    static IEnumerator<Wait> Join(int port)
    {
        // Delay and loss are set before the first attempt, so that connecting suffers from them
        // too.
        var manager = NetplayManager.Instance;
        (manager.NetworkManager.AddedDelayMilliseconds, manager.NetworkManager.AddedLossPercent) = (100, 5);
        while (!GameState.Instance.Exists())
        {
            // While an attempt is under way its client exists and is left alone. A new one starts
            // only when that client is gone, and the loop ends once a game state has arrived.
            if (!manager.Client.Exists()) manager.StartClient("localhost", port);
            yield return Wait.Frame;
        }
    }

    /// <summary>
    /// Waits without a limit for each button, so a name that never appears in the top menu keeps
    /// the routine waiting.
    /// </summary>
    public static IEnumerator<Wait> Press(string[] names)
    {
        foreach (string name in names)
        {
            // The button is looked up anew in every frame, because the top menu may change or
            // vanish while this waits.
            Button? button;
            while (!(button = MenuManager.TopMenu.OrNull()?.Object.Find(name).OrNull()?.Get<Button>()).Exists() || !button.IsRunning || !button.IsUsable) yield return Wait.Frame;
            button.Press();
            // Gives the menu time to react. Without the pause, the same name twice in a row could
            // hit the same button before its first press has taken effect.
            yield return Wait.Seconds(0.2);
        }
    }

    /// <summary>All that must be the same everywhere, in one line.</summary>
    static void ShowSeen()
    {
        if (BrakkaGameState.Instance.OrNull() is not { } state)
        {
            Console.Print("seen nothing");
            return;
        }
        // The end is asked for first, since a round that is over may still have its go. Without a
        // round manager the phase is "waiting".
        string phase = state.RoundManager switch { { HasRoundEnded: true } => "over", { HasGo: true } => "running", _ => "waiting" };
        // A player 3 with 12 points, one kill and no death reads "3:12/1/0". The players stay in
        // the order of the ranking, so that is compared too.
        var players = state.Rankings.Select(player => $"{player.NumId}:{player.Score}/{player.Kills}/{player.Deaths}");
        // Sorted by number, so that the order in which a peer came to know the teams does not
        // matter.
        var teams = state.Teams.OrderBy(team => team.Number).Select(team => $"{team.Name} {team.Score} with {team.Players.Count}");
        var winners = state.Winners.Select(winner => $"{winner.Name} {winner.Score} in {winner.Car.OrNull()?.Id}");
        // Stays empty in other modes, and while nobody carries the flag.
        string? flag = FlagHuntGameState.Instance.OrNull()?.Flag.OrNull()?.Carrier.OrNull()?.Player.OrNull()?.Name;
        Console.Print($"seen {phase}; {string.Join(' ', players)}; {string.Join(", ", teams)}; {string.Join(", ", winners)}; flag {flag}");
    }

    static void ShowCars() => Console.Print("cars " + string.Join("; ", (BrakkaGameState.Instance.OrNull()?.Players ?? [])
        .OrderBy(player => player.NumId).Select(player => $"{player.NumId}: {Describe(((BrakkaPlayerState)player).Car)}")));

    static string Describe(BrakkaCar? car)
    {
        if (!car.Exists()) return "none";
        // Sorted, so that two peers that hold the same parts in different order print the same. An
        // upgrade also shows its level, as in "UPGRADE_006/7".
        var parts = car.Body!.Modifications.Select(part => part is UpgradeModification upgrade ? $"{part.Id}/{upgrade.Level}" : part.Id).Order();
        return string.Create(CultureInfo.InvariantCulture, $"{car.Id} {string.Join(' ', parts)} {car.PhysicsSetup.Mass:0.0} kg {car.PhysicsSetup.MaxSpeedKmh:0.0} km/h");
    }

    /// <summary>
    /// For use in a match only, with the number of a player who has a car: anything else throws.
    /// </summary>
    static BrakkaCar CarOf(string player) => BrakkaGameState.Instance!.GetPlayerState(uint.Parse(player, CultureInfo.InvariantCulture))!.Car!;

    static void Watch(string[] words)
    {
        (watched, hasNoticedCrash) = (CarOf(words[0]), false);
        // Once set, the flag stays: a later hit by something other than a car does not clear it.
        watched.OnHit += hit => hasNoticedCrash |= hit.Instigator is BrakkaCar;
    }

    static void ShowCrashes()
    {
        // Counted from full health, not from the moment of watching. The number appears only when
        // the hit has been noticed and the health has dropped as well: 100 at most and 85 left
        // print "crashes cost 15", and until then the bare word is the answer.
        int lost = watched!.MaxHealth - watched.Health;
        Console.Print(hasNoticedCrash && lost > 0 ? $"crashes cost {lost}" : "crashes");
    }

    /// <summary>Again and again from where the other has come, since there is no wall.</summary>
    static IEnumerator<Wait> Ram(BrakkaCar other)
    {
        var own = BrakkaGameState.Instance!.LocalCar!;
        // Any change from the health at the start ends the hunt.
        for (int health = other.Health; other.Health == health;)
        {
            // Starts eight units behind the other car and one above it, facing the same way.
            own.Move(other.Transform.Position - other.Transform.Forward * 8 + Vector3.UnitY, other.Transform.Rotation);
            yield return Wait.Seconds(1.5); // The host believes only those who are near, and nobody who has just jumped.
            // Chases for at most two seconds, then starts again from behind the car's new place.
            for (double end = Clock.Time + 2; other.Health == health && Clock.Time < end;)
            {
                // Aimed anew in each physics step, so that a car that turns is still followed.
                own.Rigidbody!.Velocity = Vector3.Normalize(other.Transform.Position - own.Transform.Position) * 20;
                yield return Wait.PhysicsStep;
            }
        }
    }

    /// <summary>By the clock on the wall, which all processes of one machine share. A guest knows only its own.</summary>
    static void ShowTimers()
    {
        // Where a game mode exists, its whole list is read, elsewhere only the one timer in the
        // game state. That one may be null, which OfType drops below.
        ContactTimer?[] known = GameMode.Instance.Exists()
            ? [.. (DestructionGameMode.Instance.OrNull()?.ContactTimers ?? [])]
            : [DestructionGameState.Instance.OrNull()?.ContactTimer];
        double now = DateTime.UtcNow.TimeOfDay.TotalSeconds;
        // Expiry minus network time is what remains, which is added to the seconds since midnight.
        // With 4.5 seconds left at 36000, player 2 reads "2:36004.50", whatever this process's own
        // network time is.
        Console.Print("timers " + string.Join(' ', known.OfType<ContactTimer>()
            .Select(timer => string.Create(CultureInfo.InvariantCulture, $"{timer.Player.NumId}:{now + timer.ExpireTime - NetplayManager.Time:0.00}"))));
    }

    /// <summary>Nothing until the match is paid. The player must be a new one.</summary>
    static void ShowBooks()
    {
        var (profile, cards) = (BrakkaPlayerProfile.Instance!, RewardStorage.Rewards);
        var manager = BrakkaPlayerProfileManager.Instance;
        // All experience since the start: what counts towards the present level, plus the full
        // amount of each level passed. At level 3 that adds Ranks[1] and Ranks[2], at level 1
        // nothing.
        int xp = profile.Xp + manager.Ranks.Skip(1).Take(profile.Level - 1).Sum(rank => rank!.MaxXp);
        // The starting money is taken off, so that only gains remain. Spending, or money set by
        // "shop", would spoil the sum.
        int dollars = profile.GetCurrencyAmount(CurrencyType.Soft) - manager.StartingCurrencies.Single(start => start.CurrencyType == CurrencyType.Soft).Amount;
        var paid = cards.SelectMany(card => card.CurrencyAmounts).Where(amount => amount.CurrencyType == CurrencyType.Soft);
        // The profile stands left of the equals sign and the cards right of it, so that a reader
        // can compare both.
        Console.Print(cards.OfType<MatchReward>().Any() ? $"books {xp} xp {dollars} dollars = {cards.Sum(card => card.Xp)} xp {paid.Sum(amount => amount.Amount)} dollars" : "books");
    }

    static void ShowPodium()
    {
        // A missing world, stage or camera counts as not seen.
        bool isSeen = BrakkaWorldSettings.Instance.OrNull()?.VictoryStage.OrNull()?.CameraDolly.IsEnabled == true;
        var results = isSeen ? BrakkaGameState.Instance!.Rankings.OrderBy(player => player.NumId).Select(player => $"{player.NumId}:{player.RankedScore}") : [];
        Console.Print("podium " + string.Join(' ', results));
    }

    static void TurnTables()
    {
        var state = BrakkaGameState.Instance!;
        int best = state.Rankings[0].Score;
        // Goes from first to last with rising scores: 9, 5 and 2 become 10, 11 and 12. The copy is
        // needed because new scores may change the ranking during the loop.
        foreach (var player in state.Rankings.ToArray()) player.Score = ++best;
        // Follows at once, with no frame in between, so the round ends on scores that have only
        // just changed.
        state.RoundManager.EndRound();
    }

    static void TakeOwnCar()
    {
        var garage = GarageModule.Instance!;
        // The upgrade's level is set on what AddModification returns, which is the part in this
        // slot and not the template that Part finds.
        var slot = garage.AddCarSlot(CarManager.Instance.GetCar("BREADBIN")!);
        ((UpgradeModification)slot.AddModification(Part("UPGRADE_006"), isActive: true, createNotification: false)!).SetLevel(7);
        slot.AddModification(Part("SPOILER_003"), isActive: true, createNotification: false);
        garage.SelectedCarSlot = slot;
    }

    static IEnumerator<Wait> Shop(string id)
    {
        // Sets the amount and does not add to it, so the purchase does not depend on what was
        // earned before.
        PlayerProfile.Main!.Economy.SetCurrencyAmount(CurrencyType.Soft, 10_000);
        var group = Part(id).ModificationGroup!;
        GarageMenu.OpenModificationMenu(group);
        // The cast below needs the customization menu on top, so it gets time to open.
        yield return Wait.Seconds(0.5);
        var menu = (CustomizationMenu)MenuManager.TopMenu!;
        menu.SelectModification(Part(id));
        // Two presses complete a purchase. The single one further down leaves the next part just
        // short of being bought.
        yield return Wait.For(Press(["SoftPrice", "SoftPrice"]));
        // The group must hold a second part, or First throws.
        menu.SelectModification(group.Modifications.First(part => part.Id != id));
        yield return Wait.For(Press(["SoftPrice"]));
        Console.Print($"bought {id}");
    }

    static Modification Part(string id) => GarageManager.Instance.GetModificationTemplate(id)!;
}
