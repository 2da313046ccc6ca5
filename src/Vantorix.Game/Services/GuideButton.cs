namespace Vantorix.Game;

/// <summary>Leads to the page on which the server's owner shows how it is done here. Without one it is not there.</summary>
public sealed class GuideButton : Component
{
    /// <summary>A battle's result goes by its battle.</summary>
    public GuidePlace place;

    string Page => GetInParent<BattleResult>() == null ? GAMESTATE.Guides.Of(place) : GameManager.Instance.Mode switch
    {
        CampaignMode => GAMESTATE.Guides.Of(GuidePlace.Level, GameManager.levelScene),
        EndlessMode => GAMESTATE.Guides.Of(GuidePlace.Endless),
        _ => "",
    };

    protected override void OnEnable()
    {
        string page = Page;
        GameObject.SetActive(page != "");
        Get<Button>()!.OnClick.Set(() =>
        {
            SoundManager.Instance.PlaySoundUI(GAMESTATE.SOUND_CLICK);
            Browser.Open(page);
        });
    }
}
