using System.Text.Json.Serialization;

namespace Vantorix.Server;

/// <summary>
/// Everything that happens in clans by itself: simulated members earn points, simulated leaders promote others, and
/// leaders who stay away are replaced. It does not run all the time. When somebody looks at clans, it catches up on
/// what has happened since the last time.
/// </summary>
public sealed class ClanSimulation(
    Store store,
    ServerClock clock,
    ClanRegistry clans,
    SimulatedPlayers simulatedPlayers,
    SimulatedClanChat simulatedChat,
    SimulatedApplicants applicants
)
{
    const string LastRunKey = "clans";

    /// <summary>Number of texts with which a simulated leader can describe his clan.</summary>
    const int MottoCount = 8;

    /// <summary>Clan points with which a simulated leader makes a member his deputy.</summary>
    const int PointsForDeputy = 25_000;
    static readonly TimeSpan MinRunInterval = TimeSpan.FromMinutes(5);

    /// <summary>A leader who stays away for so long is replaced.</summary>
    static readonly TimeSpan LongAbsence = TimeSpan.FromDays(30);

    /// <summary>A member who has been there more recently is active.</summary>
    static readonly TimeSpan ShortAbsence = TimeSpan.FromDays(2);

    /// <summary>When the simulation last caught up.</summary>
    [StoredAs("Pulse")]
    sealed class LastRun : ISharedRecord
    {
        [JsonPropertyName("until")]
        public DateTime Time;
    }

    /// <summary>Does nothing if the last time was less than five minutes ago.</summary>
    public void CatchUp()
    {
        DateTime now = clock.UtcNow;
        DateTime since = store.Get<LastRun>(LastRunKey).Time;
        if (now >= since && now - since < MinRunInterval)
            return;
        store.Put(LastRunKey, new LastRun { Time = now });
        foreach (Clan clan in clans.GetAll())
        {
            List<ClanPlayer> members = clans.UpdateAndGetMembers(clan);
            clans.EnsureLeader(clan, members);
            // On the first run, and after the clock was set back, there is nothing to catch up on.
            if (since != default && since < now)
                EarnPoints(clan, members, since, now);
            if (members.Find(static player => player.Member.Role == ClanRole.Leader) is { } leader)
                ManageMembers(clan, members, leader);
        }
    }

    bool IsAway(ClanPlayer player, TimeSpan duration) =>
        player.Member.LastVisitTime < ServerClock.ToMilliseconds(clock.UtcNow - duration);

    /// <summary>
    /// Whether the leader is simulated or has been away for long, so that the server admits new members.
    /// </summary>
    public bool IsRunByServer(Clan clan) =>
        clans.FindLeader(clan) is { } leader && (leader.IsSimulated || IsAway(leader, LongAbsence));

    /// <summary>
    /// Adds what simulated members have earned on their visits. This is far more if real members are active, too, so
    /// that a new clan climbs the leaderboard.
    /// </summary>
    void EarnPoints(Clan clan, List<ClanPlayer> members, DateTime since, DateTime now)
    {
        const int MinPointsPerVisit = 10;
        const int MaxPointsForSkill = 120;
        const double ActiveClanFactor = 3;
        const double OtherClanFactor = 0.5;
        const int DonatedGold = 10;
        const double DonationChance = 0.08;
        bool isActive = members.Exists(player => !player.IsSimulated && !IsAway(player, ShortAbsence));
        double factor = isActive ? ActiveClanFactor : OtherClanFactor;
        foreach (ClanPlayer player in members)
        {
            if (simulatedPlayers.Find(player.Id) is not { } simulated)
                continue;
            SortedDictionary<int, int> pointsByMonth = [];
            foreach (SimulatedPlayer.Visit visit in simulated.GetVisitsBetween(since, now))
            {
                double skillPoints =
                    MaxPointsForSkill * simulated.Skill * simulated.GetStableRandom("work", visit.Number);
                int month = ClanMonthRewards.GetMonthNumber(visit.End);
                int points = (int)(factor * (MinPointsPerVisit + skillPoints));
                pointsByMonth[month] = pointsByMonth.GetValueOrDefault(month) + points;
                if (simulated.GetStableRandom("gives", visit.Number) < DonationChance)
                    clan.Info.TreasuryGold += DonatedGold;
            }
            foreach ((int month, int points) in pointsByMonth)
                clans.AddPointsForMonth(clan, player, points, month);
        }
    }

    void ManageMembers(Clan clan, List<ClanPlayer> members, ClanPlayer leader)
    {
        IEnumerable<ClanPlayer> realMembers = members.Where(static player => !player.IsSimulated);
        if (leader.IsSimulated)
            LeadAsSimulatedPlayer(clan, leader, realMembers);
        else if (IsAway(leader, LongAbsence))
            ReplaceAbsentLeader(clan, leader, realMembers);
        else
            applicants.AddDueRequests(clan, leader);
    }

    /// <summary>Gives the clan a motto, and promotes real members who have earned enough points.</summary>
    void LeadAsSimulatedPlayer(Clan clan, ClanPlayer leader, IEnumerable<ClanPlayer> realMembers)
    {
        if (clan.Info.Description == "")
        {
            clan.Info.Description = $"clan_motto_{1 + clan.Info.Id % MottoCount}";
            clans.Put(clan);
        }
        foreach (ClanPlayer player in realMembers)
        {
            if (player.Member.ClanPoints >= PointsForDeputy && player.Member.Role is ClanRole.Member or ClanRole.Elder)
                Promote(clan, player, ClanRole.Deputy, leader);
            else if (player.Member.ClanPoints >= ClanRules.ElderPoints && player.Member.Role == ClanRole.Member)
                Promote(clan, player, ClanRole.Elder, leader);
        }
    }

    /// <summary>
    /// Lets a real member take over, if one is active. Simulated members never do, because a leader who returns must
    /// not find that they have taken his clan.
    /// </summary>
    void ReplaceAbsentLeader(Clan clan, ClanPlayer leader, IEnumerable<ClanPlayer> realMembers)
    {
        if (realMembers.FirstOrDefault(player => !IsAway(player, LongAbsence)) is not { } newLeader)
            return;
        leader.Member.Role = ClanRole.Deputy;
        clans.Put(leader);
        clans.SendMail(leader.Id, clan, "mail_clan_role", "mail_clan_away");
        Promote(clan, newLeader, ClanRole.Leader, simulatedLeader: null);
    }

    /// <param name="simulatedLeader">A simulated leader who comments on his decision in the chat, if any.</param>
    void Promote(Clan clan, ClanPlayer player, ClanRole role, ClanPlayer? simulatedLeader)
    {
        player.Member.Role = role;
        clans.Put(player);
        clans.SendMail(player.Id, clan, "mail_clan_role", "mail_clan_" + StoredNames.Get(role));
        if (simulatedLeader != null)
            simulatedChat.SendComment(clan, simulatedLeader.Member, "role");
    }
}
