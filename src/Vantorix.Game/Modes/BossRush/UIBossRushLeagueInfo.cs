namespace Vantorix.Game;

/// <summary>The awards of a season. After its end, shows the player's result and grants the award.</summary>
public sealed class UIBossRushLeagueInfo : SingletonPopup<UIBossRushLeagueInfo>
{
    public Text txtSeason = null!;
    public Text txtCongratulation = null!;
    public Text txtNew = null!;
    public Image imgLeague = null!;

    /// <summary>Two prizes for each of the first three places.</summary>
    public PrizeTag[] prizes = [];
    public GameObject[] places = [];
    public Button btnClaim = null!;
    public Button btnClose = null!;

    bool isClaim;
    bool isClaiming;

    public void Show(bool isClaim)
    {
        this.isClaim = isClaim;
        isClaiming = false;
        RaidLeagueData current = GAMESTATE.raidLeague;
        BossRushAward award = current.seasonReward ?? new();
        int league = isClaim ? award.lg : current.league;
        bool isWon = RushBook.AwardOf(award.lg, award.r).Length > 0;
        txtSeason.Value = Localize("rush_season", isClaim ? award.ss : current.season);
        imgLeague.Sprite = UIBossRush.LeagueIcon(league);
        string awardsText = Localize("rush_awards_about");
        if (isClaim)
        {
            string newLeague = Localize(UIBossRush.LeagueName(current.league));
            string newSeason = Localize("rush_new_season", current.season, newLeague, current.lvBoss);
            txtCongratulation.Value = Localize("rush_reached_place", award.r);
            txtNew.Value = isWon ? newSeason : newSeason + "\n" + awardsText;
        }
        else
        {
            txtCongratulation.Value = Localize(UIBossRush.LeagueName(league));
            txtNew.Value = awardsText;
        }
        for (int place = 1; place <= places.Length; place++)
        {
            places[place - 1].SetActive(!isClaim || !isWon || place == award.r);
            // Players without an award see what they can win in their new league.
            Prize[] awards = RushBook.AwardOf(isClaim && !isWon ? current.league : league, place);
            for (int i = 0; i < 2; i++)
                prizes[2 * (place - 1) + i].Show(awards.ElementAtOrDefault(i));
        }
        btnClaim.GameObject.SetActive(isClaim);
        btnClaim.GameObject.Get<Text>()!.Key = isWon ? "btn_claim" : "btn_ok";
        btnClose.OnClick.Set(Hide);
        btnClaim.OnClick.Set(Claim);
        ShowOnTop();
    }

    /// <summary>Closing the popup claims the award, too.</summary>
    public override void Hide()
    {
        if (isClaim)
            Claim();
        else
            base.Hide();
    }

    void Claim()
    {
        if (isClaiming || GAMESTATE.raidLeague.seasonReward is not { } award)
            return;
        isClaiming = true;
        UIWaiting.Instance.Show();
        GameRequests.ClaimBossRushBehaviour.ClaimBossRush(
            award,
            reply =>
            {
                // The server considers the award paid. Grant it at once, in case the popup is closed meanwhile.
                RewardList? rewards = reply is { ok: true } ? GrantAward(award) : null;
                UIWaiting.Instance.Hide(() =>
                {
                    // Without a response the player can try again on the next visit.
                    isClaiming = isClaim = false;
                    if (rewards == null)
                        ToastManager.instance.Show(Localize("rush_claim_failed"));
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
        GAMESTATE.raidLeague.claimable = false;
        RewardList rewards = new();
        foreach (Prize prize in RushBook.AwardOf(award.lg, award.r))
            rewards.Grant(prize.Id, prize.Amount, TransactionSource.BossRush);
        RushShop.Renew();
        RushState.ResetBossRushTurns();
        if (UpdateProfileBehaviour.ENABLED)
            UpdateProfileBehaviour.instance.OnResetSeasonBossRush(award.r, award.lg, rewards.BindingToken);
        MGEncryptedData.Save(false);
        return rewards;
    }

    static void Show(RewardList rewards)
    {
        if (UIBossRush.hasInstance)
            UIBossRush.Instance.Refresh();
        if (rewards.Ids.Count > 0)
            UIRewardAll.instance.Show(rewards);
        else
            ToastManager.instance.Show(Localize("rush_welcome", GAMESTATE.raidLeague.season));
    }
}
