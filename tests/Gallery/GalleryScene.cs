using System.Numerics;

namespace Gallery;

/// <summary>
/// Something to look at. Each class that derives from this one is a scene of the gallery, with a picture of its name:
/// to add a scene, add a file.
/// </summary>
abstract class GalleryScene
{
    public virtual string Name => GetType().Name;

    /// <summary>How long it runs before its picture is taken.</summary>
    public virtual float Seconds => 0.1f;

    public abstract void Build();

    /// <summary>Some show several things one after another, each with a picture of its own.</summary>
    public virtual int Pictures => 1;
    public virtual void Turn(int picture) { }

    /// <summary>The one that is enough to see whether all is well.</summary>
    public virtual int Sample => 0;

    /// <summary>Before each frame: here a scene can press keys and move pointers.</summary>
    public virtual void Act(float time) { }

    protected static Camera Camera(Vector3 from, Vector3 to, float fieldOfView = 53)
    {
        var camera = SceneObject.Create("Camera").Add<Camera>();
        camera.Object.Tag = "MainCamera";
        camera.Transform.Position = from;
        camera.Transform.LookAt(to);
        camera.FieldOfView = fieldOfView;
        return camera;
    }

    /// <summary>An arena as it is in the game, seen by its own camera from another place.</summary>
    protected static Camera Arena(string level, Vector3 from, Vector3 to, float fieldOfView)
    {
        var camera = SceneObject.Instantiate(Assets.Find<SceneObject>("Levels/" + level)!).GetInChildren<Camera>()!;
        camera.Transform.Position = from;
        camera.Transform.LookAt(to);
        camera.FieldOfView = fieldOfView;
        return camera;
    }

    protected static SceneObject Model(string path, Vector3 position, float heading = 0)
    {
        var shown = SceneObject.Create(path[(path.LastIndexOf('/') + 1)..]);
        shown.Transform.SetPose(position, Maths.Rotation(0, heading, 0));
        shown.Add<ModelRenderer>().Model = Assets.Find<Model>("Models/" + path);
        return shown;
    }

    protected static SceneObject Car(string body, string wheel, Vector3 position, Vector3 angles, string paint, float steer)
    {
        var car = Model("Cars/" + body, position);
        car.Transform.Angles = angles;
        var surroundings = Runtime.Scenes.Active.Roots.Select(root => root.GetInChildren<ReflectionProbe>()).FirstOrDefault(probe => probe.Exists());
        var material = new Material { BaseColor = Color.Parse(paint), ReflectionMap = { Texture = surroundings.OrNull()?.Texture } };
        car.Get<ModelRenderer>()!.Material = material;
        foreach (var anchor in Assets.Find<Model>("Models/Cars/" + body)!.Parts)
        {
            if (!anchor.Name.StartsWith("Wheel")) continue;
            var shown = Model("Wheels/" + wheel, default);
            Matrix4x4.Decompose(anchor.Place, out _, out var rotation, out var place);
            shown.Transform.SetParent(car.Transform);
            shown.Transform.LocalPosition = place;
            shown.Transform.LocalScale = new(2 * anchor.Number("radius"));
            shown.Transform.LocalRotation = anchor.Name.Contains("Front") ? rotation * Maths.Rotation(0, steer, 0) : rotation;
        }
        if (position.Y > 0) return car;
        var shade = SceneObject.Create("Shade", car.Transform).Add<MeshRenderer>();
        shade.Mesh = Assets.Find<Mesh>($"Models/Cars/{body}#ContactShade");
        shade.Material = new() { Blend = Blend.Shade };
        shade.CastsShadow = false;
        shade.Transform.SetPose(position + new Vector3(0, 0.02f, 0), Maths.Rotation(0, angles.Y, 0));
        return car;
    }

    protected static ParticleEffect Show(string effect, SceneObject parent, Vector3 place, Vector3 angles)
    {
        var shown = SceneObject.Instantiate(Assets.Find<ParticleEffect>("FX/" + effect)!, parent.Transform);
        (shown.Transform.LocalPosition, shown.Transform.LocalAngles) = (place, angles);
        return shown;
    }
}
