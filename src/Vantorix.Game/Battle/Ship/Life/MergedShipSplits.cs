namespace Vantorix.Game;

/// <summary>
/// Saves a merged ship from its first two deaths in a battle: it becomes each of the two ships that it consists of.
/// </summary>
public sealed class MergedShipSplits(PlayerShip ship)
{
    /// <summary>The two ships that each merged ship consists of, starting with ship 11.</summary>
    [ByShip(from: Ships.FirstMergedShip)]
    static readonly (int First, int Second)[] Halves = [(3, 7), (2, 8), (4, 6), (5, 9)];

    /// <summary>
    /// How often each merged ship has split in this battle, and whether it became its first half the last time.
    /// </summary>
    readonly (int Count, bool IsFirstHalf)[] splits = new (int, bool)[Halves.Length];

    /// <summary>
    /// Splits a merged ship: into a random half the first time, and into the other half the second time. Returns false
    /// if it has already been both, and for all other ships.
    /// </summary>
    internal bool TrySplit()
    {
        int index = ship.Controller.CurrentShip - Ships.FirstMergedShip;
        if (index < 0 || index >= splits.Length)
            return false;
        (int count, bool isFirstHalf) = splits[index];
        if (count >= 2)
            return false;
        ship.ShowMergeFlash();
        SoundManager.SharedInstance.PlayEffect(Sounds.DroneSpawn);
        ship.SafeZone.Activate();
        isFirstHalf = count == 0 ? GameRandom.Range(0, 2) == 0 : !isFirstHalf;
        splits[index] = (count + 1, isFirstHalf);
        ship.ChangeShip(isFirstHalf ? Halves[index].First : Halves[index].Second);
        return true;
    }
}
