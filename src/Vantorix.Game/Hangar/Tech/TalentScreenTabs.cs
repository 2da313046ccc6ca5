/*
 * Switches between two views by activating one set of objects and deactivating the other. Start
 * wires the buttons, sets the padlock and opens the talents; later clicks pass through ClickTab,
 * which checks whether switching is allowed before Show applies it.
 */
namespace Vantorix.Game;

/// <summary>The two tabs of the talent screen: talents and tech tree.</summary>
public sealed class TalentScreenTabs : Component
{
    public Button TalentTabButton = null!;
    public Button TechTabButton = null!;
    public GameObject[] TalentTabObjects = [];
    public Text TitleText = null!;
    public GameObject TechTabView = null!;
    public GameObject TechRedDot = null!;
    public GameObject TechPadlock = null!;

    protected override void Start()
    {
        TalentTabButton.Clicked.SetOnlyListener(() => ClickTab(isTech: false));
        TechTabButton.Clicked.SetOnlyListener(() => ClickTab(isTech: true));
        // Set only once, at start, while ClickTab compares the level anew on each click.
        TechPadlock.SetActive(HomeEntries.HighestOpenLevel < TechProgress.MinPlayerLevel);
        Show(isTech: false);
        // Polls twice a second from the start, so the dot follows progress without being notified.
        CallRepeatedly(nameof(RefreshTechRedDot), 0, 0.5f);
    }

    public void RefreshTechRedDot() => TechRedDot.SetActive(TechProgress.HasNews);

    void ClickTab(bool isTech)
    {
        // Leaving during the roll would hide the running highlight, so clicks are ignored without
        // a sound.
        if (TalentScreen.Instance is { IsRolling: true })
            return;
        SoundManager.PlayClick();
        if (isTech && HomeEntries.HighestOpenLevel < TechProgress.MinPlayerLevel)
            ToastManager.Instance.Show(Localize("msg_require_level", TechProgress.MinPlayerLevel));
        else
            Show(isTech);
    }

    void Show(bool isTech)
    {
        foreach (GameObject part in TalentTabObjects)
            part.SetActive(!isTech);
        TechTabView.SetActive(isTech);
        TitleText.Key = isTech ? "tech_title" : "talent_title";
        // Both button objects must carry an Image.
        TalentTabButton.GameObject.Get<Image>()!.SetTabSprite(!isTech);
        TechTabButton.GameObject.Get<Image>()!.SetTabSprite(isTech);
    }
}
