namespace Vantorix.Game;

/// <summary>
/// The wheel that is offered with the result of a battle. A spin is a free reward. Subscribers earn one with every
/// battle instead, and everybody's first spin is a present.
/// </summary>
public sealed class ResultWheelPopup : SingletonPopup<ResultWheelPopup>
{
    public const int UnlockLevel = 7;

    // How long the wheel is not offered again after the player has skipped or silenced it.
    const int SkipMinutes = 5;
    const int SilenceMinutes = 60;
    const string SkippedKey = "TimeSkipSpin";
    const string SilencedKey = "TimeShowAgainSpin";
    const string FirstSpinTakenKey = "FirstShowSpinEndgame";
    const string EarnedSpinsKey = "SpinEndgameWaiting";

    public WheelFace Wheel = null!;
    public WheelOddsView Odds = null!;
    public Button SpinButton = null!;
    public Button EarnedSpinButton = null!;
    public Button SkipButton = null!;
    public Button OddsButton = null!;
    public Button SubscribeButton = null!;
    public Toggle SilenceToggle = null!;
    public WheelGiftBar GiftBar = null!;

    WheelTable wheelTable = WheelTable.Lucky;
    Action? onClosed;
    bool isSpinning;

    /// <summary>Decides after each battle whether the result offers the wheel, and which one.</summary>
    static ResultBonusPanel? BonusPanel =>
        BattleScreen.Instance.Exists() ? BattleScreen.Instance.DoubleGoldOffer : null;

    static bool IsSilenced =>
        PlayerValues.ReadTimestamp(SilencedKey, TrustedTime.Instance.Now) > TrustedTime.Instance.Now;

    /// <summary>Whether the player has recently skipped or silenced the wheel.</summary>
    public static bool IsOnCooldown =>
        IsSilenced || PlayerValues.ReadTimestamp(SkippedKey, TrustedTime.Instance.Now) > TrustedTime.Instance.Now;

    /// <summary>
    /// Whether the player has the subscription that gives a spin after every battle, whatever else the result offers.
    /// </summary>
    public static bool IsSubscribed => Subscriptions.IsActive(SubscriptionKind.BattleSubscription);

    /// <summary>Whether the player has taken the first spin, which is a present for everybody.</summary>
    static bool HasTakenFirstSpin => SaveData.GetInt(FirstSpinTakenKey) != 0;

    /// <summary>Spins from the subscription that have not been taken. They remain after it has ended.</summary>
    internal static int EarnedSpins
    {
        get => SaveData.GetInt(EarnedSpinsKey);
        private set => SaveData.SetInt(EarnedSpinsKey, value);
    }

    /// <summary>Called after each battle. Subscribers earn a spin.</summary>
    public static void AddEarnedSpin()
    {
        if (IsSubscribed)
            EarnedSpins++;
    }

    static bool HasFirstOrEarnedSpin => !HasTakenFirstSpin || EarnedSpins > 0;

    /// <summary>Whether the result of this battle offers a spin.</summary>
    public static bool ShouldOffer
    {
        get
        {
            if (ProtectedData.Get(SaveKeys.CampaignLevel) < UnlockLevel || !FreeRewards.AreEnabled())
                return false;
            bool isCampaign = BattleManager.Instance is { Mode.CampaignLevel: > 0 };
            // Only the campaign offers the first spin.
            return (isCampaign && !HasTakenFirstSpin)
                || (EarnedSpins > 0 && !IsSilenced)
                || BonusPanel is { ShouldShowWheel: true };
        }
    }

    public static void Show(Action? callback)
    {
        ResultWheelPopup popup = Instance;
        popup.onClosed = callback;
        BattleWheelCounters.CountShown();
        AnalyticsManager.Instance.FreeRewards.ReportOffer(FreeRewardPlace.SpinEndGame);
        popup.ShowOnTop();
    }

    protected override void Start()
    {
        ShowWheel();
        SpinButton.Clicked.SetOnlyListener(ClickSpin);
        EarnedSpinButton.Clicked.SetOnlyListener(SpinWheel);
        SkipButton.Clicked.SetOnlyListener(Skip);
        OddsButton.Clicked.SetOnlyListener(() => Odds.Show(wheelTable));
        SubscribeButton.Clicked.SetOnlyListener(() =>
            SubscriptionPopup.Show(
                SubscriptionKind.BattleSubscription,
                () =>
                {
                    if (this.Exists())
                        UpdateButtons();
                }
            )
        );
        SilenceToggle.Changed.SetOnlyListener(static isOn =>
        {
            StartCooldown(SilencedKey, isOn ? SilenceMinutes : 0);
            if (isOn)
                AnalyticsManager.Instance.ReportWheelHidden();
        });
        UpdateButtons();
    }

    void ShowWheel()
    {
        wheelTable = BattleWheel.CreateTable(BonusPanel is { ShouldShowCrystalWheel: true });
        Wheel.Show(wheelTable, "wheel-battle");
    }

    static void StartCooldown(string key, int minutes) =>
        PlayerValues.WriteTimestamp(key, TrustedTime.Instance.Now.AddMinutes(minutes));

    void UpdateButtons()
    {
        EarnedSpinButton.GameObject.SetActive(!isSpinning && HasFirstOrEarnedSpin);
        EarnedSpinButton.Get<Text>()!.Value = Localize("btn_free") + (EarnedSpins > 1 ? $" x{EarnedSpins}" : "");
        SpinButton.GameObject.SetActive(!isSpinning && !HasFirstOrEarnedSpin);
        SkipButton.GameObject.SetActive(!isSpinning);
        SubscribeButton.GameObject.SetActive(
            !isSpinning && !IsSubscribed && HomeEntries.HighestOpenLevel >= PiggyBank.UnlockLevel
        );
        GiftBar.Show(BattleWheelKind.Result, isLimited: !IsSubscribed);
    }

    void ClickSpin()
    {
        SoundManager.PlayClick();
        FreeRewards.GrantIfEnabled(SpinWheel, FreeRewardPlace.SpinEndGame);
    }

    void SpinWheel()
    {
        if (isSpinning)
            return;
        UseUpSpin();
        int slotIndex = BattleWheel.PickSlot(wheelTable);
        RewardList rewards = BattleWheel.GrantPrizeAndCountSpin(wheelTable.Slots[slotIndex].Item);
        if (ProfileChangeLog.IsEnabled)
            ProfileChangeLog.Instance.LogResultWheelSpin(wheel: 0, slot: slotIndex + 1, rewards.BindingToken);
        ResultBonusPanel.StartCooldown();
        if (BonusPanel is { } panel)
        {
            panel.ShouldShowCrystalWheel = false;
            panel.ShouldShowWheel = false;
        }
        isSpinning = true;
        UpdateButtons();
        Wheel.SpinTo(
            slotIndex,
            () =>
            {
                OpenScreens.IsResultWheelSpinning = true;
                RewardPopup.Instance.Show(rewards);
            }
        );
    }

    /// <summary>Uses up the first spin or an earned one. Both count as a free reward for the quests.</summary>
    static void UseUpSpin()
    {
        if (HasFirstOrEarnedSpin)
            FreeRewards.CountForQuests();
        if (HasTakenFirstSpin && EarnedSpins > 0)
            EarnedSpins--;
        SaveData.SetInt(FirstSpinTakenKey, 1);
    }

    /// <summary>Called when the prize has been claimed. Offers the next earned spin, or closes the wheel.</summary>
    public static void ContinueAfterPrize()
    {
        OpenScreens.IsResultWheelSpinning = false;
        if (!HasInstance)
            return;
        Instance.isSpinning = false;
        if (EarnedSpins > 0)
            Instance.OfferNextSpin();
        else
            Instance.Leave();
    }

    void OfferNextSpin()
    {
        ShowWheel();
        UpdateButtons();
    }

    void Skip()
    {
        SoundManager.PlayClick();
        StartCooldown(SkippedKey, SkipMinutes);
        FreeRewardCounters.AddIgnoredOffers(1);
        AnalyticsManager.Instance.ReportWheelSkipped();
        Leave();
    }

    void Leave()
    {
        Action? callback = onClosed;
        onClosed = null;
        Hide(callback);
    }

    /// <summary>Closes the odds first, then skips the spin. Does nothing while the wheel spins.</summary>
    public override void Hide()
    {
        if (Odds.GameObject.IsActiveSelf)
            Odds.Close();
        else if (!isSpinning && IsShown)
            Skip();
    }
}
