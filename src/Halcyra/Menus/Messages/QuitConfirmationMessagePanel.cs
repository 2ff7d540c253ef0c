namespace Halcyra.Menus;

/// <summary>Asks before the program ends. What is to be saved is saved then.</summary>
public sealed class QuitConfirmationMessagePanel : MessageBoxPanel
{
    public HcButton QuitButton = null!, CancelButton = null!;
    public string TitleText = "Are you sure?";

    protected override void OnCreate()
    {
        QuitButton.OnClick.Add(_ => Quit());
        CancelButton.OnClick.Add(_ => Close());
    }

    protected override void OnMessageBoxSet()
    {
        MessageBox!.Title = TitleText;
        MessageBox.SetOptions(MessageBox.MessageBoxOptions.None);
    }

    void Quit()
    {
        Close();
        HalcyraCore.Quit();
    }
}
