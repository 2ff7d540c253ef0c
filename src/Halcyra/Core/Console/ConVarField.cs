namespace Halcyra.Core;

/// <summary>A copy of a console variable's value, which can follow the variable and be pushed into it.</summary>
public abstract class ConVarField
{
    /// <summary>Gives the variable the copy, and follows it from now on.</summary>
    public abstract void StartListening();

    public abstract void StopListening();

    public abstract void PushValueToConVar();

    public abstract void ReadValueFromConVar();
}
