namespace Vantorix.Game;

/// <summary>
/// Updates screens that show the player among others, after the player has changed the name, avatar or ship on the card
/// that opens over them.
/// </summary>
static class OwnLook
{
    static (string Name, int Face, (int, int) Ship) Now =>
        (SyncDataUtil.GetNameUser(""), Avatars.Own, FavouriteShip.Shown);

    public static void WhenOwnLookChanges(this GameObject screen, Action show)
    {
        (string, int, (int, int)) shown = Now;
        screen.Add<RefreshWhenUncovered>().Look = () =>
        {
            if (shown == Now)
                return;
            shown = Now;
            show();
        };
    }
}
