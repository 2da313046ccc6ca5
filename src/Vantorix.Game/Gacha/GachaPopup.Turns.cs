using System.Collections;

namespace Vantorix.Game;

// The lucky wheel: how players get spins, and what they win. A prize is granted when the wheel starts and shown when it
// stops.
public sealed partial class GachaPopup
{
    /// <summary>How the player got a spin. The numbers are part of the profile log.</summary>
    enum TurnKind
    {
        Free = 0,
        Gold = 1,
        SecondFree = 2,
        Crystal = 3,
        Event = 4,
        Ticket = 5,
        Own = 6,
    }

    const float PairedButtonOffset = 156;
    const float ButtonHeight = 124;
    const int StrongFleetPower = 200_000;
    const int TurnGoldPrice = 3000;
    const int StrongFleetTurnGoldPrice = 6000;
    const int AdvancedLevel = 20;

    /// <summary>Key of the number of spins in the player's stock.</summary>
    internal const string OwnTurnsKey = "NumSpin";

    public WheelFace Wheel = null!;
    public WheelOddsView Odds = null!;
    public Button OwnTurnButton = null!;
    public Button FreeTurnButton = null!;
    public Button SecondFreeTurnButton = null!;
    public Button GoldTurnButton = null!;
    public Button OddsButton = null!;
    public Text OwnTurnCountText = null!;
    public Text GoldPriceText = null!;
    public Text TurnsLeftText = null!;
    public Text FreeTurnCountdownText = null!;

    internal static bool HasStrongFleet => GameSession.CombatPower > StrongFleetPower;

    /// <summary>
    /// The wheel's colours. Players with a strong fleet have a wheel of their own, and the home screen shows its
    /// colours, too.
    /// </summary>
    public static string Palette => HasStrongFleet ? "wheel-vip" : "";

    static WheelTable LuckyWheelTable => HasStrongFleet ? WheelTable.StrongFleet : WheelTable.Lucky;

    static int TurnsInStock
    {
        get => SaveData.GetInt(OwnTurnsKey);
        set => SaveData.SetInt(OwnTurnsKey, value);
    }

    static int DiscountedTurnGoldPrice
    {
        get
        {
            int fullPrice = HasStrongFleet ? StrongFleetTurnGoldPrice : TurnGoldPrice;
            return fullPrice / 100 * (100 - DiscountPercentOfVip(VipStatus.Level));
        }
    }

    /// <summary>Discount on spins for gold, in percent.</summary>
    public static int DiscountPercentOfVip(int vip) => vip >= 5 ? 20 : 0;

    /// <summary>Seconds until the next free spin.</summary>
    public static int SecondsBetweenFreeTurns(int vip) =>
        vip >= 2 ? OperatorSettings.SecondsBetweenFreeSpins * 3 / 4 : OperatorSettings.SecondsBetweenFreeSpins;

    void InitialiseLuckyWheel()
    {
        ShowLuckyWheel();
        OwnTurnButton.OnClick.SetOnlyListener(ClickOwnTurn);
        FreeTurnButton.OnClick.SetOnlyListener(ClickFree);
        SecondFreeTurnButton.OnClick.SetOnlyListener(ClickSecondFree);
        GoldTurnButton.OnClick.SetOnlyListener(ClickGoldTurn);
        OddsButton.OnClick.SetOnlyListener(() => Odds.Show(isEventWheelOpen ? WheelTable.Event : LuckyWheelTable));
        UpdateTurnButtons();
    }

    void ShowLuckyWheel() => Wheel.Show(LuckyWheelTable, Palette);

    /// <summary>
    /// Offers the free spin first, then the second free spin, then spins for gold, until the next free spin is due.
    /// </summary>
    void UpdateTurnButtons()
    {
        bool isFree = SpinCounters.GetFreeTurnUsed() == 0 && GameSession.SecondsUntilFreeSpin <= 0;
        bool isSecondFree = !isFree && SpinCounters.GetSecondFreeTurnUsed() == 0 && FreeRewards.AreEnabled();
        bool canSpin = !IsTurning && !isEventWheelOpen;
        FreeTurnButton.GameObject.SetActive(canSpin && isFree);
        SecondFreeTurnButton.GameObject.SetActive(canSpin && isSecondFree);
        GoldTurnButton.GameObject.SetActive(canSpin && !isFree && !isSecondFree);
        OwnTurnButton.GameObject.SetActive(canSpin && TurnsInStock > 0);
        foreach (Button button in new[] { FreeTurnButton, SecondFreeTurnButton, GoldTurnButton })
            button.GameObject.Get<UIRect>()!.AnchoredPosition = new Vector2(
                TurnsInStock > 0 ? PairedButtonOffset : 0,
                ButtonHeight
            );
        OwnTurnCountText.Value = Localize("spin_own", TurnsInStock);
        OwnTurnButton.Dim(SpinCounters.GetTurnsLeftToday() < 1);
        PlainPrice.Show(
            GoldPriceText,
            RewardType.GOLD,
            DiscountedTurnGoldPrice,
            isOpen: SpinCounters.GetTurnsLeftToday() > 0
        );
        TurnsLeftText.Value = isEventWheelOpen
            ? Localize("spin_event_left", EventTurnCount - eventTurnsTaken)
            : Localize("txt_remain_today", SpinCounters.GetTurnsLeftToday());
        FreeTurnCountdownText.GameObject.SetActive(!isFree && !isEventWheelOpen);
        if (SecondFreeTurnButton.GameObject.IsActiveItself)
            AnalyticsManager.Instance.ReportFreeRewardOffer(FreeRewardPlace.Spin);
    }

    void UpdateFreeTurnCountdown()
    {
        if (GameSession.SecondsUntilFreeSpin > 0)
        {
            FreeTurnCountdownText.Value = Localize(
                "txt_get_next_spin",
                $"{GameSession.SecondsUntilFreeSpin / 60:D2}:{GameSession.SecondsUntilFreeSpin % 60:D2}"
            );
            return;
        }
        if (SpinCounters.GetFreeTurnUsed() == 0 || IsTurning)
            return;
        SpinCounters.SetFreeTurnUsed(0);
        SpinCounters.SetSecondFreeTurnUsed(0);
        UpdateTurnButtons();
    }

    /// <summary>
    /// Returns whether one of the day's ten spins is left, for gold or from the player's stock. If not, says so.
    /// </summary>
    static bool CheckDailyTurns()
    {
        if (SpinCounters.GetTurnsLeftToday() > 0)
            return true;
        ToastManager.Instance.Show(Localize("msg_out_of_turn"));
        return false;
    }

    void ClickOwnTurn()
    {
        if (IsTurning || TurnsInStock < 1 || !CheckDailyTurns())
            return;
        SpinCounters.UseTurnOfToday();
        TurnsInStock--;
        TakeTurn(TurnKind.Own);
    }

    void ClickGoldTurn()
    {
        if (IsTurning || !CheckDailyTurns())
            return;
        if (!Wallet.TryPay(DiscountedTurnGoldPrice, GoldUse.Spin))
        {
            PurchasePopup.OfferMissingGold(DiscountedTurnGoldPrice);
            return;
        }
        SpinCounters.UseTurnOfToday();
        TakeTurn(TurnKind.Gold);
    }

    void ClickFree()
    {
        if (IsTurning || GameSession.SecondsUntilFreeSpin > 0 || SpinCounters.GetFreeTurnUsed() != 0)
            return;
        GameSession.SecondsUntilFreeSpin = SecondsBetweenFreeTurns(VipStatus.Level);
        SessionRunner.SaveFreeSpinCountdown();
        SpinCounters.SetFreeTurnUsed(1);
        FreeRewards.CountForQuests();
        TakeTurn(TurnKind.Free);
    }

    void ClickSecondFree()
    {
        if (IsTurning)
            return;
        FreeRewardCounters.CountClick();
        FreeRewards.GrantIfEnabled(TakeSecondFreeTurn(), FreeRewardPlace.Spin);
    }

    /// <summary>If the player has closed the wheel meanwhile, the spin is added to the stock.</summary>
    IEnumerator TakeSecondFreeTurn()
    {
        SpinCounters.SetSecondFreeTurnUsed(1);
        FreeRewardCounters.CountTakenToday();
        if (this.Exists() && IsShown)
            TakeTurn(TurnKind.SecondFree);
        else
            TurnsInStock++;
        yield break;
    }

    /// <summary>
    /// Returns the drawn slot or, on a player's first spins, a good one: a stone for advanced players, otherwise a bomb
    /// for the free spin and energy for the second free spin.
    /// </summary>
    static int SlotWithBeginnersLuck(TurnKind kind, int drawnSlot)
    {
        const int StoneSlot = 0;
        const int BombSlot = 1;
        const int EnergySlot = 5;
        if (HasStrongFleet)
            return drawnSlot;
        bool isAdvanced = ProtectedData.Get(SaveKeys.CampaignLevel) > AdvancedLevel;
        if (isAdvanced)
            return OnFirstTime("FisrtSpinHomeStone", StoneSlot);
        return kind switch
        {
            TurnKind.SecondFree => OnFirstTime("FisrtSpinHomeGold", EnergySlot),
            TurnKind.Free => OnFirstTime("FisrtSpinHomeBomb", BombSlot),
            _ => drawnSlot,
        };

        int OnFirstTime(string takenKey, int slot)
        {
            if (SaveData.GetInt(takenKey) != 0)
                return drawnSlot;
            SaveData.SetInt(takenKey, 1);
            return slot;
        }
    }

    /// <summary>
    /// Draws and grants a prize, and spins the wheel to it. While the event is running, a ship opens the event's wheel
    /// instead.
    /// </summary>
    void TakeTurn(TurnKind kind)
    {
        SoundManager.PlayClick();
        int slotIndex = SlotWithBeginnersLuck(kind, LuckyWheelTable.Draw());
        WheelSlot slot = LuckyWheelTable.Slots[slotIndex];
        RewardList rewards = new();
        bool opensEvent = GameSession.IsSpinEventRunning && slot.IsShip;
        if (!opensEvent)
        {
            bool isDoubled =
                kind == TurnKind.Free && VipStatus.Level < 1 && GameRandom.Chance(OperatorSettings.DoubledSpinPercent);
            GrantPrize(slot.Good, rewards, isDoubled);
        }
        if (ProfileChangeLog.IsEnabled)
            ProfileChangeLog.Instance.LogWheelSpin((int)kind, rewards.BindingToken);
        CountTurn();
        AnalyticsManager.Instance.ReportWheelSpin(slotIndex + 1);
        TurnWheelTo(
            slotIndex,
            () =>
            {
                if (opensEvent)
                    OpenEventWheel();
                else
                    RewardPopup.Instance.Show(rewards);
            }
        );
    }

    static void GrantPrize(PackItem item, RewardList rewards, bool isDoubled)
    {
        RewardType? stone = item.Name == "STONE" ? WheelTable.DrawStone(HasStrongFleet) : null;
        GrantOnce(HasStrongFleet ? TransactionSource.SpinVip : TransactionSource.Spin);
        if (isDoubled)
            GrantOnce(HasStrongFleet ? TransactionSource.SpinX2Vip : TransactionSource.SpinX2);

        void GrantOnce(TransactionSource source)
        {
            if (stone is { } kind)
                rewards.Grant(kind, item.Amount, source);
            else
                item.Grant(rewards, source);
        }
    }

    static void CountTurn()
    {
        AchievementManager.WheelTurns++;
        AchievementManager.Save();
        NewbieEvents.AddQuestProgress(NewbieQuest.Spin, 1);
    }

    void TurnWheelTo(int slot, Action onStopped)
    {
        IsTurning = true;
        UpdateTurnButtons();
        UpdateEventButtons();
        Wheel.TurnTo(
            slot,
            () =>
            {
                IsTurning = false;
                onStopped();
                UpdateTurnButtons();
                UpdateEventButtons();
            }
        );
    }
}
