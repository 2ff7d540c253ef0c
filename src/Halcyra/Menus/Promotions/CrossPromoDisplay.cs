using Runtime.Ui;

namespace Halcyra.Menus;

/// <summary>A panel of promotions in a menu. It is seen once there is one, if the game allows it.</summary>
[FindsParts]
public class CrossPromoDisplay : Component
{
    public CrossPromoUi CrossPromoUi = null!;
    public SceneObject CrossPromoRoot = null!;

    /// <summary>Only seen together with a promotion.</summary>
    public SceneObject[] AdditionalContentRoots = [];

    bool isLoadingInitialPromo = true;

    public event Action<bool>? OnShowChanged;

    public bool IsShowing { get; private set; }

    public virtual bool CanShow() => true;

    public void InvalidateVisibility() => SetShow(CanShow());

    public void SetShow(bool shouldShow)
    {
        CrossPromoRoot.IsActive = IsShowing = shouldShow;
        foreach (var content in AdditionalContentRoots) content.IsActive = shouldShow && !isLoadingInitialPromo;
        OnShowChanged.InvokeEach(shouldShow);
    }

    protected override void OnCreate()
    {
        CrossPromoUi.OnDisplayAd += () => Follow(isThere: true);
        CrossPromoUi.OnLoadingFailed += () => Follow(isThere: false);
        InvalidateVisibility();
    }

    /// <summary>The view is drawn for one size, and made to fit.</summary>
    protected override void Tick()
    {
        if (!IsShowing) return;
        var (own, view) = (Get<Rect>()!.Size, CrossPromoUi.Get<Rect>()!.Size);
        if (view is { X: > 0, Y: > 0 }) CrossPromoUi.Transform.LocalScale = new(own.X / view.X, own.Y / view.Y, 1);
    }

    void Follow(bool isThere)
    {
        isLoadingInitialPromo = false;
        SetShow(isThere && CanShow());
    }
}
