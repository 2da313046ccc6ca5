namespace Vantorix.Server;

/// <summary>
/// Simulated players as friends. They come and go, follow back, answer some messages, and follow players of their own
/// accord. What they are going to do is stored in the player's <see cref="SimulatedCircle"/>, and carried out once it
/// is due.
/// </summary>
sealed class SimulatedFriends(
    Store store,
    ServerClock clock,
    SimulatedPlayers simulatedPlayers,
    SimulatedWorldChat simulatedChat,
    TurnQueue turns,
    Presence online,
    PlayerDirectory players,
    FriendNotifications notifications,
    PrivateMessages messages,
    MatchInvitations invitations
)
{
    static readonly TimeSpan UpdateInterval = TimeSpan.FromSeconds(1);
    static readonly TimeSpan FirstFollowerDelay = TimeSpan.FromMinutes(7);

    /// <summary>
    /// Longest time between now and a planned action. A later time was stored while the clock ran ahead.
    /// </summary>
    static readonly TimeSpan MaxPause = TimeSpan.FromDays(3);

    /// <summary>
    /// Simulated players who are followed by somebody online, with the status that was last sent to their followers.
    /// </summary>
    readonly Dictionary<string, (PlayerInfo Status, HashSet<string> Followers)> watchedPlayers = [];

    /// <summary>When the next action of a simulated player is due, for each player who is online.</summary>
    readonly Dictionary<string, DateTime> nextActionTimes = [];

    bool isUpdating;

    /// <summary>Begins to report on the simulated players whom a player follows, now that he is online.</summary>
    public void OnPlayerOnline(string id, FriendRecord record)
    {
        foreach (string simulated in record.Follows.Where(SimulatedPlayer.IsSimulated))
            Watch(id, simulated);
        CarryOutDueActions(id);
        if (!isUpdating)
            UpdateSimulatedFriends();
    }

    /// <summary>Begins to report on one simulated player. Does nothing if the other one is real.</summary>
    public void Watch(string id, string other)
    {
        if (simulatedPlayers.Find(other) is not { } simulated)
            return;
        if (!watchedPlayers.TryGetValue(other, out var watched))
        {
            watched = (players.GetCard(simulated), []);
            watchedPlayers[other] = watched;
        }
        watched.Followers.Add(id);
    }

    public void Unwatch(string id, string other)
    {
        if (
            watchedPlayers.TryGetValue(other, out var watched)
            && watched.Followers.Remove(id)
            && watched.Followers.Count == 0
        )
            watchedPlayers.Remove(other);
    }

    /// <summary>Stops all reports to a player who has gone offline.</summary>
    public void OnPlayerOffline(string id, FriendRecord record)
    {
        nextActionTimes.Remove(id);
        foreach (string simulated in record.Follows.Where(SimulatedPlayer.IsSimulated))
            Unwatch(id, simulated);
    }

    /// <summary>
    /// Reports who has come, gone or begun a battle, and carries out what is due. Repeated every second as long as a
    /// player is online.
    /// </summary>
    void UpdateSimulatedFriends()
    {
        isUpdating = nextActionTimes.Count > 0;
        if (!isUpdating)
            return;
        turns.RunLater(UpdateInterval, UpdateSimulatedFriends);
        ReportChangedStatuses();
        simulatedChat.Update(tryJoin: invitations.TryAddSimulatedPlayer);
        DateTime now = clock.UtcNow;
        string[] playersWithDueAction =
        [
            .. nextActionTimes.Where(pair => pair.Value <= now).Select(static pair => pair.Key),
        ];
        foreach (string id in playersWithDueAction)
            CarryOutDueActions(id);
    }

    void ReportChangedStatuses()
    {
        foreach ((string id, (PlayerInfo lastStatus, HashSet<string> followers)) in watchedPlayers.ToArray())
        {
            PlayerInfo status = players.GetCard(simulatedPlayers.Find(id)!);
            if (status == lastStatus)
                continue;
            watchedPlayers[id] = (status, followers);
            foreach (string follower in followers)
                notifications.NotifyStatus(follower, status);
        }
    }

    /// <summary>Carries out everything that simulated players have planned for a player, and that is due.</summary>
    void CarryOutDueActions(string id)
    {
        SimulatedCircle circle = store.Get<SimulatedCircle>(id);
        DateTime now = clock.UtcNow;
        if (circle.NextFollowerTime == default || circle.NextFollowerTime - now > MaxPause)
            circle.NextFollowerTime = now + FirstFollowerDelay;
        PlannedAction[] dueActions =
        [
            .. circle
                .PlannedActions.Where(action => clock.IsOver(action.Time, MaxPause))
                .OrderBy(static action => action.Time),
        ];
        foreach (PlannedAction action in dueActions)
        {
            circle.PlannedActions.Remove(action);
            if (simulatedPlayers.Find(action.SimulatedId) is { } simulated)
                CarryOut(action, id, circle, simulated);
        }
        if (circle.NextFollowerTime <= now)
        {
            circle.NextFollowerTime = TryAddNewFollower(id)
                ? now.AddHours(20 + 30 * Random.Shared.NextDouble())
                : now.AddMinutes(3);
        }
        SaveCircle(id, circle);
    }

    void CarryOut(PlannedAction action, string id, SimulatedCircle circle, SimulatedPlayer simulated)
    {
        bool isMessage = action.Occasion != "";
        if (!isMessage)
        {
            AddSimulatedFollower(id, simulated);
            return;
        }
        int turn = circle.CountLine(SimulatedChatLines.RemoveDetail(action.Occasion));
        ChatMessage message = new(
            SocialProtocol.PrivateMessage,
            SimulatedChatLines.GetLine(action.Occasion, turn),
            simulated.Id,
            ServerClock.ToMilliseconds(action.Time),
            simulated.Name,
            simulated.Card.Avatar
        );
        messages.TryDeliver(id, message);
    }

    void SaveCircle(string id, SimulatedCircle circle)
    {
        store.Put(id, circle);
        if (online.IsOnline(id))
            nextActionTimes[id] = circle.GetNextActionTime();
    }

    /// <summary>
    /// Lets a simulated player of about the same level follow this one, unless some are already waiting for his answer.
    /// </summary>
    bool TryAddNewFollower(string id)
    {
        const int MaxPending = 3;
        const int Candidates = 40;
        const int MinLevel = 6;
        FriendRecord record = store.Get<FriendRecord>(id);
        int level = store.Find<PlayerCard>(id)?.CampaignLevel ?? 1;
        // Players are found by their names, so nobody can follow one who has none.
        if (level < MinLevel || record.Name == "")
            return false;
        if (record.FollowRequesterIds.Count(SimulatedPlayer.IsSimulated) >= MaxPending)
            return false;
        SimulatedPlayer? follower = simulatedPlayers
            .FindNear(level, Candidates, "guest" + id)
            .FirstOrDefault(simulated =>
                simulated.IsOnline(clock.UtcNow)
                && !record.Follows.Contains(simulated.Id)
                && !record.Followers.Contains(simulated.Id)
                && !record.RefusedFollowerIds.Contains(simulated.Id)
            );
        if (follower != null)
            AddSimulatedFollower(id, follower);
        return follower != null;
    }

    void AddSimulatedFollower(string id, SimulatedPlayer simulated)
    {
        FriendRecord record = store.Get<FriendRecord>(id);
        if (players.IsBlocked(simulated.Id, id) || !record.AddFollower(simulated.Id))
            return;
        store.Put(id, record);
        notifications.NotifyFollowed(id, record, players.GetCard(simulated));
    }

    /// <summary>Lets most simulated players follow back. One who is offline does so when he returns.</summary>
    public void LetFollowBack(string id, SimulatedPlayer simulated)
    {
        const double FollowBackChance = 0.9;
        if (simulated.GetStableRandom("befriends " + id) >= FollowBackChance)
            return;
        SimulatedCircle circle = store.Get<SimulatedCircle>(id);
        Schedule(id, circle, simulated, TimeSpan.FromMinutes(1 + 4 * Random.Shared.NextDouble()));
    }

    /// <summary>
    /// Lets a simulated player answer. The first message is nearly always answered, later ones less often, and several
    /// at once get a single answer.
    /// </summary>
    public void Answer(string id, string simulatedId, string message)
    {
        const double FirstAnswerChance = 0.95;
        const double LaterAnswerChance = 0.7;
        if (id == "" || simulatedPlayers.Find(simulatedId) is not { } simulated)
            return;
        SimulatedCircle circle = store.Get<SimulatedCircle>(id);
        bool isFirst = !circle.WriterIds.Contains(simulated.Id);
        circle.SentMessageCount++;
        double chance = isFirst ? FirstAnswerChance : LaterAnswerChance;
        bool willAnswer = simulated.GetStableRandom("answers " + id, circle.SentMessageCount) < chance;
        if (!willAnswer)
        {
            store.Put(id, circle);
            return;
        }
        circle.WriterIds.Add(simulated.Id);
        TimeSpan delay = TimeSpan.FromSeconds(15 + 60 * Random.Shared.NextDouble());
        string occasion = isFirst ? "hello" : SimulatedChatLines.ChooseOccasion(message);
        Schedule(id, circle, simulated, delay, occasion);
    }

    /// <summary>
    /// Plans what a simulated player will do for this player. It has to wait until the simulated one is online. Nothing
    /// is planned twice.
    /// </summary>
    /// <param name="occasion">Occasion of a message. Without one, the simulated player follows him.</param>
    void Schedule(string id, SimulatedCircle circle, SimulatedPlayer simulated, TimeSpan delay, string occasion = "")
    {
        DateTime now = clock.UtcNow;
        // If he has only just left, let him react all the same. He was online when the player began to write, and the
        // answer could otherwise take hours.
        bool hasJustLeft = now - simulated.GetLastOnlineTime(now) < TimeSpan.FromMinutes(10);
        DateTime start = hasJustLeft ? now : simulated.GetNextOnlineTime(now);
        bool isMessage = occasion != "";
        bool isPlanned = circle.PlannedActions.Exists(action =>
        {
            bool isPlannedMessage = action.Occasion != "";
            return action.SimulatedId == simulated.Id && isPlannedMessage == isMessage;
        });
        if (!isPlanned)
            circle.PlannedActions.Add(new(simulated.Id, start + delay, occasion));
        SaveCircle(id, circle);
    }
}
