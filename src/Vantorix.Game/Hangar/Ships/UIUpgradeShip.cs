/*
 * Controls the hangar page of one ship and switches between its three tabs: the ship, its skins
 * and the drones. Show is the central refresh: it takes a ship number, sets the visible sections
 * from the tab and from ownership, and ends in the evolve section or the lock page. ShowTab
 * changes the tab and then calls Show, so the fields ship and tab together decide what is visible.
 * Other classes reach the page through instance, which is null once the component is no longer
 * alive.
 */
namespace Vantorix.Game;

/// <summary>
/// The hangar's view of the selected ship: its name and stars, its skins, the drones, and everything besides upgrades.
/// </summary>
public partial class UIUpgradeShip : Component
{
    public const int SkinTab = 1;
    public const int DroneTab = 2;

    /// <summary>
    /// Base stars by ship number minus 1. Ships beyond the table get the full row.
    /// </summary>
    static readonly int[] Stars = [1, 1, 1, 2, 2, 3, 4, 4, 5];

    static UIUpgradeShip? live;

    public static UIUpgradeShip? instance => live.IsAlive() ? live : null;

    public Text txtName = null!;
    public Image[] starMain = [];
    public GameObject uiMainUnlocked = null!;
    public GameObject uiMainLock = null!;
    public SkinController skins = null!;
    public UIMiniShip drones = null!;
    public GameObject shipStrip = null!;

    /// <summary>In order: the ship itself, its skins, and the drones.</summary>
    public HangarTab[] tabs = [];

    /// <summary>
    /// An index into tabs; 0 is the ship itself.
    /// </summary>
    int tab;

    public bool ShowsDrones => tab == DroneTab;

    public bool ShowsSkins => tab == SkinTab;

    public HangarOptions side = null!;
    public ShipBonusBadges badges = null!;
    public HangarOffers offers = null!;

    /// <summary>From 1.</summary>
    int ship = 1;

    protected override void Wake() => live = this;

    protected override void Start()
    {
        btnUnlock.OnClick.Set(ClickUnlock);
        btnStore.OnClick.Set(ClickStore);
        btnEvolve.OnClick.Set(ClickEvolve);
        for (int i = 0; i < tabs.Length; i++)
        {
            // The closure needs its own copy, because the loop variable is shared and would equal
            // tabs.Length by the time of a click.
            int number = i;
            tabs[i].button.OnClick.Set(() => ClickTab(number));
        }
        if (NewQuestManager.instance.isGoMiniship)
            ShowTab(DroneTab);
        // The request counts once, so it is cleared whether or not it was set.
        NewQuestManager.instance.isGoMiniship = false;
    }

    public void Show(int number)
    {
        ship = number;
        bool owned = Ships.IsOwned(ship);
        uiMainUnlocked.SetActive(owned && tab == 0);
        uiMainLock.SetActive(!owned && tab == 0);
        skins.GameObject.SetActive(tab == SkinTab);
        drones.GameObject.SetActive(ShowsDrones);
        drones.strip.SetActive(ShowsDrones);
        shipStrip.SetActive(!ShowsDrones);
        skins.Show(ship);
        side.Show(ship, !ShowsDrones);
        // On the drone page, 0 is passed in place of a ship, here and for the offers.
        badges.Show(ShowsDrones ? 0 : ship);
        offers.Show(ShowsDrones ? 0 : ship);
        if (ShowsDrones)
        {
            drones.Refresh();
            side.ShowMatchSwitch(ship, -1, drones.drone, drones.skin);
        }
        else
        {
            ShowName(skins.indexShow);
        }
        for (int i = 0; i < tabs.Length; i++)
            tabs[i].Show(i == tab);
        // News about skins is tracked per ship, while the drones share one entry for all ships.
        MarkTab(SkinTab, "Skins" + ship, Skins.HasRedDot(ship) ? 1 : 0);
        MarkTab(DroneTab, "Drones", Enumerable.Range(1, GameNumbers.MAX_DRONE).Count(Drones.HasRedDot));
        if (owned)
            SetInfoEvolveShip();
        else
            ShowLock();
    }

    void MarkTab(int number, string place, int waiting)
    {
        // The open tab is marked as seen before its dot is queried, so the dot reflects this
        // visit.
        if (tab == number)
            SeenNews.MarkSeen(place, waiting);
        tabs[number].notice.SetActive(SeenNews.HasRedDot(place, waiting));
    }

    /// <summary>Better ships and skins have more stars.</summary>
    public void ShowName(int skin)
    {
        // Ship 5 has 2 stars, and its skin 3 adds 2, which makes 4. The sum may exceed the row,
        // since ShowTitle only walks through the existing stars.
        int stars =
            (ship <= Stars.Length ? Stars[ship - 1] : starMain.Length)
            + skin switch
            {
                2 => 1,
                3 => 2,
                _ => 0,
            };
        ShowTitle(NameOf(ship, skin), stars, ItemManager.GetShipUnlockEvolve(ship) >= 1);
        side.ShowMatchSwitch(ship, ShowsSkins ? skin : -1, 0, 0);
    }

    void ClickTab(int number)
    {
        SoundManager.PlayClick();
        ShowTab(number);
    }

    /// <summary>Opens a page. Leaving the skins shows the ship in the skin that it wears.</summary>
    public void ShowTab(int number)
    {
        bool fromDrones = ShowsDrones;
        // This must come before the tab changes, because LeaveSkins acts only while the skins are
        // still the current tab.
        if (number != SkinTab)
            LeaveSkins();
        tab = number;
        if (ShowsDrones)
            drones.Open();
        else if (fromDrones)
            HangarScreen.instance?.Select(ship);
        // The player may have been looking at a skin that the ship does not wear, so the display
        // returns to the worn one.
        if (tab != SkinTab && skins.indexShow != ItemManager.SkinOf(ship))
            skins.ShowSkin(ItemManager.SkinOf(ship));
        Show(ship);
        if (Costumes.EquippedCostume(ship) > 0)
            HangarScreen.instance?.stage.RefreshCostume();
    }

    /// <summary>
    /// Called when the player leaves the skins, because pieces of the one on display may go on sale then.
    /// </summary>
    public void LeaveSkins()
    {
        if (ShowsSkins)
            FlashSaleManager.OfferSkin(ship, skins.indexShow);
    }

    public static string NameOf(int ship, int skin) => Localize($"txt_ship{ship}_skin{skin}");

    /// <summary>The stars of an evolved ship have another colour.</summary>
    public void ShowTitle(string name, int stars, bool evolved)
    {
        txtName.Value = name;
        for (int i = 0; i < starMain.Length; i++)
        {
            starMain[i].Sprite = Sprite.Load(i < stars ? "ui/star-on" : "ui/star-off");
            // Only lit stars are tinted; the others are reset to 0, since the same images serve
            // every ship.
            starMain[i].Effects.Hue = i < stars && evolved ? 150 : 0;
        }
    }
}
