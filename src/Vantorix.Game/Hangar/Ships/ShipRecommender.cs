namespace Vantorix.Game;

/// <summary>
/// Recommends a stronger ship to players who are stuck at a campaign level: at the fifth start, and after every seventh
/// loss in a row. The counts begin anew when the game is restarted.
/// </summary>
public static class ShipRecommender
{
    public const int NoShip = -1;

    const int StartsBeforeOffer = 4;
    const int SkinOfferStart = 6;
    const int LossesPerOffer = 7;
    const int FirstShipForSale = 4;
    const int LastOfferedShip = 10;

    /// <summary>Every ten levels require the next ship. Harder difficulties require it earlier.</summary>
    const int ShipForFirstLevels = 3;
    const int LevelsPerShip = 10;
    const int LastLevel = 100;

    /// <summary>The campaign levels from which ships 4 to 10 are offered after a victory.</summary>
    static readonly int[] OfferLevels = [9, 17, 25, 33, 41, 53, 65];

    static readonly Dictionary<int, int> startsByLevel = [];
    static readonly Dictionary<int, int> lossesByLevel = [];
    static bool hasRecommended;
    static bool hasOfferedSkin;

    static ShipRecommender() =>
        World.OnReset(static () =>
        {
            startsByLevel.Clear();
            lossesByLevel.Clear();
            hasRecommended = hasOfferedSkin = false;
        });

    public static int BestOwnedShip() => Enumerable.Range(1, LastOfferedShip).LastOrDefault(Ships.IsOwned);

    /// <summary>
    /// Returns the ship that the level requires, or <see cref="NoShip"/> if the player has one that is as good.
    /// </summary>
    public static int FindStrongerShipFor(int level, int difficulty)
    {
        int steps = difficulty == 0 ? level / LevelsPerShip : (level - 1) / LevelsPerShip + Math.Min(difficulty, 2);
        int ship = Math.Min(ShipForFirstLevels + steps, LastOfferedShip);
        return level <= LastLevel && ship >= FirstShipForSale && ship > BestOwnedShip() ? ship : NoShip;
    }

    /// <summary>Called when a battle at the level starts.</summary>
    public static int CountStartAndRecommendShip(int level, int difficulty)
    {
        int startsBefore = startsByLevel.GetValueOrDefault(level);
        startsByLevel[level] = startsBefore + 1;
        hasOfferedSkin = false;
        if (startsBefore != StartsBeforeOffer)
            return NoShip;
        hasRecommended = true;
        return FindStrongerShipFor(level, difficulty);
    }

    /// <summary>
    /// Called after <see cref="CountStartAndRecommendShip"/>. At the sixth start, returns a skin that can be bought for
    /// one of the player's ships. Otherwise the ship is 0. The result of such a battle is not counted.
    /// </summary>
    public static (int Ship, int Skin) RecommendSkinOnStart(int level)
    {
        hasOfferedSkin = startsByLevel.GetValueOrDefault(level) == SkinOfferStart;
        if (!hasOfferedSkin)
            return default;
        lossesByLevel[level] = 0;
        (int Ship, int Skin)[] offered =
        [
            .. Enumerable
                .Range(1, LastOfferedShip)
                .Where(Ships.IsOwned)
                .Select(static ship => (Ship: ship, Skin: FirstSkinForSale(ship)))
                .Where(static offer => offer.Skin > 0),
        ];
        return offered.Length > 0 ? GameRandom.Pick(offered) : default;
    }

    /// <summary>Returns the first skin that has a price and is not owned yet, or 0.</summary>
    static int FirstSkinForSale(int ship) =>
        Enumerable
            .Range(1, Skins.MergedSkin - 1)
            .FirstOrDefault(skin =>
                !Skins.IsOwned(ship, skin) && Skins.Cost(ship, skin) != null && Skins.MeetsRequirements(ship, skin)
            );

    /// <summary>Called when a battle at the level has ended.</summary>
    public static int CountResultAndRecommendShip(int level, int difficulty, bool isWin)
    {
        if (!hasRecommended || hasOfferedSkin)
            return NoShip;
        lossesByLevel[level] = isWin ? 0 : lossesByLevel.GetValueOrDefault(level) + 1;
        return !isWin && lossesByLevel[level] % LossesPerOffer == 0 ? FindStrongerShipFor(level, difficulty) : NoShip;
    }

    /// <summary>
    /// Returns the next available ship that is neither owned nor was offered before, or 0 if the player cannot afford
    /// it.
    /// </summary>
    public static int FindAffordableNewShip()
    {
        int ship = Enumerable
            .Range(FirstShipForSale, LastOfferedShip - FirstShipForSale + 1)
            .FirstOrDefault(static ship =>
                !Ships.IsOwned(ship)
                && ProtectedData.Get(SaveKeys.CampaignLevel) >= OfferLevels[ship - FirstShipForSale]
                && SaveData.GetInt(OfferedKey(ship)) == 0
            );
        return ship > 0 && Purchase.CanAfford(ShipPrices.Ship(ship)) ? ship : 0;
    }

    public static void MarkOffered(int ship) => SaveData.SetInt(OfferedKey(ship), 1);

    static string OfferedKey(int ship) => "ShipRecommendNew" + ship;
}
