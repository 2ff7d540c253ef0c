namespace Halcyra.Menus;

/// <summary>Keeps the effect that runs on its object. The UI manager runs it, so that it goes on while the object is hidden.</summary>
public sealed class UiRoutineDisposer : Component
{
    Routine? routine;

    internal void Run(IEnumerator<Wait> steps)
    {
        StopRoutine();
        routine = UiManager.Instance.StartRoutine(steps);
    }

    public void StopRoutine() => RoutineTools.StopRoutine(ref routine);

    protected override void OnRemoved() => StopRoutine();
}
