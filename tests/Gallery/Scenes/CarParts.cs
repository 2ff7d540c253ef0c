/*
 * Lays out the part models found under Models/Parts, one row for each folder, each row higher and
 * further back than the last so that none hides another.
 */
namespace Gallery.Scenes;

/// <summary>Every part that a car can be fitted with, a row for each kind.</summary>
sealed class CarParts : GalleryScene
{
    public override void Build()
    {
        var sun = SceneObject.Create("Sun").Add<Light>();
        sun.Transform.Angles = new(42, 150, 0);
        float row = 0;
        foreach (var kind in Assets.PathsOf(typeof(Model), "Models/Parts").GroupBy(path => path.Split('/')[^2]))
        {
            // Centres the row: three parts stand at -1.3, 0 and 1.3.
            float place = -(kind.Count() - 1) * 0.65f;
            foreach (string path in kind)
            {
                // Cuts off everything up to and including "Models/", which is 7 characters long.
                var shown = Model(path[(path.IndexOf("Models/") + 7)..], new(place, row * 0.72f, row), 160);
                shown.Get<ModelRenderer>()!.Material = new() { BaseColor = Color.Parse("D8502A") };
                place += 1.3f;
            }
            row++;
        }
        Camera(new(0, 5.2f, -8.2f), new(0, 2.2f, 3), 48);
    }
}
