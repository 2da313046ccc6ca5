namespace Vantorix.Game;

/// <summary>
/// Picks a random ship from those that the player owns. Better ships become more likely the more have dropped, and the
/// same ship rarely drops twice in a short time.
/// </summary>
/// <param name="unlockedShips">Whether the player can fly each ship.</param>
public sealed class RandomShipPicker(ShipTable<bool> unlockedShips)
{
    const float SameShipIntervalSeconds = 100;

    /// <summary>
    /// Weights of ships 1 to 10, by the number of ships dropped so far. Only modes with <see
    /// cref="DropRules.WeakShipsFirst"/> use the first rows; others always use the last one.
    /// </summary>
    static readonly ShipTable<float>[] Weights =
    [
        [100, 100, 100, 90, 80, 70, 60, 50, 40, 30],
        [100, 100, 100, 100, 90, 90, 90, 80, 80, 70],
        [100, 100, 100, 100, 100, 110, 110, 120, 120, 120],
        [100, 100, 100, 110, 120, 130, 140, 150, 160, 170],
    ];

    /// <summary>
    /// Picks a ship and counts it as dropped. Returns -1 if no ship drops this time.
    /// </summary>
    /// <param name="currentShip">The ship that the player flies. It does not drop.</param>
    public int PickShipToDrop(int currentShip)
    {
        int ship = PickShipByWeight();
        if (ship < 0 || ship == currentShip || !IsShipDue(ship))
            return -1;
        float now = (float)Time.SecondsSinceSceneLoaded;
        DropCounters.DroppedShipCount++;
        DropCounters.ShipDropTimes[ship] = now;
        DropCounters.LastShipDropTime = now;
        return ship;
    }

    /// <summary>Returns -1 if the player owns no ship.</summary>
    int PickShipByWeight()
    {
        int best = unlockedShips.Count;
        while (best > 0 && !unlockedShips[best])
            best--;
        if (best == 0)
            return -1;
        ShipTable<float> weights = [.. GetCurrentWeights().Take(best)];
        float bonusPercent =
            Talent.Of(TalentId.LuckyShip).Bonus + PilotManager.Instance.SkillBonuses[(int)PilotSkill.StrongShipDrop];
        weights[best] *= 1 + bonusPercent / 100;
        SpreadMissingShipWeights(weights);
        float roll = GameRandom.Range(0f, weights.Sum());
        for (int ship = 1; ship <= best; ship++)
        {
            roll -= weights[ship];
            if (roll < 0)
                return ship;
        }
        return best;
    }

    /// <summary>Returns the weights for the next drop.</summary>
    static ShipTable<float> GetCurrentWeights()
    {
        DropRules rules = BattleManager.Instance.Mode.Drops;
        int row = Weights.Length - 1;
        if (rules.WeakShipsFirst)
            row = Math.Min(DropCounters.DroppedShipCount, row);
        return [.. Weights[row].Select((weight, index) => weight - 2 * (row + 1) * (index + 1) * rules.StrongShipLoss)];
    }

    /// <summary>Spreads the weight of each ship that the player lacks over the weaker ones.</summary>
    void SpreadMissingShipWeights(ShipTable<float> weights)
    {
        for (int ship = weights.Count; ship > 1; ship--)
        {
            if (unlockedShips[ship])
                continue;
            int weakerShips = ship - 1;
            for (int weaker = 1; weaker <= weakerShips; weaker++)
                weights[weaker] += weights[ship] / weakerShips;
            weights[ship] = 0;
        }
    }

    /// <summary>
    /// Returns whether the ship may drop now. This is partly random, and depends on when this ship and any ship last
    /// dropped.
    /// </summary>
    static bool IsShipDue(int ship)
    {
        float now = (float)Time.SecondsSinceSceneLoaded;
        float sinceAnyShip = now - DropCounters.LastShipDropTime;
        DropTimes times = BattleManager.Instance.Mode.Drops.Times;
        float interval = DropCounters.DroppedShipCount > 0 ? times.NextShip : times.FirstShip;
        int maxDrops = RemoteSettings.Instance.GetInt(RemoteSettingKey.bonusShipLimitMax);
        if (DropCounters.ShipDropCounts[ship] >= maxDrops)
            return false;
        // The more of the interval has passed, the more likely is the next ship.
        bool hasDroppedShip = DropCounters.LastShipDropTime >= 0;
        if (hasDroppedShip && sinceAnyShip <= interval && GameRandom.Range(0f, interval) > sinceAnyShip)
            return false;
        float lastDrop = DropCounters.ShipDropTimes[ship];
        return lastDrop <= 0 || now - lastDrop > SameShipIntervalSeconds || GameRandom.Range(0, 100) <= sinceAnyShip;
    }
}
