/*
 * Hands drags of the upper edge to whoever listens to OnDragged; Window subscribes to that and to
 * CloseButton in its OnCreate, and moves or closes itself.
 */
using Runtime.Ui;

namespace Halcyra.Menus;

/// <summary>The upper edge of a window, by which it is dragged.</summary>
[FindsParts]
public sealed class WindowBar : Component, IDrag
{
    public Image? IconImage;
    public Label TitleText = null!;
    public Button CloseButton = null!;

    public event Action<PointerEvent>? OnDragged;

    public string Title { get => TitleText.Text; set => TitleText.Text = value; }

    public void SetIconEnabled(bool isEnabled)
    {
        if (IconImage.Exists()) IconImage.Object.IsActive = isEnabled;
    }

    public void OnDrag(PointerEvent? pointer)
    {
        // A drag without a pointer is dropped, so Window.Move can read its Delta unchecked.
        if (pointer is not null) OnDragged.InvokeEach(pointer);
    }
}
