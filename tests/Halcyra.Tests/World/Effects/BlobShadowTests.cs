/*
 * Lets a blob shadow fall from a plane onto tilted ground and checks its height, tilt, heading and
 * size. A crate with a rigid body hangs in between and must not catch it. The pose is worked out
 * by calling UpdatePose by hand after the settings are made, first above the ground and then
 * beside it.
 */
using System.Numerics;
using Halcyra.World;
using Runtime.Physics;

namespace Tests.World;

public class BlobShadowTests : RuntimeTest
{
    [Fact]
    public void A_blob_lies_on_the_ground_grows_with_the_height_and_goes_where_there_is_none()
    {
        var ground = SceneObject.Create("Ground").Add<BoxCollider>();
        ground.Size = new(20, 1, 20);
        // A slope of 10 degrees shows whether the blob takes its tilt from the surface; level
        // ground would hide a mistake.
        ground.Transform.SetPose(new(0, -0.5f, 0), Maths.Rotation(0, 0, 10));
        var below = SceneObject.Create("Crate");
        below.Transform.Position = new(0, 1.5f, 0);
        below.Add<BoxCollider>();
        below.Add<RigidBody>().UsesGravity = false;

        var plane = SceneObject.Create("Plane");
        plane.Transform.SetPose(new(0, 10, 0), Maths.Rotation(0, 90, 0));
        var shadow = plane.Add<BlobShadow>();
        shadow.BlobRoot = SceneObject.Create("Blob").Transform;
        Assert.Contains("Can't use sunlight direction", Assert.Single(Complaints)); // There is no sun: straight down then.
        shadow.RaycastSettings.LayerMask = LayerMask.All;
        shadow.PoseSettings.DefaultScale = new(2, 1, 4);
        Pass(0.1);
        shadow.UpdatePose(); // By itself it does so only where there is a picture.

        var blob = shadow.BlobRoot;
        Assert.Equal(0, blob.Position.Y, 0.02f); // Not on the crate.
        Assert.Equal(0, Maths.Angle(ground.Transform.Up, blob.Up), 0.1f);
        Assert.Equal(0, Maths.Angle(Maths.ProjectOnPlane(plane.Transform.Forward, ground.Transform.Up), blob.Forward), 0.1f);
        // From 10 m up the scale is 1.5 times the default: (2, 1, 4) becomes (3, 1.5, 6).
        Assert.Equal(new Vector3(3, 1.5f, 6).Length(), blob.LocalScale.Length(), 0.02f);
        // The ground reaches only about 10 m to each side, so at 50 there is nothing below and the
        // blob is switched off.
        plane.Transform.Position = new(50, 10, 0);
        shadow.UpdatePose();
        Assert.False(blob.Object.IsActive);
    }
}
