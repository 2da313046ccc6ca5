namespace Vantorix.Game;

/// <summary>The awards of a season. After its end, shows the player's result and grants the award.</summary>
public sealed class BossRushAwardsPopup : SingletonPopup<BossRushAwardsPopup>
{
    const int PrizesPerPlace = 2;

    /// <summary>Whether the player still has to get the award that the popup shows.</summary>
    enum Claim
    {
        /// <summary>There is nothing to claim, or it has been granted.</summary>
        None,
        Due,
        Requested,
    }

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

    Claim claim;

    /// <summary>Shows the player's result in the last season, with the award for it.</summary>
    public void ShowLastSeason()
    {
        BossRushSeason current = ServerAnnouncements.BossRushSeason;
        BossRushAward award = current.Award ?? new();
        bool hasWonPrizes = BossRushCatalog.GetAward(award.League, award.Place).Length > 0;
        string newLeague = Localize(BossRushLobbyPopup.GetLeagueNameKey(current.League));
        string newSeason = Localize("boss_rush_new_season", current.Number, newLeague, current.UnlockedLevel);
        SeasonText.Value = Localize("boss_rush_season", award.Season);
        LeagueImage.Sprite = BossRushLobbyPopup.GetLeagueIcon(award.League);
        HeadlineText.Value = Localize("boss_rush_place", award.Place);
        ClaimButton.GameObject.Get<Text>()!.Key = hasWonPrizes ? "btn_claim" : "button_ok";
        if (hasWonPrizes)
        {
            DetailsText.Value = newSeason;
            ShowPrizes(award.League, onlyPlace: award.Place);
        }
        else
        {
            // Players who have won nothing see what they can win in their new league.
            DetailsText.Value = newSeason + "\n" + Localize("boss_rush_awards_about");
            ShowPrizes(current.League);
        }
        Open(Claim.Due);
    }

    /// <summary>Shows what can be won in the current season.</summary>
    public void ShowCurrentSeason()
    {
        BossRushSeason current = ServerAnnouncements.BossRushSeason;
        SeasonText.Value = Localize("boss_rush_season", current.Number);
        LeagueImage.Sprite = BossRushLobbyPopup.GetLeagueIcon(current.League);
        HeadlineText.Value = Localize(BossRushLobbyPopup.GetLeagueNameKey(current.League));
        DetailsText.Value = Localize("boss_rush_awards_about");
        ShowPrizes(current.League);
        Open(Claim.None);
    }

    void Open(Claim claim)
    {
        this.claim = claim;
        CloseButton.Clicked.SetOnlyListener(Hide);
        ClaimButton.Clicked.SetOnlyListener(RequestAward);
        ClaimButton.GameObject.SetActive(claim == Claim.Due);
        ShowOnTop();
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

    /// <summary>Closing the popup claims the award, too. The popup then stays until the server has answered.</summary>
    public override void Hide()
    {
        if (claim == Claim.None)
            base.Hide();
        else
            RequestAward();
    }

    void RequestAward()
    {
        if (claim == Claim.Requested || ServerAnnouncements.BossRushSeason.Award is not { } award)
            return;
        claim = Claim.Requested;
        WaitingPopup.Instance.Show();
        BossRushRequests.ClaimAward(award, reply => HandleAnswer(award, reply));
    }

    void HandleAnswer(BossRushAward award, ClaimBossRushAwardResponse? reply)
    {
        // The server considers the award paid. Grant it at once, in case the popup is closed meanwhile.
        RewardList? rewards = reply is { IsClaimed: true } ? GrantAward(award) : null;
        WaitingPopup.Instance.Finish(() => ShowRewardsAndClose(rewards));
    }

    /// <param name="rewards">Null after a failure. The player can then try again on the next visit.</param>
    void ShowRewardsAndClose(RewardList? rewards)
    {
        claim = Claim.None;
        if (rewards == null)
            ToastManager.Instance.Show(Localize("boss_rush_claim_failed"));
        else
            ShowRewards(rewards);
        if (this.Exists())
            base.Hide();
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
            ToastManager.Instance.Show(Localize("boss_rush_season_begins", ServerAnnouncements.BossRushSeason.Number));
    }
}
