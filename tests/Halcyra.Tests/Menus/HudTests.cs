/*
 * Checks how parts of the match display come and go, how they are scaled and hidden, and how chat
 * text is coloured and shown. The constructor mounts a layout for a test part, starts the game and
 * records the parts' activation and deactivation. The tests work through HudManager, the console
 * or the chat part and compare what is left on the display.
 */
using Halcyra.Menus;

namespace Tests.Menus;

public class TestHudPart : HudPart;

/// <summary>
/// The mounted layout holds this derived type, so asking for TestHudPart brings an OtherHudPart, as
/// the recorded names show.
/// </summary>
public sealed class OtherHudPart : TestHudPart;

public class HudTests : CoreTest
{
    readonly List<string> steps = [];

    public HudTests()
    {
        Mount(("Assets/UI/Hud/OtherHudPart.xml", "<Object> <Rect /> <OtherHudPart ScalableComponents='#Dial' /> <Object name='Dial'> <Rect /> </Object> </Object>"));
        HalcyraCore.KickStart();
        HudManager.Instance.OnHudActivated += part => steps.Add($"{part.Name} came");
        HudManager.Instance.OnHudDeactivated += part => steps.Add($"{part.Name} went");
    }

    [Fact]
    public void A_part_comes_once_and_is_gone_with_its_object_or_its_scene()
    {
        var part = HudManager.Instance.ActivateHudPart<TestHudPart>()!;
        // Asking for the derived type gives the part that is already there and raises no second
        // event.
        Assert.Equal(part, HudManager.Instance.ActivateHudPart<OtherHudPart>());
        part.Object.Destroy();
        Pass(0.02);
        var next = HudManager.Instance.ActivateHudPart<TestHudPart>()!;
        // Loading a scene takes the part away just as destroying its object did, and it can be
        // activated again afterwards.
        Scenes.Load("Transition");
        Pass(0.04);
        Assert.False(next.Exists());
        Assert.True(HudManager.Instance.ActivateHudPart<TestHudPart>().Exists());
        Assert.Equal("OtherHudPart came, OtherHudPart went, OtherHudPart came, OtherHudPart went, OtherHudPart came", string.Join(", ", steps));
        Assert.Empty(Complaints);
    }

    [Fact]
    public void The_player_makes_the_display_larger_and_two_switches_hide_it()
    {
        var part = HudManager.Instance.ActivateHudPart<TestHudPart>()!;
        // The scale is limited to 2.
        HudManager.Instance.HudScale = 5;
        Assert.Equal(2, part.ScalableComponents[0].Transform.LocalScale.X);
        Console.Submit("hud_enabled 0");
        // The property is switched off and on while the console variable is still 0: the display
        // appears again when both allow it.
        HudManager.Instance.IsHudEnabled = false;
        HudManager.Instance.IsHudEnabled = true;
        Assert.False(part.Object.IsActiveInTree);
        Console.Submit("hud_enabled 1");
        Assert.True(part.Object.IsActiveInTree);
    }

    /// <summary>
    /// "^name^" colours the text up to the next mark, and "^^" ends the colour. A name with no text
    /// behind it, or one that isn't a plain word, stays as typed, so that no other tag gets into
    /// the rich text.
    /// </summary>
    [Theory]
    [InlineData("x^red^a^blue^b", "x<color=red>a</color><color=blue>b</color>")]
    [InlineData("^red^ab^^cd", "<color=red>ab</color>cd")]
    [InlineData("ab^red", "ab^red")]
    [InlineData("^_^ so what", "^_^ so what")]
    [InlineData("^red><size=900^boo", "^red><size=900^boo")]
    public void Carets_colour_a_text_and_can_do_nothing_else(string text, string rich) => Assert.Equal(rich, TextTools.ToRichText(text));

    [Fact]
    public void The_chat_shows_what_others_write_as_text_and_keeps_its_last_lines()
    {
        var chat = HudManager.Instance.ActivateHudPart<SocialHudPart>()!;
        for (int i = 0; i < 60; i++) chat.AddChatMessage("Rita", $"{i}");
        // The name carries a character that reverses the writing direction, and the message a tag
        // and a line break that would imitate a line of Rita's.
        chat.AddChatMessage("\u202EEve", "<size=900>\n[Rita]: I quit");
        string[] lines = chat.TextChat.Text.Split('\n', StringSplitOptions.RemoveEmptyEntries);
        // 61 messages were written and the last 50 lines are kept, so the message's line break
        // must not have added one.
        Assert.Equal(50, lines.Length);
        // The word joiner behind "<" keeps the text from being read as a tag.
        Assert.Equal("[Eve]: <\u2060size=900> [Rita]: I quit", lines[^1]);
    }
}
