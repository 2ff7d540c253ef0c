/*
 * Keeps a queue of text lines, one per reported wreck. RegisterWreck copies the template, fills in
 * both names and drops the oldest line when the list is full; Tick drops those that have been up
 * too long. Both remove through Pop, which keeps the queue and the scene objects in step.
 */
using Brakka.Rules;
using Halcyra.Menus;
using Runtime.Ui;

namespace Brakka.Menus;

/// <summary>Who wrecked whom, line by line, for a few seconds.</summary>
[FindsParts]
public sealed class WreckHistoryDisplay : Component
{
    readonly record struct WreckEntry(WreckEntryDisplay Display, double CreationTime);

    const double DisposeCheckInterval = 0.5;

    public Transform Root = null!;
    public WreckEntryDisplay EntryTemplate = null!;
    /// <summary>
    /// Must be at least 1, since room is made before a line is added.
    /// </summary>
    public int MaxEntries = 4;
    public float EntryStayTime = 3;

    /// <summary>
    /// Oldest first, so the expiry check can stop at the first line that is still young.
    /// </summary>
    readonly Queue<WreckEntry> entries = new();
    double lastDisposeCheck;

    /// <param name="instigator">None for one who needed no help.</param>
    public void RegisterWreck(BrakkaPlayerState? instigator, BrakkaPlayerState receiver)
    {
        // While hidden, wrecks are not recorded and do not turn up later.
        if (!Object.IsActiveInTree) return;
        while (entries.Count >= MaxEntries) Pop();
        var display = SceneObject.Instantiate(EntryTemplate, Root);
        display.Object.IsActive = true;
        display.InstigatorNameText.Text = GetPlayerDisplayName(instigator);
        display.ReceiverNameText.Text = GetPlayerDisplayName(receiver);
        entries.Enqueue(new(display, Clock.Time));
    }

    protected override void Tick()
    {
        // Because of this interval a line can outstay EntryStayTime by about half a second.
        if (Clock.Time - lastDisposeCheck < DisposeCheckInterval) return;
        lastDisposeCheck = Clock.Time;
        while (entries.TryPeek(out var oldest) && Clock.Time - oldest.CreationTime > EntryStayTime) Pop();
    }

    void Pop() => entries.Dequeue().Display.Object.Destroy();

    static string GetPlayerDisplayName(BrakkaPlayerState? player)
    {
        // An empty name leaves the instigator's side of the line blank.
        if (!player.Exists()) return "";
        string name = TextTools.NameToRichText(player.Name);
        return BrakkaGameState.Instance.OrNull() is { UsesTeams: true } && player.Team.Exists() ? $"<color={player.Team.Color.ToHex()}>{name}</color>" : name;
    }
}

/// <summary>
/// The labels of one line, which RegisterWreck fills on each copy.
/// </summary>
[FindsParts]
public sealed class WreckEntryDisplay : Component
{
    public Label InstigatorNameText = null!, ReceiverNameText = null!;
}
