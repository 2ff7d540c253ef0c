using Runtime.Ui;

namespace Halcyra.Core;

/// <summary>Gives the label on its object a text of the language in use.</summary>
public sealed class TextLocalizer : Component
{
    public string TextId = "";

    protected override void OnStart() => UpdateText();

    /// <summary>To be called again when the language has changed.</summary>
    public void UpdateText()
    {
        if (Get<Label>().OrNull() is { } label) label.Text = LocalizationManager.GetString(TextId);
    }
}
