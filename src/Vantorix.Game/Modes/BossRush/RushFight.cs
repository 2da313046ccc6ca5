namespace Vantorix.Game;

/// <summary>A fight of the boss rush, from its start in the lobby to its rewards.</summary>
static class RushFight
{
    /// <summary>League points earned in the last fight.</summary>
    public static int LastPoints { get; private set; }

    const int MaxPercentWithoutWin = 99;

    static string resultToken = "";

    /// <summary>Damage dealt in the last fight, in percent of the boss's health.</summary>
    public static int LastDamagePercent { get; private set; }

    public static void StartFight(int level, bool isVideo)
    {
        ChooseBoss(level, isVideo);
        ActivatePilots();
        AnalyticsManager.Instance.ReportBossRushStart(level);
        LoadingOverlay.LoadScene("LoadingBossRush");
    }

    public static void ChooseBoss(int level, bool isVideo)
    {
        BossInfo boss = RushBook.Bosses[RushBook.BossNumberAt(level) - 1];
        RushState.Level = level;
        RushState.BossNumber = RushBook.BossNumberAt(level);
        RushState.BossKind = boss.Kind;
        RushState.ShouldWaitForTap = isVideo;
        PlayerState.StartShipIndex = RushState.ShipNumber - 1;
        if (boss.Kind == BossRushType.MiniBoss)
            PlayerState.SelectedMiniBossStage = boss.Number;
    }

    /// <summary>
    /// A fight costs a turn and no energy. But spending energy activates the pilots and counts for quests, so it is
    /// spent and returned.
    /// </summary>
    static void ActivatePilots()
    {
        int before = PlayerState.GetEnergy();
        PlayerState.AddOrSpendEnergy(-PlayerState.CampaignEnergyCost);
        if (before > PlayerState.GetEnergy())
            PlayerState.AddOrSpendEnergy(before - PlayerState.GetEnergy(), EnergySource.GiftCode);
        PaidEntry.AddPilotEnergy(PlayerState.CampaignEnergyCost);
    }

    /// <summary>
    /// Returns the damage dealt in percent of the boss's health, at most 99. A last bullet may destroy the boss after
    /// the ship was lost, which counts as nearly won.
    /// </summary>
    public static int BossDamagePercent() =>
        BossRushTimer.Instance is { } fight
            ? Math.Clamp((int)(100 * fight.DamageFraction), 0, MaxPercentWithoutWin)
            : 0;

    /// <summary>
    /// Grants the rewards for the given share of the boss's health and reports it to the server. Returns the coins.
    /// </summary>
    public static int GrantAndReportResult(int percent)
    {
        BossRushSeason league = GameState.CurrentBossRushSeason;
        int level = RushState.Level;
        int coins = RushBook.CoinsOf(league.League, level) * percent / 100;
        bool isWon = percent == 100;
        bool isFirst = isWon && level == RushState.GetUnlockedLevel();
        resultToken = GameUtilities.NewActionToken();
        LastDamagePercent = percent;
        LastPoints = BossRushRules.PointsForLevel(level, percent);
        RushState.AddCoins(coins, resultToken, TransactionSource.BossRush);
        if (LastPoints > 0 && SeasonAwardClaim.DueMilliseconds == 0)
            SeasonAwardClaim.DueMilliseconds = league.EndMilliseconds;
        RushReports.Add(league.Number, level, percent);
        ReportResult(league, level, percent, isFirst);
        if (isWon)
            BattleCounts.CountBeatenBoss(
                RushBook.Bosses[RushState.BossNumber - 1],
                Math.Max(0, BattleManager.BossDifficulty - 1)
            );
        return coins;
    }

    static void ReportResult(BossRushSeason league, int level, int percent, bool isFirst)
    {
        AnalyticsManager analytics = AnalyticsManager.Instance;
        if (percent == 100)
            analytics.ReportBossRushWin(level);
        else
            analytics.ReportBossRushLoss(level);
        if (isFirst)
            analytics.ReportBossRushFirstWin(level);
        if (!ProfileChangeLog.IsEnabled || BossRushTimer.Instance is not { } clock)
            return;
        BossRushOutcome result = percent == 100 ? BossRushOutcome.Win : BossRushOutcome.Lose;
        if (isFirst)
            result = BossRushOutcome.FirstWin;
        ProfileChangeLog.Instance.LogBossRushBattle(
            league.League,
            result,
            level,
            percent / 100f,
            clock.SecondsPassed,
            resultToken
        );
    }
}
