namespace Vantorix.Game;

/// <summary>For screens that show the player among others: his card opens over them, and there he chooses another name, picture or ship.</summary>
static class OwnLook
{
    static (string Name, int Face, (int, int) Ship) Now => (SyncDataUtil.GetNameUser(""), Avatars.Own, FavouriteShip.Shown);

    public static void WhenOwnLookChanges(this GameObject screen, Action show)
    {
        (string, int, (int, int)) shown = Now;
        screen.Add<LooksAgain>().Look = () =>
        {
            if (shown == Now)
                return;
            shown = Now;
            show();
        };
    }
}
