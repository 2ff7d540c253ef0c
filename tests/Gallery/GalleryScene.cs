using System.Numerics;

namespace Gallery;

/// <summary>
/// Something to look at. Each class that derives from this one is a scene of the gallery, with a picture of its name:
/// to add a scene, add a file.
/// </summary>
abstract class GalleryScene
{
    /// <summary>How long it runs before its picture is taken.</summary>
    public virtual float Seconds => 0.1f;

    public abstract void Build();

    protected static Camera Camera(Vector3 from, Vector3 to, float fieldOfView = 53)
    {
        var camera = SceneObject.Create("Camera").Add<Camera>();
        camera.Object.Tag = "MainCamera";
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
}
