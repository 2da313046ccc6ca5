namespace Vantorix.Game;

/// <summary>The ship that stands on the home screen and on the player's card, in the skin that it wears.</summary>
public static class FavouriteShip
{
    /// <summary>0 while none is chosen.</summary>
    public static int Chosen => MGEncryptedData.GetInt(GAMESTATE.SELECT_FAVOURITE_SHIP);

    /// <summary>Until one is chosen, the best that is owned.</summary>
    public static (int Ship, int Skin) Shown
    {
        get
        {
            int ship = Chosen > 0 && Ships.CanFly(Chosen) ? Chosen
                : Enumerable.Range(1, SyncDataUtil.MAX_SHIP).LastOrDefault(static ship => ship > Ships.AlwaysOwned && Ships.CanFly(ship), 1);
            return (ship, Math.Max(0, SkinController.Worn(ship)));
        }
    }

    public static void Choose(int ship)
    {
        MGEncryptedData.SetInt(GAMESTATE.SELECT_FAVOURITE_SHIP, ship);
        MGEncryptedData.Save(false);
    }
}
