/*
 * Tests marks in rich text by width: a rich label must be as wide as a plain one that shows the
 * letters expected to be seen. A mark that counts takes no room, while one that does not is shown
 * as written. Colours themselves are not checked this way.
 */
using Runtime.Ui;

namespace Tests;

public class RichTextTests : UiTest
{
    float WidthOf(string text, bool isRich, float size = 30)
    {
        var label = Make(Canvas).Object.Add<Label>();
        (label.Text, label.IsRich, label.Size) = (text, isRich, size);
        return label.PreferredWidth;
    }

    /// <summary>
    /// A mark counts if its name and value are valid and it is closed in proper nesting. In the
    /// sixth case &lt;i&gt; counts, but the &lt;b&gt; inside it is never closed and stays visible.
    /// </summary>
    [Theory]
    [InlineData("<color=FF0000>Bolt</color>", "Bolt")]
    [InlineData("<color=lime>Bolt</color>", "Bolt")]
    [InlineData("<color=Accent><i>Bo</i>l</color>t", "Bolt")]
    [InlineData("<color=FF0000><color=#00ff00ff>Bo</color>lt</color>", "Bolt")]
    [InlineData("<color=FF0000>Bolt", "<color=FF0000>Bolt")]
    [InlineData("<i>Bo<b>lt</i>", "Bo<b>lt")]
    [InlineData("<blink>Bolt</blink>", "<blink>Bolt</blink>")]
    [InlineData("<color=nocolour>Bolt</color>", "<color=nocolour>Bolt</color>")]
    [InlineData("<size=-5>Bolt</size>", "<size=-5>Bolt</size>")]
    [InlineData("a < b > c", "a < b > c")]
    public void Only_marks_that_count_are_unseen(string text, string seen) =>
        Assert.Equal(WidthOf(seen, isRich: false), WidthOf(text, isRich: true), 0.01f);

    [Fact]
    public void Sizes_may_be_nested()
    {
        float unit = WidthOf("M", isRich: false, size: 10);
        // In units of size 10 the letters take 2 + 2 + 1 + 2 + 2 = 9, so each closing mark must
        // return to the size around it.
        Assert.Equal(unit * 9, WidthOf("M<size=20>M<size=10>M</size>M</size>M", isRich: true, size: 20), 0.01f);
    }

    /// <summary>
    /// The label's size is 90, so a name that closed the outer mark or opened its own would not
    /// measure as plain text of size 30.
    /// </summary>
    [Theory]
    [InlineData("<size=400>Bolt</size>")]
    [InlineData("<<size=400>>Bolt<</size>>")]
    [InlineData("</size><size=400>")]
    public void A_name_from_outside_is_shown_as_it_stands(string name) =>
        Assert.Equal(WidthOf(name, isRich: false), WidthOf($"<size=30>{RichText.Neutralise(name)}</size>", isRich: true, size: 90), 0.01f);
}
