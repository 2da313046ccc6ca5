/*
 * Presents an ended season and lets the player claim its rewards. Show computes the awards from
 * season and points, keeps both season and awards in fields, fills the popup and starts the league
 * animation. ClickClaim hands the same awards to MatchSeasons.Claim, whose callback has three
 * outcomes: the popup is already gone, the server did not confirm, or the claim was answered. In
 * the last case the popup closes, the rewards are shown if there are any, and a further ended
 * season is looked for.
 */
using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// Shows the end of a season: the points reached, the rewards, and the points with which the next season begins.
/// </summary>
public sealed class MatchSeasonResultPopup : SingletonPopup<MatchSeasonResultPopup>
{
    public Text TitleText = null!;
    public Text PointsText = null!;
    public Text EarnedTitleText = null!;
    public Text MatchCountText = null!;
    public Text TwinPowerText = null!;
    public Text NextSeasonPointsText = null!;
    public Text NameText = null!;
    public Image LeagueImage = null!;
    public Image AvatarImage = null!;
    public Image AvatarFrame = null!;
    public Image FlagImage = null!;
    public Image[] Stars = [];
    public GameObject PrizeParent = null!;
    public Button ClaimButton = null!;

    readonly List<StageCell> prizeCells = [];
    /// <summary>
    /// Set by Show and passed on unchanged by ClickClaim, so that the claim pays what was displayed
    /// unless the server reports other points.
    /// </summary>
    MatchSeasonAwards awards = null!;
    int season;

    public void Show(int season, int points)
    {
        // Set before ShowSeason, which reads the field for the title and the prize.
        this.season = season;
        awards = new(season, points);
        // The season's rewards come first. Hiding the popup destroys it, which unlocks the shop again.
        OpenScreens.CanOpenShop = false;
        ShowSeason(points);
        ShowPlayer();
        prizeCells.Fill(
            PrizeParent,
            "UI/StageCell",
            awards.Prizes,
            static (cell, prize, _) => cell.Show(prize, TaskState.Open, () => ItemInfoPopup.ShowFuturePrize(prize))
        );
        ClaimButton.Interactable = true;
        ShowOnTop();
        AnimateLeague(MatchStanding.GetStarCount(points));
    }

    void ShowSeason(int points)
    {
        TitleText.Value = Localize("match_season_over", season);
        PointsText.Value = Localize("match_points", FormatNumber(points));
        EarnedTitleText.Value = MatchSeasons.GetTitle(points);
        LeagueImage.Sprite = MatchStanding.GetLeagueIcon(points);
        // Still the count of the ended season, because the claim resets it to 0 only later.
        int matchCount = MatchRecords.GetSeasonMatches();
        string matches = Localize("match_season_matches", FormatNumber(matchCount));
        string wins = Localize("match_season_wins", MatchRecords.GetSeasonWinPercent());
        MatchCountText.Value = matchCount == 0 ? "" : $"{matches}   {wins}";
        TwinPowerText.Value = points >= TwinPower.MinMatchPoints ? TwinPower.GetPrize(season).Info.Name : "";
        // A preview by integer division: 2501 points show 1250. The value actually stored after
        // the claim is the one in the server's reply.
        NextSeasonPointsText.Value = Localize("match_season_half_points", FormatNumber(points / 2));
    }

    void ShowPlayer()
    {
        NameText.Value = RankingRow.GetDisplayName(ProgressStore.GetPlayerName(""));
        AvatarImage.Sprite = Avatars.GetPicture(Avatars.ChosenAvatar);
        AvatarFrame.Sprite = Avatars.GetFrame(Inventory.GetProfileLevel());
        Countries.ShowFlag(FlagImage, PlayerSession.OwnProfile.CountryCode ?? "");
    }

    /// <summary>Drops the icon of the league into place, then lights up its stars one by one.</summary>
    void AnimateLeague(int litStars)
    {
        SoundManager.Instance.PlayInterfaceSound(Sounds.RewardPopup);
        // Starts at 2.4 times its size and, after a delay of 0.2 seconds, shrinks to normal within
        // 0.5, so it lands after about 0.7 seconds.
        LeagueImage.Transform.LocalScale = new Vector2(2.4f);
        LeagueImage.Transform.TweenScale(1, 0.5f).Ease(Ease.OutBack).Delay(0.2f).RunWhilePaused();
        for (int i = 0; i < Stars.Length; i++)
            Stars[i].Sprite = Sprite.Load("ui/star-off");
        StartRoutine(LightUpStars(litStars));
    }

    /// <summary>
    /// The count must not exceed Stars.Length, since it is used as an index without a check. With
    /// three stars, they light up at about 0.9, 1.15 and 1.4 seconds, the first one shortly after
    /// the icon has landed.
    /// </summary>
    IEnumerator LightUpStars(int count)
    {
        yield return Wait.RealSeconds(0.9f);
        for (int i = 0; i < count; i++)
        {
            Stars[i].Sprite = Sprite.Load("ui/star-on");
            Stars[i].Transform.LocalScale = new Vector2(1.8f);
            Stars[i].Transform.TweenScale(1, 0.3f).Ease(Ease.OutBack).RunWhilePaused();
            SoundManager.Instance.PlayInterfaceSound("star", isOneShot: true);
            yield return Wait.RealSeconds(0.25f);
        }
    }

    public void ClickClaim()
    {
        SoundManager.PlayClick();
        // Prevents a second claim while the first is under way. The button is not enabled again
        // here, because both answers below hide the popup; Show enables it.
        ClaimButton.Interactable = false;
        MatchSeasons.Claim(
            season,
            awards,
            (rewards, pointsLeft) =>
            {
                if (!this.Exists())
                {
                    // After a successful claim the next season has already begun, so these rewards
                    // could not be claimed again. They are kept here instead of being shown.
                    UnclaimedRewards.Add(rewards);
                    return;
                }
                if (rewards == null)
                {
                    // The player can claim the rewards on the next visit.
                    ToastManager.Instance.Show(Localize("msg_check_internet"));
                    Hide();
                    return;
                }
                Hide(() =>
                {
                    // An empty list means that this claim was not due, for example because it was
                    // paid before. The points left are then passed as 0, which must not be
                    // announced as a new start.
                    if (rewards.Ids.Count > 0)
                        RewardPopup.Instance.Show(rewards, Localize("match_season_begins", FormatNumber(pointsLeft)));
                    // After a long absence, more than one season may have ended.
                    SeasonResultNotice.Request();
                });
            }
        );
    }

    /// <summary>
    /// Also covers a failed claim and a popup destroyed before the reply, so the lock set in Show
    /// ends with the popup.
    /// </summary>
    protected override void OnDestroy() => OpenScreens.CanOpenShop = true;
}
