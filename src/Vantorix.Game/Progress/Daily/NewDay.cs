namespace Vantorix.Game;

/// <summary>Resets everything that starts again with a new day: counters, shops and quests.</summary>
static class NewDay
{
    /// <summary>Keys of saved values that return to 0.</summary>
    static readonly string[] DailyValueKeys =
    [
        SaveKeys.BattleBonusesToday,
        PurchasePopup.CrystalClaimedKey,
        SaveKeys.HasUsedResultWheelToday,
        BestSale.ShownReportedKey,
        SaveKeys.GoldBonusesToday,
        SaveKeys.ResultWheelSpinsToday,
        SaveKeys.EndlessWheelSpinsToday,
    ];

    public static void Begin()
    {
        foreach (string key in DailyValueKeys)
            SaveData.SetInt(key, 0);
        TopBar.ResetReminders();
        ResetCounters();
        ResetNumberedCounters();
        EventCounters.ResetModeCoinsToday("Campaign");
        EventCounters.ResetModeCoinsToday("PvP");
        EventCounters.ResetModeCoinsToday("Endless");
        CountDay();
        RenewShopsAndQuests();
        UniverseXManager.RenewDailyOffers();
    }

    static void ResetCounters()
    {
        Wallet.ResetEarnedToday();
        StoneStock.ResetEarnedToday();
        BattleWheelCounters.ResetToday();
        PlayHistory.SetCrystalBonusesToday(0);
        FreeRewardCounters.ResetTakenToday();
        LuckyWheelSpins.ResetToday();
        OfferCounters.SetGoldPacksBoughtToday(0);
        SurvivalRecords.StonesToday = 0;
        MatchRecords.ResetEventFreeRewards();
        OfferCounters.ResetBestSalePacksBoughtToday();
        OfferCounters.ResetSalePacksBoughtToday();
        MatchRecords.ResetWinStreak();
        MatchRecords.ResetWinStreakRewardStep();
        EventCounters.ResetLuckyItemsToday();
        BossRushState.ResetTurnsAndRenewals();
    }

    /// <summary>Resets counters of which there are several, such as one for each pack.</summary>
    static void ResetNumberedCounters()
    {
        const int SuperLeagueFormats = 3;
        // Some count from 1 …
        Reset(1, SuperLeagueFormats, MatchRecords.ResetSuperLeagueMatchesToday);
        Reset(1, GameNumbers.DailyShopPackCount, static pack => OfferCounters.SetShopPacksBoughtToday(pack, 0));
        Reset(1, StoneStock.KindCount, StoneStock.ResetDroppedToday);
        // … and the others from 0.
        Reset(0, MiniEventShop.Bosses.Bundles.Count, OfferCounters.ResetBossBundlesBoughtToday);
        Reset(0, MiniEventShop.Stones.Bundles.Count, OfferCounters.ResetStoneBundlesBoughtToday);
        Reset(0, FreeRewardCounters.KindCount, FreeRewardCounters.ResetTakenTodayByKind);
        Reset(0, ShopFreeRewards.CrystalPackCount, FreeRewardCounters.ResetCrystalPackClaims);
        Reset(0, Enum.GetValues<MatrixPack>().Length, MatrixStock.ResetOffersToday);
        Reset(0, WinStreakRewards.Steps.Length, static step => MatchRecords.SetWinStreakRewardClaimed(step, false));

        static void Reset(int first, int count, Action<int> reset)
        {
            foreach (int number in Enumerable.Range(first, count))
                reset(number);
        }
    }

    static void CountDay()
    {
        const int PaidMatrixTurnsPerDay = 10;
        PlayHistory.CountDayPlayed();
        PlayHistory.CountSessionToday();
        int days = PlayHistory.GetDaysPlayed();
        // The event for new players opens one more day of quests on each day of the first week.
        if (days is >= 2 and <= 7)
            MilestoneRewards.UnlockDays(1);
        MilestoneRewards.AddQuestProgress(SevenDaysQuestKind.LogIn, 1);
        if (days > 1)
            ProtectedData.Set(SaveKeys.MatrixPaidTurnsLeft, PaidMatrixTurnsPerDay);
    }

    /// <summary>
    /// Whether this is not the first day. On the first day, quests must not be renewed, because new players fight some
    /// battles before they first see the home screen, and these must count.
    /// </summary>
    static bool HasPlayedBefore => PlayHistory.GetDaysPlayed() > 1;

    static void RenewShopsAndQuests()
    {
        SkinOfTheWeek.StartNextIfDue();
        ZorvaneShop.BeginDay();
        DateTime endOfLastWeek = GameCalendar.GetEndOfWeek(ProtectedData.Get(SaveKeys.CurrentWeekNumber));
        if (TryStartNewPeriod(SaveKeys.CurrentWeekNumber, GameCalendar.Week))
        {
            ZorvaneShop.BeginWeek();
            if (HasPlayedBefore)
                QuestManager.Instance.RenewWeeklyQuests(endOfLastWeek);
        }
        if (TryStartNewPeriod(SaveKeys.CurrentMonthNumber, GameCalendar.Month))
            ZorvaneShop.BeginMonth();
        if (HasPlayedBefore)
            QuestManager.Instance.RenewDailyQuests();
        BossRushShop.PickOffers();
    }

    /// <summary>Returns whether a new week or month has begun since the last call, and stores its number.</summary>
    static bool TryStartNewPeriod(string key, int number)
    {
        if (!GameCalendar.DetectNewPeriod(key, ProtectedData.Get(key), number))
            return false;
        ProtectedData.Set(key, number);
        return true;
    }
}
