using System.Globalization;

namespace Vantorix.Game;

/// <summary>Opens every shop, offer and wheel, for a player who has unlocked them all: --scene ShopRoom.</summary>
public sealed class ShopRoom : Component
{
    const int Level = 60;
    const int Columns = 3;

    static readonly (string Name, Action Open)[] Entries =
    [
        ("Wheel", SpinController.Show),
        ("Chests", static () => SpinController.Show(SpinController.Type.Chest)),
        ("Energy", PopupBonusEnergy.Show),
        ("Gold", static () => UIDialogBuyItem.CallShowGoldEnough(DecodeData.Get(SaveKeys.GOLD) + 5000)),
        ("Crystals", static () => UIDialogBuyItem.ShowNotEnoughCrystal(5000)),
        ("Shop", static () => DialogShop.Show(1, true, null)),
        ("Purse", static () => DecodeData.Set(PlayMoney.BalanceKey, PlayMoney.Balance + 50000)),
        ("Vip", static () => WaitScene.LoadScene("Vip")),
        ("Starter", static () => UIStarterPack3Day.Show()),
        ("FlashGold", static () => Flash(static isShowNow => FlashSaleManager.ShowGoldFlashSale(5000, isShowNow))),
        ("FlashStones", static () => Flash(static isShowNow => FlashSaleManager.ShowStoneFlashSale(3, isShowNow))),
        (
            "DaySale",
            static () =>
            {
                SaleOfTheDay.Begin();
                SaleOfTheDay.Show();
            }
        ),
        ("Offers", UIOffers.Show),
        (
            "Piggy",
            static () =>
            {
                ItemManager.AddPiggyEXPEarned(1200);
                PiggyBank.Fill();
                UIPiggyBank.Show();
            }
        ),
        ("Earned", static () => ItemManager.AddPiggyEXPEarned(400)),
        ("Monthly", UIMonthlySale.Show),
        ("Zorvane", UIZorvaneShop.Show),
        ("Subscribe", static () => UiSubscription.Show(SubscriptionState.GoldenSubscription, null)),
        ("BattleWheel", static () => UISpinEndgame.Show(null)),
        ("EndlessWheel", static () => UISpinEndless.Show(null)),
        (
            "BestSale",
            static () =>
            {
                long start = TrustedTime.Instance.UtcNow.AddHours(-2).ToBinary();
                BestSale.StartSale(
                    new()
                    {
                        outOfDate = start.ToString(CultureInfo.InvariantCulture),
                        type = 1,
                        totalDaySale = 3,
                    }
                );
                UIBestSale.Show();
            }
        ),
        ("Cards", UICards.Show),
        ("Free", UIVideoRecord.Show),
        (
            "Grateful",
            static () =>
            {
                DecodeData.Set(SaveKeys.FIRST_BUY_INAPP, 1);
                UIGrateful.Show();
            }
        ),
        ("Rent", UIRentGun.Show),
        (
            "Live",
            static () =>
            {
                DecodeData.Set(UpgradeWP.GetSpaceShipPrefsNew(4), 1);
                UILiveOps.Show();
            }
        ),
        ("Choice", static () => UISelectMatrixPiece.OfferChoice(MatrixRank.RANK_A, 10, "room")),
        ("PieceOffer", static () => UIBuyMatrix.Instance.ShowOffer(TypeBuyMatrix.RANDOM_ITEM_S)),
        ("ItemOffer", static () => UIBuyMatrix.Instance.ShowOffer(TypeBuyMatrix.FIX_EXPERT)),
        ("ShipWheel", SpinNewSpaceShip.Show),
        ("FirstBuy", UIFirstInappShow.Show),
        (
            "Welcome",
            static () =>
            {
                ItemManager.CheckSetPaidUser(false);
                UIWelcomePaid.TryShow();
            }
        ),
        ("Rich", static () => ItemManager.combatPower = 300_000),
        (
            "WheelEvent",
            static () =>
            {
                ItemManager.isSpinEvent = true;
                ItemManager.spinEventSeason = 1;
                ItemManager.timeSpinEvent = 90000;
            }
        ),
    ];

    /// <summary>Starts a flash sale and opens it as if from the list of offers.</summary>
    static void Flash(Action<bool> sale)
    {
        sale(false);
        sale(true);
    }

    protected override void Start()
    {
        DecodeData.Set(SaveKeys.LEVEL, Math.Max(Level, DecodeData.Get(SaveKeys.LEVEL)));
        ItemManager.ApplyRemoteConfig();
        (TypeRewardAll Id, int Amount)[] gifts =
        [
            (TypeRewardAll.GOLD, 50000),
            (TypeRewardAll.CRYSTAL, 200),
            (TypeRewardAll.NORMAL_CHEST, 5),
            (TypeRewardAll.EPIC_CHEST, 5),
            (TypeRewardAll.MYTHICAL_CHEST, 5),
            (TypeRewardAll.SPIN, 3),
        ];
        foreach ((TypeRewardAll id, int amount) in gifts)
            Rewards.Grant(id, amount, TransactionSource.Cheat, null);
        for (int i = 0; i < Entries.Length; i++)
            Add(Entries[i].Name, Entries[i].Open, new Vector2((i % Columns - 1) * 230, 440 - i / Columns * 86));
    }

    void Add(string name, Action onClick, Vector2 position)
    {
        GameObject button = Templates.Create("UI/PopupButton", parent: Transform);
        button.Name = name;
        UIRect rect = button.Get<UIRect>()!;
        rect.SizeDelta = new Vector2(220, 78);
        rect.AnchoredPosition = position;
        button.Get<Text>()!.Value = name;
        button.Get<Button>()!.OnClick.Set(onClick);
    }
}
