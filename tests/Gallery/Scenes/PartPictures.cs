using System.Numerics;
using Brakka.Garage;
using Runtime.Devices;

namespace Gallery.Scenes;

/// <summary>
/// The pictures of everything that cars can be fitted with, all in the same light: "-- PartPictures --size 192x192" writes
/// them to resources, with nothing behind them. Each is taken on black and on grey, which tells how much shines through.
/// </summary>
sealed class PartPictures : GalleryScene
{
    /// <summary>Frames until a part, a car or a flame is as it should be, and those on which its two pictures are drawn.</summary>
    const int Settled = 12, OnGrey = 13, Frames = 14;

    const float Step = 0.02f;

    /// <summary>So much of a flame is only its shine in the air, which would end at the edge of the picture.</summary>
    const int HaloLight = 60;

    static readonly string folder = Path.Combine(App.FindResources(), "Assets/UI/Parts");

    readonly bool writes = Environment.GetCommandLineArgs() is var words && words.Contains("PartPictures") && words.Contains("192x192") && !words.Contains("--pictures");
    Modification[] shown = [];
    Camera camera = null!;
    SceneObject stage = null!;
    byte[] black = [];
    int frame = -1;

    public override float Seconds => writes ? (All.Length * Frames + 1) * Step : Step * Settled;

    /// <summary>Paints are all the same picture in another colour, and upgrades have signs.</summary>
    static Modification[] All => [.. GarageManager.Instance.Modifications.Where(part => part is not UpgradeModification && (part is not SkinColorModification || part.Id == "PAINT_001"))];

    public override void Build()
    {
        shown = All;
        var sun = SceneObject.Create("Sun").Add<Light>();
        sun.Transform.Angles = new(42, 200, 0);
        SceneObject.Create("Air").Add<Sky>().Haze = 0;
        camera = Camera(new(0, 0, -10), default, 14);
        camera.Clear = Clear.Color;
    }

    public override void Act(float time)
    {
        frame++;
        var (part, step) = (frame / Frames, frame % Frames);
        if (step == 0)
        {
            if (part > 0 && writes) Save(shown[part - 1]);
            if (part < shown.Length) Show(shown[part]);
        }
        if (step == OnGrey) black = GameWindow.ReadPicture();
        camera.Background = step == OnGrey ? Color.Parse("707070") : Color.Black;
    }

    void Show(Modification modification)
    {
        stage.OrNull()?.Destroy();
        stage = SceneObject.Create(modification.Id);
        var angles = new Vector3(0, 0, 0);
        switch (modification)
        {
            case PartModification part:
                Place(part.Part!.Object.GetInChildren<MeshRenderer>()!);
                angles = modification.Category!.Id switch { "EXHAUST" => new(14, 64, 0), "BUMPER_REAR" or "BUMPER_FRONT" => new(16, 222, 0), _ => new(18, 215, 0) };
                break;
            case WheelModification wheels:
                Place(wheels.RightWheelTemplate!.Get<MeshRenderer>()!);
                angles = new(4, -68, 0);
                break;
            case NitroModification flame:
                var effect = SceneObject.Instantiate(flame.NitroEffectTemplate!, stage.Transform);
                effect.Transform.SetPose(new(-0.9f, 0, 0), Maths.Rotation(0, 90, 0));
                effect.Play();
                Look(Box.Around(default, new(1.5f)), default);
                return;
            default:
                ShowCar(modification);
                return;
        }
        Look(BoundsOf(stage), angles);
    }

    void Place(MeshRenderer model)
    {
        var copy = SceneObject.Create("Part", stage.Transform).Add<MeshRenderer>();
        (copy.Mesh, copy.Material) = (model.Mesh, new() { BaseColor = Color.Parse("D8502A") });
    }

    /// <summary>Pictures lie on a side of a car; a paint is all of it.</summary>
    void ShowCar(Modification modification)
    {
        bool isPaint = modification is SkinColorModification;
        var car = SceneObject.Instantiate(CarManager.Instance.GetCar(isPaint ? "CRUMB" : "CRUMB")!, stage.Transform);
        car.AutoSpawn = false;
        car.Rigidbody!.IsKinematic = true;
        car.VehicleVisuals!.SetBodyMaterial(new() { BaseColor = isPaint ? Color.White : Color.Parse("5C93A8") }, useMaterialTexture: false);
        if (!isPaint) modification.ApplyToCar(car, demoMode: false);
        Look(Box.Around(car.Transform.ToWorld(new(0, car.Model!.Bounds.Size.Y / 2, 0)), car.Model.Bounds.Size), isPaint ? new(12, 215, 0) : new(32, 232, 0));
    }

    static Box BoundsOf(SceneObject root)
    {
        var renderers = new List<Renderer>();
        root.GetAll(renderers);
        return renderers[0].Bounds;
    }

    /// <summary>From so far away that nothing leans, and as near as it fits.</summary>
    void Look(Box bounds, Vector3 angles)
    {
        float size = bounds.Size.Length() * 0.96f, distance = size / 2 / MathF.Tan(camera.FieldOfView / 2 * Maths.ToRadians);
        var turn = Maths.Rotation(angles);
        camera.Transform.SetPose(bounds.Center - Vector3.Transform(new(0, 0, distance), turn), turn);
        camera.Far = distance * 2;
    }

    void Save(Modification modification)
    {
        var grey = GameWindow.ReadPicture();
        var pixels = new byte[grey.Length];
        for (int i = 0; i < pixels.Length; i += 4)
        {
            // Light that spreads from the ground changes single colours, a hole changes all of them.
            int change = Math.Min(grey[i] - black[i], Math.Min(grey[i + 1] - black[i + 1], grey[i + 2] - black[i + 2]));
            float clear = modification is NitroModification ? 1 - Math.Max(Math.Max(black[i], Math.Max(black[i + 1], black[i + 2])) - HaloLight, 0) / (255f - HaloLight) : Math.Clamp((float)change / grey[0], 0, 1);
            float solid = 1 - clear;
            for (int c = 0; c < 3; c++) pixels[i + c] = (byte)Math.Clamp(solid > 0.01f ? black[i + c] / solid : 0, 0, 255);
            pixels[i + 3] = (byte)(solid * 255);
        }
        string name = modification is SkinColorModification ? "Paint" : Assets.PathsOf(typeof(Modification)).First(path => Assets.Find<Modification>(path) == modification).Split('/')[^1];
        Directory.CreateDirectory(folder);
        Png.Write(Path.Combine(folder, name + ".png"), Screen.Width, Screen.Height, pixels);
        File.WriteAllText(Path.Combine(folder, name + ".xml"), $"<PictureSprite Texture=\"UI/Parts/{name}\" />");
    }
}
