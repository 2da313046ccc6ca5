/*
 * Lays out a grid of labelled buttons from one static table that pairs each label with an action.
 * Start prepares the player first, by raising the campaign level, reading the remote settings and
 * granting a stock of rewards, and then adds one button for each entry. Many entries open a popup
 * directly, while others go through a helper that first puts the player or the sale into the state
 * to be shown. Those helpers write to the same progress that the popups use, so what one button
 * changes is still there when the next is clicked.
 */
using System.Globalization;

namespace Vantorix.Game;

/// <summary>
/// Has a button for every shop, offer and wheel, for a player who has unlocked them all: --scene ShopRoom.
/// </summary>
public sealed class ShopRoom : Component
{
    const int Level = 60;
    const int Columns = 3;

    /// <summary>
    /// The order here is the order in the grid, so inserting an entry moves all later buttons by
    /// one place. "Missing gold" passes 5000 more than the current balance, for example 55000 to a
    /// player with 50000, whereas "Missing crystals" passes a plain 5000.
    /// </summary>
    static readonly (string Text, Action OnClick)[] Entries =
    [
        ("Wheel", GachaPopup.Show),
        ("Chests", static () => GachaPopup.Show(GachaPopup.Page.Chest)),
        ("Play energy", EnergyOfferPopup.Show),
        ("Missing gold", static () => PurchasePopup.OfferMissingGold(ProtectedData.Get(SaveKeys.Gold) + 5000)),
        ("Missing crystals", static () => PurchasePopup.OfferMissingCrystals(5000)),
        ("Shop", static () => ShopPopup.Show(ShopContents.Tab.Packs)),
        ("Add money", static () => ProtectedData.Set(PlayMoney.BalanceKey, PlayMoney.Balance + 50000)),
        ("VIP levels", static () => LoadingOverlay.LoadScene("Vip")),
        ("Starter pack", static () => StarterPackPopup.Show()),
        ("Flash sale: gold", ShowGoldFlashSale),
        ("Flash sale: stones", ShowStoneFlashSale),
        ("Sale of the day", ShowSaleOfTheDay),
        ("List of offers", OfferListPopup.Show),
        ("Piggy bank", ShowFilledPiggyBank),
        ("Fill piggy bank", static () => EventCounters.AddWaitingPiggyBankExperience(400)),
        ("Monthly sale", MonthlySalePopup.Show),
        ("Zorvane shop", ZorvaneShopPopup.Show),
        ("Subscription", static () => SubscriptionPopup.Show(SubscriptionKind.GoldenSubscription)),
        ("Battle wheel", static () => ResultWheelPopup.Show(null)),
        ("Endless wheel", static () => EndlessWheelPopup.Show(null)),
        ("Best sale", ShowBestSale),
        ("Talent cards", TalentCardsPopup.Show),
        ("Free today", DailyFreeRewardsPopup.Show),
        ("Thank-you gifts", ShowThankYouGifts),
        ("Rent a ship", RentShipPopup.Show),
        ("Weekly skin", ShowWeeklySkin),
        ("Choose an item", static () => ChooseMatrixItemPopup.OfferChoice(MatrixRank.A, 10, "room")),
        ("Matrix piece", static () => MatrixOfferPopup.Instance.ShowOffer(MatrixPack.RandomItemS)),
        ("Matrix item", static () => MatrixOfferPopup.Instance.ShowOffer(MatrixPack.FixedExpert)),
        ("Ship wheel", ShipWheelPopup.Show),
        ("First purchase", FirstPurchasePopup.Show),
        ("VIP welcome", ShowVipWelcome),
        ("Strong fleet", static () => PlayerSession.CombatPower = 300_000),
        ("Wheel event", StartWheelEvent),
    ];

    public static int EntryCount => Entries.Length;

    protected override void Start()
    {
        // Math.Max keeps the progress of a player who is already further: level 20 becomes 60, but
        // 75 stays 75.
        ProtectedData.Set(SaveKeys.CampaignLevel, Math.Max(Level, ProtectedData.Get(SaveKeys.CampaignLevel)));
        OperatorSettings.ReadRemoteSettings();
        (RewardType Id, int Amount)[] gifts =
        [
            (RewardType.Gold, 50000),
            (RewardType.Crystal, 200),
            (RewardType.NormalChest, 5),
            (RewardType.EpicChest, 5),
            (RewardType.MythicalChest, 5),
            (RewardType.FreeSpin, 3),
        ];
        // The gifts are granted each time the room starts, without a check for earlier ones.
        foreach ((RewardType id, int amount) in gifts)
            Rewards.Grant(id, amount, TransactionSource.Cheat, null);
        for (int i = 0; i < Entries.Length; i++)
        {
            // Entries fill the rows from left to right. Column 1 is the centre, so x is -230, 0 or
            // 230, and each row is 86 lower. Entry 4, for example, is in column 1 of row 1, at (0,
            // 354).
            int column = i % Columns;
            int row = i / Columns;
            AddButton(Entries[i].Text, Entries[i].OnClick, new Vector2((column - 1) * 230, 440 - row * 86));
        }
    }

    void AddButton(string text, Action onClick, Vector2 position)
    {
        GameObject button = Templates.Create("UI/PopupButton", parent: Transform);
        button.Name = text;
        UIRect rect = button.Get<UIRect>()!;
        // Slightly smaller than the grid's step of 230 by 86, which leaves gaps of 10 and 8
        // between buttons.
        rect.SizeDelta = new Vector2(220, 78);
        rect.AnchoredPosition = position;
        button.Get<Text>()!.Value = text;
        button.Get<Button>()!.Clicked.SetOnlyListener(onClick);
    }

    /// <summary>The first call only adds the sale to the list of offers. The second one opens it.</summary>
    static void ShowGoldFlashSale()
    {
        const int MissingGold = 5000;
        FlashSales.StartGoldSale(MissingGold);
        FlashSales.OpenGoldSale();
    }

    /// <summary>Works like <see cref="ShowGoldFlashSale"/>.</summary>
    static void ShowStoneFlashSale()
    {
        // The sale is started and opened by kind, so both calls must get the same one.
        const int StoneKind = 3;
        FlashSales.StartStoneSale(StoneKind);
        FlashSales.OpenStoneSale(StoneKind);
    }

    static void ShowSaleOfTheDay()
    {
        // The pack has to be chosen before the popup is shown.
        SaleOfTheDay.ChooseTodaysPack();
        SaleOfTheDay.Show();
    }

    static void ShowFilledPiggyBank()
    {
        // The experience is first added as waiting and then deposited, so that the popup opens
        // after the deposit. The button "Fill piggy bank" does just the first step, with 400.
        EventCounters.AddWaitingPiggyBankExperience(1200);
        PiggyBank.DepositEarnedExperience();
        PiggyBankPopup.Show();
    }

    static void ShowBestSale()
    {
        // The start lies two hours in the past, so the sale has already begun when the popup
        // opens. It is passed on as the text of DateTime's binary number, in the invariant culture
        // so that the device's language does not change it.
        long start = TrustedTime.Instance.UtcNow.AddHours(-2).ToBinary();
        BestSale.StartSale(
            new()
            {
                StartTimeText = start.ToString(CultureInfo.InvariantCulture),
                Goods = 1,
                DayCount = 3,
            }
        );
        BestSalePopup.Show();
    }

    static void ShowThankYouGifts()
    {
        const int Bought = 1;
        // The popup is shown to a player whose first purchase is recorded, so the state is set
        // before it opens.
        ProtectedData.Set(SaveKeys.FirstPurchaseState, Bought);
        ThankYouGiftsPopup.Show();
    }

    /// <summary>The skin is only on offer to players who own its ship.</summary>
    static void ShowWeeklySkin()
    {
        const int ShipOfSkin = 4;
        ProtectedData.Set(Ships.GetOwnedKey(ShipOfSkin), 1);
        WeeklySkinPopup.Show();
    }

    static void ShowVipWelcome()
    {
        VipStatus.GrantFirstLevel();
        VipWelcomePopup.TryShow();
    }

    static void StartWheelEvent()
    {
        // Opens nothing, but sets the state of the event for whatever is opened next. 90000
        // seconds are 25 hours, so the time left starts at more than a day.
        WheelEvent.IsRunning = true;
        WheelEvent.Season = 1;
        WheelEvent.SecondsLeft = 90000;
    }
}
