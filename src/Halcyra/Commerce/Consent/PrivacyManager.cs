namespace Halcyra.Commerce;

/// <summary>Knows what the player allows, and asks him what he hasn't answered yet. Nothing waits long for the services behind it.</summary>
[InitialisedAtStart]
public class PrivacyManager : Manager<PrivacyManager>
{
    public static readonly LogCategory Lc = new("privacy", "Privacy");

    /// <summary>For so many seconds in all, the game waits for questions that aren't on the screen.</summary>
    const double Patience = 0.9;

    [Setting] PrivacyOption[] privacyOptions = [];

    PrivacyOption[] available = [];
    bool isSavePending, hasGivenUp;

    public event Action<InitializationResult>? OnInitialized;
    public event Action<PrivacyOption, bool>? OnConsentChanged;

    public InitializationResult InitializationResult { get; private set; }
    public bool HasManagerInitialized => InitializationResult.Type != InitializationResultType.None;

    /// <summary>Without a form there is nothing to ask.</summary>
    public bool CanRequestAds => Get<IConsentForm>()?.CanRequestAds != false;

    /// <summary>True if every option of that kind is answered.</summary>
    public bool HasConsentRecord(PrivacyOption.OptionType type) => Array.TrueForAll(available, option => option.Type != type || option.IsInitialized && option.HasConsentRecord());

    /// <summary>True if every option of that kind is allowed.</summary>
    public bool HasConsentedTo(PrivacyOption.OptionType type) => Array.TrueForAll(available, option => option.Type != type || option.IsInitialized && option.HasConsent());

    public void SetConsent(PrivacyOption option, bool hasConsented) => option.SetConsent(hasConsented);

    /// <summary>
    /// Asks what isn't answered yet, one question after another, each once. One that doesn't come in time is left for the
    /// next call.
    /// </summary>
    public void ShowPrompts(PrivacyOption.OptionType type, Action? onClosed) => StartRoutine(Ask(type, onClosed));

    protected override void AwakeManager()
    {
        if (AdManager.AreAdsLeftOut) return;
        foreach (var option in privacyOptions) option.Manager = this;
        available = Array.FindAll(privacyOptions, option => option.SupportsOption());
        foreach (var option in available)
        {
            option.OnInitialized += result => OnOptionInitialized(option, result);
            option.OnConsentChanged += OnOptionConsentChanged;
        }
        foreach (var option in available) option.Initialize();
    }

    protected override void Tick()
    {
        if (!isSavePending) return;
        isSavePending = false;
        Preferences.Flush();
    }

    IEnumerator<Wait> Ask(PrivacyOption.OptionType type, Action? onClosed)
    {
        double left = Patience;
        if (hasGivenUp) // What was asked for then may never be answered.
            foreach (var option in available.Where(option => !option.IsInitialized)) option.Initialize();
        hasGivenUp = false;
        while (left > 0 && Array.Exists(available, option => !option.IsInitialized))
        {
            yield return Wait.Frame;
            left -= Clock.UnscaledDelta;
        }
        foreach (var option in available.Where(option => option.Type == type && option.IsInitialized && !option.HasConsentRecord()).ToArray())
        {
            bool isClosed = false;
            option.ShowPrompt(() => isClosed = true);
            while (!isClosed && (left > 0 || option.IsPromptOnScreen))
            {
                yield return Wait.Frame;
                if (!option.IsPromptOnScreen) left -= Clock.UnscaledDelta;
            }
            if (isClosed) continue;
            option.AbandonPrompt();
            break;
        }
        hasGivenUp = left <= 0;
        HcDebug.Log(Lc, Verbosity.Detailed, $"The prompts are closed.");
        onClosed.SafeInvoke();
    }

    /// <summary>One that fails is the end of it; otherwise all have to be there.</summary>
    void OnOptionInitialized(PrivacyOption option, InitializationResult result)
    {
        if (HasManagerInitialized) return;
        if (result.WasFailed) HcDebug.LogWarning(Lc, $"The option \"{option.Name}\" initialization was failed.");
        else if (!Array.TrueForAll(available, known => known.InitializationResult.WasSuccessful)) return;
        InitializationResult = result.WasFailed ? InitializationResult.Failed : InitializationResult.Successful;
        HcDebug.Log(Lc, Verbosity.Detailed, $"The privacy manager initialized. The result was successful: {InitializationResult.WasSuccessful}");
        OnInitialized.InvokeEach(InitializationResult);
    }

    void OnOptionConsentChanged(PrivacyOption option, bool hasConsent)
    {
        isSavePending = true;
        OnConsentChanged.InvokeEach(option, hasConsent);
    }
}
