namespace Vantorix.Server;

/// <summary>Requests about the boss that the members of a clan fight together.</summary>
public sealed class ClanBossRequests(ClanBook book, ClanRaids raids) : Requests
{
    /// <summary>Number of fights per boss, by <see cref="ClanBossEntry"/>.</summary>
    static readonly int[] MaxFights = [3, 1, 20];

    const int MaxRows = 20;

    /// <summary>More than the best ship can do.</summary>
    const long MaxDamagePerSecond = 5_000;

    public ReadClanBossConfigResponse Read(Call call, ReadClanBossConfigRequest request)
    {
        (Clan clan, ClanMate mate) = book.Own(call);
        ClanRaid raid = raids.GetCurrent(clan);
        ClanRaid.Fighter own = raid.fighters.GetValueOrDefault(call.Id) ?? new();
        return new()
        {
            boss = raids.Describe(clan, raid),
            remainFree = FightsLeft(own, ClanBossEntry.Free),
            canWatch = FightsLeft(own, ClanBossEntry.Video) > 0,
            isLeading = mate.member.memberType is MemberType.LEADER or MemberType.SUBLEADER,
            score = own.score,
            records = [.. raids.Board(clan, raid).Take(MaxRows)],
        };
    }

    internal static int FreeLeft(ClanRaid raid, string id) =>
        FightsLeft(raid.fighters.GetValueOrDefault(id) ?? new(), ClanBossEntry.Free);

    static int FightsLeft(ClanRaid.Fighter fighter, ClanBossEntry entry) =>
        MaxFights[(int)entry] - fighter.entries[(int)entry];

    public ReadTopClanBossResponse Top(Call call, ReadTopClanBossRequest request)
    {
        int ownClan = book.Own(call).Clan.info.clanId;
        IEnumerable<int> clans = book.TopClans(MaxRows).Select(static info => info.clanId).Append(ownClan);
        IEnumerable<TopClanBossRecord> records = clans.Distinct().Select(book.Get).Select(CreateRecord);
        return new() { clans = [.. records.OrderByDescending(static record => record.score)] };
    }

    TopClanBossRecord CreateRecord(Clan clan)
    {
        ClanRaid raid = raids.GetCurrent(clan);
        return new()
        {
            userId = "",
            name = clan.info.name,
            avaOff = clan.info.avatar,
            score = raid.total - raids.HealthLeft(clan, raid),
        };
    }

    public ClanBaseResponse Modify(Call call, ModifyClanBossRequest request)
    {
        (Clan clan, _) = book.RequireRole(call, MemberType.LEADER, MemberType.SUBLEADER);
        ClanRaid raid = raids.GetCurrent(clan);
        if (request.hour is < 0 or > 23)
            throw ClanBook.RefusalFor(ClanStt.BOSS_TIME_INVALID);
        if (raids.IsOpen(raid))
            throw ClanBook.RefusalFor(ClanStt.BOSS_ONGOING);
        raids.RescheduleNext(raid, request.hour);
        raids.Put(clan, raid);
        return new();
    }

    public JoinClanBossResponse Join(Call call, JoinClanBossRequest request)
    {
        (Clan clan, _) = book.Own(call);
        ClanRaid raid = raids.GetCurrent(clan);
        if (!Enum.IsDefined(request.entry))
            throw ClanBook.RefusalFor(ClanStt.INVALID_PARAM);
        if (!raids.IsOpen(raid))
            throw ClanBook.RefusalFor(ClanStt.NOT_IN_BOSS_TIME);
        if (!raid.fighters.TryGetValue(call.Id, out ClanRaid.Fighter? own))
        {
            own = new();
            raid.fighters[call.Id] = own;
        }
        if (FightsLeft(own, request.entry) <= 0)
            throw ClanBook.RefusalFor(ClanStt.REACHED_LIMIT);
        own.last = request.entry;
        own.entries[(int)request.entry]++;
        own.fights++;
        own.since = book.Now;
        raids.Put(clan, raid);
        return new() { boss = raids.Describe(clan, raid), fight = own.fights };
    }

    /// <summary>
    /// Counts each fight once, even if the player has had to leave the clan since. Reports that come too late are
    /// accepted but ignored.
    /// </summary>
    public ClanBaseResponse Damage(Call call, DamageClanBossRequest request)
    {
        if (raids.ClanOf(request.bossId) is not { } clan)
            return new();
        ClanRaid raid = raids.GetCurrent(clan);
        if (
            raids.Describe(clan, raid).bossId != request.bossId
            || !raid.fighters.TryGetValue(call.Id, out ClanRaid.Fighter? own)
            || request.fight <= own.told
            || request.fight > own.fights
        )
            return new();
        if (request.isUnflown)
        {
            if (request.fight == own.fights)
                RefundFight(clan, raid, own);
            return new();
        }
        long seconds = Math.Max(0, book.Now - own.since) / 1000;
        long damage = Math.Clamp(request.damage, 0, Math.Min(raid.total, seconds * MaxDamagePerSecond));
        own.told = request.fight;
        own.score += damage;
        raid.dealt += damage;
        raids.Put(clan, raid);
        // Pays the awards if this has defeated the boss.
        _ = raids.GetCurrent(clan);
        return new();
    }

    void RefundFight(Clan clan, ClanRaid raid, ClanRaid.Fighter own)
    {
        own.told = own.fights;
        own.entries[(int)own.last]--;
        raids.Put(clan, raid);
    }
}
