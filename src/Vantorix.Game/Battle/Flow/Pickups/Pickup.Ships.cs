namespace Vantorix.Game;

/// <summary>Which ship a pickup contains.</summary>
public partial class Pickup
{
    const int NormalShipCount = 10;
    const int LastStarterShip = 3;

    /// <summary>Merged ships only drop while the player flies this ship or a later one.</summary>
    const int FirstShipForMergedShips = 6;

    /// <summary>
    /// Returns for each ship from 1 to 10 whether the player can fly it. Borrowed ships do not count in matches, where
    /// opponents are chosen by the ships that the player owns.
    /// </summary>
    public static ShipTable<bool> GetUnlockedShipFlags(bool canBorrow)
    {
        return [.. Enumerable.Range(1, NormalShipCount).Select(IsUnlocked)];

        bool IsUnlocked(int ship) =>
            ship <= LastStarterShip
            || CurrentBattle.IsSuperLeagueMatch
            || (canBorrow ? Ships.IsAvailable(ship) : Ships.IsOwned(ship));
    }

    public static List<int> GetUnlockedShips(bool canBorrow)
    {
        ShipTable<bool> unlocked = GetUnlockedShipFlags(canBorrow);
        return [.. Enumerable.Range(1, unlocked.Count).Where(ship => unlocked[ship])];
    }

    /// <summary>Returns the chance of a merged ship in percent. It grows with the number of the current ship.</summary>
    public static float GetMergedShipChance()
    {
        int chance = 0;
        int currentShip = Math.Min(PlayerController.Instance.CurrentShip, GameNumbers.MergedShipDropBonuses.Count);
        for (int ship = FirstShipForMergedShips; ship <= currentShip; ship++)
            chance += GameNumbers.MergedShipDropBonuses[ship];
        return chance * (1 + TechProgress.GetStrength(TechId.CaptainsCall) / 100);
    }

    /// <summary>Returns the pickup type of a random ship, or <see cref="Nothing"/>.</summary>
    public static int PickShipDrop(ShipTable<bool> unlockedShipFlags, int currentShip)
    {
        if (RollMergedShip(currentShip) is { } mergedShip)
            return GetTypeForShip(mergedShip);
        int normalShip = new RandomShipPicker(unlockedShipFlags).PickShipToDrop(currentShip);
        int level = ProtectedData.Get(SaveKeys.CampaignLevel, 0);
        // Beginners meet ships 2 and 3 one after the other.
        bool isTooEarly = (normalShip == 2 && level <= 1) || (normalShip == 3 && level <= 2);
        return normalShip < 0 || isTooEarly ? Nothing : GetTypeForShip(normalShip);
    }

    /// <summary>
    /// Draws a merged ship, if chance allows one at all. Returns null for none, or if the player already flies the one
    /// that was drawn.
    /// </summary>
    static int? RollMergedShip(int currentShip)
    {
        List<int> mergedShips = BattleDrops.OwnedMergedShips;
        if (MatchRecords.IsRandomShipMatch() || currentShip < FirstShipForMergedShips || mergedShips.Count == 0)
            return null;
        if (GameRandom.Range(0f, 100) >= GetMergedShipChance())
            return null;
        int ship = GameRandom.Pick(mergedShips);
        return ship == currentShip ? null : ship;
    }
}
