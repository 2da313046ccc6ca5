namespace Vantorix.Game;

/// <summary>Goods that are sold for crystals.</summary>
/// <param name="SkinPack">Which of the three packs with pieces of this week's skin it is; 0 for other goods.</param>
public sealed record CrystalTrade(TypeExchange Kind, int Price, PackItem Good, int SkinPack = 0)
{
    /// <summary>Each pack with pieces of the skin is sold once a week.</summary>
    public bool IsSoldOut => SkinPack > 0 && ItemManager.GetSkinMatrixBought(SkinPack) == 1;

    /// <summary>
    /// Pays for the goods and grants them. Returns null if they are sold out or the player has too few crystals.
    /// </summary>
    public RewardList? Buy()
    {
        if (IsSoldOut || Purchase.TryPay(new Price(Crystals: Price), PaymentPurpose.Exchange(Kind)) is not { } token)
            return null;
        if (SkinPack > 0)
            ItemManager.SetSkinMatrixBought(SkinPack, 1);
        if (UpdateProfileBehaviour.ENABLED)
            UpdateProfileBehaviour.instance.OnExchangeItem(Kind, Price, token);
        NewQuestManager.instance.AddDailyQuestProgress(NewQuestManager.Buy, 1);
        RewardList rewards = new(token);
        Good.Grant(rewards, TransactionSource.Exchange);
        MGEncryptedData.Save(false);
        return rewards;
    }
}

/// <summary>
/// What the shop sells for crystals: gold, depending on the player's level, boosters in tens, and pieces of this week's
/// skin.
/// </summary>
public static class CrystalExchange
{
    const int MaxGoldPerCrystal = 2500;
    const int BoosterAmount = 10;

    /// <summary>Each is sold from the campaign level at which it becomes useful.</summary>
    static readonly (int Price, TypeRewardAll Good, int FromLevel)[] BoosterOffers =
    [
        (9, TypeRewardAll.ITEM_POWER, 3),
        (12, TypeRewardAll.ITEM_SUPER, 4),
        (12, TypeRewardAll.ITEM_SLOW, 8),
        (15, TypeRewardAll.ITEM_SHIELD, 7),
        (15, TypeRewardAll.ITEM_LIFE, 5),
        (18, TypeRewardAll.ITEM_MISSILE, 6),
        (40, TypeRewardAll.TICKET_MINISHIP, 2),
    ];

    const int SkinPiecesFirstLevel = 20;

    static readonly (int Price, int Pieces)[] SkinPacks = [(50, 1), (140, 3), (300, 7)];

    public static IReadOnlyList<CrystalTrade> TradesIn(ShopShelves.Tab tab) =>
        tab switch
        {
            ShopShelves.Tab.Gold => Gold(EndGameGoldManager.LevelToGoldReward(DecodeData.Get(SaveKeys.LEVEL), 0, 10)),
            ShopShelves.Tab.Items =>
            [
                .. Skin(ItemManager.GetSkinMatrixOnSale()),
                .. BoosterOffers
                    .Where(static item => HomeEntries.Level >= item.FromLevel)
                    .Select(static item => new CrystalTrade(
                        TypeExchange.ITEM,
                        item.Price,
                        new(item.Good.ToString(), BoosterAmount)
                    )),
            ],
            _ => [],
        };

    /// <summary>Returns the offers of gold. Larger ones give more for each crystal.</summary>
    public static CrystalTrade[] Gold(int reward)
    {
        int goldPerCrystal = Math.Min(5 * reward, MaxGoldPerCrystal);
        return
        [
            Trade(1, Math.Max(1000, RoundDown(goldPerCrystal, 100))),
            Trade(10, Math.Max(12_000, RoundDown(goldPerCrystal * 12, 1000))),
            Trade(100, Math.Max(140_000, RoundDown(goldPerCrystal * 140, 10_000))),
        ];

        static CrystalTrade Trade(int price, int gold) => new(TypeExchange.GOLD, price, new("GOLD", gold));

        static int RoundDown(int amount, int step) => amount / step * step;
    }

    /// <summary>Returns the crystals in the largest pack that costs at most that many dollars.</summary>
    static int CrystalsFor(int dollars) =>
        ProductCatalog
            .All.Where(product => product is { Kind: IapStatus.BuyItem, Times: 1 } && product.Dollars <= dollars)
            .Select(static product =>
                Packs.Find(product.Kind, product.Pack).Goods is [{ Name: "CRYSTAL" } crystals] ? crystals.Amount : 0
            )
            .DefaultIfEmpty()
            .Max();

    /// <summary>
    /// Returns how much gold the crystals for that many dollars would buy here, using the largest offers first.
    /// </summary>
    public static int GoldFor(int dollars)
    {
        int gold = 0;
        int crystals = CrystalsFor(dollars);
        foreach (CrystalTrade trade in TradesIn(ShopShelves.Tab.Gold).Reverse())
        {
            gold += crystals / trade.Price * trade.Good.Amount;
            crystals %= trade.Price;
        }
        return gold;
    }

    /// <summary>Returns the packs with pieces of a skin. There are none for a skin that the player owns.</summary>
    static IEnumerable<CrystalTrade> Skin(SkinMatrixSale skin)
    {
        if (skin == 0 || HomeEntries.Level < SkinPiecesFirstLevel)
            return [];
        if (MatrixItem.Find(MatrixPieces.IdOf(skin)) is { IsOwned: true })
            return [];
        return SkinPacks.Select(
            (pack, i) =>
                new CrystalTrade(
                    TypeExchange.MATRIX,
                    pack.Price,
                    new("PIECES_OF_" + skin, pack.Pieces),
                    SkinPack: i + 1
                )
        );
    }
}
