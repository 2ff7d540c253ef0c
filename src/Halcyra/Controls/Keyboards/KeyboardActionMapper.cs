using Runtime.Devices;

namespace Halcyra.Controls;

sealed class KeyboardActionMapper() : ActionMapper("kb")
{
    /// <summary>An axis of the profile, or a key.</summary>
    protected override ActionMapping? ReadSource(string word) =>
        KeyboardState.Find(word) is { } key ? new() { FromButton = (int)key } : ReadAxis(word);
}
