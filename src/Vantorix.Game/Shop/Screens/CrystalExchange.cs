namespace Vantorix.Game;

/// <summary>Something that the shop sells for crystals.</summary>
/// <param name="SkinPackNumber">
/// The number of the pack if these are pieces of this week's skin: 1 to 3. 0 for everything else.
/// </param>
public sealed record CrystalTrade(CrystalTradeKind Kind, int Price, PackItem Item, int SkinPackNumber = 0)
{
    /// <summary>Each pack with pieces of the skin is sold once a week.</summary>
    public bool IsSoldOut => SkinPackNumber > 0 && SkinOfTheWeek.IsPackBought(SkinPackNumber);

    /// <summary>
    /// Pays for the goods and grants them. Returns null if they are sold out or the player has too few crystals.
    /// </summary>
    public RewardList? Buy()
    {
        if (IsSoldOut)
            return null;
        if (Purchase.TryPay(new Price(Crystals: Price), PaymentPurpose.CreateForExchange(Kind)) is not { } token)
            return null;
        if (SkinPackNumber > 0)
            SkinOfTheWeek.MarkPackAsBought(SkinPackNumber);
        if (ProfileChangeLog.IsEnabled)
            ProfileChangeLog.Instance.LogItemExchange(Kind, Price, token);
        QuestManager.Instance.AddDailyQuestProgress(DailyQuest.Buy, 1);
        RewardList rewards = new(token);
        Item.Grant(rewards, TransactionSource.Exchange);
        SaveData.Save();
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
    const int SkinPiecesUnlockLevel = 20;

    /// <summary>Each is sold from the campaign level at which it becomes useful. The prices are for ten.</summary>
    static readonly (RewardType Id, int Price, int FromLevel)[] Boosters =
    [
        (RewardType.PowerBooster, Price: 9, FromLevel: 3),
        (RewardType.SuperBooster, Price: 12, FromLevel: 4),
        (RewardType.SlowMotion, Price: 12, FromLevel: 8),
        (RewardType.Shield, Price: 15, FromLevel: 7),
        (RewardType.ExtraLife, Price: 15, FromLevel: 5),
        (RewardType.BombBooster, Price: 18, FromLevel: 6),
        (RewardType.DroneTicket, Price: 40, FromLevel: 2),
    ];

    static readonly (int Price, int Pieces)[] SkinPacks =
    [
        (Price: 50, Pieces: 1),
        (Price: 140, Pieces: 3),
        (Price: 300, Pieces: 7),
    ];

    public static IReadOnlyList<CrystalTrade> GetTrades(ShopContents.Tab tab) =>
        tab switch
        {
            ShopContents.Tab.Gold => CreateGoldTrades(BattleGold.HalfOfCurrentLevel),
            ShopContents.Tab.Items =>
            [
                .. CreateSkinPieceTrades(SkinOfTheWeek.Current),
                .. Boosters
                    .Where(static booster => HomeEntries.HighestOpenLevel >= booster.FromLevel)
                    .Select(static booster => new CrystalTrade(
                        CrystalTradeKind.Item,
                        booster.Price,
                        new(booster.Id, BoosterAmount)
                    )),
            ],
            _ => [],
        };

    /// <summary>
    /// Returns the three trades of gold. The smallest one gives half the gold of a level for a crystal, and the others
    /// give more for each crystal.
    /// </summary>
    /// <param name="halfOfLevelGold">Half of what the player's current campaign level pays.</param>
    public static CrystalTrade[] CreateGoldTrades(int halfOfLevelGold)
    {
        int goldPerCrystal = Math.Min(halfOfLevelGold, MaxGoldPerCrystal);
        return
        [
            CreateTrade(crystals: 1, Math.Max(1000, RoundDown(goldPerCrystal, 100))),
            CreateTrade(crystals: 10, Math.Max(12_000, RoundDown(goldPerCrystal * 12, 1000))),
            CreateTrade(crystals: 100, Math.Max(140_000, RoundDown(goldPerCrystal * 140, 10_000))),
        ];

        static CrystalTrade CreateTrade(int crystals, int gold) =>
            new(CrystalTradeKind.Gold, crystals, new(RewardType.Gold, gold));

        static int RoundDown(int amount, int step) => amount / step * step;
    }

    /// <summary>Returns how many crystals the largest pack contains that costs no more than this.</summary>
    static int GetCrystalsForDollars(int dollars) =>
        ProductCatalog
            .All.Where(product => product is { Kind: PurchaseCategory.BuyItem, Times: 1 } && product.Dollars <= dollars)
            .Select(static product =>
                PackTable.Find(product.Kind, product.Pack).Items is [var item] && item.Is(RewardType.Crystal)
                    ? item.Amount
                    : 0
            )
            .DefaultIfEmpty()
            .Max();

    /// <summary>
    /// Returns how much gold players get here if they first buy crystals for that many dollars. They make the largest
    /// trades first.
    /// </summary>
    public static int CalculateGoldForDollars(int dollars)
    {
        int gold = 0;
        int crystals = GetCrystalsForDollars(dollars);
        foreach (CrystalTrade trade in GetTrades(ShopContents.Tab.Gold).Reverse())
        {
            gold += crystals / trade.Price * trade.Item.Amount;
            crystals %= trade.Price;
        }
        return gold;
    }

    /// <summary>Returns the packs with pieces of a skin. There are none for a skin that the player owns.</summary>
    static IEnumerable<CrystalTrade> CreateSkinPieceTrades(WeeklySaleSkin skin)
    {
        if (skin == 0 || HomeEntries.HighestOpenLevel < SkinPiecesUnlockLevel)
            return [];
        if (MatrixItem.Find(MatrixPieces.GetSkinReward(skin)) is { IsFullyUnlocked: true })
            return [];
        return SkinPacks.Select(
            (pack, i) =>
                new CrystalTrade(
                    CrystalTradeKind.Matrix,
                    pack.Price,
                    new("PIECES_OF_" + StoredNames.Get(skin), pack.Pieces),
                    SkinPackNumber: i + 1
                )
        );
    }
}
