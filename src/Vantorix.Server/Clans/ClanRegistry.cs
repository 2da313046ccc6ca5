using System.Globalization;
using System.Text.Json.Serialization;

namespace Vantorix.Server;

/// <summary>
/// All clans and their members. Contains what several clan requests need: finding clans and players, admitting and
/// removing members, and adding clan points.
/// </summary>
public sealed partial class ClanRegistry(
    Store store,
    ServerClock clock,
    SimulatedPlayers simulatedPlayers,
    MailService mail
)
{
    /// <summary>Places for members in a new clan.</summary>
    internal const int InitialSize = 20;
    const int MaxFormerClans = 3;

    /// <summary>Name of the leaderboard of all clans.</summary>
    const string Board = "clans";
    const string KeyPrefix = "clan:";

    /// <summary>Number of the clan that was created last. Stored as the only record of its kind.</summary>
    sealed class LastNumber
    {
        [JsonPropertyName("value")]
        public int Value;
    }

    const string LastNumberId = "clan:number";

    /// <summary>
    /// Tells a player that somebody has admitted him to a clan or removed him. Returns false if he is offline. Set by
    /// <see cref="SocialEndpoint"/>.
    /// </summary>
    public Func<string, bool>? NotifyPlayer { get; set; }

    /// <summary>Returns the id of a clan's records. No player id looks like this, because of the colon.</summary>
    internal static string GetKey(int id) => KeyPrefix + id.ToString(CultureInfo.InvariantCulture);

    /// <summary>Days since 1970.</summary>
    public int Today => (int)(clock.UtcNow - DateTime.UnixEpoch).TotalDays;

    /// <summary>Milliseconds since 1970.</summary>
    public long Now => clock.UtcMilliseconds;

    /// <inheritdoc cref="ServerClock.HasPassed"/>
    public bool HasPassed(long start, long pause) => clock.HasPassed(start, pause);

    public static Refusal CreateRefusal(ClanStatusCode reason) => new((int)reason);

    public Clan? Find(int id) => id == 0 ? null : store.Find<Clan>(GetKey(id));

    /// <summary>Like <see cref="Find"/>, but refuses the request if there is no such clan.</summary>
    public Clan Get(int id) => Find(id) ?? throw CreateRefusal(ClanStatusCode.ClanNotFound);

    /// <summary>
    /// Returns a player's clan record. If his clan no longer exists or has removed him, it says that he has none.
    /// </summary>
    public ClanPlayer GetPlayer(string id)
    {
        ClanPlayer player = store.Get<ClanPlayer>(id);
        player.Member.PlayerId = id;
        // The name is missing if he has never opened the clan screen.
        if (player.Member.Name == "" && store.Find<FriendRecord>(id) is { } friends)
        {
            player.Member.Name = friends.Name;
            player.Member.Avatar = friends.Avatar;
        }
        bool isInClan = Find(player.Member.ClanId)?.MemberIds.Contains(id) == true;
        if (!isInClan)
        {
            player.Member.ClanId = 0;
            player.Member.Role = ClanRole.None;
        }
        return player;
    }

    /// <summary>Returns the sender's clan and his record. Refuses the request if he has no clan.</summary>
    public (Clan Clan, ClanPlayer Player) RequireClan(Sender sender)
    {
        ClanPlayer player = GetPlayer(sender.PlayerId);
        Clan clan = Find(player.Member.ClanId) ?? throw CreateRefusal(ClanStatusCode.NotInClan);
        return (clan, player);
    }

    /// <summary>Like <see cref="RequireClan"/>, but also refuses members without one of these roles.</summary>
    public (Clan Clan, ClanPlayer Player) RequireRole(Sender sender, params ClanRole[] roles)
    {
        (Clan clan, ClanPlayer player) = RequireClan(sender);
        return roles.Contains(player.Member.Role) ? (clan, player) : throw CreateRefusal(ClanStatusCode.NotAllowed);
    }

    public void Put(ClanPlayer player) => store.Put(player.Id, player);

    public void Put(Clan clan)
    {
        clan.Info.MemberCount = clan.MemberIds.Count;
        store.Put(GetKey(clan.Info.Id), clan);
        store.SetScore(Board, GetKey(clan.Info.Id), clan.Info.Points);
    }

    public int GetRank(int clanId) => store.GetPlace(Board, GetKey(clanId));

    /// <summary>
    /// Returns the members, best first. Players whose accounts were deleted are removed from the clan, and the clan is
    /// then stored.
    /// </summary>
    public List<ClanPlayer> UpdateAndGetMembers(Clan clan)
    {
        List<ClanPlayer> members =
        [
            .. clan
                .MemberIds.Select(store.Find<ClanPlayer>)
                .OfType<ClanPlayer>()
                .OrderByDescending(static player => player.Member.ClanPoints),
        ];
        foreach (ClanPlayer player in members.Where(static player => player.IsSimulated))
            player.Member.LastVisitTime = ServerClock.ToMilliseconds(
                simulatedPlayers.Find(player.Id)!.GetLastOnlineTime(clock.UtcNow)
            );
        if (members.Count < clan.MemberIds.Count)
        {
            clan.MemberIds = [.. members.Select(static player => player.Id)];
            Put(clan);
        }
        return members;
    }

    /// <summary>Returns the leader of a clan; null if it has just lost him.</summary>
    public ClanPlayer? FindLeader(Clan clan) =>
        UpdateAndGetMembers(clan).Find(static player => player.Member.Role == ClanRole.Leader);

    /// <summary>Appoints a new leader if the clan has none, if possible a real player.</summary>
    /// <param name="members">All members, best first.</param>
    public void EnsureLeader(Clan clan, List<ClanPlayer> members)
    {
        if (members.Count == 0 || members.Exists(static player => player.Member.Role == ClanRole.Leader))
            return;
        ClanPlayer? bestRealPlayer = members.Find(static player => !player.IsSimulated);
        ClanPlayer newLeader = bestRealPlayer ?? members[0];
        newLeader.Member.Role = ClanRole.Leader;
        Put(newLeader);
        SendMail(newLeader.Id, clan, "mail_clan_role", "mail_clan_handed");
    }

    /// <summary>Best first.</summary>
    public IEnumerable<ClanInfo> GetTopClans(int count)
    {
        CreateSimulatedClans();
        return store
            .GetTopPlaces(Board, count)
            .Select(place => store.Find<Clan>(place.Id))
            .OfType<Clan>()
            .Select(static clan => clan.Info);
    }

    public IEnumerable<Clan> GetAll()
    {
        CreateSimulatedClans();
        return store.GetAll<Clan>(KeyPrefix).Select(static found => found.Record);
    }

    /// <summary>Returns the clans whose names contain the text, best first.</summary>
    public IEnumerable<ClanInfo> Search(string name) =>
        GetAll()
            .Select(static clan => clan.Info)
            .Where(info => info.Name.Contains(name, StringComparison.OrdinalIgnoreCase))
            .OrderByDescending(static info => info.Points);

    public Clan Create(ClanInfo settings, ClanPlayer leader)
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
        Admit(clan, leader, ClanRole.Leader);
        return clan;
    }

    /// <summary>Shows the clan on the player's card. Without a clan, the card shows none.</summary>
    void SetClanOnCard(string id, Clan? clan)
    {
        string name = clan?.Info.Name ?? "";
        int emblem = clan?.Info.Emblem ?? 0;
        // Cards of simulated players are not stored.
        PlayerCard? simulatedCard = simulatedPlayers.Find(id)?.Card;
        PlayerCard? card = simulatedCard ?? store.Find<PlayerCard>(id);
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
    public void SetAllClansOnCards()
    {
        CreateSimulatedClans();
        foreach ((_, Clan clan) in store.GetAll<Clan>(KeyPrefix))
            SetClanOnCards(clan);
    }

    /// <summary>Sets everything that the leaders of a clan can edit.</summary>
    public static void ApplySettings(ClanInfo clan, ClanInfo settings)
    {
        // Rounds down to a valid step.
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
    public void Admit(Clan clan, ClanPlayer player, ClanRole role = ClanRole.Member)
    {
        if (clan.MemberIds.Count >= clan.Info.MaxMemberCount)
            throw CreateRefusal(ClanStatusCode.ClanIsFull);
        if (player.PaidFeesByClan.Remove(clan.Info.Id, out int fee))
            clan.Info.TreasuryGold += ClanRules.ConvertToTreasuryGold(fee);
        WithdrawOtherRequests(clan, player);
        player.JoinRequestTimesByClan.Clear();
        clan.ApplicantIds.Remove(player.Id);
        clan.MemberIds.Add(player.Id);
        // He can still claim the aid that members of his last clan gave him.
        if (player.UnclaimedAid is { } aid)
        {
            aid.PlayerId = player.Id;
            clan.AskedItems.Add(aid);
            player.UnclaimedAid = null;
        }
        player.Member.ClanId = clan.Info.Id;
        player.Member.Role = role;
        player.JoinDay = Today;
        Put(player);
        Put(clan);
        SetClanOnCard(player.Id, clan);
    }

    void WithdrawOtherRequests(Clan joinedClan, ClanPlayer player)
    {
        foreach (int clanId in player.JoinRequestTimesByClan.Keys.Where(id => id != joinedClan.Info.Id).ToArray())
        {
            EndRequestAndRefund(player, clanId);
            if (Find(clanId) is { } clan && clan.ApplicantIds.Remove(player.Id))
                Put(clan);
        }
    }

    /// <summary>
    /// Removes a request to join from the player's record, and refunds his fee by mail. Returns false if he had paid
    /// none.
    /// </summary>
    public bool EndRequestAndRefund(ClanPlayer player, int clanId)
    {
        player.JoinRequestTimesByClan.Remove(clanId);
        if (!player.PaidFeesByClan.Remove(clanId, out int fee) || fee == 0)
            return false;
        mail.Deliver(
            player.Id,
            new()
            {
                Title = "mail_clan_fee",
                Text = "mail_clan_fee_text",
                Items = [MailItem.Gold],
                ItemAmounts = [fee],
            }
        );
        return true;
    }

    /// <summary>
    /// Removes a rejected request to join from the player's record. He learns of it by mail: from the refund of his
    /// fee, or from a message if he has paid none.
    /// </summary>
    public void RejectApplicant(ClanPlayer player, Clan clan)
    {
        if (!EndRequestAndRefund(player, clan.Info.Id))
            SendMail(player.Id, clan, "mail_clan_refused", "mail_clan_refused_text");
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
    public void RemoveMember(Clan clan, ClanPlayer player)
    {
        clan.MemberIds.Remove(player.Id);
        // Keep aid that he has not claimed yet. He takes it to his next clan, see Admit.
        player.UnclaimedAid = clan.AskedItems.Find(aid => aid.PlayerId == player.Id && aid.IsGiven);
        clan.AskedItems.RemoveAll(aid => aid.PlayerId == player.Id);
        player.FormerClanIds =
        [
            clan.Info.Id,
            .. player.FormerClanIds.Where(id => id != clan.Info.Id).Take(MaxFormerClans - 1),
        ];
        player.Member.ClanId = 0;
        player.Member.Role = ClanRole.None;
        Put(player);
        SetClanOnCard(player.Id, null);
        if (clan.MemberIds.Count == 0)
            Disband(clan);
        else
            Put(clan);
    }

    void Disband(Clan clan)
    {
        foreach (ClanPlayer applicant in clan.ApplicantIds.Select(GetPlayer))
        {
            RejectApplicant(applicant, clan);
            Put(applicant);
        }
        store.DeleteOwner(GetKey(clan.Info.Id));
    }

    /// <summary>
    /// Removes a player who deletes his account from his clan, and from the lists of players who want to join one.
    /// </summary>
    public void RemoveDeletedPlayer(string id)
    {
        ClanPlayer player = GetPlayer(id);
        foreach (Clan askedClan in player.JoinRequestTimesByClan.Keys.Select(Find).OfType<Clan>())
        {
            askedClan.ApplicantIds.Remove(id);
            Put(askedClan);
        }
        if (Find(player.Member.ClanId) is not { } clan)
            return;
        RemoveMember(clan, player);
        EnsureLeader(clan, UpdateAndGetMembers(clan));
    }

    /// <summary>
    /// Adds clan points. They are doubled if the player had a clan pass on that day, even if it has ended since.
    /// </summary>
    /// <param name="day">Day on which the points were earned; null for today.</param>
    public void AddPoints(Clan clan, ClanPlayer player, int points, int? day = null)
    {
        long earnedAt = day is { } earnedDay && earnedDay < Today ? earnedDay * TimeSpan.MillisecondsPerDay : Now;
        if (player.Member.PassEndTime > earnedAt)
            points *= 2;
        AddPointsForMonth(clan, player, points, ClanMonthRewards.GetMonthNumber(clock.UtcNow));
    }

    /// <summary>Adds clan points that count for the reward of this month. Earlier months have to come first.</summary>
    public void AddPointsForMonth(Clan clan, ClanPlayer player, int points, int month)
    {
        ClanMonthRewards.StartMonth(player, month);
        player.CurrentMonthPoints += points;
        player.Member.ClanPoints += points;
        clan.Info.Points += points;
        Put(player);
        Put(clan);
    }
}
