namespace Vantorix.Game;

// Resets everything that starts again with a new day.
public static partial class DailyGifts
{
    static readonly string[] ClearedKeys =
    [
        SaveKeys.COUNT_VIDEO_BONUS_SUCCESS,
        UIDialogBuyItem.CrystalClaimedKey,
        SaveKeys.COUNT_NOTI_POPUP + 1,
        SaveKeys.COUNT_NOTI_POPUP + 2,
        SaveKeys.COUNT_NOTI_POPUP + 3,
        SaveKeys.COUNT_NOTI_POPUP + 4,
        SaveKeys.FIRST_WATCH_SPIN_ENDGAME,
        BestSale.ShownKey,
        SaveKeys.BONUS_VIDEO_SUCCESS,
        SaveKeys.SPIN_ENDGAME_SUCCESS,
        SaveKeys.SPIN_ENDLESS_SUCCESS,
    ];

    static readonly Action[] CounterResets =
    [
        ItemManager.ResetGoldEarnedToday,
        ItemManager.ResetStoneEarnedToday,
        ItemManager.ResetCountSpinEndgameShow,
        ItemManager.ResetCountSpinEndgameSuccess,
        static () => ItemManager.SetTimeReceiveCrystal(0),
        ItemManager.ResetDailyVideoWatched,
        ItemManager.ResetSpinRemainToday,
        static () => ItemManager.SetIAPGoldToday(0),
        ItemManager.ResetStoneSurvival,
        ItemManager.ResetVideoEventCoinPVP,
        ItemManager.ResetBestSaleBoughtToday,
        ItemManager.ResetSaleBoughtToday,
        ItemManager.ResetWinStreak,
        ItemManager.ResetCurrentStageStreak,
        ItemManager.ResetCollectLucky,
        ItemManager.ResetCrystalEarnedToday,
        RushState.ResetBossRushTurns,
    ];

    /// <summary>Resets of numbered counters, with the first and the last number.</summary>
    static readonly (Action<int> Reset, int First, int Last)[] NumberedCounters =
    [
        (static stage => ItemManager.SetDailyVideoClaimed(stage, 0), 0, 2),
        (ItemManager.ResetRemainSuperLeague, 1, 3),
        (static pack => ItemManager.SetShopPackBought(pack, 0), 1, GameNumbers.SHOP_PACK_ONE_TODAY),
        (ItemManager.ResetRemainHunterToday, 0, 3),
        (ItemManager.ResetRemainStoneEventToday, 0, 4),
        (ItemManager.ResetVideoRemainToday, 0, 6),
        (ItemManager.ResetCrystalVideo, 0, 2),
        (ItemManager.ResetCountMatrixEndgame, 0, 7),
        (static stage => ItemManager.SetClaimWinStreak(stage, 0), 0, 7),
        (static ship => ItemManager.SetClickSkin(ship, 0), 1, 10),
        (ItemManager.ResetStoneLimitDropToday, 1, 10),
    ];

    static void ResetDay()
    {
        foreach (string key in ClearedKeys)
            MGEncryptedData.SetInt(key, 0);
        foreach (Action reset in CounterResets)
            reset();
        foreach ((Action<int> reset, int first, int last) in NumberedCounters)
        {
            for (int number = first; number <= last; number++)
                reset(number);
        }
        foreach (string mode in new[] { "Campaign", "PvP", "Endless" })
            ItemManager.ResetEcoinModeToday(mode);
        CountDay();
        RenewShops();
        UniverseXManager.RenewDailyOffers();
    }

    static void CountDay()
    {
        ItemManager.CountDayTotalPlay();
        ItemManager.CountSessionOnDay();
        int days = ItemManager.GetDayTotalPlay();
        if (days is >= 2 and <= 7)
            NewbieEventManager.AddDayTime(1);
        NewbieEventManager.CompleteQuest(NewbieQuest.Login, 1);
        if (days > 1)
            DecodeData.Set(SaveKeys.MATRIX_PAID_TURN, 10);
    }

    /// <summary>
    /// False on the first day, when quests must not be renewed: new players fight some battles before they first see
    /// the home screen, and these must count.
    /// </summary>
    static bool HasPlayedBefore => ItemManager.GetDayTotalPlay() > 1;

    static void RenewShops()
    {
        ItemManager.SetMatrixSkinWeekly();
        ResetZorvaneShop();
        if (HasPlayedBefore)
            NewQuestManager.instance.RenewDailyQuest();
        RushShop.Renew();
    }

    /// <summary>
    /// Resets the packs of the themed shop. Some are sold once a day, some once a week, some once a month.
    /// </summary>
    static void ResetZorvaneShop()
    {
        const int WeeklyVideo = 7;
        const int MonthlyVideo = 16;
        ResetPurchases(1, 6);
        ResetPurchases(25, 27);
        if (ItemManager.GetNumVideoZorvane(WeeklyVideo) <= 2)
            ResetPurchases(WeeklyVideo, WeeklyVideo);
        DateTime endOfWeek = GameCalendar.EndOfWeek(DecodeData.Get(SaveKeys.WEEK_OF_YEAR));
        if (TryStartPeriod(SaveKeys.WEEK_OF_YEAR, GameCalendar.Week))
        {
            ResetPurchases(WeeklyVideo, 15);
            ItemManager.ResetNumVideoZorvane(WeeklyVideo);
            if (HasPlayedBefore)
                NewQuestManager.instance.RenewWeeklyQuest(endOfWeek);
        }
        if (ItemManager.GetNumVideoZorvane(MonthlyVideo) <= 6)
            ResetPurchases(MonthlyVideo, MonthlyVideo);
        if (TryStartPeriod(SaveKeys.MONTH_OF_YEAR, GameCalendar.Month))
        {
            ResetPurchases(MonthlyVideo, 24);
            ItemManager.ResetNumVideoZorvane(MonthlyVideo);
        }
    }

    static void ResetPurchases(int first, int last)
    {
        for (int pack = first; pack <= last; pack++)
            ItemManager.SetPackBought(pack, 0);
    }

    static bool TryStartPeriod(string key, int number)
    {
        if (!GameCalendar.HasNewPeriodStarted(key, DecodeData.Get(key), number))
            return false;
        DecodeData.Set(key, number);
        return true;
    }
}
