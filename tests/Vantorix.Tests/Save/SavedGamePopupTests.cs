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
            Run(3);
            RewardPopup.Instance.ClaimButton.Click();
            Assert.False(RewardPopup.Instance.IsOpen);
        }
        PressAfter(0.2f);
        Assert.Equal(0, answers);
        PressAfter(1);
        Assert.Equal(1, answers);
    }

    static void PressAfter(float seconds)
    {
        Run(seconds);
        SavedGamePopup.Instance.RestoreButton.Click();
        Run(0.5f);
    }
}
