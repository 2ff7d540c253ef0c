/*
 * Shows the start-up progress that SplashManager reports. Tick moves the bar towards the overall
 * progress and refreshes the download text, while ShowTips runs beside it as an endless routine.
 * Failed downloads arrive through events of AssetBundleManager and open a message box, whose
 * closing starts the loading again. The events are static, so what OnCreate subscribes OnRemoved
 * has to take off.
 */
using System.Globalization;
using Runtime.Ui;

namespace Halcyra.Menus;

/// <summary>What is seen while the game starts: a bar, and tips that take turns.</summary>
public class SplashMenu : Menu
{
    const float TipFadeTime = 0.25f, TipPause = 0.5f;

    /// <summary>Smaller downloads aren't worth a word.</summary>
    const long LeastDownload = 1_000_000;

    public Label? VersionText, LoadingText, DownloadProgressText;
    public Image LoadingBar = null!;
    public Label LoadingProgressText = null!;

    /// <summary>The share of the way left that the bar covers in a second.</summary>
    public float LoadingBarSpeed = 2;
    public string LoadingProgressTextFormat = "{0:n0}%", DownloadProgressTextFormat = "{0:0.00} MB / {1:0.00} MB ({2:n0}%)";

    /// <summary>A tip in each line, up to the first empty one.</summary>
    public TextAsset? LoadingTexts;
    public float LoadingTextInterval = 3;

    readonly List<string> unshownTips = [];
    string[] tips = [];
    /// <summary>
    /// Starts at -1 so that even a progress of 0 differs enough to be written the first time.
    /// </summary>
    float shownDownload = -1;
    bool isShowingError;

    protected override void OnCreate()
    {
        base.OnCreate();
        SupportsBackButton = false;
        if (VersionText.Exists()) VersionText.Text = $"Version {App.Version}";
        AssetBundleManager.OnDatabaseLoadFailed += ShowDownloadError;
        AssetBundleManager.OnAssetBundleLoadFailed += ShowDownloadError;
        // Sets the bar to empty first, because Tick moves on from whatever fill it finds.
        ShowProgress(0);
        ShowDownload();
        // Trimming also removes the carriage return of Windows line ends. A missing asset becomes
        // one empty line, and so no tips.
        tips = [.. (LoadingTexts.OrNull()?.Text ?? "").Split('\n', StringSplitOptions.TrimEntries).TakeWhile(line => line != "")];
        if (!LoadingText.Exists()) return;
        LoadingText.Object.IsActive = tips.Length > 0;
        // NextTip needs at least one tip to pick from, so the routine isn't started without any.
        if (tips.Length > 0) StartRoutine(ShowTips(LoadingText));
    }

    protected override void Tick()
    {
        base.Tick();
        // Without a manager the bar runs to full.
        float target = SplashManager.Instance.OrNull()?.GetProgress() ?? 1;
        // Covers a part of the gap each frame, fast at first and then slower: from 0.2 towards
        // 0.7, with a frame of 0.02 seconds and speed 2, it moves 4% of the way, to 0.22. Gaps
        // below 0.001 are left, so the text isn't rewritten forever.
        if (Math.Abs(target - LoadingBar.FillAmount) >= 0.001f) ShowProgress(Maths.Lerp(LoadingBar.FillAmount, target, Clock.UnscaledDelta * LoadingBarSpeed));
        ShowDownload();
    }

    protected override void OnRemoved()
    {
        // Otherwise the static events would keep this menu alive and call it after its removal.
        AssetBundleManager.OnDatabaseLoadFailed -= ShowDownloadError;
        AssetBundleManager.OnAssetBundleLoadFailed -= ShowDownloadError;
        base.OnRemoved();
    }

    /// <summary>How much has come, written anew with each percent.</summary>
    void ShowDownload()
    {
        if (!DownloadProgressText.Exists()) return;
        bool isSeen = SplashManager.Instance.OrNull() is { IsDownloading: true, DownloadSizeBytes: >= LeastDownload };
        DownloadProgressText.Object.IsActive = isSeen;
        if (!isSeen || Math.Abs(SplashManager.Instance.DownloadProgress - shownDownload) < 0.01f) return;
        shownDownload = SplashManager.Instance.DownloadProgress;
        // Whole megabytes, at least 1 because smaller downloads have returned above. With
        // 12,000,000 bytes half loaded, the text reads 6.00 MB / 12.00 MB (50%).
        long size = SplashManager.Instance.DownloadSizeBytes / LeastDownload;
        DownloadProgressText.Text = string.Format(CultureInfo.InvariantCulture, DownloadProgressTextFormat, shownDownload * size, size, shownDownload * 100);
    }

    void ShowDownloadError(AssetBundleMetadata bundle, LoadResult result) => ShowDownloadError(result);

    /// <summary>One box at a time. Closing it tries everything again that hasn't come.</summary>
    void ShowDownloadError(LoadResult result)
    {
        // Several bundles can fail together; the first one opens the box and the others are passed
        // over.
        if (isShowingError) return;
        string text = "There was a problem downloading some additional files. Please make sure you're connected to the internet and try again.\n"
            + $"<size=40><i><color=grey>error {result.GetErrorCodeString()}</color></i></size>";
        if (MessageBox.Show("OOPS!", text, MessageBox.MessageBoxOptions.Ok).OrNull() is not { } box) return;
        // Set only once a box is there, so that a later failure can try again if none came up.
        isShowingError = true;
        box.OnClosed += _ =>
        {
            // Cleared before loading again, so that a new failure can open a new box.
            isShowingError = false;
            AssetBundleManager.Instance.LoadAssetBundles();
        };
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
            // Outlasts the fade, so the text changes while it is invisible. With an interval of 3,
            // a new tip comes every 3.75 seconds.
            yield return Wait.UnscaledSeconds(TipFadeTime + TipPause);
        }
    }

    /// <summary>At random, but none again before all have been seen.</summary>
    string NextTip()
    {
        // A new round starts with all tips, so the last one of a round may also be the first of
        // the next.
        if (unshownTips.Count == 0) unshownTips.AddRange(tips);
        int place = Chance.Int(unshownTips.Count);
        string tip = unshownTips[place];
        unshownTips.RemoveAt(place);
        return tip;
    }
}
