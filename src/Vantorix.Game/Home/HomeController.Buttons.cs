namespace Vantorix.Game;

// The ways that are there from the first day. All others are rows of HomeWays.
public partial class HomeController
{
    public Button? btnSingleplayer, btnSetting, btnShip;

    void BindButtons()
    {
        btnSingleplayer?.OnClick.Set(ClickSingleplayer);
        btnSetting?.OnClick.Set(ClickSetting);
        btnShip?.OnClick.Set(static () => HomeWays.Hangar.Go());
    }

    static void Click() => SoundManager.Instance.PlaySoundUI(GAMESTATE.SOUND_CLICK);

    public void ClickSingleplayer()
    {
        ItemManager.isHome = false;
        Click();
        WaitScene.LoadScene("ChoseLevel");
    }

    public void ClickSetting()
    {
        Click();
        UISetting.Instance.Show();
    }
}
