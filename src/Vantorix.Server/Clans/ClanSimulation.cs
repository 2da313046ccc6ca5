namespace Vantorix.Server;

/// <summary>
/// Everything that happens in clans by itself: simulated members earn points with each of their visits, and leaders
/// manage their members. Runs when somebody looks at clans, and catches up on the time since.
/// </summary>
public sealed class ClanSimulation(
    Store store,
    ServerClock clock,
    ClanBook book,
    SimulatedPlayers simulatedPlayers,
    SimulatedClanChat simulatedChat,
    SimulatedApplicants applicants
)
{
    const string Name = "clans";
    const int MottoCount = 8;
    const int PointsForDeputy = 25_000;
    static readonly TimeSpan Pause = TimeSpan.FromMinutes(5);
    static readonly TimeSpan LongAbsence = TimeSpan.FromDays(30);
    static readonly TimeSpan ShortAbsence = TimeSpan.FromDays(2);

    sealed class Pulse : IShared
    {
        public DateTime until;
    }

    public void CatchUp()
    {
        DateTime now = clock.UtcNow;
        DateTime since = store.Get<Pulse>(Name).until;
        if (now >= since && now - since < Pause)
            return;
        store.Put(Name, new Pulse { until = now });
        foreach (Clan clan in book.All())
        {
            List<ClanMate> mates = book.GetMates(clan);
            book.EnsureLeader(clan, mates);
            // On the first run, and after the clock was set back, there is nothing to catch up on.
            if (since != default && since < now)
                EarnPoints(clan, mates, since, now);
            if (mates.Find(static mate => mate.member.memberType == MemberType.LEADER) is { } leader)
                ManageMembers(clan, mates, leader);
        }
    }

    bool IsAway(ClanMate mate, TimeSpan duration) =>
        mate.member.actTime < ServerClock.ToMilliseconds(clock.UtcNow - duration);

    public bool IsRunByServer(Clan clan) =>
        book.GetMates(clan).Find(static mate => mate.member.memberType == MemberType.LEADER) is { } leader
        && (SimulatedPlayer.IsSimulated(leader.member.userId) || IsAway(leader, LongAbsence));

    /// <summary>
    /// Simulated members earn far more where real ones are active, so that a new clan climbs the leaderboard.
    /// </summary>
    void EarnPoints(Clan clan, List<ClanMate> mates, DateTime since, DateTime now)
    {
        const int MinPoints = 10;
        const int PointsForSkill = 120;
        const double ActiveClanFactor = 3;
        const double OtherClanFactor = 0.5;
        const int DonatedGold = 10;
        const double DonationChance = 0.08;
        bool isActive = mates.Exists(mate =>
            !SimulatedPlayer.IsSimulated(mate.member.userId) && !IsAway(mate, ShortAbsence)
        );
        double factor = isActive ? ActiveClanFactor : OtherClanFactor;
        foreach (ClanMate mate in mates)
        {
            if (simulatedPlayers.Find(mate.member.userId) is not { } player)
                continue;
            int points = 0;
            foreach (SimulatedPlayer.Visit visit in player.VisitsBetween(since, now))
            {
                double skillPoints = PointsForSkill * player.Skill * player.Chance("work", visit.Number);
                points += (int)(factor * (MinPoints + skillPoints));
                if (player.Chance("gives", visit.Number) < DonationChance)
                    clan.info.clanGold += DonatedGold;
            }
            if (points > 0)
                book.AddPoints(clan, mate, points);
        }
    }

    void ManageMembers(Clan clan, List<ClanMate> mates, ClanMate leader)
    {
        IEnumerable<ClanMate> realMates = mates.Where(static mate => !SimulatedPlayer.IsSimulated(mate.member.userId));
        if (SimulatedPlayer.IsSimulated(leader.member.userId))
        {
            if (clan.info.description == "")
            {
                clan.info.description = $"clan_motto_{1 + clan.info.clanId % MottoCount}";
                book.Put(clan);
            }
            foreach (ClanMate mate in realMates)
            {
                if (
                    mate.member.point >= PointsForDeputy
                    && mate.member.memberType is MemberType.MEMBER or MemberType.ELDER
                )
                    Promote(clan, mate, MemberType.SUBLEADER, leader);
                else if (mate.member.point >= ClanRules.PointsOfElder && mate.member.memberType == MemberType.MEMBER)
                    Promote(clan, mate, MemberType.ELDER, leader);
            }
        }
        else if (!IsAway(leader, LongAbsence))
        {
            applicants.AddDueRequests(clan, leader);
        }
        // Only a real member takes over from a leader who is away. Otherwise he could return to a clan that simulated
        // members have taken from him.
        else if (realMates.FirstOrDefault(mate => !IsAway(mate, LongAbsence)) is { } heir)
        {
            leader.member.memberType = MemberType.SUBLEADER;
            book.Put(leader);
            book.SendMail(leader.member.userId, clan, "mail_clan_role", "mail_clan_away");
            Promote(clan, heir, MemberType.LEADER, null);
        }
    }

    void Promote(Clan clan, ClanMate mate, MemberType role, ClanMate? simulatedLeader)
    {
        mate.member.memberType = role;
        book.Put(mate);
        book.SendMail(mate.member.userId, clan, "mail_clan_role", "mail_clan_" + role);
        if (simulatedLeader != null)
            simulatedChat.SendComment(clan, simulatedLeader.member, "role");
    }
}
