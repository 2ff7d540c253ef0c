namespace Halcyra.QuickLogic;

/// <summary>Steps through the array on the same object: one place for each push of its accessor, up or down.</summary>
public sealed class EnumeratorDevice : Device
{
    /// <summary>After the last place comes the first one.</summary>
    public bool WrapAround;

    [QlInput("Accessor")] public QlFloat Accessor = new();
    [QlOutput("Index")] public QlFloat Index = new();

    ArrayDevice? array;
    int previousStep = int.MaxValue;

    protected override void OnCreate()
    {
        base.OnCreate();
        array = Get<ArrayDevice>();
    }

    protected override void UpdateLogicInternal()
    {
        int step = MathTools.Sign(Accessor.Value, 0.001f);
        bool isPushed = step != previousStep && step != 0;
        previousStep = step;
        if (!isPushed || !array.Exists()) return;
        int last = (int)MathF.Round(array.Count.Value) - 1, target = (int)MathF.Round(array.Index.Value) + step;
        Index.Value = !WrapAround ? Math.Max(Math.Min(target, last), 0) : target < 0 ? last : target > last ? 0 : target;
    }
}
