/*
 * Tests when a tap on the popup that offers a saved game counts as an answer. ShowChoice receives
 * the player's own progress, the server's progress and a callback, which gets true for restoring.
 * PressAfter lets game time pass before and after a tap, so that the tests can tap inside or
 * outside the popup's waiting time.
 */
namespace Vantorix.Tests;

public sealed class SavedGamePopupTests : GameTest
{
    /// <summary>
    /// A purchase shows a reward and also triggers a save, whose response may open this popup under the reward.
    /// </summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Popup_ignores_taps_right_after_it_opens_or_is_uncovered(bool isUnderReward)
    {
        int answers = 0;
        if (isUnderReward)
            RewardPopup.Instance.ShowGold(500);
        SavedGamePopup.Instance.ShowChoice(new(), new(), _ => answers++);
        if (isUnderReward)
        {
            // Longer than the waiting time. If that were counted from the opening instead of from
            // the uncovering, the tap 0.2 seconds after the claim would be accepted.
            Run(3);
            RewardPopup.Instance.ClaimButton.Click();
            Assert.False(RewardPopup.Instance.IsOpen);
        }
        PressAfter(0.2f, SavedGamePopup.Instance.RestoreButton);
        Assert.Equal(0, answers);
        PressAfter(1, SavedGamePopup.Instance.RestoreButton);
        Assert.Equal(1, answers);
    }

    /// <summary>The first tap only shows a warning with the level that would be lost.</summary>
    [Theory]
    [InlineData(10, 20, false, 2)]
    [InlineData(10, 20, true, 1)]
    [InlineData(20, 10, false, 1)]
    [InlineData(20, 10, true, 2)]
    public void Saved_game_with_more_progress_is_given_up_only_after_a_second_tap(
        int ownLevel,
        int serverLevel,
        bool restores,
        int neededTaps
    )
    {
        bool? answer = null;
        SavedGamePopup popup = SavedGamePopup.Instance;
        popup.ShowChoice(CreateProgress(ownLevel), CreateProgress(serverLevel), choice => answer = choice);
        for (int tap = 1; tap <= neededTaps; tap++)
        {
            // Checked before each tap, so where two are needed, the first must not have answered.
            // With levels 10 and 20, keeping one's own game loses the 20 and takes two taps, while
            // restoring takes one.
            Assert.Null(answer);
            PressAfter(1.2f, restores ? popup.RestoreButton : popup.KeepButton);
        }
        Assert.Equal(restores, answer);
    }

    static PlayerProgress CreateProgress(int level)
    {
        PlayerProgress progress = PlayerProgress.CreateEmpty();
        progress.SetProtected(SaveKeys.CampaignLevel, level);
        return progress;
    }

    static void PressAfter(float seconds, Button button)
    {
        Run(seconds);
        button.Click();
        Run(0.5f);
    }
}
