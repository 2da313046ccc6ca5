namespace Vantorix.Game;

/// <summary>Which ship a pickup contains.</summary>
public partial class Pickup
{
    const int NormalShipCount = 10;
    const int LastStarterShip = 3;

    /// <summary>Merged ships only drop while the player flies this ship or a later one.</summary>
    const int FirstIndexForMergedShips = ShipIndex.Ship6;

    /// <summary>
    /// Returns for each ship from 1 to 10 whether the player can fly it. Borrowed ships do not count in matches, where
    /// opponents are chosen by the ships that the player owns.
    /// </summary>
    public static bool[] GetUnlockedShipFlags(bool isMatch)
    {
        return [.. Enumerable.Range(1, NormalShipCount).Select(IsUnlocked)];

        bool IsUnlocked(int ship) =>
            ship <= LastStarterShip
            || CurrentBattle.IsSuperLeagueMatch
            || (isMatch ? Ships.IsOwned(ship) : Ships.IsAvailable(ship));
    }

    public static List<int> GetUnlockedShipIndices(bool isMatch)
    {
        bool[] unlocked = GetUnlockedShipFlags(isMatch);
        return [.. Enumerable.Range(0, unlocked.Length).Where(index => unlocked[index])];
    }

    /// <summary>Returns the chance of a merged ship in percent. It grows with the number of the current ship.</summary>
    public static float GetMergedShipChance()
    {
        int chance = 0;
        int lastIndex = Math.Min(
            PlayerController.Instance.CurrentShipIndex,
            GameNumbers.MergedShipDropBonuses.Length - 1
        );
        for (int index = FirstIndexForMergedShips; index <= lastIndex; index++)
            chance += GameNumbers.MergedShipDropBonuses[index];
        return chance * (1 + TechProgress.GetStrength(TechId.CaptainsCall) / 100);
    }

    /// <summary>Returns the pickup type of a random ship, or <see cref="Nothing"/>.</summary>
    public static int PickShipDrop(bool[] unlockedShipFlags, int currentShipIndex)
    {
        List<int> mergedShips = DropCounters.OwnedMergedShips;
        bool canDropMergedShip =
            !MatchRecords.IsRandomShipMatch()
            && PlayerController.Instance.CurrentShipIndex >= FirstIndexForMergedShips
            && mergedShips.Count > 0;
        if (canDropMergedShip && GameRandom.Range(0f, 100) < GetMergedShipChance())
        {
            int ship = GameRandom.Pick(mergedShips);
            if (PlayerController.Instance.CurrentShipIndex != ship - 1)
                return GetTypeForShip(ship);
        }
        int roll = new RandomShipPicker(unlockedShipFlags).PickShipToDrop(currentShipIndex + 1);
        int level = ProtectedData.Get(SaveKeys.CampaignLevel, 0);
        // Beginners meet ships 2 and 3 one after the other.
        bool isTooEarly = (roll == 2 && level <= 1) || (roll == 3 && level <= 2);
        return roll < 0 || isTooEarly ? Nothing : GetTypeForShip(roll);
    }
}
