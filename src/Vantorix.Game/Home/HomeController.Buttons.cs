namespace Vantorix.Game;

// The buttons that are available from the first day. All others are defined in HomeEntries.
public partial class HomeController
{
    public Button? btnSingleplayer;
    public Button? btnSetting;
    public Button? btnShip;
    public Button? btnAvatar;
    public Button? btnPlate;

    void BindButtons()
    {
        btnSingleplayer?.OnClick.Set(ClickSingleplayer);
        btnSetting?.OnClick.Set(ClickSetting);
        btnAvatar?.OnClick.Set(ClickAvatar);
        btnPlate?.OnClick.Set(ClickAvatar);
        btnShip?.OnClick.Set(ClickShip);
    }

    /// <summary>
    /// Opens the hangar with the ship that is shown here. The hangar's own button selects a ship with news, or the best
    /// one.
    /// </summary>
    static void ClickShip()
    {
        SoundManager.PlayClick();
        ItemManager.shipRecommend = FavouriteShip.Shown.Ship;
        ItemManager.clickUpgradeHome = 2;
        WaitScene.LoadScene(HomeEntries.Hangar.Scene);
    }

    public void ClickSingleplayer()
    {
        ItemManager.isHome = false;
        SoundManager.PlayClick();
        if (CampaignEnd.IsReached && CampaignEnd.NextLevelWithMissingStars is > 0 and var starLevel)
        {
            ItemManager.isBackSelectLV = true;
            ItemManager.levelShowRecommend = starLevel;
        }
        WaitScene.LoadScene("ChoseLevel");
    }

    /// <summary>Opens the player's profile card. Players without a name have to choose one first.</summary>
    public void ClickAvatar()
    {
        SoundManager.PlayClick();
        UIInputName.EnsureName(ShowCard);
    }

    static void ShowCard() =>
        PopupManager.Instance.Show_Profile(OwnProfile.Create(), Avatars.Picture(Avatars.Own), true);

    public void ClickPower()
    {
        SoundManager.PlayClick();
        PanelCPInfo.Instance.Show();
    }

    public void ClickSetting()
    {
        SoundManager.PlayClick();
        UISetting.Instance.Show();
    }
}
