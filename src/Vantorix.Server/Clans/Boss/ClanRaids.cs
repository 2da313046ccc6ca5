using System.Globalization;

namespace Vantorix.Server;

/// <summary>
/// Each clan has a boss a day. Its health grows and shrinks with what its members can do, so that it falls when most of them come.
/// Made-up members fight too, at their own hours.
/// </summary>
public sealed class ClanRaids(Store store, ClanBook book, RivalBook rivals, PostOffice post, ServerClock clock, ClanVoices voices)
{
    const long Hour = 3_600_000, Day = 24 * Hour, Length = 12 * Hour;

    /// <summary>The first boss has been there for a while, so that nobody finds an empty list.</summary>
    const long HeadStart = 3 * Hour;

    const long FirstStrength = 2_000, LeastStrength = 400, MostStrength = 50_000_000;

    /// <summary>Of what all members together are expected to do.</summary>
    const double Health = 0.95;

    static string Key(Clan clan) => ClanBook.Key(clan.info.clanId);

    /// <summary>As it is now: a new one if its time has come, and everybody paid who fought one that is over.</summary>
    public ClanRaid Of(Clan clan)
    {
        ClanRaid raid = store.Get<ClanRaid>(Key(clan));
        bool isNew = raid.number == 0, hasFallen = !isNew && raid.beaten == 0 && Left(clan, raid) == 0;
        if (isNew)
            Begin(clan, raid, book.Now - HeadStart);
        if (hasFallen)
        {
            raid.beaten = Math.Min(book.Now, raid.end);
            voices.LetSay(clan, "boss");
        }
        bool hasPaid = Pay(clan, raid), isNext = !clock.HasBegun(Math.Max(raid.begin, raid.beaten)) || clock.IsOver(raid.next, 2 * Day);
        if (isNext)
        {
            Learn(raid);
            Begin(clan, raid, book.Now >= raid.next ? raid.next + (book.Now - raid.next) / Day * Day : book.Now - HeadStart);
        }
        // Many look, little happens.
        if (isNew || hasFallen || hasPaid || isNext)
            Put(clan, raid);
        return raid;
    }

    public void Put(Clan clan, ClanRaid raid) => store.Put(Key(clan), raid);

    /// <summary>A boss pays when somebody looks at him. Whoever reads his letters does, also at those of clans that he has left.</summary>
    public void PayFor(ClanMate mate)
    {
        foreach (Clan clan in mate.former.Append(mate.member.clanId).Distinct().Select(book.Find).OfType<Clan>())
            _ = Of(clan);
    }

    /// <summary>With its last member the clan ends, and its boss with it: he pays before.</summary>
    public void EndWith(string player)
    {
        if (book.Find(book.Mate(player).member.clanId) is not { members.Count: 1 } clan)
            return;
        ClanRaid raid = Of(clan);
        raid.end = Math.Min(raid.end, book.Now);
        Pay(clan, raid);
    }

    public bool IsOpen(ClanRaid raid) => clock.HasBegun(raid.begin) && book.Now < raid.end && raid.beaten == 0;

    void Begin(Clan clan, ClanRaid raid, long begin)
    {
        raid.number++;
        // As with the hour that its leader chooses.
        begin -= begin % Hour;
        (raid.begin, raid.end, raid.next, raid.beaten, raid.dealt) = (begin, begin + Length, begin + Day, 0, 0);
        raid.strength = Math.Clamp(raid.strength, raid.strength == 0 ? FirstStrength : LeastStrength, MostStrength);
        raid.fighters.Clear();
        int real = clan.members.Count(static id => !Rival.IsOne(id));
        raid.total = (long)(Health * (real * raid.strength + DealtByRivals(clan, raid, raid.end)));
    }

    /// <summary>Where a few fights were enough, the next one is twice as tough.</summary>
    static void Learn(ClanRaid raid)
    {
        int fights = raid.fighters.Values.Sum(static fighter => fighter.fights);
        if (fights > 0)
            raid.strength = (long)(raid.strength * (raid.beaten == 0 ? 0.8 : fights <= raid.fighters.Count ? 2 : 1.2));
    }

    /// <summary>The later of now and its end counts for nobody.</summary>
    long Until(ClanRaid raid) => Math.Min(raid.beaten > 0 ? raid.beaten : book.Now, raid.end);

    public long Left(Clan clan, ClanRaid raid) => raid.beaten > 0 ? 0 : Math.Max(0, raid.total - raid.dealt - DealtByRivals(clan, raid, Until(raid)));

    long DealtByRivals(Clan clan, ClanRaid raid, long until) => clan.members.Where(Rival.IsOne).Sum(id => ScoreOf(rivals.Find(id), raid, until));

    static long ScoreOf(Rival? rival, ClanRaid raid, long until) =>
        rival?.PointsAt(Date(until), Date(raid.begin), Date(raid.end), 2 * raid.strength, "boss" + raid.number) ?? 0;

    static DateTime Date(long milliseconds) => DateTime.UnixEpoch.AddMilliseconds(milliseconds);

    /// <summary>Those who have fought, the best first, wherever they are now.</summary>
    public List<TopClanBossRecord> Board(Clan clan, ClanRaid raid) => [.. clan.members.Union(raid.fighters.Keys.Where(post.Knows))
        .Select(id => (Id: id, Score: Rival.IsOne(id) ? ScoreOf(rivals.Find(id), raid, Until(raid)) : raid.fighters.GetValueOrDefault(id)?.score ?? 0))
        .Where(entry => entry.Score > 0 || IsFighting(raid, entry.Id))
        .OrderByDescending(static entry => entry.Score)
        .Select(entry => (entry, book.Mate(entry.Id).member))
        .Select(row => new TopClanBossRecord { userId = row.entry.Id, name = row.member.name, avaOff = row.member.avaOff, score = row.entry.Score, isFighting = IsFighting(raid, row.entry.Id) })];

    bool IsFighting(ClanRaid raid, string id) =>
        raid.fighters.GetValueOrDefault(id) is { } fighter && fighter.fights > fighter.told && book.Now - fighter.since < Hour / 6;

    public ClanBossInfo Describe(Clan clan, ClanRaid raid) => new()
    {
        bossId = $"{clan.info.clanId}-{raid.number}",
        beginTime = raid.begin,
        endTime = raid.end,
        nextTime = raid.next,
        bossType = clan.info.clanId + raid.number,
        startHp = raid.total,
        currHp = Left(clan, raid),
    };

    public Clan? ClanOf(string boss) => int.TryParse(boss.Split('-')[0], NumberStyles.None, CultureInfo.InvariantCulture, out int clan) ? book.Find(clan) : null;

    /// <summary>The next boss comes at that hour, and never two within a day's work.</summary>
    public void MoveNext(ClanRaid raid, int hour)
    {
        const long Least = 18 * Hour;
        DateTime earliest = Date(Math.Max(raid.begin + Least, ServerClock.ToMilliseconds(clock.UtcNow)));
        DateTime next = earliest.Date.AddHours(hour);
        raid.next = ServerClock.ToMilliseconds(next < earliest ? next.AddDays(1) : next);
    }

    /// <summary>By letter, as soon as the boss has fallen or gone. Who reports later is paid then.</summary>
    bool Pay(Clan clan, ClanRaid raid)
    {
        if (IsOpen(raid) || !raid.fighters.Values.Any(static fighter => !fighter.isPaid && fighter.score > 0))
            return false;
        List<TopClanBossRecord> board = Board(clan, raid);
        foreach ((string id, ClanRaid.Fighter fighter) in raid.fighters.Where(static entry => !entry.Value.isPaid && entry.Value.score > 0))
        {
            fighter.isPaid = true;
            int place = 1 + board.FindIndex(row => row.userId == id);
            if (place > 0)
                post.Deliver(id, Award(fighter.score, place, raid.beaten > 0));
        }
        return true;
    }

    static Inbox Award(long score, int place, bool isWon)
    {
        string name = isWon ? "mail_boss_won" : "mail_boss_lost";
        (InboxItem Item, int Amount)[] goods = isWon ? [(InboxItem.GOLD, 3000), (InboxItem.CLAN_GOLD, 40)] : [(InboxItem.GOLD, 1000), (InboxItem.CLAN_GOLD, 10)];
        if (isWon && place == 1)
            goods = [.. goods, (InboxItem.NORMAL_CHEST, 1)];
        return new()
        {
            title = name,
            text = name + "_text",
            values = [score.ToString(CultureInfo.InvariantCulture), place.ToString(CultureInfo.InvariantCulture)],
            itemsType = [.. goods.Select(static good => good.Item)],
            itemsAmount = [.. goods.Select(static good => good.Amount)],
        };
    }
}
