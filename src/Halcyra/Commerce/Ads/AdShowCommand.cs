/*
 * Records what came of looking at a request and of trying to show it. AdShowModule clears and
 * fills an AdShowCommand with one filter result per provider entry it examined, the ready
 * providers and the chosen one, or else an error. Showing it then yields an AdShowResult that
 * keeps a reference to the command, and its ToString has the command append its own part of the
 * report.
 */
using System.Text;

namespace Halcyra.Commerce;

/// <summary>A provider of the placement, and why it isn't ready.</summary>
public readonly record struct AdProviderFilterResult(AdProvider AdProvider, AdError Error)
{
    public bool WasSuccessful => Error.Type == AdErrorType.None;
}

/// <summary>A request that was looked at: who would show the ad now, or why nobody can.</summary>
public sealed class AdShowCommand
{
    public AdShowCommand() { }
    public AdShowCommand(AdShowParameters? parameters) => AdShowParameters = parameters;

    public AdShowParameters? AdShowParameters { get; internal set; }
    public InterstitialAdPlacement? AdPlacement => AdShowParameters?.AdPlacement;

    /// <summary>
    /// Depends on the provider alone and is worked out at each reading; Error isn't consulted.
    /// </summary>
    public bool IsValid => AdProvider.Exists();
    public AdError Error { get; internal set; }
    public AdProvider? AdProvider { get; internal set; }
    /// <summary>
    /// In the order of the placement's entries: the first is taken unless balancing picks another.
    /// </summary>
    public List<AdProvider> ReadyAdProviders { get; } = [];
    public List<AdProviderFilterResult> AdProviderPreparationResults { get; } = [];

    /// <summary>
    /// Lets a caller reuse one command. The lists are emptied, not replaced, so an earlier
    /// AdShowResult that refers to this command changes with it.
    /// </summary>
    public void Clear()
    {
        AdShowParameters = null;
        Error = AdError.Empty;
        AdProvider = null;
        ReadyAdProviders.Clear();
        AdProviderPreparationResults.Clear();
    }

    public void AppendLog(StringBuilder text, string prefix)
    {
        text.AppendLine($"{prefix}Is valid: {IsValid}");
        text.AppendLine($"{prefix}Ad provider: {AdProvider.OrNull()?.Name ?? "<n/a>"}");
        text.AppendLine($"{prefix}Error: {Error}");
        text.AppendLine($"{prefix}Ad provider filter results:");
        foreach (var result in AdProviderPreparationResults)
        {
            text.AppendLine($"{prefix}\t* {result.AdProvider.Name}");
            text.AppendLine($"{prefix}\t\tIs ready: {result.WasSuccessful}");
            text.AppendLine($"{prefix}\t\tError: {result.Error}");
        }
    }
}

/// <summary>What became of a request.</summary>
public sealed class AdShowResult
{
    public AdShowCommand? AdShowCommand { get; internal set; }

    /// <summary>A provider took it: the request will hear "closed", once.</summary>
    public bool WasSuccessful { get; internal set; }

    /// <summary>
    /// Can differ from the command's error: if no provider was ready, the command says
    /// ProvidersNotReady and this says InvalidShowCommand.
    /// </summary>
    public AdError Error { get; internal set; }

    public override string ToString()
    {
        var text = HcDebug.GetStringBuilder();
        text.AppendLine("[Ad show result]");
        text.AppendLine($"\tWas successful: {WasSuccessful}");
        text.AppendLine($"\tError: {Error}");
        text.AppendLine();
        text.AppendLine("[Ad show command]");
        if (AdShowCommand is { } command) command.AppendLog(text, "\t");
        else text.AppendLine("<n/a>");
        return text.ToString();
    }
}
