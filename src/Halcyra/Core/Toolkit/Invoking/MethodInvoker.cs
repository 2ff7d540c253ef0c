namespace Halcyra.Core;

/// <summary>Calls methods by name, for events that designers bind. Only those marked <see cref="InvocableAttribute"/> can be called.</summary>
public sealed class MethodInvoker : Component
{
    /// <summary>Whose methods a text calls; without it, those of the invoker's own object.</summary>
    public Entity? DefaultTarget;

    /// <summary>For calls by text; definitions have their own.</summary>
    public MethodInvocationDelay DefaultDelay = new();

    public MethodInvocationDefinition[] InvocationDefinitions = [];

    /// <summary>By text or definition.</summary>
    readonly Dictionary<object, MethodInvocation> cachedInvocations = [];
    readonly List<(MethodInvocation Invocation, double Time, TimeSpace TimeSpace)> delayedInvocations = [];

    /// <summary>A method name and its values, as on a console line.</summary>
    public void Invoke(string invocationString)
    {
        try { Run(invocationString, () => MethodInvocationParser.Parse(invocationString, DefaultTarget.OrNull() ?? Object), DefaultDelay); }
        catch (FormatException error) { Log.Warning($"Failed to invoke \"{invocationString}\": {error.Message}", this); }
    }

    public void InvokeDefinition(string definitionId)
    {
        if (Array.FindLast(InvocationDefinitions, d => d.Id == definitionId) is { } definition) InvokeDefinition(definition);
        else Log.Error($"Could not find an invocation definition with ID \"{definitionId}\".", this);
    }

    void InvokeDefinition(MethodInvocationDefinition definition)
    {
        try { Run(definition, definition.CreateInvocation, definition.Delay); }
        catch (FormatException error)
        {
            Log.Error($"Could not create a method invocation for invocation definition \"{definition.Id}\": {error.Message}", this);
        }
    }

    protected override void OnActivated()
    {
        foreach (var definition in InvocationDefinitions)
            if (definition.InvokeOnEnable) InvokeDefinition(definition);
    }

    protected override void Tick()
    {
        for (int i = 0; i < delayedInvocations.Count; i++)
        {
            var (invocation, time, timeSpace) = delayedInvocations[i];
            if (TimeTools.GetTime(timeSpace) < time) continue;
            delayedInvocations.RemoveAt(i--);
            invocation.Invoke();
        }
    }

    /// <summary>What can't be resolved is tried again the next time.</summary>
    void Run(object key, Func<MethodInvocation> resolve, MethodInvocationDelay delay)
    {
        if (!cachedInvocations.TryGetValue(key, out var invocation)) cachedInvocations[key] = invocation = resolve();
        if (delay.Duration > 0) delayedInvocations.Add((invocation, TimeTools.GetTime(delay.TimeSpace) + delay.Duration, delay.TimeSpace));
        else invocation.Invoke();
    }
}
