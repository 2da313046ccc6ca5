namespace Vantorix.Game;

/// <summary>
/// Picks a random ship from those that the player owns. Better ships become more likely the more have dropped, and the
/// same ship rarely drops twice in a short time.
/// </summary>
public sealed class RandomShipPicker(List<int> unlockedShips)
{
    const float SameShipIntervalSeconds = 100;

    /// <summary>
    /// Weights of ships 1 to 10, by the number of ships dropped so far. Only the endless mode and matches use the first
    /// rows; other battles always use the last one.
    /// </summary>
    static readonly float[][] Weights =
    [
        [100, 100, 100, 90, 80, 70, 60, 50, 40, 30],
        [100, 100, 100, 100, 90, 90, 90, 80, 80, 70],
        [100, 100, 100, 100, 100, 110, 110, 120, 120, 120],
        [100, 100, 100, 110, 120, 130, 140, 150, 160, 170],
    ];

    /// <summary>Returns the ship's number, or -1 for none.</summary>
    public int PickShipToDrop(int currentShip)
    {
        int ship = DrawShipByWeight();
        if (ship < 0 || ship == currentShip || !IsShipDue(ship))
            return -1;
        float now = (float)Time.SinceSceneLoaded;
        GameState.DroppedShipCount++;
        GameState.ShipDropTimes[ship - 1] = now;
        GameState.LastShipDropTime = now;
        return ship;
    }

    /// <summary>Returns the ship's number, or -1 for none.</summary>
    int DrawShipByWeight()
    {
        int best = unlockedShips.FindLastIndex(static owned => owned > 0);
        if (best < 0)
            return -1;
        float[] weights = [.. CurrentWeights()[..(best + 1)]];
        float bonusPercent =
            BattleManager.Instance.ShipDropTalentBonus
            + PilotManager.Instance.SkillBonuses[(int)PilotSkill.INCREASE_STRONG_SHIP];
        weights[best] *= 1 + bonusPercent / 100;
        SpreadWeightsOfMissingShips(weights);
        float drawn = GameRandom.Range(0f, weights.Sum());
        for (int ship = 0; ship <= best; ship++)
        {
            drawn -= weights[ship];
            if (drawn < 0)
                return ship + 1;
        }
        return best + 1;
    }

    static float[] CurrentWeights()
    {
        bool usesFirstRows = BattleManager.Instance.GetGameMode() is GamePlayMode.Endless or GamePlayMode.PVP;
        int row = Weights.Length - 1;
        if (usesFirstRows)
            row = Math.Min(GameState.DroppedShipCount, row);
        return BattleManager.Instance.IsPvP
            ? [.. Weights[row].Select((weight, index) => weight - 2 * (row + 1) * (index + 1) * WinningsShare)]
            : Weights[row];
    }

    /// <summary>
    /// How much the player has won in matches today, from 0 to 1. The more it is, the less often good ships drop.
    /// </summary>
    static float WinningsShare => Math.Clamp(BetWinnings.WonToday / Math.Max(1, BetWinnings.FeeThreshold), 0, 1);

    /// <summary>Spreads the weight of each ship that the player lacks over the weaker ones.</summary>
    void SpreadWeightsOfMissingShips(float[] weights)
    {
        for (int ship = weights.Length - 1; ship > 0; ship--)
        {
            if (unlockedShips[ship] > 0)
                continue;
            for (int weaker = 0; weaker < ship; weaker++)
                weights[weaker] += weights[ship] / ship;
            weights[ship] = 0;
        }
    }

    static bool IsShipDue(int ship)
    {
        float now = (float)Time.SinceSceneLoaded;
        float sinceAnyShip = now - GameState.LastShipDropTime;
        float interval = GameState.DroppedShipCount > 0 ? 20 : 30;
        if (BattleManager.Instance.IsPvP)
            interval += Math.Clamp(BetWinnings.WonToday / 1.5f, 0, 15) - 5;
        int maxDrops = RemoteSettings.Instance.GetInt(RemoteConfigKey.bonusShipLimitMax);
        if (GameState.ShipDropCounts[ship - 1] >= maxDrops)
            return false;
        // The more of the interval has passed, the more likely is the next ship.
        bool hasDroppedShip = GameState.LastShipDropTime >= 0;
        if (hasDroppedShip && sinceAnyShip <= interval && GameRandom.Range(0f, interval) > sinceAnyShip)
            return false;
        float lastDrop = GameState.ShipDropTimes[ship - 1];
        return lastDrop <= 0 || now - lastDrop > SameShipIntervalSeconds || GameRandom.Range(0, 100) <= sinceAnyShip;
    }
}
