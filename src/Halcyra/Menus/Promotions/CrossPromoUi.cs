/*
 * Runs an endless show of cross-promotions. Each activation starts WaitForFirst, which calls
 * Refresh at once and, if that gets nothing, waits for the promotion service and then reports
 * success or failure through the events. Refresh takes the next promotion and starts Turn, which
 * swaps the pictures, slides the front one for the promotion's duration and ends by calling
 * Refresh again, so the loop feeds itself. Item holds what is on view, for clicks and for Turn to
 * know whether something must be faded out first.
 */
using Halcyra.Commerce;
using Runtime.Ui;

namespace Halcyra.Menus;

/// <summary>Shows promotions of other games in turn. The front picture slides over the one behind it.</summary>
[FindsParts]
public sealed class CrossPromoUi : Component
{
    const float FadeTime = 0.25f, SlideWay = 212, DrawnWidth = 300;

    public bool HideWhileLoading = true, TransitionFade = true;
    public SceneObject RootUnit = null!, RootAdLabel = null!, RootLoading = null!;
    public RawImage ImgBack = null!, ImgFront = null!, ImgOverlay = null!;
    public Image ImgFadeTransition = null!;
    public Button? ClickArea;

    Routine? turning;
    float rotationTimeOverride;
    bool isEmbedded;

    public event Action? OnLoading, OnLoadingComplete, OnLoadingFailed, OnTransition, OnDisplayAd;

    public CrossPromoItem? Item { get; private set; }

    /// <summary>Within a larger ad, which takes the clicks.</summary>
    public void ActivateEmbeddedMode(float rotationSeconds)
    {
        (isEmbedded, rotationTimeOverride) = (true, rotationSeconds);
        if (ClickArea.Exists()) ClickArea.Interactable = false;
    }

    public void OnClick()
    {
        if (Item is { } shown) CrossPromoService.ClickPromo(shown);
    }

    /// <summary>False while there is nothing to show.</summary>
    public bool Refresh()
    {
        // Leaves before the stop below, so a turn that is running goes on when there is no next
        // promotion.
        if (PlumcrestManager.Service.OrNull()?.DisplayCachedPromo() is not { } next) return false;
        // Two turns at once would both move the front picture. When Turn itself calls this, it is
        // already at its last statement.
        turning?.Stop();
        turning = StartRoutine(Turn(next));
        return true;
    }

    protected override void OnCreate()
    {
        ClickArea.OrNull()?.OnClick.Add(_ => OnClick());
        ImgFadeTransition.Object.IsActive = RootLoading.IsActive = false;
    }

    /// <summary>Also when a menu that lay over it is gone: its turns have ended with its time on the screen.</summary>
    protected override void OnActivated() => StartRoutine(WaitForFirst());

    IEnumerator<Wait> WaitForFirst()
    {
        if (Refresh()) yield break;
        OnLoading.InvokeEach();
        RootUnit.IsActive = !HideWhileLoading;
        RootLoading.IsActive = true;
        // Without a service the wait ends at once, and the check below reports the failure.
        yield return Wait.Until(() => PlumcrestManager.Service.OrNull()?.IsLoading != true);
        RootLoading.IsActive = false;
        if (PlumcrestManager.Service.OrNull()?.IsPromoReady != true)
        {
            OnLoadingFailed.InvokeEach();
            yield break;
        }
        OnLoadingComplete.InvokeEach();
        RootUnit.IsActive = true;
        Refresh();
    }

    IEnumerator<Wait> Turn(CrossPromoItem next)
    {
        if (Item is not null)
        {
            OnTransition.InvokeEach();
            // Waits until the cover is opaque, so the pictures change unseen.
            if (TransitionFade) yield return Wait.For(Fade(0, 1));
        }
        Item = next;
        Show(ImgBack, next.ImageTexture);
        Show(ImgFront, next.ImageEffectTexture);
        Show(ImgOverlay, next.ImageOverlayTexture);
        RootAdLabel.IsActive = next.AdLabel && !isEmbedded;
        OnDisplayAd.InvokeEach();
        // Not waited for: the cover clears while the slide is already running.
        if (TransitionFade) StartRoutine(Fade(1, 0));
        // An override below 1 second counts as unset: 0 takes the promotion's own duration, 5
        // takes 5 seconds.
        float duration = rotationTimeOverride < 1 ? next.Duration : rotationTimeOverride;
        for (float time = 0; time < duration; time += Clock.UnscaledDelta)
        {
            // Read anew each frame, so the slide follows a resize. At a width of 600 the scale is
            // 2, and the front picture ends 424 to the right.
            float scale = Get<Rect>()!.Width / DrawnWidth;
            ImgFront.Transform.LocalPosition = new(SlideWay * scale * time / duration, 0, 0);
            yield return Wait.Frame;
        }
        Refresh();
    }

    IEnumerator<Wait> Fade(float from, float to)
    {
        ImgFadeTransition.Object.IsActive = true;
        for (float time = 0; time < FadeTime; time += Clock.UnscaledDelta)
        {
            ImgFadeTransition.Color = ImgFadeTransition.Color.WithAlpha(Maths.Lerp(from, to, time / FadeTime));
            yield return Wait.Frame;
        }
        // Stays on after fading to 1, to cover the swap, and goes off after fading to 0.
        ImgFadeTransition.Object.IsActive = to > 0;
    }

    static void Show(RawImage image, Runtime.Drawing.Texture? texture) => (image.Texture, image.Object.IsActive) = (texture, texture.Exists());
}
