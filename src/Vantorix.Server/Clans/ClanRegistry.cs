using System.Globalization;
using System.Text.Json.Serialization;

namespace Vantorix.Server;

public sealed class Clan
{
    [JsonPropertyName("info")]
    public ClanInfo Info = new();

    [JsonPropertyName("members")]
    public List<string> MemberIds = [];

    [JsonPropertyName("asking")]
    public List<string> ApplicantIds = [];

    /// <summary>Simulated players who were rejected or removed, and do not ask again.</summary>
    [JsonPropertyName("refused")]
    public List<string> RejectedSimulatedIds = [];

    /// <summary>When the next simulated player asks to join.</summary>
    [JsonPropertyName("nextAsking")]
    public long NextSimulatedRequestTime;

    [JsonPropertyName("aids")]
    public List<ClanAid> AidRequests = [];
}

/// <summary>
/// Clan record of a player. What he has earned stays with him when he changes clans. Days are counted from 1970.
/// </summary>
[StoredAs("ClanMate")]
public sealed class ClanMateRecord
{
    [JsonPropertyName("member")]
    public ClanMember Member = new();

    /// <summary>When he asked to join each of the clans that have not answered yet.</summary>
    [JsonPropertyName("asked")]
    public Dictionary<int, long> JoinRequestTimesByClan = [];

    /// <summary>Fees that he has paid with these requests.</summary>
    [JsonPropertyName("fees")]
    public Dictionary<int, int> PaidFeesByClan = [];

    [JsonPropertyName("joined")]
    public int JoinDay;

    [JsonPropertyName("attended")]
    public int LastCheckInDay;

    [JsonPropertyName("donated")]
    public int LastDonationDay;

    [JsonPropertyName("honoured")]
    public int LastVipPointsDay;

    [JsonPropertyName("askedOn")]
    public int LastAidRequestDay;

    [JsonPropertyName("gaveOn")]
    public int LastGiftDay;

    [JsonPropertyName("gave")]
    public int GiftsOnLastDay;

    /// <summary>The latest week in <see cref="PointsByWeekAndSource"/>.</summary>
    [JsonPropertyName("week")]
    public int PointsWeek;

    [JsonPropertyName("claimed")]
    public int ClaimedAwardCount;

    /// <summary>The day for which the next three fields count.</summary>
    [JsonPropertyName("marketDay")]
    public int MarketDay;

    [JsonPropertyName("renewed")]
    public int RerollCount;

    [JsonPropertyName("forTreasury")]
    public int TreasuryGoldAdded;

    [JsonPropertyName("bought")]
    public int ClanGoldBought;

    /// <summary>
    /// Item that was given to the player, but not collected before he left his clan. He receives it in the next one.
    /// </summary>
    [JsonPropertyName("kept")]
    public ClanAid? UncollectedAid;

    /// <summary>Clans that he has left, latest first. Their bosses may still owe him awards.</summary>
    [JsonPropertyName("former")]
    public List<int> FormerClanIds = [];

    /// <summary>
    /// Points that he has earned from each <see cref="ClanPointSource"/>, week by week. The latest week comes first.
    /// </summary>
    [JsonPropertyName("given")]
    public int[] PointsByWeekAndSource = [];

    /// <summary>The last reports of points that were counted, latest first.</summary>
    [JsonPropertyName("reports")]
    public string[] CountedReportIds = [];

    [JsonPropertyName("month")]
    public int CurrentMonth;

    [JsonPropertyName("monthPoints")]
    public int CurrentMonthPoints;

    [JsonPropertyName("pointsBefore")]
    public int PreviousMonthPoints;

    /// <summary>Points of still earlier months for which he was never rewarded.</summary>
    [JsonPropertyName("unpaid")]
    public int OlderUnpaidPoints;

    [JsonPropertyName("paidMonth")]
    public int LastPaidMonth;

    /// <summary>Latest first.</summary>
    [JsonPropertyName("months")]
    public List<ClanMonthReward> MonthRewards = [];

    [JsonPropertyName("pass")]
    public string LastPassPurchaseId = "";
}

/// <summary>All clans and their members, and rules that all clan requests share.</summary>
public sealed class ClanRegistry(Store store, ServerClock clock, SimulatedPlayers simulatedPlayers, MailService mail)
{
    const string Board = "clans";
    const string LastNumberId = "clan:number";
    const int InitialSize = 20;
    const int MaxFormerClans = 3;

    /// <summary>Number of the clan that was created last.</summary>
    sealed class LastNumber
    {
        [JsonPropertyName("value")]
        public int Value;
    }

    /// <summary>The colon makes sure that no player id looks like this.</summary>
    internal static string Key(int id) => "clan:" + id.ToString(CultureInfo.InvariantCulture);

    /// <summary>Days since 1970.</summary>
    public int Today => (int)(clock.UtcNow - DateTime.UnixEpoch).TotalDays;

    public long Now => clock.UtcMilliseconds;

    /// <inheritdoc cref="ServerClock.IsOver(long, long)"/>
    public bool IsOver(long until, long longest) => clock.IsOver(until, longest);

    public static Refusal RefusalFor(ClanStatusCode reason) => new((int)reason);

    /// <summary>
    /// Tells a player that others have admitted him to a clan or removed him. Returns false if he is offline. Set by
    /// <see cref="Friends"/>.
    /// </summary>
    public Func<string, bool>? NotifyPlayer { get; set; }

    public Clan? Find(int id) => id == 0 ? null : store.Find<Clan>(Key(id));

    public Clan Get(int id) => Find(id) ?? throw RefusalFor(ClanStatusCode.ClanNotExist);

    /// <summary>
    /// Returns a player's clan record. If his clan no longer exists or has removed him, it says that he has none.
    /// </summary>
    public ClanMateRecord GetMate(string id)
    {
        ClanMateRecord mate = store.Get<ClanMateRecord>(id);
        mate.Member.UserId = id;
        // The name is missing if he has never opened the clan screen.
        if (mate.Member.Name == "" && store.Find<FriendRecord>(id) is { } friends)
        {
            mate.Member.Name = friends.Name;
            mate.Member.Avatar = friends.Avatar;
        }
        bool isInClan = Find(mate.Member.ClanId)?.MemberIds.Contains(id) == true;
        if (!isInClan)
        {
            mate.Member.ClanId = 0;
            mate.Member.Role = ClanRole.NOT_JOIN;
        }
        return mate;
    }

    /// <summary>Returns the sender's clan and his record. Refuses the request if he has no clan.</summary>
    public (Clan Clan, ClanMateRecord Mate) RequireClan(Call call)
    {
        ClanMateRecord mate = GetMate(call.PlayerId);
        Clan clan = Find(mate.Member.ClanId) ?? throw RefusalFor(ClanStatusCode.UserNotJoinClan);
        return (clan, mate);
    }

    /// <summary>Like <see cref="RequireClan"/>, but also refuses members without one of these roles.</summary>
    public (Clan Clan, ClanMateRecord Mate) RequireRole(Call call, params ClanRole[] roles)
    {
        (Clan clan, ClanMateRecord mate) = RequireClan(call);
        return roles.Contains(mate.Member.Role) ? (clan, mate) : throw RefusalFor(ClanStatusCode.ForbiddenAccess);
    }

    public void Put(ClanMateRecord mate) => store.Put(mate.Member.UserId, mate);

    public void Put(Clan clan)
    {
        clan.Info.MemberCount = clan.MemberIds.Count;
        store.Put(Key(clan.Info.Id), clan);
        store.SetScore(Board, Key(clan.Info.Id), clan.Info.Points);
    }

    public int RankOf(int clan) => store.PlaceOf(Board, Key(clan));

    /// <summary>Returns the members, best first. Players with a deleted account are removed.</summary>
    public List<ClanMateRecord> GetMates(Clan clan)
    {
        List<ClanMateRecord> mates =
        [
            .. clan
                .MemberIds.Select(store.Find<ClanMateRecord>)
                .OfType<ClanMateRecord>()
                .OrderByDescending(static mate => mate.Member.ClanPoints),
        ];
        foreach (ClanMateRecord mate in mates.Where(static mate => SimulatedPlayer.IsSimulated(mate.Member.UserId)))
            mate.Member.LastVisitTime = ServerClock.ToMilliseconds(
                simulatedPlayers.Find(mate.Member.UserId)!.LastOnline(clock.UtcNow)
            );
        if (mates.Count < clan.MemberIds.Count)
        {
            clan.MemberIds = [.. mates.Select(static mate => mate.Member.UserId)];
            Put(clan);
        }
        return mates;
    }

    /// <summary>Appoints a new leader if the clan has none, if possible a real player.</summary>
    /// <param name="mates">All members, best first.</param>
    public void EnsureLeader(Clan clan, List<ClanMateRecord> mates)
    {
        if (mates.Count == 0 || mates.Exists(static mate => mate.Member.Role == ClanRole.LEADER))
            return;
        ClanMateRecord? bestRealPlayer = mates.Find(static mate => !SimulatedPlayer.IsSimulated(mate.Member.UserId));
        ClanMateRecord newLeader = bestRealPlayer ?? mates[0];
        newLeader.Member.Role = ClanRole.LEADER;
        Put(newLeader);
        SendMail(newLeader.Member.UserId, clan, "mail_clan_role", "mail_clan_handed");
    }

    /// <summary>Best first.</summary>
    public IEnumerable<ClanInfo> TopClans(int count)
    {
        CreateSimulatedClans();
        return store
            .Top(Board, count)
            .Select(place => store.Find<Clan>(place.Id))
            .OfType<Clan>()
            .Select(static clan => clan.Info);
    }

    public IEnumerable<Clan> All()
    {
        CreateSimulatedClans();
        return store.All<Clan>("clan:").Select(static found => found.Record);
    }

    public IEnumerable<ClanInfo> Search(string name) =>
        All()
            .Select(static clan => clan.Info)
            .Where(info => info.Name.Contains(name, StringComparison.OrdinalIgnoreCase))
            .OrderByDescending(static info => info.Points);

    public Clan Create(ClanInfo settings, ClanMateRecord leader)
    {
        LastNumber number = store.Get<LastNumber>(LastNumberId);
        number.Value++;
        store.Put(LastNumberId, number);
        Clan clan = new()
        {
            Info = new ClanInfo
            {
                Id = number.Value,
                Name = settings.Name,
                MaxMemberCount = InitialSize,
            },
        };
        ApplySettings(clan.Info, settings);
        Admit(clan, leader, ClanRole.LEADER);
        return clan;
    }

    /// <summary>Shows the clan on the player's card, or none.</summary>
    void SetClanOnCard(string id, Clan? clan)
    {
        string name = clan?.Info.Name ?? "";
        int emblem = clan?.Info.Emblem ?? 0;
        // Cards of simulated players are not stored.
        PlayerScore? simulatedCard = simulatedPlayers.Find(id)?.Card;
        PlayerScore? card = simulatedCard ?? store.Find<PlayerScore>(id);
        if (card == null || (card.ClanName == name && card.ClanEmblem == emblem))
            return;
        card.ClanName = name;
        card.ClanEmblem = emblem;
        if (simulatedCard == null)
            store.Put(id, card);
    }

    public void SetClanOnCards(Clan clan) => clan.MemberIds.ForEach(id => SetClanOnCard(id, clan));

    /// <summary>
    /// Shows every clan on the cards of its members. Needed at each start, because the cards of simulated players are
    /// created anew.
    /// </summary>
    public void SetClanOnCards()
    {
        CreateSimulatedClans();
        foreach ((_, Clan clan) in store.All<Clan>("clan:"))
            SetClanOnCards(clan);
    }

    /// <summary>Sets everything that the leaders of a clan can edit. Numbers are rounded down to valid steps.</summary>
    public static void ApplySettings(ClanInfo clan, ClanInfo settings)
    {
        static int LimitAndRound(int value, int max, int step) => Math.Clamp(value, 0, max) / step * step;
        clan.Description = PlayerCards.CleanMessage(settings.Description, ClanRules.MaxDescriptionLength);
        clan.Emblem = Math.Clamp(settings.Emblem, 0, 2 * ClanRules.CommonEmblemCount - 1);
        clan.JoinFee = LimitAndRound(settings.JoinFee, ClanRules.MaxDonatedGold, ClanRules.DonationStep);
        clan.RequiredLevel = LimitAndRound(
            settings.RequiredLevel,
            ClanRules.MaxRequiredLevel,
            ClanRules.RequiredLevelStep
        );
    }

    /// <summary>Adds a member, and ends his requests to join other clans.</summary>
    public void Admit(Clan clan, ClanMateRecord mate, ClanRole role = ClanRole.MEMBER)
    {
        if (clan.MemberIds.Count >= clan.Info.MaxMemberCount)
            throw RefusalFor(ClanStatusCode.ClanIsFull);
        if (mate.PaidFeesByClan.Remove(clan.Info.Id, out int fee))
            clan.Info.TreasuryGold += ClanRules.TreasuryGoldFor(fee);
        foreach (int otherId in mate.JoinRequestTimesByClan.Keys.Where(id => id != clan.Info.Id).ToArray())
        {
            WithdrawRequest(mate, otherId);
            if (Find(otherId) is { } other && other.ApplicantIds.Remove(mate.Member.UserId))
                Put(other);
        }
        mate.JoinRequestTimesByClan.Clear();
        clan.ApplicantIds.Remove(mate.Member.UserId);
        clan.MemberIds.Add(mate.Member.UserId);
        if (mate.UncollectedAid is { } aid)
        {
            aid.UserId = mate.Member.UserId;
            clan.AidRequests.Add(aid);
            mate.UncollectedAid = null;
        }
        mate.Member.ClanId = clan.Info.Id;
        mate.Member.Role = role;
        mate.JoinDay = Today;
        Put(mate);
        Put(clan);
        SetClanOnCard(mate.Member.UserId, clan);
    }

    /// <summary>
    /// Withdraws the player's request to join, and refunds his fee by mail. Returns false if he had paid none.
    /// </summary>
    public bool WithdrawRequest(ClanMateRecord mate, int clan)
    {
        mate.JoinRequestTimesByClan.Remove(clan);
        if (!mate.PaidFeesByClan.Remove(clan, out int fee) || fee == 0)
            return false;
        mail.Deliver(
            mate.Member.UserId,
            new()
            {
                Title = "mail_clan_fee",
                Text = "mail_clan_fee_text",
                Items = [MailItem.GOLD],
                ItemAmounts = [fee],
            }
        );
        return true;
    }

    /// <summary>
    /// Withdraws the player's request to join. As this is not his own decision, he learns of it by mail: from the
    /// refund of his fee, or from a message if he has paid none.
    /// </summary>
    public void RejectApplicant(ClanMateRecord mate, Clan clan)
    {
        if (!WithdrawRequest(mate, clan.Info.Id))
            SendMail(mate.Member.UserId, clan, "mail_clan_refused", "mail_clan_refused_text");
    }

    /// <summary>Sends a player a system message about a clan.</summary>
    public void SendMail(string to, Clan clan, string title, string text) =>
        mail.Deliver(
            to,
            new()
            {
                Title = title,
                Text = text,
                PlaceholderValues = [clan.Info.Name],
            }
        );

    /// <summary>Removes a member. Without its last one, the clan ends.</summary>
    public void RemoveMember(Clan clan, ClanMateRecord mate)
    {
        clan.MemberIds.Remove(mate.Member.UserId);
        mate.UncollectedAid = clan.AidRequests.Find(aid => aid.UserId == mate.Member.UserId && aid.IsGiven);
        clan.AidRequests.RemoveAll(aid => aid.UserId == mate.Member.UserId);
        mate.FormerClanIds =
        [
            clan.Info.Id,
            .. mate.FormerClanIds.Where(id => id != clan.Info.Id).Take(MaxFormerClans - 1),
        ];
        mate.Member.ClanId = 0;
        mate.Member.Role = ClanRole.NOT_JOIN;
        Put(mate);
        SetClanOnCard(mate.Member.UserId, null);
        if (clan.MemberIds.Count == 0)
            Disband(clan);
        else
            Put(clan);
    }

    void Disband(Clan clan)
    {
        foreach (ClanMateRecord applicant in clan.ApplicantIds.Select(GetMate))
        {
            RejectApplicant(applicant, clan);
            Put(applicant);
        }
        store.DeleteOwner(Key(clan.Info.Id));
    }

    /// <summary>
    /// Removes a player who deletes his account from his clan, and from the lists of players who want to join one.
    /// </summary>
    public void RemoveDeletedPlayer(string id)
    {
        ClanMateRecord mate = GetMate(id);
        foreach (Clan askedClan in mate.JoinRequestTimesByClan.Keys.Select(Find).OfType<Clan>())
        {
            askedClan.ApplicantIds.Remove(id);
            Put(askedClan);
        }
        if (Find(mate.Member.ClanId) is not { } clan)
            return;
        RemoveMember(clan, mate);
        EnsureLeader(clan, GetMates(clan));
    }

    /// <summary>
    /// Adds clan points. They are doubled if the player had a clan pass on that day, even if it has ended since.
    /// </summary>
    /// <param name="day">Day on which the points were earned; null for today.</param>
    public void AddPoints(Clan clan, ClanMateRecord mate, int points, int? day = null)
    {
        long earnedAt = day is { } earnedDay && earnedDay < Today ? earnedDay * TimeSpan.MillisecondsPerDay : Now;
        if (mate.Member.PassEndTime > earnedAt)
            points *= 2;
        ClanMonthRewards.StartMonth(mate, ClanMonthRewards.MonthNumberAt(clock.UtcNow));
        mate.CurrentMonthPoints += points;
        mate.Member.ClanPoints += points;
        clan.Info.Points += points;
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
    public static ClanMateRecord CreateSimulatedMate(SimulatedPlayer player) =>
        new()
        {
            Member = new ClanMember
            {
                UserId = player.Id,
                Name = player.Name,
                Avatar = player.Card.Avatar,
            },
        };

    /// <summary>
    /// Creates a dozen clans of simulated players, so that not even the first player finds an empty list. Does nothing
    /// if there are clans already.
    /// </summary>
    void CreateSimulatedClans()
    {
        const int MinMembers = 7;
        const int MaxPoints = 40_000;
        if (store.Find<LastNumber>(LastNumberId) != null)
            return;
        for (int i = 0; i < SimulatedClans.Length; i++)
        {
            ClanInfo info = new()
            {
                Name = SimulatedClans[i].Name,
                Emblem = SimulatedClans[i].Emblem,
                RequiredLevel = i % 4 * ClanRules.RequiredLevelStep,
            };
            Clan? clan = null;
            // Clans have different sizes, in no obvious order.
            int memberCount = MinMembers + i * 5 % 13;
            for (int member = 0; member < memberCount; member++)
            {
                SimulatedPlayer player = simulatedPlayers.All[i + member * SimulatedClans.Length];
                ClanMateRecord mate = CreateSimulatedMate(player);
                if (clan == null)
                    clan = Create(info, mate);
                else
                    Admit(clan, mate);
                AddPoints(clan, mate, (int)(MaxPoints * player.Skill * player.StableRandom("clan")));
            }
        }
    }
}
