using System.Globalization;

namespace Vantorix.Game;

/// <summary>Opens every shop, offer and wheel, for a player who has unlocked them all: --scene ShopRoom.</summary>
public sealed class ShopRoom : Component
{
    const int Level = 60;
    const int Columns = 3;

    static readonly (string Name, Action Open)[] ShopEntries =
    [
        ("Wheel", GachaPopup.Show),
        ("Chests", static () => GachaPopup.Show(GachaPopup.Page.Chest)),
        ("Energy", EnergyOfferPopup.Show),
        ("Gold", static () => PurchasePopup.OfferMissingGold(ProtectedData.Get(SaveKeys.Gold) + 5000)),
        ("Crystals", static () => PurchasePopup.OfferMissingCrystals(5000)),
        ("Shop", static () => ShopPopup.Show(1, true, null)),
        ("Purse", static () => ProtectedData.Set(PlayMoney.BalanceKey, PlayMoney.Balance + 50000)),
        ("Vip", static () => LoadingOverlay.LoadScene("Vip")),
        ("Starter", static () => StarterPackPopup.Show()),
        ("FlashGold", static () => OpenFlashSale(static isShowNow => FlashSales.OfferGold(5000, isShowNow))),
        ("FlashStones", static () => OpenFlashSale(static isShowNow => FlashSales.OfferStones(3, isShowNow))),
        (
            "DaySale",
            static () =>
            {
                SaleOfTheDay.ChooseTodaysPack();
                SaleOfTheDay.Show();
            }
        ),
        ("Offers", OfferListPopup.Show),
        (
            "Piggy",
            static () =>
            {
                PlayerState.AddUnspentPiggyBankExperience(1200);
                PiggyBank.DepositEarnedExperience();
                PiggyBankPopup.Show();
            }
        ),
        ("Earned", static () => PlayerState.AddUnspentPiggyBankExperience(400)),
        ("Monthly", MonthlySalePopup.Show),
        ("Zorvane", ZorvaneShopPopup.Show),
        ("Subscribe", static () => SubscriptionPopup.Show(SubscriptionKind.GoldenSubscription, null)),
        ("BattleWheel", static () => BattleWheelPopup.Show(null)),
        ("EndlessWheel", static () => EndlessWheelPopup.Show(null)),
        (
            "BestSale",
            static () =>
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
        ),
        ("Cards", FeatureCardsPopup.Show),
        ("Free", DailyFreeRewardsPopup.Show),
        (
            "Grateful",
            static () =>
            {
                ProtectedData.Set(SaveKeys.FirstPurchaseState, 1);
                ThankYouGiftsPopup.Show();
            }
        ),
        ("Rent", RentShipPopup.Show),
        (
            "Live",
            static () =>
            {
                ProtectedData.Set(ShipUpgradeCard.OwnedKey(4), 1);
                WeeklySkinPopup.Show();
            }
        ),
        ("Choice", static () => ChooseMatrixItemPopup.OfferChoice(MatrixRank.RANK_A, 10, "room")),
        ("PieceOffer", static () => MatrixOfferPopup.Instance.ShowOffer(MatrixPack.RandomItemS)),
        ("ItemOffer", static () => MatrixOfferPopup.Instance.ShowOffer(MatrixPack.FixedExpert)),
        ("ShipWheel", ShipWheelPopup.Show),
        ("FirstBuy", FirstPurchasePopup.Show),
        (
            "Welcome",
            static () =>
            {
                PlayerState.HandleFirstPurchase(false);
                VipWelcomePopup.TryShow();
            }
        ),
        ("Rich", static () => PlayerState.CombatPower = 300_000),
        (
            "WheelEvent",
            static () =>
            {
                PlayerState.IsSpinEventRunning = true;
                PlayerState.SpinEventSeason = 1;
                PlayerState.SpinEventSecondsLeft = 90000;
            }
        ),
    ];

    /// <summary>Starts a flash sale and opens it as if from the list of offers.</summary>
    static void OpenFlashSale(Action<bool> sale)
    {
        sale(false);
        sale(true);
    }

    protected override void Start()
    {
        ProtectedData.Set(SaveKeys.CampaignLevel, Math.Max(Level, ProtectedData.Get(SaveKeys.CampaignLevel)));
        PlayerState.ApplyRemoteConfig();
        (RewardType Id, int Amount)[] gifts =
        [
            (RewardType.GOLD, 50000),
            (RewardType.CRYSTAL, 200),
            (RewardType.NORMAL_CHEST, 5),
            (RewardType.EPIC_CHEST, 5),
            (RewardType.MYTHICAL_CHEST, 5),
            (RewardType.SPIN, 3),
        ];
        foreach ((RewardType id, int amount) in gifts)
            Rewards.Grant(id, amount, TransactionSource.Cheat, null);
        for (int i = 0; i < ShopEntries.Length; i++)
            AddButton(
                ShopEntries[i].Name,
                ShopEntries[i].Open,
                new Vector2((i % Columns - 1) * 230, 440 - i / Columns * 86)
            );
    }

    void AddButton(string name, Action onClick, Vector2 position)
    {
        GameObject button = Templates.Create("UI/PopupButton", parent: Transform);
        button.Name = name;
        UIRect rect = button.Get<UIRect>()!;
        rect.SizeDelta = new Vector2(220, 78);
        rect.AnchoredPosition = position;
        button.Get<Text>()!.Value = name;
        button.Get<Button>()!.OnClick.SetOnlyListener(onClick);
    }
}
