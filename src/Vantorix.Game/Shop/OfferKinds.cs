using System.Text.Json.Serialization;

namespace Vantorix.Game;

/// <summary>
/// What the best sale sells; see <see cref="BestSale"/>. The server's announcements contain these numbers.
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
    Stones1 = 5,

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
    ShipPieces1 = 15,

    [JsonStringEnumMemberName("PIECE_2")]
    ShipPieces2 = 16,
}

/// <summary>The matrix packs offered after a battle.</summary>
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

/// <summary>The subscriptions. Their names are part of stored keys.</summary>
public enum SubscriptionKind
{
    Nothing = 0,
    GoldenSubscription = 1,
    CrystalSubcription = 2,
    LegendarySubscription = 3,
    BattleSubscription = 4,
}

/// <summary>
/// The packs of the sale of the day; see <see cref="SaleOfTheDay"/>. Their numbers are stored, and used in the table of
/// packs.
/// </summary>
public enum SalePackType
{
    GunPack = 0,
    MythicalPack = 1,
    UltraPack = 2,
    OfferPack = 3,
    DroneTicket = 4,
    Ship4 = 5,
    Ship5 = 6,
    Ship6 = 7,
    Ship7 = 8,
    LegendaryPack = 9,
    DoubledGold = 10,
    KingPack = 11,
    DoubledCrystals = 12,
    Ship8 = 13,
    SuperShip = 14,
    MillionairePack = 15,
    Ship9 = 16,
    GoldCardPack = 17,
    CardBronzeDamage = 18,
    CardSilverDamage = 19,
    CardGoldDamage = 20,
    CardBronzePower = 21,
    CardSilverPower = 22,
    CardGoldPower = 23,
    CardBronzeSuper = 24,
    CardSilverSuper = 25,
    CardGoldSuper = 26,
    GoldPack1 = 27,
    GoldPack2 = 28,
    PackStone1 = 29,
    PackStone2 = 30,
    PackStone3 = 31,
    PackStone4 = 32,
    PackStone5 = 33,
    PackStone6 = 34,
    PackStone7 = 35,
    PackStone8 = 36,
    PackStone9 = 37,
    PackStone10 = 38,
}
