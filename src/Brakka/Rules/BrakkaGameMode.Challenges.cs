using Brakka.Progression;
using Halcyra.Sessions;
using Runtime.Networking;

namespace Brakka.Rules;

// Challenges are watched by those who drive; what they tell counts only as far as it can be true.
public abstract partial class BrakkaGameMode
{
    /// <summary>What a challenge is worth in xp is also worth points.</summary>
    public bool ChallengesAddScore = true;

    /// <summary>In this round.</summary>
    readonly Dictionary<(BrakkaPlayerState Player, Challenge Challenge), int> countedChallenges = [];

    void OnPlayerCompletedChallenge(MessageReader message)
    {
        var told = message.Read<ChallengeCompletedMessage>();
        if (Server.GetClientInfo(message.Sender)?.GetPlayerInfoByControllerId(told.ControllerId)?.PlayerState is not BrakkaPlayerState player) return;
        if (ChallengeManager.Instance.GetChallenge(told.ChallengeId).OrNull() is not { } challenge || !CanHaveCompleted(player, challenge)) return;
        countedChallenges[(player, challenge)] = countedChallenges.GetValueOrDefault((player, challenge)) + 1;
        if (ChallengesAddScore) player.Score += challenge.XpReward;
    }

    /// <summary>One for the end of the round once, when it has come; any other at most once for each wreck by the player.</summary>
    bool CanHaveCompleted(BrakkaPlayerState player, Challenge challenge)
    {
        int most = !challenge.IsForRoundEnd ? player.Kills : RoundManager.HasRoundEnded ? 1 : 0;
        return challenge.IsGameModeSupported(BrakkaGameState) && countedChallenges.GetValueOrDefault((player, challenge)) < most;
    }
}
