namespace Vantorix.Server;

// Clans reach their members wherever those are in the game.
sealed partial class Friends
{
    /// <summary>Who has answered whom, and why not, if it was no. True where the question was known.</summary>
    public event Func<string, string, InvitationEnd?, bool>? Answered;

    public bool IsOnline(string id) => online.Has(id);

    /// <summary>Whoever is blocked is not heard, and learns nothing of it.</summary>
    public bool HasBlocked(string id, string other) => IsBlocked(other, id);

    /// <summary>Something has changed about his clan's battle: his game asks what.</summary>
    public void Ring(string id) => PassOn(id, new SocketResBase(SocialDoor.ClanBattle, 0));

    /// <summary>Others have let him into a clan, or removed him from it.</summary>
    bool TellChange(string id)
    {
        ClanInfo? clan = clans.Find(clans.Mate(id).member.clanId)?.info;
        return PassOn(id, new ClanChanged(SocialDoor.ClanChanged, clan?.name ?? "", clan?.avatar ?? 0));
    }

    /// <summary>A question for a fight, its yes, or its end.</summary>
    public void Tell(string id, object news) => PassOn(id, news);
}
