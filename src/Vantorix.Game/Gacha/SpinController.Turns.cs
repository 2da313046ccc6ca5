/*
 * Takes a turn of the lucky wheel from click to prize. The Click methods check their conditions,
 * take payment or mark a free turn as used, and lead to TakeTurn, which draws a slot, grants its
 * prize and starts RunWheel. IsTurning blocks further clicks until the wheel stops.
 * CheckShowButton derives the buttons from stored counters, so it has to run after a change to
 * them. CountDown must be called repeatedly to move the clock text and to reopen the free turns.
 */
using System.Collections;

namespace Vantorix.Game;

// The lucky wheel: how players get turns, and what they win. A prize is granted when the wheel starts and shown when it
// stops.
public sealed partial class SpinController
{
    /// <summary>
    /// The numbers are passed on to the profile log, so renumbering would change the meaning of its
    /// entries.
    /// </summary>
    enum SpinType
    {
        Free = 0,
        Gold = 1,
        Video = 2,
        Crystal = 3,
        Event = 4,
        Ticket = 5,
        Own = 6,
    }

    const float PairedButtonOffset = 156;
    const float ButtonHeight = 124;
    const int StrongFleetPower = 200_000;
    const int PriceOfTurn = 3000;
    const int StrongFleetPriceOfTurn = 6000;
    const int AdvancedLevel = 20;

    public WheelFace wheel = null!;
    public WheelOdds odds = null!;
    public Button btnOwn = null!;
    public Button btnFree = null!;
    public Button btnVideo = null!;
    public Button btnGold = null!;
    public Button btnAbout = null!;
    public Text txtOwn = null!;
    public Text txtGold = null!;
    public Text txtRemain = null!;
    public Text txtNext = null!;

    /// <summary>
    /// Strictly above: a power of exactly 200,000 still gets the normal wheel and prices.
    /// </summary>
    internal static bool HasStrongFleet => ItemManager.combatPower > StrongFleetPower;

    /// <summary>
    /// The wheel's colours. Players with a strong fleet have a wheel of their own, and the home screen shows its
    /// colours, too.
    /// </summary>
    public static string Palette => HasStrongFleet ? "wheel-vip" : "";

    static WheelTable Table => HasStrongFleet ? WheelTable.StrongFleet : WheelTable.Lucky;

    internal const string TurnsKey = "NumSpin";

    static int OwnTurns
    {
        get => MGEncryptedData.GetInt(TurnsKey);
        set => MGEncryptedData.SetInt(TurnsKey, value);
    }

    /// <summary>
    /// Dividing first loses nothing, as both base prices are multiples of 100: from VIP 5, 3000 /
    /// 100 * 80 = 2400, and 4800 for a strong fleet.
    /// </summary>
    static int GoldPrice =>
        (HasStrongFleet ? StrongFleetPriceOfTurn : PriceOfTurn) / 100 * (100 - DiscountOfVip(ItemManager.vip));

    /// <summary>Discount on turns for gold, in percent.</summary>
    public static int DiscountOfVip(int vip) => vip >= 5 ? 20 : 0;

    /// <summary>Seconds until the next free turn.</summary>
    public static int FreeTurnInterval(int vip) =>
        vip >= 2 ? ItemManager.time_offline_free_spin * 3 / 4 : ItemManager.time_offline_free_spin;

    void StartWheel()
    {
        ShowLuckyWheel();
        btnOwn.OnClick.Set(ClickOwn);
        btnFree.OnClick.Set(ClickFree);
        btnVideo.OnClick.Set(ClickVideo);
        btnGold.OnClick.Set(ClickGold);
        btnAbout.OnClick.Set(() => odds.Show(isEvent ? WheelTable.Event : Table));
        CheckShowButton();
    }

    void ShowLuckyWheel() => wheel.Show(Table, Palette);

    /// <summary>
    /// Offers the free turn first, then the video turn, then turns for gold, until the next free turn is due.
    /// </summary>
    void CheckShowButton()
    {
        // isVideo requires that isFree is false, and gold needs both to be false, so at most one
        // of these three buttons shows; btnOwn may stand beside it.
        bool isFree = ItemManager.GetSpinFree() == 0 && ItemManager.secFreeSpin <= 0;
        bool isVideo = !isFree && ItemManager.GetSpinVideo() == 0 && FreeGifts.AreOpen();
        bool canTurn = !IsTurning && !isEvent;
        btnFree.GameObject.SetActive(canTurn && isFree);
        btnVideo.GameObject.SetActive(canTurn && isVideo);
        btnGold.GameObject.SetActive(canTurn && !isFree && !isVideo);
        btnOwn.GameObject.SetActive(canTurn && OwnTurns > 0);
        foreach (Button button in new[] { btnFree, btnVideo, btnGold })
            button.GameObject.Get<UIRect>()!.AnchoredPosition = new Vector2(
                OwnTurns > 0 ? PairedButtonOffset : 0,
                ButtonHeight
            );
        txtOwn.Value = Localize("spin_own", OwnTurns);
        btnOwn.Dim(ItemManager.GetSpinRemainToday() < 1);
        PlainPrice.Show(txtGold, TypeRewardAll.GOLD, GoldPrice, isOpen: ItemManager.GetSpinRemainToday() > 0);
        txtRemain.Value = isEvent
            ? Localize("spin_event_left", EventTurns - eventTurnsTaken)
            : Localize("txt_remain_today", ItemManager.GetSpinRemainToday());
        txtNext.GameObject.SetActive(!isFree && !isEvent);
        if (btnVideo.GameObject.ActiveSelf)
            AnalyticsManager.Instance.VideoPopupShow(PlacementName.Spin);
    }

    void CountDown()
    {
        if (ItemManager.secFreeSpin > 0)
        {
            // Minutes and seconds with two digits: 754 shows as 12:34.
            txtNext.Value = Localize(
                "txt_get_next_spin",
                $"{ItemManager.secFreeSpin / 60:D2}:{ItemManager.secFreeSpin % 60:D2}"
            );
            return;
        }
        // Without the first check, the buttons would be refreshed on every call once the clock is
        // at zero. While the wheel turns, the reset waits for a later call.
        if (ItemManager.GetSpinFree() == 0 || IsTurning)
            return;
        // Both flags are cleared together, so the video turn comes back with each interval, too.
        ItemManager.SetSpinFree(0);
        ItemManager.SetSpinVideo(0);
        CheckShowButton();
    }

    /// <summary>
    /// Uses one of the ten turns a day for gold or from the player's stock. Returns false if none is left.
    /// </summary>
    static bool TryUseDailyTurn()
    {
        if (ItemManager.GetSpinRemainToday() < 1)
        {
            ToastManager.instance.Show(Localize("msg_out_of_turn"));
            return false;
        }
        ItemManager.UseSpinRemainToday();
        return true;
    }

    void ClickOwn()
    {
        // TryUseDailyTurn comes last because it uses up a turn of the day: a click during a spin
        // or with an empty stock must not cost one.
        if (IsTurning || OwnTurns < 1 || !TryUseDailyTurn())
            return;
        OwnTurns--;
        TakeTurn(SpinType.Own);
    }

    void ClickGold()
    {
        if (IsTurning)
            return;
        // Only looks at the count here. The turn is used after payment, so a player short of gold
        // keeps it.
        if (ItemManager.GetSpinRemainToday() < 1)
        {
            // Tells the player that no turn is left today.
            TryUseDailyTurn();
            return;
        }
        if (!Wallet.TryPay(GoldPrice, SpendGold.Spin))
        {
            UIDialogBuyItem.CallShowGoldEnough(GoldPrice);
            return;
        }
        TryUseDailyTurn();
        TakeTurn(SpinType.Gold);
    }

    void ClickFree()
    {
        if (IsTurning || ItemManager.secFreeSpin > 0 || ItemManager.GetSpinFree() != 0)
            return;
        // All of this precedes TakeTurn, because the refresh at the end of the spin would
        // otherwise offer the free turn again. The count of daily turns is not touched.
        ItemManager.secFreeSpin = FreeTurnInterval(ItemManager.vip);
        ItemManager.SaveFreeSpin();
        ItemManager.SetSpinFree(1);
        FreeGifts.CountFree();
        TakeTurn(SpinType.Free);
    }

    void ClickVideo()
    {
        if (IsTurning)
            return;
        ItemManager.CountClickVideoReward();
        FreeGifts.Give(TurnAfterVideo(), PlacementName.Spin);
    }

    /// <summary>If the player has closed the wheel meanwhile, the turn is added to the stock.</summary>
    IEnumerator TurnAfterVideo()
    {
        ItemManager.SetSpinVideo(1);
        ItemManager.AddDailyVideoWatched();
        // A turn put in the stock is later taken through ClickOwn and then uses up one of the
        // day's turns, which a turn taken here does not.
        if (this.IsAlive() && IsShowed)
            TakeTurn(SpinType.Video);
        else
            OwnTurns++;
        yield break;
    }

    /// <summary>
    /// Makes a player's first turns good ones: a stone for advanced players, otherwise a bomb for the free turn and
    /// energy for the video turn.
    /// </summary>
    static int FirstTurnSlot(SpinType type, int drawn)
    {
        // Level 20 is not yet advanced; from 21, the first arm applies to turns of any type. The
        // slots are positions in WheelTable.Lucky, so reordering that table changes these prizes.
        bool isAdvanced = DecodeData.Get(SaveKeys.LEVEL) > AdvancedLevel;
        (string? takenKey, int slot) = type switch
        {
            _ when isAdvanced => ("FisrtSpinHomeStone", 0),
            SpinType.Video => ("FisrtSpinHomeGold", 5),
            SpinType.Free => ("FisrtSpinHomeBomb", 1),
            _ => (null, drawn),
        };
        // With a strong fleet the method returns before the flag is written, so the good first
        // turn is not used up.
        if (HasStrongFleet || takenKey == null || MGEncryptedData.GetInt(takenKey) != 0)
            return drawn;
        MGEncryptedData.SetInt(takenKey, 1);
        return slot;
    }

    void TakeTurn(SpinType type)
    {
        SoundManager.PlayClick();
        int place = FirstTurnSlot(type, Table.Draw());
        WheelSlot slot = Table.Slots[place];
        RewardList gift = new();
        // Decided once, before the wheel moves. The callback relies on the same value, so a ship
        // slot either grants its prize or opens the event wheel, even if the event ends meanwhile.
        bool opensEvent = ItemManager.isSpinEvent && slot.IsShip;
        if (!opensEvent)
        {
            bool isDoubled = type == SpinType.Free && ItemManager.vip < 1 && Rng.Chance(ItemManager.rate_Spin_X2Reward);
            Give(slot.Good, gift, isDoubled);
        }
        if (UpdateProfileBehaviour.ENABLED)
            UpdateProfileBehaviour.instance.OnSpin((int)type, gift.BindingToken);
        CountTurn();
        AnalyticsManager.Instance.Spin(place + 1);
        RunWheel(
            place,
            () =>
            {
                if (opensEvent)
                    OpenEventWheel();
                else
                    UIRewardAll.instance.Show(gift);
            }
        );
    }

    static void Give(PackItem good, RewardList gift, bool isDoubled)
    {
        // Drawn once, so a doubled prize is twice the same stone; null lets the good grant itself.
        TypeRewardAll? stone = good.Name == "STONE" ? WheelTable.DrawStone(HasStrongFleet) : null;
        GrantOnce(HasStrongFleet ? TransactionSource.SpinVip : TransactionSource.Spin);
        if (isDoubled)
            GrantOnce(HasStrongFleet ? TransactionSource.SpinX2Vip : TransactionSource.SpinX2);

        void GrantOnce(TransactionSource source)
        {
            if (stone is { } kind)
                gift.Grant(kind, good.Amount, source);
            else
                good.Grant(gift, source);
        }
    }

    static void CountTurn()
    {
        AchievementManager.timesRollLuckySpin++;
        AchievementManager.UpdateData();
        NewbieEventManager.CompleteQuest(NewbieQuest.Spin, 1);
    }

    /// <summary>
    /// Shared by both wheels. IsTurning changes before each refresh because the buttons depend on
    /// it, and the last refresh follows onStopped because that callback may open or close the event
    /// wheel.
    /// </summary>
    void RunWheel(int slot, Action onStopped)
    {
        IsTurning = true;
        CheckShowButton();
        CheckEventButtons();
        wheel.TurnTo(
            slot,
            () =>
            {
                IsTurning = false;
                onStopped();
                CheckShowButton();
                CheckEventButtons();
            }
        );
    }
}
