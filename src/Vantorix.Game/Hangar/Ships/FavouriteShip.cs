namespace Vantorix.Game;

/// <summary>The ship on the home screen and on the player's card, with its skin.</summary>
public static class FavouriteShip
{
    /// <summary>The chosen ship, or 0.</summary>
    public static int Chosen => MGEncryptedData.GetInt(SaveKeys.SELECT_FAVOURITE_SHIP);

    /// <summary>The chosen ship, or the best one available if none is chosen.</summary>
    public static (int Ship, int Skin) Shown => ChosenOrBest(Ships.IsAvailable);

    /// <summary>The same for matches, where borrowed ships cannot fly.</summary>
    public static int ShownInMatches => ChosenOrBest(Ships.IsOwned).Ship;

    static (int Ship, int Skin) ChosenOrBest(Predicate<int> has)
    {
        if (Chosen > 0 && has(Chosen))
            return (Chosen, Math.Max(0, MGEncryptedData.GetInt(SaveKeys.SELECT_FAVOURITE_SKIN)));
        int best = Enumerable
            .Range(1, GameNumbers.MAX_SHIP)
            .LastOrDefault(ship => ship > Ships.AlwaysOwned && has(ship), 1);
        return (best, ItemManager.GetSkinActive(best));
    }

    /// <summary>Stores the ship together with the skin that it wears.</summary>
    public static void Choose(int ship)
    {
        MGEncryptedData.SetInt(SaveKeys.SELECT_FAVOURITE_SHIP, ship);
        MGEncryptedData.SetInt(SaveKeys.SELECT_FAVOURITE_SKIN, ItemManager.GetSkinActive(ship));
        MGEncryptedData.Save(false);
    }
}
