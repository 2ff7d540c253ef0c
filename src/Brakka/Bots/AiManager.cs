namespace Brakka.Bots;

/// <summary>Switches the drivers of the computer on and off, and says how often they think.</summary>
[InitialisedAtStart]
public class AiManager : Manager<AiManager>
{
    static readonly BoolConVar aiEnabled = new("ai_enabled", true, "Toggles AI processing.", ConFlags.Cheat);
    static readonly FloatConVar aiRate = new("ai_rate", 30, "The AI update rate in ticks per second.");

    public static bool AiEnabled { get => aiEnabled.Value; set => aiEnabled.Value = value; }
    public static float AiTickRate { get => aiRate.Value; set => aiRate.Value = value; }
}
