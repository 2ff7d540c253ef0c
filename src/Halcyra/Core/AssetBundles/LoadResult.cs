namespace Halcyra.Core;

/// <summary>How a load went. One that succeeded may have had errors on its way.</summary>
public sealed class LoadResult(string name)
{
    readonly List<LoadError> errors = [];

    public string Name => name;
    public bool WasSuccessful { get; internal set; }
    public IReadOnlyList<LoadError> Errors => errors;
    public bool HasErrors => errors.Count > 0;

    public bool HasErrorWithSeverity(LoadErrorSeverity severity) => errors.Exists(error => error.Severity == severity);

    public void AddError(LoadError error) => errors.Add(error);

    public void AddError(LoadErrorType type, string message, LoadErrorSeverity severity = LoadErrorSeverity.Error) =>
        AddError(new(type, severity, message));

    public void AddError(LoadErrorType type, Exception? exception, LoadErrorSeverity severity = LoadErrorSeverity.Error) =>
        AddError(type, $"{exception?.GetBaseException().GetType().Name}: {exception?.GetBaseException().Message}", severity);

    /// <summary>The numbers of the errors, such as 12.15: short enough to be read out to somebody who helps.</summary>
    public string GetErrorCodeString() => string.Join('.', errors.Select(error => (int)error.Type));

    public string GetErrorString() => string.Join(", ", errors.Select(error => $"({(int)error.Type}-{error.Type}: {error.Message})"));

    public override string ToString() =>
        WasSuccessful ? $"Load \"{Name}\" succeeded." : $"Load \"{Name}\" failed. Errors: {GetErrorCodeString()}";
}
