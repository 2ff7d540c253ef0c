using Brakka.Storage;
using Halcyra.Commerce;

namespace Brakka.Commerce;

/// <summary>
/// The ad network of this game's own world. It answers from other threads, as vendors' networks do, and can be told to
/// answer badly. Nothing leaves the machine.
/// </summary>
[InitialisedAtStart]
public sealed class HouseAdNetwork : Component, IAdNetwork
{
    static readonly string[] answers = ["play", "refuse", "throw", "hang"];
    static readonly ServiceMemory memory = new("ads");

    static readonly StringConVar answer = new("ads_answer", answers[0], "How the ad network answers: play, refuse, throw or hang. Kept for the next start.", ConFlags.Development,
        (_, value) => memory.Set("answer", value), (value, old) => answers.Contains(value) ? value : old);
    static readonly FloatConVar delay = new("ads_delay", 0, "So many seconds late comes what the ad network reports. Kept for the next start.", ConFlags.Development,
        (_, _) => memory.Set("delay", delay!.GetString()), (value, _) => Math.Clamp(value, 0, 3600));

    /// <summary>For those who can show an ad; without any it plays to its end unseen.</summary>
    public static event Action<HouseAd>? OnAdWanted;

    public event Action<bool>? OnAppStateChanged;

    /// <summary>Read with the first ad: the start of the game doesn't wait for them.</summary>
    static Poster[] Posters => field ??= [.. ResourcesManager.LoadAll<Poster>("Ads/Posters")];

    public void Start(AdNetworkConfiguration configuration, Action<IReadOnlyDictionary<string, AdapterState>> onDone) =>
        Serve(() => Report(() => onDone(Adapters(AdapterState.Ready))), _ => onDone(Adapters(AdapterState.NotReady)));

    public void LoadInterstitial(string unitId, AdRequest request, AdLoadHandler onLoaded) => Load(request, isRewarded: false, onLoaded);
    public void LoadRewarded(string unitId, AdRequest request, AdLoadHandler onLoaded) => Load(request, isRewarded: true, onLoaded);
    public void LoadAppOpen(string unitId, AdOrientation orientation, AdRequest request, AdLoadHandler onLoaded) => Load(request, isRewarded: false, onLoaded);
    public INetworkBanner CreateBanner(string unitId, AdBannerSize size, AdBannerPosition position) => new HouseBanner(this, size, position);

    /// <summary>Does what was asked for, or what the network was told to do instead.</summary>
    internal void Serve(Action action, Action<string> refuse)
    {
        if (answer.Value == "throw") throw new InvalidOperationException("The ad network was told to throw");
        if (answer.Value == "refuse") Report(() => refuse("The ad network was told to refuse"));
        else if (answer.Value == "play") action();
    }

    /// <summary>Tells something from another thread; a network that hangs tells nothing.</summary>
    internal void Report(Action report)
    {
        if (answer.Value == "hang") return;
        var late = TimeSpan.FromSeconds(delay.Value);
        _ = Task.Run(async () =>
        {
            await Task.Delay(late);
            report.SafeInvoke();
        });
    }

    internal void Present(HouseAd ad)
    {
        if (OnAdWanted is null || App.IsHeadless) StartRoutine(PlayUnseen(ad));
        else OnAdWanted(ad);
    }

    /// <summary>With consent something that the player hasn't tried, if there is any.</summary>
    public Poster Choose(bool isPersonalized)
    {
        var untried = isPersonalized ? Array.FindAll(Posters, poster => poster.Subject != "" && !HasTried(poster.Subject)) : [];
        return Random.Shared.GetItems(untried.Length > 0 ? untried : Posters, 1)[0];
    }

    protected override void OnCreate()
    {
        answer.SetValue(memory.Get("answer", answer.Value));
        delay.SetValue(memory.Get("delay", delay.GetString()));
    }

    protected override void OnFocusChanged(bool hasFocus) => OnAppStateChanged?.Invoke(hasFocus);

    /// <summary>The picture is read on another thread, so that no frame waits for it when the ad opens.</summary>
    void Load(AdRequest request, bool isRewarded, AdLoadHandler onLoaded) => Serve(() =>
    {
        var ad = new HouseAd(this, Choose(request.IsPersonalized), isRewarded);
        Report(() =>
        {
            ad.Poster.ReadPicture();
            onLoaded(ad, null);
        });
    }, reason => onLoaded(null, reason));

    static IEnumerator<Wait> PlayUnseen(HouseAd ad)
    {
        ad.Begin();
        yield return Wait.UnscaledSeconds(ad.Length);
        ad.End(wasWatched: true);
    }

    static Dictionary<string, AdapterState> Adapters(AdapterState state) => new() { ["House"] = state };

    static bool HasTried(string subject) => memory.Get("tried").Split(' ').Contains(subject)
        || BrakkaPlayerProfile.Instance?.Garage.CarSlots.CarSlots.Any(slot => slot.Car.OrNull()?.Object.Name == subject) == true;

    /// <summary>Remembers where and how the player has played.</summary>
    internal static void NoteTried(params IEnumerable<string> subjects) =>
        memory.Set("tried", string.Join(' ', memory.Get("tried").Split(' ', StringSplitOptions.RemoveEmptyEntries).Union(subjects)));
}
