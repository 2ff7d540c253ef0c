using Runtime.Ui;

namespace Halcyra.Menus;

/// <summary>How the screen is covered.</summary>
public sealed record ScreenFadeSettings
{
    public static ScreenFadeSettings Default { get; } = new();

    public Color FadeColor { get; init; } = Color.Black;

    /// <summary>Shown on it, like a logo or a hint.</summary>
    public Rect? CustomContentTemplate { get; init; }

    /// <summary>Seconds until the screen is covered.</summary>
    public float FadeOutDuration { get; init; } = 0.25f;

    /// <summary>Seconds until it can be seen again.</summary>
    public float FadeInDuration { get; init; } = 0.25f;
}

/// <summary>Covers the screen, softly, to hide what nobody should see, and uncovers it. Each new scene uncovers it.</summary>
[FindsParts]
public sealed class ScreenFade : Component
{
    public Image FadeImage = null!;
    public CanvasGroup CanvasGroup = null!;
    public Rect ContentRoot = null!;

    readonly LerpSettings lerpSettings = new(0.25f, TimeSpace.Unscaled);
    readonly FloatLerper floatLerper;
    ScreenFadeSettings fadeSettings = ScreenFadeSettings.Default;
    bool show, hasToggledFadeThisFrame;

    public event Action<ScreenFade>? OnFadeStarted, OnFadeEnded;

    /// <summary>Called at the next end of a fade, and forgotten then.</summary>
    public event Action? OnFadeEndedTransient;

    public ScreenFade()
    {
        floatLerper = new(lerpSettings);
        floatLerper.OnStarted += OnFadeStartedInternal;
        floatLerper.OnFinished += OnFadeEndedInternal;
    }

    /// <summary>The one that was made last.</summary>
    public static ScreenFade? Instance { get; private set; }

    public UiRoot? UiRoot { get; private set; }
    public bool IsFading => Math.Abs(floatLerper.Value - (show ? 1 : 0)) > floatLerper.CompareDeadzone;

    /// <summary>True covers the screen.</summary>
    public bool Show { get => show; set => SetShow(value); }

    protected override void OnCreate()
    {
        Instance = this;
        CanvasGroup.Alpha = 0;
        ContentRoot.Object.IsActive = false;
        BlockInput(false);
    }

    /// <summary>Lays it over everything else in a root.</summary>
    public void Configure(UiRoot root)
    {
        UiRoot = root;
        Transform.SetParent(root.Root.Transform);
        Get<Rect>()!.FullStretch();
        Get<Rect>()!.SizeDelta = new(5);
        root.OnWindowAdded += StayOnTop;
    }

    void StayOnTop(Window window) => Transform.SiblingIndex = int.MaxValue;

    public void SetShow(bool newShow)
    {
        if (newShow != show) Toggle(newShow, null);
    }

    /// <summary>The callback runs when the screen is covered, or uncovered: at once if it is so already.</summary>
    public void SetShow(bool shouldShow, Action? endCallback)
    {
        if (shouldShow != show) Toggle(shouldShow, endCallback);
        else if (IsFading) OnFadeEndedTransient += endCallback;
        else endCallback?.Invoke();
    }

    void Toggle(bool newShow, Action? endCallback)
    {
        bool isThereAndBack = hasToggledFadeThisFrame;
        if (isThereAndBack) TellAtOnce(); // Nothing to see, but whoever waits for an end gets it.
        (show, hasToggledFadeThisFrame) = (newShow, !isThereAndBack);
        lerpSettings.Duration = show ? fadeSettings.FadeOutDuration : fadeSettings.FadeInDuration;
        OnFadeEndedTransient += endCallback; // Not before: it may uncover what is covered only now.
        if (isThereAndBack) TellAtOnce();
    }

    /// <summary>Covers the screen while something changes that nobody should see, such as the place of the camera.</summary>
    public void ChangeInTheDark(Action change) => SetShow(true, () =>
    {
        Show = false;
        change();
    });

    public void SetShow(bool shouldShow, ScreenFadeSettings settings, Action? endCallback = null)
    {
        SetSettings(settings);
        SetShow(shouldShow, endCallback);
    }

    public void SetSettings(ScreenFadeSettings settings)
    {
        fadeSettings = settings;
        FadeImage.Color = settings.FadeColor;
        if (settings.CustomContentTemplate.Exists()) SetContent(settings.CustomContentTemplate);
    }

    public void SetContent(Rect? template)
    {
        ContentRoot.Transform.DestroyChildren();
        if (template.Exists()) template.CopyTo(SceneObject.Instantiate(template, ContentRoot.Transform));
    }

    protected override void Tick()
    {
        hasToggledFadeThisFrame = false;
        if (floatLerper.Update(show ? 1 : 0)) CanvasGroup.Alpha = floatLerper.Value;
    }

    void OnFadeStartedInternal()
    {
        BlockInput(show);
        ContentRoot.Object.IsActive = true;
        OnFadeStarted.InvokeEach(this);
    }

    void OnFadeEndedInternal()
    {
        if (show) Restraint.Menus.Hold(this);
        else Restraint.Menus.Release(this);
        if (!show)
        {
            ContentRoot.Object.IsActive = false;
            SetContent(null);
        }
        OnFadeEnded.InvokeEach(this);
        FireTransientEndEvents();
    }

    void TellAtOnce()
    {
        OnFadeStarted.InvokeEach(this);
        OnFadeEnded.InvokeEach(this);
        FireTransientEndEvents();
    }

    /// <summary>A callback may queue one for the next fade.</summary>
    public void FireTransientEndEvents()
    {
        var callbacks = OnFadeEndedTransient;
        OnFadeEndedTransient = null;
        callbacks.InvokeEach();
    }

    void BlockInput(bool blocks) => CanvasGroup.BlocksHits = FadeImage.TakesHits = blocks;

    protected override void OnRemoved()
    {
        if (UiRoot.Exists()) UiRoot.OnWindowAdded -= StayOnTop;
    }
}
