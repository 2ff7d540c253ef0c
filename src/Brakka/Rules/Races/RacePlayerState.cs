using Runtime.Networking;

namespace Brakka.Rules;

/// <summary>A racer. The host says how far he is.</summary>
public sealed class RacePlayerState : BrakkaPlayerState
{
    const uint ProgressBit = 1 << FirstFreeBit;

    readonly List<float> lapTimes = [];
    double lapStart = Clock.Time;

    public event Action<RacePlayerState>? OnProgressChanged;

    /// <summary>Checkpoints passed in all laps, and the part of the way to the next one.</summary>
    public float RaceProgress { get; private set; }

    /// <summary>Counted from 1; 0 while he is racing.</summary>
    public int FinishPosition { get; private set; }
    public bool HasFinished => FinishPosition > 0;

    /// <summary>Those are passed for certain, whatever the way he has driven since.</summary>
    public int CheckpointsPassed => (int)RaceProgress;

    /// <summary>On the host: seconds that each lap has taken, and those of the present one.</summary>
    public IReadOnlyList<float> LapTimes => lapTimes;
    public float LapTime => (float)(Clock.Time - lapStart);

    public void BeginRace()
    {
        SetProgress(0, 0);
        lapTimes.Clear();
        lapStart = Clock.Time;
    }

    public void CompleteLap()
    {
        lapTimes.Add(LapTime);
        lapStart = Clock.Time;
    }

    public void SetProgress(float progress, int finishPosition)
    {
        if (progress == RaceProgress && finishPosition == FinishPosition) return;
        (RaceProgress, FinishPosition) = (progress, finishPosition);
        SetDirtyBit(ProgressBit);
        OnProgressChanged.InvokeEach(this);
    }

    protected override bool OnSerializeInternal(MessageWriter writer, bool isInitial)
    {
        bool hasWritten = base.OnSerializeInternal(writer, isInitial);
        if (!isInitial && !HasDirtyBit(ProgressBit)) return hasWritten;
        writer.Write(RaceProgress);
        writer.Write((byte)FinishPosition);
        return true;
    }

    protected override void OnDeserializeInternal(MessageReader reader, bool isInitial, uint dirtyBits)
    {
        base.OnDeserializeInternal(reader, isInitial, dirtyBits);
        if (isInitial || HasDirtyBit(dirtyBits, ProgressBit)) SetProgress(reader.ReadFloat(), reader.ReadByte());
    }
}
