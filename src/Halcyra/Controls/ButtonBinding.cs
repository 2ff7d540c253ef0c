namespace Halcyra.Controls;

/// <summary>A command that runs when a button is pressed, and maybe another one when it is let go.</summary>
public abstract class ButtonBinding(ConCommandBase command, ConCommandBase? toggleOffCommand)
{
    public ConCommandBase Command => command;
    public ConCommandBase? ToggleOffCommand => toggleOffCommand;

    protected abstract bool ShouldInvoke { get; }
    protected abstract bool ShouldToggleOff { get; }

    /// <summary>Both may happen in one frame.</summary>
    public void Update()
    {
        if (ShouldInvoke) Invoke(command);
        if (toggleOffCommand is not null && ShouldToggleOff) Invoke(toggleOffCommand);
    }

    /// <summary>One that throws doesn't keep the car from being steered in this frame.</summary>
    static void Invoke(ConCommandBase command)
    {
        try { command.Invoke(); }
        catch (Exception exception) { HcDebug.LogException(exception); }
    }
}
