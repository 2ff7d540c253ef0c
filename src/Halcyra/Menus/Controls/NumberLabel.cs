using System.Globalization;
using Runtime.Ui;

namespace Halcyra.Menus;

/// <summary>Writes the value of a slider beside it.</summary>
public sealed class NumberLabel : Component
{
    public Slider Slider = null!;
    public Label Label = null!;

    /// <summary>"{0:0} %" of a slider from 0 to 100, or "{0:P0}" of one from 0 to 1.</summary>
    public string Format = "{0:P0}";

    protected override void OnCreate()
    {
        Slider.OnChanged.Add(_ => Show());
        Show();
    }

    void Show() => Label.Text = string.Format(CultureInfo.InvariantCulture, Format, Slider.Value).Replace(" %", "%");
}
