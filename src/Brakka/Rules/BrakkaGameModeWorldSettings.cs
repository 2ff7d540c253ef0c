using Halcyra.Sessions;

namespace Brakka.Rules;

/// <summary>What a level says to a mode of the game. The mode can be played where its settings are.</summary>
public abstract class BrakkaGameModeWorldSettings : GameModeWorldSettings;
