using System.Globalization;
using Runtime.Ui;

namespace Tests;

public class TextTests : UiTest
{
    Label Write(string text, float width = 1000)
    {
        var label = Make(Canvas, "Text", ("Width", width), ("Height", 100)).Object.Add<Label>();
        (label.Text, label.Size) = (text, 100);
        return label;
    }

    /// <summary>How wide a text is when all its marks are shown.</summary>
    float PlainWidth(string text)
    {
        var label = Write(text);
        label.IsRich = false;
        return label.PreferredWidth;
    }

    [Theory]
    [InlineData("<color=red>R</color>ust", "Rust")]
    [InlineData("<color=Accent><i>R</i>u</color>st", "Rust")]
    [InlineData("<color=#00ff0080><size=100>R</size></color>ust", "Rust")]
    [InlineData("a < b > c", "a < b > c")]
    [InlineData("<color=nocolour>R</color>", "<color=nocolour>R</color>")]
    [InlineData("<blink>R</blink>", "<blink>R</blink>")]
    [InlineData("<size=-5>R</size>", "<size=-5>R</size>")]
    [InlineData("<i>R", "<i>R")]
    [InlineData("<i>R<b>u</i>", "R<b>u")]
    public void Only_marks_that_mean_something_vanish(string text, string seen) => Assert.Equal(PlainWidth(seen), Write(text).PreferredWidth, 0.01f);

    [Fact]
    public void Marks_may_be_nested()
    {
        float small = PlainWidth("M") / 2;
        Assert.Equal(small * 5, Write("M<size=50><i>M</i></size><size=50>M<size=25></size></size>M<size=100></size>").PreferredWidth - small, 0.01f);
    }

    [Fact]
    public void Names_of_others_can_not_bring_marks_along()
    {
        string name = "<size=900>Rita</size>";
        Assert.Equal(PlainWidth(name), Write("<i>" + RichText.Neutralise(name) + "</i>").PreferredWidth, 0.01f);
    }

    [Fact]
    public void Lines_break_at_blanks_and_inside_words_only_if_they_must()
    {
        var label = Write("one two one two", PlainWidth("one two") + 1);
        label.Wraps = true;
        float height = PlainHeight();
        Assert.Equal(2 * height, label.PreferredHeight);
        label.Text = "one two\none\ntwo";
        Assert.Equal(3 * height, label.PreferredHeight);
        label.Text = "one twoonetwo";
        Assert.Equal(3 * height, label.PreferredHeight);
        label.LineSpacing = 2;
        Assert.Equal(6 * height, label.PreferredHeight);
    }

    float PlainHeight() => Write("x").PreferredHeight;

    [Theory]
    [InlineData("Fonts/Display")]
    [InlineData("Fonts/Caption")]
    public void Every_way_to_write_a_number_can_be_shown(string font)
    {
        var label = Write("\uE000");
        label.Font = Assets.Find<Font>(font)!;
        float box = label.PreferredWidth;
        var numbers = CultureInfo.GetCultures(CultureTypes.AllCultures).Select(culture => culture.NumberFormat)
            .SelectMany(format => format.NumberGroupSeparator + format.NumberDecimalSeparator + format.NegativeSign);
        Assert.DoesNotContain(numbers.Concat("∞°×%$€£…ßŻžΩж").Distinct(), letter =>
        {
            label.Text = $"{letter}";
            return label.PreferredWidth == box;
        });
    }
}
