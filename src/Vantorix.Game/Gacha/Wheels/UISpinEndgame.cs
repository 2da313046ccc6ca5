using System.Collections;

namespace Vantorix.Game;

/// <summary>A wheel that the player can open from the result of a battle.</summary>
public sealed class UISpinEndgame : SingletonPopup<UISpinEndgame>
{
    const string SkippedKey = "TimeSkipSpin";
    const string SilentKey = "TimeShowAgainSpin";
    public const int FirstLevel = 7;
    const int SkipMinutes = 5;
    const int SilenceMinutes = 60;

    public WheelFace wheel = null!;
    public WheelOdds odds = null!;
    public Button btnSpin = null!;
    public Button btnSpinFree = null!;
    public Button btnSkip = null!;
    public Button btnAbout = null!;
    public Button btnSubBattle = null!;
    public Toggle silence = null!;
    public WheelBar bar = null!;

    WheelTable table = WheelTable.Lucky;
    Action? onClosed;
    bool isTurning;

    static UIDoubleGold? Panel => UIGameplay.instance.IsAlive() ? UIGameplay.instance.uiDoubleGold : null;

    static bool IsSilenced => ItemManager.ReadTimestamp(SilentKey, TrustedTime.Instance.Now) > TrustedTime.Instance.Now;

    /// <summary>Whether the wheel must not be offered yet, because the player has recently skipped or silenced it.</summary>
    public static bool IsOnCooldown =>
        IsSilenced || ItemManager.ReadTimestamp(SkippedKey, TrustedTime.Instance.Now) > TrustedTime.Instance.Now;

    /// <summary>
    /// Whether the player has the subscription that gives a turn after every battle, whatever else the result offers.
    /// </summary>
    public static bool IsSubscribed => ClientSubscriptionManager.IsActive(SubscriptionState.BattleSubscription);

    const string TurnedKey = "FirstShowSpinEndgame";
    const string WaitingKey = "SpinEndgameWaiting";

    static bool HasTurned => MGEncryptedData.GetInt(TurnedKey) != 0;

    /// <summary>Turns from the subscription that have not been taken. They remain after it has ended.</summary>
    internal static int Waiting
    {
        get => MGEncryptedData.GetInt(WaitingKey);
        private set => MGEncryptedData.SetInt(WaitingKey, value);
    }

    /// <summary>Called after each battle. Subscribers earn a turn.</summary>
    public static void AddEarnedTurn()
    {
        if (IsSubscribed)
            Waiting++;
    }

    static bool IsFree => !HasTurned || Waiting > 0;

    /// <summary>Whether the free first turn has not been taken yet. Only the campaign offers it.</summary>
    static bool IsFirst => GameManager.Instance is { isCampaign: true } && !HasTurned;

    /// <summary>Whether the result of this battle offers a turn.</summary>
    public static bool IsDue =>
        DecodeData.Get(SaveKeys.LEVEL) >= FirstLevel
        && FreeGifts.AreOpen()
        && (IsFirst || (Waiting > 0 && !IsSilenced) || Panel is { isShowSpinEndgame: true });

    public static void Show(Action? callback)
    {
        UISpinEndgame popup = Instance;
        popup.onClosed = callback;
        ItemManager.CountSpinEndgameShow();
        AnalyticsManager.Instance.VideoPopupShow(PlacementName.SpinEndGame);
        popup.ShowOnTop();
    }

    protected override void Start()
    {
        Fill();
        btnSpin.OnClick.Set(Watch);
        btnSpinFree.OnClick.Set(TakeTurn);
        btnSkip.OnClick.Set(Skip);
        btnAbout.OnClick.Set(() => odds.Show(table));
        btnSubBattle.OnClick.Set(() =>
            UiSubscription.Show(
                SubscriptionState.BattleSubscription,
                () =>
                {
                    if (this.IsAlive())
                        SetInfo();
                }
            )
        );
        silence.OnChanged.Set(static isOn =>
        {
            StartCooldown(SilentKey, isOn ? SilenceMinutes : 0);
            if (isOn)
                AnalyticsManager.Instance.ClickDontShowAgain();
        });
        SetInfo();
    }

    void Fill()
    {
        table = BattleWheel.CreateTable(Panel is { isShowCrystal: true });
        wheel.Show(table, "wheel-battle");
    }

    static void StartCooldown(string key, int minutes) =>
        ItemManager.WriteTimestamp(key, TrustedTime.Instance.Now.AddMinutes(minutes));

    void SetInfo()
    {
        btnSpinFree.GameObject.SetActive(!isTurning && IsFree);
        btnSpinFree.Get<Text>()!.Value = Localize("btn_free") + (Waiting > 1 ? $" x{Waiting}" : "");
        btnSpin.GameObject.SetActive(!isTurning && !IsFree);
        btnSkip.GameObject.SetActive(!isTurning);
        btnSubBattle.GameObject.SetActive(!isTurning && !IsSubscribed && HomeEntries.Level >= PiggyBank.FirstLevel);
        bar.Show(SaveKeys.SPIN_ENDGAME_SUCCESS, isLimited: !IsSubscribed);
    }

    void Watch()
    {
        SoundManager.PlayClick();
        FreeGifts.Give(TurnAfterVideo(), PlacementName.SpinEndGame);
    }

    IEnumerator TurnAfterVideo()
    {
        if (this.IsAlive())
            TakeTurn();
        yield break;
    }

    void TakeTurn()
    {
        if (isTurning)
            return;
        if (IsFree)
            FreeGifts.CountFree();
        if (HasTurned && Waiting > 0)
            Waiting--;
        MGEncryptedData.SetInt(TurnedKey, 1);
        int place = BattleWheel.Draw(table);
        RewardList gift = BattleWheel.Give(table.Slots[place].Good);
        if (UpdateProfileBehaviour.ENABLED)
            UpdateProfileBehaviour.instance.OnSpinEndGame(0, place + 1, gift.BindingToken);
        UIDoubleGold.SetTime();
        if (Panel is { } panel)
            panel.isShowSpinEndgame = panel.isShowCrystal = false;
        isTurning = true;
        SetInfo();
        wheel.TurnTo(
            place,
            () =>
            {
                ItemManager.isSpinningEndgame = true;
                UIRewardAll.instance.Show(gift);
            }
        );
    }

    /// <summary>Called when the prize has been claimed. Offers the next waiting turn, or closes the wheel.</summary>
    public static void ContinueAfterPrize()
    {
        ItemManager.isSpinningEndgame = false;
        if (!hasInstance)
            return;
        Instance.isTurning = false;
        if (Waiting > 0)
            Instance.TurnAgain();
        else
            Instance.Leave();
    }

    void TurnAgain()
    {
        Fill();
        SetInfo();
    }

    void Skip()
    {
        SoundManager.PlayClick();
        StartCooldown(SkippedKey, SkipMinutes);
        ItemManager.AddTurnDontWatchVideo(1);
        AnalyticsManager.Instance.ClickSkipSpin();
        Leave();
    }

    void Leave()
    {
        Action? callback = onClosed;
        onClosed = null;
        Hide(callback);
    }

    /// <summary>Closes the odds first, then skips the turn. Does nothing while the wheel turns.</summary>
    public override void Hide()
    {
        if (odds.GameObject.ActiveSelf)
            odds.Close();
        else if (!isTurning && IsShowed)
            Skip();
    }
}
