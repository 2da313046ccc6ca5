namespace Vantorix.Game;

/// <summary>The awards of a season. After its end, shows the player's result and grants the award.</summary>
public sealed class BossRushAwardsPopup : SingletonPopup<BossRushAwardsPopup>
{
    public Text SeasonText = null!;
    public Text HeadlineText = null!;
    public Text DetailsText = null!;
    public Image LeagueImage = null!;

    /// <summary>Two prizes for each of the first three places.</summary>
    public PrizeTag[] Prizes = [];
    public GameObject[] PlacePanels = [];
    public Button ClaimButton = null!;
    public Button CloseButton = null!;

    bool hasAwardToClaim;
    bool isClaiming;

    public void Show(bool isClaim)
    {
        this.hasAwardToClaim = isClaim;
        isClaiming = false;
        BossRushSeason current = GameState.CurrentBossRushSeason;
        BossRushAward award = current.Award ?? new();
        int league = isClaim ? award.League : current.League;
        bool isWon = RushBook.AwardOf(award.League, award.Place).Length > 0;
        SeasonText.Value = Localize("rush_season", isClaim ? award.Season : current.Number);
        LeagueImage.Sprite = BossRushLobbyPopup.LeagueIcon(league);
        string awardsText = Localize("rush_awards_about");
        if (isClaim)
        {
            string newLeague = Localize(BossRushLobbyPopup.LeagueName(current.League));
            string newSeason = Localize("rush_new_season", current.Number, newLeague, current.UnlockedLevel);
            HeadlineText.Value = Localize("rush_reached_place", award.Place);
            DetailsText.Value = isWon ? newSeason : newSeason + "\n" + awardsText;
        }
        else
        {
            HeadlineText.Value = Localize(BossRushLobbyPopup.LeagueName(league));
            DetailsText.Value = awardsText;
        }
        for (int place = 1; place <= PlacePanels.Length; place++)
        {
            PlacePanels[place - 1].SetActive(!isClaim || !isWon || place == award.Place);
            // Players without an award see what they can win in their new league.
            Prize[] awards = RushBook.AwardOf(isClaim && !isWon ? current.League : league, place);
            for (int i = 0; i < 2; i++)
                Prizes[2 * (place - 1) + i].Show(awards.ElementAtOrDefault(i));
        }
        ClaimButton.GameObject.SetActive(isClaim);
        ClaimButton.GameObject.Get<Text>()!.Key = isWon ? "btn_claim" : "btn_ok";
        CloseButton.OnClick.SetOnlyListener(Hide);
        ClaimButton.OnClick.SetOnlyListener(Claim);
        ShowOnTop();
    }

    /// <summary>Closing the popup claims the award, too.</summary>
    public override void Hide()
    {
        if (hasAwardToClaim)
            Claim();
        else
            base.Hide();
    }

    void Claim()
    {
        if (isClaiming || GameState.CurrentBossRushSeason.Award is not { } award)
            return;
        isClaiming = true;
        WaitingPopup.Instance.Show();
        GameRequests.ClaimBossRushAward.ClaimAward(
            award,
            reply =>
            {
                // The server considers the award paid. Grant it at once, in case the popup is closed meanwhile.
                RewardList? rewards = reply is { IsClaimed: true } ? GrantAward(award) : null;
                WaitingPopup.Instance.Hide(() =>
                {
                    // Without a response the player can try again on the next visit.
                    isClaiming = hasAwardToClaim = false;
                    if (rewards == null)
                        ToastManager.Instance.Show(Localize("rush_claim_failed"));
                    else
                        Show(rewards);
                    if (this.IsAlive())
                        base.Hide();
                });
            }
        );
    }

    /// <summary>Grants the award, and resets shop and turns for the new season.</summary>
    static RewardList GrantAward(BossRushAward award)
    {
        GameState.CurrentBossRushSeason.HasAwardToClaim = false;
        RewardList rewards = new();
        foreach (Prize prize in RushBook.AwardOf(award.League, award.Place))
            rewards.Grant(prize.Id, prize.Amount, TransactionSource.BossRush);
        RushShop.Renew();
        RushState.ResetTurnsAndRenewals();
        if (ProfileChangeLog.IsEnabled)
            ProfileChangeLog.Instance.LogBossRushSeasonEnd(award.Place, award.League, rewards.BindingToken);
        SaveData.Save(false);
        return rewards;
    }

    static void Show(RewardList rewards)
    {
        if (BossRushLobbyPopup.HasInstance)
            BossRushLobbyPopup.Instance.Refresh();
        if (rewards.Ids.Count > 0)
            RewardPopup.Instance.Show(rewards);
        else
            ToastManager.Instance.Show(Localize("rush_welcome", GameState.CurrentBossRushSeason.Number));
    }
}
