namespace Vantorix.Game;

public partial class PopupManager
{
    /// <summary>
    /// Shows a player's card. If <paramref name="avatar"/> is null, it shows the avatar that the player has chosen.
    /// </summary>
    public void ShowPlayerCard(
        PlayerProfile player,
        Sprite? avatar,
        bool isOwnCard,
        string globalPlace = "--",
        string countryPlace = "--"
    ) =>
        PlayerCardPopup.Instance.Show(
            player,
            avatar ?? Avatars.GetPicture(isOwnCard ? Avatars.ChosenAvatar : player.Avatar),
            isOwnCard,
            globalPlace,
            countryPlace
        );
}
