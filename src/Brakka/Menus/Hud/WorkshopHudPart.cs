namespace Brakka.Menus;

/// <summary>All that somebody on foot sees: the way out, and what he has found.</summary>
public sealed class WorkshopHudPart : MatchHudPart;
