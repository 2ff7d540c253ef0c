/*
 * Lets the player enter an account code and sends it to AccountClient. Keyboard, letter buttons
 * and DeleteButton all work on the text of CodeInputField, and UpdateContinueButton decides from
 * it whether the code can be sent. Continue sends it and locks the button; a refusal comes back
 * through OnRefused to ShowProblem, which unlocks it again.
 */
using Halcyra.Commerce;
using Halcyra.Menus;
using Runtime.Ui;

namespace Brakka.Menus;

/// <summary>Takes the code of an account, from the keyboard, or letter by letter from gamepad and touch.</summary>
public sealed class AccountCodeMenu : Menu
{
    public HcInputField CodeInputField = null!;
    public Label ProblemText = null!;
    public HcButton ContinueButton = null!, DeleteButton = null!;

    /// <summary>Every letter is a copy of it.</summary>
    public HcButton LetterButton = null!;

    protected override void OnCreate()
    {
        base.OnCreate();
        CodeInputField.OnChanged.Add(_ => UpdateContinueButton());
        CodeInputField.OnSubmitted.Add(_ => Continue());
        foreach (char letter in BaseEncoding.Base26) AddLetter(letter);
        DeleteButton.Transform.SetParent(LetterButton.Transform.Parent!);
        // Switched off only after the letters have been copied from it, as it serves merely as
        // their template.
        LetterButton.Object.IsActive = false;
        // Math.Min keeps the range valid: "AB" becomes "A", and an empty text stays empty.
        DeleteButton.OnClick.Add(_ => CodeInputField.Text = CodeInputField.Text[..^Math.Min(1, CodeInputField.Text.Length)]);
        ContinueButton.OnClick.Add(_ => Continue());
        AccountClient.Instance.OnRefused += ShowProblem;
        UpdateContinueButton();
    }

    protected override void OnStackedInternal()
    {
        base.OnStackedInternal();
        CodeInputField.Focus();
    }

    /// <summary>
    /// AccountClient would otherwise go on calling a menu that is gone.
    /// </summary>
    protected override void OnRemoved() => AccountClient.Instance.OnRefused -= ShowProblem;

    void AddLetter(char letter)
    {
        var button = SceneObject.Instantiate(LetterButton, LetterButton.Transform.Parent!);
        button.Text!.Text = letter.ToString();
        button.OnClick.Add(_ => CodeInputField.Text += letter);
    }

    void UpdateContinueButton()
    {
        ProblemText.Text = "";
        // Only ASCII letters count, so "AB-C" has three; the text is still sent as it was typed.
        ContinueButton.Interactable = CodeInputField.Text.Count(char.IsAsciiLetter) == AccountClient.CodeLength;
    }

    void Continue()
    {
        // Submitting from the input field gets here without the button, so the check is repeated.
        // Locking the button then stops the same code from being sent twice in a row.
        if (!ContinueButton.Interactable) return;
        ContinueButton.Interactable = false;
        AccountClient.Instance.UseCode(CodeInputField.Text);
    }

    void ShowProblem(string reason)
    {
        // This empties ProblemText, so it has to run before the reason is written.
        UpdateContinueButton();
        ProblemText.Text = reason;
    }
}
