using Halcyra.World;

namespace Halcyra.Menus;

/// <summary>Leads from the first scene to the main menu: it does its tasks one after another, and shows how far they are.</summary>
public class SplashManager : Manager<SplashManager>
{
    /// <summary>Seconds after which it stops waiting for slow tasks, and how long the full bar is seen.</summary>
    public float MaxWaitTime = 10, ChangeSceneDelay = 1;

    public bool ContinueToMainMenu = true;

    /// <summary>What the next scene waits for. Downloads take as long as they take; services no longer than the time above.</summary>
    public bool WaitForAssetBundles = true, WaitForAdProviders = true, WaitForBillers = true;

    /// <summary>Comes instead of the main menu, or where there is none.</summary>
    public SceneInfo? ContinueScene;

    public SplashMenu? SplashMenu;

    readonly List<InitializationTask> tasks = [];
    AssetBundleInitializationTask? assetBundleTask;
    LoadSceneInitializationTask? sceneTask;
    int taskIndex = -1;
    double timeOutStart = -1;
    bool hasBegun, haveTasksFinished;

    /// <summary>Things are on their way that the player has to wait for.</summary>
    public bool IsDownloading => assetBundleTask is { IsDownloading: true };

    public float DownloadProgress => assetBundleTask?.Progress ?? 0;
    public long DownloadSizeBytes => assetBundleTask?.SizeBytes ?? 0;

    bool MustDownload => WaitForAssetBundles && AssetBundleManager.Instance.OrNull() is { HasAssetBundles: true, AutoLoadBundles: true };

    protected override void OnSceneChanged()
    {
        if (hasBegun || SceneManager.Instance.ActiveSceneInfo.OrNull()?.SceneType != SceneType.Splash) return;
        hasBegun = true;
        if (SplashMenu.Exists()) MenuManager.ActivateMenu(SplashMenu);
        SetupTasks();
        SetTaskIndex(0);
    }

    void SetupTasks()
    {
        if (MustDownload)
        {
            AddTask(new AssetBundleDatabaseInitializationTask());
            AddTask(assetBundleTask = new());
            assetBundleTask.OnFinished += StartTaskTimeOut;
        }
        else StartTaskTimeOut();
        if (WaitForAdProviders) AddTask(new AdProviderInitializationTask());
        if (WaitForBillers) AddTask(new BillingInitializationTask());
        SetupTasksInternal();
        var main = SceneManager.Instance.MainMenuScene;
        var next = ContinueToMainMenu && main.Exists() ? main : ContinueScene;
        if (next.Exists()) AddTask(sceneTask = new(next));
    }

    /// <summary>What a game or a service waits for, before the next scene is loaded.</summary>
    protected virtual void SetupTasksInternal() { }

    protected void AddTask(InitializationTask task) => tasks.Add(task);

    void SetTaskIndex(int index)
    {
        if (index == taskIndex) return;
        taskIndex = index;
        if (index < tasks.Count) tasks[index].Start();
        else if (!haveTasksFinished) OnTasksFinished();
    }

    protected override void Tick()
    {
        if (!hasBegun || haveTasksFinished) return;
        var task = tasks[taskIndex];
        task.Update();
        if (task.HasFinished) SetTaskIndex(taskIndex + 1);
        if (timeOutStart >= 0 && Clock.RealTime - timeOutStart > MaxWaitTime) SkipSlowTasks();
    }

    public void StartTaskTimeOut()
    {
        if (timeOutStart < 0) timeOutStart = Clock.RealTime;
    }

    public void StopTaskTimeOut() => timeOutStart = -1;

    void SkipSlowTasks()
    {
        StopTaskTimeOut();
        HcDebug.LogWarning($"Splash scene initialization exceeded the maximum waiting time of {MaxWaitTime} seconds.\nInitialization tasks:\n"
            + string.Concat(tasks.Select(task => $"- {task.Name}: {(task.HasStarted ? "started" : "not started")} ({task.GetProgress() * 100:n0}%)\n")));
        if (sceneTask is not null) SetTaskIndex(tasks.IndexOf(sceneTask));
    }

    public void OnTasksFinished()
    {
        haveTasksFinished = true;
        StopTaskTimeOut();
        LeaveSplash();
    }

    protected virtual void LeaveSplash()
    {
        if (sceneTask is not null) StartRoutine(ContinueAfterDelay(sceneTask.Command));
    }

    IEnumerator<Wait> ContinueAfterDelay(SceneLoadCommand command)
    {
        yield return Wait.RealSeconds(ChangeSceneDelay);
        command.ActivateScene();
    }

    /// <summary>Of all tasks, 0 to 1.</summary>
    public float GetProgress()
    {
        float weight = tasks.Sum(task => task.Weight);
        return weight > 0 ? Math.Clamp(tasks.Sum(task => task.Weight * task.Progress) / weight, 0, 1) : 0;
    }
}
