namespace Runtime.Ui;

/// <summary>Teaches asset files the values and kinds that only the UI has.</summary>
[InitialisedAtStart]
static class UiKinds
{
    static UiKinds()
    {
        TextValues.Add<Color>(text => Palette.TryRead(text, out var color) ? color : throw new FormatException(), () => Palette.ColorNames);
        TextValues.Add<TextSize>(text => Palette.ReadSize(text));
        TextValues.Add(Sides.Parse);
        TextValues.Add(Corners.Parse);
        Assets.AddKind(".ttf", source => new Font(source.ReadBytes(), isOwn: true));
        Assets.AddKind(".svg", source => new IconSprite(source.ReadText()));
    }
}
