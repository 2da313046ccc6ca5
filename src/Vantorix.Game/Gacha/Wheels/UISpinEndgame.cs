using System.Collections;

namespace Vantorix.Game;

/// <summary>A wheel beside a battle's result, for who presses it.</summary>
public sealed class UISpinEndgame : SingletonPopup<UISpinEndgame>
{
    const string SkippedKey = "TimeSkipSpin", SilentKey = "TimeShowAgainSpin";
    public const int FirstLevel = 7;
    const int MinutesSkipped = 5, MinutesSilent = 60;

    public WheelFace wheel = null!;
    public WheelOdds odds = null!;
    public Button btnSpin = null!, btnSpinFree = null!, btnSkip = null!, btnAbout = null!, btnSubBattle = null!;
    public Toggle silence = null!;
    public WheelBar bar = null!;

    WheelTable table = WheelTable.Lucky;
    Action? then;
    bool isTurning;

    static UIDoubleGold? Panel => UIGameplay.instance.IsAlive() ? UIGameplay.instance.uiDoubleGold : null;

    static bool IsSilenced => ItemManager.ReadTimestamp(SilentKey, TrustedTime.Instance.Now) > TrustedTime.Instance.Now;

    /// <summary>A turn after every battle, whatever else lies beside its result.</summary>
    public static bool IsSubscribed => ClientSubscriptionManager.IsActive(SubscriptionState.BattleSubscription);

    const string TurnedKey = "FirstShowSpinEndgame", WaitingKey = "SpinEndgameWaiting";

    static bool HasTurned => MGEncryptedData.GetInt(TurnedKey) != 0;

    /// <summary>Turns that were paid for. They wait until they are taken, also when the subscription has ended.</summary>
    internal static int Waiting
    {
        get => MGEncryptedData.GetInt(WaitingKey);
        private set => MGEncryptedData.SetInt(WaitingKey, value);
    }

    /// <summary>A battle has ended.</summary>
    public static void Earn()
    {
        if (IsSubscribed)
            Waiting++;
    }

    static bool IsFree => !HasTurned || Waiting > 0;

    /// <summary>The first turn is a present, and waits until it is taken.</summary>
    static bool IsFirst => GameManager.Instance is { isCampaign: true } && !HasTurned;

    /// <summary>After this battle there is a turn.</summary>
    public static bool IsDue => DecodeData.Get(GAMESTATE.LEVEL) >= FirstLevel && FreeGifts.AreOpen()
        && (IsFirst || Waiting > 0 && !IsSilenced || Panel is { isShowSpinEndgame: true });

    public static void Show(Action? callback)
    {
        UISpinEndgame popup = Instance;
        popup.then = callback;
        ItemManager.CountSpinEndgameShow();
        AnalyticsManager.Instance.VideoPopupShow(PlacementName.SpinEndGame);
        popup.Show(null, true, null);
    }

    protected override void Start()
    {
        Fill();
        btnSpin.OnClick.Set(Watch);
        btnSpinFree.OnClick.Set(Turn);
        btnSkip.OnClick.Set(Skip);
        btnAbout.OnClick.Set(() => odds.Show(table));
        btnSubBattle.OnClick.Set(() => UiSubscription.Show(SubscriptionState.BattleSubscription, () =>
        {
            if (this.IsAlive())
                SetInfo();
        }));
        silence.OnChanged.Set(static isOn =>
        {
            Wait(SilentKey, isOn ? MinutesSilent : 0);
            if (isOn)
                AnalyticsManager.Instance.ClickDontShowAgain();
        });
        SetInfo();
    }

    void Fill()
    {
        table = BattleWheel.Make(Panel is { isShowCrystal: true });
        wheel.Show(table, "wheel-battle");
    }

    static void Wait(string key, int minutes) => ItemManager.WriteTimestamp(key, TrustedTime.Instance.Now.AddMinutes(minutes));

    void SetInfo()
    {
        btnSpinFree.GameObject.SetActive(!isTurning && IsFree);
        btnSpinFree.Get<Text>()!.Value = Say("btn_free") + (Waiting > 1 ? $" x{Waiting}" : "");
        btnSpin.GameObject.SetActive(!isTurning && !IsFree);
        btnSkip.GameObject.SetActive(!isTurning);
        btnSubBattle.GameObject.SetActive(!isTurning && !IsSubscribed && HomeWays.Level >= PiggyBank.FirstLevel);
        bar.Show(GAMESTATE.SPIN_ENDGAME_SUCCESS, isLimited: !IsSubscribed);
    }

    void Watch()
    {
        SoundManager.instance.PlaySoundUI(GAMESTATE.SOUND_CLICK);
        FreeGifts.Give(TurnAfterVideo(), PlacementName.SpinEndGame);
    }

    IEnumerator TurnAfterVideo()
    {
        if (this.IsAlive())
            Turn();
        yield break;
    }

    void Turn()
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
        wheel.TurnTo(place, () =>
        {
            ItemManager.isSpinningEndgame = true;
            UIRewardAll.instance.Show(gift);
        });
    }

    /// <summary>The gift has been claimed.</summary>
    public static void GoOn()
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
        SoundManager.instance.PlaySoundUI(GAMESTATE.SOUND_CLICK);
        Wait(SkippedKey, MinutesSkipped);
        ItemManager.AddTurnDontWatchVideo(1);
        AnalyticsManager.Instance.ClickSkipSpin();
        Leave();
    }

    void Leave()
    {
        Action? go = then;
        then = null;
        Hide(go);
    }

    /// <summary>The back key skips, but not a wheel that turns.</summary>
    public override void Hide()
    {
        if (odds.GameObject.ActiveSelf)
            odds.Close();
        else if (!isTurning && IsShowed)
            Skip();
    }
}
