using System.Globalization;

namespace Vantorix.Server;

/// <summary>
/// Gives each clan one boss a day, which stays for twelve hours. Its health depends on the strength of the members, so
/// that they defeat it if most of them take part. Simulated members fight as well, at their own hours.
/// </summary>
public sealed partial class ClanBosses(
    Store store,
    ClanRegistry clans,
    SimulatedPlayers simulatedPlayers,
    MailService mail,
    ServerClock clock,
    SimulatedClanChat simulatedChat
)
{
    const long Hour = 3_600_000;
    const long Day = 24 * Hour;
    const long Duration = 12 * Hour;
    const long MaxFightDuration = Hour / 6;

    /// <summary>
    /// Age of a clan's first boss, so that simulated members have already fought it and the list is not empty.
    /// </summary>
    const long FirstBossAge = 3 * Hour;

    const long InitialExpectedDamage = 2_000;
    const long MinExpectedDamage = 400;
    const long MaxExpectedDamage = 50_000_000;

    /// <summary>Health of a boss, as a share of the damage expected from all members.</summary>
    const double HealthPerExpectedDamage = 0.95;

    static string GetKey(Clan clan) => ClanRegistry.GetKey(clan.Info.Id);

    /// <summary>
    /// Brings the clan's boss up to date, and returns it. Nothing happens to a boss until this is called: then
    /// everybody is paid who has fought one that is over, and the next one appears if it is due.
    /// </summary>
    public ClanBoss UpdateAndGet(Clan clan)
    {
        ClanBoss boss = store.Get<ClanBoss>(GetKey(clan));
        bool isFirst = boss.Number == 0;
        bool isJustDefeated = !isFirst && boss.DefeatTime == 0 && GetHealthLeft(clan, boss) == 0;
        if (isFirst)
            Begin(clan, boss, clans.Now - FirstBossAge);
        if (isJustDefeated)
        {
            boss.DefeatTime = Math.Min(clans.Now, boss.EndTime);
            simulatedChat.SendComment(clan, "boss");
        }
        bool hasPaid = PayAwards(clan, boss);
        // A boss from the future appeared while the clock was ahead, and is replaced at once.
        bool isFromFuture = !clock.HasBegun(Math.Max(boss.StartTime, boss.DefeatTime));
        bool isNextDue = isFromFuture || clock.IsOver(boss.NextBossTime, 2 * Day);
        if (isNextDue)
        {
            AdjustExpectedDamage(boss);
            Begin(clan, boss, GetNextStart(boss));
        }
        // Only save real changes, because this method is called all the time.
        if (isFirst || isJustDefeated || hasPaid || isNextDue)
            Put(clan, boss);
        return boss;
    }

    /// <summary>
    /// Returns when the next boss appears: at the planned time or, if this has not come yet, a few hours ago. In the
    /// second case, the present boss is from the future.
    /// </summary>
    long GetNextStart(ClanBoss boss)
    {
        if (clans.Now < boss.NextBossTime)
            return clans.Now - FirstBossAge;
        // Skip the days on which nobody looked.
        long missedDays = (clans.Now - boss.NextBossTime) / Day;
        return boss.NextBossTime + missedDays * Day;
    }

    public void Put(Clan clan, ClanBoss boss) => store.Put(GetKey(clan), boss);

    public bool IsOpen(ClanBoss boss) =>
        clock.HasBegun(boss.StartTime) && clans.Now < boss.EndTime && boss.DefeatTime == 0;

    /// <summary>Replaces the boss by a new one.</summary>
    void Begin(Clan clan, ClanBoss boss, long start)
    {
        boss.Number++;
        // Start on the hour, like bosses whose hour the leader has chosen.
        start -= start % Hour;
        boss.StartTime = start;
        boss.EndTime = start + Duration;
        boss.NextBossTime = start + Day;
        boss.DefeatTime = 0;
        boss.RealPlayerDamage = 0;
        boss.ExpectedDamagePerMember =
            boss.ExpectedDamagePerMember == 0
                ? InitialExpectedDamage
                : Math.Clamp(boss.ExpectedDamagePerMember, MinExpectedDamage, MaxExpectedDamage);
        boss.Fighters.Clear();
        int realMembers = clan.MemberIds.Count(static id => !SimulatedPlayer.IsSimulated(id));
        long expectedDamage = realMembers * boss.ExpectedDamagePerMember + GetSimulatedDamage(clan, boss, boss.EndTime);
        boss.StartHealth = (long)(HealthPerExpectedDamage * expectedDamage);
    }

    /// <summary>
    /// Makes the next boss weaker if this one was not defeated, and stronger otherwise: much stronger if one fight per
    /// member was enough.
    /// </summary>
    static void AdjustExpectedDamage(ClanBoss boss)
    {
        int fightCount = boss.Fighters.Values.Sum(static fighter => fighter.FightCount);
        if (fightCount == 0)
            return;
        double factor;
        if (boss.DefeatTime == 0)
            factor = 0.8;
        else if (fightCount <= boss.Fighters.Count)
            factor = 2;
        else
            factor = 1.2;
        boss.ExpectedDamagePerMember = (long)(boss.ExpectedDamagePerMember * factor);
    }

    /// <summary>Returns until when damage counts: now, or the earlier defeat or end of the boss.</summary>
    long GetDamageDeadline(ClanBoss boss) => Math.Min(boss.DefeatTime > 0 ? boss.DefeatTime : clans.Now, boss.EndTime);

    public long GetHealthLeft(Clan clan, ClanBoss boss)
    {
        if (boss.DefeatTime > 0)
            return 0;
        long damage = boss.RealPlayerDamage + GetSimulatedDamage(clan, boss, GetDamageDeadline(boss));
        return Math.Max(0, boss.StartHealth - damage);
    }

    long GetSimulatedDamage(Clan clan, ClanBoss boss, long until) =>
        clan
            .MemberIds.Where(SimulatedPlayer.IsSimulated)
            .Sum(id => GetMemberDamage(simulatedPlayers.Find(id), boss, until));

    /// <summary>Returns up to twice the damage that is expected from a real member.</summary>
    static long GetMemberDamage(SimulatedPlayer? simulated, ClanBoss boss, long until) =>
        simulated?.CalculatePoints(
            ToDate(until),
            ToDate(boss.StartTime),
            ToDate(boss.EndTime),
            2 * boss.ExpectedDamagePerMember,
            "boss" + boss.Number
        )
        ?? 0;

    static DateTime ToDate(long milliseconds) => DateTime.UnixEpoch.AddMilliseconds(milliseconds);

    /// <summary>Returns all who have fought, best first, including those who have left the clan since.</summary>
    public List<ClanBossScore> GetMemberScores(Clan clan, ClanBoss boss)
    {
        List<ClanBossScore> scores = [];
        foreach (string id in clan.MemberIds.Union(boss.Fighters.Keys.Where(mail.PlayerExists)))
        {
            long damage = SimulatedPlayer.IsSimulated(id)
                ? GetMemberDamage(simulatedPlayers.Find(id), boss, GetDamageDeadline(boss))
                : boss.Fighters.GetValueOrDefault(id)?.Damage ?? 0;
            bool isFighting = IsFighting(boss, id);
            if (damage <= 0 && !isFighting)
                continue;
            ClanMember member = clans.GetPlayer(id).Member;
            scores.Add(
                new()
                {
                    PlayerId = id,
                    Name = member.Name,
                    AvatarOrEmblem = member.Avatar,
                    Damage = damage,
                    IsFighting = isFighting,
                }
            );
        }
        return [.. scores.OrderByDescending(static score => score.Damage)];
    }

    /// <summary>Whether a member has begun a fight within the last ten minutes and not reported it yet.</summary>
    bool IsFighting(ClanBoss boss, string id) =>
        boss.Fighters.GetValueOrDefault(id) is { } fighter
        && fighter.FightCount > fighter.LastReportedFight
        && clans.Now - fighter.LastFightStart < MaxFightDuration;

    public ClanBossInfo Describe(Clan clan, ClanBoss boss) =>
        new()
        {
            BossId = $"{clan.Info.Id}-{boss.Number}",
            StartTime = boss.StartTime,
            EndTime = boss.EndTime,
            NextBossTime = boss.NextBossTime,
            // The game chooses the kind of boss by this number. With the clan's id, clans fight different ones on a
            // day.
            BossNumber = clan.Info.Id + boss.Number,
            StartHealth = boss.StartHealth,
            CurrentHealth = GetHealthLeft(clan, boss),
        };

    /// <summary>Returns the clan that a boss belongs to. The id of the boss begins with the clan's.</summary>
    public Clan? FindClan(string bossId) =>
        int.TryParse(bossId.Split('-')[0], NumberStyles.None, CultureInfo.InvariantCulture, out int clanId)
            ? clans.Find(clanId)
            : null;

    /// <summary>Moves the next boss to that hour, but to no less than 18 hours after the start of this one.</summary>
    public void RescheduleNext(ClanBoss boss, int hour)
    {
        const long MinInterval = 18 * Hour;
        DateTime earliest = ToDate(Math.Max(boss.StartTime + MinInterval, clans.Now));
        DateTime next = earliest.Date.AddHours(hour);
        boss.NextBossTime = ServerClock.ToMilliseconds(next < earliest ? next.AddDays(1) : next);
    }
}
