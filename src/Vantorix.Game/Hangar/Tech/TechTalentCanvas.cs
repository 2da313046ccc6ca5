/*
 * Switches the talent screen between the talent tab and the tech tab. Start wires both buttons,
 * opens the talents and starts polling for the notice on the tech button. A click passes through
 * Click, which can refuse it, and then Show, which changes contents, title and button sprites
 * together.
 */
namespace Vantorix.Game;

/// <summary>The two tabs of the talent screen: talents and tech tree.</summary>
public sealed class TechTalentCanvas : Component
{
    public Button talentBtn = null!;
    public Button techBtn = null!;
    public GameObject[] talentTab = [];
    public Text txtTitle = null!;
    public GameObject techTab = null!;
    public GameObject notiTech = null!;
    public GameObject padlock = null!;

    protected override void Start()
    {
        talentBtn.OnClick.Set(() => Click(isTech: false));
        techBtn.OnClick.Set(() => Click(isTech: true));
        padlock.SetActive(HomeEntries.Level < TechManager.UnlockLevel);
        Show(isTech: false);
        // Polling picks up changes in HasNews within half a second, without an event.
        InvokeRepeating(nameof(CheckNotiTech), 0, 0.5f);
    }

    public void CheckNotiTech() => notiTech.SetActive(TechManager.HasNews);

    void Click(bool isTech)
    {
        // During a talent selection the click is dropped before the sound, so neither tab changes.
        if (TalentManager.instance is { isSelecting: true })
            return;
        SoundManager.PlayClick();
        if (isTech && HomeEntries.Level < TechManager.UnlockLevel)
            ToastManager.instance.Show(Localize("msg_require_level", TechManager.UnlockLevel));
        else
            Show(isTech);
    }

    void Show(bool isTech)
    {
        foreach (GameObject part in talentTab)
            part.SetActive(!isTech);
        techTab.SetActive(isTech);
        txtTitle.Key = isTech ? "tech_title" : "talent_title";
        talentBtn.GameObject.Get<Image>()!.SetTabSprite(!isTech);
        techBtn.GameObject.Get<Image>()!.SetTabSprite(isTech);
    }
}
