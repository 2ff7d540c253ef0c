namespace Halcyra.Toolkit;

/// <summary>Routines that are kept in a slot, one at a time for each purpose, and moves of a number over time.</summary>
public static class RoutineTools
{
    /// <summary>Takes the place of the one that runs in the slot.</summary>
    public static void StartRoutine(IEnumerator<Wait> steps, Component owner, ref Routine? slot)
    {
        StopRoutine(ref slot);
        slot = owner.StartRoutine(steps);
    }

    public static void StopRoutine(ref Routine? slot)
    {
        slot?.Stop();
        slot = null;
    }

    /// <summary>Reports a value in every frame on its way, and the target exactly at the end.</summary>
    public static IEnumerator<Wait> MoveValue(
        float from, float to, float duration, TimeSpace timeSpace, Action<float> onValue, Action? onFinished = null)
    {
        double start = TimeTools.GetTime(timeSpace);
        for (double passed = 0; passed < duration; passed = TimeTools.GetTime(timeSpace) - start)
        {
            onValue(Maths.LerpFree(from, to, (float)(passed / duration)));
            yield return Wait.Frame;
        }
        onValue(to);
        onFinished?.Invoke();
    }

    public static IEnumerator<Wait> MoveValue01(float duration, TimeSpace timeSpace, Action<float> onValue, Action? onFinished = null) =>
        MoveValue(0, 1, duration, timeSpace, onValue, onFinished);
}
