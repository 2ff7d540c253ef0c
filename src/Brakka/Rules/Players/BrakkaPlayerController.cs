using Brakka.Bots;
using Halcyra.World;

namespace Brakka.Rules;

/// <summary>The controller of every player of a match. A bot's also has a driver.</summary>
public sealed class BrakkaPlayerController : PlayerController
{
    public AiPlayer? AiPlayer { get; set; }
}
