using System.Globalization;

namespace Runtime.Animation;

public enum ParameterKind { Bool, Trigger, Number }

/// <summary>States that an object can be in, each with its look, and what leads from one to another. The first is where it starts.</summary>
public sealed class StateMachine : DataAsset
{
    public List<State> States = [];
    public List<Transition> Transitions = [];

    /// <summary>The parameters that are off again once they have caused a transition.</summary>
    public string[] Triggers = [];

    /// <summary>Everything that its transitions ask for, in their order.</summary>
    public IReadOnlyDictionary<string, ParameterKind> Parameters => field ??= FindParameters();

    internal State? Find(string name) => States.Find(state => state.Name == name);

    OrderedDictionary<string, ParameterKind> FindParameters()
    {
        var found = new OrderedDictionary<string, ParameterKind>();
        foreach (var condition in Transitions.SelectMany(transition => transition.When))
            if (!condition.IsEnd)
                found.TryAdd(condition.Parameter, Triggers.Contains(condition.Parameter) ? ParameterKind.Trigger : condition.Kind);
        return found;
    }
}

public sealed class State
{
    public string Name = "";
    public AnimationClip? Clip;
    public float Speed = 1;
}

public sealed class Transition
{
    /// <summary>None: from every state.</summary>
    public string From = "";

    public string To = "";

    /// <summary>All of them must hold: "Show", "!Show", "Speed > 3", "Speed &lt; 3", "end" for the end of the clip.</summary>
    public Condition[] When = [];

    /// <summary>Seconds that the change takes.</summary>
    public float Blend;
}

/// <summary>What a parameter must be.</summary>
[InitialisedAtStart]
public sealed record Condition(string Parameter, ParameterKind Kind, float Low, float High)
{
    const string End = "end";

    static Condition() => TextValues.Add(Parse);

    public bool IsEnd => Parameter == End;

    public bool Holds(float value) => value > Low && value < High;

    public static Condition Parse(string text) => text.Split(' ') switch
    {
        [.. var name, ">", var number] => new(string.Join(' ', name), ParameterKind.Number, Number(number), float.PositiveInfinity),
        [.. var name, "<", var number] => new(string.Join(' ', name), ParameterKind.Number, float.NegativeInfinity, Number(number)),
        _ when text.StartsWith('!') => new(text[1..], ParameterKind.Bool, float.NegativeInfinity, 0.5f),
        _ => new(text, ParameterKind.Bool, 0.5f, float.PositiveInfinity),
    };

    static float Number(string text) => float.Parse(text, CultureInfo.InvariantCulture);
}
