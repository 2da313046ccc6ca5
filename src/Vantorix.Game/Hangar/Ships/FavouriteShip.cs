namespace Vantorix.Game;

/// <summary>The ship on the home screen and on the player's card, with its skin.</summary>
public static class FavouriteShip
{
    /// <summary>The chosen ship, or 0.</summary>
    public static int Chosen => SaveData.GetInt(SaveKeys.FavouriteShip);

    /// <summary>The chosen ship, or the best one available if none is chosen.</summary>
    public static (int Ship, int Skin) Shown => GetChosenOrBest(Ships.IsAvailable);

    /// <summary>The same for matches, where borrowed ships cannot fly.</summary>
    public static int ShownInMatches => GetChosenOrBest(Ships.IsOwned).Ship;

    static (int Ship, int Skin) GetChosenOrBest(Predicate<int> canFly)
    {
        if (Chosen > 0 && canFly(Chosen))
            return (Chosen, Math.Max(0, SaveData.GetInt(SaveKeys.FavouriteSkin)));
        int best = Enumerable
            .Range(1, GameNumbers.ShipCount)
            .LastOrDefault(ship => ship > Ships.StarterShipCount && canFly(ship), 1);
        return (best, EquippedLooks.GetSkin(best));
    }

    /// <summary>Stores the ship together with the skin that it wears.</summary>
    public static void Choose(int ship)
    {
        SaveData.SetInt(SaveKeys.FavouriteShip, ship);
        SaveData.SetInt(SaveKeys.FavouriteSkin, EquippedLooks.GetSkin(ship));
        SaveData.Save();
    }
}
