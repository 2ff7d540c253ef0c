/*
 * Shows particles, skid trails and a glowing line together on a parking lot. Build places three
 * cars: the truck gets its smoke there, while the other two carry a component each. Drift moves
 * its car round a circle and takes smoke, nitro and trails along; Wreck waits and then sets off an
 * explosion.
 */
namespace Gallery.Scenes;

/// <summary>Particles, trails and lines: a drift with nitro, a smoking engine, a wreck going up.</summary>
sealed class Effects : GalleryScene
{
    public override float Seconds => 1.9f;

    public override void Build()
    {
        Model("Arenas/ParkingLot", default);
        var drifter = Car("Strut", "Street", new(4, 0, -28), new(0, -50, 0), "E2461A", 20);
        drifter.Add<Drift>();
        var tired = Car("Plank", "Truck", new(-6.5f, 0, -16), new(0, 150, 0), "1F8F86", 0);
        Show("car_smoke", tired, new(0, 1.2f, 1.7f), new(-90, 0, 0)).Play();
        Car("Strut", "Street", new(6, 0, -9), new(0, 60, 8), "2B2B2E", 0).Add<Wreck>();
        Camera(new(-3, 2.6f, -35), new(-0.4f, 1.1f, -18), 44);

        // The point count comes first, as the points are then filled in by the indexes 0 to 2.
        var beam = SceneObject.Create("Beam").Add<LineRenderer>();
        (beam.PointCount, beam.Width, beam.Glow) = (3, 0.08f, 6);
        beam.ColorGradient = Gradient.Parse("0:52DBF2 1:52DBF220");
        (beam[0], beam[1], beam[2]) = (new(-12, 0.6f, -20), new(-1, 0.6f, -12), new(-12, 0.6f, -2));
    }

    /// <summary>Slides sideways round a bend.</summary>
    sealed class Drift : Component
    {
        float angle;

        protected override void OnStart()
        {
            foreach (float side in new[] { -0.85f, 0.85f })
            {
                Show("TyreSmoke", Object, new(side, 0.1f, -1.3f), new(-90, 0, 0)).Play();
                Show("Nitro", Object, new(side * 0.5f, 0.35f, -2.3f), new(0, 180, 0)).Play();
                var trail = SceneObject.Instantiate(Assets.Find<TrailRenderer>("FX/SkidTrail")!, Transform);
                trail.Transform.LocalPosition = new(side, 0.02f, -1.3f);
            }
        }

        protected override void Tick()
        {
            // At 1.1 radians a second, 1.9 seconds cover about 2.1 radians, or 120 degrees, of a
            // circle with radius 7.5 round (-3, -27). The yaw turns along with the angle, and the
            // constant 35 degrees keep the car askew to its path.
            angle += Clock.Delta * 1.1f;
            var (sin, cos) = MathF.SinCos(angle);
            Transform.SetPose(new(-3 + 7.5f * cos, 0, -27 + 7.5f * sin), Maths.Rotation(0, -angle * Maths.ToDegrees + 35, 0));
        }
    }

    sealed class Wreck : Component
    {
        protected override void OnStart() => StartRoutine(Explode());

        IEnumerator<Wait> Explode()
        {
            // Tied to the scene's 1.9 seconds: the explosion is then about 0.4 seconds old.
            yield return Wait.Seconds(1.5f);
            Show("Explosion", Object, new(0, 0.8f, 0), default);
        }
    }
}
