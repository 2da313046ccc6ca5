/*
 * Checks that rewards which were earned but not claimed are paid when their period ends, and that
 * unfinished progress outlives a clock that is wrong for a while. Two tables drive the theories:
 * Sources pairs a way to earn with a check that the reward waits, and Unfinished pairs a way to
 * advance with a reading of the progress. Begin starts a session at a chosen time;
 * UnclaimedRewards then settles the periods that have ended. The delegates act on static game
 * state, so they need a session that Begin has prepared.
 */
namespace Vantorix.Tests;

public class UnclaimedRewardsTests : GameTest
{
    /// <summary>
    /// A Tuesday near the end of June. One day later is still the same week and month, while 35
    /// days later is 29 July, in another week and another month.
    /// </summary>
    static readonly DateTime Day = new(2031, 6, 24, 10, 0, 0, DateTimeKind.Utc);

    /// <summary>
    /// Everything that resets on its own schedule: how to earn a reward there, and whether it can be claimed.
    /// </summary>
    static readonly Dictionary<string, (Action Earn, Func<bool> Waits)> Sources = new()
    {
        ["gold of the day"] = (
            static () =>
            {
                DailyGoldTasks.AddBattleGold(GoldTask.Campaign, 1000);
                DailyGoldTasks.AddBattleGold(GoldTask.Endless, 1000);
            },
            static () => DailyGoldTasks.ClaimableCount > 0
        ),
        ["quests of the day"] = (
            static () => CompleteQuests(QuestManager.Instance.Daily),
            static () => QuestManager.Instance.Daily.HasRedDot
        ),
        ["quests of the week"] = (
            static () => CompleteQuests(QuestManager.Instance.Weekly),
            static () => QuestManager.Instance.Weekly.HasRedDot
        ),
        ["missions"] = (
            static () => MissionTrack.AddProgress(0, 1000),
            static () => MissionTrack.IsCurrentQuestDone(0)
        ),
        ["pass"] = (
            static () =>
            {
                // The check below asks for more than one claimable reward. After the payment it
                // turns false even if the new season already offers a single one.
                BattlePassManager.SetPassBought(true);
                BattlePassManager.AddExperience(9000);
            },
            static () => BattlePassManager.ClaimableCount > 1
        ),
        ["hunt"] = (
            static () =>
            {
                for (int item = 0; item < 20; item++)
                    WeeklyHunt.CountCollectedItem();
            },
            static () => WeeklyHunt.CanClaim
        ),
        ["seven days"] = (
            static () => MilestoneRewards.AddQuestProgress(SevenDaysQuestKind.LogIn, 9),
            static () => MilestoneRewards.HasClaimable()
        ),
        ["spent crystals"] = (
            static () => SpendingGoals.CrystalWeek.CountSpending(500),
            static () => SpendingGoals.CrystalWeek.HasUnclaimedReward
        ),
        ["infinity stones"] = (
            static () =>
            {
                BeginMini(MiniEvent.Stones);
                StoneEvent.AddFoundStones(1, 30);
            },
            static () => StoneEvent.HasNews
        ),
        ["energy rush"] = (
            static () =>
            {
                BeginMini(MiniEvent.Energy);
                MilestoneRewards.CountSpentEnergy(200);
            },
            static () => MilestoneRewards.HasUnclaimedEnergyReward
        ),
        ["turns of the event's board"] = (
            static () =>
            {
                // The event ends three days after Day, so it is open while the turns are played
                // and long over when the second session starts on day 40.
                BigEvent.StoreInfo(
                    new()
                    {
                        Id = 7,
                        IsEnabled = true,
                        EndTime = new DateTimeOffset(Day.AddDays(3)).ToUnixTimeMilliseconds(),
                    }
                );
                // Just enough coins for the loop below, which pays the price of ten turns twice.
                EventCounters.AddCoins(
                    2 * EventPrizeBoard.CoinsForTenTurns,
                    EventCoinSource.EventLevel,
                    TransactionSource.None,
                    null
                );
                for (int run = 0; run < 2; run++)
                    EventPrizeBoard.PayAndPlayTurns(isTen: true);
            },
            static () => EventPrizeBoard.CanClaimStage(0)
        ),
        ["tickets of the wheel"] = (
            static () =>
            {
                // 90,000 seconds are 25 hours. The settling call comes before the energy is
                // counted, so it sees the season while it runs and must find nothing to pay.
                WheelEvent.IsRunning = true;
                WheelEvent.Season = 1;
                WheelEvent.SecondsLeft = 90_000;
                Assert.Null(UnclaimedRewards.EndPeriodsAndTake());
                WheelEvent.AddUsedEnergy(120);
            },
            static () => WheelEvent.HasUnclaimedTicket
        ),
        ["thanks for the first purchase"] = (
            static () =>
            {
                // StartOffer takes no arguments, so the purchase state and the operator's settings
                // have to be in place before it is called.
                ProtectedData.Set(SaveKeys.FirstPurchaseState, 1);
                OperatorSettings.ThankYouOfferSwitch = 1;
                OperatorSettings.ThankYouOfferHours = 24;
                ThankYouGifts.StartOffer();
            },
            static () => ThankYouGifts.CanClaim(0)
        ),
        ["gift boxes"] = (
            static () => EventCounters.AddGiftBoxes(20, null, TransactionSource.None),
            static () => GiftBoxes.HasNews
        ),
        ["roguelite"] = (
            static () => UniverseXManager.Instance.SetHighestWave(UniverseXWaves.WaveCount, chapterNumber: 1),
            static () => UniverseXManager.Instance.HasClaimableRewards
        ),
        ["places in races"] = (
            static () =>
            {
                // The returned price is dropped. The call is made for its side effects, and before
                // the place is recorded.
                SurvivalPricing.GetForToday();
                SurvivalAwards.RecordPlace(SurvivalRaceKind.Survival30, 2);
            },
            static () => SurvivalAwards.ClaimableCount > 0
        ),
        ["first places among masters"] = (
            static () =>
            {
                SurvivalPricing.GetForToday();
                SurvivalRecords.MasterLeagueWinsToday = 2;
            },
            static () => SurvivalAwards.CanClaimMasterLeagueStones
        ),
    };

    /// <summary>
    /// Starts a mini event of three days and runs the settling code once while it lasts, which must
    /// owe nothing. Callers add their progress only afterwards, so it belongs to an event that has
    /// already been seen.
    /// </summary>
    static void BeginMini(MiniEvent kind)
    {
        TestEvents.Start(days: 3, kind);
        Assert.Null(UnclaimedRewards.EndPeriodsAndTake());
    }

    /// <summary>
    /// Only the keys go to the theory, so each case shows up under a readable name; the test looks
    /// up the delegates itself.
    /// </summary>
    public static TheoryData<string> Names => [.. Sources.Keys];

    /// <summary>
    /// Adds the same 40,000 to each quest, whatever its target. The caller's check for a red dot
    /// shows whether that was enough to earn something.
    /// </summary>
    static void CompleteQuests(QuestBoard board)
    {
        for (int quest = 0; quest < board.Table.Quests.Count; quest++)
            board.AddProgress(quest, 40_000);
    }

    /// <summary>
    /// Worked out anew at each read, so a test must keep the value in a local to compare the
    /// possessions of two moments.
    /// </summary>
    static string SaveDigest => ProgressStore.ReadProgress().CalculatePossessionsDigest();

    /// <summary>
    /// Earns one reward, starts a second session 40 days later, and expects the reward to be paid
    /// and shown. After that, further changes of the date must pay nothing again.
    /// </summary>
    [Theory, MemberData(nameof(Names))]
    public void Unclaimed_rewards_are_paid_when_their_period_ends_even_if_the_game_was_closed(string name)
    {
        (Action earn, Func<bool> waits) = Sources[name];
        Begin(Day);
        // The level is raised and the seasons, weeks and the day are opened before earn() runs, so
        // that the progress falls into periods that have begun and can end later.
        ProtectedData.Set(SaveKeys.CampaignLevel, 41);
        UniverseXManager.Instance.PrepareHub();
        MissionTrack.RenewAndGetTimeLeft();
        UnclaimedRewards.ShowRecorded();
        DailyGifts.BeginDay(1);
        earn();
        Assert.True(waits(), "nothing was earned");
        // Taken after earning, so the progress itself cannot be what makes the digest differ
        // later.
        string before = SaveDigest;
        World.RunFrame();

        // Day 40 is 3 August. That is past the ends set in the table, such as three days for the
        // mini events and 24 hours for the offer of thanks.
        Begin(Day.AddDays(40));
        // Daily and weekly quests reset with the daily gift, whose list shows their rewards.
        bool isTold = name.StartsWith("quests", StringComparison.Ordinal) && DailyGifts.BeginDay(2).Ids.Count > 1;
        // For this source the passing of time is not enough: the count of days played has to be
        // moved beyond seven as well.
        if (name == "seven days")
            SaveData.SetInt(SaveKeys.DaysPlayed, 8);
        UnclaimedRewards.ShowRecorded();
        // BeginDay(2) has run only for the quests, because && stops early for other names. Its
        // list must hold more than one entry to count as telling the player; the other sources
        // must have opened the popup.
        Assert.True(isTold || RewardPopup.Instance.IsOpen, "the player was not told of the reward");
        Assert.NotEqual(before, SaveDigest);
        Assert.False(waits());

        string after = SaveDigest;
        // The days step forward, back, far back and forward again. On 41, 39 and 42 the digest
        // must stay as it was; day 2 lies before the period's end, so its digest is not compared,
        // but it must still pay nothing.
        foreach (int day in new[] { 41, 39, 2, 42 })
        {
            // Only the server's time moves here; the device clock stays at day 40.
            TrustedTime.FollowServerClock(new DateTimeOffset(Day.AddDays(day)).ToUnixTimeMilliseconds(), 1);
            Assert.Null(UnclaimedRewards.EndPeriodsAndTake());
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
        // Makes one visit on the given day and returns what it pays. The save is written first, so
        // the restart finds the progress of the visit before; the device clock stays at Day and
        // only the server's time differs.
        RewardList? Come(int day)
        {
            SaveData.WriteBeforeQuit();
            Begin(Day, Day.AddDays(day));
            return UnclaimedRewards.EndPeriodsAndTake();
        }
        // With (35, 75) the game first sees 29 July, then 24 June again, where the pass is earned,
        // then 7 September. With (0, 400) both early visits fall on the same day.
        Come(seen);
        Come(0);
        Sources["pass"].Earn();
        Assert.Null(UnclaimedRewards.EndPeriodsAndTake());
        Assert.Contains((int)RewardType.EpicChest, Come(days)!.Ids);
        // Another 31 days on, the same season must not be paid a second time.
        Assert.Null(Come(days + 31));
    }

    /// <summary>
    /// Shared by the table and the test, which gives this one entry a longer wait until its next
    /// period.
    /// </summary>
    const string YearlyProgress = "broken gift boxes";

    /// <summary>
    /// Progress of a week or a season that has not earned a reward yet: how to make some, and how to read it.
    /// </summary>
    static readonly Dictionary<string, (Action Advance, Func<int> Reached)> Unfinished = new()
    {
        ["quests of the week"] = (
            static () => QuestManager.Instance.Weekly.AddProgress(1, 1),
            static () => QuestManager.Instance.Weekly.GetProgress(1)
        ),
        ["missions"] = (static () => MissionTrack.AddProgress(0, 1), static () => MissionTrack.GetProgress(0)),
        ["bought pass of the missions"] = (
            static () => MissionTrack.SetPassBought(true),
            static () => MissionTrack.IsPassBought() ? 1 : 0
        ),
        ["hunt"] = (WeeklyHunt.CountCollectedItem, static () => HuntProgress.Items),
        ["roguelite"] = (
            static () => UniverseXWallet.AddCoins(7, TransactionSource.None, null),
            static () => UniverseXWallet.Coins
        ),
        ["bought pass of the roguelite"] = (
            static () => UniverseXManager.Instance.SetHasPass(true),
            static () => UniverseXManager.HasPass ? 1 : 0
        ),
        [YearlyProgress] = (static () => EventCounters.AddOpenedGiftBoxes(9), EventCounters.GetOpenedGiftBoxes),
    };

    public static TheoryData<string> UnfinishedNames => [.. Unfinished.Keys];

    /// <summary>
    /// The clock may be wrong for a while in either direction. With the right time, all progress must be back.
    /// </summary>
    [Theory, MemberData(nameof(UnfinishedNames))]
    public void Unfinished_progress_survives_a_wrong_clock(string name)
    {
        (Action advance, Func<int> reached) = Unfinished[name];
        // Makes a full visit at the server time Day plus the given days: save, restart, daily
        // gift, settling, and a frame on the home screen. Whatever renews a period on the way has
        // then had its chance to do so.
        void Come(double days)
        {
            SaveData.WriteBeforeQuit();
            Begin(Day, Day.AddDays(days));
            DailyGifts.BeginDay(1);
            UnclaimedRewards.ShowRecorded();
            Scenes.Load("Home");
            World.RunFrame();
        }
        // Progress of a year needs a date in another year, so 730 days; for a week or a season, 35
        // days are enough.
        double next = name == YearlyProgress ? 730 : 35;
        Come(0);
        ProtectedData.Set(SaveKeys.CampaignLevel, 41);
        UniverseXManager.Instance.PrepareHub();
        Come(1);
        advance();
        // Bought passes are read as 1 or 0, so the same comparisons serve for purchases and for
        // counts.
        int begun = reached();
        Assert.NotEqual(0, begun);
        // The clock is about a year ahead three times in a row, one day further each time. The
        // progress must be out of sight there and back on day 1.1, so repeated jumps must not wear
        // it away.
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
        // Back in the later period, the progress made there must have survived the visit to day
        // 1.2, so both periods keep their own.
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
        Begin(Day, Day);
        ProtectedData.Set(SaveKeys.CampaignLevel, 41);
        // Renews both the hunt and the missions, whichever of them the case is about.
        static void Look()
        {
            HuntProgress.RenewIfDue();
            MissionTrack.RenewAndGetTimeLeft();
        }
        Look();
        advance();
        int begun = reached();
        // Two seconds back lie before the moment at which the week was opened. If any different
        // time counted as a new week, the progress would be gone.
        TrustedTime.FollowServerClock(new DateTimeOffset(Day.AddSeconds(-2)).ToUnixTimeMilliseconds(), 1);
        Look();
        Assert.Equal(begun, reached());
    }

    /// <param name="told">Time reported by the server; null without a server.</param>
    static void Begin(DateTime now, DateTime? told = null)
    {
        // The device clock is set before the restart and the server's time before the progress is
        // prepared, so that PrepareProgress already works with the intended time. The clock stands
        // still at now until it is replaced.
        DeviceClock.SystemClock = () => now;
        TestProfile.Restart();
        // With no offset from UTC, the borders of days do not depend on a time zone.
        TrustedTime.UtcOffsetSeconds = 0;
        if (told is { } time)
            TrustedTime.FollowServerClock(new DateTimeOffset(time).ToUnixTimeMilliseconds(), 1);
        SessionRunner.EnsureInstance();
        SessionStart.PrepareProgress();
    }
}
