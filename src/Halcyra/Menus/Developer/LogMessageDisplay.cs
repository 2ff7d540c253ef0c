using Runtime.Ui;

namespace Halcyra.Menus;

/// <summary>The lines of the console. Whoever reads the last one keeps seeing the newest; whoever has scrolled up is left there.</summary>
public sealed class LogMessageDisplay : ObjectDisplay<LogMessage, LogMessageRow, LogMessageDisplay>
{
    const float AtBottom = 0.01f;

    bool sticks = true;

    ScrollView ScrollRect => Get<ScrollView>()!;

    protected override void InitializeInternal()
    {
        Console.Log.OnMessageAdded += Add;
        Console.Log.OnMessageRemoved += Remove;
        Console.Log.OnCleared += ClearItems;
        AddItems(Console.Log.Messages);
    }

    void Add(LogMessage message) => AddItem(message);
    void Remove(LogMessage message) => RemoveItem(message);

    /// <summary>Before the new lines of this frame have got their places.</summary>
    protected override void LateTick()
    {
        if (sticks) ScrollRect.VerticalPosition = 0;
        sticks = ScrollRect.VerticalPosition < AtBottom;
    }

    protected override void OnRemoved()
    {
        Console.Log.OnMessageAdded -= Add;
        Console.Log.OnMessageRemoved -= Remove;
        Console.Log.OnCleared -= ClearItems;
        base.OnRemoved();
    }
}

public sealed class LogMessageRow : ObjectDisplayPanel<LogMessage, LogMessageRow, LogMessageDisplay>
{
    public Label MessageText = null!;

    protected override void UpdateUi() => MessageText.Text = Item.RichMessage;
}
