namespace Vantorix.Game;

/// <summary>Opens the operator's web page that explains this place. Hidden if there is none.</summary>
public sealed class GuideButton : Component
{
    /// <summary>Ignored on a battle result, which uses the page of its battle.</summary>
    public GuidePlace place;

    string Page =>
        GetInParent<BattleResult>() == null
            ? GAMESTATE.Guides.Of(place)
            : GameManager.Instance.Mode switch
            {
                CampaignMode => GAMESTATE.Guides.Of(GuidePlace.Level, GameManager.levelScene),
                EndlessMode => GAMESTATE.Guides.Of(GuidePlace.Endless),
                _ => "",
            };

    protected override void OnEnable()
    {
        string page = Page;
        GameObject.SetActive(page != "");
        Get<Button>()!
            .OnClick.Set(() =>
            {
                SoundManager.PlayClick();
                Browser.Open(page);
            });
    }
}
