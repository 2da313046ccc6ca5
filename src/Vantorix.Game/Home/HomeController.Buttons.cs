namespace Vantorix.Game;

// The ways that are there from the first day. All others are rows of HomeWays.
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

    /// <summary>To this very one. The hangar's own button leads to what is new there, or to the best.</summary>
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

    /// <summary>Who has no name yet gives himself one first.</summary>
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
