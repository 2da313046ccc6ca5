namespace Vantorix.Server;

/// <summary>
/// Finds players, and knows what each of them may see of the others: name, avatar, and whether they are online. A
/// player whom somebody has blocked always sees him as offline.
/// </summary>
sealed class PlayerDirectory(
    Store store,
    ServerClock clock,
    SimulatedPlayers simulatedPlayers,
    MailService mail,
    MatchResults matchResults,
    Presence presence
)
{
    const int MaxSearchResults = 20;
    const int MaxRecentOpponents = 5;

    /// <summary>
    /// Name and avatar of every player who has ever been here. Kept in memory, so that a search need not read all
    /// records. Filled on first use, by <see cref="Everybody"/>.
    /// </summary>
    Dictionary<string, PlayerInfo>? knownPlayers;

    /// <summary>Updates the name and avatar that others see.</summary>
    public void Update(string id, string name, int avatar) => knownPlayers?[id] = new(id, name, avatar);

    /// <summary>Whether a player has blocked the sender, who never learns of it.</summary>
    public bool IsBlocked(string sender, string recipient) => mail.GetBlockedIds(recipient).Contains(sender);

    /// <summary>Whether a player sees another one as online.</summary>
    public bool IsOnlineFor(string viewer, string id) => GetInfo(id)?.IsOnline == true && !IsBlocked(viewer, id);

    /// <summary>
    /// Finds players by name: first the real ones, then simulated ones, beginning with those of about the same level.
    /// Without a name, suggests opponents from recent matches and players who are online.
    /// </summary>
    public List<PlayerInfo> Search(string id, string name)
    {
        name = name.Trim();
        IEnumerable<PlayerInfo> found = name == "" ? SuggestPlayers(id) : FindByName(id, name).Where(Exists);
        return [.. found.DistinctBy(static player => player.Id).Take(MaxSearchResults)];
    }

    IEnumerable<PlayerInfo> SuggestPlayers(string id)
    {
        IEnumerable<string> recentOpponents = matchResults
            .GetRecentOpponents(id)
            .Distinct()
            .Except(store.Get<FriendRecord>(id).Follows)
            .Except(mail.GetBlockedIds(id))
            .Take(MaxRecentOpponents);
        // Every name contains an empty text, so this finds everybody.
        IEnumerable<PlayerInfo> onlinePlayers = FindByName(id, text: "")
            .Where(static player => player.IsOnline)
            .Where(Exists);
        return GetInfos(id, recentOpponents)
            .Select(static player => player with { HasMetRecently = true })
            .Concat(onlinePlayers);
    }

    /// <summary>
    /// Returns all players whose names contain the text, including those who have deleted their data.
    /// </summary>
    IEnumerable<PlayerInfo> FindByName(string id, string text)
    {
        int level = store.Find<PlayerCard>(id)?.CampaignLevel ?? 1;
        bool Matches(string name) => name.Contains(text, StringComparison.OrdinalIgnoreCase);
        IEnumerable<PlayerInfo> realPlayers = Everybody
            .Values.Where(player => player.Id != id && Matches(player.Name))
            .Select(player => HideStatusIfBlocked(id, WithCurrentStatus(player)));
        IEnumerable<PlayerInfo> simulated = simulatedPlayers
            .All.Where(player => Matches(player.Name))
            .OrderBy(player => Math.Abs(player.Card.CampaignLevel - level))
            .Select(GetInfo);
        return realPlayers.Concat(simulated);
    }

    bool Exists(PlayerInfo player) =>
        SimulatedPlayer.IsSimulated(player.Id) || store.Find<FriendRecord>(player.Id) != null;

    /// <summary>All real players by id, without their current status.</summary>
    Dictionary<string, PlayerInfo> Everybody =>
        knownPlayers ??= store
            .GetAll<FriendRecord>()
            .ToDictionary(
                static player => player.Id,
                static player => new PlayerInfo(player.Id, player.Record.Name, player.Record.Avatar)
            );

    /// <summary>Returns what a player sees of others. Unknown ids are left out.</summary>
    public List<PlayerInfo> GetInfos(string viewer, IEnumerable<string> ids) =>
        [.. ids.Select(GetInfo).OfType<PlayerInfo>().Select(player => HideStatusIfBlocked(viewer, player))];

    /// <summary>Shows a player as offline to those whom he has blocked.</summary>
    PlayerInfo HideStatusIfBlocked(string viewer, PlayerInfo player) =>
        player.IsOnline && IsBlocked(viewer, player.Id) ? player with { IsOnline = false, IsInBattle = false } : player;

    /// <summary>Returns a player with his current status, or null if he is unknown.</summary>
    public PlayerInfo? GetInfo(string id)
    {
        if (simulatedPlayers.Find(id) is { } simulated)
            return GetInfo(simulated);
        return Everybody.GetValueOrDefault(id) is { } player ? WithCurrentStatus(player) : null;
    }

    public PlayerInfo GetInfo(SimulatedPlayer simulated) =>
        new(
            simulated.Id,
            simulated.Name,
            simulated.Card.Avatar,
            simulated.IsOnline(clock.UtcNow),
            simulated.IsInBattle(clock.UtcNow)
        );

    PlayerInfo WithCurrentStatus(PlayerInfo player) =>
        player with
        {
            IsOnline = presence.IsOnline(player.Id),
            IsInBattle = presence.IsInBattle(player.Id),
        };
}
