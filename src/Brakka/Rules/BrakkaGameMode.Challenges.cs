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

    bool CanHaveCompleted(BrakkaPlayerState player, Challenge challenge)
    {
        if (!challenge.IsGameModeSupported(BrakkaGameState) || challenge.IsForRoundEnd && !RoundManager.HasRoundEnded) return false;
        if (challenge.IsForOne && countedChallenges.Keys.Any(counted => counted.Challenge == challenge)) return false;
        return countedChallenges.GetValueOrDefault((player, challenge)) < challenge.GetMostCompletions(player.Kills, player.Deaths);
    }
}
