using Runtime.Ui;

namespace Halcyra.Menus;

/// <summary>Lets the first rows of its object come in one after another when they are first seen.</summary>
public sealed class RowEntrance : Component
{
    public int MostRows = 8;

    /// <summary>Seconds between two rows, and for each of them.</summary>
    public float Delay = 0.03f, Duration = 0.15f;

    /// <summary>How small a row is at first.</summary>
    public float StartScale = 0.94f;

    protected override void OnStart()
    {
        int place = 0;
        foreach (var row in Transform.Children)
            if (row.Object.IsActive && place < MostRows) StartRoutine(Enter(row, place++));
    }

    IEnumerator<Wait> Enter(Transform row, int place)
    {
        var group = row.Object.GetOrAdd<CanvasGroup>();
        for (float time = -place * Delay; time < Duration && row.Exists(); time += Clock.UnscaledDelta)
        {
            Show(CurveTools.BiasOne(Math.Clamp(time / Duration, 0, 1)));
            yield return Wait.Frame;
        }
        if (row.Exists()) Show(1);

        void Show(float share)
        {
            group.Alpha = share;
            row.LocalScale = new(Maths.Lerp(StartScale, 1, share));
        }
    }
}
