namespace Vantorix.Game;

/// <summary>Opens the operator's web page that explains this place. Hidden if there is none.</summary>
public sealed class GuideButton : Component
{
    /// <summary>Ignored on a battle result, which uses the page of its battle.</summary>
    public GuidePlace Place;

    string PageUrl
    {
        get
        {
            bool isOnBattleResult = GetInParent<BattleResult>() != null;
            if (!isOnBattleResult)
                return ServerAnnouncements.GuidePages.FindUrl(Place);
            return BattleManager.Instance.Mode switch
            {
                CampaignMode => ServerAnnouncements.GuidePages.FindUrl(GuidePlace.Level, CurrentBattle.Level),
                EndlessMode => ServerAnnouncements.GuidePages.FindUrl(GuidePlace.Endless),
                _ => "",
            };
        }
    }

    protected override void OnEnable()
    {
        string page = PageUrl;
        GameObject.SetActive(page != "");
        Get<Button>()!
            .Clicked.SetOnlyListener(() =>
            {
                SoundManager.PlayClick();
                Browser.Open(page);
            });
    }
}
