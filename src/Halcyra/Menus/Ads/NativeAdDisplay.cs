using Halcyra.Commerce;
using Runtime.Drawing;
using Runtime.Ui;

namespace Halcyra.Menus;

/// <summary>Shows one part of a native ad, and tells when it is clicked.</summary>
public abstract class NativeAdComponent : Component
{
    public Button? Button;
    public string PartId = "";

    public event Action<NativeAdComponent>? OnClicked;

    /// <summary>False if the ad has no such part: then what was there before stays.</summary>
    public abstract bool Load(NativeAd nativeAd);

    protected override void OnCreate() => Button.OrNull()?.OnClick.Add(_ => OnClicked.InvokeEach(this));
}

[Needs(typeof(RawImage)), Needs(typeof(KeepAspect))]
public sealed class NativeAdImage : NativeAdComponent
{
    public override bool Load(NativeAd nativeAd)
    {
        if (nativeAd.GetImage(PartId).OrNull() is not { } texture) return false;
        SetTexture(texture);
        return true;
    }

    public void SetTexture(Texture? texture)
    {
        Get<RawImage>()!.Texture = texture;
        if (texture.Exists()) Get<KeepAspect>()!.Ratio = (float)texture.Width / texture.Height;
    }
}

[Needs(typeof(Label))]
public sealed class NativeAdText : NativeAdComponent
{
    public override bool Load(NativeAd nativeAd)
    {
        string text = nativeAd.GetText(PartId);
        if (text != "") Get<Label>()!.Text = text;
        return text != "";
    }
}

/// <summary>Lays out a native ad in the game's own way.</summary>
public sealed class NativeAdDisplay : Component
{
    public NativeAdImage[] Images = [];
    public NativeAdText[] Texts = [];

    public NativeAd? Ad
    {
        get;
        set
        {
            field = value;
            if (value is null) return;
            foreach (var part in Parts) part.Load(value);
            value.RecordImpression();
        }
    }

    IEnumerable<NativeAdComponent> Parts => [.. Images, .. Texts];

    protected override void OnCreate()
    {
        foreach (var part in Parts) part.OnClicked += clicked => Ad?.ProcessClick(clicked.PartId);
    }
}
