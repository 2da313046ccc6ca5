namespace Vantorix.Game;

/// <summary>The screen of the big event: its levels, the offers for its coins, and the leaderboard.</summary>
public sealed partial class EventScreen : Component
{
    const int LevelsTab = 0;
    const int CoinsTab = 3;

    public HangarTab[] Tabs = [];
    public GameObject[] Pages = [];
    public Text CountdownText = null!;
    public Text CoinCountText = null!;

    /// <summary>Number of event tokens.</summary>
    public Text TokenCountText = null!;

    int selectedTab;
    BigEventStatus shownStatus;

    /// <summary>
    /// Whether a battle of the event is already loading, so that a second click does not start another.
    /// </summary>
    bool isLeaving;

    /// <summary>Opens the event. Players without a name choose one first, because the leaderboard shows it.</summary>
    public static void Enter() => PlayerNamePopup.EnsureName(static () => LoadingOverlay.LoadScene("Event"));

    protected override void Start()
    {
        CurrentTrial.End();
        for (int i = 0; i < Tabs.Length; i++)
        {
            int tab = i;
            Tabs[i].Button.Clicked.SetOnlyListener(() => ClickTab(tab));
        }
        PrizeBoard.OnCoinsChanged = OnPrizeBoardPaid;
        PrizeBoard.OpenCoinShop = () => ClickTab(CoinsTab);
        ShowPilots();
        SoundManager.Instance.PlayMenuMusic();
        Refresh();
        if (FreeCoinsButton.IsActiveSelf && FreeEventCoins.Cooldown == TimeSpan.Zero)
            AnalyticsManager.Instance.FreeRewards.ReportOffer(FreeRewardPlace.FreeEventCoin);
        // The shop can open above this screen and sells event coins, too.
        GameObject.Add<RefreshWhenUncovered>().Refresh = () =>
        {
            if (!PrizeBoard.IsRunning)
                Refresh();
        };
        UpdateFromServer();
    }

    /// <summary>
    /// Reports the player's progress, and then updates the leaderboard and the award from the server. The screen can be
    /// used meanwhile.
    /// </summary>
    void UpdateFromServer() =>
        EventRequests.ReportProgress(() =>
            EventRequests.ReadInfo(_ =>
                EventRequests.ReadAward(() =>
                {
                    if (!this.Exists())
                        return;
                    Refresh();
                    ShowRewards(EventRankAward.PayInterruptedClaim());
                })
            )
        );

    protected override void Update()
    {
        string time = BigEvent.CountdownText;
        if (CountdownText.Value != time)
            CountdownText.Value = time;
        ShowFreeCoins();
        bool hasBegunOrEnded = BigEvent.Status != shownStatus;
        if (hasBegunOrEnded && !PrizeBoard.IsRunning)
        {
            Refresh();
            UpdateFromServer();
        }
    }

    void ClickTab(int tab)
    {
        SoundManager.PlayClick();
        if (PrizeBoard.IsRunning)
            return;
        selectedTab = tab;
        Refresh();
    }

    void Refresh()
    {
        shownStatus = BigEvent.Status;
        CoinCountText.Value = FormatNumber(EventCounters.GetCoins());
        // The player has already received the tokens to which the light is still moving. Do not reveal them yet.
        if (!PrizeBoard.IsRunning)
            TokenCountText.Value = FormatNumber(EventCounters.GetTokens());
        for (int i = 0; i < Tabs.Length; i++)
        {
            Tabs[i].SetOpen(i == selectedTab);
            Pages[i].SetActive(i == selectedTab);
        }
        ShowLevels();
        PrizeBoard.Refresh();
        ShowExchangeAndShop();
        ShowLeaderboard();
    }

    void ShowRewards(RewardList? rewards)
    {
        if (rewards == null || !this.Exists())
            return;
        SaveData.Save();
        RewardPopup.Instance.Show(rewards);
        Refresh();
    }

    public void ClickHome()
    {
        SoundManager.PlayClick();
        if (!PrizeBoard.IsRunning)
            SceneHistory.GoBack();
    }
}
