namespace Halcyra.World;

/// <summary>The controller of every player, be it a human or the computer.</summary>
public class PlayerController : Controller;
