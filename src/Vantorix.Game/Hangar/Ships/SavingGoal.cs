namespace Vantorix.Game;

/// <summary>The next ship that crystals can buy: what one saves for.</summary>
static class SavingGoal
{
    public static int Ship => Enumerable.Range(1, SyncDataUtil.MAX_SHIP).FirstOrDefault(static ship => !Ships.IsOwned(ship) && ShipPrices.Ship(ship) is { Crystals: > 0, Pieces: 0 });

    /// <summary>None once there is enough, or nothing left to buy.</summary>
    public static string? Words => Ship is > 0 and var ship && DecodeData.Get(GAMESTATE.CRYSTAl) < ShipPrices.Ship(ship).Crystals
        ? Say("revive_savings", UIUpgradeShip.NameOf(ship, 0), Number(DecodeData.Get(GAMESTATE.CRYSTAl)), Number(ShipPrices.Ship(ship).Crystals)) : null;
}
