namespace Vantorix.Server;

/// <summary>
/// Simulated players as friends. They come and go, follow back, answer some messages, and follow players of their own
/// accord. What they are going to do for a real player is stored in his <see cref="SimulatedCircle"/>, and carried out
/// once it is due. Here, "player" always means a real one.
/// </summary>
sealed class SimulatedFriends(
    Store store,
    ServerClock clock,
    SimulatedPlayers simulatedPlayers,
    SimulatedWorldChat simulatedChat,
    TurnQueue turns,
    Presence presence,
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
    public void OnPlayerOnline(string playerId, FriendRecord record)
    {
        foreach (string simulated in record.Follows.Where(SimulatedPlayer.IsSimulated))
            Watch(playerId, simulated);
        CarryOutDueActions(playerId);
        if (!isUpdating)
            UpdateSimulatedFriends();
    }

    /// <summary>Begins to report on one simulated player. Does nothing if the other one is real.</summary>
    public void Watch(string playerId, string other)
    {
        if (simulatedPlayers.Find(other) is not { } simulated)
            return;
        if (!watchedPlayers.TryGetValue(other, out var watched))
        {
            watched = (players.GetInfo(simulated), []);
            watchedPlayers[other] = watched;
        }
        watched.Followers.Add(playerId);
    }

    public void Unwatch(string playerId, string other)
    {
        if (
            watchedPlayers.TryGetValue(other, out var watched)
            && watched.Followers.Remove(playerId)
            && watched.Followers.Count == 0
        )
            watchedPlayers.Remove(other);
    }

    /// <summary>Stops all reports to a player who has gone offline.</summary>
    public void OnPlayerOffline(string playerId, FriendRecord record)
    {
        nextActionTimes.Remove(playerId);
        foreach (string simulated in record.Follows.Where(SimulatedPlayer.IsSimulated))
            Unwatch(playerId, simulated);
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
        foreach (string playerId in playersWithDueAction)
            CarryOutDueActions(playerId);
    }

    void ReportChangedStatuses()
    {
        foreach ((string simulatedId, (PlayerInfo lastStatus, HashSet<string> followers)) in watchedPlayers.ToArray())
        {
            PlayerInfo status = players.GetInfo(simulatedPlayers.Find(simulatedId)!);
            if (status == lastStatus)
                continue;
            watchedPlayers[simulatedId] = (status, followers);
            foreach (string follower in followers)
                notifications.NotifyOfChangedStatus(follower, status);
        }
    }

    /// <summary>Carries out everything that simulated players have planned for a player, and that is due.</summary>
    void CarryOutDueActions(string playerId)
    {
        SimulatedCircle circle = store.Get<SimulatedCircle>(playerId);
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
                CarryOut(action, playerId, circle, simulated);
        }
        if (circle.NextFollowerTime <= now)
        {
            circle.NextFollowerTime = TryAddNewFollower(playerId)
                ? now.AddHours(20 + 30 * Machine.Random.NextDouble())
                : now.AddMinutes(3);
        }
        SaveCircle(playerId, circle);
    }

    void CarryOut(PlannedAction action, string playerId, SimulatedCircle circle, SimulatedPlayer simulated)
    {
        if (!action.IsMessage)
        {
            AddSimulatedFollower(playerId, simulated);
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
        messages.TryDeliver(playerId, message);
    }

    void SaveCircle(string playerId, SimulatedCircle circle)
    {
        store.Put(playerId, circle);
        if (presence.IsOnline(playerId))
            nextActionTimes[playerId] = circle.GetNextActionTime();
    }

    /// <summary>
    /// Lets a simulated player of about the same level follow the player, unless some are already waiting for him to
    /// follow back.
    /// </summary>
    bool TryAddNewFollower(string playerId)
    {
        const int MaxPending = 3;
        const int Candidates = 40;
        const int MinLevel = 6;
        FriendRecord record = store.Get<FriendRecord>(playerId);
        int level = store.Find<PlayerCard>(playerId)?.CampaignLevel ?? 1;
        // Players are found by their names, so nobody can follow one who has none.
        if (level < MinLevel || record.Name == "")
            return false;
        if (record.FollowRequesterIds.Count(SimulatedPlayer.IsSimulated) >= MaxPending)
            return false;
        SimulatedPlayer? follower = simulatedPlayers
            .FindNear(level, Candidates, "guest" + playerId)
            .FirstOrDefault(simulated =>
                simulated.IsOnline(clock.UtcNow)
                && !record.Follows.Contains(simulated.Id)
                && !record.Followers.Contains(simulated.Id)
                && !record.RefusedFollowerIds.Contains(simulated.Id)
            );
        if (follower != null)
            AddSimulatedFollower(playerId, follower);
        return follower != null;
    }

    void AddSimulatedFollower(string playerId, SimulatedPlayer simulated)
    {
        FriendRecord record = store.Get<FriendRecord>(playerId);
        if (players.IsBlocked(simulated.Id, playerId) || !record.AddFollower(simulated.Id))
            return;
        store.Put(playerId, record);
        notifications.NotifyOfNewFollower(playerId, record, players.GetInfo(simulated));
    }

    /// <summary>Lets most simulated players follow back. One who is offline does so when he returns.</summary>
    public void LetFollowBack(string playerId, SimulatedPlayer simulated)
    {
        const double FollowBackChance = 0.9;
        if (simulated.GetStableRandom("befriends " + playerId) >= FollowBackChance)
            return;
        SimulatedCircle circle = store.Get<SimulatedCircle>(playerId);
        Schedule(playerId, circle, simulated, TimeSpan.FromMinutes(1 + 4 * Machine.Random.NextDouble()));
    }

    /// <summary>
    /// Lets a simulated player answer a player's message. The first one is nearly always answered, later ones less
    /// often, and several at once get a single answer.
    /// </summary>
    public void Answer(string playerId, string simulatedId, string message)
    {
        const double FirstAnswerChance = 0.95;
        const double LaterAnswerChance = 0.7;
        if (playerId == "" || simulatedPlayers.Find(simulatedId) is not { } simulated)
            return;
        SimulatedCircle circle = store.Get<SimulatedCircle>(playerId);
        bool isFirst = !circle.WriterIds.Contains(simulated.Id);
        circle.SentMessageCount++;
        double chance = isFirst ? FirstAnswerChance : LaterAnswerChance;
        bool willAnswer = simulated.GetStableRandom("answers " + playerId, circle.SentMessageCount) < chance;
        if (!willAnswer)
        {
            store.Put(playerId, circle);
            return;
        }
        circle.WriterIds.Add(simulated.Id);
        TimeSpan delay = TimeSpan.FromSeconds(15 + 60 * Machine.Random.NextDouble());
        string occasion = isFirst ? "hello" : SimulatedChatLines.ChooseOccasion(message);
        Schedule(playerId, circle, simulated, delay, occasion);
    }

    /// <summary>
    /// Plans that a simulated player will write to the player or follow him, as soon as the simulated one is online.
    /// Nothing is planned twice.
    /// </summary>
    /// <param name="occasion">Occasion of the message. Without one, the simulated player follows the player.</param>
    void Schedule(
        string playerId,
        SimulatedCircle circle,
        SimulatedPlayer simulated,
        TimeSpan delay,
        string occasion = ""
    )
    {
        DateTime now = clock.UtcNow;
        // A simulated player who has only just left still reacts. He was online when the player began to write, and the
        // answer could otherwise take hours.
        bool hasJustLeft = now - simulated.GetLastOnlineTime(now) < TimeSpan.FromMinutes(10);
        DateTime start = hasJustLeft ? now : simulated.GetNextOnlineTime(now);
        PlannedAction newAction = new(simulated.Id, start + delay, occasion);
        bool isPlanned = circle.PlannedActions.Exists(action =>
            action.SimulatedId == simulated.Id && action.IsMessage == newAction.IsMessage
        );
        if (!isPlanned)
            circle.PlannedActions.Add(newAction);
        SaveCircle(playerId, circle);
    }
}
