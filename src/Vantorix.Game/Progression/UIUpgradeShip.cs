/*
 * Shows one ship in the hangar: its stars, name, tabs, and either the evolve details or the lock
 * panel, depending on whether it is owned. Show stores the ship number and redraws everything from
 * it and the current tab; ShowTab changes the tab and then goes through Show again.
 */
namespace Vantorix.Game;

/// <summary>What the hangar tells about the shown ship, and what can be done with it beside raising it.</summary>
public partial class UIUpgradeShip : Component
{
    public const int SkinTab = 1;

    /// <summary>
    /// Base stars for ships 1 to 9, at index ship - 1. Ships beyond the list get the full row.
    /// </summary>
    static readonly int[] Stars = [1, 1, 1, 2, 2, 3, 4, 4, 5];

    static UIUpgradeShip? live;

    public static UIUpgradeShip? instance => live.IsAlive() ? live : null;

    public Text txtName = null!;
    public Image[] starMain = [];
    public GameObject uiMainUnlocked = null!, uiMainLock = null!;
    public SkinController skins = null!;

    /// <summary>The ship itself, and its skins.</summary>
    public HangarTab[] tabs = [];

    int tab;

    /// <summary>From 1.</summary>
    int ship = 1;

    protected override void Wake() => live = this;

    protected override void Start()
    {
        btnUnlock.OnClick.Set(ClickUnlock);
        btnEvolve.OnClick.Set(ClickEvolve);
        for (int i = 0; i < tabs.Length; i++)
        {
            // The lambda needs its own copy: the loop variable is shared, so every button would
            // otherwise pass tabs.Length.
            int number = i;
            tabs[i].button.OnClick.Set(() => ClickTab(number));
        }
    }

    public void Show(int number)
    {
        ship = number;
        UpdateStar();
        bool owned = Ships.IsOwned(ship);
        // Both panels belong to tab 0, so neither is visible on another tab, owned or not.
        uiMainUnlocked.SetActive(owned && tab == 0);
        uiMainLock.SetActive(!owned && tab == 0);
        skins.GameObject.SetActive(tab == SkinTab);
        skins.Show(ship);
        ShowName(skins.indexShow);
        for (int i = 0; i < tabs.Length; i++)
            tabs[i].Show(i == tab);
        tabs[SkinTab].notice.SetActive(tab != SkinTab && Skins.WorthALook(ship));
        if (owned)
            SetInfoEvolveShip();
        else
            ShowLock();
    }

    public void ShowName(int skin) => txtName.Value = NameOf(ship, skin);

    void ClickTab(int number)
    {
        SoundManager.Instance.PlaySoundUI(GAMESTATE.SOUND_CLICK);
        ShowTab(number);
    }

    /// <summary>Who leaves the skins sees the ship again as it is.</summary>
    public void ShowTab(int number)
    {
        tab = number;
        // A skin that was only being looked at gives way to the ship's own one before Show runs,
        // because Show takes the name from indexShow.
        if (tab != SkinTab && skins.indexShow != ItemManager.SkinOf(ship))
            skins.ShowSkin(ItemManager.SkinOf(ship));
        Show(ship);
    }

    public static string NameOf(int ship, int skin) => LocalizationManager.Instance.GetLocalizedValue($"txt_ship{ship}_skin{skin}");

    /// <summary>Grander ships and looks have more; those of an evolved ship shine in another colour.</summary>
    void UpdateStar()
    {
        // Ship 4 with skin 3 gets 2 + 2 = 4 stars. A sum above starMain.Length just lights the
        // whole row.
        int stars = (ship <= Stars.Length ? Stars[ship - 1] : starMain.Length) + ItemManager.SkinOf(ship) switch { 2 => 1, 3 => 2, _ => 0 };
        bool evolved = ItemManager.GetShipUnlockEvolve(ship) >= 1;
        for (int i = 0; i < starMain.Length; i++)
        {
            starMain[i].Sprite = Sprite.Load(i < stars ? "ui/star-on" : "ui/star-off");
            starMain[i].Effects.Hue = i < stars && evolved ? 150 : 0;
        }
    }
}
