namespace Vantorix.Protocol;

/// <summary>
/// Goods that the clan market sells for clan gold. Most of them are single pieces of an item: Skin102 is a piece of the
/// second skin of ship 10. The game looks up the skins by these names.
/// </summary>
public enum ClanMarketItem
{
    Gold5000 = 0,
    Crystal1 = 1,
    Skin13 = 2,
    Skin22 = 3,
    Skin23 = 4,
    Skin32 = 5,
    Skin33 = 6,
    Skin42 = 7,
    Skin43 = 8,
    Skin52 = 9,
    Skin53 = 10,
    Skin62 = 11,
    Skin63 = 12,
    Skin72 = 13,
    Skin73 = 14,
    Skin82 = 15,
    Skin83 = 16,
    Skin92 = 17,
    Skin93 = 18,
    Skin102 = 19,
    Skin103 = 20,
    WingHalloween = 21,
    WingAngel = 22,
    WingHawk = 23,
    WingCarnival = 24,
    ShieldFire = 25,
    ShieldIce = 26,
    BombThunder = 27,
    Skin34 = 28,
    Skin44 = 29,
    Skin25 = 30,
    Skin65 = 31,
    WingZorvane = 32,
    WingInfinity = 33,
    WingCypher = 34,
    Skin14 = 35,
    Skin112 = 36,
    Skin113 = 37,
}
