namespace Brakka.Bots;

/// <summary>For the modes of wrecking: goes for whoever asks for it most.</summary>
public class DestructionAiPlayer : BrakkaAiPlayer
{
    protected override void OnStart() => StateManager.ChangeGoal(BrakkaGoals.Attack);

    protected override void UpdateAi()
    {
        ThreatHandler.Update();
        if (!Target.Exists() && StateManager.Goal is not IdleState) StateManager.ChangeGoal(BrakkaGoals.Idle);
        base.UpdateAi();
    }
}
