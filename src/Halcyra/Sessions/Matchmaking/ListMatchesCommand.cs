/*
 * Asks the service for one page of matches at a time and filters the answer here. A full page
 * without a suitable match leads to a restart with the next page; otherwise the suitable ones go
 * to OnListingReceived. The base class repeats failed requests within a page, while MaxPageTries
 * limits the pages.
 */
using Runtime.Networking;

namespace Halcyra.Sessions;

/// <summary>Looks for matches, page by page, until one has some that suit.</summary>
public sealed class ListMatchesCommand(bool showEmpty, bool showFull, bool showPasswordProtected, ISet<ulong> ignoredMatches, string? nameFilter)
    : MatchmakerCommand<List<MatchListing>>
{
    public ListMatchesCommand(bool showEmpty, bool showFull, bool showPasswordProtected, string? nameFilter = null)
        : this(showEmpty, showFull, showPasswordProtected, new HashSet<ulong>(), nameFilter) { }

    public int CurrentPageIndex { get; set; }
    public int MaxPageTries { get; set => field = Math.Max(value, 1); } = 3;
    public int MaxMatchesPerPage { get; set => field = Math.Max(value, 1); } = 15;
    public string NameFilter { get; set; } = nameFilter ?? "";
    public bool ShowEmpty { get; set; } = showEmpty;
    public bool ShowFull { get; set; } = showFull;
    public bool ShowPasswordProtected { get; set; } = showPasswordProtected;

    /// <summary>If none is found, this player opens a match: at home he brings the service along.</summary>
    public bool IsLastLook { get; init; }

    /// <summary>
    /// The caller's own set, not a copy: ids added to it later count for the next answer.
    /// </summary>
    public ISet<ulong> IgnoredMatches => ignoredMatches;

    public event Action<List<MatchListing>>? OnListingReceived;
    public event Action? OnListingFailed;

    protected override Task<Answer<List<MatchListing>>> StartAttempt()
    {
        Log.Info($"Listing matches for page index {CurrentPageIndex} with {MaxMatchesPerPage} match(es) per page...");
        return Matches.List(CurrentPageIndex, MaxMatchesPerPage, NameFilter, ShowPasswordProtected, RequestDomain, mayStartService: IsLastLook);
    }

    protected override void OnSuccess(List<MatchListing> matches)
    {
        var suitable = matches.FindAll(Suits);
        if (matches.Count > 0) Log.Info($"Filtered {matches.Count - suitable.Count} out of {matches.Count} match(es).");
        // Only a full page hints at more behind it. With 15 per page, 15 unsuitable matches lead
        // to the next page, but 7 unsuitable ones end the search with an empty list, which is a
        // success.
        if (suitable.Count == 0 && matches.Count == MaxMatchesPerPage) TryNextPage();
        else OnListingReceived.InvokeEach(suitable);
    }

    protected override void OnFailed() => OnListingFailed.InvokeEach();

    /// <summary>
    /// Passwords aren't checked here, since that choice goes to the service with the request.
    /// </summary>
    bool Suits(MatchListing match) =>
        !ignoredMatches.Contains(match.MatchId) && (ShowEmpty || match.Players > 0) && (ShowFull || match.Players < match.MaxPlayers);

    void TryNextPage()
    {
        // The index counts from 0: with 3 tries, pages 0, 1 and 2 are asked for, and after page 2
        // the search ends as failed, although the service did answer.
        if (CurrentPageIndex + 1 == MaxPageTries)
        {
            OnFailed();
            return;
        }
        CurrentPageIndex++;
        Restart();
    }
}
