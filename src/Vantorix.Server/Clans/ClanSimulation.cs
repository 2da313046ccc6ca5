using System.Text.Json.Serialization;

namespace Vantorix.Server;

/// <summary>
/// Everything that happens in clans by itself: simulated members earn points with each of their visits, and leaders
/// manage their members. Runs when somebody looks at clans, and catches up on the time since.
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
    const int MottoCount = 8;
    const int PointsForDeputy = 25_000;
    static readonly TimeSpan MinRunInterval = TimeSpan.FromMinutes(5);
    static readonly TimeSpan LongAbsence = TimeSpan.FromDays(30);
    static readonly TimeSpan ShortAbsence = TimeSpan.FromDays(2);

    /// <summary>Remembers until when everything has happened.</summary>
    sealed class Pulse : IShared
    {
        [JsonPropertyName("until")]
        public DateTime Until;
    }

    public void CatchUp()
    {
        DateTime now = clock.UtcNow;
        DateTime since = store.Get<Pulse>(LastRunKey).Until;
        if (now >= since && now - since < MinRunInterval)
            return;
        store.Put(LastRunKey, new Pulse { Until = now });
        foreach (Clan clan in clans.All())
        {
            List<ClanMateRecord> mates = clans.GetMates(clan);
            clans.EnsureLeader(clan, mates);
            // On the first run, and after the clock was set back, there is nothing to catch up on.
            if (since != default && since < now)
                EarnPoints(clan, mates, since, now);
            if (mates.Find(static mate => mate.Member.Role == ClanRole.LEADER) is { } leader)
                ManageMembers(clan, mates, leader);
        }
    }

    bool IsAway(ClanMateRecord mate, TimeSpan duration) =>
        mate.Member.LastVisitTime < ServerClock.ToMilliseconds(clock.UtcNow - duration);

    /// <summary>
    /// Whether the leader is simulated or has been away for long, so that the server admits new members.
    /// </summary>
    public bool IsRunByServer(Clan clan) =>
        clans.GetMates(clan).Find(static mate => mate.Member.Role == ClanRole.LEADER) is { } leader
        && (SimulatedPlayer.IsSimulated(leader.Member.UserId) || IsAway(leader, LongAbsence));

    /// <summary>
    /// Simulated members earn far more where real ones are active, so that a new clan climbs the leaderboard.
    /// </summary>
    void EarnPoints(Clan clan, List<ClanMateRecord> mates, DateTime since, DateTime now)
    {
        const int MinPoints = 10;
        const int PointsForSkill = 120;
        const double ActiveClanFactor = 3;
        const double OtherClanFactor = 0.5;
        const int DonatedGold = 10;
        const double DonationChance = 0.08;
        bool isActive = mates.Exists(mate =>
            !SimulatedPlayer.IsSimulated(mate.Member.UserId) && !IsAway(mate, ShortAbsence)
        );
        double factor = isActive ? ActiveClanFactor : OtherClanFactor;
        foreach (ClanMateRecord mate in mates)
        {
            if (simulatedPlayers.Find(mate.Member.UserId) is not { } player)
                continue;
            int points = 0;
            foreach (SimulatedPlayer.Visit visit in player.VisitsBetween(since, now))
            {
                double skillPoints = PointsForSkill * player.Skill * player.StableRandom("work", visit.Number);
                points += (int)(factor * (MinPoints + skillPoints));
                if (player.StableRandom("gives", visit.Number) < DonationChance)
                    clan.Info.TreasuryGold += DonatedGold;
            }
            if (points > 0)
                clans.AddPoints(clan, mate, points);
        }
    }

    void ManageMembers(Clan clan, List<ClanMateRecord> mates, ClanMateRecord leader)
    {
        IEnumerable<ClanMateRecord> realMates = mates.Where(static mate =>
            !SimulatedPlayer.IsSimulated(mate.Member.UserId)
        );
        if (SimulatedPlayer.IsSimulated(leader.Member.UserId))
            LeadAsSimulatedPlayer(clan, leader, realMates);
        else if (IsAway(leader, LongAbsence))
            ReplaceAbsentLeader(clan, leader, realMates);
        else
            applicants.AddDueRequests(clan, leader);
    }

    void LeadAsSimulatedPlayer(Clan clan, ClanMateRecord leader, IEnumerable<ClanMateRecord> realMates)
    {
        if (clan.Info.Description == "")
        {
            clan.Info.Description = $"clan_motto_{1 + clan.Info.Id % MottoCount}";
            clans.Put(clan);
        }
        foreach (ClanMateRecord mate in realMates)
        {
            if (mate.Member.ClanPoints >= PointsForDeputy && mate.Member.Role is ClanRole.MEMBER or ClanRole.ELDER)
                Promote(clan, mate, ClanRole.SUBLEADER, leader);
            else if (mate.Member.ClanPoints >= ClanRules.ElderPoints && mate.Member.Role == ClanRole.MEMBER)
                Promote(clan, mate, ClanRole.ELDER, leader);
        }
    }

    /// <summary>
    /// Lets a real member take over, if one is active. A leader must not return to a clan that simulated members have
    /// taken from him.
    /// </summary>
    void ReplaceAbsentLeader(Clan clan, ClanMateRecord leader, IEnumerable<ClanMateRecord> realMates)
    {
        if (realMates.FirstOrDefault(mate => !IsAway(mate, LongAbsence)) is not { } newLeader)
            return;
        leader.Member.Role = ClanRole.SUBLEADER;
        clans.Put(leader);
        clans.SendMail(leader.Member.UserId, clan, "mail_clan_role", "mail_clan_away");
        Promote(clan, newLeader, ClanRole.LEADER, null);
    }

    /// <param name="simulatedLeader">A simulated leader who comments on his decision in the chat, if any.</param>
    void Promote(Clan clan, ClanMateRecord mate, ClanRole role, ClanMateRecord? simulatedLeader)
    {
        mate.Member.Role = role;
        clans.Put(mate);
        clans.SendMail(mate.Member.UserId, clan, "mail_clan_role", "mail_clan_" + role);
        if (simulatedLeader != null)
            simulatedChat.SendComment(clan, simulatedLeader.Member, "role");
    }
}
