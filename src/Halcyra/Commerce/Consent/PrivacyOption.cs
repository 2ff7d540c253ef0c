namespace Halcyra.Commerce;

/// <summary>Something that the player may allow or refuse: a file. What he chose lies in the preferences.</summary>
public abstract class PrivacyOption(string name, string key, PrivacyOption.OptionType type) : DataAsset
{
    public enum OptionType { Personalization, PrivacyPolicy }

    /// <summary>As it was last announced.</summary>
    public readonly record struct ConsentStatus(bool HasRecord, bool HasConsent);

    protected static LogCategory PrivacyLc => PrivacyManager.Lc;

    public event Action<InitializationResult>? OnInitialized;
    public event Action<PrivacyOption, bool>? OnConsentChanged;

    public string Key => key;
    public OptionType Type => type;
    public ConsentStatus CachedConsentStatus { get; private set; }
    public InitializationResult InitializationResult { get; private set; }

    /// <summary>A start that failed counts too.</summary>
    public bool IsInitialized => InitializationResult.Type != InitializationResultType.None;

    /// <summary>The player reads its question now.</summary>
    public virtual bool IsPromptOnScreen => false;

    protected string Title => name;

    /// <summary>Where services lie that it needs.</summary>
    internal PrivacyManager Manager { get; set; } = null!;

    public abstract bool SupportsOption();

    internal void Initialize()
    {
        (CachedConsentStatus, InitializationResult) = (default, InitializationResult.None);
        InitializeInternal();
    }

    public bool HasConsentRecord() => Check("detect if consent recorded") && HasConsentRecordInternal();

    public bool HasConsent() => Check("detect if has consent") && HasConsentInternal();

    public void SetConsent(bool hasConsented)
    {
        if (Check("set consent")) SetConsentInternal(hasConsented);
    }

    /// <summary>Asks the player. It tells when that is over, whatever he did.</summary>
    public void ShowPrompt(Action onClosed)
    {
        if (!Check("show the prompt")) return;
        if (HasConsentRecord())
        {
            HcDebug.LogWarning(PrivacyLc, $"The consent of option \"{Title}\" has already recorded.");
            MainThreadDispatcher.Enqueue(onClosed);
            return;
        }
        HcDebug.Log(PrivacyLc, Verbosity.Detailed, $"Starting to show the consent \"{Title}\"'s prompt.");
        ShowPromptInternal(onClosed);
    }

    /// <summary>Takes the question away, or sees to it that it doesn't come any more.</summary>
    public virtual void AbandonPrompt() { }

    protected virtual void InitializeInternal() => FinishInitialization(InitializationResult.Successful);
    protected virtual bool HasConsentRecordInternal() => Preferences.Has(Key);
    protected virtual bool HasConsentInternal() => Preferences.GetInt(Key) > 0;

    protected virtual void SetConsentInternal(bool hasConsented)
    {
        if (HasConsentRecordInternal() && HasConsentInternal() == hasConsented)
        {
            HcDebug.Log(PrivacyLc, Verbosity.Detailed, $"The \"{Title}\" option consent is recorded and it is the same.");
            return;
        }
        Preferences.Set(Key, hasConsented ? 1 : 0);
        Invalidate();
    }

    protected virtual void ShowPromptInternal(Action onClosed) => ClosePrompt(onClosed);

    /// <summary>Callable from any thread.</summary>
    protected void ClosePrompt(Action onClosed) => MainThreadDispatcher.Enqueue(() =>
    {
        onClosed.SafeInvoke();
        Invalidate();
    });

    protected void FinishInitialization(InitializationResult result)
    {
        if (InitializationResult.WasSuccessful) return; // An answer to an older question.
        InitializationResult = result;
        OnInitialized.InvokeEach(result);
        Invalidate();
    }

    /// <summary>Announces another choice than the one that was last announced.</summary>
    protected virtual void Invalidate()
    {
        var present = new ConsentStatus(HasConsentRecordInternal(), HasConsentInternal());
        if (present == CachedConsentStatus && present.HasRecord) return;
        CachedConsentStatus = present;
        HcDebug.Log(PrivacyLc, Verbosity.Detailed, $"Privacy option \"{Title}\" consent changed to: [{(present.HasConsent ? "yes" : "no")}].");
        OnConsentChanged.InvokeEach(this, present.HasConsent);
    }

    bool Check(string wanted)
    {
        if (!IsInitialized) HcDebug.LogError(PrivacyLc, $"The option \"{Title}\" is not initialized, cannot {wanted}.");
        return IsInitialized;
    }
}

/// <summary>Whether ads may be chosen for this player. The form asks, and remembers what he said.</summary>
public sealed class PersonalizationUmpOption() : PrivacyOption("AdMob's UMP", "admob_ump", OptionType.Personalization)
{
    static readonly LogCategory umpLc = new("ump", "AdMob UMP", PrivacyLc);

    /// <summary>The form says so in each run anew, before any ad comes.</summary>
    bool isAnswered;

    public override bool IsPromptOnScreen => Form.IsOnScreen;

    IConsentForm Form => Manager.Get<IConsentForm>()!;

    public override bool SupportsOption() => Manager.Get<IConsentForm>() is not null;
    public override void AbandonPrompt() => Form.Dismiss();

    protected override void InitializeInternal()
    {
        isAnswered = false;
        Form.RequestUpdate(new(IsUnderAgeOfConsent: false), error => MainThreadDispatcher.Enqueue(() =>
        {
            if (error is not null) HcDebug.LogWarning(umpLc, error);
            else HcDebug.Log(umpLc, Verbosity.Detailed, $"The consent info updated: status {Form.Status}, is consent form available: {Form.IsFormAvailable}");
            isAnswered = error is null && Form.Status is ConsentFormStatus.Obtained or ConsentFormStatus.NotRequired; // The main menu needn't wait for the form.
            FinishInitialization(error is null ? InitializationResult.Successful : InitializationResult.Failed);
        }));
    }

    protected override void ShowPromptInternal(Action onClosed) => Form.RequestUpdate(new(IsUnderAgeOfConsent: false), error =>
    {
        if (error is not null) End(error, onClosed);
        else MainThreadDispatcher.Enqueue(() => Form.LoadAndShowIfRequired(trouble => End(trouble, onClosed)));
    });

    protected override bool HasConsentRecordInternal() => isAnswered;
    protected override bool HasConsentInternal() => isAnswered && Form.HasConsented;
    protected override void SetConsentInternal(bool hasConsented) { }

    void End(string? error, Action onClosed)
    {
        if (error is null) isAnswered = true;
        else HcDebug.LogWarning(umpLc, error);
        ClosePrompt(onClosed);
    }
}

/// <summary>The permission that some platforms ask for themselves. This one has none.</summary>
public sealed class PersonalizationAttOption() : PrivacyOption("ATT Personalization", "att_personalization", OptionType.Personalization)
{
    public override bool SupportsOption() => false;
}

/// <summary>Whether the player agrees with what becomes of his data.</summary>
public sealed class PrivacyPolicyOption() : PrivacyOption("Privacy Policy", "privacy_policy", OptionType.PrivacyPolicy)
{
    /// <summary>Shows the policy, and calls back when the player has agreed.</summary>
    public static event Action<Action>? OnPromptWanted;

    public override bool SupportsOption() => true;

    protected override void ShowPromptInternal(Action onClosed)
    {
        if (OnPromptWanted is null) ClosePrompt(onClosed);
        else OnPromptWanted(() => ClosePrompt(onClosed));
    }
}
