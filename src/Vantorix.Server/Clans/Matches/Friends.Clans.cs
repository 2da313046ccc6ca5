namespace Vantorix.Server;

// Messages of clans, which reach members wherever they are in the game.
sealed partial class Friends
{
    /// <summary>
    /// Raised when a player answers an invitation that does not come from a friend, but from a clan battle. The handler
    /// gets his id, that of the inviter, and the reason if he has declined. It returns whether it knows the invitation.
    /// </summary>
    public event Func<string, string, InvitationEnd?, bool>? UnknownInvitationAnswered;

    public bool IsOnline(string id) => online.IsOnline(id);

    /// <summary>Whether the first player has blocked the second one, who never learns of it.</summary>
    public bool HasBlocked(string id, string other) => IsBlocked(other, id);

    /// <summary>Notifies a player that his clan's battle has changed. His game then requests the details.</summary>
    public void NotifyClanBattle(string id) => SendToPlayer(id, new SocialResult(SocialProtocol.ClanBattleChanged, 0));

    /// <summary>
    /// Notifies a player that somebody has admitted him to a clan or removed him from it. Returns false if he is
    /// offline.
    /// </summary>
    bool NotifyClanChange(string id)
    {
        ClanInfo? clan = clans.Find(clans.GetPlayer(id).Member.ClanId)?.Info;
        return SendToPlayer(
            id,
            new ClanChangedMessage(SocialProtocol.ClanChanged, clan?.Name ?? "", clan?.Emblem ?? 0)
        );
    }

    /// <summary>Sends an invitation to a fight, its acceptance or its end.</summary>
    public void Notify(string id, object news) => SendToPlayer(id, news);
}
