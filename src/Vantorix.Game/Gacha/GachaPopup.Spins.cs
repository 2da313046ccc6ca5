namespace Vantorix.Game;

// The lucky wheel: how players get spins, and what they win. A prize is granted when the wheel starts and shown when it
// stops.
public sealed partial class GachaPopup
{
    /// <summary>How the player got a spin. The numbers are part of the profile log.</summary>
    enum SpinKind
    {
        Free = 0,
        Gold = 1,
        SecondFree = 2,
        Crystal = 3,
        Event = 4,
        Ticket = 5,
        Stock = 6,
    }

    const float PairedButtonOffset = 156;
    const float ButtonHeight = 124;
    const int StrongFleetPower = 200_000;
    const int SpinGoldPrice = 3000;
    const int StrongFleetSpinGoldPrice = 6000;
    const int AdvancedLevel = 20;

    /// <summary>Key of the number of spins in stock, which the player has won or got as a gift.</summary>
    internal const string SpinsInStockKey = "NumSpin";

    public WheelFace Wheel = null!;
    public WheelOddsView Odds = null!;
    public Button StockSpinButton = null!;
    public Button FreeSpinButton = null!;
    public Button SecondFreeSpinButton = null!;
    public Button GoldSpinButton = null!;
    public Button OddsButton = null!;
    public Text StockSpinCountText = null!;
    public Text GoldPriceText = null!;
    public Text SpinsLeftText = null!;
    public Text FreeSpinCountdownText = null!;

    internal static bool HasStrongFleet => PlayerSession.CombatPower > StrongFleetPower;

    /// <summary>
    /// The wheel's colours. Players with a strong fleet have a wheel of their own, and the home screen shows its
    /// colours, too.
    /// </summary>
    public static string Palette => HasStrongFleet ? "wheel-vip" : "";

    static WheelTable LuckyWheelTable => HasStrongFleet ? WheelTable.StrongFleet : WheelTable.Lucky;

    static int SpinsInStock
    {
        get => SaveData.GetInt(SpinsInStockKey);
        set => SaveData.SetInt(SpinsInStockKey, value);
    }

    static int DiscountedSpinGoldPrice
    {
        get
        {
            int fullPrice = HasStrongFleet ? StrongFleetSpinGoldPrice : SpinGoldPrice;
            return fullPrice / 100 * (100 - GetVipDiscountPercent(VipStatus.Level));
        }
    }

    /// <summary>Discount on spins for gold, in percent.</summary>
    public static int GetVipDiscountPercent(int vip) => vip >= 5 ? 20 : 0;

    /// <summary>Seconds until the next free spin.</summary>
    public static int GetSecondsBetweenFreeSpins(int vip) =>
        vip >= 2 ? OperatorSettings.SecondsBetweenFreeSpins * 3 / 4 : OperatorSettings.SecondsBetweenFreeSpins;

    void InitializeLuckyWheel()
    {
        ShowLuckyWheel();
        StockSpinButton.Clicked.SetOnlyListener(ClickStockSpin);
        FreeSpinButton.Clicked.SetOnlyListener(ClickFreeSpin);
        SecondFreeSpinButton.Clicked.SetOnlyListener(ClickSecondFreeSpin);
        GoldSpinButton.Clicked.SetOnlyListener(ClickGoldSpin);
        OddsButton.Clicked.SetOnlyListener(() => Odds.Show(isEventWheelOpen ? WheelTable.Event : LuckyWheelTable));
        UpdateSpinButtons();
    }

    void ShowLuckyWheel() => Wheel.Show(LuckyWheelTable, Palette);

    /// <summary>
    /// Offers the free spin first, then the second free spin, then spins for gold, until the next free spin is due.
    /// </summary>
    void UpdateSpinButtons()
    {
        bool isFree = !LuckyWheelSpins.IsFreeSpinUsed && LuckyWheelSpins.SecondsUntilFreeSpin <= 0;
        bool isSecondFree = !isFree && !LuckyWheelSpins.IsSecondFreeSpinUsed && FreeRewards.AreEnabled();
        bool canSpin = !IsMoving && !isEventWheelOpen;
        FreeSpinButton.GameObject.SetActive(canSpin && isFree);
        SecondFreeSpinButton.GameObject.SetActive(canSpin && isSecondFree);
        GoldSpinButton.GameObject.SetActive(canSpin && !isFree && !isSecondFree);
        PlainPrice.Show(GoldPriceText, RewardType.Gold, DiscountedSpinGoldPrice, isOpen: LuckyWheelSpins.LeftToday > 0);
        UpdateStockSpinButton(canSpin);
        FreeSpinCountdownText.GameObject.SetActive(!isFree && !isEventWheelOpen);
        SpinsLeftText.Value = isEventWheelOpen
            ? Localize("spin_event_left", EventSpinCount - eventSpinsTaken)
            : Localize("time_left_today", LuckyWheelSpins.LeftToday);
        if (SecondFreeSpinButton.GameObject.IsActiveSelf)
            AnalyticsManager.Instance.FreeRewards.ReportOffer(FreeRewardPlace.Spin);
    }

    /// <summary>The button for spins in stock appears beside the others, which make room for it.</summary>
    void UpdateStockSpinButton(bool canSpin)
    {
        bool hasSpins = SpinsInStock > 0;
        StockSpinButton.GameObject.SetActive(canSpin && hasSpins);
        StockSpinButton.Dim(LuckyWheelSpins.LeftToday < 1);
        StockSpinCountText.Value = Localize("spin_own", SpinsInStock);
        Vector2 otherButtonPosition = new(hasSpins ? PairedButtonOffset : 0, ButtonHeight);
        foreach (Button button in new[] { FreeSpinButton, SecondFreeSpinButton, GoldSpinButton })
            button.GameObject.Get<UIRect>()!.AnchoredPosition = otherButtonPosition;
    }

    void UpdateFreeSpinCountdown()
    {
        if (LuckyWheelSpins.SecondsUntilFreeSpin > 0)
        {
            FreeSpinCountdownText.Value = Localize(
                "spin_next_free",
                $"{LuckyWheelSpins.SecondsUntilFreeSpin / 60:D2}:{LuckyWheelSpins.SecondsUntilFreeSpin % 60:D2}"
            );
            return;
        }
        if (!LuckyWheelSpins.IsFreeSpinUsed || IsMoving)
            return;
        LuckyWheelSpins.IsFreeSpinUsed = false;
        LuckyWheelSpins.IsSecondFreeSpinUsed = false;
        UpdateSpinButtons();
    }

    /// <summary>
    /// Returns whether the player may spin again today, for gold or from the stock. If the day's ten spins are used up,
    /// tells the player.
    /// </summary>
    static bool CheckDailySpins()
    {
        if (LuckyWheelSpins.LeftToday > 0)
            return true;
        ToastManager.Instance.Show(Localize("msg_out_of_turn"));
        return false;
    }

    void ClickStockSpin()
    {
        if (IsMoving || SpinsInStock < 1 || !CheckDailySpins())
            return;
        LuckyWheelSpins.Use();
        SpinsInStock--;
        SpinLuckyWheel(SpinKind.Stock);
    }

    void ClickGoldSpin()
    {
        if (IsMoving || !CheckDailySpins())
            return;
        if (!Wallet.TryPay(DiscountedSpinGoldPrice, GoldUse.Spin))
        {
            PurchasePopup.OfferMissingGold(DiscountedSpinGoldPrice);
            return;
        }
        LuckyWheelSpins.Use();
        SpinLuckyWheel(SpinKind.Gold);
    }

    void ClickFreeSpin()
    {
        if (IsMoving || LuckyWheelSpins.SecondsUntilFreeSpin > 0 || LuckyWheelSpins.IsFreeSpinUsed)
            return;
        LuckyWheelSpins.SecondsUntilFreeSpin = GetSecondsBetweenFreeSpins(VipStatus.Level);
        LuckyWheelSpins.SaveCountdown();
        LuckyWheelSpins.IsFreeSpinUsed = true;
        FreeRewards.CountForQuests();
        SpinLuckyWheel(SpinKind.Free);
    }

    void ClickSecondFreeSpin()
    {
        if (IsMoving)
            return;
        FreeRewardCounters.CountClick();
        FreeRewards.GrantIfEnabled(TakeSecondFreeSpin, FreeRewardPlace.Spin);
    }

    /// <summary>If the popup is already closing, the spin is added to the stock.</summary>
    void TakeSecondFreeSpin()
    {
        LuckyWheelSpins.IsSecondFreeSpinUsed = true;
        FreeRewardCounters.CountTakenToday();
        if (IsShown)
            SpinLuckyWheel(SpinKind.SecondFree);
        else
            SpinsInStock++;
    }

    /// <summary>
    /// Returns the drawn slot or, on a player's first spins, a good one: a stone for advanced players, otherwise a bomb
    /// for the free spin and energy for the second free spin.
    /// </summary>
    static int ApplyBeginnersLuck(SpinKind kind, int pickedSlot)
    {
        const int StoneSlot = 0;
        const int BombSlot = 1;
        const int EnergySlot = 5;
        if (HasStrongFleet)
            return pickedSlot;
        bool isAdvanced = ProtectedData.Get(SaveKeys.CampaignLevel) > AdvancedLevel;
        if (isAdvanced)
            return ReplaceOnce("FisrtSpinHomeStone", StoneSlot);
        return kind switch
        {
            SpinKind.SecondFree => ReplaceOnce("FisrtSpinHomeGold", EnergySlot),
            SpinKind.Free => ReplaceOnce("FisrtSpinHomeBomb", BombSlot),
            _ => pickedSlot,
        };

        int ReplaceOnce(string takenKey, int slot)
        {
            if (SaveData.GetInt(takenKey) != 0)
                return pickedSlot;
            SaveData.SetInt(takenKey, 1);
            return slot;
        }
    }

    /// <summary>
    /// Draws and grants a prize, and spins the wheel to it. While the event is running, a ship opens the event's wheel
    /// instead.
    /// </summary>
    void SpinLuckyWheel(SpinKind kind)
    {
        SoundManager.PlayClick();
        int slotIndex = ApplyBeginnersLuck(kind, LuckyWheelTable.PickSlot());
        WheelSlot slot = LuckyWheelTable.Slots[slotIndex];
        RewardList rewards = new();
        bool opensEvent = WheelEvent.IsRunning && slot.IsShip;
        if (!opensEvent)
        {
            bool isDoubled =
                kind == SpinKind.Free
                && VipStatus.Level < 1
                && GameRandom.RollChance(OperatorSettings.DoubledSpinPercent);
            GrantPrize(slot.Item, rewards, isDoubled);
        }
        if (ProfileChangeLog.IsEnabled)
            ProfileChangeLog.Instance.LogWheelSpin((int)kind, rewards.BindingToken);
        CountSpin();
        AnalyticsManager.Instance.ReportWheelSpin(slotIndex + 1);
        SpinWheelTo(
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
        RewardType? stone = item.Name == "STONE" ? WheelTable.PickStone(HasStrongFleet) : null;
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

    static void CountSpin()
    {
        AchievementManager.WheelSpins++;
        AchievementManager.Save();
        MilestoneRewards.AddQuestProgress(SevenDaysQuestKind.SpinWheel, 1);
    }

    void SpinWheelTo(int slot, Action onStopped)
    {
        IsMoving = true;
        UpdateSpinButtons();
        UpdateEventButtons();
        Wheel.SpinTo(
            slot,
            () =>
            {
                IsMoving = false;
                onStopped();
                UpdateSpinButtons();
                UpdateEventButtons();
            }
        );
    }
}
