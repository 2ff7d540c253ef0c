/*
 * Plays the cloud and the platform's sign-in for the tests, without any network. Each cloud
 * request goes through Answer, which notes it in Calls, settles its result and queues the telling
 * of it; Update then tells what is due by the frame clock. Records and Version are the cloud's
 * whole memory, and a write raises Version so that a writer with an older one can be refused. The
 * sign-in has no queue: it answers within the call or not at all.
 */
using Halcyra.Commerce;
using Runtime.Networking;

namespace Tests.Commerce;

/// <summary>A cloud for one player that answers as the test wants: late, never, with an error, or within the call.</summary>
sealed class TestCloud : ICloudClient
{
    readonly Queue<(double Time, Action Tell)> answers = new();

    public Dictionary<string, CloudRecord> Records { get; } = [];
    public uint Version { get; set; }
    public List<string> Calls { get; } = [];

    /// <summary>So many of the next answers are errors.</summary>
    public int Failures { get; set; }
    public double Delay { get; set; }
    public bool IsSilent { get; set; }
    public bool AnswersAtOnce { get; set; }

    /// <summary>Comes between the arrival of a request and its answer.</summary>
    public Action? Meanwhile { get; set; }

    /// <summary>Somebody else writes.</summary>
    public void Put(string key, string value) => (Records[key], Version) = (new(value, DateTime.UtcNow), Version + 1);

    public void LogInWithCustomId(string titleId, string customId, Action<CloudAccount> succeeded, Action<CloudError> failed) => LogIn(customId, succeeded, failed);
    public void LogInWithGoogleAccount(string titleId, string serverAuthCode, Action<CloudAccount> succeeded, Action<CloudError> failed) => LogIn(serverAuthCode, succeeded, failed);
    public void LogInWithGameCenter(string titleId, string playerId, Action<CloudAccount> succeeded, Action<CloudError> failed) => LogIn(playerId, succeeded, failed);

    /// <summary>
    /// Calls shows which credential was used, as in "log in pass". The second value of the account
    /// is true until something has been written.
    /// </summary>
    void LogIn(string by, Action<CloudAccount> succeeded, Action<CloudError> failed) => Answer($"log in {by}", () => new("ADA", Version == 0), succeeded, failed);

    public void UpdateDisplayName(string name, Action<string> succeeded, Action<CloudError> failed) => Answer($"name {name}", () => name, succeeded, failed);

    /// <summary>
    /// Keys without a record are left out of the answer. The records are copied into a new
    /// dictionary, so later writes don't change an answer that is still waiting.
    /// </summary>
    public void GetUserData(IReadOnlyCollection<string> keys, Action<UserData> succeeded, Action<CloudError> failed) =>
        Answer($"get {string.Join(' ', keys)}".TrimEnd(), () => new(Version, Records.Where(record => keys.Contains(record.Key)).ToDictionary()), succeeded, failed);

    public void UpdateUserData(IReadOnlyDictionary<string, string>? data, IReadOnlyCollection<string>? keysToRemove, uint? expectedVersion,
        Action<uint> succeeded, Action<CloudError> failed)
    {
        // Compared before Meanwhile runs, so a Put from there comes after this check. Without an
        // expected version the write goes through.
        if (expectedVersion is { } expected && expected != Version)
        {
            // A refusal is the regular result here, so failed takes the place of succeeded. It
            // changes no record, but it uses up one of Failures like any other answer.
            Answer("refused", () => new CloudError((int)CloudProblem.Changed, "changed"), failed, failed);
            return;
        }
        Answer($"put {string.Join(' ', data?.Keys ?? [])}".TrimEnd(), () =>
        {
            foreach (var (key, value) in data ?? new Dictionary<string, string>()) Records[key] = new(value, DateTime.UtcNow);
            foreach (string key in keysToRemove ?? []) Records.Remove(key);
            // One step for the whole request, however many keys it writes or removes.
            return ++Version;
        }, succeeded, failed);
    }

    /// <summary>
    /// Answers are told in the order of the requests, so one that isn't due holds back those behind
    /// it. Each is taken out before it is told, as its callback may send a new request; with no
    /// Delay, that one is answered in the same loop.
    /// </summary>
    public void Update()
    {
        while (answers.TryPeek(out var next) && next.Time <= Clock.UnscaledTime) answers.Dequeue().Tell();
    }

    /// <summary>
    /// The order matters: a request is noted even if it is never answered, and Meanwhile can still
    /// change what a read will find.
    /// </summary>
    void Answer<T>(string call, Func<T> answer, Action<T> succeeded, Action<CloudError> failed)
    {
        Calls.Add(call);
        Meanwhile?.Invoke();
        // A silent cloud doesn't carry out a write either, since the answer is never worked out.
        if (IsSilent) return;
        int number = Calls.Count;
        // The result is worked out now and only told later, so a write takes effect at once,
        // whatever the Delay. A request that fails never gets that far and writes nothing.
        Action tell = Failures-- > 0 ? () => failed(new(500, $"error {number}")) : Succeed(answer(), succeeded);
        if (AnswersAtOnce) tell();
        else answers.Enqueue((Clock.UnscaledTime + Delay, tell));
    }

    /// <summary>
    /// Takes the finished result as an argument; calling answer within the lambda would put the
    /// work off until the telling.
    /// </summary>
    static Action Succeed<T>(T result, Action<T> succeeded) => () => succeeded(result);
}

/// <summary>A sign-in that answers as the test wants.</summary>
sealed class TestSignIn : ISignInClient
{
    public bool IsActive { get; private set; }
    public bool IsAppAvailable { get; set; } = true;
    public bool IsAsking { get; set; }
    public bool KnowsPlayer { get; set; }
    public bool IsAuthenticated { get; set; }
    public string UserId => "ADA";

    /// <summary>What it says when it is asked who the player is; none: nothing.</summary>
    public (bool IsSignedIn, string Message)? Answer { get; set; } = (true, "");

    /// <summary>One for each request; the last one stays.</summary>
    public Queue<string> AuthCodes { get; } = new(["pass"]);

    public int Questions { get; private set; }

    public void Activate(bool enableDebugLog) => IsActive = true;

    /// <summary>
    /// IsAuthenticated is set before the callback, which may look at it. With no Answer neither
    /// happens, and only the question is counted.
    /// </summary>
    public void Authenticate(Action<bool, string> answered)
    {
        Questions++;
        if (Answer is not var (isSignedIn, message)) return;
        IsAuthenticated = isSignedIn;
        answered(isSignedIn, message);
    }

    /// <summary>
    /// The last code is only looked at, not taken, so the queue never runs dry; a test that clears
    /// it must put in at least one.
    /// </summary>
    public void RequestServerSideAccess(bool forceRefresh, Action<string> received) => received(AuthCodes.Count > 1 ? AuthCodes.Dequeue() : AuthCodes.Peek());

    public void ReportScore(int score, string? leaderboardId, Action<bool> answered) => answered(false);
    public void ShowLeaderboards() { }
    public void ShowAchievements() { }
}
