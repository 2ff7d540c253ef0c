/*
 * Loads the challenge assets at start, sorts them by name and finds them by text id or by number.
 * AwakeManager fills both the list and the database; before it has run, the list is empty.
 */
using Brakka.Rules;

namespace Brakka.Progression;

/// <summary>Knows all challenges, in the order of their names.</summary>
[InitialisedAtStart]
public sealed class ChallengeManager : Manager<ChallengeManager>
{
    /// <summary>
    /// The share is all or nothing: a count of 3 prints as "3x (100%)", a count of 0 as "0x (0%)".
    /// </summary>
    static readonly ConCommand list = new("challenge_list", () => Console.Print(string.Concat(Instance.Challenges.Select(challenge =>
        $"{challenge.Name}\t\t{challenge.CompletionCount}x ({(challenge.HasBeenCompleted ? 100 : 0)}%)\n"))), "Lists all challenges and their progress.");

    readonly Database<Challenge> database = new();

    public IReadOnlyList<Challenge> Challenges { get; private set; } = [];

    /// <summary>Somebody who is driven here has done one: the player, or a bot of this host.</summary>
    public static event Action<BrakkaPlayerState, Challenge>? OnChallengeCompleted;

    public Challenge? GetChallenge(string id) => Challenges.FirstOrDefault(challenge => challenge.Id == id);
    public Challenge? GetChallenge(int numId) => database.Get(numId);

    protected override void AwakeManager()
    {
        // Ordinal comparison keeps the order the same in every system language.
        Challenges = [.. ResourcesManager.LoadAll<Challenge>("Challenges", ResourcesManager.LoadMode.GameAssetsOnly).OrderBy(challenge => challenge.Name, StringComparer.Ordinal)];
        database.AddTemplateRange(Challenges);
    }

    internal static void Tell(BrakkaPlayerState player, Challenge challenge) => OnChallengeCompleted.InvokeEach(player, challenge);
}
