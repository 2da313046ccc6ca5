using System.Globalization;

namespace Vantorix.Game;

/// <summary>Opens every shop, offer and wheel, for a player who has unlocked them all: --scene ShopRoom.</summary>
public sealed class ShopRoom : Component
{
    const int Level = 60;
    const int Columns = 3;

    static readonly (string Name, Action OnClick)[] ShopEntries =
    [
        ("Wheel", GachaPopup.Show),
        ("Chests", static () => GachaPopup.Show(GachaPopup.Page.Chest)),
        ("Energy", EnergyOfferPopup.Show),
        ("Gold", static () => PurchasePopup.OfferMissingGold(ProtectedData.Get(SaveKeys.Gold) + 5000)),
        ("Crystals", static () => PurchasePopup.OfferMissingCrystals(5000)),
        ("Shop", static () => ShopPopup.Show(ShopContents.Tab.Packs)),
        ("Purse", static () => ProtectedData.Set(PlayMoney.BalanceKey, PlayMoney.Balance + 50000)),
        ("Vip", static () => LoadingOverlay.LoadScene("Vip")),
        ("Starter", static () => StarterPackPopup.Show()),
        ("FlashGold", ShowGoldFlashSale),
        ("FlashStones", ShowStoneFlashSale),
        ("DaySale", ShowSaleOfTheDay),
        ("Offers", OfferListPopup.Show),
        ("Piggy", ShowFilledPiggyBank),
        ("Earned", static () => EventCounters.AddUnspentPiggyBankExperience(400)),
        ("Monthly", MonthlySalePopup.Show),
        ("Zorvane", ZorvaneShopPopup.Show),
        ("Subscribe", static () => SubscriptionPopup.Show(SubscriptionKind.GoldenSubscription)),
        ("BattleWheel", static () => ResultWheelPopup.Show(null)),
        ("EndlessWheel", static () => EndlessWheelPopup.Show(null)),
        ("BestSale", ShowBestSale),
        ("Cards", TalentCardsPopup.Show),
        ("Free", DailyFreeRewardsPopup.Show),
        ("Grateful", ShowThankYouGifts),
        ("Rent", RentShipPopup.Show),
        ("Live", ShowWeeklySkin),
        ("Choice", static () => ChooseMatrixItemPopup.OfferChoice(MatrixRank.A, 10, "room")),
        ("PieceOffer", static () => MatrixOfferPopup.Instance.ShowOffer(MatrixPack.RandomItemS)),
        ("ItemOffer", static () => MatrixOfferPopup.Instance.ShowOffer(MatrixPack.FixedExpert)),
        ("ShipWheel", ShipWheelPopup.Show),
        ("FirstBuy", FirstPurchasePopup.Show),
        ("Welcome", ShowVipWelcome),
        ("Rich", static () => PlayerSession.CombatPower = 300_000),
        ("WheelEvent", StartWheelEvent),
    ];

    protected override void Start()
    {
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
        foreach ((RewardType id, int amount) in gifts)
            Rewards.Grant(id, amount, TransactionSource.Cheat, null);
        for (int i = 0; i < ShopEntries.Length; i++)
        {
            int column = i % Columns;
            int row = i / Columns;
            AddButton(ShopEntries[i].Name, ShopEntries[i].OnClick, new Vector2((column - 1) * 230, 440 - row * 86));
        }
    }

    void AddButton(string name, Action onClick, Vector2 position)
    {
        GameObject button = Templates.Create("UI/PopupButton", parent: Transform);
        button.Name = name;
        UIRect rect = button.Get<UIRect>()!;
        rect.SizeDelta = new Vector2(220, 78);
        rect.AnchoredPosition = position;
        button.Get<Text>()!.Value = name;
        button.Get<Button>()!.Clicked.SetOnlyListener(onClick);
    }

    /// <summary>The first call only adds the sale to the list of offers. The second one opens it.</summary>
    static void ShowGoldFlashSale()
    {
        const int MissingGold = 5000;
        FlashSales.OfferGold(MissingGold);
        FlashSales.OpenGold();
    }

    /// <summary>Works like <see cref="ShowGoldFlashSale"/>.</summary>
    static void ShowStoneFlashSale()
    {
        const int StoneKind = 3;
        FlashSales.OfferStones(StoneKind);
        FlashSales.OpenStones(StoneKind);
    }

    static void ShowSaleOfTheDay()
    {
        SaleOfTheDay.ChooseTodaysPack();
        SaleOfTheDay.Show();
    }

    static void ShowFilledPiggyBank()
    {
        EventCounters.AddUnspentPiggyBankExperience(1200);
        PiggyBank.DepositEarnedExperience();
        PiggyBankPopup.Show();
    }

    static void ShowBestSale()
    {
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
        ProtectedData.Set(SaveKeys.FirstPurchaseState, Bought);
        ThankYouGiftsPopup.Show();
    }

    /// <summary>The skin is only on offer to players who own its ship.</summary>
    static void ShowWeeklySkin()
    {
        const int ShipOfSkin = 4;
        ProtectedData.Set(ShipUpgradeCard.GetOwnedKey(ShipOfSkin), 1);
        WeeklySkinPopup.Show();
    }

    static void ShowVipWelcome()
    {
        VipStatus.GrantFirstLevel();
        VipWelcomePopup.TryShow();
    }

    static void StartWheelEvent()
    {
        WheelEvent.IsRunning = true;
        WheelEvent.Season = 1;
        WheelEvent.SecondsLeft = 90000;
    }
}
