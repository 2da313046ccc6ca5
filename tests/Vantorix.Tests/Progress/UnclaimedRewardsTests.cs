namespace Vantorix.Tests;

public class UnclaimedRewardsTests : IDisposable
{
    static readonly DateTime Day = new(2031, 6, 24, 10, 0, 0, DateTimeKind.Utc);
    readonly Func<DateTime> usualClock = DeviceClock.SystemClock;

    public void Dispose() => DeviceClock.SystemClock = usualClock;

    /// <summary>
    /// Everything that resets on its own schedule: how to earn a reward there, and whether it can be claimed.
    /// </summary>
    static readonly Dictionary<string, (Action Earn, Func<bool> Waits)> Sources = new()
    {
        ["gold of the day"] = (
            static () => DailyTaskManager.UpdateData(1000, 1000, 0, 0),
            static () => DailyTaskManager.ClaimableCount > 0
        ),
        ["quests of the day"] = (
            static () => CompleteQuests(NewQuestManager.instance.Daily),
            static () => NewQuestManager.instance.Daily.HasNotice
        ),
        ["quests of the week"] = (
            static () => CompleteQuests(NewQuestManager.instance.Weekly),
            static () => NewQuestManager.instance.Weekly.HasNotice
        ),
        ["missions"] = (
            static () => OnlineQuestManager.AddProgress(0, 1000),
            static () => OnlineQuestManager.GetNotiQuestDone(0)
        ),
        ["pass"] = (
            static () =>
            {
                BattlePassManager.SetBattlePassBought(1);
                BattlePassManager.AddBattlePassEXP(9000);
            },
            static () => BattlePassManager.ClaimableCount > 1
        ),
        ["hunt"] = (
            static () =>
            {
                for (int item = 0; item < 20; item++)
                    WeeklyQuestManager.Collect();
            },
            static () => WeeklyQuestManager.CanClaim
        ),
        ["seven days"] = (
            static () => NewbieEventManager.CompleteQuest(NewbieQuest.Login, 9),
            static () => NewbieEventManager.IsNotiNewbieEvent()
        ),
        ["spent crystals"] = (
            static () => SpendingGoals.Crystals.Count(500),
            static () => SpendingGoals.Crystals.HasClaim
        ),
        ["infinity stones"] = (
            static () =>
            {
                BeginMini(MiniEvent.INFINITY_STONE);
                ItemManager.AddMiniEventStone(1, 30);
            },
            static () => StoneEvent.HasNews
        ),
        ["energy rush"] = (
            static () =>
            {
                BeginMini(MiniEvent.CONSUME_ENERGY);
                NewbieEventManager.CompleteConsumeEnergyQuest(200);
            },
            static () => NewbieEventManager.HasEnergyClaim
        ),
        ["turns of the event's board"] = (
            static () =>
            {
                TimeEvent.StoreInfo(
                    new()
                    {
                        id = 7,
                        enable = true,
                        endTime = new DateTimeOffset(Day.AddDays(3)).ToUnixTimeMilliseconds(),
                    }
                );
                ItemManager.AddEventCoin(
                    2 * EventMatrix.CostOfTen,
                    EventCoinSource.EventLevel,
                    TransactionSource.None,
                    null
                );
                for (int run = 0; run < 2; run++)
                    EventMatrix.Run(isTen: true);
            },
            static () => EventMatrix.CanCollect(0)
        ),
        ["tickets of the wheel"] = (
            static () =>
            {
                ItemManager.isSpinEvent = true;
                ItemManager.spinEventSeason = 1;
                ItemManager.timeSpinEvent = 90_000;
                Assert.Null(UnclaimedRewards.Take());
                ItemManager.AddConsumeEnergySpin(120);
            },
            static () => SpinEvent.HasUnclaimedTicket
        ),
        ["thanks for the first purchase"] = (
            static () =>
            {
                DecodeData.Set(SaveKeys.FIRST_BUY_INAPP, 1);
                ItemManager.on_off_grateful = 1;
                ItemManager.time_grateful = 24;
                Grateful.Begin();
            },
            static () => Grateful.CanClaim(0)
        ),
        ["gift boxes"] = (
            static () => ItemManager.AddTotalEasterEgg(20, null, TransactionSource.None),
            static () => GiftBoxes.HasNews
        ),
        ["roguelite"] = (
            static () => UniverseXManager.Instance.SetHighestWave(LevelPathSO.WaveCount, 0),
            static () => UniverseXManager.Instance.HasRewards
        ),
        ["places in races"] = (
            static () =>
            {
                _ = new SurvivalJoinCost();
                SurvivalAwards.RecordPlace(PvPSurvivalType.Survival30, 2);
            },
            static () => SurvivalAwards.ClaimableCount > 0
        ),
        ["first places among masters"] = (
            static () =>
            {
                _ = new SurvivalJoinCost();
                ItemManager.AddTop1Master();
                ItemManager.AddTop1Master();
            },
            static () => SurvivalAwards.IsMasterDue
        ),
    };

    static void BeginMini(MiniEvent kind)
    {
        MiniEvents.StoreEvents([
            new()
            {
                id = 7,
                type = (int)kind,
                enable = true,
                endTime = new DateTimeOffset(Day.AddDays(3)).ToUnixTimeMilliseconds(),
            },
        ]);
        Assert.Null(UnclaimedRewards.Take());
    }

    public static TheoryData<string> Names => [.. Sources.Keys];

    static void CompleteQuests(QuestBoard board)
    {
        for (int quest = 0; quest < board.Table.listQuest.Count; quest++)
            board.AddProgress(quest, 40_000);
    }

    static string SaveDigest => SyncDataUtil.GetAllPlayerPrefData().Digest();

    [Theory, MemberData(nameof(Names))]
    public void Unclaimed_rewards_are_paid_when_their_period_ends_even_if_the_game_was_closed(string name)
    {
        (Action earn, Func<bool> waits) = Sources[name];
        TestProfile.CreatePlayer();
        Begin(Day);
        DecodeData.Set(SaveKeys.LEVEL, 41);
        UniverseXManager.Instance.OpenHub();
        _ = OnlineQuestManager.TimeLeft;
        UnclaimedRewards.ShowRecorded();
        DailyGifts.Claim(1);
        earn();
        Assert.True(waits(), "nothing was earned");
        string before = SaveDigest;
        World.Tick();

        Begin(Day.AddDays(40));
        // Daily and weekly quests reset with the daily gift, whose list shows their rewards.
        bool isTold = name.StartsWith("quests", StringComparison.Ordinal) && DailyGifts.Claim(2).Ids.Count > 1;
        if (name == "seven days")
            MGEncryptedData.SetInt(SaveKeys.COUNT_DAY_PLAYED, 8);
        UnclaimedRewards.ShowRecorded();
        Assert.True(isTold || UIRewardAll.instance.IsOpen, "the player was not told of the reward");
        Assert.NotEqual(before, SaveDigest);
        Assert.False(waits());

        string after = SaveDigest;
        foreach (int day in new[] { 41, 39, 2, 42 })
        {
            TrustedTime.Follow(new DateTimeOffset(Day.AddDays(day)).ToUnixTimeMilliseconds(), 1);
            Assert.Null(UnclaimedRewards.Take());
            // With a date before the end of the period, its progress is back, but without the rewards that have been
            // paid.
            Assert.True(day < 30 || after == SaveDigest, $"day {day} has changed the save");
        }
    }

    /// <summary>
    /// The player was away for more than a year, or has played before with a clock that was a month ahead.
    /// </summary>
    [Theory]
    [InlineData(0, 400)]
    [InlineData(35, 75)]
    public void Battle_pass_season_is_paid_however_late_the_player_returns(int seen, int days)
    {
        TestProfile.CreatePlayer();
        RewardList? Come(int day)
        {
            MGEncryptedData.WriteBeforeQuit();
            Begin(Day, Day.AddDays(day));
            return UnclaimedRewards.Take();
        }
        Come(seen);
        Come(0);
        Sources["pass"].Earn();
        Assert.Null(UnclaimedRewards.Take());
        Assert.Contains((int)TypeRewardAll.EPIC_CHEST, Come(days)!.Ids);
        Assert.Null(Come(days + 31));
    }

    const string YearlyProgress = "broken gift boxes";

    /// <summary>
    /// Progress of a week or a season that has not earned a reward yet: how to make some, and how to read it.
    /// </summary>
    static readonly Dictionary<string, (Action Advance, Func<int> Reached)> Unfinished = new()
    {
        ["quests of the week"] = (
            static () => NewQuestManager.instance.Weekly.AddProgress(1, 1),
            static () => NewQuestManager.instance.Weekly.GetProgress(1)
        ),
        ["missions"] = (
            static () => OnlineQuestManager.AddProgress(0, 1),
            static () => OnlineQuestManager.GetProgress(0)
        ),
        ["bought pass of the missions"] = (
            static () => OnlineQuestManager.SetBattlePassBought(1),
            OnlineQuestManager.GetBattlePassBought
        ),
        ["hunt"] = (WeeklyQuestManager.Collect, ItemManager.GetItemWeeklyQuest),
        ["roguelite"] = (
            static () => UniverseXManager.AddXCoin(7, TransactionSource.None, null),
            static () => UniverseXManager.XCoin
        ),
        ["bought pass of the roguelite"] = (
            static () => UniverseXManager.Instance.SetXMapRewardIAP(true),
            static () => UniverseXManager.XMapRewardIAP ? 1 : 0
        ),
        [YearlyProgress] = (static () => ItemManager.AddEasterEggBreak(9), ItemManager.GetEasterEggBreak),
    };

    public static TheoryData<string> UnfinishedNames => [.. Unfinished.Keys];

    /// <summary>
    /// The clock may be wrong for a while in either direction. With the right time, all progress must be back.
    /// </summary>
    [Theory, MemberData(nameof(UnfinishedNames))]
    public void Unfinished_progress_survives_a_wrong_clock(string name)
    {
        (Action advance, Func<int> reached) = Unfinished[name];
        TestProfile.CreatePlayer();
        void Come(double days)
        {
            MGEncryptedData.WriteBeforeQuit();
            Begin(Day, Day.AddDays(days));
            DailyGifts.Claim(1);
            UnclaimedRewards.ShowRecorded();
            Scenes.Load("Home");
            World.Tick();
        }
        double next = name == YearlyProgress ? 730 : 35;
        Come(0);
        DecodeData.Set(SaveKeys.LEVEL, 41);
        UniverseXManager.Instance.OpenHub();
        Come(1);
        advance();
        int begun = reached();
        Assert.NotEqual(0, begun);
        for (int day = 365; day < 368; day++)
        {
            Come(day);
            Assert.True(reached() < begun, $"day {day}: {reached()} of {begun}");
            Come(1.1);
            Assert.True(reached() >= begun, $"day {day}: {reached()} of {begun}");
        }
        // The next period does begin, and its progress is just as safe from a clock that is set back.
        Come(next);
        Assert.True(reached() < begun);
        advance();
        Come(1.2);
        Assert.True(reached() >= begun);
        Come(next + 0.1);
        Assert.True(reached() >= begun);
    }

    /// <summary>As when the server's time is read again just after a week has begun.</summary>
    [Theory]
    [InlineData("hunt")]
    [InlineData("missions")]
    public void Clock_that_steps_back_a_little_does_not_start_another_week(string name)
    {
        (Action advance, Func<int> reached) = Unfinished[name];
        TestProfile.CreatePlayer();
        Begin(Day, Day);
        DecodeData.Set(SaveKeys.LEVEL, 41);
        static void Look()
        {
            ItemManager.UpdateTimeWeeklyQuest();
            _ = OnlineQuestManager.TimeLeft;
        }
        Look();
        advance();
        int begun = reached();
        TrustedTime.Follow(new DateTimeOffset(Day.AddSeconds(-2)).ToUnixTimeMilliseconds(), 1);
        Look();
        Assert.Equal(begun, reached());
    }

    /// <param name="told">Time reported by the server; null without a server.</param>
    static void Begin(DateTime now, DateTime? told = null)
    {
        DeviceClock.SystemClock = () => now;
        TestProfile.Restart();
        TrustedTime.utcDif = 0;
        if (told is { } time)
            TrustedTime.Follow(new DateTimeOffset(time).ToUnixTimeMilliseconds(), 1);
        ItemManager.InitInstance();
        ItemManager.StartSession();
        GameStart.Register();
    }
}
