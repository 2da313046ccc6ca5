namespace Vantorix.Server;

/// <summary>
/// Tells players when others follow them, and when those whom they know come online, leave, or enter a battle.
/// </summary>
sealed class FriendNotifications(
    Store store,
    MailService mail,
    TurnQueue turns,
    Presence presence,
    PlayerDirectory players,
    ContactLimits limits
)
{
    /// <summary>How long followers wait for a player's new battle status if they have only just received one.</summary>
    static readonly TimeSpan BattleStatusDelay = TimeSpan.FromSeconds(5);

    /// <summary>Players whose followers will soon be told whether they are in a battle.</summary>
    readonly HashSet<string> pendingBattleStatus = [];

    /// <summary>Tells a player's followers whether he is online, and whether he is in a battle.</summary>
    /// <param name="id">The player whose status has changed.</param>
    public void SendStatusToFollowers(string id, FriendRecord record, bool isOnline)
    {
        // Players whom he has blocked continue to see him as offline.
        IReadOnlyCollection<string> blockedIds = mail.GetBlockedIds(id);
        // The players whom he follows have seen him online too, so tell them that he has left.
        IEnumerable<string> recipients = isOnline ? record.Followers : record.Followers.Union(record.Follows);
        foreach (string recipient in recipients.Where(recipient => !blockedIds.Contains(recipient)))
            presence.SendTo(
                recipient,
                new FriendStatusMessage(
                    SocialProtocol.FriendStatus,
                    id,
                    record.Name,
                    record.Avatar,
                    isOnline,
                    presence.IsInBattle(id)
                )
            );
    }

    /// <summary>
    /// Tells a player's followers whether he is in a battle. If this changes too often, they receive only the latest
    /// state, a little later.
    /// </summary>
    public void SendBattleStatusToFollowers(string id)
    {
        if (limits.AllowMessage(id, "fights"))
            SendStatusToFollowers(id, store.Get<FriendRecord>(id), isOnline: true);
        else if (pendingBattleStatus.Add(id))
            turns.RunLater(
                BattleStatusDelay,
                () =>
                {
                    if (pendingBattleStatus.Remove(id) && presence.IsOnline(id))
                        SendBattleStatusToFollowers(id);
                }
            );
    }

    /// <summary>If another player is online, tells a game so.</summary>
    public void SendStatusIfOnline(LiveConnection connection, string otherId)
    {
        if (players.IsOnlineFor(connection.PlayerId, otherId) && players.GetInfo(otherId) is { } other)
            connection.SendJson(CreateStatusMessage(other));
    }

    /// <summary>Notifies a player of a new follower, unless he has refused that follower before.</summary>
    public void NotifyOfNewFollower(string id, FriendRecord record, PlayerInfo follower)
    {
        if (!record.RefusedFollowerIds.Contains(follower.Id) && !players.IsBlocked(follower.Id, id))
            presence.SendTo(id, CreateStatusMessage(follower) with { Code = SocialProtocol.Followed });
    }

    /// <summary>Tells a player that the status of somebody whom he follows has changed.</summary>
    public void NotifyOfChangedStatus(string id, PlayerInfo followed) =>
        presence.SendTo(id, CreateStatusMessage(followed));

    static FriendStatusMessage CreateStatusMessage(PlayerInfo player) =>
        new(SocialProtocol.FriendStatus, player.Id, player.Name, player.Avatar, player.IsOnline, player.IsInBattle);
}
