namespace Vantorix.Server;

// Simulated players among a player's friends. They come and go, follow back, answer some messages, and follow him of
// their own accord.
sealed partial class Friends
{
    static readonly TimeSpan UpdateInterval = TimeSpan.FromSeconds(1);
    static readonly TimeSpan FirstFollowerDelay = TimeSpan.FromMinutes(7);
    static readonly TimeSpan MaxPause = TimeSpan.FromDays(3);

    /// <summary>
    /// Simulated players who are followed by somebody online, with the status that was last sent to their followers.
    /// </summary>
    readonly Dictionary<string, (UserDataSocket Status, HashSet<string> Followers)> watchedSimulated = [];

    /// <summary>When the next action of a simulated player is due, for each player who is online.</summary>
    readonly Dictionary<string, DateTime> nextActionTimes = [];

    bool isUpdating;

    void WatchFollowed(string id, FriendBook book)
    {
        foreach (string simulated in book.follows.Where(SimulatedPlayer.IsSimulated))
            Watch(id, simulated);
        CatchUp(id);
        if (!isUpdating)
            UpdateSimulatedFriends();
    }

    void Watch(string id, string other)
    {
        if (simulatedPlayers.Find(other) is not { } simulated)
            return;
        if (!watchedSimulated.TryGetValue(other, out var watched))
            watchedSimulated[other] = watched = (CardOf(simulated), []);
        watched.Followers.Add(id);
    }

    void Unwatch(string id, string other)
    {
        if (
            watchedSimulated.TryGetValue(other, out var watched)
            && watched.Followers.Remove(id)
            && watched.Followers.Count == 0
        )
            watchedSimulated.Remove(other);
    }

    void UnwatchFollowed(string id, FriendBook book)
    {
        nextActionTimes.Remove(id);
        foreach (string simulated in book.follows.Where(SimulatedPlayer.IsSimulated))
            Unwatch(id, simulated);
    }

    void UpdateSimulatedFriends()
    {
        isUpdating = nextActionTimes.Count > 0;
        if (!isUpdating)
            return;
        turns.RunLater(UpdateInterval, UpdateSimulatedFriends);
        foreach ((string id, (UserDataSocket lastStatus, HashSet<string> followers)) in watchedSimulated.ToArray())
        {
            UserDataSocket status = CardOf(simulatedPlayers.Find(id)!);
            if (status == lastStatus)
                continue;
            watchedSimulated[id] = (status, followers);
            foreach (string follower in followers)
                SendToPlayer(follower, StatusOf(status));
        }
        simulatedChat.Update(TryJoinMatch);
        DateTime now = clock.UtcNow;
        foreach (
            string id in nextActionTimes.Where(pair => pair.Value <= now).Select(static pair => pair.Key).ToArray()
        )
            CatchUp(id);
    }

    /// <summary>Carries out everything that is due for a player who is online.</summary>
    void CatchUp(string id)
    {
        Circle circle = store.Get<Circle>(id);
        DateTime now = clock.UtcNow;
        if (circle.nextGuest == default || circle.nextGuest - now > MaxPause)
            circle.nextGuest = now + FirstFollowerDelay;
        PlannedAction[] dueActions =
        [
            .. circle.due.Where(action => clock.IsOver(action.At, MaxPause)).OrderBy(static action => action.At),
        ];
        foreach (PlannedAction action in dueActions)
        {
            circle.due.Remove(action);
            if (simulatedPlayers.Find(action.Who) is not { } simulated)
                continue;
            if (action.Says == "")
            {
                AddSimulatedFollower(id, simulated);
                continue;
            }
            int turn = circle.Count(SimulatedChatLines.NameOf(action.Says));
            ChatReceipt message = new(
                SocialDoor.Message,
                SimulatedChatLines.LineFor(action.Says, turn),
                simulated.Id,
                ServerClock.ToMilliseconds(action.At),
                simulated.Name,
                simulated.Card.offlineAvatar
            );
            DeliverMessage(id, message);
        }
        if (circle.nextGuest <= now)
        {
            circle.nextGuest = TryAddNewFollower(id)
                ? now.AddHours(20 + 30 * Random.Shared.NextDouble())
                : now.AddMinutes(3);
        }
        SaveCircle(id, circle);
    }

    void SaveCircle(string id, Circle circle)
    {
        store.Put(id, circle);
        if (online.Has(id))
            nextActionTimes[id] = circle.NextActionTime();
    }

    /// <summary>
    /// Lets a simulated player of about the same level follow him, unless others are already waiting for his answer. A
    /// player without a name cannot be found.
    /// </summary>
    bool TryAddNewFollower(string id)
    {
        const int MaxPending = 3;
        const int Candidates = 40;
        const int MinLevel = 6;
        FriendBook book = store.Get<FriendBook>(id);
        int level = store.Find<UserScore>(id)?.c ?? 1;
        if (level < MinLevel || book.name == "" || book.Requests.Count(SimulatedPlayer.IsSimulated) >= MaxPending)
            return false;
        SimulatedPlayer? follower = simulatedPlayers
            .Near(level, Candidates, "guest" + id)
            .FirstOrDefault(simulated =>
                simulated.IsOnline(clock.UtcNow)
                && !book.follows.Contains(simulated.Id)
                && !book.followers.Contains(simulated.Id)
                && !book.refused.Contains(simulated.Id)
            );
        if (follower != null)
            AddSimulatedFollower(id, follower);
        return follower != null;
    }

    void AddSimulatedFollower(string id, SimulatedPlayer simulated)
    {
        FriendBook book = store.Get<FriendBook>(id);
        if (IsBlocked(simulated.Id, id) || !book.AddFollower(simulated.Id))
            return;
        store.Put(id, book);
        NotifyFollowed(id, book, CardOf(simulated));
    }

    /// <summary>Lets most simulated players follow back. One who is offline does so when he returns.</summary>
    void LetFollowBack(string id, SimulatedPlayer simulated)
    {
        const double FollowBackChance = 0.9;
        if (simulated.Chance("befriends " + id) < FollowBackChance)
            Schedule(id, store.Get<Circle>(id), simulated, TimeSpan.FromMinutes(1 + 4 * Random.Shared.NextDouble()));
    }

    /// <summary>
    /// Lets a simulated player answer. The first message is nearly always answered, later ones less often, and several
    /// at once get a single answer.
    /// </summary>
    void SimulateAnswer(string id, SimulatedPlayer? simulated, string message)
    {
        const double FirstAnswerChance = 0.95;
        const double LaterAnswerChance = 0.7;
        if (id == "" || simulated == null)
            return;
        Circle circle = store.Get<Circle>(id);
        bool isFirst = !circle.known.Contains(simulated.Id);
        circle.letters++;
        if (simulated.Chance("answers " + id, circle.letters) < (isFirst ? FirstAnswerChance : LaterAnswerChance))
        {
            circle.known.Add(simulated.Id);
            Schedule(
                id,
                circle,
                simulated,
                TimeSpan.FromSeconds(15 + 60 * Random.Shared.NextDouble()),
                isFirst ? "hello" : SimulatedChatLines.OccasionFor(message)
            );
        }
        else
        {
            store.Put(id, circle);
        }
    }

    /// <summary>
    /// Schedules an action for when the simulated player is online. One who has only just left still reacts. Otherwise
    /// a first message could wait for hours, although he was online when the player began to write it.
    /// </summary>
    void Schedule(string id, Circle circle, SimulatedPlayer simulated, TimeSpan delay, string occasion = "")
    {
        DateTime now = clock.UtcNow;
        bool isStillThere = now - simulated.LastOnline(now) < TimeSpan.FromMinutes(10);
        DateTime start = isStillThere ? now : simulated.NextOnline(now);
        if (!circle.due.Exists(action => action.Who == simulated.Id && (action.Says == "") == (occasion == "")))
            circle.due.Add(new(simulated.Id, start + delay, occasion));
        SaveCircle(id, circle);
    }
}
