using System.Globalization;
using Runtime.Ui;

namespace Halcyra.Menus;

/// <summary>What is seen while the game starts: a bar, and tips that take turns.</summary>
public class SplashMenu : Menu
{
    const float TipFadeTime = 0.25f, TipPause = 0.5f;

    public Label? VersionText, LoadingText;
    public Image LoadingBar = null!;
    public Label LoadingProgressText = null!;

    /// <summary>The share of the way left that the bar covers in a second.</summary>
    public float LoadingBarSpeed = 2;
    public string LoadingProgressTextFormat = "{0:n0}%";

    /// <summary>A tip in each line, up to the first empty one.</summary>
    public TextAsset? LoadingTexts;
    public float LoadingTextInterval = 3;

    readonly List<string> unshownTips = [];
    string[] tips = [];

    protected override void OnCreate()
    {
        base.OnCreate();
        SupportsBackButton = false;
        if (VersionText.Exists()) VersionText.Text = $"Version {App.Version}";
        ShowProgress(0);
        tips = [.. (LoadingTexts.OrNull()?.Text ?? "").Split('\n', StringSplitOptions.TrimEntries).TakeWhile(line => line != "")];
        if (!LoadingText.Exists()) return;
        LoadingText.Object.IsActive = tips.Length > 0;
        if (tips.Length > 0) StartRoutine(ShowTips(LoadingText));
    }

    protected override void Tick()
    {
        base.Tick();
        float target = SplashManager.Instance.OrNull()?.GetProgress() ?? 1;
        if (Math.Abs(target - LoadingBar.FillAmount) >= 0.001f) ShowProgress(Maths.Lerp(LoadingBar.FillAmount, target, Clock.UnscaledDelta * LoadingBarSpeed));
    }

    void ShowProgress(float progress)
    {
        LoadingBar.FillAmount = progress;
        LoadingProgressText.Text = string.Format(CultureInfo.InvariantCulture, LoadingProgressTextFormat, progress * 100);
    }

    IEnumerator<Wait> ShowTips(Label label)
    {
        while (true)
        {
            label.Text = NextTip();
            label.FadeAlpha(1, TipFadeTime);
            yield return Wait.UnscaledSeconds(LoadingTextInterval);
            label.FadeAlpha(0, TipFadeTime);
            yield return Wait.UnscaledSeconds(TipFadeTime + TipPause);
        }
    }

    /// <summary>At random, but none again before all have been seen.</summary>
    string NextTip()
    {
        if (unshownTips.Count == 0) unshownTips.AddRange(tips);
        int place = Chance.Int(unshownTips.Count);
        string tip = unshownTips[place];
        unshownTips.RemoveAt(place);
        return tip;
    }
}
