/*
 * Sorts store products by purpose, so that code such as UsualPrices can pick them by kind; the
 * explicit numbers keep each value unchanged when members are reordered or inserted.
 */
namespace Vantorix.Game;

/// <summary>What a store purchase is for.</summary>
public enum PurchaseCategory
{
    Sale = 0,
    StartPack = 1,
    Card = 2,
    UnLock = 3,
    BuyItem = 4,
    Event = 5,
    Subscription = 6,
    BestSale = 7,
    PVPSale = 8,
    BattlePass = 9,
    Chest = 10,
    Clan = 11,
    BossPack = 12,
    PiggyBank = 13,
    FlashSale = 14,
    PilotEnergy = 15,
    NewShip = 16,
    MonthlySale = 17,
    ZorvaneShop = 18,
    PvPEvent = 19,
    ClearedCampaign = 20,
    ConsumeEnergy = 21,
    ZorvanePass = 22,
    SkipAds = 23,
    EasterEgg = 24,
    UniverseX = 25,
}
