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
        CampaignButton?.Clicked.SetOnlyListener(ClickCampaign);
        SettingsButton?.Clicked.SetOnlyListener(ClickSettings);
        AvatarButton?.Clicked.SetOnlyListener(ClickAvatar);
        NamePlateButton?.Clicked.SetOnlyListener(ClickAvatar);
        ShipButton?.Clicked.SetOnlyListener(ClickShip);
    }

    /// <summary>
    /// Opens the hangar with the ship that is shown here. The hangar's own button selects a ship with news, or the best
    /// one.
    /// </summary>
    static void ClickShip()
    {
        SoundManager.PlayClick();
        NextScreen.ShipInHangar = FavouriteShip.Shown.Ship;
        NextScreen.ShouldOpenHangarAtRedDot = false;
        LoadingOverlay.LoadScene(HomeEntries.Hangar.Scene);
    }

    /// <summary>
    /// Opens the map of the campaign. Once all levels are won, it shows the one where the player should win more stars.
    /// </summary>
    public void ClickCampaign()
    {
        OpenScreens.IsHomeOpen = false;
        SoundManager.PlayClick();
        int starLevel = NextStarLevel;
        if (starLevel > 0)
        {
            NextScreen.ShouldReturnToLevelMap = true;
            NextScreen.LevelOnMap = starLevel;
        }
        LoadingOverlay.LoadScene("CampaignMap");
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
            Avatars.GetPicture(Avatars.ChosenAvatar),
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
