/*
 * Coordinates the pages for the selected ship, its skins and the drones. The selected ship and the
 * open tab are the shared state: ShowTab changes the tab and then calls Show, which sets the ship
 * and redraws pages, badges, offers and red dots from both. The ship stays remembered while drones
 * are on display, so leaving them can select it again.
 */
namespace Vantorix.Game;

/// <summary>
/// The hangar's view of the selected ship: its name and stars, its skins, the drones, and everything besides upgrades.
/// </summary>
public partial class ShipDetailsPanel : Component
{
    public const int SkinTab = 1;
    public const int DroneTab = 2;

    /// <summary>
    /// Indexed by ship number minus 1. Ships beyond the table get as many stars as there are star
    /// images.
    /// </summary>
    static readonly int[] StarsByShip = [1, 1, 1, 2, 2, 3, 4, 4, 5];

    static ShipDetailsPanel? lastInstance;

    public static ShipDetailsPanel? Instance => lastInstance.IsAlive() ? lastInstance : null;

    public Text NameText = null!;
    public Image[] StarImages = [];
    public GameObject OwnedShipPage = null!;
    public GameObject LockedShipPage = null!;
    public SkinsPage SkinsPage = null!;
    public HangarDronePanel DronesPage = null!;
    public GameObject ShipStrip = null!;

    /// <summary>In order: the ship itself, its skins, and the drones.</summary>
    public HangarTab[] Tabs = [];

    /// <summary>
    /// Index into Tabs; 0 is the page of the ship itself, owned or locked.
    /// </summary>
    int openTab;

    public bool ShowsDrones => openTab == DroneTab;

    public bool ShowsSkins => openTab == SkinTab;

    public HangarOptions Options = null!;
    public ShipBonusBadges Badges = null!;
    public HangarOffers Offers = null!;

    /// <summary>From 1.</summary>
    int ship = 1;

    protected override void Wake() => lastInstance = this;

    protected override void Start()
    {
        UnlockButton.OnClick.SetOnlyListener(ClickUnlock);
        StoreButton.OnClick.SetOnlyListener(ClickStore);
        EvolveButton.OnClick.SetOnlyListener(ClickEvolve);
        for (int i = 0; i < Tabs.Length; i++)
        {
            // The lambda needs its own copy: it would otherwise capture the loop variable, which
            // equals Tabs.Length by the time of a click.
            int number = i;
            Tabs[i].Button.OnClick.SetOnlyListener(() => ClickTab(number));
        }
        if (QuestManager.Instance.ShouldOpenDrones)
            ShowTab(DroneTab);
        // Cleared after use, so one request opens the drones only once.
        QuestManager.Instance.ShouldOpenDrones = false;
    }

    public void Show(int number)
    {
        ship = number;
        bool owned = Ships.IsOwned(ship);
        OwnedShipPage.SetActive(owned && openTab == 0);
        LockedShipPage.SetActive(!owned && openTab == 0);
        SkinsPage.GameObject.SetActive(openTab == SkinTab);
        DronesPage.GameObject.SetActive(ShowsDrones);
        DronesPage.CardStrip.SetActive(ShowsDrones);
        ShipStrip.SetActive(!ShowsDrones);
        SkinsPage.Show(ship);
        Options.Show(ship, !ShowsDrones);
        // With 0 instead of a ship, the badges are hidden while drones are on display.
        Badges.Show(ShowsDrones ? 0 : ship);
        Offers.Show(ShowsDrones ? 0 : ship);
        if (ShowsDrones)
        {
            DronesPage.Refresh();
            Options.ShowMatchSwitch(ship, -1, DronesPage.SelectedDrone, DronesPage.ShownSkin);
        }
        else
        {
            ShowShipName(SkinsPage.PreviewedSkin);
        }
        for (int i = 0; i < Tabs.Length; i++)
            Tabs[i].Show(i == openTab);
        UpdateTabRedDot(SkinTab, "Skins" + ship, Skins.HasRedDot(ship) ? 1 : 0);
        UpdateTabRedDot(DroneTab, "Drones", Enumerable.Range(1, GameNumbers.DroneCount).Count(Drones.HasRedDot));
        if (owned)
            ShowEvolveSection();
        else
            ShowLockedShip();
    }

    /// <summary>
    /// The waiting number is 0 or 1 for skins and the count of drones with a red dot for drones. An
    /// open tab is marked as seen before the query.
    /// </summary>
    void UpdateTabRedDot(int number, string place, int waiting)
    {
        if (openTab == number)
            SeenNews.MarkSeen(place, waiting);
        Tabs[number].RedDot.SetActive(SeenNews.HasRedDot(place, waiting));
    }

    /// <summary>Better ships and skins have more stars.</summary>
    public void ShowShipName(int skin)
    {
        // Ship 4 has 2 stars, and skin 3 adds 2, which makes 4. A sum above the number of star
        // images, as for ship 10 with skin 2, just lights them all.
        int stars =
            (ship <= StarsByShip.Length ? StarsByShip[ship - 1] : StarImages.Length)
            + skin switch
            {
                2 => 1,
                3 => 2,
                _ => 0,
            };
        ShowTitle(NameOf(ship, skin), stars, PlayerState.GetEvolveStage(ship) >= 1);
        Options.ShowMatchSwitch(ship, ShowsSkins ? skin : -1, 0, 0);
    }

    void ClickTab(int number)
    {
        SoundManager.PlayClick();
        ShowTab(number);
    }

    /// <summary>Opens a page. Leaving the skins shows the ship in the skin that it wears.</summary>
    public void ShowTab(int number)
    {
        // Remembered now, because ShowsDrones follows openTab, which changes below.
        bool fromDrones = ShowsDrones;
        // Has to run before openTab changes, since the offer is made only while the skins are
        // still open.
        if (number != SkinTab)
            OfferPreviewedSkinPieces();
        openTab = number;
        if (ShowsDrones)
            DronesPage.ShowLastSelectedDrone();
        else if (fromDrones)
            HangarScreen.Instance?.Select(ship);
        // Resets the preview before Show, which takes the name and stars from the previewed skin.
        if (openTab != SkinTab && SkinsPage.PreviewedSkin != PlayerState.SkinOf(ship))
            SkinsPage.PreviewSkin(PlayerState.SkinOf(ship));
        Show(ship);
        if (Costumes.EquippedCostume(ship) > 0)
            HangarScreen.Instance?.Stage.RefreshCostume();
    }

    /// <summary>
    /// Called when the player leaves the skins, because pieces of the one on display may go on sale then.
    /// </summary>
    public void OfferPreviewedSkinPieces()
    {
        if (ShowsSkins)
            FlashSales.OfferPiecesOfViewedSkin(ship, SkinsPage.PreviewedSkin);
    }

    public static string NameOf(int ship, int skin) => Localize($"txt_ship{ship}_skin{skin}");

    /// <summary>The stars of an evolved ship have another colour.</summary>
    public void ShowTitle(string name, int stars, bool evolved)
    {
        NameText.Value = name;
        for (int i = 0; i < StarImages.Length; i++)
        {
            StarImages[i].Sprite = Sprite.Load(i < stars ? "ui/star-on" : "ui/star-off");
            // Only lit stars of an evolved ship are tinted; the others are reset to 0, as the
            // images are reused for every ship.
            StarImages[i].Effects.Hue = i < stars && evolved ? 150 : 0;
        }
    }
}
