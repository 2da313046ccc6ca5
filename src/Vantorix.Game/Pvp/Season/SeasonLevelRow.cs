/*
 * Draws one row of a level list and lets the player claim its two rewards by clicking their cells.
 * Show compares the player's points with those the level requires, paints the card, league icon
 * and stars, and hands each cell its reward, its state and a click handler. A click claims the
 * reward through MatchLevelRewards and passes the result to the caller's showRewards, or else
 * explains what is still missing. The row does not redraw itself after a claim, so the caller has
 * to call Show again.
 */
namespace Vantorix.Game;

/// <summary>A level of match points with its two rewards.</summary>
public sealed class SeasonLevelRow : Component
{
    public Image Background = null!;
    public Image LeagueImage = null!;
    public Image[] Stars = [];
    public Text PointsText = null!;
    public StageCell OneTimeRewardCell = null!;
    public StageCell SeasonalRewardCell = null!;

    /// <param name="showRewards">Called with the rewards that the player has claimed in this row.</param>
    public void Show(int level, Action<RewardList?> showRewards)
    {
        int points = MatchPointLevels.GetRequiredPoints(level);
        bool isReached = ProtectedData.Get(SaveKeys.PvpPoints) >= points;
        Background.Sprite = Sprite.Load(isReached ? "ui/panel-card-selected" : "ui/panel-card");
        LeagueImage.Sprite = MatchStanding.GetLeagueIcon(points);
        // A star is lit while its index is below the star count: a count of 2 lights stars 0 and
        // 1.
        for (int i = 0; i < Stars.Length; i++)
            Stars[i].Sprite = Sprite.Load(i < MatchStanding.GetStarCount(points) ? "ui/star-on" : "ui/star-off");
        PointsText.Value = FormatNumber(points);
        ShowOneTimeReward(level, showRewards);
        ShowSeasonalReward(level, isReached, showRewards);
    }

    void ShowOneTimeReward(int level, Action<RewardList?> showRewards)
    {
        Prize reward = MatchLevelRewards.GetOneTimeReward(level);
        OneTimeRewardCell.Show(
            reward,
            GetOneTimeState(level),
            () =>
            {
                // Asked again at the click, because the points or the claim may have changed since
                // the row was drawn.
                if (MatchLevelRewards.CanClaimOneTime(level))
                    showRewards(MatchLevelRewards.ClaimOneTime(level));
                else
                    ItemInfoPopup.ShowFuturePrize(reward, GetNeededPointsText(level));
            }
        );
    }

    /// <summary>
    /// Shows the reward that can be claimed again in each season. It is locked while the player has enough points for
    /// it, but has to wait for a later day of the season.
    /// </summary>
    void ShowSeasonalReward(int level, bool isReached, Action<RewardList?> showRewards)
    {
        Prize reward = MatchLevelRewards.GetSeasonalReward(level);
        bool unlocksLater = isReached && MatchSeasons.DayOfSeason < MatchLevelRewards.GetUnlockDay(level);
        // Starts from the two states of a reward that cannot be claimed. A claimed or claimable
        // reward overrides them below, so Locked remains only if neither applies.
        TaskState state = unlocksLater ? TaskState.Locked : TaskState.Open;
        if (MatchLevelRewards.IsSeasonalClaimed(level))
            state = TaskState.Claimed;
        else if (MatchLevelRewards.CanClaimSeasonal(level))
            state = TaskState.Claimable;
        SeasonalRewardCell.Show(
            reward,
            state,
            () =>
            {
                // The right to claim is checked anew here, while unlocksLater still has its value
                // from when the row was drawn.
                if (MatchLevelRewards.CanClaimSeasonal(level))
                    showRewards(MatchLevelRewards.ClaimSeasonal(level));
                else if (unlocksLater)
                    ItemInfoPopup.ShowFuturePrize(reward, GetUnlockDayText(level));
                else
                    ItemInfoPopup.ShowFuturePrize(reward, GetNeededPointsText(level));
            }
        );
    }

    static string GetNeededPointsText(int level) =>
        Localize("match_season_award_at", FormatNumber(MatchPointLevels.GetRequiredPoints(level)));

    static string GetUnlockDayText(int level) =>
        Localize("match_season_award_day", MatchLevelRewards.GetUnlockDay(level));

    static TaskState GetOneTimeState(int level)
    {
        if (MatchLevelRewards.IsOneTimeClaimed(level))
            return TaskState.Claimed;
        return MatchLevelRewards.CanClaimOneTime(level) ? TaskState.Claimable : TaskState.Open;
    }
}
