/*
 * Covers the weekly hunt, in which the player collects items, claims a step and may have to wait
 * for the next. Each test starts on the same Monday with prepared progress, and moves time only by
 * replacing the system clock. Items are added one at a time through WeeklyHunt or in bulk through
 * HuntProgress, after which WeeklyHunt.Claim pays and moves on to the next step.
 */
namespace Vantorix.Tests;

public class HuntTests : GameTest
{
    static readonly DateTime Monday = new(2031, 3, 3, 10, 0, 0, DateTimeKind.Utc);

    public HuntTests()
    {
        SetClock(Monday);
        SessionRunner.EnsureInstance();
        SessionStart.PrepareProgress();
        ProtectedData.Set(SaveKeys.CampaignLevel, 31);
    }

    static void SetClock(DateTime now) => DeviceClock.SystemClock = () => now;

    /// <summary>
    /// Collects the items for a step and claims it. Returns the minutes until the next step, or null if the claim
    /// failed.
    /// </summary>
    static double? CompleteHuntStep()
    {
        for (int item = 0; item < WeeklyHunt.CurrentStep.TargetItems; item++)
        {
            // A claim is tried before each item, so the step must refuse to pay until the very
            // last one is in.
            Assert.Null(WeeklyHunt.Claim());
            WeeklyHunt.CountCollectedItem();
        }
        // The claim has already moved on to the next step, so the time read here is the wait for
        // that one.
        return WeeklyHunt.Claim() == null ? null : WeeklyHunt.TimeUntilStepUnlocks.TotalMinutes;
    }

    [Fact]
    public void Hunt_makes_fast_players_wait_between_steps_and_restarts_each_week()
    {
        HuntProgress.RenewIfDue();
        // The first claim leads to no wait, the second to one of 10 minutes, during which nothing
        // drops.
        Assert.Equal([0.0, 10], new[] { CompleteHuntStep(), CompleteHuntStep() });
        Assert.False(WeeklyHunt.DropsNowIn(BattleMode.Campaign));
        SetClock(Monday.AddMinutes(45));
        Assert.Equal((3, 0.0), (WeeklyHunt.StepNumber, WeeklyHunt.TimeUntilStepUnlocks.TotalMinutes));
        for (int step = 3; step <= 12; step++)
        {
            CompleteHuntStep();
            // Skips exactly the wait before the next step. After step 12 the clock stands still,
            // so that the check below can measure the wait from the moment of the last claim.
            SetClock(DeviceClock.SystemClock() + (step < 12 ? WeeklyHunt.TimeUntilStepUnlocks : TimeSpan.Zero));
        }
        // Finishing step 12 leads back to step 1, which unlocks only a full week after the start.
        Assert.Equal(
            (1, Monday.AddDays(7)),
            (WeeklyHunt.StepNumber, DeviceClock.SystemClock() + WeeklyHunt.TimeUntilStepUnlocks)
        );
        Assert.Equal(26, ItemStock.GetDroneTickets());
        SetClock(Monday.AddDays(7));
        HuntProgress.RenewIfDue();
        Assert.Equal((1, 2, true), (WeeklyHunt.StepNumber, HuntProgress.ItemKind, WeeklyHunt.IsHunting));
    }

    [Theory]
    [InlineData(BigEvent.UnlockLevel - 1, false)]
    [InlineData(BigEvent.UnlockLevel, true)]
    public void Hunt_pays_event_coins_only_to_players_who_can_spend_them(int level, bool hasCoins)
    {
        ProtectedData.Set(SaveKeys.CampaignLevel, level);
        // The event is described in Unix milliseconds: it began a second ago and ends in
        // 86,400,000 ms, which is one day.
        long now = new DateTimeOffset(Monday).ToUnixTimeMilliseconds();
        BigEvent.StoreInfo(
            new()
            {
                Id = 1,
                StartTime = now - 1000,
                EndTime = now + 86_400_000,
                IsEnabled = true,
            }
        );
        HuntProgress.RenewIfDue();
        // The listed gold is read before the claim as a baseline. A player below the unlock level
        // gets no event coins but more gold than listed.
        int gold = WeeklyHunt.GetPrizes(1)[1].Amount;
        HuntProgress.AddItems(WeeklyHunt.CurrentStep.TargetItems);
        RewardList rewards = WeeklyHunt.Claim()!;
        Assert.Equal(hasCoins, rewards.Ids.Contains((int)RewardType.EventCoin));
        Assert.Equal(!hasCoins, rewards.Amounts[rewards.Ids.IndexOf((int)RewardType.Gold)] > gold);
    }

    [Fact]
    public void Small_steps_of_the_hunt_may_pay_double_if_the_server_settings_allow_it()
    {
        GameRandom.Seed(7);
        OperatorSettings.DoubledHuntPercent = 100;
        HuntProgress.RenewIfDue();
        int[] times =
        [
            .. Enumerable
                .Range(1, 9)
                .Select(static step =>
                {
                    // Skips the wait before each step. The range runs in order, so the step number
                    // matches the one being claimed, and dividing the paid amount by the listed
                    // one gives 1 or 2.
                    SetClock(DeviceClock.SystemClock() + WeeklyHunt.TimeUntilStepUnlocks);
                    HuntProgress.AddItems(WeeklyHunt.CurrentStep.TargetItems);
                    return WeeklyHunt.Claim()!.Amounts[0] / WeeklyHunt.GetPrizes(step)[0].Amount;
                }),
        ];
        // Even at 100 percent, the first six steps include both single and double payments, while
        // steps 7 to 9 pay exactly what is listed.
        Assert.Equal([1, 2], times[..6].Distinct().Order());
        Assert.Equal([1, 1, 1], times[6..]);
    }

    [Theory]
    [InlineData("UI/HuntPanel", false)]
    [InlineData("UI/HuntCell", true)]
    public void Hunt_that_has_begun_shows_its_title_among_the_boosters_and_its_end_elsewhere(
        string template,
        bool isNamed
    )
    {
        HuntPanel panel = Templates.Create(template).Get<HuntPanel>()!;
        World.RunFrame();
        WeeklyHunt.CountCollectedItem();
        World.RunFrame();
        Assert.Equal(isNamed ? Localizer.Localize("hunt_title") : WeeklyHunt.RestartTimeText, panel.ProgressText.Value);
    }

    /// <summary>Claimed by the player in the same week, or paid automatically when the next one begins.</summary>
    [Theory]
    [InlineData(4)]
    [InlineData(8)]
    public void Hunt_step_that_existed_only_during_an_event_is_still_paid_once_after_the_event(int daysLater)
    {
        const int Late = 14;
        TestEvents.Start(days: 3, MiniEvent.Drones);
        WeeklyHunt.BeginWeekIfDue();
        // Steps are skipped without being claimed, so all drone tickets counted at the end come
        // from step 14. That step lies beyond the 12 of a week without the event.
        while (WeeklyHunt.StepNumber < Late)
            HuntProgress.AdvanceStep();
        HuntProgress.AddItems(WeeklyHunt.CurrentStep.TargetItems);
        SetClock(Monday.AddDays(daysLater));
        // The second round must not pay again. After 4 days the week is the same and Claim pays;
        // after 8 days BeginWeekIfDue has to.
        for (int look = 0; look < 2; look++)
        {
            WeeklyHunt.BeginWeekIfDue();
            WeeklyHunt.Claim();
        }
        Assert.Equal(WeeklyHunt.GetPrizes(Late)[0].Amount, ItemStock.GetDroneTickets());
    }

    [Fact]
    public void Hunt_items_drop_on_the_planets_only_while_the_drone_event_runs()
    {
        TestEvents.Start(days: 3, MiniEvent.Drones);
        Assert.True(WeeklyHunt.DropsNowIn(BattleMode.All.First(static mode => mode.Id == BattleModeId.Terra)));
        SetClock(Monday.AddDays(3));
        Assert.False(WeeklyHunt.DropsNowIn(BattleMode.All.First(static mode => mode.Id == BattleModeId.Terra)));
    }
}
