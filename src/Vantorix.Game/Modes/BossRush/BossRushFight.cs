namespace Vantorix.Game;

/// <summary>A fight of the boss rush, from its start in the lobby to its rewards.</summary>
static class BossRushFight
{
    const int MaxPercentWithoutWin = 99;

    /// <summary>League points earned in the last fight.</summary>
    public static int LastPoints { get; private set; }

    /// <summary>Damage dealt in the last fight, in percent of the boss's health.</summary>
    public static int LastDamagePercent { get; private set; }

    public static void StartFight(int level, bool isFreeReward)
    {
        ChooseBoss(level, isFreeReward);
        ActivatePilots();
        AnalyticsManager.Instance.ReportBossRushStart(level);
        LoadingOverlay.LoadScene("LoadingBossRush");
    }

    /// <param name="isFreeReward">
    /// Whether the fight is a free reward. It then waits for a tap before the clock starts.
    /// </param>
    public static void ChooseBoss(int level, bool isFreeReward)
    {
        BossInfo boss = BossRushCatalog.GetBoss(level);
        BossRushState.Level = level;
        BossRushState.ShouldWaitForClick = isFreeReward;
        BattleEquipment.StartShip = BossRushState.ShipNumber;
        if (boss.Kind == BossKind.MiniBoss)
            CurrentBattle.MiniBossStage = boss.Number;
    }

    /// <summary>
    /// A fight costs a turn and no energy. But spending energy activates the pilots and counts for quests, so it is
    /// spent and returned.
    /// </summary>
    static void ActivatePilots()
    {
        int before = PlayerEnergy.GetAmount();
        PlayerEnergy.PayUnchecked(PlayerEnergy.CampaignCost);
        if (before > PlayerEnergy.GetAmount())
            PlayerEnergy.Add(before - PlayerEnergy.GetAmount(), EnergySource.GiftCode);
        PaidEntry.AddPilotEnergyPayments(PlayerEnergy.CampaignCost);
    }

    /// <summary>
    /// Returns the damage dealt in percent of the boss's health. This is at most 99, even if a last bullet destroys the
    /// boss after the ship was lost.
    /// </summary>
    public static int GetBossDamagePercent() =>
        BossRushTimer.Instance is { } fight ? Math.Clamp((int)(100 * fight.DamageShare), 0, MaxPercentWithoutWin) : 0;

    /// <summary>Grants the coins and reports the result to the server and the statistics. Returns the coins.</summary>
    /// <param name="percent">Damage dealt, in percent of the boss's health. 100 means that the fight is won.</param>
    public static int GrantAndReportResult(int percent)
    {
        BossRushSeason season = ServerAnnouncements.BossRushSeason;
        int level = BossRushState.Level;
        int coins = BossRushCatalog.GetCoinReward(season.League, level) * percent / 100;
        bool isWon = percent == 100;
        bool isFirstWin = isWon && level == BossRushState.GetUnlockedLevel();
        LastDamagePercent = percent;
        LastPoints = BossRushRules.GetFightPoints(level, percent);
        BossRushState.AddCoins(coins);
        if (LastPoints > 0 && BossRushAwardClaim.DueMilliseconds == 0)
            BossRushAwardClaim.DueMilliseconds = season.EndMilliseconds;
        BossRushReports.Add(season.Number, level, percent);
        ReportToStatistics(season, level, percent, isFirstWin);
        if (isWon)
            BattleCounts.CountBossRushBoss(BossRushState.Boss, CurrentBattle.BossDifficulty);
        return coins;
    }

    static void ReportToStatistics(BossRushSeason season, int level, int percent, bool isFirstWin)
    {
        bool isWon = percent == 100;
        AnalyticsManager analytics = AnalyticsManager.Instance;
        if (isWon)
            analytics.ReportBossRushWin(level);
        else
            analytics.ReportBossRushLoss(level);
        if (isFirstWin)
            analytics.ReportBossRushFirstWin(level);
        if (!ProfileChangeLog.IsEnabled || BossRushTimer.Instance is not { } clock)
            return;
        BossRushOutcome outcome = isWon ? BossRushOutcome.Win : BossRushOutcome.Lose;
        if (isFirstWin)
            outcome = BossRushOutcome.FirstWin;
        ProfileChangeLog.Instance.LogBossRushBattle(
            season.League,
            outcome,
            level,
            percent / 100f,
            clock.SecondsPassed,
            BindingTokens.Create()
        );
    }
}
