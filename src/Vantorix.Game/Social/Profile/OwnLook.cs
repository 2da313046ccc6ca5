namespace Vantorix.Game;

/// <summary>
/// Updates screens that show the player among others, after the player has changed the name, avatar or ship on the card
/// that opens over them.
/// </summary>
static class OwnLook
{
    static (string Name, int Face, (int, int) Ship) CurrentLook =>
        (ProgressStore.GetPlayerName(""), Avatars.OwnAvatar, FavouriteShip.Shown);

    public static void WhenOwnLookChanges(this GameObject screen, Action show)
    {
        (string, int, (int, int)) shown = CurrentLook;
        screen.Add<RefreshWhenUncovered>().Refresh = () =>
        {
            if (shown == CurrentLook)
                return;
            shown = CurrentLook;
            show();
        };
    }
}
