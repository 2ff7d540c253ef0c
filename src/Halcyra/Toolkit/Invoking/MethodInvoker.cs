namespace Halcyra.Toolkit;

/// <summary>Calls methods by name, for events that designers bind. Only those marked <see cref="InvocableAttribute"/> can be called.</summary>
public sealed class MethodInvoker : Component
{
    readonly record struct DelayedMethodInvocation(MethodInvocation Invocation, double InvocationTime, TimeSpace TimeSpace);

    /// <summary>For calls by text; definitions have their own.</summary>
    public MethodInvocationDefaults InvocationDefaults = new();

    public MethodInvocationDefinition[] InvocationDefinitions = [];

    /// <summary>By text or definition.</summary>
    readonly Dictionary<object, MethodInvocation> cachedInvocations = [];
    readonly List<DelayedMethodInvocation> delayedInvocations = [];

    /// <summary>A method name and its values, as on a console line. What can't be resolved is tried again the next time.</summary>
    public void Invoke(string invocationString)
    {
        if (!cachedInvocations.TryGetValue(invocationString, out var invocation))
        {
            var target = InvocationDefaults.Target.OrNull() ?? Object;
            if (!MethodInvocationParser.TryParseInvocation(invocationString, target, out invocation, out string error))
            {
                Log.Warning($"Failed to invoke \"{invocationString}\": {error}", this);
                return;
            }
            cachedInvocations[invocationString] = invocation;
        }
        Run(invocation, InvocationDefaults.Delay);
    }

    public void InvokeDefinition(string definitionId)
    {
        if (Array.FindLast(InvocationDefinitions, d => d.Id == definitionId) is { } definition) InvokeDefinition(definition);
        else Log.Error($"Could not find an invocation definition with ID \"{definitionId}\".", this);
    }

    public void InvokeDefinition(MethodInvocationDefinition definition)
    {
        if (!cachedInvocations.TryGetValue(definition, out var invocation))
        {
            if (!definition.TryCreateInvocation(out invocation, out string error))
            {
                Log.Error($"Could not create a method invocation for invocation definition \"{definition.Id}\": {error}", this);
                return;
            }
            cachedInvocations[definition] = invocation;
        }
        Run(invocation, definition.Delay);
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

    void Run(MethodInvocation invocation, MethodInvocationDelay delay)
    {
        if (delay.Duration > 0) delayedInvocations.Add(new(invocation, TimeTools.GetTime(delay.TimeSpace) + delay.Duration, delay.TimeSpace));
        else invocation.Invoke();
    }
}

public sealed class MethodInvocationDefaults
{
    /// <summary>Whose methods a text calls; without it, those of the invoker's own object.</summary>
    public Entity? Target;

    public MethodInvocationDelay Delay = new();
}
