namespace Halcyra.Storage;

/// <summary>
/// Saves one file on request while the game goes on. A request that comes during a write waits for its end, and after a
/// write that failed it stays and is tried again.
/// </summary>
sealed class SaveRequest<TFile> where TFile : HcFile
{
    const double RetryInterval = 10;

    readonly HcFileSerializer serializer = new();
    (TFile File, Task Task)? write;
    double notBefore;

    public bool IsPending { get; set; }

    /// <summary>A write is asked for or under way.</summary>
    public bool IsOpen => IsPending || write is not null;

    /// <summary>The moment to write has come.</summary>
    public bool IsDue => IsPending && write is null && Clock.UnscaledTime >= notBefore;

    /// <summary>Takes the file as it is now, and answers the request with it.</summary>
    public void Write(TFile file, string path)
    {
        IsPending = false;
        write = (file, serializer.SerializeInBackground(file, path));
    }

    /// <summary>What was written since the last call, whether that went well or not.</summary>
    public (TFile File, HcFileSerializer Serializer)? TakeWritten()
    {
        if (write is not { Task.IsCompleted: true } done) return null;
        write = null;
        return (done.File, serializer);
    }

    public void TryAgainLater()
    {
        IsPending = true;
        notBefore = Clock.UnscaledTime + RetryInterval;
    }
}
