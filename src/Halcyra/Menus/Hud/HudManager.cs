using Runtime.Ui;

namespace Halcyra.Menus;

/// <summary>Shows what is seen while driving, part by part. The templates are all files of the folder "UI/Hud".</summary>
[InitialisedAtStart]
public class HudManager : Manager<HudManager>
{
    static readonly LogCategory Lc = new("hud", "HUD");

    static readonly FloatConVar hudScale = new("hud_scale", 1, "Adjusts the scale of the HUD.", ConFlags.Archive,
        (_, scale) => OnHudScaleChanged.InvokeEach(scale), (scale, _) => Math.Clamp(scale, 0.1f, 2));

    static readonly BoolConVar drawHud = new("hud_enabled", true, "Toggles drawing of the HUD.", ConFlags.None, (_, _) => Instance.OrNull()?.UpdateHudVisibility());

    readonly List<HudPart> hudParts = new(10);
    readonly TemplateFolder<HudPart> templates = new("UI/Hud");
    bool isHudEnabled = true;

    public event Action<HudPart>? OnHudActivated;
    public event Action<HudPart>? OnHudDeactivated;
    public static event Action<float>? OnHudScaleChanged;

    /// <summary>Holds every part.</summary>
    public Rect HudTransform => UiManager.Instance.UiRoot.HudRoot;

    public float HudScale { get => hudScale.Value; set => hudScale.Value = value; }

    /// <summary>The game's own switch; the console has another one.</summary>
    public bool IsHudEnabled
    {
        get => isHudEnabled;
        set
        {
            if (isHudEnabled == value) return;
            isHudEnabled = value;
            HcDebug.Log(Lc, Verbosity.Detailed, $"The HUD is now {(value ? "enabled" : "disabled")}.");
            UpdateHudVisibility();
        }
    }

    protected override void OnSceneChanged()
    {
        hudParts.Clear(); // They went with the old scene.
        UpdateHudVisibility();
    }

    void UpdateHudVisibility()
    {
        bool isVisible = isHudEnabled && drawHud;
        if (isVisible && !HudTransform.Object.IsActive) StartRoutine(Reveal(HudTransform.Object.GetOrAdd<CanvasGroup>()));
        HudTransform.Object.IsActive = isVisible;
    }

    /// <summary>A frame late: only then do its parts know what to show.</summary>
    static IEnumerator<Wait> Reveal(CanvasGroup hud)
    {
        hud.Alpha = 0;
        yield return Wait.Frame;
        if (hud.Exists()) hud.Alpha = 1;
    }

    /// <summary>The part of this class, shown if it isn't yet.</summary>
    public T? ActivateHudPart<T>() where T : HudPart
    {
        foreach (var part in hudParts)
            if (part is T known) return known;
        if (GetHudPartTemplate<T>().OrNull() is { } template) return ActivateHudPart(template);
        HcDebug.LogWarning(Lc, $"The HUD part {typeof(T).Name} can't be activated because its template is missing.");
        return null;
    }

    /// <summary>Always a new one.</summary>
    public T ActivateHudPart<T>(T template) where T : HudPart
    {
        var part = SceneObject.Instantiate(template, HudTransform.Transform);
        part.UiRoot = UiManager.Instance.UiRoot;
        part.Object.GetOrAdd<Canvas>(); // Each is painted by itself, since something changes all the time.
        hudParts.Add(part);
        OnHudActivatedInternal(part);
        return part;
    }

    public HudPart? GetHudPartTemplate(Type type, bool includeInheritance = true) => templates.Find(type, includeInheritance);

    public T? GetHudPartTemplate<T>(bool includeInheritance = true) where T : HudPart => (T?)GetHudPartTemplate(typeof(T), includeInheritance);

    public void RemoveHudPart(HudPart hudPart)
    {
        ArgumentNullException.ThrowIfNull(hudPart);
        if (hudParts.Remove(hudPart)) OnHudDeactivatedInternal(hudPart);
    }

    /// <summary>Removes all parts.</summary>
    public void DestroyHud()
    {
        var old = hudParts.ToArray();
        hudParts.Clear();
        foreach (var part in old) part.Object.Destroy();
    }

    protected virtual void OnHudActivatedInternal(HudPart part)
    {
        HcDebug.Log(Lc, Verbosity.Detailed, $"Activated hud \"{part.Name}\".");
        OnHudActivated.InvokeEach(part);
    }

    protected virtual void OnHudDeactivatedInternal(HudPart part)
    {
        HcDebug.Log(Lc, Verbosity.Detailed, $"Deactivated hud \"{part.Name}\".");
        OnHudDeactivated.InvokeEach(part);
    }
}
