namespace Vantorix.Game;

/// <summary>The next ship that crystals can buy: what one saves for.</summary>
static class SavingGoal
{
    /// <summary>The player hears of it from this level on.</summary>
    public const int FromLevel = 25;

    static int Crystals => DecodeData.Get(GAMESTATE.CRYSTAl);

    public static int Ship => Enumerable.Range(1, GameNumbers.MAX_SHIP).FirstOrDefault(static ship => !Ships.IsOwned(ship) && ShipPrices.Ship(ship) is { Crystals: > 0, Pieces: 0 });

    /// <summary>None before a third of it is there, for nobody has chosen it; none once there is enough, or nothing left to buy.</summary>
    public static string? Words => Ship is > 0 and var ship && Crystals < ShipPrices.Ship(ship).Crystals && 3 * Crystals >= ShipPrices.Ship(ship).Crystals
        ? Say("revive_savings", UIUpgradeShip.NameOf(ship, 0), Number(Crystals), Number(ShipPrices.Ship(ship).Crystals)) : null;

    /// <summary>What can be paid without it: only there may a red dot call.</summary>
    public static bool Spares(Price price) => Purchase.Affords(price) && !IsTouchedBy(price);

    public static bool IsTouchedBy(Price price) =>
        price.Crystals > 0 && DecodeData.Get(GAMESTATE.LEVEL) >= FromLevel && Ship is > 0 and var ship && Crystals - price.Crystals < ShipPrices.Ship(ship).Crystals;

    /// <summary>What a payment leaves of it; none where it takes nothing, or can't be made.</summary>
    public static string? After(Price price) => Crystals >= price.Crystals && IsTouchedBy(price)
        ? Say("savings_after", Number(Crystals - price.Crystals), Number(ShipPrices.Ship(Ship).Crystals), UIUpgradeShip.NameOf(Ship, 0)) : null;
}
