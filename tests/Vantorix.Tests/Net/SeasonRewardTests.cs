/*
 * Checks what a season's match points pay, by creating MatchSeasonAwards directly for a season
 * number and points, and how the season popup shows a reward before and after the end. No server
 * takes part; the end of the season is a saved timestamp that the test moves.
 */
namespace Vantorix.Tests;

/// <summary>Rewards for the match points of a season.</summary>
public class SeasonRewardTests : GameTest
{
    [Fact]
    public void Random_stones_among_the_season_rewards_stay_the_same_each_time_they_are_shown()
    {
        Prize[] first = [.. new MatchSeasonAwards(31, 40_000).Prizes];
        Assert.All(Enumerable.Range(0, 9), _ => Assert.Equal(first, new MatchSeasonAwards(31, 40_000).Prizes));
    }

    [Fact]
    public void Season_reward_that_can_be_claimed_shows_no_padlock_when_the_season_ends()
    {
        const int Reached = 4;
        ProtectedData.Set(SaveKeys.PvpPoints, MatchPointLevels.GetRequiredPoints(Reached));
        PlayerValues.WriteTimestamp("matchSeasonEnd", TrustedTime.Instance.UtcNow.AddHours(1));
        MatchSeasonPopup.Instance.Show();
        Run(0.5f);
        // Levels count from 1 and rows from 0, so level 4 is in row 3.
        StageCell award = MatchSeasonPopup
            .Instance.LevelRowParent.GetAllInChildren<SeasonLevelRow>()[Reached - 1]
            .SeasonalRewardCell;
        Assert.True(award.Glow.IsActiveSelf);
        // Ends the season under the open popup, which has to notice it during the next half
        // second.
        PlayerValues.WriteTimestamp("matchSeasonEnd", TrustedTime.Instance.UtcNow.AddSeconds(-1));
        Run(0.5f);
        Assert.Equal((false, false), (award.Padlock.IsActiveSelf, award.Glow.IsActiveSelf));
    }

    [Fact]
    public void Enough_season_points_win_the_twin_power_of_the_featured_ship_permanently()
    {
        int[] Ships() =>
            [.. Enumerable.Range(1, GameNumbers.ShipCount).Where(static ship => PlayerHangar.HasTwinPower(ship))];
        // One point below the minimum must not win the power.
        new MatchSeasonAwards(29, TwinPower.MinMatchPoints - 1).Grant();
        Assert.Empty(Ships());
        new MatchSeasonAwards(29, TwinPower.MinMatchPoints).Grant();
        Assert.Equal([5], Ships());
        // A second grant finds the power already owned and lists it as replaced, so the ships stay
        // the same.
        Assert.Equal(
            [RewardType.TwinPower5],
            new MatchSeasonAwards(29, TwinPower.MinMatchPoints)
                .Grant()
                .Replacements.Select(static entry => entry.ReplacedItem)
        );
        Assert.Equal([5], Ships());
    }
}
