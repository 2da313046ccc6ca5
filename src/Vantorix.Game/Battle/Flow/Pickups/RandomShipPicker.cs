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
        BattleDrops.DroppedShipCount++;
        BattleDrops.ShipDropTimes[ship] = now;
        BattleDrops.LastShipDropTime = now;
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

    /// <summary>
    /// Returns the weights for the next drop. Some modes lower those of strong ships. In the last row, ship 10 then
    /// loses up to 80 of its 170, and ship 1 only 8 of its 100.
    /// </summary>
    static ShipTable<float> GetCurrentWeights()
    {
        DropRules rules = BattleManager.Instance.Mode.DropRules;
        int row = Weights.Length - 1;
        if (rules.WeakShipsFirst)
            row = Math.Min(BattleDrops.DroppedShipCount, row);
        int lossPerShip = 2 * (row + 1);
        return [.. Weights[row].Select((weight, index) => weight - lossPerShip * (index + 1) * rules.StrongShipRarity)];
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

    /// <summary>Returns whether the ship may drop now.</summary>
    static bool IsShipDue(int ship)
    {
        int maxDrops = RemoteSettings.Instance.GetInt(RemoteSettingKey.bonusShipLimitMax);
        if (BattleDrops.ShipDropCounts[ship] >= maxDrops)
            return false;
        float now = (float)Time.SecondsSinceSceneLoaded;
        float sinceAnyShip = now - BattleDrops.LastShipDropTime;
        if (!RollAnyShip(sinceAnyShip))
            return false;
        float lastDrop = BattleDrops.ShipDropTimes[ship];
        bool isFirstTime = lastDrop <= 0;
        if (isFirstTime || now - lastDrop > SameShipIntervalSeconds)
            return true;
        // The same ship again needs more luck, but is likelier the longer no ship has dropped at all.
        return GameRandom.Range(0, 100) <= sinceAnyShip;
    }

    /// <summary>
    /// Decides at random whether any ship may drop. The more of the interval between two ships has passed, the more
    /// likely it is, and after it, it is certain.
    /// </summary>
    static bool RollAnyShip(float sinceAnyShip)
    {
        DropTimes times = BattleManager.Instance.Mode.DropRules.Times;
        float interval = BattleDrops.DroppedShipCount > 0 ? times.NextShip : times.FirstShip;
        bool isIntervalOver = sinceAnyShip > interval || BattleDrops.LastShipDropTime < 0;
        return isIntervalOver || GameRandom.Range(0f, interval) <= sinceAnyShip;
    }
}
