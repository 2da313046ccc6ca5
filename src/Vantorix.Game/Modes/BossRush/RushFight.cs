namespace Vantorix.Game;

/// <summary>A fight of the boss rush, from its start in the lobby to its rewards.</summary>
static class RushFight
{
    /// <summary>League points earned in the last fight.</summary>
    public static int Points { get; private set; }

    const int MaxPercentWithoutWin = 99;

    static string token = "";

    /// <summary>Damage dealt in the last fight, in percent of the boss's health.</summary>
    public static int LastDamagePercent { get; private set; }

    public static void Begin(int level, bool isVideo)
    {
        Prepare(level, isVideo);
        ActivatePilots();
        AnalyticsManager.Instance.BossRushPlay(level);
        WaitScene.LoadScene("LoadingBossRush");
    }

    public static void Prepare(int level, bool isVideo)
    {
        BossInfo boss = RushBook.Bosses[RushBook.BossNumberAt(level) - 1];
        RushState.bossRushLevel = level;
        RushState.bossRushNum = RushBook.BossNumberAt(level);
        RushState.bossRushType = boss.typeBoss;
        RushState.isBossRushVideo = isVideo;
        ItemManager.startShip = RushState.BossRushShip - 1;
        if (boss.typeBoss == BossRushType.MiniBoss)
            ItemManager.stageMiniSelect = boss.index;
    }

    /// <summary>
    /// A fight costs a turn and no energy. But spending energy activates the pilots and counts for quests, so it is
    /// spent and returned.
    /// </summary>
    static void ActivatePilots()
    {
        int before = ItemManager.GetPVPEnergy();
        ItemManager.AddPVPEnergy(-ItemManager.costEnergyCampaign);
        if (before > ItemManager.GetPVPEnergy())
            ItemManager.AddPVPEnergy(before - ItemManager.GetPVPEnergy(), CollectEnergy.GiftCode);
        PaidEntry.AddPilotEnergy(ItemManager.costEnergyCampaign);
    }

    /// <summary>
    /// Returns the damage dealt in percent of the boss's health, at most 99. A last bullet may destroy the boss after
    /// the ship was lost, which counts as nearly won.
    /// </summary>
    public static int BossDamagePercent() =>
        BossRushGameManager.Instance is { } fight
            ? Math.Clamp((int)(100 * fight.DamageFraction), 0, MaxPercentWithoutWin)
            : 0;

    /// <summary>
    /// Grants the rewards for the given share of the boss's health and reports it to the server. Returns the coins.
    /// </summary>
    public static int End(int percent)
    {
        RaidLeagueData league = GAMESTATE.raidLeague;
        int level = RushState.bossRushLevel;
        int coins = RushBook.CoinsOf(league.league, level) * percent / 100;
        bool isWon = percent == 100;
        bool isFirst = isWon && level == RushState.GetBossRushLevel();
        token = MGUtils.NewId_FromRandomLong();
        LastDamagePercent = percent;
        Points = RushLadder.PointsOf(level, percent);
        RushState.AddBossRushCoin(coins, token, TransactionSource.BossRush);
        if (Points > 0 && RushClaim.Due == 0)
            RushClaim.Due = league.timeEnd;
        RushReports.Add(league.season, level, percent);
        ReportResult(league, level, percent, isFirst);
        if (isWon)
            BattleCounts.CountBeatenBoss(
                RushBook.Bosses[RushState.bossRushNum - 1],
                Math.Max(0, GameManager.difficultLevelBoss - 1)
            );
        return coins;
    }

    static void ReportResult(RaidLeagueData league, int level, int percent, bool isFirst)
    {
        AnalyticsManager analytics = AnalyticsManager.Instance;
        if (percent == 100)
            analytics.BossRushWin(level);
        else
            analytics.BossRushLose(level);
        if (isFirst)
            analytics.BossRushFirstWin(level);
        if (!UpdateProfileBehaviour.ENABLED || BossRushGameManager.Instance is not { } clock)
            return;
        WinType result = percent == 100 ? WinType.Win : WinType.Lose;
        if (isFirst)
            result = WinType.FirstWin;
        UpdateProfileBehaviour.instance.OnPlayBossRush(
            league.league,
            result,
            level,
            percent / 100f,
            clock.SecondsPassed,
            token
        );
    }
}
