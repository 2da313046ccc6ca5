namespace Vantorix.Game;

/// <summary>The home screen, from which every mode and feature is reached.</summary>
[Unbuilt("the home screen: only the ways to the next level and to the settings stand")]
public partial class HomeController : Singleton<HomeController>
{
    protected override void Start()
    {
        ItemManager.isHome = true;
        ItemManager.TakeRemoteValues();
        SoundManager.Instance.PlayMenuMusicBg();
        StartRoutine(WaitCheckDailyGift());
    }

    protected override void OnDestroy() => ItemManager.isHome = false;

    public void ClickPlay()
    {
        SoundManager.Instance.PlaySoundUI(GAMESTATE.SOUND_CLICK);
        WaitScene.LoadScene("ChoseLevel");
    }

    public void ClickSetting()
    {
        SoundManager.Instance.PlaySoundUI(GAMESTATE.SOUND_CLICK);
        UISetting.Instance.Show();
    }
}
