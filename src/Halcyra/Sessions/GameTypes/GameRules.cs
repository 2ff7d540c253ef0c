namespace Halcyra.Sessions;

/// <summary>What the players agreed on for a match: games derive theirs from it.</summary>
public class GameRules;
