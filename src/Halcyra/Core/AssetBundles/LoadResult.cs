namespace Halcyra.Core;

public enum LoadErrorType
{
    Test = 3,
    ManifestUriInvalid = 10,
    ManifestDownload = 12,
    ManifestParse = 14,
    ManifestCacheLoad = 15,
    ManifestCacheStore = 16,
    ManifestCacheParse = 17,
    AssetBundleNoLocation = 30,
    AssetBundleDownload = 31,
    AssetBundleCrc = 32,
}

public readonly record struct LoadError(LoadErrorType Type, string Message);

/// <summary>How a load went. One that succeeded may have had errors on its way.</summary>
public sealed class LoadResult(string name)
{
    readonly List<LoadError> errors = [];

    public bool WasSuccessful { get; internal set; }
    public IReadOnlyList<LoadError> Errors => errors;
    public bool HasErrors => errors.Count > 0;

    public void AddError(LoadErrorType type, string message) => errors.Add(new(type, message));

    public void AddError(LoadErrorType type, Exception? exception) =>
        AddError(type, $"{exception?.GetBaseException().GetType().Name}: {exception?.GetBaseException().Message}");

    /// <summary>The numbers of the errors, such as 12.15: short enough to be read out to somebody who helps.</summary>
    public string GetErrorCodeString() => string.Join('.', errors.Select(error => (int)error.Type));

    public string GetErrorString() => string.Join(", ", errors.Select(error => $"({(int)error.Type}-{error.Type}: {error.Message})"));

    public override string ToString() =>
        WasSuccessful ? $"Load \"{name}\" succeeded." : $"Load \"{name}\" failed. Errors: {GetErrorCodeString()}";
}
