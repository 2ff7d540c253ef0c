/*
 * Pairs an outcome with an optional text, so that callers can ask about either without comparing
 * enum values.
 */
namespace Halcyra.Core;

public enum InitializationResultType { None, Successful, SuccessfulWithErrors, Failed }

/// <summary>How the start of a service went.</summary>
public readonly record struct InitializationResult(InitializationResultType Type, string Message = "")
{
    /// <summary>
    /// Default runs no constructor, so Message is null here, not empty; HasMessage covers both.
    /// </summary>
    public static InitializationResult None => default;
    public static InitializationResult Successful => new(InitializationResultType.Successful);
    public static InitializationResult Failed => new(InitializationResultType.Failed);

    /// <summary>
    /// Neither this nor WasFailed holds for None.
    /// </summary>
    public bool WasSuccessful => Type is InitializationResultType.Successful or InitializationResultType.SuccessfulWithErrors;
    public bool WasFailed => Type == InitializationResultType.Failed;
    public bool HasMessage => !string.IsNullOrEmpty(Message);
}
