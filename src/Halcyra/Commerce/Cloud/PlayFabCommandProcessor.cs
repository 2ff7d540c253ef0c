/*
 * Starts a command at once unless one of the same class runs; then it joins the pending list.
 * Update drives the running ones. When a command ends, well or badly, it leaves the list, the
 * listeners are told, and what may run next is started.
 */
namespace Halcyra.Commerce;

/// <summary>Runs commands side by side, but of each class only one at a time: the others wait in order.</summary>
public sealed class PlayFabCommandProcessor
{
    readonly List<IPlayFabCommand> runningCommands = [], pendingCommands = [];

    public event Action<IPlayFabCommand>? OnCommandSucceeded;
    public event Action<IPlayFabCommand, CloudError>? OnCommandFailed;

    public void AddCommand(IPlayFabCommand command)
    {
        if (IsRunning(command)) pendingCommands.Add(command);
        else StartCommand(command);
    }

    public void Update()
    {
        // A command that ends in its Update leaves the list and may start others, so the count can
        // change in mid-loop: hence backwards, with a second check of the index.
        for (int i = runningCommands.Count - 1; i >= 0; i--)
            if (i < runningCommands.Count) runningCommands[i].Update();
    }

    void StartCommand(IPlayFabCommand command)
    {
        command.OnSucceeded += () =>
        {
            runningCommands.Remove(command);
            OnCommandSucceeded.SafeInvoke(command);
            ProcessPendingCommands();
        };
        command.OnFailed += error =>
        {
            runningCommands.Remove(command);
            OnCommandFailed.SafeInvoke(command, error);
            ProcessPendingCommands();
        };
        // Listed before it starts, because the answer may come within Start, and its handler
        // removes the command.
        runningCommands.Add(command);
        command.Start();
    }

    void ProcessPendingCommands()
    {
        // Searched afresh after each start, which may change both lists: of two waiting name
        // changes the first starts, and the second stays until that one ends.
        while (pendingCommands.Find(command => !IsRunning(command)) is { } next)
        {
            pendingCommands.Remove(next);
            StartCommand(next);
        }
    }

    bool IsRunning(IPlayFabCommand command) => runningCommands.Exists(running => running.GetType() == command.GetType());
}
