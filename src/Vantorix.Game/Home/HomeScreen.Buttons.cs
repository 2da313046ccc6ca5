namespace Vantorix.Game;

// The buttons that are available from the first day. All others are defined in HomeEntries.
public partial class HomeScreen
{
    public Button? CampaignButton;
    public Button? SettingsButton;
    public Button? ShipButton;
    public Button? AvatarButton;
    public Button? NamePlateButton;

    void BindButtons()
    {
        CampaignButton?.OnClick.SetOnlyListener(ClickCampaign);
        SettingsButton?.OnClick.SetOnlyListener(ClickSettings);
        AvatarButton?.OnClick.SetOnlyListener(ClickAvatar);
        NamePlateButton?.OnClick.SetOnlyListener(ClickAvatar);
        ShipButton?.OnClick.SetOnlyListener(ClickShip);
    }

    /// <summary>
    /// Opens the hangar with the ship that is shown here. The hangar's own button selects a ship with news, or the best
    /// one.
    /// </summary>
    static void ClickShip()
    {
        SoundManager.PlayClick();
        GameSession.ShipToShowInHangar = FavouriteShip.Shown.Ship;
        GameSession.ShouldOpenHangarAtRedDot = false;
        LoadingOverlay.LoadScene(HomeEntries.Hangar.Scene);
    }

    public void ClickCampaign()
    {
        GameSession.IsHomeScreenOpen = false;
        SoundManager.PlayClick();
        int starLevel = NextStarLevel;
        if (starLevel > 0)
        {
            GameSession.ShouldReturnToLevelMap = true;
            GameSession.LevelToShowOnMap = starLevel;
        }
        LoadingOverlay.LoadScene("ChoseLevel");
    }

    /// <summary>Opens the player's profile card. Players without a name have to choose one first.</summary>
    public void ClickAvatar()
    {
        SoundManager.PlayClick();
        PlayerNamePopup.EnsureName(ShowProfile);
    }

    static void ShowProfile() =>
        PopupManager.Instance.ShowPlayerCard(
            OwnProfile.Create(),
            Avatars.PictureOf(Avatars.ChosenAvatar),
            isOwnCard: true
        );

    public void ClickPower()
    {
        SoundManager.PlayClick();
        CombatPowerInfoPopup.Instance.Show();
    }

    public void ClickSettings()
    {
        SoundManager.PlayClick();
        SettingsPopup.Instance.Show();
    }
}
