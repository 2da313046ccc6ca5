/*
 * Tests the wheel shown after battles and the one in endless runs, which share BattleWheel for
 * granting prizes. The first tests call BattleWheel directly to check gifts and daily limits. The
 * others open ResultWheelPopup or EndlessWheelPopup, press a button and run enough seconds for the
 * wheel to stop before RewardPopup is read or claimed. The popups report their closing through the
 * callback given to Show, which is used to count how often they close.
 */
namespace Vantorix.Tests;

/// <summary>The wheels after battles and in endless runs.</summary>
public class BattleWheelTests : GameTest
{
    [Fact]
    public void Every_tenth_turn_of_the_battle_wheels_brings_another_gift()
    {
        RewardType[] gifts =
        [
            .. Enumerable
                .Range(1, 30)
                .Select(static turn =>
                {
                    // The list starts with the energy prize, so a gift is its second entry.
                    // Without a gift, ElementAtOrDefault gives 0, which the checks below treat as
                    // none.
                    RewardList rewards = BattleWheel.GrantPrizeAndCountSpin(new(RewardType.Energy, 1));
                    // The last turn of the day brings a gift, too.
                    return turn == GameNumbers.MaxBattleGiftsPerDay ? 0 : (RewardType)rewards.Ids.ElementAtOrDefault(1);
                }),
        ];
        // The indexes start at 0, so 9, 19 and 29 are turns 10, 20 and 30.
        Assert.Equal([9, 19, 29], gifts.Index().Where(static turn => turn.Item != 0).Select(static turn => turn.Index));
        Assert.Equal(3, gifts.Where(static gift => gift != 0).Distinct().Count());
    }

    [Fact]
    public void Crystals_of_the_battle_wheels_are_limited_each_day()
    {
        ProtectedData.Set(SaveKeys.CampaignLevel, 60);
        BattleWheel.UpdateCrystalLimit();
        for (int day = 1; day <= 2; day++)
        {
            Assert.True(BattleWheel.CanGiveCrystals);
            // Two crystals use up the limit of the day. BeginDay must then restore it, or the
            // first check fails in the second round.
            BattleWheel.GrantPrize(new(RewardType.Crystal, 2), new(), BattleWheelKind.Result);
            Assert.False(BattleWheel.CanGiveCrystals);
            DailyGifts.BeginDay(day);
        }
    }

    [Fact]
    public void Free_turns_of_a_subscriber_add_up_over_several_battles_until_they_are_used()
    {
        TypicalPlayers.SetUpPlayer(40);
        SaveData.SetInt("FirstShowSpinEndgame", 1);
        TestStore.Buy("subbattle");
        // Wins two battles without turning the wheel in between, so that the second free turn has
        // to be added to the first.
        for (int battle = 0; battle < 2; battle++)
        {
            CurrentBattle.Level = 40;
            CurrentBattle.CampaignDifficulty = Difficulties.Normal;
            Scenes.Load("Campaign");
            Run(2);
            BattleManager.Instance.FinishWonBattle();
        }
        ResultWheelPopup.Show(null);
        // Five presses are more than the two turns earned. A surplus turn would therefore be
        // noticed, and the loop still ends if the popup never closes.
        for (int press = 0; press < 5 && ResultWheelPopup.HasInstance; press++)
        {
            Run(1);
            ResultWheelPopup.Instance.EarnedSpinButton.Clicked.Raise();
            Run(6);
            RewardPopup.Instance.ClickClaim();
            Run(2);
        }
        Assert.Equal((2, false), (SaveData.GetInt(SaveKeys.ResultWheelSpinsToday), ResultWheelPopup.ShouldOffer));
    }

    [Fact]
    public void Double_click_on_skip_closes_the_wheel_after_a_battle_only_once()
    {
        int timesClosed = 0;
        ResultWheelPopup.Show(() => timesClosed++);
        Run(0.5f);
        ResultWheelPopup popup = ResultWheelPopup.Instance;
        popup.SkipButton.Clicked.Raise();
        // No frame runs between the two presses, so the popup is still there for the second one
        // and has to ignore it itself.
        popup.SkipButton.Clicked.Raise();
        Run(1);
        Assert.Equal(1, timesClosed);
    }

    [Theory]
    [InlineData(25, false)]
    [InlineData(26, true)]
    public void Wheel_of_the_endless_mode_contains_a_crystal_only_from_level_26_on(int level, bool hasCrystal)
    {
        // The level has to be set before the popup opens, because the prizes on the wheel depend
        // on it.
        ProtectedData.Set(SaveKeys.CampaignLevel, level);
        EndlessWheelPopup.Show(null);
        Run(0.5f);
        // Looks for the crystal by its picture among the images of the wheel, so this checks what
        // the player sees.
        Assert.Equal(
            hasCrystal,
            EndlessWheelPopup
                .Instance.Wheel.GameObject.GetAllInChildren<Image>()
                .Exists(static image => image.Sprite == Rewards.FindIcon(RewardType.Crystal))
        );
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Remaining_time_of_a_drone_is_paused_while_the_wheel_of_an_endless_run_is_open(bool turns)
    {
        int timesClosed = 0;
        TestBattle.Begin(scene: "Endless");
        DronePickup.AddDroneBesideShip(1);
        Run(1);
        DroneController drone = GameObject.FindFirst<DroneController>()!;
        // Measured right before the wheel opens, so any time lost while it is open shows up in the
        // difference.
        float left = drone.SecondsLeft;
        EndlessWheelPopup.Show(() => timesClosed++);
        Run(2);
        (turns ? EndlessWheelPopup.Instance.SpinButton : EndlessWheelPopup.Instance.SkipButton).Clicked.Raise();
        if (turns)
        {
            Run(8);
            // The wheel has been open for 10 seconds by now, but the drone may have lost no more
            // than a tenth of a second.
            Assert.Equal(left, drone.SecondsLeft, 0.1f);
            RewardPopup.Instance.ClickClaim();
        }
        Run(3);
        Assert.Equal(1, timesClosed);
        // Three seconds have run since the wheel was left. At least 1.5 lost seconds show that the
        // time goes on again, and at most 3.1 show that the 2 seconds or more with the wheel open
        // were not deducted.
        Assert.InRange(left - drone.SecondsLeft, 1.5f, 3.1f);
        Assert.True(BattleManager.Instance.SlowMotion.CanStart);
    }

    /// <summary>The prize is already won, so it is saved with the interrupted run.</summary>
    [Fact]
    public void Battle_item_won_on_the_endless_wheel_is_saved_if_the_game_closes_before_the_claim()
    {
        // Maps each battle item to the flag that must be set in the saved run. An entry is removed
        // once its item was won, so the loop below ends when all were seen.
        Dictionary<RewardType, Func<bool>> untested = new()
        {
            [RewardType.BombBooster] = static () => SavedEndlessRun.HasBomb,
            [RewardType.Shield] = static () => SavedEndlessRun.HasShield,
            [RewardType.ExtraLife] = static () => SavedEndlessRun.HasExtraLife,
            [RewardType.PowerBooster] = static () => SavedEndlessRun.HasPowerBooster,
            [RewardType.SuperBooster] = static () => SavedEndlessRun.HasSuperBooster,
        };
        for (int seed = 1; untested.Count > 0; seed++)
        {
            Assert.True(seed < 200, $"The wheel never wins {string.Join(", ", untested.Keys)}");
            // Every seed starts with a new player, so that a flag saved for an earlier prize
            // cannot pass for this one.
            TestProfile.CreatePlayer();
            TestBattle.Begin(scene: "Endless");
            Run(2);
            GameRandom.Seed(seed);
            EndlessWheelPopup.Show(null);
            Run(1);
            EndlessWheelPopup.Instance.SpinButton.Clicked.Raise();
            Run(8);
            RewardType prize = RewardPopup.Instance.ListCards[0].Reward;
            // Prizes that are no battle items, or that were already checked, are not in the
            // dictionary and lead to the next seed.
            if (!untested.Remove(prize, out Func<bool>? isSaved))
                continue;
            // The reward popup is still open and unclaimed when the game closes.
            World.Quit();
            // The prize stands on both sides only so that a failure message names it.
            Assert.Equal((prize, true, true), (prize, SavedEndlessRun.Exists, isSaved()));
        }
    }
}
