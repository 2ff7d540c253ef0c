using Halcyra.Commerce;

namespace Halcyra.Menus;

/// <summary>Waits until every ad network has answered.</summary>
public sealed class AdProviderInitializationTask() : InitializationTask("Ad initialization", 1)
{
    public override float GetProgress() => AdManager.Instance.OrNull()?.HaveProvidersInitialized == true ? 1 : 0;
}

/// <summary>Waits until the store has answered, if there is one and a way to it.</summary>
public sealed class BillingInitializationTask() : InitializationTask("Billing initialization", 1)
{
    bool isNeeded;

    protected override void StartInternal()
    {
        isNeeded = BillingManager.IsBillingEnabled && BillingManager.Instance.OrNull() is { Billers.Count: > 0 };
        if (!isNeeded || Device.Connection != InternetConnection.None) return;
        isNeeded = false;
        HcDebug.Log("Skipping billing initialization task because the internet is not reachable.");
    }

    public override float GetProgress() => !isNeeded || BillingManager.Instance.HasBillerInitialized ? 1 : 0;
}
