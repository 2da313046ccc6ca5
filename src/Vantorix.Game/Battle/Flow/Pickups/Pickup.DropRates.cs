namespace Vantorix.Game;

/// <summary>How often pickups drop, and which ones.</summary>
public partial class Pickup
{
    const int PowerUpPercent = 40;

    /// <summary>
    /// Returns whether a pickup may drop now, and remembers the time if so. Ships, super modes and all others have a
    /// minimum gap each.
    /// </summary>
    public static bool TryClaimDrop(int type, bool isFromRock)
    {
        DropTimes times = BattleManager.Instance.Mode.DropRules.Times;
        if (IsNormalShip(type))
            return TryRestartTimer(ref BattleDrops.ShipGapStart, times.ShipGap);
        if (type == SuperMode)
            return TryRestartTimer(ref BattleDrops.SuperModeGapStart, times.SuperModeGap);
        float gap = isFromRock ? times.RockPowerUpGap : times.PowerUpGap;
        return TryRestartTimer(ref BattleDrops.PowerUpGapStart, gap);
    }

    static bool TryRestartTimer(ref float lastDropTime, float gap)
    {
        float now = (float)Time.UnscaledNow;
        if (now - lastDropTime < gap)
            return false;
        lastDropTime = now;
        return true;
    }

    /// <summary>
    /// Returns the type of an ordinary drop, or <see cref="Nothing"/>. Power-ups only drop until the ship has full
    /// power.
    /// </summary>
    public static int PickOrdinaryDrop(int ship, int weaponPower)
    {
        BattleMode mode = BattleManager.Instance.Mode;
        if (!mode.ShipRules.CanChange)
            return PowerUp;
        DropRules rules = mode.DropRules;
        bool hasFullPower = weaponPower >= WeaponPower.GetCap(ship);
        if (!hasFullPower && rules.BossPickups != BossPickups.Ships && GameRandom.Range(0, 100) < PowerUpPercent)
            return PowerUp;
        return PickShipDrop(GetUnlockedShipFlags(rules.DropsBorrowedShips), ship);
    }
}
