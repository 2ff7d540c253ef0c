using Halcyra.World;

namespace ProvingGround;

/// <summary>Sits in a car and does what a script says.</summary>
sealed class ScriptedDriver : Component
{
    public Func<Controls> Controls = () => default;

    protected override void PhysicsTick()
    {
        var (car, wanted) = (Get<Car>()!, Controls());
        car.ApplyAxes(wanted.Throttle, wanted.Steering);
        car.HandbrakeInput = wanted.Handbrake;
    }
}
