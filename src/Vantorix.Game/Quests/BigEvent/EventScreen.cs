namespace Vantorix.Game;

/// <summary>The screen of the big event: its levels, the offers for its coins, and the leaderboard.</summary>
public sealed partial class EventScreen : Component
{
    public HangarTab[] tabs = [];
    public GameObject[] pages = [];
    public Text txtTime = null!;
    public Text txtCoins = null!;
    public Text txtSubCoins = null!;

    const int CoinsTab = 3;
    int tab;
    int status;
    bool isLeaving;

    /// <summary>Opens the event. Players without a name choose one first, because the leaderboard shows it.</summary>
    public static void Enter() => UIInputName.EnsureName(static () => WaitScene.LoadScene("Event"));

    protected override void Start()
    {
        ItemManager.EndTrial();
        for (int i = 0; i < tabs.Length; i++)
        {
            int number = i;
            tabs[i].button.OnClick.Set(() => ClickTab(number));
        }
        matrix.Paid = OnMatrixPaid;
        matrix.GoToCoins = () => ClickTab(CoinsTab);
        ShowPilots();
        SoundManager.Instance.PlayMenuMusicBg();
        Refresh();
        if (free.ActiveSelf && FreeEventCoins.Cooldown == TimeSpan.Zero)
            AnalyticsManager.Instance.VideoPopupShow(PlacementName.FreeEventCoin);
        // The shop can open above this screen and sells event coins, too.
        GameObject.Add<RefreshWhenUncovered>().Look = () =>
        {
            if (!matrix.IsRunning)
                Refresh();
        };
        AskServer();
    }

    /// <summary>Updates leaderboard and award from the server. The screen can be used meanwhile.</summary>
    void AskServer() =>
        GameRequests.mPushEvent.Request(() =>
            GameRequests.mGetEventInfo.Request(_ =>
                GameRequests.mGetAwardEvent.Request(() =>
                {
                    if (!this.IsAlive())
                        return;
                    Refresh();
                    ShowRewards(EventAward.PayInterruptedClaim());
                })
            )
        );

    protected override void Update()
    {
        string time = TimeEvent.CountdownText;
        if (txtTime.Value != time)
            txtTime.Value = time;
        ShowFreeCoins();
        // The event has begun or ended while the screen was open.
        if (TimeEvent.status != status && !matrix.IsRunning)
        {
            Refresh();
            AskServer();
        }
    }

    void ClickTab(int number)
    {
        SoundManager.PlayClick();
        if (matrix.IsRunning)
            return;
        tab = number;
        Refresh();
    }

    void Refresh()
    {
        status = TimeEvent.status;
        txtCoins.Value = Number(ItemManager.GetEventCoin());
        if (!matrix.IsRunning)
            txtSubCoins.Value = Number(ItemManager.GetSubEventCoin());
        for (int i = 0; i < tabs.Length; i++)
        {
            tabs[i].Show(i == tab);
            pages[i].SetActive(i == tab);
        }
        ShowLevels();
        matrix.Refresh();
        ShowExchange();
        ShowBoard();
    }

    void ShowRewards(RewardList? rewards)
    {
        if (rewards == null || !this.IsAlive())
            return;
        MGEncryptedData.Save(false);
        UIRewardAll.instance.Show(rewards);
        Refresh();
    }

    public void ClickHome()
    {
        SoundManager.PlayClick();
        if (!matrix.IsRunning)
            SceneHistory.GoBack();
    }
}
