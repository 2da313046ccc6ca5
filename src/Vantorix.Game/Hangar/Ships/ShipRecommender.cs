namespace Vantorix.Game;

/// <summary>
/// Watches how often a campaign level is begun and lost in this run, and names a stronger ship when the player is stuck:
/// at the fifth start, and at every seventh loss in a row.
/// </summary>
public static class ShipRecommender
{
    public const int None = -1;

    const int StartsBefore = 4, LossesBefore = 7, FirstBought = 4, LastOffered = 10;

    /// <summary>On the easiest difficulty each ten levels ask for the next ship; each harder one a ship earlier.</summary>
    const int FirstShip = 3, LevelsEach = 10, LastLevel = 100;

    /// <summary>After a win: the campaign levels from which ships 4 to 10 are shown.</summary>
    static readonly int[] ShownFrom = [9, 17, 25, 33, 41, 53, 65];

    static readonly Dictionary<int, int> starts = [], losses = [];
    static bool hasRecommended;

    static ShipRecommender() => World.OnReset(static () =>
    {
        starts.Clear();
        losses.Clear();
        hasRecommended = false;
    });

    public static int GetMaxOwnedShipIndex() => Enumerable.Range(1, LastOffered).LastOrDefault(Ships.IsOwned);

    /// <summary>The ship that the level asks for, if the player has none as good.</summary>
    public static int GetSuitableShip(int level, int difficulty)
    {
        int steps = difficulty == 0 ? level / LevelsEach : (level - 1) / LevelsEach + Math.Min(difficulty, 2);
        int ship = Math.Min(FirstShip + steps, LastOffered);
        return level <= LastLevel && ship >= FirstBought && ship > GetMaxOwnedShipIndex() ? ship : None;
    }

    /// <summary>A battle of that level begins.</summary>
    public static int GetRecommendShipOnStart(int level, int difficulty)
    {
        int before = starts.GetValueOrDefault(level);
        starts[level] = before + 1;
        if (before != StartsBefore)
            return None;
        hasRecommended = true;
        return GetSuitableShip(level, difficulty);
    }

    /// <summary>A battle of that level has ended.</summary>
    public static int GetRecommendShip(int level, int difficulty, bool isWin)
    {
        if (!hasRecommended)
            return None;
        losses[level] = isWin ? 0 : losses.GetValueOrDefault(level) + 1;
        return !isWin && losses[level] % LossesBefore == 0 ? GetSuitableShip(level, difficulty) : None;
    }

    /// <summary>The next ship that is open, not yet owned and never offered before, once it can be paid. 0 for none.</summary>
    public static int FindAffordable()
    {
        int ship = Enumerable.Range(FirstBought, LastOffered - FirstBought + 1).FirstOrDefault(static ship =>
            !Ships.IsOwned(ship) && DecodeData.Get(GAMESTATE.LEVEL) >= ShownFrom[ship - FirstBought] && MGEncryptedData.GetInt(SeenKey(ship)) == 0);
        return ship > 0 && Purchase.Affords(ShipPrices.Ship(ship)) ? ship : 0;
    }

    public static void MarkOffered(int ship) => MGEncryptedData.SetInt(SeenKey(ship), 1);

    static string SeenKey(int ship) => "ShipRecommendNew" + ship;
}
