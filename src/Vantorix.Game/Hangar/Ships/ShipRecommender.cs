namespace Vantorix.Game;

/// <summary>
/// Watches how often a campaign level is begun and lost in this run, and names a stronger ship when the player is stuck:
/// at the fifth start, and at every seventh loss in a row.
/// </summary>
public static class ShipRecommender
{
    public const int None = -1;

    const int StartsBefore = 4, StartOfSkin = 6, LossesBefore = 7, FirstBought = 4, LastOffered = 10;

    /// <summary>On the easiest difficulty each ten levels ask for the next ship; each harder one a ship earlier.</summary>
    const int FirstShip = 3, LevelsEach = 10, LastLevel = 100;

    /// <summary>After a win: the campaign levels from which ships 4 to 10 are shown.</summary>
    static readonly int[] ShownFrom = [9, 17, 25, 33, 41, 53, 65];

    static readonly Dictionary<int, int> starts = [], losses = [];
    static bool hasRecommended, hasShownSkin;

    static ShipRecommender() => World.OnReset(static () =>
    {
        starts.Clear();
        losses.Clear();
        hasRecommended = hasShownSkin = false;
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
        hasShownSkin = false;
        if (before != StartsBefore)
            return None;
        hasRecommended = true;
        return GetSuitableShip(level, difficulty);
    }

    /// <summary>
    /// Asked after <see cref="GetRecommendShipOnStart"/>. At the sixth start: a skin that the player can buy for one of his
    /// ships. Ship 0 for none. How that battle ends is not counted.
    /// </summary>
    public static (int Ship, int Skin) GetRecommendSkin(int level)
    {
        hasShownSkin = starts.GetValueOrDefault(level) == StartOfSkin;
        if (!hasShownSkin)
            return default;
        losses[level] = 0;
        (int Ship, int Skin)[] offered = [.. Enumerable.Range(1, LastOffered).Where(Ships.IsOwned).Select(static ship => (ship, NextSkin(ship))).Where(static offer => offer.Item2 > 0)];
        return offered.Length > 0 ? Rng.Pick(offered) : default;
    }

    /// <summary>The first that has a price and is not owned yet; 0 for none.</summary>
    static int NextSkin(int ship) => Enumerable.Range(1, Skins.Merged - 1)
        .FirstOrDefault(skin => !Skins.IsOwned(ship, skin) && Skins.Cost(ship, skin) != null && Skins.MeetsDemands(ship, skin));

    /// <summary>A battle of that level has ended.</summary>
    public static int GetRecommendShip(int level, int difficulty, bool isWin)
    {
        if (!hasRecommended || hasShownSkin)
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
