using Halcyra.World;

namespace Halcyra.Commerce;

/// <summary>One session of the boards at a time, which sees what the player sees.</summary>
public sealed class AdAdverty(IBoardNetwork network, string apiKey, bool sandboxMode)
{
    public bool AdvertyActivated { get; private set; }

    /// <summary>Tells whether the key is good, unless a session runs already.</summary>
    public void Activate(Action<bool> isApiKeyValid)
    {
        if (AdvertyActivated) return;
        AdvertyActivated = network.IsKeyValid(apiKey);
        if (AdvertyActivated)
        {
            network.IsSandbox = sandboxMode;
            network.Start(apiKey, BoardPlatform.Mobile, restrictPersonalData: false, new());
            CameraManager.Instance.BindActiveCameraChanged(OnActiveCameraChanged);
        }
        isApiKeyValid.SafeInvoke(AdvertyActivated);
    }

    public void Terminate()
    {
        if (!AdvertyActivated) return;
        CameraManager.Instance.OrNull()?.UnbindActiveCameraChanged(OnActiveCameraChanged);
        network.Terminate();
        AdvertyActivated = false;
    }

    void OnActiveCameraChanged(CameraInterface camera)
    {
        network.MainCamera = camera.Camera;
        HcDebug.Log(AdManager.Lc, Verbosity.Full, $"The Adverty's camera is set the {camera.Name} from {Scenes.Active.Name}");
    }
}
