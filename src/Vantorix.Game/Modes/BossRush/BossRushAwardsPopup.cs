namespace Vantorix.Game;

/// <summary>The awards of a season. After its end, shows the player's result and grants the award.</summary>
public sealed class BossRushAwardsPopup : SingletonPopup<BossRushAwardsPopup>
{
    const int PrizesPerPlace = 2;

    public Text SeasonText = null!;
    public Text HeadlineText = null!;
    public Text DetailsText = null!;
    public Image LeagueImage = null!;

    /// <summary>Two prizes for each of the first three places, one place after another.</summary>
    public PrizeTag[] Prizes = [];

    /// <summary>One for each of the first three places.</summary>
    public GameObject[] PlacePanels = [];

    public Button ClaimButton = null!;
    public Button CloseButton = null!;

    bool hasAwardToClaim;
    bool isClaiming;

    /// <param name="isClaim">
    /// True to show the player's result in the last season. False to show what can be won in the current one.
    /// </param>
    public void Show(bool isClaim)
    {
        hasAwardToClaim = isClaim;
        isClaiming = false;
        CloseButton.Clicked.SetOnlyListener(Hide);
        ClaimButton.Clicked.SetOnlyListener(Claim);
        ClaimButton.GameObject.SetActive(isClaim);
        if (isClaim)
            ShowLastSeason();
        else
            ShowCurrentSeason();
        ShowOnTop();
    }

    void ShowLastSeason()
    {
        BossRushSeason current = ServerAnnouncements.BossRushSeason;
        BossRushAward award = current.Award ?? new();
        bool hasWonPrizes = BossRushCatalog.GetAward(award.League, award.Place).Length > 0;
        string newLeague = Localize(BossRushLobbyPopup.GetLeagueNameKey(current.League));
        string newSeason = Localize("rush_new_season", current.Number, newLeague, current.UnlockedLevel);
        SeasonText.Value = Localize("rush_season", award.Season);
        LeagueImage.Sprite = BossRushLobbyPopup.GetLeagueIcon(award.League);
        HeadlineText.Value = Localize("rush_reached_place", award.Place);
        ClaimButton.GameObject.Get<Text>()!.Key = hasWonPrizes ? "btn_claim" : "btn_ok";
        if (hasWonPrizes)
        {
            DetailsText.Value = newSeason;
            ShowPrizes(award.League, onlyPlace: award.Place);
        }
        else
        {
            // Players who have won nothing see what they can win in their new league.
            DetailsText.Value = newSeason + "\n" + Localize("rush_awards_about");
            ShowPrizes(current.League);
        }
    }

    void ShowCurrentSeason()
    {
        BossRushSeason current = ServerAnnouncements.BossRushSeason;
        SeasonText.Value = Localize("rush_season", current.Number);
        LeagueImage.Sprite = BossRushLobbyPopup.GetLeagueIcon(current.League);
        HeadlineText.Value = Localize(BossRushLobbyPopup.GetLeagueNameKey(current.League));
        DetailsText.Value = Localize("rush_awards_about");
        ShowPrizes(current.League);
    }

    void ShowPrizes(int league, int? onlyPlace = null)
    {
        for (int place = 1; place <= PlacePanels.Length; place++)
        {
            PlacePanels[place - 1].SetActive(onlyPlace == null || place == onlyPlace);
            Prize[] prizes = BossRushCatalog.GetAward(league, place);
            for (int i = 0; i < PrizesPerPlace; i++)
                Prizes[PrizesPerPlace * (place - 1) + i].Show(prizes.ElementAtOrDefault(i));
        }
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
        if (isClaiming || ServerAnnouncements.BossRushSeason.Award is not { } award)
            return;
        isClaiming = true;
        WaitingPopup.Instance.Show();
        BossRushRequests.ClaimAward(
            award,
            reply =>
            {
                // The server considers the award paid. Grant it at once, in case the popup is closed meanwhile.
                RewardList? rewards = reply is { IsClaimed: true } ? GrantAward(award) : null;
                WaitingPopup.Instance.Hide(() =>
                {
                    // The popup closes in any case. After a failure, the player can try again on the next visit.
                    isClaiming = false;
                    hasAwardToClaim = false;
                    if (rewards == null)
                        ToastManager.Instance.Show(Localize("rush_claim_failed"));
                    else
                        ShowRewards(rewards);
                    if (this.Exists())
                        base.Hide();
                });
            }
        );
    }

    /// <summary>Grants the award, and resets shop and turns for the new season.</summary>
    static RewardList GrantAward(BossRushAward award)
    {
        ServerAnnouncements.BossRushSeason.HasAwardToClaim = false;
        RewardList rewards = new();
        foreach (Prize prize in BossRushCatalog.GetAward(award.League, award.Place))
            rewards.Grant(prize.Id, prize.Amount, TransactionSource.BossRush);
        BossRushShop.PickOffers();
        BossRushState.ResetTurnsAndRenewals();
        if (ProfileChangeLog.IsEnabled)
            ProfileChangeLog.Instance.LogBossRushSeasonEnd(award.Place, award.League, rewards.BindingToken);
        SaveData.Save();
        return rewards;
    }

    static void ShowRewards(RewardList rewards)
    {
        if (BossRushLobbyPopup.HasInstance)
            BossRushLobbyPopup.Instance.Refresh();
        if (rewards.Ids.Count > 0)
            RewardPopup.Instance.Show(rewards);
        else
            ToastManager.Instance.Show(Localize("rush_welcome", ServerAnnouncements.BossRushSeason.Number));
    }
}
