using Runtime.Ui;

namespace Halcyra.Menus;

/// <summary>What a message box shows instead of a text.</summary>
[FindsParts]
public abstract class MessageBoxPanel : Component
{
    public Rect RectTransform => Get<Rect>()!;

    /// <summary>The box that holds it.</summary>
    public MessageBox? MessageBox
    {
        get;
        set
        {
            field = value;
            if (!value.Exists()) return;
            value.OnClosed += _ => OnClosed();
            OnMessageBoxSet();
        }
    }

    public void Close() => MessageBox.OrNull()?.Close();

    /// <summary>Here it changes title and answers of the box.</summary>
    protected virtual void OnMessageBoxSet() { }
    protected virtual void OnClosed() { }
}
