using System.Globalization;

namespace Vantorix.Server;

/// <summary>
/// Gives each clan one boss a day. Its health follows the strength of the members, so that it is defeated if most of
/// them take part. Simulated members fight as well, at their own hours.
/// </summary>
public sealed class ClanRaids(
    Store store,
    ClanBook book,
    SimulatedPlayers simulatedPlayers,
    PostOffice post,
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
    const long HeadStart = 3 * Hour;

    const long InitialStrength = 2_000;
    const long MinStrength = 400;
    const long MaxStrength = 50_000_000;

    /// <summary>Health of a boss, as a share of the damage expected from all members.</summary>
    const double Health = 0.95;

    static string Key(Clan clan) => ClanBook.Key(clan.info.clanId);

    /// <summary>
    /// Returns the clan's current boss. Starts a new one if it is due, and pays everybody who has fought one that is
    /// over.
    /// </summary>
    public ClanRaid GetCurrent(Clan clan)
    {
        ClanRaid raid = store.Get<ClanRaid>(Key(clan));
        bool isNew = raid.number == 0;
        bool hasFallen = !isNew && raid.beaten == 0 && HealthLeft(clan, raid) == 0;
        if (isNew)
            Begin(clan, raid, book.Now - HeadStart);
        if (hasFallen)
        {
            raid.beaten = Math.Min(book.Now, raid.end);
            simulatedChat.SendComment(clan, "boss");
        }
        bool hasPaid = Pay(clan, raid);
        bool isNext = !clock.HasBegun(Math.Max(raid.begin, raid.beaten)) || clock.IsOver(raid.next, 2 * Day);
        if (isNext)
        {
            AdjustStrength(raid);
            // Skip the days on which nobody looked.
            long latestBegin = raid.next + (book.Now - raid.next) / Day * Day;
            Begin(clan, raid, book.Now >= raid.next ? latestBegin : book.Now - HeadStart);
        }
        // Only save real changes, because this method is called all the time.
        if (isNew || hasFallen || hasPaid || isNext)
            Put(clan, raid);
        return raid;
    }

    public void Put(Clan clan, ClanRaid raid) => store.Put(Key(clan), raid);

    /// <summary>
    /// Pays what the player is owed for bosses of his present and former clans. Bosses only pay when somebody looks at
    /// them, so this is called when he reads his mail.
    /// </summary>
    public void PayOwedAwards(ClanMate mate)
    {
        foreach (Clan clan in mate.former.Append(mate.member.clanId).Distinct().Select(book.Find).OfType<Clan>())
            _ = GetCurrent(clan);
    }

    /// <summary>Pays for the boss before the last member leaves, because the clan and its boss end with him.</summary>
    public void PayBeforeLastMemberLeaves(string player)
    {
        if (book.Find(book.GetMate(player).member.clanId) is not { members.Count: 1 } clan)
            return;
        ClanRaid raid = GetCurrent(clan);
        raid.end = Math.Min(raid.end, book.Now);
        Pay(clan, raid);
    }

    public bool IsOpen(ClanRaid raid) => clock.HasBegun(raid.begin) && book.Now < raid.end && raid.beaten == 0;

    void Begin(Clan clan, ClanRaid raid, long begin)
    {
        raid.number++;
        // Start on the hour, like bosses whose hour the leader has chosen.
        begin -= begin % Hour;
        raid.begin = begin;
        raid.end = begin + Duration;
        raid.next = begin + Day;
        raid.beaten = 0;
        raid.dealt = 0;
        raid.strength = raid.strength == 0 ? InitialStrength : Math.Clamp(raid.strength, MinStrength, MaxStrength);
        raid.fighters.Clear();
        int realMembers = clan.members.Count(static id => !SimulatedPlayer.IsSimulated(id));
        long expectedDamage = realMembers * raid.strength + SimulatedDamage(clan, raid, raid.end);
        raid.total = (long)(Health * expectedDamage);
    }

    /// <summary>
    /// Adjusts the expected damage to how the last boss went. It doubles if one fight per member was enough.
    /// </summary>
    static void AdjustStrength(ClanRaid raid)
    {
        int fights = raid.fighters.Values.Sum(static fighter => fighter.fights);
        if (fights == 0)
            return;
        double factor;
        if (raid.beaten == 0)
            factor = 0.8;
        else if (fights <= raid.fighters.Count)
            factor = 2;
        else
            factor = 1.2;
        raid.strength = (long)(raid.strength * factor);
    }

    /// <summary>Returns until when damage counts: now, or the earlier defeat or end of the boss.</summary>
    long DamageCountsUntil(ClanRaid raid) => Math.Min(raid.beaten > 0 ? raid.beaten : book.Now, raid.end);

    public long HealthLeft(Clan clan, ClanRaid raid) =>
        raid.beaten > 0
            ? 0
            : Math.Max(0, raid.total - raid.dealt - SimulatedDamage(clan, raid, DamageCountsUntil(raid)));

    long SimulatedDamage(Clan clan, ClanRaid raid, long until) =>
        clan.members.Where(SimulatedPlayer.IsSimulated).Sum(id => ScoreOf(simulatedPlayers.Find(id), raid, until));

    static long ScoreOf(SimulatedPlayer? rival, ClanRaid raid, long until) =>
        rival?.PointsAt(Date(until), Date(raid.begin), Date(raid.end), 2 * raid.strength, "boss" + raid.number) ?? 0;

    static DateTime Date(long milliseconds) => DateTime.UnixEpoch.AddMilliseconds(milliseconds);

    /// <summary>Members who have fought, best first, including those who have left the clan since.</summary>
    public List<TopClanBossRecord> Board(Clan clan, ClanRaid raid)
    {
        List<TopClanBossRecord> records = [];
        foreach (string id in clan.members.Union(raid.fighters.Keys.Where(post.PlayerExists)))
        {
            long score = SimulatedPlayer.IsSimulated(id)
                ? ScoreOf(simulatedPlayers.Find(id), raid, DamageCountsUntil(raid))
                : raid.fighters.GetValueOrDefault(id)?.score ?? 0;
            bool isFighting = IsFighting(raid, id);
            if (score <= 0 && !isFighting)
                continue;
            MemberInfo member = book.GetMate(id).member;
            records.Add(
                new()
                {
                    userId = id,
                    name = member.name,
                    avaOff = member.avaOff,
                    score = score,
                    isFighting = isFighting,
                }
            );
        }
        return [.. records.OrderByDescending(static record => record.score)];
    }

    /// <summary>Whether a member has begun a fight within the last ten minutes and not reported it yet.</summary>
    bool IsFighting(ClanRaid raid, string id) =>
        raid.fighters.GetValueOrDefault(id) is { } fighter
        && fighter.fights > fighter.told
        && book.Now - fighter.since < MaxFightDuration;

    public ClanBossInfo Describe(Clan clan, ClanRaid raid) =>
        new()
        {
            bossId = $"{clan.info.clanId}-{raid.number}",
            beginTime = raid.begin,
            endTime = raid.end,
            nextTime = raid.next,
            bossType = clan.info.clanId + raid.number,
            startHp = raid.total,
            currHp = HealthLeft(clan, raid),
        };

    public Clan? ClanOf(string bossId) =>
        int.TryParse(bossId.Split('-')[0], NumberStyles.None, CultureInfo.InvariantCulture, out int clan)
            ? book.Find(clan)
            : null;

    /// <summary>Moves the next boss to that hour, but to no less than 18 hours after the start of this one.</summary>
    public void RescheduleNext(ClanRaid raid, int hour)
    {
        const long MinInterval = 18 * Hour;
        DateTime earliest = Date(Math.Max(raid.begin + MinInterval, book.Now));
        DateTime next = earliest.Date.AddHours(hour);
        raid.next = ServerClock.ToMilliseconds(next < earliest ? next.AddDays(1) : next);
    }

    /// <summary>
    /// Sends the awards by mail, as soon as the boss was defeated or has left. Members who report later are paid then.
    /// Returns whether anybody was paid.
    /// </summary>
    bool Pay(Clan clan, ClanRaid raid)
    {
        if (IsOpen(raid) || !raid.fighters.Values.Any(static fighter => !fighter.isPaid && fighter.score > 0))
            return false;
        List<TopClanBossRecord> board = Board(clan, raid);
        foreach ((string id, ClanRaid.Fighter fighter) in raid.fighters)
        {
            if (fighter.isPaid || fighter.score <= 0)
                continue;
            fighter.isPaid = true;
            int place = 1 + board.FindIndex(row => row.userId == id);
            if (place > 0)
                post.Deliver(id, Award(fighter.score, place, raid.beaten > 0));
        }
        return true;
    }

    static Inbox Award(long score, int place, bool isWon)
    {
        string title = isWon ? "mail_boss_won" : "mail_boss_lost";
        (InboxItem Item, int Amount)[] goods = isWon
            ? [(InboxItem.GOLD, 3000), (InboxItem.CLAN_GOLD, 40)]
            : [(InboxItem.GOLD, 1000), (InboxItem.CLAN_GOLD, 10)];
        if (isWon && place == 1)
            goods = [.. goods, (InboxItem.NORMAL_CHEST, 1)];
        return new()
        {
            title = title,
            text = title + "_text",
            values = [score.ToString(CultureInfo.InvariantCulture), place.ToString(CultureInfo.InvariantCulture)],
            itemsType = [.. goods.Select(static good => good.Item)],
            itemsAmount = [.. goods.Select(static good => good.Amount)],
        };
    }
}
