namespace Vantorix.Game;

/// <summary>The home screen, from which every mode and feature is reached.</summary>
[Unbuilt("the home screen: only the way to the settings stands")]
public partial class HomeController : Singleton<HomeController>
{
    protected override void Start()
    {
        ItemManager.isHome = true;
        SoundManager.Instance.PlayMenuMusicBg();
    }

    protected override void OnDestroy() => ItemManager.isHome = false;

    public void ClickSetting()
    {
        SoundManager.Instance.PlaySoundUI(GAMESTATE.SOUND_CLICK);
        UISetting.Instance.Show();
    }
}
