/*
 * Shows an account code in one of two ways, settled when the menu is made: while AccountClient is
 * asking, it offers a new code and signs in with it; otherwise it shows the known one and Continue
 * just closes.
 */
using Halcyra.Commerce;
using Halcyra.Menus;
using Runtime.Devices;
using Runtime.Ui;

namespace Brakka.Menus;

/// <summary>Shows the code of a new account, which is all that there is to it. Later it shows the code that this machine knows.</summary>
public sealed class NewAccountMenu : Menu
{
    public Label CodeText = null!, ProblemText = null!;
    public HcButton CopyButton = null!, ContinueButton = null!;

    readonly string? knownCode = AccountClient.Instance.IsAsking ? null : AccountClient.KnownCode;

    protected override void OnCreate()
    {
        base.OnCreate();
        if (knownCode is not null) Title = "Brakka account";
        string code = knownCode ?? AccountClient.Instance.GetNewCode();
        // Groups of five, the last taking the rest: ABCDEFGHIJKLMNO reads ABCDE FGHIJ KLMNO. Fewer
        // than ten characters would throw. Copying uses the code without spaces.
        CodeText.Text = $"{code[..5]} {code[5..10]} {code[10..]}";
        CopyButton.OnClick.Add(_ =>
        {
            Clipboard.Text = code;
            CopyButton.Text!.Text = "Copied";
        });
        ContinueButton.OnClick.Add(_ => Continue());
        AccountClient.Instance.OnRefused += ShowProblem;
    }

    protected override void OnRemoved() => AccountClient.Instance.OnRefused -= ShowProblem;

    void Continue()
    {
        if (knownCode is not null)
        {
            Close();
            return;
        }
        // Stops a second click while the request runs; only a refusal, through ShowProblem,
        // enables it again.
        ContinueButton.Interactable = false;
        AccountClient.Instance.UseNewCode();
    }

    void ShowProblem(string reason) => (ProblemText.Text, ContinueButton.Interactable) = (reason, true);
}
