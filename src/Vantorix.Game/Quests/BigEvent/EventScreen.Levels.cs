namespace Vantorix.Game;

// Shows the next level, the award, and ways to get more coins.
public sealed partial class EventScreen
{
    const string SubEvent = "subevent";
    const float ExtrasYBelowPass = -768;
    const float ExtrasYBelowFreeCoins = -658;
    const float ExtrasYBelowAward = -548;

    public Meter progress = null!;
    public Text txtLevel = null!;
    public Text txtWave = null!;
    public Text txtAward = null!;
    public Text txtFree = null!;
    public Text txtAwardTitle = null!;
    public Text txtSubCost = null!;
    public GameObject levels = null!;
    public GameObject award = null!;
    public GameObject btnAward = null!;
    public GameObject btnSub = null!;
    public GameObject subDone = null!;
    public GameObject freeNotice = null!;
    public PrizeTag[] awardPrizes = [];
    public LeaderFace[] leaders = [];
    public GameObject picture = null!;
    public GameObject trophy = null!;
    public GameObject free = null!;
    public UIRect extras = null!;

    void ShowLevels()
    {
        int next = EventProgress.Next;
        int passed = EventProgress.CompletedLevels;
        bool isSub = ItemManager.GetSubEvent() == 1;
        bool isOn = TimeEvent.status == TimeEvent.Running;
        progress.Show(passed / (float)EventProgress.Levels, $"{passed}/{EventProgress.Levels}", "gold");
        txtLevel.Value = Localize("title_level_with_value", next);
        txtAward.Value = EventProgress.IsComplete ? "–" : Number(EventProgress.AwardOf(next));
        txtWave.Value = Number(EventMode.CoinsOf(next));
        levels.SetActive(isOn);
        award.SetActive(!isOn);
        btnSub.SetActive(isOn && !isSub);
        subDone.SetActive(isOn && isSub);
        PlainPrice.Show(txtSubCost, InAppManager.GetProduct(SubEvent));
        free.SetActive(TimeEvent.status < TimeEvent.Over);
        float extrasY = free.ActiveSelf ? ExtrasYBelowFreeCoins : ExtrasYBelowAward;
        if (isOn)
            extrasY = ExtrasYBelowPass;
        extras.AnchoredPosition = extras.AnchoredPosition with { Y = extrasY };
        ShowAward();
        ShowLeaders();
    }

    /// <summary>Shows the three leading players above the level, as soon as there are any.</summary>
    void ShowLeaders()
    {
        for (int i = 0; i < leaders.Length; i++)
            leaders[i].Show(EventBoard.Rows.ElementAtOrDefault(i), i + 1);
        picture.SetActive(EventBoard.Rows.Count == 0);
        trophy.SetActive(EventBoard.Rows.Count == 0);
    }

    void ShowAward()
    {
        bool canClaim = TimeEvent.status == TimeEvent.Over && EventBoard.Award == AwardState.Waits;
        txtAwardTitle.Value = TimeEvent.status switch
        {
            TimeEvent.Upcoming => Localize("event_soon"),
            TimeEvent.Over => AwardTitle,
            _ => Localize("event_over"),
        };
        btnAward.SetActive(canClaim);
        Prize[] prizes = canClaim ? EventAward.Of(EventBoard.Rank) : [];
        for (int i = 0; i < awardPrizes.Length; i++)
            awardPrizes[i].Show(prizes.ElementAtOrDefault(i));
    }

    /// <summary>The player's rank, or what has become of the award, after the end of the event.</summary>
    static string AwardTitle
    {
        get
        {
            if (EventBoard.Award == AwardState.Waits)
                return Localize("event_place", EventBoard.Rank);
            if (EventBoard.Award == AwardState.Taken)
                return Localize("event_award_taken");
            string goodLuck = Localize("ev_goodluck");
            return EventBoard.Rank > 0 ? Localize("event_place", EventBoard.Rank) + "\n" + goodLuck : goodLuck;
        }
    }

    void ShowFreeCoins()
    {
        TimeSpan cooldown = FreeEventCoins.Cooldown;
        bool isReady = cooldown == TimeSpan.Zero;
        string text = isReady ? Localize("event_free_coins") : EventTime.Text(cooldown);
        if (txtFree.Value != text)
            txtFree.Value = text;
        freeNotice.SetActive(isReady);
        tabs[0].notice.SetActive(EventBoard.Award == AwardState.Waits || (free.ActiveSelf && isReady));
    }

    /// <summary>Takes the energy and starts the next level.</summary>
    public void StartEventGame()
    {
        SoundManager.PlayClick();
        if (isLeaving || TimeEvent.status != TimeEvent.Running)
            return;
        if (!ItemManager.TryPayEnergy(ItemManager.costEnergyCampaign))
        {
            PopupBonusEnergy.Show();
            return;
        }
        isLeaving = true;
        GameManager.levelScene = EventProgress.Next;
        GameManager.difficultLevelCampaign = 0;
        AnalyticsManager.Instance.PlayEvent(EventProgress.Next);
        WaitScene.LoadScene("LoadingEvent");
    }

    /// <summary>
    /// Claims the award. The button is hidden until the response arrives, so that nobody taps it twice.
    /// </summary>
    public void ClaimGiveEvent()
    {
        SoundManager.PlayClick();
        btnAward.SetActive(false);
        EventAward.Claim(rewards =>
        {
            if (this.IsAlive())
                Refresh();
            if (rewards == null)
            {
                if (!EventAward.IsPaid)
                    ToastManager.instance.Show(Localize("txt_msg_server_error"));
            }
            else if (this.IsAlive())
            {
                UIRewardAll.instance.Show(rewards);
            }
            else
            {
                MGRoutineHost.StartCor(GiftLink.ShowRewards(rewards));
            }
        });
    }

    public void ClickFreeGold()
    {
        SoundManager.PlayClick();
        FreeEventCoins.Claim(() =>
        {
            if (this.IsAlive())
                Refresh();
        });
    }

    public void ClickOpenSub() => BuyAndRefresh(SubEvent);
}
