namespace Vantorix.Game;

// Resets everything that starts again with a new day.
public static partial class DailyGifts
{
    static readonly string[] DailyValueKeys =
    [
        SaveKeys.BattleBonusesToday,
        PurchasePopup.CrystalClaimedKey,
        SaveKeys.RemindersShownToday + 1,
        SaveKeys.RemindersShownToday + 2,
        SaveKeys.RemindersShownToday + 3,
        SaveKeys.RemindersShownToday + 4,
        SaveKeys.HasUsedResultWheelToday,
        BestSale.ShownReportedKey,
        SaveKeys.GoldBonusesToday,
        SaveKeys.ResultWheelSpinsToday,
        SaveKeys.EndlessWheelSpinsToday,
    ];

    static readonly Action[] CounterResets =
    [
        PlayerState.ResetGoldEarnedToday,
        PlayerState.ResetStonesEarnedToday,
        PlayerState.ResetResultWheelsShownToday,
        PlayerState.ResetResultWheelsTurnedToday,
        static () => PlayerState.SetCrystalBonusesToday(0),
        PlayerState.ResetFreeRewardsToday,
        PlayerState.ResetSpinsLeftToday,
        static () => PlayerState.SetGoldPackBoughtToday(0),
        PlayerState.ResetStonesFromSurvivalToday,
        PlayerState.ResetPvpEventFreeRewards,
        PlayerState.ResetBestSalesToday,
        PlayerState.ResetSalePacksBoughtToday,
        PlayerState.ResetWinStreak,
        PlayerState.ResetWinStreakRewardStep,
        PlayerState.ResetLuckyItemsToday,
        PlayerState.ResetCrystalEarnedToday,
        RushState.ResetTurnsAndRenewals,
    ];

    /// <summary>Resets of numbered counters, with the first and the last number.</summary>
    static readonly (Action<int> Reset, int First, int Last)[] NumberedCounters =
    [
        (static stage => PlayerState.SetFreeRewardBonusClaimed(stage, 0), 0, 2),
        (PlayerState.ResetSuperMatchesToday, 1, 3),
        (static pack => PlayerState.SetShopPackBought(pack, 0), 1, GameNumbers.DailyShopPackCount),
        (PlayerState.ResetHunterExchangesToday, 0, 3),
        (PlayerState.ResetStoneExchangesToday, 0, 4),
        (PlayerState.ResetFreeRewardsOfKind, 0, 6),
        (PlayerState.ResetFreePackClaims, 0, 2),
        (PlayerState.ResetMatrixOffersToday, 0, 7),
        (static stage => PlayerState.SetWinStreakRewardClaimed(stage, 0), 0, 7),
        (static ship => PlayerState.SetSkinReminderClicked(ship, 0), 1, 10),
        (PlayerState.ResetStonesDroppedToday, 1, 10),
    ];

    static void StartNewDay()
    {
        foreach (string key in DailyValueKeys)
            SaveData.SetInt(key, 0);
        foreach (Action reset in CounterResets)
            reset();
        foreach ((Action<int> reset, int first, int last) in NumberedCounters)
        {
            for (int number = first; number <= last; number++)
                reset(number);
        }
        foreach (string mode in new[] { "Campaign", "PvP", "Endless" })
            PlayerState.ResetModeCoinsToday(mode);
        CountDay();
        RenewShopsAndQuests();
        UniverseXManager.RenewDailyOffers();
    }

    static void CountDay()
    {
        PlayerState.CountDayPlayed();
        PlayerState.CountSessionToday();
        int days = PlayerState.GetDaysPlayed();
        if (days is >= 2 and <= 7)
            NewbieEvents.UnlockDays(1);
        NewbieEvents.AddQuestProgress(NewbieQuest.Login, 1);
        if (days > 1)
            ProtectedData.Set(SaveKeys.MatrixPaidTurnsLeft, 10);
    }

    /// <summary>
    /// False on the first day, when quests must not be renewed: new players fight some battles before they first see
    /// the home screen, and these must count.
    /// </summary>
    static bool HasPlayedBefore => PlayerState.GetDaysPlayed() > 1;

    static void RenewShopsAndQuests()
    {
        PlayerState.StartSkinSaleIfDue();
        ResetZorvaneShop();
        if (HasPlayedBefore)
            QuestManager.Instance.RenewDailyQuests();
        RushShop.Renew();
    }

    /// <summary>
    /// Resets the packs of the themed shop. Some are sold once a day, some once a week, some once a month.
    /// </summary>
    static void ResetZorvaneShop()
    {
        const int WeeklyVideo = 7;
        const int MonthlyVideo = 16;
        ResetPackPurchases(1, 6);
        ResetPackPurchases(25, 27);
        if (PlayerState.GetZorvaneFreeRewards(WeeklyVideo) <= 2)
            ResetPackPurchases(WeeklyVideo, WeeklyVideo);
        DateTime endOfWeek = GameCalendar.EndOfWeek(ProtectedData.Get(SaveKeys.CurrentWeekNumber));
        if (TryStartNewPeriod(SaveKeys.CurrentWeekNumber, GameCalendar.Week))
        {
            ResetPackPurchases(WeeklyVideo, 15);
            PlayerState.ResetZorvaneFreeRewards(WeeklyVideo);
            if (HasPlayedBefore)
                QuestManager.Instance.RenewWeeklyQuests(endOfWeek);
        }
        if (PlayerState.GetZorvaneFreeRewards(MonthlyVideo) <= 6)
            ResetPackPurchases(MonthlyVideo, MonthlyVideo);
        if (TryStartNewPeriod(SaveKeys.CurrentMonthNumber, GameCalendar.Month))
        {
            ResetPackPurchases(MonthlyVideo, 24);
            PlayerState.ResetZorvaneFreeRewards(MonthlyVideo);
        }
    }

    static void ResetPackPurchases(int first, int last)
    {
        for (int pack = first; pack <= last; pack++)
            PlayerState.SetZorvanePackBought(pack, 0);
    }

    static bool TryStartNewPeriod(string key, int number)
    {
        if (!GameCalendar.HasNewPeriodStarted(key, ProtectedData.Get(key), number))
            return false;
        ProtectedData.Set(key, number);
        return true;
    }
}
