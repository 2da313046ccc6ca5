namespace Vantorix.Server;

/// <summary>Requests about the boss that the members of a clan fight together.</summary>
public sealed class ClanBossRequests(ClanRegistry clans, ClanRaids raids) : RequestGroup
{
    /// <summary>Number of fights that each member has against a boss, by <see cref="ClanBossEntry"/>.</summary>
    static readonly int[] MaxFights = [3, 1, 20];

    const int MaxRows = 20;

    /// <summary>More than the best ship can do.</summary>
    const long MaxDamagePerSecond = 5_000;

    public ReadClanBossResponse Read(Call call, ReadClanBossRequest request)
    {
        (Clan clan, ClanMateRecord mate) = clans.RequireClan(call);
        ClanRaid raid = raids.GetCurrent(clan);
        ClanRaid.Fighter own = raid.Fighters.GetValueOrDefault(call.PlayerId) ?? new();
        return new()
        {
            Boss = raids.Describe(clan, raid),
            FreeFightsLeft = FightsLeft(own, ClanBossEntry.Free),
            CanGetFreeFight = FightsLeft(own, ClanBossEntry.Video) > 0,
            CanChooseHour = mate.Member.Role is ClanRole.LEADER or ClanRole.SUBLEADER,
            OwnDamage = own.Damage,
            MemberScores = [.. raids.MemberScores(clan, raid).Take(MaxRows)],
        };
    }

    internal static int FreeFightsLeft(ClanRaid raid, string id) =>
        FightsLeft(raid.Fighters.GetValueOrDefault(id) ?? new(), ClanBossEntry.Free);

    static int FightsLeft(ClanRaid.Fighter fighter, ClanBossEntry entry) =>
        MaxFights[(int)entry] - fighter.FightsByEntry[(int)entry];

    public ReadTopClanBossResponse ReadTopClans(Call call, ReadTopClanBossRequest request)
    {
        int ownClan = clans.RequireClan(call).Clan.Info.Id;
        IEnumerable<int> shownClans = clans.TopClans(MaxRows).Select(static info => info.Id).Append(ownClan).Distinct();
        IEnumerable<ClanBossScore> scores = shownClans.Select(clans.Get).Select(CreateRecord);
        return new() { ClanScores = [.. scores.OrderByDescending(static score => score.Damage)] };
    }

    ClanBossScore CreateRecord(Clan clan)
    {
        ClanRaid raid = raids.GetCurrent(clan);
        return new()
        {
            UserId = "",
            Name = clan.Info.Name,
            AvatarOrEmblem = clan.Info.Emblem,
            Damage = raid.StartHp - raids.HealthLeft(clan, raid),
        };
    }

    public ClanBaseResponse SetNextBossHour(Call call, SetClanBossHourRequest request)
    {
        (Clan clan, _) = clans.RequireRole(call, ClanRole.LEADER, ClanRole.SUBLEADER);
        ClanRaid raid = raids.GetCurrent(clan);
        if (request.UtcHour is < 0 or > 23)
            throw ClanRegistry.RefusalFor(ClanStatusCode.BossTimeInvalid);
        if (raids.IsOpen(raid))
            throw ClanRegistry.RefusalFor(ClanStatusCode.BossOngoing);
        raids.RescheduleNext(raid, request.UtcHour);
        raids.Put(clan, raid);
        return new();
    }

    public JoinClanBossResponse Join(Call call, JoinClanBossRequest request)
    {
        (Clan clan, _) = clans.RequireClan(call);
        ClanRaid raid = raids.GetCurrent(clan);
        if (!Enum.IsDefined(request.Entry))
            throw ClanRegistry.RefusalFor(ClanStatusCode.InvalidParam);
        if (!raids.IsOpen(raid))
            throw ClanRegistry.RefusalFor(ClanStatusCode.NotInBossTime);
        if (!raid.Fighters.TryGetValue(call.PlayerId, out ClanRaid.Fighter? own))
        {
            own = new();
            raid.Fighters[call.PlayerId] = own;
        }
        if (FightsLeft(own, request.Entry) <= 0)
            throw ClanRegistry.RefusalFor(ClanStatusCode.ReachedLimit);
        own.LastEntry = request.Entry;
        own.FightsByEntry[(int)request.Entry]++;
        own.FightCount++;
        own.LastFightStart = clans.Now;
        raids.Put(clan, raid);
        return new() { Boss = raids.Describe(clan, raid), FightNumber = own.FightCount };
    }

    /// <summary>
    /// Counts each fight once, even if the player has had to leave the clan since. Reports that come too late are
    /// accepted but ignored.
    /// </summary>
    public ClanBaseResponse ReportDamage(Call call, DamageClanBossRequest request)
    {
        if (raids.ClanOf(request.BossId) is not { } clan)
            return new();
        ClanRaid raid = raids.GetCurrent(clan);
        bool isCurrentBoss = raids.Describe(clan, raid).BossId == request.BossId;
        if (!isCurrentBoss || !raid.Fighters.TryGetValue(call.PlayerId, out ClanRaid.Fighter? own))
            return new();
        bool isUnreportedFight = request.FightNumber > own.LastReportedFight && request.FightNumber <= own.FightCount;
        if (!isUnreportedFight)
            return new();
        if (request.IsNeverStarted)
        {
            if (request.FightNumber == own.FightCount)
                RefundFight(clan, raid, own);
            return new();
        }
        long seconds = Math.Max(0, clans.Now - own.LastFightStart) / 1000;
        long damage = Math.Clamp(request.Damage, 0, Math.Min(raid.StartHp, seconds * MaxDamagePerSecond));
        own.LastReportedFight = request.FightNumber;
        own.Damage += damage;
        raid.RealPlayerDamage += damage;
        raids.Put(clan, raid);
        // Pays the awards if this has defeated the boss.
        _ = raids.GetCurrent(clan);
        return new();
    }

    void RefundFight(Clan clan, ClanRaid raid, ClanRaid.Fighter own)
    {
        own.LastReportedFight = own.FightCount;
        own.FightsByEntry[(int)own.LastEntry]--;
        raids.Put(clan, raid);
    }
}
