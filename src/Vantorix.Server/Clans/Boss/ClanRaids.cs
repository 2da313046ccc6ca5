using System.Globalization;

namespace Vantorix.Server;

/// <summary>
/// Gives each clan one boss a day. Its health depends on the strength of the members, so that they defeat it if most of
/// them take part. Simulated members fight as well, at their own hours.
/// </summary>
public sealed class ClanRaids(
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

    static string Key(Clan clan) => ClanRegistry.Key(clan.Info.Id);

    /// <summary>
    /// Returns the clan's current boss. Starts a new one if it is due, and pays everybody who has fought one that is
    /// over.
    /// </summary>
    public ClanRaid GetCurrent(Clan clan)
    {
        ClanRaid raid = store.Get<ClanRaid>(Key(clan));
        bool isFirst = raid.Number == 0;
        bool isJustDefeated = !isFirst && raid.DefeatTime == 0 && HealthLeft(clan, raid) == 0;
        if (isFirst)
            Begin(clan, raid, clans.Now - FirstBossAge);
        if (isJustDefeated)
        {
            raid.DefeatTime = Math.Min(clans.Now, raid.EndTime);
            simulatedChat.SendComment(clan, "boss");
        }
        bool hasPaid = PayAwards(clan, raid);
        // A boss from the future appeared while the clock was ahead, and is replaced at once.
        bool isFromFuture = !clock.HasBegun(Math.Max(raid.BeginTime, raid.DefeatTime));
        bool isNextDue = isFromFuture || clock.IsOver(raid.NextBossTime, 2 * Day);
        if (isNextDue)
        {
            AdjustExpectedDamage(raid);
            // Skip the days on which nobody looked.
            long latestBegin = raid.NextBossTime + (clans.Now - raid.NextBossTime) / Day * Day;
            Begin(clan, raid, clans.Now >= raid.NextBossTime ? latestBegin : clans.Now - FirstBossAge);
        }
        // Only save real changes, because this method is called all the time.
        if (isFirst || isJustDefeated || hasPaid || isNextDue)
            Put(clan, raid);
        return raid;
    }

    public void Put(Clan clan, ClanRaid raid) => store.Put(Key(clan), raid);

    /// <summary>
    /// Pays what the player is owed for bosses of his present and former clans. Bosses only pay when somebody looks at
    /// them, so this is called when he reads his mail.
    /// </summary>
    public void PayOwedAwards(ClanMateRecord mate)
    {
        foreach (
            Clan clan in mate.FormerClanIds.Append(mate.Member.ClanId).Distinct().Select(clans.Find).OfType<Clan>()
        )
            _ = GetCurrent(clan);
    }

    /// <summary>Pays for the boss before the last member leaves, because the clan and its boss end with him.</summary>
    public void PayBeforeLastMemberLeaves(string player)
    {
        if (clans.Find(clans.GetMate(player).Member.ClanId) is not { MemberIds.Count: 1 } clan)
            return;
        ClanRaid raid = GetCurrent(clan);
        raid.EndTime = Math.Min(raid.EndTime, clans.Now);
        PayAwards(clan, raid);
    }

    public bool IsOpen(ClanRaid raid) =>
        clock.HasBegun(raid.BeginTime) && clans.Now < raid.EndTime && raid.DefeatTime == 0;

    void Begin(Clan clan, ClanRaid raid, long begin)
    {
        raid.Number++;
        // Start on the hour, like bosses whose hour the leader has chosen.
        begin -= begin % Hour;
        raid.BeginTime = begin;
        raid.EndTime = begin + Duration;
        raid.NextBossTime = begin + Day;
        raid.DefeatTime = 0;
        raid.RealPlayerDamage = 0;
        raid.ExpectedDamagePerMember =
            raid.ExpectedDamagePerMember == 0
                ? InitialExpectedDamage
                : Math.Clamp(raid.ExpectedDamagePerMember, MinExpectedDamage, MaxExpectedDamage);
        raid.Fighters.Clear();
        int realMembers = clan.MemberIds.Count(static id => !SimulatedPlayer.IsSimulated(id));
        long expectedDamage = realMembers * raid.ExpectedDamagePerMember + SimulatedDamage(clan, raid, raid.EndTime);
        raid.StartHp = (long)(HealthPerExpectedDamage * expectedDamage);
    }

    /// <summary>
    /// Makes the next boss weaker if this one was not defeated, and stronger otherwise: much stronger if one fight per
    /// member was enough.
    /// </summary>
    static void AdjustExpectedDamage(ClanRaid raid)
    {
        int fightCount = raid.Fighters.Values.Sum(static fighter => fighter.FightCount);
        if (fightCount == 0)
            return;
        double factor;
        if (raid.DefeatTime == 0)
            factor = 0.8;
        else if (fightCount <= raid.Fighters.Count)
            factor = 2;
        else
            factor = 1.2;
        raid.ExpectedDamagePerMember = (long)(raid.ExpectedDamagePerMember * factor);
    }

    /// <summary>Returns until when damage counts: now, or the earlier defeat or end of the boss.</summary>
    long DamageCountsUntil(ClanRaid raid) => Math.Min(raid.DefeatTime > 0 ? raid.DefeatTime : clans.Now, raid.EndTime);

    public long HealthLeft(Clan clan, ClanRaid raid)
    {
        if (raid.DefeatTime > 0)
            return 0;
        long damage = raid.RealPlayerDamage + SimulatedDamage(clan, raid, DamageCountsUntil(raid));
        return Math.Max(0, raid.StartHp - damage);
    }

    long SimulatedDamage(Clan clan, ClanRaid raid, long until) =>
        clan.MemberIds.Where(SimulatedPlayer.IsSimulated).Sum(id => DamageBy(simulatedPlayers.Find(id), raid, until));

    static long DamageBy(SimulatedPlayer? rival, ClanRaid raid, long until) =>
        rival?.PointsAt(
            Date(until),
            Date(raid.BeginTime),
            Date(raid.EndTime),
            2 * raid.ExpectedDamagePerMember,
            "boss" + raid.Number
        )
        ?? 0;

    static DateTime Date(long milliseconds) => DateTime.UnixEpoch.AddMilliseconds(milliseconds);

    /// <summary>Returns all who have fought, best first, including those who have left the clan since.</summary>
    public List<ClanBossScore> MemberScores(Clan clan, ClanRaid raid)
    {
        List<ClanBossScore> scores = [];
        foreach (string id in clan.MemberIds.Union(raid.Fighters.Keys.Where(mail.PlayerExists)))
        {
            long damage = SimulatedPlayer.IsSimulated(id)
                ? DamageBy(simulatedPlayers.Find(id), raid, DamageCountsUntil(raid))
                : raid.Fighters.GetValueOrDefault(id)?.Damage ?? 0;
            bool isFighting = IsFighting(raid, id);
            if (damage <= 0 && !isFighting)
                continue;
            ClanMember member = clans.GetMate(id).Member;
            scores.Add(
                new()
                {
                    UserId = id,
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
    bool IsFighting(ClanRaid raid, string id) =>
        raid.Fighters.GetValueOrDefault(id) is { } fighter
        && fighter.FightCount > fighter.LastReportedFight
        && clans.Now - fighter.LastFightStart < MaxFightDuration;

    public ClanBossInfo Describe(Clan clan, ClanRaid raid) =>
        new()
        {
            BossId = $"{clan.Info.Id}-{raid.Number}",
            BeginTime = raid.BeginTime,
            EndTime = raid.EndTime,
            NextBossTime = raid.NextBossTime,
            BossNumber = clan.Info.Id + raid.Number,
            StartHp = raid.StartHp,
            CurrentHp = HealthLeft(clan, raid),
        };

    /// <summary>Finds the clan by its number, with which the id of its boss begins.</summary>
    public Clan? ClanOf(string bossId) =>
        int.TryParse(bossId.Split('-')[0], NumberStyles.None, CultureInfo.InvariantCulture, out int clan)
            ? clans.Find(clan)
            : null;

    /// <summary>Moves the next boss to that hour, but to no less than 18 hours after the start of this one.</summary>
    public void RescheduleNext(ClanRaid raid, int hour)
    {
        const long MinInterval = 18 * Hour;
        DateTime earliest = Date(Math.Max(raid.BeginTime + MinInterval, clans.Now));
        DateTime next = earliest.Date.AddHours(hour);
        raid.NextBossTime = ServerClock.ToMilliseconds(next < earliest ? next.AddDays(1) : next);
    }

    /// <summary>
    /// Sends the awards by mail, as soon as the boss was defeated or has left. Members who report later are paid then.
    /// Returns whether anybody was paid.
    /// </summary>
    bool PayAwards(Clan clan, ClanRaid raid)
    {
        if (IsOpen(raid) || !raid.Fighters.Values.Any(static fighter => !fighter.IsAwardPaid && fighter.Damage > 0))
            return false;
        List<ClanBossScore> ranking = MemberScores(clan, raid);
        foreach ((string id, ClanRaid.Fighter fighter) in raid.Fighters)
        {
            if (fighter.IsAwardPaid || fighter.Damage <= 0)
                continue;
            fighter.IsAwardPaid = true;
            int place = 1 + ranking.FindIndex(score => score.UserId == id);
            if (place > 0)
                mail.Deliver(id, CreateAwardMail(fighter.Damage, place, isWon: raid.DefeatTime > 0));
        }
        return true;
    }

    static MailMessage CreateAwardMail(long damage, int place, bool isWon)
    {
        string title = isWon ? "mail_boss_won" : "mail_boss_lost";
        (MailItem Item, int Amount)[] awards = isWon
            ? [(MailItem.GOLD, 3000), (MailItem.CLAN_GOLD, 40)]
            : [(MailItem.GOLD, 1000), (MailItem.CLAN_GOLD, 10)];
        if (isWon && place == 1)
            awards = [.. awards, (MailItem.NORMAL_CHEST, 1)];
        return new()
        {
            Title = title,
            Text = title + "_text",
            PlaceholderValues =
            [
                damage.ToString(CultureInfo.InvariantCulture),
                place.ToString(CultureInfo.InvariantCulture),
            ],
            Items = [.. awards.Select(static award => award.Item)],
            ItemAmounts = [.. awards.Select(static award => award.Amount)],
        };
    }
}
