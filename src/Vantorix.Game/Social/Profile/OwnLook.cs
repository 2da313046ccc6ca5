namespace Vantorix.Game;

/// <summary>
/// What others see of the player. Screens that show it have to be updated when the player has changed it on the player
/// card, which opens over them.
/// </summary>
static class OwnLook
{
    readonly record struct Look(string Name, int Avatar, (int Ship, int Skin) Ship);

    static Look CurrentLook => new(ProgressStore.GetPlayerName(""), Avatars.ChosenAvatar, FavouriteShip.Shown);

    /// <summary>Calls the action when the screen is in front again and the player has changed something.</summary>
    public static void RefreshWhenOwnLookChanges(this GameObject screen, Action show)
    {
        Look shownLook = CurrentLook;
        screen.Add<RefreshWhenUncovered>().Refresh = () =>
        {
            if (shownLook == CurrentLook)
                return;
            shownLook = CurrentLook;
            show();
        };
    }
}
