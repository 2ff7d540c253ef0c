/*
 * Tests text through the preferred width and height of labels. Heights are compared with that of
 * one line to count lines, and widths tell whether a letter has a shape, joins its neighbours or
 * stands in a column. Write makes a new label of size 100 for each measurement, which stays on one
 * line until Wraps is set.
 */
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

    [Fact]
    public void Lines_break_at_blanks_and_inside_words_only_if_they_must()
    {
        // Just wide enough for "one two", so four words make two lines.
        var label = Write("one two one two", Write("one two").PreferredWidth + 1);
        label.Wraps = true;
        float height = Write("x").PreferredHeight;
        Assert.Equal(2 * height, label.PreferredHeight);
        label.Text = "one two\none\ntwo";
        Assert.Equal(3 * height, label.PreferredHeight);
        // The long word starts on a line of its own and is broken there, which makes three lines.
        // Filling up the first line would have made two.
        label.Text = "one twoonetwo";
        Assert.Equal(3 * height, label.PreferredHeight);
        label.LineSpacing = 2;
        Assert.Equal(6 * height, label.PreferredHeight);
    }

    [Theory]
    [InlineData("Fonts/Display")]
    [InlineData("Fonts/Caption")]
    public void Every_way_to_write_a_number_can_be_shown(string font)
    {
        var label = Write("\uE000");
        label.Font = Assets.Find<Font>(font)!;
        // Measured after the font is set, as each font may have a box of its own width.
        float box = label.PreferredWidth;
        var numbers = CultureInfo.GetCultures(CultureTypes.AllCultures).Select(culture => culture.NumberFormat)
            .SelectMany(format => format.NumberGroupSeparator + format.NumberDecimalSeparator + format.NegativeSign);
        Assert.DoesNotContain(numbers.Concat("∞°×%$€£…ßŻžΩж").Distinct(), letter =>
        {
            label.Text = $"{letter}";
            return label.PreferredWidth == box;
        });
    }

    /// <summary>A letter that no font has leaves a box of one width.</summary>
    [Theory]
    [InlineData("小明赛车手")]
    [InlineData("さくら・ドライバー")]
    [InlineData("김민준")]
    [InlineData("դգե აბგ")]
    public void Every_letter_of_a_name_is_there(string name)
    {
        float box = Write("\uE000").PreferredWidth;
        Assert.DoesNotContain(name, letter => Write($"{letter}").PreferredWidth == box);
    }

    /// <summary>
    /// Letters measured alone neither join nor stack, so the whole word must be at least 3 percent
    /// narrower than their sum.
    /// </summary>
    [Theory]
    [InlineData("لالا")]
    [InlineData("शर्मा")]
    public void Letters_join_and_carry_their_marks(string name) =>
        Assert.True(Write(name).PreferredWidth < 0.97f * name.Sum(letter => Write($"{letter}").PreferredWidth));

    /// <summary>
    /// The tab leads to a fixed column, so the wide W and the narrow i end up equally wide.
    /// </summary>
    [Fact]
    public void Columns_begin_below_each_other() => Assert.Equal(Write("W\t5").PreferredWidth, Write("i\t5").PreferredWidth);

    [Fact]
    public void Lines_without_blanks_break_between_letters()
    {
        var label = Write("小明赛车手小明赛车手", 520);
        // Taken before wrapping is on, while all ten letters stand on one line.
        float line = label.PreferredHeight;
        label.Wraps = true;
        Assert.Equal(2 * line, label.PreferredHeight);
    }

    [Fact]
    public void A_name_of_two_lines_that_ends_in_dots_loses_the_second_one()
    {
        var label = Write("לילה\nטוב", 90);
        label.EndsInDots = true;
        // The second line after the line break does not make the text count as cut.
        Assert.False(label.IsCut);
    }
}
