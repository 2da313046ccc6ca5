namespace Vantorix.Game;

/// <summary>The ship that stands on the home screen and on the player's card, in the skin that it wears.</summary>
public static class FavouriteShip
{
    /// <summary>0 while none is chosen.</summary>
    public static int Chosen => MGEncryptedData.GetInt(GAMESTATE.SELECT_FAVOURITE_SHIP);

    /// <summary>Until one is chosen, the best that is owned.</summary>
    public static (int Ship, int Skin) Shown => Among(Ships.CanFly);

    /// <summary>A lent one does not fly there.</summary>
    public static int ShownInMatches => Among(Ships.IsOwned).Ship;

    static (int Ship, int Skin) Among(Predicate<int> has)
    {
        if (Chosen > 0 && has(Chosen))
            return (Chosen, Math.Max(0, MGEncryptedData.GetInt(GAMESTATE.SELECT_FAVOURITE_SKIN)));
        int best = Enumerable.Range(1, GameNumbers.MAX_SHIP).LastOrDefault(ship => ship > Ships.AlwaysOwned && has(ship), 1);
        return (best, SkinController.Worn(best));
    }

    /// <summary>Also when it has another skin on than before.</summary>
    public static void Choose(int ship)
    {
        MGEncryptedData.SetInt(GAMESTATE.SELECT_FAVOURITE_SHIP, ship);
        MGEncryptedData.SetInt(GAMESTATE.SELECT_FAVOURITE_SKIN, SkinController.Worn(ship));
        MGEncryptedData.Save(false);
    }
}
