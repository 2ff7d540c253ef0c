/*
 * Walks through the login, code, name and profile menus with simulated keys and pad buttons,
 * against a CloudService on localhost. InitializeAsync registers Code with the service and then
 * wipes the local files, so a test begins on a machine that knows no account. Start points the
 * game at the service's port and opens the first menu; Tap and Until lead on from there. Leave
 * swaps the local files for those of another folder, which plays the part of a second machine
 * while the service stays the same.
 */
using Brakka.Menus;
using Brakka.Rules;
using Brakka.Storage;
using Cloud;
using Halcyra.Economy;
using Halcyra.Menus;
using Halcyra.Sessions;
using Halcyra.World;
using Runtime.Devices;
using Runtime.Networking;
using Runtime.Ui;

namespace Tests.Menus;

/// <summary>The way into an account, as players press it, with the real service behind.</summary>
public sealed class LoginMenuTests : CoreTest, IAsyncLifetime
{
    const int A = 0, Down = 12, Left = 13;
    /// <summary>
    /// Tap tells text from key names by this length of 14, so a wrong code in the test data needs
    /// 14 characters too. The letters are all the same, which lets a pad enter the code without
    /// moving between them.
    /// </summary>
    const string Code = "NNNNNNNNNNNNNN";

    /// <summary>
    /// xUnit makes a new instance for each case, so no accounts carry over from one to the next.
    /// </summary>
    readonly CloudService service = new(0, NewFolder().FullName);

    static string CodeFile => Path.Combine(App.ServicesFolder, "account.txt");
    static Menu? TopMenu => MenuManager.TopMenu;

    /// <summary>Somebody has an account already.</summary>
    public async ValueTask InitializeAsync()
    {
        await service.Start();
        // Wiped before and after the sign-in, so that neither older files nor any written during
        // it greet the test.
        ForgetMachine();
        using (var link = new CloudLink($"localhost:{service.Port}"))
            await link.Ask(CloudCall.SignIn, new() { Code = Code, IsNew = true }, TestContext.Current.CancellationToken);
        ForgetMachine();
    }

    public ValueTask DisposeAsync() => service.DisposeAsync();

    static void ForgetMachine()
    {
        // Writes still under way would otherwise bring files back after they were deleted.
        Files.FinishWriting();
        foreach (string folder in new[] { App.DataFolder, App.ServicesFolder }.Where(Directory.Exists))
            foreach (string file in Directory.GetFiles(folder, "*", SearchOption.AllDirectories)) File.Delete(file);
    }

    void Start()
    {
        // Needs the service to be running, for its port, and has to come before KickStart, so that
        // the game starts with this address.
        Mount(("Assets/Managers/PlayFabManager.xml", $"""<Object> <PlayFabManager TitleId="BRAKKA" Address="localhost:{service.Port}" /> </Object>"""));
        HalcyraCore.KickStart();
        SceneManager.Instance.LoadMainMenuScene();
        // A wiped machine stops at LoginMenu, while one that has a named account goes on to
        // MainMenu.
        Until(() => TopMenu is LoginMenu or MainMenu or ChangeNameMenu);
        Pass(0.5);
    }

    /// <summary>The service needs real time.</summary>
    static void Until(Func<bool> isSo)
    {
        // Gives up after 2000 rounds, which is 40 seconds of game time and at least 10 real ones.
        // The condition is tested first, so one that already holds costs no time.
        for (int i = 0; !isSo(); i++)
        {
            Assert.True(i < 2000, $"It never happened, in {TopMenu.OrNull()?.Name}.");
            Pass(0.02);
            Thread.Sleep(5);
        }
    }

    static void Tap(string key)
    {
        // Anything as long as Code is typed as text; the rest must be the name of a Key, or
        // Enum.Parse throws.
        if (key.Length == Code.Length) Input.Keyboard.Type(key);
        else
        {
            Input.Keyboard.Press(Enum.Parse<Key>(key));
            Pass(0.04);
            Input.Keyboard.Release(Enum.Parse<Key>(key));
        }
        Pass(0.5);
    }

    static void Tap(int button)
    {
        Input.Pads[0].Buttons.Press(button);
        Pass(0.04);
        Input.Pads[0].Buttons.Release(button);
        Pass(0.3);
    }

    /// <summary>
    /// In the third row, Return and then LeftArrow with Return lead to the code field, the text is
    /// typed and the last Return sends it. The service knows only Code, so AccountCodeMenu stays
    /// open and names the problem.
    /// </summary>
    [Theory]
    [InlineData("ok", "Return Return Return", typeof(ChangeNameMenu), null)]
    [InlineData("ok", "Return LeftArrow Return NNNNNNNNNNNNNN Return", typeof(ChangeNameMenu), null)]
    [InlineData("ok", "Return LeftArrow Return WRONGWRONGCODE Return", typeof(AccountCodeMenu), "code")]
    [InlineData("ok", "Return Escape", typeof(LoginMenu), null)]
    [InlineData("hang", "Return Return Return", typeof(NewAccountMenu), "doesn't answer")]
    public void Keys_lead_to_the_name_or_to_a_way_back(string answer, string keys, Type last, string? problem)
    {
        Start();
        // Set only after Start, so that "hang" strikes the account calls and not the way to the
        // first menu.
        Console.Submit($"cloud_answer {answer}");
        foreach (string key in keys.Split(' ')) Tap(key);
        // Menu and text are awaited together, because the right menu may be open before the answer
        // has filled in its problem.
        Until(() => TopMenu.OrNull()?.GetType() == last && (problem is null || TopMenu!.Object.Find("ProblemText")!.Get<Label>()!.Text.Contains(problem)));
        // The code is kept on disk only once the sign-in has succeeded.
        Assert.Equal(last == typeof(ChangeNameMenu), File.Exists(CodeFile));
        if (last == typeof(ChangeNameMenu)) return;
        while (TopMenu is not LoginMenu) Tap("Escape");
        // TopMenu would not reveal a loading menu left open underneath.
        Assert.False(MenuManager.IsMenuActive<LoadingProfileMenu>());
        Tap("LeftArrow");
        Tap("Return"); // "Play without"
        Until(() => TopMenu is ChangeNameMenu);
    }

    [Fact]
    public void A_gamepad_types_a_code_letter_by_letter()
    {
        Start();
        Input.Pads[0].Connect("Pad");
        // The first three presses match Return, LeftArrow, Return on the keyboard. Two steps down
        // then reach a letter, where each of the 14 presses of A adds an N.
        foreach (int button in new[] { A, Left, A, Down, Down }) Tap(button);
        for (int i = 0; i < Code.Length; i++) Tap(A);
        Assert.Equal(Code, ((AccountCodeMenu)TopMenu!).CodeInputField.Text);
        foreach (int button in new[] { Down, Down, A }) Tap(button);
        Until(() => TopMenu is ChangeNameMenu);
        Assert.Equal(Code, File.ReadAllText(CodeFile));
    }

    [Fact]
    public void Who_plays_on_another_machine_finds_it_all_when_he_returns()
    {
        var (first, second) = (NewFolder(), NewFolder());
        Start();
        foreach (string key in new[] { "Return", "Return", "Return" }) Tap(key);
        Until(() => TopMenu is ChangeNameMenu);
        Pass(0.5);
        Tap("Return");
        Until(() => TopMenu is MainMenu);
        // The code is read first, since PlayMatch leaves the main menu.
        string code = ReadCodeByPad(), played = PlayMatch();
        Assert.StartsWith("1 matches", played);

        // The second folder is still empty, so the game comes up as on a fresh machine and asks
        // for the code.
        Leave(first, second);
        Start();
        foreach (string key in new[] { "Return", "LeftArrow", "Return", code, "Return" }) Tap(key);
        Until(() => TopMenu is MainMenu);
        Assert.Equal(played, Describe());
        played = PlayMatch();
        Assert.StartsWith("2 matches", played);

        // The first machine's own files know of one match only, so finding two shows that the
        // newer state came from the service.
        Leave(second, first);
        Start();
        Until(() => TopMenu is MainMenu);
        Assert.Equal(played, Describe());
    }

    /// <summary>Who didn't write it down finds it in his profile.</summary>
    static string ReadCodeByPad()
    {
        MenuManager.ActivateMenu<PlayerProfileMenu>();
        Pass(0.5);
        Input.Pads[0].Connect("Pad");
        foreach (int button in new[] { Left, A }) Tap(button);
        // Shown with spaces between the letters; without them it has the length by which Tap
        // recognises a code.
        string code = ((NewAccountMenu)TopMenu!).CodeText.Text.Replace(" ", "");
        Tap(A); // "I have it"
        Assert.IsType<PlayerProfileMenu>(TopMenu);
        TopMenu.Close();
        Pass(0.5);
        return code;
    }

    static string PlayMatch()
    {
        // The profile changes some time after the round has ended, so the end is recognised by
        // this count going up.
        int before = BrakkaPlayerProfile.Instance!.MatchesPlayed;
        var settings = ServerSettings.GetDefault();
        (settings.Scene, settings.GameMode, settings.GameRules) = ("ParkingLot1-Day", GameTypeManager.GetGameMode("Deathmatch")!, new BrakkaGameRules { BotQuota = 2 });
        NetplayManager.Instance.StartHost(settings);
        Until(() => BrakkaGameState.Instance.OrNull()?.RoundManager.HasGo == true);
        var match = BrakkaGameState.Instance!;
        var victim = ((BrakkaPlayerState)match.BotPlayers.First()).Car!;
        // Damage equal to the health left wrecks the car in one hit, on the local player's
        // account.
        victim.TakeDamage(new() { Damage = victim.Health, Instigator = ((BrakkaPlayerState)match.LocalPlayerState!).Car });
        Pass(0.5);
        match.RoundManager.EndRound();
        Until(() => BrakkaPlayerProfile.Instance!.MatchesPlayed > before);
        return Describe();
    }

    /// <summary>
    /// One string lets a single comparison cover all these values; the match count comes first
    /// because the callers check how it starts.
    /// </summary>
    static string Describe()
    {
        var profile = BrakkaPlayerProfile.Instance!;
        return $"{profile.MatchesPlayed} matches, level {profile.Level}, {profile.Xp} xp, {profile.GetCurrencyAmount(CurrencyType.Soft)} dollars, {profile.Garage.CarSlots.CarSlots.Count} cars";
    }

    /// <summary>Ends the game, and sits down at the other machine.</summary>
    void Leave(DirectoryInfo machine, DirectoryInfo next)
    {
        // The game must be down and its writes finished before files move, or late ones would end
        // up on the next machine.
        App.ShutDown();
        Files.FinishWriting();
        Move(App.DataFolder, $"{machine}/data");
        Move(App.ServicesFolder, $"{machine}/services");
        Move($"{next}/data", App.DataFolder);
        Move($"{next}/services", App.ServicesFolder);
        BeginAnotherRun();
    }

    static void Move(string from, string to)
    {
        // A machine that was never used has no folder, and then nothing is moved.
        if (!Directory.Exists(from)) return;
        foreach (string file in Directory.GetFiles(from, "*", SearchOption.AllDirectories))
        {
            string target = Path.Combine(to, Path.GetRelativePath(from, file));
            Directory.CreateDirectory(Path.GetDirectoryName(target)!);
            File.Move(file, target, overwrite: true);
        }
    }
}
