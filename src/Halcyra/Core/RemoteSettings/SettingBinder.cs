namespace Halcyra.Core;

interface ISettingsBinder
{
    /// <summary>Tells every callback its value, unless the service doesn't know the key.</summary>
    void PushValues();
}

/// <summary>The callbacks that wait for settings of one type.</summary>
sealed class SettingBinder<T>(RemoteSettingsIntegration integration, Func<string, T> fetch) : ISettingsBinder
{
    readonly Dictionary<string, Action<T>?> callbacksByKey = [];

    public void Bind(string key, Action<T> callback)
    {
        Push(key, callback);
        callbacksByKey[key] = callbacksByKey.GetValueOrDefault(key) + callback;
    }

    public void Unbind(string key, Action<T> callback)
    {
        if (callbacksByKey.TryGetValue(key, out var callbacks)) callbacksByKey[key] = callbacks - callback;
    }

    public void PushValues()
    {
        foreach (var (key, callbacks) in callbacksByKey.ToArray()) Push(key, callbacks);
    }

    void Push(string key, Action<T>? callbacks)
    {
        if (callbacks is not null && integration.HasSetting(key)) callbacks.SafeInvoke(fetch(key));
    }
}
