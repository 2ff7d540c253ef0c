using System.Numerics;
using Halcyra.World;

namespace ProvingGround;

/// <summary>Goes along with a car and shows one side of it.</summary>
sealed class Onlooker : Component
{
    const float Distance = 5.5f, Height = 2.2f;

    Car car = null!;
    float side;

    /// <param name="degrees">From ahead of the car.</param>
    public void Watch(Car watched, float degrees) => (car, side) = (watched, degrees);

    protected override void LateTick()
    {
        Transform.Position = car.Transform.Position + Vector3.Transform(new(0, Height, Distance), Maths.Rotation(0, car.Transform.Angles.Y + side, 0));
        Transform.LookAt(car.Transform.Position + 0.6f * Vector3.UnitY);
    }
}
