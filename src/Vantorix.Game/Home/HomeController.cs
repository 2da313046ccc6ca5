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

    /// <summary>To the first level that has not been won.</summary>
    public void ClickPlay()
    {
        SoundManager.Instance.PlaySoundUI(GAMESTATE.SOUND_CLICK);
        GameManager.levelScene = Math.Clamp(DecodeData.Get(GAMESTATE.LEVEL) + 1, 1, SyncDataUtil.MAX_LEVEL);
        WaitScene.LoadScene("Level");
    }

    public void ClickSetting()
    {
        SoundManager.Instance.PlaySoundUI(GAMESTATE.SOUND_CLICK);
        UISetting.Instance.Show();
    }
}
