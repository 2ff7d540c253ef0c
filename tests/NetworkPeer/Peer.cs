using System.Globalization;

namespace NetworkPeer;

/// <summary>What host and clients of the trial have in common.</summary>
public abstract class Peer : NetworkManager
{
    public const short FirstMessage = 1000;

    protected const short SceneChange = FirstMessage, Outcome = FirstMessage + 1, Farewell = FirstMessage + 2;

    protected static readonly MessageWriter Message = new();

    /// <summary>Everything that should be the same on all peers.</summary>
    protected static string State => string.Join(' ', NetworkObjects.All.Select(Describe));

    protected static bool IsOver { get; private set; }

    /// <summary>Gets a place in the first match on the list. On a busy machine the service may answer too late: then it asks again, after a while.</summary>
    public static IEnumerator<Wait> FindPlace(Action<MatchInfo> onFound)
    {
        for (int tries = 0; tries < 10; tries++)
        {
            if (tries > 0) yield return Wait.RealSeconds(1);
            var list = Matches.List(0, 10, "", withPrivate: false, domain: 1);
            yield return Wait.For(list);
            if (list.Result.Data is not [var first, ..]) continue;
            var place = Matches.Join(first.MatchId, "", domain: 1);
            yield return Wait.For(place);
            if (place.Result.Data is not { } match) continue;
            onFound(match);
            yield break;
        }
        throw new TimeoutException("The match service gave no place.");
    }

    protected static void Finish(string end)
    {
        if (IsOver) return;
        IsOver = true;
        Console.WriteLine($"state {State}");
        Console.WriteLine($"calls {NetworkObjects.All.Sum(one => one.Get<Score>().OrNull()?.Calls ?? 0)}");
        Console.WriteLine($"objects {FindObjects().Count}");
        Console.WriteLine($"hooks {NetworkObjects.All[^1].Get<Score>()!.Hooks}");
        Console.WriteLine($"end {end}");
    }

    /// <summary>Those of the scene, on the network or not.</summary>
    protected static List<NetworkObject> FindObjects()
    {
        var found = new List<NetworkObject>();
        Scenes.Active.FindAll(found);
        return found;
    }

    static string Describe(NetworkObject one)
    {
        var at = one.Transform.Position;
        return string.Create(CultureInfo.InvariantCulture, $"{one.NetworkId}:{one.Name}:{at.X},{at.Y},{at.Z}:{one.Get<Score>().OrNull()?.Points}");
    }
}
