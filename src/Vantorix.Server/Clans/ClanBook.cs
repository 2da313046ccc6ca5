using System.Globalization;

namespace Vantorix.Server;

public sealed class Clan
{
    public ClanInfo info = new();
    public List<string> members = [];
    public List<string> asking = [];

    /// <summary>Simulated players who were rejected, and when the next one asks to join.</summary>
    public List<string> refused = [];
    public long nextAsking;

    public List<ClanAid> aids = [];
}

/// <summary>Clan record of a player. What he has earned stays with him when he changes clans.</summary>
public sealed class ClanMate
{
    public MemberInfo member = new();

    /// <summary>By clan: when he asked to join, and the fee that he has paid for it.</summary>
    public Dictionary<int, long> asked = [];
    public Dictionary<int, int> fees = [];

    public int joined;
    public int attended;
    public int donated;
    public int honoured;
    public int askedOn;
    public int gaveOn;
    public int gave;
    public int week;
    public int claimed;

    /// <summary>Day in the clan market, and the counters for that day.</summary>
    public int marketDay;
    public int renewed;
    public int forTreasury;
    public int bought;

    /// <summary>
    /// Item that was given to the player, but not collected before he left his clan. He receives it in the next one.
    /// </summary>
    public ClanAid? kept;

    /// <summary>Clans that he has left, latest first. Their bosses may still owe him awards.</summary>
    public List<int> former = [];

    /// <summary>
    /// Points by source, week by week, latest first; and the ids of the last reports that were counted.
    /// </summary>
    public int[] given = [];
    public string[] reports = [];

    /// <summary>
    /// The running month and its points, points of the month before, points of earlier months that were never paid, and
    /// the last month that was paid.
    /// </summary>
    public int month;
    public int monthPoints;
    public int pointsBefore;
    public int unpaid;
    public int paidMonth;

    /// <summary>Rewards of past months, latest first.</summary>
    public List<MemberRewardHistory> months = [];

    /// <summary>Id of the purchase of the last clan pass.</summary>
    public string pass = "";
}

/// <summary>All clans and their members, and rules that all clan requests share.</summary>
public sealed class ClanBook(Store store, ServerClock clock, SimulatedPlayers simulatedPlayers, PostOffice post)
{
    const string Board = "clans";
    const string LastNumberId = "clan:number";
    const int InitialSize = 20;
    const int MaxFormerClans = 3;

    sealed class LastNumber
    {
        public int value;
    }

    /// <summary>The colon makes sure that no player id looks like this.</summary>
    internal static string Key(int id) => "clan:" + id.ToString(CultureInfo.InvariantCulture);

    public int Today => (int)(clock.UtcNow - DateTime.UnixEpoch).TotalDays;

    public long Now => clock.UtcMilliseconds;

    public bool IsOver(long until, long longest) => clock.IsOver(until, longest);

    public static Refusal RefusalFor(ClanStt why) => new((int)why);

    /// <summary>
    /// Tells a player that others have admitted him to a clan or removed him. Returns false if he is offline. Set by
    /// <see cref="Friends"/>.
    /// </summary>
    public Func<string, bool>? NotifyPlayer { get; set; }

    public Clan? Find(int id) => id == 0 ? null : store.Find<Clan>(Key(id));

    public Clan Get(int id) => Find(id) ?? throw RefusalFor(ClanStt.CLAN_NOT_EXIST);

    /// <summary>
    /// Returns a player's clan record. If his clan no longer exists or has removed him, it says that he has none.
    /// </summary>
    public ClanMate GetMate(string id)
    {
        ClanMate mate = store.Get<ClanMate>(id);
        mate.member.userId = id;
        // The name is missing if he has never opened the clan screen.
        if (mate.member.name == "" && store.Find<FriendBook>(id) is { } known)
        {
            mate.member.name = known.name;
            mate.member.avaOff = known.avatar;
        }
        if (Find(mate.member.clanId)?.members.Contains(id) != true)
        {
            mate.member.clanId = 0;
            mate.member.memberType = MemberType.NOT_JOIN;
        }
        return mate;
    }

    /// <summary>Returns the sender's clan and his record. Refuses the request if he has no clan.</summary>
    public (Clan Clan, ClanMate Mate) Own(Call call)
    {
        ClanMate mate = GetMate(call.Id);
        return (Find(mate.member.clanId) ?? throw RefusalFor(ClanStt.USER_NOT_JOIN_CLAN), mate);
    }

    /// <summary>Like <see cref="Own"/>, but also refuses members without one of these roles.</summary>
    public (Clan Clan, ClanMate Mate) RequireRole(Call call, params MemberType[] roles)
    {
        (Clan clan, ClanMate mate) = Own(call);
        return roles.Contains(mate.member.memberType) ? (clan, mate) : throw RefusalFor(ClanStt.FORBIDDEN_ACCESS);
    }

    public void Put(ClanMate mate) => store.Put(mate.member.userId, mate);

    public void Put(Clan clan)
    {
        clan.info.memberCount = clan.members.Count;
        store.Put(Key(clan.info.clanId), clan);
        store.SetScore(Board, Key(clan.info.clanId), clan.info.clanPoint);
    }

    public int RankOf(int clan) => store.PlaceOf(Board, Key(clan));

    /// <summary>Returns the members, best first. Players with a deleted account are removed.</summary>
    public List<ClanMate> GetMates(Clan clan)
    {
        List<ClanMate> mates =
        [
            .. clan
                .members.Select(store.Find<ClanMate>)
                .OfType<ClanMate>()
                .OrderByDescending(static mate => mate.member.point),
        ];
        foreach (ClanMate mate in mates.Where(static mate => SimulatedPlayer.IsSimulated(mate.member.userId)))
            mate.member.actTime = ServerClock.ToMilliseconds(
                simulatedPlayers.Find(mate.member.userId)!.LastOnline(clock.UtcNow)
            );
        if (mates.Count < clan.members.Count)
        {
            clan.members = [.. mates.Select(static mate => mate.member.userId)];
            Put(clan);
        }
        return mates;
    }

    /// <summary>Appoints a new leader if the clan has none, if possible a real player.</summary>
    /// <param name="mates">All members, best first.</param>
    public void EnsureLeader(Clan clan, List<ClanMate> mates)
    {
        if (mates.Count == 0 || mates.Exists(static mate => mate.member.memberType == MemberType.LEADER))
            return;
        ClanMate heir = mates.Find(static mate => !SimulatedPlayer.IsSimulated(mate.member.userId)) ?? mates[0];
        heir.member.memberType = MemberType.LEADER;
        Put(heir);
        SendMail(heir.member.userId, clan, "mail_clan_role", "mail_clan_handed");
    }

    /// <summary>Best first.</summary>
    public IEnumerable<ClanInfo> TopClans(int count)
    {
        CreateSimulatedClans();
        return store
            .Top(Board, count)
            .Select(place => store.Find<Clan>(place.Id))
            .OfType<Clan>()
            .Select(static clan => clan.info);
    }

    public IEnumerable<Clan> All()
    {
        CreateSimulatedClans();
        return store.All<Clan>("clan:").Select(static found => found.Record);
    }

    public IEnumerable<ClanInfo> Search(string name) =>
        All()
            .Select(static clan => clan.info)
            .Where(info => info.name.Contains(name, StringComparison.OrdinalIgnoreCase))
            .OrderByDescending(static info => info.clanPoint);

    public Clan Create(ClanInfo wish, ClanMate leader)
    {
        LastNumber number = store.Get<LastNumber>(LastNumberId);
        number.value++;
        store.Put(LastNumberId, number);
        Clan clan = new()
        {
            info = new ClanInfo
            {
                clanId = number.value,
                name = wish.name,
                maxSize = InitialSize,
            },
        };
        ApplySettings(clan.info, wish);
        Admit(clan, leader, MemberType.LEADER);
        return clan;
    }

    /// <summary>Shows the clan on the player's card.</summary>
    void SetClanOnCard(string id, Clan? clan)
    {
        string name = clan?.info.name ?? "";
        int avatar = clan?.info.avatar ?? 0;
        UserScore? simulatedCard = simulatedPlayers.Find(id)?.Card;
        UserScore? card = simulatedCard ?? store.Find<UserScore>(id);
        if (card == null || (card.clanName, card.clanAvatar) == (name, avatar))
            return;
        card.clanName = name;
        card.clanAvatar = avatar;
        if (simulatedCard == null)
            store.Put(id, card);
    }

    public void SetClanOnCards(Clan clan) => clan.members.ForEach(id => SetClanOnCard(id, clan));

    /// <summary>
    /// The cards of simulated players are created at each start, so their clans have to be set again.
    /// </summary>
    public void SetClanOnCards()
    {
        CreateSimulatedClans();
        foreach ((_, Clan clan) in store.All<Clan>("clan:"))
            SetClanOnCards(clan);
    }

    /// <summary>Sets everything that the leaders of a clan can edit. Numbers are rounded down to valid steps.</summary>
    public static void ApplySettings(ClanInfo clan, ClanInfo wish)
    {
        clan.description = PlayerCards.CleanMessage(wish.description, ClanRules.LongestDescription);
        clan.avatar = Math.Clamp(wish.avatar, 0, 2 * ClanRules.Emblems - 1);
        clan.joinFee = Math.Clamp(wish.joinFee, 0, ClanRules.MostGold) / ClanRules.Donation * ClanRules.Donation;
        clan.reqLevel =
            Math.Clamp(wish.reqLevel, 0, ClanRules.HighestLevelNeeded) / ClanRules.LevelStep * ClanRules.LevelStep;
    }

    public void Admit(Clan clan, ClanMate mate, MemberType role = MemberType.MEMBER)
    {
        if (clan.members.Count >= clan.info.maxSize)
            throw RefusalFor(ClanStt.CLAN_IS_FULL);
        if (mate.fees.Remove(clan.info.clanId, out int fee))
            clan.info.clanGold += ClanRules.ToTreasury(fee);
        foreach (int otherId in mate.asked.Keys.Where(id => id != clan.info.clanId).ToArray())
        {
            WithdrawRequest(mate, otherId);
            if (Find(otherId) is { } other && other.asking.Remove(mate.member.userId))
                Put(other);
        }
        mate.asked.Clear();
        clan.asking.Remove(mate.member.userId);
        clan.members.Add(mate.member.userId);
        if (mate.kept is { } aid)
        {
            aid.userId = mate.member.userId;
            clan.aids.Add(aid);
            mate.kept = null;
        }
        mate.member.clanId = clan.info.clanId;
        mate.member.memberType = role;
        mate.joined = Today;
        Put(mate);
        Put(clan);
        SetClanOnCard(mate.member.userId, clan);
    }

    /// <summary>
    /// Withdraws the player's request to join, and refunds his fee by mail. Returns false if he had paid none.
    /// </summary>
    public bool WithdrawRequest(ClanMate mate, int clan)
    {
        mate.asked.Remove(clan);
        if (!mate.fees.Remove(clan, out int fee) || fee == 0)
            return false;
        post.Deliver(
            mate.member.userId,
            new()
            {
                title = "mail_clan_fee",
                text = "mail_clan_fee_text",
                itemsType = [InboxItem.GOLD],
                itemsAmount = [fee],
            }
        );
        return true;
    }

    /// <summary>Sends him a message, because this was not his own decision.</summary>
    public void Refuse(ClanMate mate, Clan clan)
    {
        if (!WithdrawRequest(mate, clan.info.clanId))
            SendMail(mate.member.userId, clan, "mail_clan_refused", "mail_clan_refused_text");
    }

    /// <summary>Sends a player a system message about a clan.</summary>
    public void SendMail(string to, Clan clan, string title, string text) =>
        post.Deliver(
            to,
            new()
            {
                title = title,
                text = text,
                values = [clan.info.name],
            }
        );

    /// <summary>Removes a member. The clan ends with its last one.</summary>
    public void Dismiss(Clan clan, ClanMate mate)
    {
        clan.members.Remove(mate.member.userId);
        mate.kept = clan.aids.Find(aid => aid.userId == mate.member.userId && aid.approved);
        clan.aids.RemoveAll(aid => aid.userId == mate.member.userId);
        mate.former = [clan.info.clanId, .. mate.former.Where(id => id != clan.info.clanId).Take(MaxFormerClans - 1)];
        mate.member.clanId = 0;
        mate.member.memberType = MemberType.NOT_JOIN;
        Put(mate);
        SetClanOnCard(mate.member.userId, null);
        if (clan.members.Count == 0)
            End(clan);
        else
            Put(clan);
    }

    void End(Clan clan)
    {
        foreach (ClanMate applicant in clan.asking.Select(GetMate))
        {
            Refuse(applicant, clan);
            Put(applicant);
        }
        store.DeleteOwner(Key(clan.info.clanId));
    }

    /// <summary>
    /// Removes a player who deletes his account from his clan, and from the lists of players who want to join one.
    /// </summary>
    public void RemoveDeletedPlayer(string id)
    {
        ClanMate mate = GetMate(id);
        foreach (Clan askedClan in mate.asked.Keys.Select(Find).OfType<Clan>())
        {
            askedClan.asking.Remove(id);
            Put(askedClan);
        }
        if (Find(mate.member.clanId) is not { } clan)
            return;
        Dismiss(clan, mate);
        EnsureLeader(clan, GetMates(clan));
    }

    /// <summary>
    /// Adds clan points. They are doubled if the player had a clan pass on that day, even if it has ended since.
    /// </summary>
    public void AddPoints(Clan clan, ClanMate mate, int points, int? day = null)
    {
        long earnedAt = day is { } past && past < Today ? past * TimeSpan.MillisecondsPerDay : Now;
        if (mate.member.subEnd > earnedAt)
            points *= 2;
        ClanMonths.StartMonth(mate, ClanMonths.Of(clock.UtcNow));
        mate.monthPoints += points;
        mate.member.point += points;
        clan.info.clanPoint += points;
        Put(mate);
        Put(clan);
    }

    /// <summary>Names of the simulated clans, each with an emblem that suits it.</summary>
    static readonly (string Name, int Emblem)[] SimulatedClans =
    [
        ("Nova Guard", 7),
        ("Iron Comets", 1),
        ("Void Runners", 9),
        ("Star Foxes", 0),
        ("Solar Tide", 12),
        ("Night Orbit", 15),
        ("Quasar Pack", 4),
        ("Red Horizon", 17),
        ("Zenith", 19),
        ("Lost Signal", 18),
        ("Moon Wolves", 8),
        ("Aurora", 11),
    ];

    /// <summary>Creates the clan record of a simulated player who has never been in a clan.</summary>
    public static ClanMate MateOf(SimulatedPlayer player) =>
        new()
        {
            member = new MemberInfo
            {
                userId = player.Id,
                name = player.Name,
                avaOff = player.Card.offlineAvatar,
            },
        };

    /// <summary>
    /// Creates a dozen clans of simulated players, so that not even the first player finds an empty list.
    /// </summary>
    void CreateSimulatedClans()
    {
        const int FewestMembers = 7;
        const int MostPoints = 40_000;
        if (store.Find<LastNumber>(LastNumberId) != null)
            return;
        for (int i = 0; i < SimulatedClans.Length; i++)
        {
            ClanInfo info = new()
            {
                name = SimulatedClans[i].Name,
                avatar = SimulatedClans[i].Emblem,
                reqLevel = i % 4 * ClanRules.LevelStep,
            };
            Clan? clan = null;
            // Clans have different sizes, in no obvious order.
            int memberCount = FewestMembers + i * 5 % 13;
            for (int k = 0; k < memberCount; k++)
            {
                SimulatedPlayer player = simulatedPlayers.All[i + k * SimulatedClans.Length];
                ClanMate mate = MateOf(player);
                if (clan == null)
                    clan = Create(info, mate);
                else
                    Admit(clan, mate);
                AddPoints(clan, mate, (int)(MostPoints * player.Skill * player.Chance("clan")));
            }
        }
    }
}
