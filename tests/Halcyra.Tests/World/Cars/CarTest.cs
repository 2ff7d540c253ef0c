/*
 * Builds the ground and the cars that the car tests drive. MakeCar puts a template together, lets
 * the test change it and returns an instance of it, so settings are in place before the car itself
 * comes to life. MakeWheel supplies the four wheels, which the model holds in a fixed order.
 */
using System.Numerics;
using Halcyra.World;
using Runtime.Physics;

namespace Tests.World;

/// <summary>Makes plain cars with the values that every car begins with.</summary>
public abstract class CarTest : RuntimeTest
{
    protected static void Ground()
    {
        // The box is 1 high with its centre at -0.5, so its top lies at height 0.
        var ground = SceneObject.Create("Ground").Add<BoxCollider>();
        (ground.Size, ground.Transform.Position) = (new(1000, 1, 1000), new(0, -0.5f, 0));
    }

    /// <param name="setUp">Changes the template before the car is made of it.</param>
    protected static Car MakeCar(Action<Car>? setUp = null)
    {
        var template = new SceneObject("Car");
        template.Add<BoxCollider>().Size = new(1.8f, 0.8f, 4);
        template.Add<RigidBody>();
        var model = template.Add<CarModel>();
        model.Wheels = [.. Enumerable.Range(0, 4).Select(i => MakeWheel(template, i))];
        var car = template.Add<Car>();
        ((Vehicle)car).Model = model;
        setUp?.Invoke(car);
        return SceneObject.Instantiate(car, new Vector3(0, 0.5f, 0), Quaternion.Identity);
    }

    static Wheel MakeWheel(SceneObject car, int index)
    {
        var place = new SceneObject("Wheel" + index);
        place.Transform.SetParent(car.Transform);
        // Even indices are on the left and the first two in front: 0 front left, 1 front right, 2
        // rear left, 3 rear right.
        place.Transform.LocalPosition = new(index % 2 == 0 ? -0.8f : 0.8f, 0, index < 2 ? 1.3f : -1.3f);
        place.Add<WheelCollider>();
        var wheel = place.Add<Wheel>();
        wheel.ModelRoot = new SceneObject("ModelRoot").Transform;
        wheel.ModelRoot.SetParent(place.Transform);
        wheel.Orientation = index % 2 == 0 ? WheelOrientation.Left : WheelOrientation.Right;
        // Only the front wheels keep their steering angle.
        if (index > 1) wheel.MaxSteeringAngle = 0;
        return wheel;
    }
}
