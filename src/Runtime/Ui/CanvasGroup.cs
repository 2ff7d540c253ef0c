namespace Runtime.Ui;

/// <summary>Fades, freezes or opens to clicks everything on its object and below; groups further down multiply.</summary>
public sealed class CanvasGroup : Component
{
    [Setting] float alpha = 1;
    [Setting] bool interactable = true, blocksHits = true, ignoresParents;

    public float Alpha { get => alpha; set => Set(ref alpha, value); }
    public bool Interactable { get => interactable; set => Set(ref interactable, value); }

    /// <summary>Off, clicks go to what lies behind it.</summary>
    public bool BlocksHits { get => blocksHits; set => Set(ref blocksHits, value); }

    public bool IgnoresParents { get => ignoresParents; set => Set(ref ignoresParents, value); }

    static void Set<T>(ref T field, T value) where T : IEquatable<T>
    {
        if (field.Equals(value)) return;
        field = value;
        UiFrame.Recollect();
    }

    protected internal override void OnActivated() => UiFrame.Recollect();
    protected internal override void OnDeactivated() => UiFrame.Recollect();
}
