namespace Halcyra.Storage;

/// <summary>
/// Saves one file on request while the game goes on. A request that comes during a write waits for its end, and after a
/// write that failed it stays and is tried again.
/// </summary>
sealed class SaveRequest
{
    const double RetryInterval = 10;

    Task? write;
    Action onWritten = () => { };
    double notBefore;

    public bool IsPending { get; set; }

    /// <summary>Each frame: tells of the write that ended, and starts the next one when it is due.</summary>
    public void Update(HcFile? file, string path, Action<HcFileSerializer> onWritten)
    {
        if (write is { IsCompleted: true })
        {
            write = null;
            this.onWritten();
        }
        if (!IsPending || write is not null || file is null || Clock.UnscaledTime < notBefore) return;
        IsPending = false;
        var serializer = new HcFileSerializer();
        this.onWritten = () => onWritten(serializer);
        write = serializer.SerializeInBackground(file, path);
    }

    public void TryAgainLater()
    {
        IsPending = true;
        notBefore = Clock.UnscaledTime + RetryInterval;
    }
}
