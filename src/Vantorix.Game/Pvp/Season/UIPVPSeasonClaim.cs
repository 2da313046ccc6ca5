/*
 * Presents an ended season and claims its rewards when the player presses the button. Show works
 * out the SeasonAwards, fills the texts and cells from them, and starts the medal animation.
 * ClickClaim, which needs Show to have run, passes the same SeasonAwards object to
 * MatchSeasons.Claim, so the claim is based on what was displayed. Its answer is handled in one of
 * three ways: the rewards are set aside if the window is gone, an error appears if there are none,
 * or the window closes, presents them and asks the hub for the season again.
 */
namespace Vantorix.Game;

/// <summary>
/// Shows the end of a season: the points reached, the rewards, and the points with which the next season begins.
/// </summary>
public sealed class UIPVPSeasonClaim : SingletonPopup<UIPVPSeasonClaim>
{
    public Text txtTitle = null!;
    public Text txtPoints = null!;
    public Text txtHonour = null!;
    public Text txtMatches = null!;
    public Text txtTwin = null!;
    public Text txtNext = null!;
    public Text txtName = null!;
    public Image medal = null!;
    public Image imgAvatar = null!;
    public Image imgFrameAvatar = null!;
    public Image imgFlag = null!;
    public Image[] stars = [];
    public GameObject prizes = null!;
    public Button btnClaim = null!;

    readonly List<StageCell> cells = [];
    SeasonAwards awards = null!;
    int season;

    public void Show(int season, int points)
    {
        this.season = season;
        awards = new(season, points);
        // Stays off until OnDestroy turns it on again.
        ItemManager.allowClickShop = false;
        txtTitle.Value = Localize("season_over", season);
        txtPoints.Value = Localize("match_points", Number(points));
        txtHonour.Value = MatchSeasons.TitleOf(points);
        int matchCount = ItemManager.GetTotalMatchPVP();
        string matches = Localize("season_matches", Number(matchCount));
        string wins = Localize("season_wins", ItemManager.GetPVPSeasonWinrate());
        txtMatches.Value = matchCount == 0 ? "" : $"{matches}   {wins}";
        txtTwin.Value = points >= TwinPower.Points ? TwinPower.PrizeOf(season).Info.Name : "";
        // Integer division rounds down, so 1501 points become 750.
        txtNext.Value = Localize("season_half", Number(points / 2));
        medal.Sprite = MatchStanding.MedalOf(points);
        txtName.Value = RankingRow.NameOf(SyncDataUtil.GetNameUser(""));
        imgAvatar.Sprite = Avatars.Picture(Avatars.Own);
        imgFrameAvatar.Sprite = Avatars.Frame(Inventory.GetUserProfileLevel());
        FlagManager.Show(imgFlag, GAMESTATE.Us.idCountry ?? "");
        // The cells only explain their prize when clicked. Claiming is left to the button, which
        // covers all prizes at once.
        cells.Fill(
            prizes,
            "UI/StageCell",
            awards.Prizes,
            static (cell, prize, _) => cell.Show(prize, TaskState.Open, () => UIItemInfo.ShowFuturePrize(prize))
        );
        // ClickClaim disables the button, and the same instance may be shown again after that.
        btnClaim.Interactable = true;
        ShowOnTop();
        AnimateMedal(MatchStanding.StarsOf(points));
    }

    /// <summary>Drops the medal into place, then lights up its stars one by one.</summary>
    void AnimateMedal(int lit)
    {
        SoundManager.Instance.PlaySoundUI(Sounds.SOUND_DAILY_START);
        medal.Transform.LocalScale = new Vector2(2.4f);
        medal.Transform.TweenScale(1, 0.5f).Ease(Ease.OutBack).Delay(0.2f).Unscaled();
        for (int i = 0; i < stars.Length; i++)
            stars[i].Sprite = Sprite.Load("ui/star-off");
        StartRoutine(Light());

        System.Collections.IEnumerator Light()
        {
            // The medal lands after 0.2 + 0.5 = 0.7 seconds, so the first star follows 0.2 seconds
            // later. Real time keeps this in step with the unscaled tweens.
            yield return Wait.RealSeconds(0.9f);
            for (int i = 0; i < lit; i++)
            {
                stars[i].Sprite = Sprite.Load("ui/star-on");
                stars[i].Transform.LocalScale = new Vector2(1.8f);
                stars[i].Transform.TweenScale(1, 0.3f).Ease(Ease.OutBack).Unscaled();
                SoundManager.Instance.PlaySoundUI("star", isOneShot: true);
                yield return Wait.RealSeconds(0.25f);
            }
        }
    }

    public void ClickClaim()
    {
        SoundManager.PlayClick();
        // Prevents a second claim while the first is still on its way.
        btnClaim.Interactable = false;
        MatchSeasons.Claim(
            season,
            awards,
            (rewards, pointsLeft) =>
            {
                if (!this.IsAlive())
                {
                    // Without the window, the rewards could not be presented here, so they are
                    // handed over instead of being dropped.
                    UnclaimedRewards.Add(rewards);
                    return;
                }
                if (rewards == null)
                {
                    // The player can claim the rewards on the next visit.
                    ToastManager.instance.Show(Localize("msg_check_internet"));
                    Hide();
                    return;
                }
                Hide(() =>
                {
                    // The points come from the claim's answer, not from the halved number that
                    // Show displayed.
                    if (rewards.Ids.Count > 0)
                        UIRewardAll.instance.Show(rewards, Localize("season_begins", Number(pointsLeft)));
                    // After a long absence, more than one season may have ended.
                    MatchHub.RequestSeason();
                });
            }
        );
    }

    protected override void OnDestroy() => ItemManager.allowClickShop = true;
}
