namespace Vantorix.Game;

// The first page: the next level or the award, and ways to get more coins.
public sealed partial class EventScreen
{
    const string PassProduct = "subevent";
    const float ExtrasYBelowPass = -768;
    const float ExtrasYBelowFreeCoins = -658;
    const float ExtrasYBelowAward = -548;

    public Meter Progress = null!;
    public Text NextLevelText = null!;
    public Text CoinsPerWaveText = null!;
    public Text FirstWinCoinsText = null!;
    public Text FreeCoinsText = null!;
    public Text AwardTitleText = null!;
    public Text PassPriceText = null!;
    public GameObject NextLevelPanel = null!;

    /// <summary>Shown instead of the next level before and after the event.</summary>
    public GameObject AwardPanel = null!;
    public GameObject ClaimAwardButton = null!;
    public GameObject BuyPassButton = null!;
    public GameObject PassBoughtLabel = null!;
    public GameObject FreeCoinsRedDot = null!;
    public PrizeTag[] AwardPrizes = [];
    public EventLeaderView[] Leaders = [];
    public GameObject LevelPicture = null!;
    public GameObject Trophy = null!;
    public GameObject FreeCoinsButton = null!;
    public UIRect ExtrasPanel = null!;

    void ShowLevels()
    {
        bool isRunning = BigEvent.Status == BigEventStatus.Running;
        int completed = EventProgress.CompletedLevels;
        Progress.Show(completed / (float)EventProgress.LevelCount, $"{completed}/{EventProgress.LevelCount}", "gold");
        NextLevelPanel.SetActive(isRunning);
        AwardPanel.SetActive(!isRunning);
        ShowNextLevel(EventProgress.NextLevel);
        ShowPass(isRunning);
        FreeCoinsButton.SetActive(BigEvent.Status < BigEventStatus.Over);
        PlaceExtrasPanel(isRunning);
        ShowAward();
        ShowLeaders();
    }

    void ShowNextLevel(int level)
    {
        NextLevelText.Value = Localize("title_level_with_value", level);
        FirstWinCoinsText.Value = EventProgress.HasWonAllLevels
            ? "–"
            : FormatNumber(EventProgress.GetFirstWinCoins(level));
        CoinsPerWaveText.Value = FormatNumber(EventMode.GetCoinsPerWave(level));
    }

    /// <summary>Shows the pass while the event is running: its price, or that the player has it.</summary>
    void ShowPass(bool isRunning)
    {
        bool isBought = OfferCounters.HasEventSubscription();
        BuyPassButton.SetActive(isRunning && !isBought);
        PassBoughtLabel.SetActive(isRunning && isBought);
        PlainPrice.Show(PassPriceText, ProductStore.GetProduct(PassProduct));
    }

    /// <summary>Moves the panel at the bottom up if what is above it is hidden.</summary>
    void PlaceExtrasPanel(bool isRunning)
    {
        float y = ExtrasYBelowAward;
        if (isRunning)
            y = ExtrasYBelowPass;
        else if (FreeCoinsButton.IsActiveSelf)
            y = ExtrasYBelowFreeCoins;
        ExtrasPanel.AnchoredPosition = ExtrasPanel.AnchoredPosition with { Y = y };
    }

    /// <summary>Shows the three leading players above the level, as soon as there are any.</summary>
    void ShowLeaders()
    {
        for (int i = 0; i < Leaders.Length; i++)
            Leaders[i].Show(EventLeaderboard.Rows.ElementAtOrDefault(i), i + 1);
        bool hasNoLeaders = EventLeaderboard.Rows.Count == 0;
        LevelPicture.SetActive(hasNoLeaders);
        Trophy.SetActive(hasNoLeaders);
    }

    /// <summary>Shows the award after the event. Before the event, only says that it begins soon.</summary>
    void ShowAward()
    {
        bool canClaim = BigEvent.Status == BigEventStatus.Over && EventLeaderboard.Award == AwardState.Unclaimed;
        AwardTitleText.Value = BigEvent.Status switch
        {
            BigEventStatus.Upcoming => Localize("event_soon"),
            BigEventStatus.Over => AwardTitle,
            _ => Localize("event_over"),
        };
        ClaimAwardButton.SetActive(canClaim);
        Prize[] prizes = canClaim ? EventRankAward.GetPrizes(EventLeaderboard.Rank) : [];
        for (int i = 0; i < AwardPrizes.Length; i++)
            AwardPrizes[i].Show(prizes.ElementAtOrDefault(i));
    }

    /// <summary>The player's rank, or what has become of the award, after the end of the event.</summary>
    static string AwardTitle
    {
        get
        {
            if (EventLeaderboard.Award == AwardState.Unclaimed)
                return Localize("event_place", EventLeaderboard.Rank);
            if (EventLeaderboard.Award == AwardState.Claimed)
                return Localize("event_award_taken");
            string goodLuck = Localize("event_good_luck");
            return EventLeaderboard.Rank > 0
                ? Localize("event_place", EventLeaderboard.Rank) + "\n" + goodLuck
                : goodLuck;
        }
    }

    /// <summary>Shows whether free coins are ready, or when they will be.</summary>
    void ShowFreeCoins()
    {
        TimeSpan cooldown = FreeEventCoins.Cooldown;
        bool isReady = cooldown == TimeSpan.Zero;
        string text = isReady ? Localize("event_free_coins") : EventTime.FormatTimeLeft(cooldown);
        if (FreeCoinsText.Value != text)
            FreeCoinsText.Value = text;
        FreeCoinsRedDot.SetActive(isReady);
        bool canClaimCoins = isReady && FreeCoinsButton.IsActiveSelf;
        Tabs[LevelsTab].RedDot.SetActive(canClaimCoins || EventLeaderboard.Award == AwardState.Unclaimed);
    }

    /// <summary>Takes the energy and starts the next level.</summary>
    public void StartNextLevel()
    {
        SoundManager.PlayClick();
        if (isLeaving || BigEvent.Status != BigEventStatus.Running)
            return;
        if (!PlayerEnergy.TryPay(PlayerEnergy.CampaignCost))
        {
            EnergyOfferPopup.Show();
            return;
        }
        isLeaving = true;
        CurrentBattle.Level = EventProgress.NextLevel;
        CurrentBattle.CampaignDifficulty = Difficulties.Normal;
        AnalyticsManager.Instance.ReportEventLevelStart(EventProgress.NextLevel);
        LoadingOverlay.LoadScene("LoadingEvent");
    }

    /// <summary>
    /// Claims the award. The button is hidden until the response arrives, so that nobody taps it twice.
    /// </summary>
    public void ClaimAward()
    {
        SoundManager.PlayClick();
        ClaimAwardButton.SetActive(false);
        EventRankAward.Claim(rewards =>
        {
            if (this.Exists())
                Refresh();
            if (rewards != null)
                ShowAwardRewards(rewards);
            else if (!EventRankAward.IsPaid)
                ToastManager.Instance.Show(Localize("server_no_answer"));
        });
    }

    void ShowAwardRewards(RewardList rewards)
    {
        if (this.Exists())
            RewardPopup.Instance.Show(rewards);
        else
            RoutineHost.Run(GiftLink.ShowRewards(rewards));
    }

    public void ClickFreeCoins()
    {
        SoundManager.PlayClick();
        FreeEventCoins.Claim(() =>
        {
            if (this.Exists())
                Refresh();
        });
    }

    public void ClickBuyPass() => BuyAndRefresh(PassProduct);
}
