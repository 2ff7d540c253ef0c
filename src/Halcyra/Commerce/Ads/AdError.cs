namespace Halcyra.Commerce;

public enum AdErrorType
{
    None = 0,
    Undefined = 1,
    ProviderNotInitialized = 10,
    NoProviders = 11,
    ProvidersNotReady = 12,
    PlacementNotProvided = 20,
    PlacementNotSupported = 21,
    PlacementNotCached = 22,
    CapReached = 30,
    WaitingForInterval = 31,
    InvalidShowCommand = 40,
    AdBlocked = 41,
    AlreadyShowingAd = 42,
}

/// <summary>Why an ad can't be shown.</summary>
public readonly record struct AdError(AdErrorType Type, string Message = "")
{
    public static AdError Empty => default;

    /// <summary>Never null, not even in an empty error.</summary>
    public string Message { get => field ?? ""; init; } = Message;

    public override string ToString() => $"({Type}) {Message}";
}
