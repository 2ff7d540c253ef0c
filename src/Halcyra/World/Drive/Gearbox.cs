/*
 * Runs a shift as a timer: ShiftTo notes the wanted gear and the time, and Tick puts that gear in
 * once ShiftDuration has passed. Until then GearIndex keeps the old gear and GetTorque gives 0.
 * SetGear changes the gear without that wait. Subclasses supply the number of gears and the
 * torque.
 */
using System.Globalization;
using System.Text;

namespace Halcyra.World;

/// <summary>Changes gears, which takes a moment without drive. Gear -1 is reverse, 0 the first one forwards.</summary>
public abstract class Gearbox : DriveComponent
{
    const double NotShifting = -1;

    /// <summary>Seconds without torque.</summary>
    public float ShiftDuration = 0.2f;

    double shiftStartTime = NotShifting;
    int pendingGearIndex;

    public int GearIndex { get; private set; }
    public bool IsAutomatic => GetIsAutomatic();
    public int TotalGears => GetTotalGears();
    public bool IsShifting => shiftStartTime >= 0;
    /// <summary>
    /// With no shift under way the start is -1, so at time 0 a full second seems to have passed and
    /// the default 0.2 gives 0.
    /// </summary>
    public float ShiftTimeLeft => MathF.Max(ShiftDuration - (float)(Clock.Time - shiftStartTime), 0);

    public override void Tick() => UpdateShifting();

    public float GetTorque() => IsShifting ? 0 : GetTorqueInternal();

    public bool HasGear(int index) => index >= -1 && index < TotalGears;

    public virtual void SetGear(int index)
    {
        if (HasGear(index)) GearIndex = index;
    }

    public bool CanShift(int direction, bool allowReverse) =>
        GearIndex + Math.Sign(direction) is var target && target >= (allowReverse ? -1 : 0) && target < TotalGears;

    public bool CanShiftUp() => CanShift(1, false);
    public bool CanShiftDown(bool allowReverse) => CanShift(-1, allowReverse);

    /// <summary>Begins to shift; a shift under way is forgotten.</summary>
    public void ShiftTo(int index)
    {
        if (HasGear(index)) (shiftStartTime, pendingGearIndex) = (Clock.Time, index);
    }

    /// <summary>
    /// Counts from the gear that is in, not the pending one: called twice during a shift from 1, it
    /// aims at 2 both times and restarts the wait.
    /// </summary>
    public void ShiftUp() => ShiftTo(GearIndex + 1);
    public void ShiftDown() => ShiftTo(GearIndex - 1);

    public override void AppendDebug(StringBuilder text)
    {
        text.Append("Torque: ").Append(GetTorque()).Append("\nIs shifting: ");
        text.Append(IsShifting ? string.Format(CultureInfo.CurrentCulture, "yes ({0:0.00}s left)\n", ShiftTimeLeft) : "no");
    }

    protected abstract bool GetIsAutomatic();
    protected abstract float GetTorqueInternal();
    protected abstract int GetTotalGears();

    protected override void OnCreate()
    {
        if (TotalGears == 0) ApplyDefaults();
        SetGear(0);
    }

    protected virtual void OnShiftCompletedInternal(int gearIndex) => SetGear(gearIndex);

    void UpdateShifting()
    {
        // Sums of steps aren't exact: a thousandth early rather than a step late.
        if (!IsShifting || Clock.Time - shiftStartTime < ShiftDuration - 0.001) return;
        // Cleared before the call, so that a shift begun in there isn't wiped out.
        shiftStartTime = NotShifting;
        OnShiftCompletedInternal(pendingGearIndex);
    }
}
