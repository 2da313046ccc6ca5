namespace Vantorix.Server;

/// <summary>
/// Squads in which friends gather before they enter a race together. They find a squad by its number. Its first member
/// is the leader.
/// </summary>
sealed class Squads(Func<long> clock)
{
    public const int MaxMembers = 4;

    /// <summary>
    /// Limit for open squads, and for the numbers of closed ones. There are only 9000 numbers, and a free one has to be
    /// found quickly.
    /// </summary>
    const int MaxSquads = 2000;

    const int FirstNumber = 1000;
    const int LastNumber = 9999;

    /// <summary>Milliseconds without a sign of life after which a member is removed.</summary>
    const long SilenceTimeout = 20_000;

    public sealed class Squad(int number)
    {
        public int Number => number;

        /// <summary>The members, and when their games last sent something.</summary>
        public List<(RacerInfo Info, long HeardAt)> Members { get; } = [];
    }

    readonly List<Squad> openSquads = [];

    /// <summary>
    /// Numbers of the latest squads that have entered a race. New squads get other numbers, so that the old members can
    /// meet again under theirs.
    /// </summary>
    readonly Queue<int> usedNumbers = [];

    public Squad? FindSquad(string playerId) =>
        openSquads.Find(squad => squad.Members.Exists(member => member.Info.PlayerId == playerId));

    /// <summary>
    /// Adds a player to a squad. Returns null if there is no squad with this number, or if it is full.
    /// </summary>
    public Squad? Enter(int number, RacerInfo player)
    {
        RemoveSilent();
        Squad? squad = openSquads.Find(squad => squad.Number == number);
        if (squad == null)
            return null;
        bool isMember = FindSquad(player.PlayerId) == squad;
        if (squad.Members.Count >= MaxMembers && !isMember)
            return null;
        // Leave the old squad, which can be this one. If he was its only member, it has just been closed.
        Leave(player.PlayerId);
        if (!openSquads.Contains(squad))
            openSquads.Add(squad);
        squad.Members.Add((player, clock()));
        SetLeader(squad);
        return squad;
    }

    /// <summary>Opens a squad with this player as its leader. Returns null if there are too many squads.</summary>
    /// <param name="oldNumber">
    /// Number of a squad that wants to fly again, or 0 for a new one. The first of its players to return opens it, and
    /// the others join him there.
    /// </param>
    public Squad? Open(RacerInfo player, int oldNumber = 0)
    {
        RemoveSilent();
        Leave(player.PlayerId);
        bool hasOldNumber = oldNumber is >= FirstNumber and <= LastNumber;
        if (hasOldNumber && IsOpen(oldNumber))
            return Enter(oldNumber, player);
        if (openSquads.Count >= MaxSquads)
            return null;
        int number = hasOldNumber ? oldNumber : PickFreeNumber();
        openSquads.Add(new(number));
        return Enter(number, player);
    }

    bool IsOpen(int number) => openSquads.Exists(squad => squad.Number == number);

    int PickFreeNumber()
    {
        while (true)
        {
            int number = Machine.Random.Next(FirstNumber, LastNumber + 1);
            if (!usedNumbers.Contains(number) && !IsOpen(number))
                return number;
        }
    }

    public void Leave(string playerId)
    {
        if (FindSquad(playerId) is not { } squad)
            return;
        squad.Members.RemoveAll(member => member.Info.PlayerId == playerId);
        SetLeader(squad);
        if (squad.Members.Count == 0)
            openSquads.Remove(squad);
    }

    /// <summary>Removes a squad that has entered a race.</summary>
    public void Close(Squad squad)
    {
        openSquads.Remove(squad);
        usedNumbers.Enqueue(squad.Number);
        if (usedNumbers.Count > MaxSquads)
            usedNumbers.Dequeue();
    }

    /// <summary>
    /// Records that a member's game is still there. Members who are not heard for too long are removed.
    /// </summary>
    public void MarkActive(Squad squad, string playerId)
    {
        int index = squad.Members.FindIndex(member => member.Info.PlayerId == playerId);
        squad.Members[index] = (squad.Members[index].Info, clock());
        RemoveSilent();
    }

    static void SetLeader(Squad squad)
    {
        foreach ((RacerInfo member, _) in squad.Members)
            member.IsSquadLeader = member == squad.Members[0].Info;
    }

    void RemoveSilent()
    {
        string[] silentPlayerIds =
        [
            .. openSquads
                .SelectMany(static squad => squad.Members)
                .Where(member => clock() - member.HeardAt > SilenceTimeout)
                .Select(static member => member.Info.PlayerId),
        ];
        foreach (string playerId in silentPlayerIds)
            Leave(playerId);
    }
}
