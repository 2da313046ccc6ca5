namespace Vantorix.Game;

/// <summary>
/// Recommends a stronger ship to players who are stuck at a campaign level: at the fifth start, and after every seventh
/// loss in a row. The counts begin anew when the game is restarted.
/// </summary>
public static class ShipRecommender
{
    public const int None = -1;

    const int StartsBeforeOffer = 4;
    const int SkinOfferStart = 6;
    const int LossesPerOffer = 7;
    const int FirstBought = 4;
    const int LastOffered = 10;

    /// <summary>Every ten levels require the next ship. Harder difficulties require it earlier.</summary>
    const int FirstShip = 3;
    const int LevelsPerShip = 10;
    const int LastLevel = 100;

    /// <summary>The campaign levels from which ships 4 to 10 are offered after a victory.</summary>
    static readonly int[] OfferLevels = [9, 17, 25, 33, 41, 53, 65];

    static readonly Dictionary<int, int> starts = [];
    static readonly Dictionary<int, int> losses = [];
    static bool hasRecommended;
    static bool hasShownSkin;

    static ShipRecommender() =>
        World.OnReset(static () =>
        {
            starts.Clear();
            losses.Clear();
            hasRecommended = hasShownSkin = false;
        });

    public static int GetMaxOwnedShipIndex() => Enumerable.Range(1, LastOffered).LastOrDefault(Ships.IsOwned);

    /// <summary>
    /// Returns the ship that the level requires, or <see cref="None"/> if the player has one that is as good.
    /// </summary>
    public static int GetSuitableShip(int level, int difficulty)
    {
        int steps = difficulty == 0 ? level / LevelsPerShip : (level - 1) / LevelsPerShip + Math.Min(difficulty, 2);
        int ship = Math.Min(FirstShip + steps, LastOffered);
        return level <= LastLevel && ship >= FirstBought && ship > GetMaxOwnedShipIndex() ? ship : None;
    }

    /// <summary>Called when a battle at the level starts.</summary>
    public static int GetRecommendShipOnStart(int level, int difficulty)
    {
        int startsBefore = starts.GetValueOrDefault(level);
        starts[level] = startsBefore + 1;
        hasShownSkin = false;
        if (startsBefore != StartsBeforeOffer)
            return None;
        hasRecommended = true;
        return GetSuitableShip(level, difficulty);
    }

    /// <summary>
    /// Called after <see cref="GetRecommendShipOnStart"/>. At the sixth start, returns a skin that can be bought for
    /// one of the player's ships. Otherwise the ship is 0. The result of such a battle is not counted.
    /// </summary>
    public static (int Ship, int Skin) GetRecommendSkin(int level)
    {
        hasShownSkin = starts.GetValueOrDefault(level) == SkinOfferStart;
        if (!hasShownSkin)
            return default;
        losses[level] = 0;
        (int Ship, int Skin)[] offered =
        [
            .. Enumerable
                .Range(1, LastOffered)
                .Where(Ships.IsOwned)
                .Select(static ship => (Ship: ship, Skin: NextSkin(ship)))
                .Where(static offer => offer.Skin > 0),
        ];
        return offered.Length > 0 ? Rng.Pick(offered) : default;
    }

    /// <summary>Returns the first skin that has a price and is not owned yet, or 0.</summary>
    static int NextSkin(int ship) =>
        Enumerable
            .Range(1, Skins.Merged - 1)
            .FirstOrDefault(skin =>
                !Skins.IsOwned(ship, skin) && Skins.Cost(ship, skin) != null && Skins.MeetsRequirements(ship, skin)
            );

    /// <summary>Called when a battle at the level has ended.</summary>
    public static int GetRecommendShip(int level, int difficulty, bool isWin)
    {
        if (!hasRecommended || hasShownSkin)
            return None;
        losses[level] = isWin ? 0 : losses.GetValueOrDefault(level) + 1;
        return !isWin && losses[level] % LossesPerOffer == 0 ? GetSuitableShip(level, difficulty) : None;
    }

    /// <summary>
    /// Returns the next available ship that is neither owned nor was offered before, or 0 if the player cannot afford
    /// it.
    /// </summary>
    public static int FindAffordable()
    {
        int ship = Enumerable
            .Range(FirstBought, LastOffered - FirstBought + 1)
            .FirstOrDefault(static ship =>
                !Ships.IsOwned(ship)
                && DecodeData.Get(SaveKeys.LEVEL) >= OfferLevels[ship - FirstBought]
                && MGEncryptedData.GetInt(SeenKey(ship)) == 0
            );
        return ship > 0 && Purchase.CanAfford(ShipPrices.Ship(ship)) ? ship : 0;
    }

    public static void MarkOffered(int ship) => MGEncryptedData.SetInt(SeenKey(ship), 1);

    static string SeenKey(int ship) => "ShipRecommendNew" + ship;
}
