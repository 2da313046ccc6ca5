namespace Vantorix.Game;

// The new day. To most counters 0 means: begin anew.
public static partial class DailyGifts
{
    static readonly string[] ClearedKeys =
    [
        GAMESTATE.COUNT_VIDEO_BONUS_SUCCESS, "EnoughCrystalToday", GAMESTATE.COUNT_NOTI_POPUP + 1, GAMESTATE.COUNT_NOTI_POPUP + 2,
        GAMESTATE.COUNT_NOTI_POPUP + 3, GAMESTATE.COUNT_NOTI_POPUP + 4, GAMESTATE.FIRST_WATCH_SPIN_ENDGAME, "PushNotiBestSale",
        GAMESTATE.BONUS_VIDEO_SUCCESS, GAMESTATE.SPIN_ENDGAME_SUCCESS, GAMESTATE.SPIN_ENDLESS_SUCCESS,
    ];

    static readonly Action<int>[] Counters =
    [
        ItemManager.SetGoldEarnedToday, ItemManager.SetStoneEarnedToday, ItemManager.SetCountSpinEndgameShow, ItemManager.SetCountSpinEndgameSuccess,
        ItemManager.SetTimeReceiveCrystal, ItemManager.SetDailyVideoWatched,
        ItemManager.SetSpinRemainToday, ItemManager.SetIAPGoldToday, ItemManager.SetStoneSurvival,
        ItemManager.SetVideoEventCoinPVP, ItemManager.SetBestSaleBuyedToday, ItemManager.SetSaleBuyedToday,
        ItemManager.SetWinStreak, ItemManager.SetCurrentStageStreak, ItemManager.SetCollectLucky,
    ];

    /// <summary>Counters with a number in their name, from the first to the last.</summary>
    static readonly (Action<int, int> Set, int First, int Last)[] NumberedCounters =
    [
        (ItemManager.SetDailyVideoClaimed, 0, 2), (ItemManager.SetRemainSuperLeague, 1, 3), (ItemManager.SetShopPackBuyed, 1, SyncDataUtil.SHOP_PACK_ONE_TODAY),
        (ItemManager.SetRemainHunterToday, 0, 3), (ItemManager.SetRemainStoneEventToday, 0, 4), (ItemManager.SetVideoRemainToday, 0, 6), (ItemManager.SetCrystalVideo, 0, 2),
        (ItemManager.SetCountMatrixEndgame, 0, 7), (ItemManager.SetClaimWinStreak, 0, 7),
        (ItemManager.SetClickSkin, 1, 10), (ItemManager.SetStoneLimitDropToday, 1, 10),
    ];

    static void ResetDay()
    {
        foreach (string key in ClearedKeys)
            MGEncryptedData.SetInt(key, 0);
        foreach (Action<int> set in Counters)
            set(0);
        foreach ((Action<int, int> set, int first, int last) in NumberedCounters)
        {
            for (int number = first; number <= last; number++)
                set(number, 0);
        }
        ItemManager.SetCrystalEarnedToday(-1);
        foreach (string mode in new[] { "Campaign", "PvP", "Endless" })
            ItemManager.SetEcoinModeToday(mode, 0);
        NewbieEventManager.ResetBossRushTurns();
        CountDay();
        RenewShops();
        UniverseXManager.Refill();
    }

    static void CountDay()
    {
        ItemManager.SetDayTotalPlay();
        ItemManager.SetSessionOnDay();
        int days = ItemManager.GetDayTotalPlay();
        if (days is >= 2 and <= 7)
            NewbieEventManager.AddDayTime(1);
        NewbieEventManager.CompleteQuest(NewbieQuest.Login, 1);
        if (days > 1)
            DecodeData.Set(GAMESTATE.MATRIX_PAID_TURN, 10);
    }

    /// <summary>A newcomer flies for a while before he comes home for the first time: that counts for the quests he finds there.</summary>
    static bool HasPlayedBefore => ItemManager.GetDayTotalPlay() > 1;

    static void RenewShops()
    {
        ItemManager.SetMatrixSkinWeekly();
        ResetZorvaneShop();
        if (HasPlayedBefore)
            NewQuestManager.instace.RenewDailyQuest();
        RushShop.Renew();
    }

    /// <summary>The themed shop sells some packs once a day, some once a week, some once a month.</summary>
    static void ResetZorvaneShop()
    {
        const int WeeklyVideo = 7, MonthlyVideo = 16;
        Unsell(1, 6);
        Unsell(25, 27);
        if (ItemManager.GetNumVideoZorvane(WeeklyVideo) <= 2)
            Unsell(WeeklyVideo, WeeklyVideo);
        DateTime endOfWeek = DayMark.EndOfWeek(DecodeData.Get(GAMESTATE.WEEK_OF_YEAR));
        if (HasTurned(GAMESTATE.WEEK_OF_YEAR, DayMark.Week))
        {
            Unsell(WeeklyVideo, 15);
            ItemManager.SetNumVideoZorvane(WeeklyVideo, 0);
            if (HasPlayedBefore)
                NewQuestManager.instace.RenewWeeklyQuest(endOfWeek);
        }
        if (ItemManager.GetNumVideoZorvane(MonthlyVideo) <= 6)
            Unsell(MonthlyVideo, MonthlyVideo);
        if (HasTurned(GAMESTATE.MONTH_OF_YEAR, DayMark.Month))
        {
            Unsell(MonthlyVideo, 24);
            ItemManager.SetNumVideoZorvane(MonthlyVideo, 0);
        }
    }

    static void Unsell(int first, int last)
    {
        for (int pack = first; pack <= last; pack++)
            ItemManager.SetPackBuyed(pack, 0);
    }

    static bool HasTurned(string key, int number)
    {
        if (!DayMark.HasTurned(key, DecodeData.Get(key), number))
            return false;
        DecodeData.Set(key, number);
        return true;
    }
}
