/*
 * Checks the levels, claims and monthly reset of the battle pass, first through BattlePassManager
 * and then through the buttons of its popup. The constructor prepares a session on a fixed Monday
 * with campaign level 31, and SetClock moves the time from there.
 */
namespace Vantorix.Tests;

public class BattlePassTests : GameTest
{
    static readonly DateTime Monday = new(2031, 3, 3, 10, 0, 0, DateTimeKind.Utc);

    public BattlePassTests()
    {
        SetClock(Monday);
        SessionRunner.EnsureInstance();
        SessionStart.PrepareProgress();
        ProtectedData.Set(SaveKeys.CampaignLevel, 31);
    }

    static void SetClock(DateTime now) => DeviceClock.SystemClock = () => now;

    [Fact]
    public void Battle_pass_season_has_its_own_points_and_purchase_and_claims()
    {
        Assert.Equal(30, BattlePassManager.Levels.Count);
        // Level 2 starts at 2000 points, so 3999 leaves 1999 within it. Level 3 is not reached and
        // its claim returns null.
        BattlePassManager.AddExperience(3999);
        Assert.Equal(
            (2, 1999, 0),
            (BattlePassManager.GetLevel(), BattlePassManager.GetExperienceInLevel(), BattlePassManager.SkipCrystals)
        );
        Assert.Null(BattlePassManager.Claim(3, isPassReward: false));
        Assert.Null(BattlePassManager.Claim(2, isPassReward: true));
        BattlePassManager.ActivateBoughtPass();
        // The claims run in this order. The third repeats the first and gets null, while the free
        // reward of the same level is claimed separately.
        Assert.Equal(
            [true, true, false, false],
            new[]
            {
                BattlePassManager.Claim(2, true),
                BattlePassManager.Claim(2, false),
                BattlePassManager.Claim(2, true),
                BattlePassManager.Claim(1, true),
            }.Select(static r => r != null)
        );
        // Far more points than needed must stop at the last of the 30 levels.
        BattlePassManager.AddExperience(1_000_000);
        Assert.Equal(30, BattlePassManager.GetLevel());
        // On 3 April a new season has begun. No restart is needed; reading the values is enough to
        // see level 1 without a pass or claims.
        SetClock(Monday.AddMonths(1));
        Assert.Equal(
            (1, false, false),
            (BattlePassManager.GetLevel(), BattlePassManager.IsPassBought(), BattlePassManager.IsClaimed(2, false))
        );
    }

    [Fact]
    public void Both_rewards_of_a_battle_pass_level_have_a_button_of_their_own()
    {
        BattlePassManager.ActivateBoughtPass();
        BattlePassManager.AddExperience(2000);
        BattlePassPopup.Instance.Show();
        Run(0.1f);
        BattlePassRow second = GameObject.FindAll<BattlePassRow>()[1];
        // This click must leave the reward of the pass unclaimed, although the pass is bought and
        // the level reached.
        second.FreeCell.Button.Click();
        Assert.Equal((true, false), (BattlePassManager.IsClaimed(2, false), BattlePassManager.IsClaimed(2, true)));
        second.PassCell.Button.Click();
        Assert.True(BattlePassManager.IsClaimed(2, true));
    }
}
