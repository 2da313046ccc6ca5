using System.Collections;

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
    const string FirstTurnTakenKey = "FirstShowSpinEndgame";
    const string EarnedTurnsKey = "SpinEndgameWaiting";

    public WheelFace Wheel = null!;
    public WheelOddsView Odds = null!;
    public Button TurnButton = null!;
    public Button EarnedTurnButton = null!;
    public Button SkipButton = null!;
    public Button OddsButton = null!;
    public Button SubscribeButton = null!;
    public Toggle SilenceToggle = null!;
    public WheelGiftBar GiftBar = null!;

    WheelTable wheelTable = WheelTable.Lucky;
    Action? onClosed;
    bool isTurning;

    static ResultBonusPanel? BonusPanel =>
        BattleScreen.Instance.Exists() ? BattleScreen.Instance.DoubleGoldOffer : null;

    static bool IsSilenced => Counters.ReadTimestamp(SilencedKey, TrustedTime.Instance.Now) > TrustedTime.Instance.Now;

    /// <summary>Whether the player has recently skipped or silenced the wheel.</summary>
    public static bool IsOnCooldown =>
        IsSilenced || Counters.ReadTimestamp(SkippedKey, TrustedTime.Instance.Now) > TrustedTime.Instance.Now;

    /// <summary>
    /// Whether the player has the subscription that gives a spin after every battle, whatever else the result offers.
    /// </summary>
    public static bool IsSubscribed => Subscriptions.IsActive(SubscriptionKind.BattleSubscription);

    static bool HasTakenFirstTurn => SaveData.GetInt(FirstTurnTakenKey) != 0;

    /// <summary>Spins from the subscription that have not been taken. They remain after it has ended.</summary>
    internal static int EarnedTurns
    {
        get => SaveData.GetInt(EarnedTurnsKey);
        private set => SaveData.SetInt(EarnedTurnsKey, value);
    }

    /// <summary>Called after each battle. Subscribers earn a spin.</summary>
    public static void AddEarnedTurn()
    {
        if (IsSubscribed)
            EarnedTurns++;
    }

    /// <summary>Whether the next spin is the first one, or one from the subscription.</summary>
    static bool HasEarnedTurn => !HasTakenFirstTurn || EarnedTurns > 0;

    /// <summary>Whether the free first spin has not been taken yet. Only the campaign offers it.</summary>
    static bool IsFirstTurnDue => BattleManager.Instance is { IsCampaign: true } && !HasTakenFirstTurn;

    /// <summary>Whether the result of this battle offers a spin.</summary>
    public static bool ShouldOffer =>
        ProtectedData.Get(SaveKeys.CampaignLevel) >= UnlockLevel
        && FreeRewards.AreEnabled()
        && (IsFirstTurnDue || (EarnedTurns > 0 && !IsSilenced) || BonusPanel is { ShouldShowWheel: true });

    public static void Show(Action? callback)
    {
        ResultWheelPopup popup = Instance;
        popup.onClosed = callback;
        SpinCounters.CountBattleWheelShown();
        AnalyticsManager.Instance.ReportFreeRewardOffer(FreeRewardPlace.SpinEndGame);
        popup.ShowOnTop();
    }

    protected override void Start()
    {
        ShowWheel();
        TurnButton.OnClick.SetOnlyListener(ClickTurn);
        EarnedTurnButton.OnClick.SetOnlyListener(TakeTurn);
        SkipButton.OnClick.SetOnlyListener(Skip);
        OddsButton.OnClick.SetOnlyListener(() => Odds.Show(wheelTable));
        SubscribeButton.OnClick.SetOnlyListener(() =>
            SubscriptionPopup.Show(
                SubscriptionKind.BattleSubscription,
                () =>
                {
                    if (this.Exists())
                        UpdateButtons();
                }
            )
        );
        SilenceToggle.OnChanged.SetOnlyListener(static isOn =>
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
        Counters.WriteTimestamp(key, TrustedTime.Instance.Now.AddMinutes(minutes));

    void UpdateButtons()
    {
        EarnedTurnButton.GameObject.SetActive(!isTurning && HasEarnedTurn);
        EarnedTurnButton.Get<Text>()!.Value = Localize("btn_free") + (EarnedTurns > 1 ? $" x{EarnedTurns}" : "");
        TurnButton.GameObject.SetActive(!isTurning && !HasEarnedTurn);
        SkipButton.GameObject.SetActive(!isTurning);
        SubscribeButton.GameObject.SetActive(
            !isTurning && !IsSubscribed && HomeEntries.NextCampaignLevel >= PiggyBank.UnlockLevel
        );
        GiftBar.Show(BattleWheelKind.Result, isLimited: !IsSubscribed);
    }

    void ClickTurn()
    {
        SoundManager.PlayClick();
        FreeRewards.GrantIfEnabled(TakeTurnIfOpen(), FreeRewardPlace.SpinEndGame);
    }

    IEnumerator TakeTurnIfOpen()
    {
        if (this.Exists())
            TakeTurn();
        yield break;
    }

    void TakeTurn()
    {
        if (isTurning)
            return;
        UseUpTurn();
        int slotIndex = BattleWheel.Draw(wheelTable);
        RewardList rewards = BattleWheel.GrantPrizeAndCountTurn(wheelTable.Slots[slotIndex].Good);
        if (ProfileChangeLog.IsEnabled)
            ProfileChangeLog.Instance.LogResultWheelSpin(wheel: 0, slot: slotIndex + 1, rewards.BindingToken);
        ResultBonusPanel.StartCooldown();
        if (BonusPanel is { } panel)
        {
            panel.ShouldShowCrystalWheel = false;
            panel.ShouldShowWheel = false;
        }
        isTurning = true;
        UpdateButtons();
        Wheel.TurnTo(
            slotIndex,
            () =>
            {
                GameSession.IsResultWheelTurning = true;
                RewardPopup.Instance.Show(rewards);
            }
        );
    }

    /// <summary>Uses up the first spin or an earned one. Both count as a free reward for the quests.</summary>
    static void UseUpTurn()
    {
        if (HasEarnedTurn)
            FreeRewards.CountForQuests();
        if (HasTakenFirstTurn && EarnedTurns > 0)
            EarnedTurns--;
        SaveData.SetInt(FirstTurnTakenKey, 1);
    }

    /// <summary>Called when the prize has been claimed. Offers the next earned spin, or closes the wheel.</summary>
    public static void ContinueAfterPrize()
    {
        GameSession.IsResultWheelTurning = false;
        if (!HasInstance)
            return;
        Instance.isTurning = false;
        if (EarnedTurns > 0)
            Instance.OfferNextTurn();
        else
            Instance.Leave();
    }

    void OfferNextTurn()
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
        if (Odds.GameObject.IsActiveItself)
            Odds.Close();
        else if (!isTurning && IsShown)
            Skip();
    }
}
