/*
 * Answers the requests of clan members about their shared boss: they read its state, compare
 * clans, set the hour of the next boss, start fights and report damage. The handlers find the clan
 * first and then load its boss with UpdateAndGet, which may pay awards or replace the boss, so
 * checks made before that call could concern an outdated one. A fight takes two requests:
 * StartFight uses up an entry and hands out a number, and ReportDamage brings that number back.
 * Changes to a boss or fighter are saved with bosses.Put.
 */
namespace Vantorix.Server;

/// <summary>Requests about the boss that the members of a clan fight together.</summary>
public sealed class ClanBossRequests(ClanRegistry clans, ClanBosses bosses) : RequestGroup
{
    /// <summary>Number of fights that each member has against a boss, for each way to pay for them.</summary>
    static readonly Dictionary<ClanBossEntry, int> MaxFights = new()
    {
        [ClanBossEntry.Free] = 3,
        [ClanBossEntry.FreeReward] = 1,
        [ClanBossEntry.Crystal] = 20,
    };

    /// <summary>
    /// Limits the member list and the top clans. The leaderboard can have one row more, because the
    /// player's own clan is appended.
    /// </summary>
    const int MaxRows = 20;

    /// <summary>More than the best ship can do.</summary>
    const long MaxDamagePerSecond = 5_000;

    public ReadClanBossResponse Read(Sender sender, ReadClanBossRequest request)
    {
        (Clan clan, ClanPlayer player) = clans.RequireClan(sender);
        ClanBoss boss = bosses.UpdateAndGet(clan);
        // A member who has not fought yet gets an empty record, which shows all his fights as left
        // and is not saved.
        ClanBoss.Fighter ownFighter = boss.Fighters.GetValueOrDefault(sender.PlayerId) ?? new();
        return new()
        {
            Boss = bosses.Describe(clan, boss),
            FreeFightsLeft = GetFightsLeft(ownFighter, ClanBossEntry.Free),
            CanGetFreeFight = GetFightsLeft(ownFighter, ClanBossEntry.FreeReward) > 0,
            CanChooseHour = player.IsLeaderOrDeputy,
            OwnDamage = ownFighter.Damage,
            MemberScores = [.. bosses.GetMemberScores(clan, boss).Take(MaxRows)],
        };
    }

    internal static int GetFreeFightsLeft(ClanBoss boss, string id) =>
        GetFightsLeft(boss.Fighters.GetValueOrDefault(id) ?? new(), ClanBossEntry.Free);

    /// <summary>
    /// An undefined entry would fail in both lookups, so StartFight checks the value from the
    /// request first.
    /// </summary>
    static int GetFightsLeft(ClanBoss.Fighter fighter, ClanBossEntry entry) =>
        MaxFights[entry] - fighter.FightsByEntry[(int)entry];

    public ReadClanBossLeaderboardResponse ReadLeaderboard(Sender sender, ReadClanBossLeaderboardRequest request)
    {
        int ownClan = clans.RequireClan(sender).Clan.Info.Id;
        IEnumerable<int> shownClans = clans
            .GetTopClans(MaxRows)
            .Select(static info => info.Id)
            .Append(ownClan)
            .Distinct();
        IEnumerable<ClanBossScore> scores = shownClans.Select(clans.Get).Select(CreateScore);
        return new() { ClanScores = [.. scores.OrderByDescending(static score => score.Damage)] };
    }

    /// <summary>Returns what a whole clan has done to its boss.</summary>
    ClanBossScore CreateScore(Clan clan)
    {
        // Looking at the leaderboard thus also updates the bosses of the clans shown. The damage
        // includes that of simulated members, and a defeated boss counts with its full health.
        ClanBoss boss = bosses.UpdateAndGet(clan);
        return new()
        {
            PlayerId = "",
            Name = clan.Info.Name,
            AvatarOrEmblem = clan.Info.Emblem,
            Damage = boss.StartHealth - bosses.GetHealthLeft(clan, boss),
        };
    }

    public ClanBaseResponse SetNextBossHour(Sender sender, SetClanBossHourRequest request)
    {
        (Clan clan, _) = clans.RequireRole(sender, ClanRole.Leader, ClanRole.Deputy);
        ClanBoss boss = bosses.UpdateAndGet(clan);
        if (request.UtcHour is < 0 or > 23)
            throw ClanRegistry.CreateRefusal(ClanStatusCode.InvalidBossTime);
        if (bosses.IsOpen(boss))
            throw ClanRegistry.CreateRefusal(ClanStatusCode.BossOngoing);
        // If the boss began at 10:00, the next can come from 04:00 on the following day: hour 5
        // means that day, but hour 3 the day after.
        bosses.RescheduleNext(boss, request.UtcHour);
        bosses.Put(clan, boss);
        return new();
    }

    public StartClanBossFightResponse StartFight(Sender sender, StartClanBossFightRequest request)
    {
        (Clan clan, _) = clans.RequireClan(sender);
        ClanBoss boss = bosses.UpdateAndGet(clan);
        if (!Enum.IsDefined(request.Entry))
            throw ClanRegistry.CreateRefusal(ClanStatusCode.InvalidRequest);
        if (!bosses.IsOpen(boss))
            throw ClanRegistry.CreateRefusal(ClanStatusCode.BossNotOpen);
        if (!boss.Fighters.TryGetValue(sender.PlayerId, out ClanBoss.Fighter? ownFighter))
        {
            ownFighter = new();
            boss.Fighters[sender.PlayerId] = ownFighter;
        }
        if (GetFightsLeft(ownFighter, request.Entry) <= 0)
            throw ClanRegistry.CreateRefusal(ClanStatusCode.ReachedLimit);
        ownFighter.LastEntry = request.Entry;
        ownFighter.FightsByEntry[(int)request.Entry]++;
        // Counts fights of all entry kinds together, so it also serves as the number by which the
        // fight is reported.
        ownFighter.FightCount++;
        ownFighter.LastFightStart = clans.Now;
        bosses.Put(clan, boss);
        return new() { Boss = bosses.Describe(clan, boss), FightNumber = ownFighter.FightCount };
    }

    /// <summary>
    /// Counts the damage of a fight. Each fight counts once, even if the player has had to leave the clan since.
    /// Reports that come too late are accepted but ignored.
    /// </summary>
    public ClanBaseResponse ReportDamage(Sender sender, ReportClanBossDamageRequest request)
    {
        if (bosses.FindClan(request.BossId) is not { } clan)
            return new();
        ClanBoss boss = bosses.UpdateAndGet(clan);
        // The update may just have replaced the boss. A report for 12-5 is then ignored if the
        // clan is already at 12-6.
        bool isCurrentBoss = bosses.Describe(clan, boss).BossId == request.BossId;
        if (!isCurrentBoss || !boss.Fighters.TryGetValue(sender.PlayerId, out ClanBoss.Fighter? ownFighter))
            return new();
        // With 2 as the last reported fight and 4 started, 3 and 4 are accepted. Once 4 is
        // reported, 3 no longer counts.
        bool isUnreportedFight =
            request.FightNumber > ownFighter.LastReportedFight && request.FightNumber <= ownFighter.FightCount;
        if (isUnreportedFight && request.HasNotStarted)
            RefundFight(clan, boss, ownFighter, request.FightNumber);
        else if (isUnreportedFight)
            AddDamage(clan, boss, ownFighter, request);
        return new();
    }

    void AddDamage(Clan clan, ClanBoss boss, ClanBoss.Fighter fighter, ReportClanBossDamageRequest request)
    {
        // Whole seconds since the latest start, so 90.5 seconds allow at most 450,000 damage.
        // Never negative, because Math.Clamp throws if its upper limit is below the lower one.
        long seconds = Math.Max(0, clans.Now - fighter.LastFightStart) / 1000;
        long damage = Math.Clamp(request.Damage, 0, Math.Min(boss.StartHealth, seconds * MaxDamagePerSecond));
        fighter.LastReportedFight = request.FightNumber;
        fighter.Damage += damage;
        boss.RealPlayerDamage += damage;
        // Must be saved before the next call, which loads the boss from the store again to see
        // whether this damage has defeated it.
        bosses.Put(clan, boss);
        bosses.PayAwardsIfOver(clan);
    }

    /// <summary>Gives the player back his last fight, because the battle never started.</summary>
    void RefundFight(Clan clan, ClanBoss boss, ClanBoss.Fighter fighter, int fightNumber)
    {
        // Only the latest fight can be refunded, because LastEntry does not tell how earlier ones
        // were paid for.
        if (fightNumber != fighter.FightCount)
            return;
        // FightCount stays as it is, so the number is not given out again, and marking it as
        // reported prevents a second refund.
        fighter.LastReportedFight = fighter.FightCount;
        fighter.FightsByEntry[(int)fighter.LastEntry]--;
        bosses.Put(clan, boss);
    }
}
