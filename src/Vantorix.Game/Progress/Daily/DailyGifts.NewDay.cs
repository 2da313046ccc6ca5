namespace Vantorix.Game;

// Resets everything that starts again with a new day: counters, shops and quests.
public static partial class DailyGifts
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

    static void StartNewDay()
    {
        foreach (string key in DailyValueKeys)
            SaveData.SetInt(key, 0);
        Wallet.ResetReminders();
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
        PlayerSegments.ResetGoldEarnedToday();
        StoneStock.ResetEarnedToday();
        BattleWheelCounters.ResetToday();
        PlayHistory.SetCrystalBonusesToday(0);
        FreeRewardCounters.ResetTakenToday();
        LuckyWheelSpins.ResetToday();
        OfferCounters.SetGoldPackBoughtToday(0);
        MatchRecords.ResetStonesFromSurvivalToday();
        MatchRecords.ResetEventFreeRewards();
        OfferCounters.ResetBestSalePurchasesToday();
        OfferCounters.ResetSalePacksBoughtToday();
        MatchRecords.ResetWinStreak();
        MatchRecords.ResetWinStreakRewardStep();
        EventCounters.ResetLuckyItemsToday();
        PlayerSegments.ResetCrystalsEarnedToday();
        BossRushState.ResetTurnsAndRenewals();
    }

    /// <summary>Resets counters that exist several times, such as one for each ship or each stage.</summary>
    static void ResetNumberedCounters()
    {
        ResetEach(first: 0, last: 2, static stage => FreeRewardCounters.SetBonusClaimed(stage, 0));
        ResetEach(1, 3, MatchRecords.ResetSuperMatchesToday);
        ResetEach(1, GameNumbers.DailyShopPackCount, static pack => OfferCounters.SetShopPackBought(pack, 0));
        ResetEach(0, 3, OfferCounters.ResetBossBundlesBoughtToday);
        ResetEach(0, 4, OfferCounters.ResetStoneBundlesBoughtToday);
        ResetEach(0, 6, FreeRewardCounters.ResetTakenByKind);
        ResetEach(0, 2, FreeRewardCounters.ResetPackClaims);
        ResetEach(0, 7, MatrixStock.ResetOffersToday);
        ResetEach(0, 7, static stage => MatchRecords.SetWinStreakRewardClaimed(stage, 0));
        ResetEach(1, 10, static ship => PlayerHangar.SetSkinReminderClicked(ship, 0));
        ResetEach(1, 10, StoneStock.ResetDroppedToday);
    }

    static void ResetEach(int first, int last, Action<int> reset)
    {
        for (int number = first; number <= last; number++)
            reset(number);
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
        MilestoneRewards.AddQuestProgress(SevenDaysQuestKind.Login, 1);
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
        MatrixStock.StartSkinSaleIfDue();
        ResetZorvaneShop();
        if (HasPlayedBefore)
            QuestManager.Instance.RenewDailyQuests();
        BossRushShop.PickOffers();
    }

    /// <summary>
    /// Resets the packs of the themed shop. Some are sold once a day, some once a week, some once a month. The weekly
    /// and the monthly free pack are granted only after several claims, one a day. Until then, they can be claimed
    /// again every day.
    /// </summary>
    static void ResetZorvaneShop()
    {
        const int LastDailyPack = 6;
        const int WeeklyFreePack = 7;
        const int WeeklyFreePackClaims = 3;
        const int LastWeeklyPack = 15;
        const int MonthlyFreePack = 16;
        const int MonthlyFreePackClaims = 7;
        const int LastMonthlyPack = 24;
        const int FirstBigEventPack = 25;
        const int LastBigEventPack = 27;

        ResetPackPurchases(1, LastDailyPack);
        ResetPackPurchases(FirstBigEventPack, LastBigEventPack);

        if (OfferCounters.GetZorvaneFreeRewards(WeeklyFreePack) < WeeklyFreePackClaims)
            OfferCounters.SetZorvanePackBought(WeeklyFreePack, false);
        DateTime endOfWeek = GameCalendar.GetEndOfWeek(ProtectedData.Get(SaveKeys.CurrentWeekNumber));
        if (TryStartNewPeriod(SaveKeys.CurrentWeekNumber, GameCalendar.Week))
        {
            ResetPackPurchases(WeeklyFreePack, LastWeeklyPack);
            OfferCounters.ResetZorvaneFreeRewards(WeeklyFreePack);
            if (HasPlayedBefore)
                QuestManager.Instance.RenewWeeklyQuests(endOfWeek);
        }

        if (OfferCounters.GetZorvaneFreeRewards(MonthlyFreePack) < MonthlyFreePackClaims)
            OfferCounters.SetZorvanePackBought(MonthlyFreePack, false);
        if (TryStartNewPeriod(SaveKeys.CurrentMonthNumber, GameCalendar.Month))
        {
            ResetPackPurchases(MonthlyFreePack, LastMonthlyPack);
            OfferCounters.ResetZorvaneFreeRewards(MonthlyFreePack);
        }
    }

    static void ResetPackPurchases(int first, int last)
    {
        for (int pack = first; pack <= last; pack++)
            OfferCounters.SetZorvanePackBought(pack, false);
    }

    /// <summary>Returns whether a new week or month has begun since the last call, and stores its number.</summary>
    static bool TryStartNewPeriod(string key, int number)
    {
        if (!GameCalendar.HasNewPeriodStarted(key, ProtectedData.Get(key), number))
            return false;
        ProtectedData.Set(key, number);
        return true;
    }
}
