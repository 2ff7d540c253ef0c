namespace Runtime;

/// <summary>Steps of a component that are spread over several frames.</summary>
public sealed class Routine
{
    /// <summary>The steps under way; inner ones lie on top of those that wait for them.</summary>
    readonly Stack<IEnumerator<Wait>> steps = new();
    Wait wait;
    double waitEnd;
    bool isInStep;

    internal Routine(Component owner, IEnumerator<Wait> first)
    {
        Owner = owner;
        steps.Push(first);
    }

    internal Component Owner { get; }

    public bool IsDone { get; private set; }

    /// <summary>Runs its "finally" parts at once, or after the step that it is in.</summary>
    public void Stop()
    {
        if (IsDone) return;
        IsDone = true;
        if (!isInStep) DisposeSteps();
    }

    internal void AdvanceIfDue(bool afterPhysics)
    {
        if (IsDone || wait.IsForPhysics != afterPhysics) return;
        try
        {
            if (!wait.IsOver(waitEnd)) return;
        }
        catch (Exception exception)
        {
            Log.Exception(exception, Owner);
            Stop();
            return;
        }
        Advance();
    }

    /// <summary>Runs to the next wait. Steps that throw count as ended, so that those around them go on.</summary>
    internal void Advance()
    {
        while (!IsDone)
        {
            var current = steps.Peek();
            bool goesOn = false;
            isInStep = true;
            try { goesOn = current.MoveNext(); }
            catch (Exception exception) { Log.Exception(exception, Owner); }
            isInStep = false;
            if (IsDone) DisposeSteps(); // It stopped itself.
            else if (!goesOn)
            {
                steps.Pop();
                if (steps.Count == 0) IsDone = true;
            }
            else if (current.Current.Steps is { } inner) steps.Push(inner);
            else
            {
                wait = current.Current;
                waitEnd = wait.End;
                return;
            }
        }
    }

    void DisposeSteps()
    {
        foreach (var part in steps)
            try { part.Dispose(); }
            catch (Exception exception) { Log.Exception(exception, Owner); }
    }
}

static class Routines
{
    static readonly List<Routine> running = [];

    public static Routine Start(Component owner, IEnumerator<Wait> steps)
    {
        var routine = new Routine(owner, steps);
        if (owner.IsDestroyed || !owner.Object.IsActiveInTree) routine.Stop();
        routine.Advance();
        if (!routine.IsDone) running.Add(routine);
        return routine;
    }

    public static void Advance(bool afterPhysics)
    {
        int count = running.Count; // What starts in this pass has already run its first step.
        for (int i = 0; i < count; i++) running[i].AdvanceIfDue(afterPhysics);
        running.RemoveAll(static routine => routine.IsDone);
    }

    public static void StopAll(Component owner)
    {
        for (int i = 0; i < running.Count; i++)
            if (running[i].Owner == owner) running[i].Stop();
    }

    /// <summary>Ends those whose object has been switched off.</summary>
    public static void StopInactive()
    {
        for (int i = 0; i < running.Count; i++)
            if (!running[i].Owner.Object.IsActiveInTree) running[i].Stop();
    }
}
