namespace Vantorix.Game;

/// <summary>
/// The skins of each ship. Skin 0 is the default one, and 1 to 6 make the ship stronger. The last one is created by
/// merging two others.
/// </summary>
public static class Skins
{
    public const int MergedSkin = 6;

    const int FirstSkinStonesShip1 = 10;
    const int StonesPerSkin = 20;

    /// <summary>The price of each ship's first skin. It also costs evolve stones.</summary>
    [ByShip]
    static readonly ShipTable<Price> FirstSkinPrices =
    [
        new(Gold: 100000),
        new(Crystals: 100),
        new(Crystals: 100),
        new(Crystals: 120),
        new(Crystals: 150),
        new(Crystals: 170),
        new(Crystals: 200),
        new(Crystals: 250),
        new(Crystals: 500),
        new(Pieces: 100),
        new(Pieces: 100),
        new(Pieces: 100),
        new(Pieces: 100),
        new(Pieces: 100),
    ];

    static readonly Price SecondSkinPriceShip1 = new(Crystals: 150);

    /// <summary>
    /// The stones for merging two skins into the last one, by ship. The merged ships at the end have no such skin.
    /// </summary>
    static readonly ShipTable<int> MergeStones = [150, 100, 100, 150, 150, 160, 200, 250, 300, 300];

    /// <summary>
    /// The gold for the first level of each ship's first skin. The second level costs twice as much, the third three
    /// times, and so on.
    /// </summary>
    [ByShip]
    static readonly ShipTable<int> FirstSkinLevelGold =
    [
        1000,
        2000,
        2000,
        3000,
        3000,
        3000,
        4000,
        4000,
        5000,
        5000,
        5000,
        5000,
        5000,
        5000,
    ];

    /// <summary>
    /// The prices for the levels of each ship's other skins. Up to level 10, they also grow by the price of the first
    /// level each time. All later levels cost the same.
    /// </summary>
    [ByShip]
    static readonly ShipTable<(Price First, Price Late)> OtherSkinLevelPrices =
    [
        (new(Gold: 4000), new(Gold: 45000)),
        (new(Gold: 4000), new(Gold: 45000)),
        (new(Gold: 4000), new(Gold: 45000)),
        (new(Gold: 6000), new(Gold: 65000)),
        (new(Gold: 6000), new(Gold: 65000)),
        (new(Gold: 6000), new(Gold: 65000)),
        (new(Gold: 8000), new(Gold: 90000)),
        (new(Gold: 8000), new(Gold: 90000)),
        (new(Crystals: 10), new(Crystals: 100)),
        (new(Pieces: 1), new(Pieces: 10)),
        (new(Gold: 1000), new(Gold: 10000)),
        (new(Gold: 1000), new(Gold: 10000)),
        (new(Gold: 1000), new(Gold: 10000)),
        (new(Gold: 1000), new(Gold: 10000)),
    ];

    // The evolve stones that each level costs in addition.
    static readonly int[] FirstSkinLevelStones = [1, 1, 1, 2, 2, 2, 3, 3, 3, 3, 4, 4, 5];
    static readonly int[] OtherSkinLevelStones = [1, 1, 2, 2, 3, 3, 4, 4, 5, 5, 6, 6, 7];

    public static bool IsOwned(int ship, int skin) =>
        skin == 0 || ProtectedData.Get($"{SaveKeys.ShipSkinOwned}{ship}{skin}") == 1;

    /// <summary>Whether the skin is available in the game: owned, for sale or among the possible rewards.</summary>
    public static bool IsAvailableInGame(int ship, int skin) =>
        IsOwned(ship, skin)
        || GetPrice(ship, skin) != null
        || NumberedRewards.FindShipSkin(ship, skin) != RewardType.None;

    public static int GetMaxLevel(int ship, int skin) =>
        Ships.IsPromoted(ship, skin) ? GameNumbers.MaxSkinLevel : GameNumbers.MaxSkinLevelBeforePromotion;

    /// <summary>Returns the two skins that merge into the last one.</summary>
    public static int[] GetMergeSources(int ship) => ship == 1 ? [3, 4] : [2, 4];

    /// <summary>Returns the price, or null for skins that only events, chests and the matrix give.</summary>
    public static Price? GetPrice(int ship, int skin)
    {
        int kind = ShipPrices.GetStoneKind(ship);
        return (ship, skin) switch
        {
            (_, 1) => FirstSkinPrices[ship] with
            {
                Stones = ship == 1 ? FirstSkinStonesShip1 : StonesPerSkin,
                StoneKind = kind,
            },
            (1, 2) => SecondSkinPriceShip1 with { Stones = StonesPerSkin, StoneKind = kind },
            (_, MergedSkin) when ship <= MergeStones.Count => new Price(Stones: MergeStones[ship], StoneKind: kind),
            _ => null,
        };
    }

    /// <summary>
    /// Returns the VIP level and the number of stars that a skin requires. One of them is enough. Only the first skins
    /// of ships 9 and 10 have such a requirement.
    /// </summary>
    public static (int Vip, int Stars) GetRequirements(int ship, int skin) =>
        (ship, skin) switch
        {
            (9, 1) => (1, 200),
            (10, 1) => (4, 300),
            _ => default,
        };

    public static bool MeetsRequirements(int ship, int skin)
    {
        (int vip, int stars) = GetRequirements(ship, skin);
        return vip == 0 || ProtectedData.Get(SaveKeys.VipLevel) >= vip || CampaignRecords.CountAllStars() >= stars;
    }

    public static bool CanBuy(int ship, int skin) =>
        !IsOwned(ship, skin)
        && GetPrice(ship, skin) is { } price
        && SavingsGoal.CanPayWithoutSavings(price)
        && MeetsRequirements(ship, skin)
        && (skin != MergedSkin || GetMergeSources(ship).All(source => IsOwned(ship, source)));

    /// <summary>Returns the price of the next level of a skin's power.</summary>
    public static Price GetUpgradePrice(int ship, int skin, int level)
    {
        Price price = skin == 1 ? GetFirstSkinUpgradePrice(ship, level) : GetOtherSkinUpgradePrice(ship, level);
        return price with { StoneKind = ShipPrices.GetStoneKind(ship) };
    }

    static Price GetFirstSkinUpgradePrice(int ship, int level) =>
        new(FirstSkinLevelGold[ship] * (level + 1), Stones: ship == 1 ? 1 : FirstSkinLevelStones[level]);

    static Price GetOtherSkinUpgradePrice(int ship, int level)
    {
        (Price price, Price latePrice) = OtherSkinLevelPrices[ship];
        int factor = level + 1;
        if (level >= 10)
            (price, factor) = (latePrice, 1);
        return new(
            factor * price.Gold,
            factor * price.Crystals,
            factor * price.Pieces,
            Stones: OtherSkinLevelStones[level]
        );
    }

    public static bool CanUpgrade(int ship, int skin)
    {
        if (skin <= 0 || !IsOwned(ship, skin))
            return false;
        int level = PlayerHangar.GetSkinLevel(ship, skin);
        return level < GetMaxLevel(ship, skin) && SavingsGoal.CanPayWithoutSavings(GetUpgradePrice(ship, skin, level));
    }

    public static Price GetPromotionPrice(int skin) => new(Orbs: SkinKind.All[skin - 1].PromotionOrbs);

    /// <summary>Returns a skin's damage bonus: half of its base value at level 0, and all of it at level 10.</summary>
    public static float GetDamageBonus(int ship, int skin, int level) =>
        ShotDamage.SkinBonuses[ship][skin] * (0.5f + 0.05f * level);

    /// <summary>
    /// Returns the damage bonus including collected skin pieces, which strengthen only the default skin and the first
    /// one.
    /// </summary>
    public static float GetDamageBonusWithPieces(int ship, int skin, int level)
    {
        float pieceFactor = skin > 1 ? 1 : 1 + Inventory.GetSkinPiecesDamageBonus(ship);
        return (1 + GetDamageBonus(ship, skin, level)) * pieceFactor - 1;
    }

    /// <summary>Whether the ship's skins show a red dot, because one can be bought or upgraded.</summary>
    public static bool HasRedDot(int ship) =>
        Ships.IsOwned(ship)
        && Enumerable.Range(1, GameNumbers.SkinsPerShip).Any(skin => CanBuy(ship, skin) || CanUpgrade(ship, skin));
}
