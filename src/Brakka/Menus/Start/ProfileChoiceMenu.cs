using Halcyra.Commerce;
using Halcyra.Menus;
using Halcyra.Storage;

namespace Brakka.Menus;

/// <summary>The player has played on two computers apart: asks which of the two garages goes on.</summary>
public sealed class ProfileChoiceMenu : Menu
{
    public ProfileCard LocalCard = null!, CloudCard = null!;

    ProfileQuestion? question;

    public static void Show(ProfileQuestion question) => MenuManager.ActivateMenu<ProfileChoiceMenu>()!.SetQuestion(question);

    protected override void OnCreate()
    {
        base.OnCreate();
        SupportsBackButton = UseBackToClose = false;
        LocalCard.Button.OnClick.Add(_ => Answer(takesCloud: false));
        CloudCard.Button.OnClick.Add(_ => Answer(takesCloud: true));
    }

    /// <summary>Gone without an answer, it comes again.</summary>
    protected override void OnRemoved() => question?.Answer(null);

    void SetQuestion(ProfileQuestion asked)
    {
        question = asked;
        LocalCard.Show(asked.Local);
        CloudCard.Show(asked.Cloud);
    }

    void Answer(bool takesCloud)
    {
        question?.Answer(takesCloud);
        Close();
    }

    public override void ShowSample() => SetQuestion(new(PlayerProfile.Main!, PlayerProfile.Main!));
}
