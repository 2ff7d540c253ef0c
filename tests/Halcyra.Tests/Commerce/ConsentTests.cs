/*
 * Checks that the game goes on after the consent prompt, whether the player answers, the service
 * fails or nothing comes back. The constructor replaces the game's PrivacyManager with one whose
 * object also carries PretendedForm, which keeps the callbacks it is given. The tests call these
 * to play the service's part, let time pass, and count in steps how often the game went on.
 */
using Halcyra.Commerce;

namespace Tests;

/// <summary>The game goes on whatever becomes of the question, and keeps to the answer.</summary>
public class ConsentTests : CoreTest
{
    const PrivacyOption.OptionType Personalization = PrivacyOption.OptionType.Personalization;

    readonly PretendedForm form;
    readonly PrivacyManager manager;

    /// <summary>How often the game went on.</summary>
    int steps;

    public ConsentTests()
    {
        PlayWithAds();
        Mount(("Trial/Consent.xml", "<PersonalizationUmpOption />"), ("Trial/Manager.xml", "<Object> <PrivacyManager PrivacyOptions=\"Trial/Consent\" /> <PretendedForm /> </Object>"));
        HalcyraCore.Instance.RemoveManager(typeof(PrivacyManager)); // That of the game, whose form isn't known here.
        HalcyraCore.Instance.LoadManager(Assets.Find<PrivacyManager>("Trial/Manager")!);
        manager = PrivacyManager.Instance;
        form = manager.Get<PretendedForm>()!;
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void It_knows_what_the_player_said(bool answer)
    {
        // There is a question to answer even before Ask, since the manager asks for news when it
        // is loaded.
        form.OnUpdate!(null);
        Ask();
        Pass(0.1);
        form.OnUpdate!(null);
        Pass(0.1);
        form.IsOnScreen = true;
        // A form on screen suspends the time limit: 30 seconds change nothing, though a silent
        // service is given up within 1.1.
        Pass(30);
        Assert.Equal(0, steps);
        (form.HasConsented, form.IsOnScreen) = (answer, false);
        form.OnForm!(null);
        Pass(0.1);
        Assert.Equal(1, steps);
        // A refusal is a record too, so this holds for both answers.
        Assert.True(manager.HasConsentRecord(Personalization));
        Assert.Equal(answer, manager.HasConsentedTo(Personalization));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_service_that_fails_or_never_answers_holds_nobody_up_and_is_asked_again_at_the_next_visit(bool fails)
    {
        if (fails) form.OnUpdate!("The test wants it");
        Ask();
        Pass(0.1);
        if (fails) form.OnUpdate!("The test wants it");
        Pass(fails ? 0.1 : 1);
        Assert.Equal(1, steps);
        Assert.False(manager.HasConsentRecord(Personalization));
        // Cleared so that only a new request can fill it again.
        form.OnUpdate = null;
        Ask();
        Pass(0.1);
        Assert.NotNull(form.OnUpdate);
    }

    [Fact]
    public void Who_has_answered_in_an_earlier_run_waits_for_nothing()
    {
        form.Status = ConsentFormStatus.Obtained;
        form.OnUpdate!(null);
        Pass(0.1);
        Assert.True(manager.HasConsentRecord(Personalization));
        Ask();
        // No time passes after Ask, so the callback must have come within the call.
        Assert.Equal(1, steps);
    }

    void Ask() => manager.ShowPrompts(Personalization, () => steps++);
}

/// <summary>
/// Keeps the newest callback of each kind and shows nothing by itself: a test sets IsOnScreen and
/// then calls OnForm to end the form.
/// </summary>
public sealed class PretendedForm : Component, IConsentForm
{
    /// <summary>Answers the last question for news, and ends the form.</summary>
    public Action<string?>? OnUpdate, OnForm;

    public ConsentFormStatus Status { get; set; } = ConsentFormStatus.Required;
    public bool IsFormAvailable => true;
    public bool CanRequestAds => true;
    public bool HasConsented { get; set; }
    public bool IsOnScreen { get; set; }

    public void RequestUpdate(ConsentRequest request, Action<string?> onDone) => OnUpdate = onDone;
    public void LoadAndShowIfRequired(Action<string?> onDone) => OnForm = onDone;
    public void Dismiss() => IsOnScreen = false;
}
