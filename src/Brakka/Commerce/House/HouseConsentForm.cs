/*
 * Keeps the player's answer about ads in ServiceMemory and has the question put when none is
 * stored. RequestUpdate may first store a preset answer; LoadAndShowIfRequired then either reports
 * at once or raises OnQuestionWanted and holds the callback until Answer or Dismiss ends the
 * question through End. Callbacks run on a thread-pool thread, so they can't count on being on the
 * caller's.
 */
using Halcyra.Commerce;

namespace Brakka.Commerce;

/// <summary>Asks whether ads may look at how one plays, and remembers the answer. It can be told what to answer.</summary>
[InitialisedAtStart]
public sealed class HouseConsentForm : Component, IConsentForm
{
    const string AnswerKey = "consent";

    static readonly string[] answers = ["ask", "yes", "no", "fail", "hang"];
    static readonly ServiceMemory memory = new("consent");

    static readonly StringConVar answer = new("consent_answer", answers[0], "How the question about ads goes: ask, yes, no, fail or hang. Kept for the next start.", ConFlags.Development,
        (_, value) => memory.Set("answer", value), (value, old) => answers.Contains(value) ? value : old);

    Action<string?>? onAnswered;

    /// <summary>For the screen that asks: it calls back with the answer. The question is taken away by <see cref="OnDismissed"/>.</summary>
    public static event Action<HouseConsentForm>? OnQuestionWanted;

    public event Action? OnDismissed;

    /// <summary>
    /// Obtained means that something was answered: a stored "no" counts as much as a "yes".
    /// </summary>
    public ConsentFormStatus Status => memory.Get(AnswerKey) == "" ? ConsentFormStatus.Required : ConsentFormStatus.Obtained;
    public bool IsFormAvailable => true;
    public bool CanRequestAds => true;
    public bool HasConsented => memory.Get(AnswerKey) == "yes";
    public bool IsOnScreen { get; private set; }

    public void RequestUpdate(ConsentRequest request, Action<string?> onDone)
    {
        if (answer.Value is "yes" or "no") memory.Set(AnswerKey, answer.Value);
        Report(() => onDone(answer.Value == "fail" ? "The consent service was told to fail" : null));
    }

    public void LoadAndShowIfRequired(Action<string?> onDone)
    {
        // Where nobody can ask, "no" is stored; the Status read next is then Obtained, so
        // OnQuestionWanted isn't reached without a listener.
        if (Status == ConsentFormStatus.Required && (App.IsHeadless || OnQuestionWanted is null)) memory.Set(AnswerKey, "no");
        if (Status == ConsentFormStatus.Obtained)
        {
            Report(() => onDone(null));
            return;
        }
        (onAnswered, IsOnScreen) = (onDone, true);
        OnQuestionWanted!(this);
    }

    public void Answer(bool hasConsented)
    {
        memory.Set(AnswerKey, hasConsented ? "yes" : "no");
        End(null);
    }

    public void Dismiss()
    {
        if (!IsOnScreen) return;
        OnDismissed.InvokeEach();
        // No answer is stored here, so Status stays Required and a later LoadAndShowIfRequired can
        // ask again.
        End("The question was taken away");
    }

    protected override void OnCreate() => answer.SetValue(memory.Get("answer", answer.Value));

    void End(string? error)
    {
        IsOnScreen = false;
        // The callback is held in a local, since the field is cleared before the other thread may
        // run it; clearing keeps a second End from telling twice.
        if (onAnswered is { } tell) Report(() => tell(error));
        onAnswered = null;
    }

    static void Report(Action report)
    {
        if (answer.Value != "hang") Task.Run(report.SafeInvoke);
    }
}
