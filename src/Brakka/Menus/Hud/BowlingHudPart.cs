/*
 * A HUD part that adds nothing to what it inherits.
 */
using Halcyra.Menus;

namespace Brakka.Menus;

public sealed class BowlingHudPart : HudPart;
