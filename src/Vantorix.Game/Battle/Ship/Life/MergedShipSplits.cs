namespace Vantorix.Game;

/// <summary>
/// Saves a merged ship from its first two deaths in a battle: it becomes each of the two ships that it consists of.
/// </summary>
public sealed class MergedShipSplits(PlayerShip ship)
{
    /// <summary>
    /// How often each merged ship has split in this battle, and whether it became its first half the last time.
    /// </summary>
    readonly ShipTable<(int Count, bool IsFirstHalf)> splits = new(GameNumbers.ShipCount);

    /// <summary>
    /// Splits a merged ship: into a random half the first time, and into the other half the second time. Returns false
    /// if it has already been both, and for all other ships.
    /// </summary>
    internal bool TrySplit()
    {
        int mergedShip = ship.Controller.CurrentShip;
        if (!Ships.IsMerged(mergedShip))
            return false;
        (int count, bool isFirstHalf) = splits[mergedShip];
        if (count >= 2)
            return false;
        ship.ShowMergeFlash();
        SoundManager.Instance.PlayEffect(Sounds.DroneSpawn);
        ship.SafeZone.Activate();
        isFirstHalf = count == 0 ? GameRandom.Range(0, 2) == 0 : !isFirstHalf;
        splits[mergedShip] = (count + 1, isFirstHalf);
        (int first, int second) = Ships.GetParts(mergedShip);
        ship.ChangeShip(isFirstHalf ? first : second);
        return true;
    }
}
