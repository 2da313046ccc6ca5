namespace Vantorix.Game;

/// <summary>
/// Picks a random ship from those that the player owns. Better ships become more likely the more have dropped, and the
/// same ship rarely drops twice in a short time.
/// </summary>
public sealed class RandomBonusManager(List<int> unlockedShips)
{
    const float RepeatInterval = 100;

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
    public int GetRandomShip(int currentShip)
    {
        int ship = RandomShip();
        if (ship < 0 || ship == currentShip || !IsDue(ship))
            return -1;
        float now = (float)Time.SinceSceneLoaded;
        GAMESTATE.turnPercentDropSpaceShip++;
        GAMESTATE.timePreviousDropShip = GAMESTATE.listTimeDropShip[ship - 1] = now;
        return ship;
    }

    static float[] CurrentWeights()
    {
        bool usesFirstRows = GameManager.Instance.GetGameMode() is GamePlayMode.Endless or GamePlayMode.PVP;
        int row = Weights.Length - 1;
        if (usesFirstRows)
            row = Math.Min(GAMESTATE.turnPercentDropSpaceShip, row);
        return GameManager.Instance.isPvP
            ? [.. Weights[row].Select((weight, index) => weight - 2 * (row + 1) * (index + 1) * WinningsShare)]
            : Weights[row];
    }

    /// <summary>
    /// How much the player has won in matches today, from 0 to 1. The more it is, the less often good ships drop.
    /// </summary>
    static float WinningsShare => Math.Clamp(BetWinnings.Won / Math.Max(1, BetWinnings.FeeFrom), 0, 1);

    /// <summary>The weights of missing ships are spread over the weaker ones.</summary>
    int RandomShip()
    {
        int best = unlockedShips.FindLastIndex(static owned => owned > 0);
        if (best < 0)
            return -1;
        float[] weights = [.. CurrentWeights()[..(best + 1)]];
        float bonusPercent =
            GameManager.Instance.talentLuckyValue
            + PilotManager.Instance.pilotIndex[(int)PilotSkill.INCREASE_STRONG_SHIP];
        weights[best] *= 1 + bonusPercent / 100;
        for (int ship = best; ship > 0; ship--)
        {
            if (unlockedShips[ship] > 0)
                continue;
            for (int weaker = 0; weaker < ship; weaker++)
                weights[weaker] += weights[ship] / ship;
            weights[ship] = 0;
        }
        float drawn = Rng.Range(0f, weights.Sum());
        for (int ship = 0; ship <= best; ship++)
        {
            drawn -= weights[ship];
            if (drawn < 0)
                return ship + 1;
        }
        return best + 1;
    }

    static bool IsDue(int ship)
    {
        float now = (float)Time.SinceSceneLoaded;
        float sinceAnyShip = now - GAMESTATE.timePreviousDropShip;
        float interval = GAMESTATE.turnPercentDropSpaceShip > 0 ? 20 : 30;
        if (GameManager.Instance.isPvP)
            interval += Math.Clamp(BetWinnings.Won / 1.5f, 0, 15) - 5;
        int maxDrops = RemoteConfigManager.Instance.GetIntValue(RemoteConfigKey.bonusShipLimitMax);
        if (GAMESTATE.turnDropSpaceShip[ship - 1] >= maxDrops)
            return false;
        // The more of the interval has passed, the more likely is the next ship.
        bool hasDroppedShip = GAMESTATE.timePreviousDropShip >= 0;
        if (hasDroppedShip && sinceAnyShip <= interval && Rng.Range(0f, interval) > sinceAnyShip)
            return false;
        float lastDrop = GAMESTATE.listTimeDropShip[ship - 1];
        return lastDrop <= 0 || now - lastDrop > RepeatInterval || Rng.Range(0, 100) <= sinceAnyShip;
    }
}
