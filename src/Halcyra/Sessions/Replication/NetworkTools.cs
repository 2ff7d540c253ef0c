using Runtime.Networking;

namespace Halcyra.Sessions;

public static class NetworkTools
{
    static readonly MessageWriter writer = new();

    /// <summary>The object with a network id on this peer, if it has one.</summary>
    public static SceneObject? FindLocalObject(uint networkId) => NetworkObjects.Find(networkId).OrNull()?.Object;

    public static T? FindLocalObject<T>(uint networkId) where T : class => FindLocalObject(networkId).OrNull()?.Get<T>();

    /// <summary>Hands a finished message to the handlers of this process, as if it had come over the network.</summary>
    /// <returns>False when nobody handles it.</returns>
    public static bool InvokeMessageHandler(ReadOnlySpan<byte> frame, MessageHandlers handlers)
    {
        if (handlers.Dispatch(frame)) return true;
        Log.Warning($"Could not find a message handler for message ID {BitConverter.ToInt16(frame[2..])}.");
        return false;
    }

    public static bool InvokeMessageHandler(short messageId, INetworkMessage message, MessageHandlers handlers) =>
        InvokeMessageHandler(writer.Frame(messageId, message), handlers);

    /// <summary>Waits until the clock that all peers share says so.</summary>
    public static IEnumerator<Wait> WaitForTimeReached(double time, System.Action? callback = null)
    {
        do yield return Wait.Frame;
        while (NetplayManager.Time < time);
        callback?.Invoke();
    }
}
