namespace Vantorix.Game;

/// <summary>
/// Recommends a stronger ship to players who are stuck at a campaign level: at the fifth start, and then after every
/// seventh loss in a row. At the sixth start, it recommends a skin. All counts begin anew when the game is restarted.
/// </summary>
public static class ShipRecommender
{
    /// <summary>What all methods return instead of a ship if there is none to recommend.</summary>
    public const int NoShip = 0;

    // A level's fifth and sixth start.
    const int ShipOfferStart = 5;
    const int SkinOfferStart = 6;
    const int LossesPerOffer = 7;
    const int FirstShipForSale = 4;
    const int LastOfferedShip = 10;

    const int ShipForFirstLevels = 3;

    /// <summary>After this many levels, the next ship is required.</summary>
    const int LevelsPerShip = 10;
    const int LastLevel = 100;

    /// <summary>The campaign levels from which ships 4 to 10 are offered after a victory.</summary>
    static readonly int[] OfferLevels = [9, 17, 25, 33, 41, 53, 65];

    static readonly Dictionary<int, int> startsByLevel = [];
    static readonly Dictionary<int, int> lossesByLevel = [];

    /// <summary>Whether losses count. They do so as soon as any level has been started five times.</summary>
    static bool isCountingLosses;

    /// <summary>
    /// Whether the current battle is the start at which a skin is offered. The result of that battle does not count.
    /// </summary>
    static bool isSkinOfferStart;

    static ShipRecommender() =>
        World.OnReset(static () =>
        {
            startsByLevel.Clear();
            lossesByLevel.Clear();
            isCountingLosses = false;
            isSkinOfferStart = false;
        });

    public static int GetBestOwnedShip() => Enumerable.Range(1, LastOfferedShip).LastOrDefault(Ships.IsOwned);

    /// <summary>
    /// Returns the ship that the level requires, or <see cref="NoShip"/> if the player has one that is as good.
    /// </summary>
    public static int FindStrongerShipFor(int level, int difficulty)
    {
        if (level > LastLevel)
            return NoShip;
        // Harder difficulties require a better ship at the same level.
        int steps =
            difficulty == Difficulties.Normal
                ? level / LevelsPerShip
                : (level - 1) / LevelsPerShip + difficulty - Difficulties.Normal;
        int ship = Math.Min(ShipForFirstLevels + steps, LastOfferedShip);
        return ship >= FirstShipForSale && ship > GetBestOwnedShip() ? ship : NoShip;
    }

    /// <summary>Call this when a battle starts. Returns a ship at the fifth start of the level only.</summary>
    public static int CountStartAndRecommendShip(int level, int difficulty)
    {
        int starts = startsByLevel.GetValueOrDefault(level) + 1;
        startsByLevel[level] = starts;
        isSkinOfferStart = false;
        if (starts != ShipOfferStart)
            return NoShip;
        isCountingLosses = true;
        return FindStrongerShipFor(level, difficulty);
    }

    /// <summary>
    /// Call this after <see cref="CountStartAndRecommendShip"/>. At the sixth start, it returns a skin that can be
    /// bought for one of the player's ships. Otherwise, both numbers are 0.
    /// </summary>
    public static (int Ship, int Skin) RecommendSkinOnStart(int level)
    {
        isSkinOfferStart = startsByLevel.GetValueOrDefault(level) == SkinOfferStart;
        if (!isSkinOfferStart)
            return default;
        lossesByLevel[level] = 0;
        (int Ship, int Skin)[] offers =
        [
            .. Enumerable
                .Range(1, LastOfferedShip)
                .Where(Ships.IsOwned)
                .Select(static ship => (Ship: ship, Skin: FindSkinForSale(ship)))
                .Where(static offer => offer.Skin > 0),
        ];
        return offers.Length > 0 ? GameRandom.Pick(offers) : default;
    }

    /// <summary>Returns the first skin that has a price and is not owned yet, or 0.</summary>
    static int FindSkinForSale(int ship) =>
        Enumerable
            .Range(1, Skins.MergedSkin - 1)
            .FirstOrDefault(skin =>
                !Skins.IsOwned(ship, skin) && Skins.GetPrice(ship, skin) != null && Skins.MeetsRequirements(ship, skin)
            );

    /// <summary>Call this when a battle has ended. Returns a ship after every seventh loss in a row.</summary>
    public static int CountResultAndRecommendShip(int level, int difficulty, bool isWin)
    {
        if (!isCountingLosses || isSkinOfferStart)
            return NoShip;
        int losses = isWin ? 0 : lossesByLevel.GetValueOrDefault(level) + 1;
        lossesByLevel[level] = losses;
        bool isOfferDue = !isWin && losses % LossesPerOffer == 0;
        return isOfferDue ? FindStrongerShipFor(level, difficulty) : NoShip;
    }

    /// <summary>
    /// Returns the first ship for the player's level that is not owned and has not been offered yet. Returns <see
    /// cref="NoShip"/> if there is none, or if the player cannot afford it.
    /// </summary>
    public static int FindAffordableNewShip()
    {
        int ship = Enumerable
            .Range(FirstShipForSale, LastOfferedShip - FirstShipForSale + 1)
            .FirstOrDefault(static ship =>
                !Ships.IsOwned(ship)
                && ProtectedData.Get(SaveKeys.CampaignLevel) >= OfferLevels[ship - FirstShipForSale]
                && SaveData.GetInt(GetOfferedKey(ship)) == 0
            );
        return ship != NoShip && Purchase.CanAfford(ShipPrices.GetShipPrice(ship)) ? ship : NoShip;
    }

    public static void MarkOffered(int ship) => SaveData.SetInt(GetOfferedKey(ship), 1);

    static string GetOfferedKey(int ship) => "ShipRecommendNew" + ship;
}
