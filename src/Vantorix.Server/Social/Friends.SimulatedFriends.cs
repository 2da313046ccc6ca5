namespace Vantorix.Server;

// Simulated players among a player's friends. They come and go, follow back, answer some messages, and follow him of
// their own accord.
sealed partial class Friends
{
    static readonly TimeSpan Beat = TimeSpan.FromSeconds(1);
    static readonly TimeSpan FirstFollowerDelay = TimeSpan.FromMinutes(7);
    static readonly TimeSpan LongestPause = TimeSpan.FromDays(3);

    /// <summary>
    /// Simulated players who are followed by somebody online, with the status that was last sent to their followers.
    /// </summary>
    readonly Dictionary<string, (UserDataSocket Seen, HashSet<string> Fans)> watchedSimulated = [];

    /// <summary>When the next action of a simulated player is due, for each player who is online.</summary>
    readonly Dictionary<string, DateTime> due = [];

    bool isBeating;

    void WatchFollowed(string id, FriendBook book)
    {
        foreach (string rival in book.follows.Where(SimulatedPlayer.IsSimulated))
            Watch(id, rival);
        CatchUp(id);
        if (!isBeating)
            UpdateSimulatedFriends();
    }

    void Watch(string id, string other)
    {
        if (rivals.Find(other) is not { } rival)
            return;
        if (!watchedSimulated.TryGetValue(other, out var watched))
            watchedSimulated[other] = watched = (CardOf(rival), []);
        watched.Fans.Add(id);
    }

    void Unwatch(string id, string other)
    {
        if (watchedSimulated.TryGetValue(other, out var watched) && watched.Fans.Remove(id) && watched.Fans.Count == 0)
            watchedSimulated.Remove(other);
    }

    void UnwatchFollowed(string id, FriendBook book)
    {
        due.Remove(id);
        foreach (string rival in book.follows.Where(SimulatedPlayer.IsSimulated))
            Unwatch(id, rival);
    }

    void UpdateSimulatedFriends()
    {
        isBeating = due.Count > 0;
        if (!isBeating)
            return;
        turns.RunLater(Beat, UpdateSimulatedFriends);
        foreach ((string id, (UserDataSocket seen, HashSet<string> fans)) in watchedSimulated.ToArray())
        {
            UserDataSocket now = CardOf(rivals.Find(id)!);
            if (now == seen)
                continue;
            watchedSimulated[id] = (now, fans);
            foreach (string fan in fans)
                SendToPlayer(fan, StatusOf(now));
        }
        voices.Update(TryJoinMatch);
        DateTime time = clock.UtcNow;
        foreach (string id in due.Where(pair => pair.Value <= time).Select(static pair => pair.Key).ToArray())
            CatchUp(id);
    }

    /// <summary>Carries out everything that is due for a player who is online.</summary>
    void CatchUp(string id)
    {
        Circle circle = store.Get<Circle>(id);
        DateTime now = clock.UtcNow;
        if (circle.nextGuest == default || circle.nextGuest - now > LongestPause)
            circle.nextGuest = now + FirstFollowerDelay;
        foreach (
            PlannedAction deed in circle
                .due.Where(deed => clock.IsOver(deed.At, LongestPause))
                .OrderBy(static deed => deed.At)
                .ToArray()
        )
        {
            circle.due.Remove(deed);
            if (rivals.Find(deed.Who) is not { } rival)
                continue;
            if (deed.Says == "")
                AddSimulatedFollower(id, rival);
            else
                DeliverMessage(
                    id,
                    new(
                        SocialDoor.Message,
                        SimulatedChatLines.LineFor(deed.Says, circle.Count(SimulatedChatLines.NameOf(deed.Says))),
                        rival.Id,
                        ServerClock.ToMilliseconds(deed.At),
                        rival.Name,
                        rival.Card.offlineAvatar
                    )
                );
        }
        if (circle.nextGuest <= now)
        {
            circle.nextGuest = TryAddNewFollower(id)
                ? now.AddHours(20 + 30 * Random.Shared.NextDouble())
                : now.AddMinutes(3);
        }
        Plan(id, circle);
    }

    void Plan(string id, Circle circle)
    {
        store.Put(id, circle);
        if (online.Has(id))
            due[id] = circle.FindNext();
    }

    /// <summary>
    /// Lets a simulated player of about the same level follow him, unless others are already waiting for his answer. A
    /// player without a name cannot be found.
    /// </summary>
    bool TryAddNewFollower(string id)
    {
        const int MostWaiting = 3;
        const int Near = 40;
        const int FirstLevel = 6;
        FriendBook book = store.Get<FriendBook>(id);
        int level = store.Find<UserScore>(id)?.c ?? 1;
        if (level < FirstLevel || book.name == "" || book.Requests.Count(SimulatedPlayer.IsSimulated) >= MostWaiting)
            return false;
        SimulatedPlayer? guest = rivals
            .Near(level, Near, "guest" + id)
            .FirstOrDefault(rival =>
                rival.IsOnline(clock.UtcNow)
                && !book.follows.Contains(rival.Id)
                && !book.followers.Contains(rival.Id)
                && !book.refused.Contains(rival.Id)
            );
        if (guest != null)
            AddSimulatedFollower(id, guest);
        return guest != null;
    }

    void AddSimulatedFollower(string id, SimulatedPlayer rival)
    {
        FriendBook book = store.Get<FriendBook>(id);
        if (IsBlocked(rival.Id, id) || !book.AddFollower(rival.Id))
            return;
        store.Put(id, book);
        TellFollowed(id, book, CardOf(rival));
    }

    /// <summary>Lets most simulated players follow back. One who is offline does so when he returns.</summary>
    void LetFollowBack(string id, SimulatedPlayer rival)
    {
        const double Friendly = 0.9;
        if (rival.Chance("befriends " + id) < Friendly)
            Schedule(id, store.Get<Circle>(id), rival, TimeSpan.FromMinutes(1 + 4 * Random.Shared.NextDouble()));
    }

    /// <summary>
    /// Lets a simulated player answer. The first message is nearly always answered, later ones less often, and several
    /// at once get a single answer.
    /// </summary>
    void SimulateAnswer(string id, SimulatedPlayer? rival, string letter)
    {
        if (id == "" || rival == null)
            return;
        const double First = 0.95;
        const double Later = 0.7;
        Circle circle = store.Get<Circle>(id);
        bool isFirst = !circle.known.Contains(rival.Id);
        circle.letters++;
        if (rival.Chance("answers " + id, circle.letters) < (isFirst ? First : Later))
        {
            circle.known.Add(rival.Id);
            Schedule(
                id,
                circle,
                rival,
                TimeSpan.FromSeconds(15 + 60 * Random.Shared.NextDouble()),
                isFirst ? "hello" : SimulatedChatLines.OccasionFor(letter)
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
    void Schedule(string id, Circle circle, SimulatedPlayer rival, TimeSpan after, string says = "")
    {
        DateTime now = clock.UtcNow;
        DateTime from = now - rival.LastOnline(now) < TimeSpan.FromMinutes(10) ? now : rival.NextOnline(now);
        if (!circle.due.Exists(deed => deed.Who == rival.Id && (deed.Says == "") == (says == "")))
            circle.due.Add(new(rival.Id, from + after, says));
        Plan(id, circle);
    }
}
