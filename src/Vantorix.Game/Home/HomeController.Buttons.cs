namespace Vantorix.Game;

// The buttons that are available from the first day. All others are defined in HomeWays.
public partial class HomeController
{
    public Button? btnSingleplayer, btnSetting, btnShip, btnAvatar, btnPlate;

    void BindButtons()
    {
        btnSingleplayer?.OnClick.Set(ClickSingleplayer);
        btnSetting?.OnClick.Set(ClickSetting);
        btnAvatar?.OnClick.Set(ClickAvatar);
        btnPlate?.OnClick.Set(ClickAvatar);
        btnShip?.OnClick.Set(ClickShip);
    }

    /// <summary>Opens the hangar with the ship that is shown here. The hangar's own button selects a ship with news, or the best one.</summary>
    static void ClickShip()
    {
        Click();
        (ItemManager.shipRecommend, ItemManager.clickUpgradeHome) = (FavouriteShip.Shown.Ship, 2);
        WaitScene.LoadScene(HomeWays.Hangar.Scene);
    }

    static void Click() => SoundManager.Instance.PlaySoundUI(GAMESTATE.SOUND_CLICK);

    public void ClickSingleplayer()
    {
        ItemManager.isHome = false;
        Click();
        if (CampaignEnd.IsReached && CampaignEnd.NextStar is > 0 and var lacking)
            (ItemManager.isBackSelectLV, ItemManager.levelShowRecommend) = (true, lacking);
        WaitScene.LoadScene("ChoseLevel");
    }

    /// <summary>Opens the player's profile card. Players without a name have to choose one first.</summary>
    public void ClickAvatar()
    {
        Click();
        UIInputName.Before(ShowCard);
    }

    static void ShowCard() => PopupManager.Instance.Show_Profile(OwnCard.Read(), Avatars.Picture(Avatars.Own), true);

    public void ClickPower()
    {
        Click();
        PanelCPInfo.Instance.Show();
    }

    public void ClickSetting()
    {
        Click();
        UISetting.Instance.Show();
    }
}
