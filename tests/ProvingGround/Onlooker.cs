using System.Numerics;
using Halcyra.World;
using Runtime.Physics;

namespace ProvingGround;

/// <summary>Goes along with a car, shows one side of it, and notes its first crash.</summary>
sealed class Onlooker : Component
{
    const float Distance = 5.5f, Height = 2.2f, Turn = 10;

    Car car = null!;
    float side;

    /// <summary>Seconds since the car hit something; below 0 before that.</summary>
    public double SinceCrash { get; private set; } = double.NegativeInfinity;

    /// <param name="degrees">From ahead of the car.</param>
    public void Watch(Car watched, float degrees)
    {
        (car, side) = (watched, degrees);
        car.OnHit += _ => SinceCrash = Math.Max(SinceCrash, 0);
    }

    protected override void PhysicsTick() => SinceCrash += Clock.Delta;

    /// <summary>Where something stands in the way, it looks from farther round the car.</summary>
    protected override void LateTick()
    {
        Vector3 middle = car.Transform.ToWorld(new(0, 0.6f, 0)), ahead = car.Transform.ToWorld(new(0, 0.6f, 2.4f));
        for (float turned = 0; turned < 360; turned += Turn)
        {
            Transform.Position = car.Transform.Position + Vector3.Transform(new(0, Height, Distance), Maths.Rotation(0, car.Transform.Angles.Y + side + turned, 0));
            if (Sees(ahead) && Sees(middle)) break;
        }
        Transform.LookAt(middle);
    }

    bool Sees(Vector3 place) =>
        !PhysicsWorld.RayCast(Transform.Position, place - Transform.Position, out var hit, Vector3.Distance(Transform.Position, place)) || hit.Body.Exists();
}
