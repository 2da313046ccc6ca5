using System.Text.Json.Serialization;

namespace Vantorix.Game;

/// <summary>
/// What the best sale sells; see <see cref="BestSale"/>. The server's announcements contain these numbers. A 2 or 3 at
/// the end of a name stands for a larger pack of the same goods.
/// </summary>
public enum BestSalePack
{
    [JsonStringEnumMemberName("CRYSTAL")]
    Crystals = 1,

    [JsonStringEnumMemberName("MYTHICAL")]
    MythicalChests = 2,

    [JsonStringEnumMemberName("TICKET")]
    DroneTickets = 3,

    [JsonStringEnumMemberName("CRYSTAL_X2")]
    DoubledCrystals = 4,

    [JsonStringEnumMemberName("STONE_1")]
    Stones = 5,

    [JsonStringEnumMemberName("EVENT")]
    EventCoins = 6,

    [JsonStringEnumMemberName("CRYSTAL_200")]
    Crystals200 = 7,

    [JsonStringEnumMemberName("CRYSTAL_800")]
    Crystals800 = 8,

    [JsonStringEnumMemberName("CRYSTAL_600")]
    Crystals600 = 9,

    [JsonStringEnumMemberName("MYTHICAL_2")]
    MythicalChests2 = 10,

    [JsonStringEnumMemberName("TICKET_2")]
    DroneTickets2 = 11,

    [JsonStringEnumMemberName("STONE_2")]
    Stones2 = 12,

    [JsonStringEnumMemberName("EVENT_2")]
    EventCoins2 = 13,

    [JsonStringEnumMemberName("EVENT_3")]
    EventCoins3 = 14,

    [JsonStringEnumMemberName("PIECE_1")]
    ShipPieces = 15,

    [JsonStringEnumMemberName("PIECE_2")]
    ShipPieces2 = 16,
}

/// <summary>
/// The packs offered after a battle, each with a piece of a matrix item. With a fixed pack, the player sees the item
/// before the purchase; with a random pack, only afterwards. S, A and B are ranks of items; see
/// <see cref="MatrixRank"/>.
/// </summary>
public enum MatrixPack
{
    FixedExpert = 0,
    FixedItemS = 1,
    FixedItemA = 2,
    FixedItemB = 3,
    RandomExpert = 4,
    RandomItemS = 5,
    RandomItemA = 6,
    RandomItemB = 7,
}

/// <summary>The subscriptions. Their stored names are keys in the player's save.</summary>
public enum SubscriptionKind
{
    Nothing = 0,
    GoldenSubscription = 1,

    [JsonStringEnumMemberName("CrystalSubcription")]
    CrystalSubscription = 2,

    LegendarySubscription = 3,
    BattleSubscription = 4,
}

/// <summary>
/// The packs of the sale of the day; see <see cref="SaleOfTheDay"/>. Their numbers are stored. Under the same numbers,
/// the table of packs has their contents.
/// </summary>
public enum SalePackType
{
    /// <summary>Ships 4 to 7 together.</summary>
    FourShips = 0,

    MythicalPack = 1,

    /// <summary>Ship 7 with boosters and gold.</summary>
    UltraPack = 2,

    /// <summary>A few boosters and some gold.</summary>
    OfferPack = 3,

    DroneTickets = 4,
    Ship4 = 5,
    Ship5 = 6,
    Ship6 = 7,
    Ship7 = 8,
    LegendaryPack = 9,
    DoubledGold = 10,
    KingPack = 11,
    DoubledCrystals = 12,
    Ship8 = 13,

    /// <summary>Ships 8 and 9 with a million gold.</summary>
    TwoShips = 14,

    MillionairePack = 15,
    Ship9 = 16,
    GoldCardPack = 17,
    BronzeDamageCard = 18,
    SilverDamageCard = 19,
    GoldDamageCard = 20,
    BronzePowerCard = 21,
    SilverPowerCard = 22,
    GoldPowerCard = 23,
    BronzeSuperCard = 24,
    SilverSuperCard = 25,
    GoldSuperCard = 26,
    SmallGoldPack = 27,
    LargeGoldPack = 28,

    // Evolve stones of kinds 1 to 10.
    StonePack1 = 29,
    StonePack2 = 30,
    StonePack3 = 31,
    StonePack4 = 32,
    StonePack5 = 33,
    StonePack6 = 34,
    StonePack7 = 35,
    StonePack8 = 36,
    StonePack9 = 37,
    StonePack10 = 38,
}
