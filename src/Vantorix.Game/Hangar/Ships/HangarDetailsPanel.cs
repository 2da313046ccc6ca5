namespace Vantorix.Game;

/// <summary>
/// The part of the hangar with three tabs: the selected ship, its skins, and the drones. It also shows the name and the
/// stars of what is selected.
/// </summary>
public partial class HangarDetailsPanel : Component
{
    const int ShipTab = 0;
    public const int SkinTab = 1;
    public const int DroneTab = 2;

    const float EvolvedStarHue = 150;

    /// <summary>The stars of each ship without a skin. All further ships have the maximum.</summary>
    static readonly ShipTable<int> StarsByShip = [1, 1, 1, 2, 2, 3, 4, 4, 5];

    static HangarDetailsPanel? lastInstance;

    public static HangarDetailsPanel? Instance => lastInstance.Exists() ? lastInstance : null;

    public Text NameText = null!;
    public Image[] StarImages = [];
    public GameObject OwnedShipPage = null!;
    public GameObject LockedShipPage = null!;
    public SkinsPage SkinsPage = null!;
    public HangarDronePanel DronesPage = null!;
    public GameObject ShipStrip = null!;

    /// <summary>In order: the ship itself, its skins, and the drones.</summary>
    public HangarTab[] Tabs = [];

    public HangarOptions Options = null!;
    public ShipBonusBadges Badges = null!;
    public HangarOffers Offers = null!;

    int openTab;
    int ship = 1;

    public bool ShowsDrones => openTab == DroneTab;

    public bool ShowsSkins => openTab == SkinTab;

    protected override void Wake() => lastInstance = this;

    protected override void Start()
    {
        UnlockButton.Clicked.SetOnlyListener(ClickUnlock);
        StoreButton.Clicked.SetOnlyListener(ClickStore);
        EvolveButton.Clicked.SetOnlyListener(ClickEvolve);
        for (int i = 0; i < Tabs.Length; i++)
        {
            int tab = i;
            Tabs[i].Button.Clicked.SetOnlyListener(() => ClickTab(tab));
        }
        if (NextScreen.ShouldOpenDrones)
            ShowTab(DroneTab);
        NextScreen.ShouldOpenDrones = false;
    }

    /// <summary>Updates the open tab, and everything around it, for this ship.</summary>
    public void Show(int shipNumber)
    {
        ship = shipNumber;
        bool isOwned = Ships.IsOwned(ship);
        ActivateOpenPage(isOwned);
        SkinsPage.Show(ship);
        Options.Show(ship, isShip: !ShowsDrones);
        Badges.Show(ShowsDrones ? 0 : ship);
        Offers.Show(ShowsDrones ? 0 : ship);
        if (ShowsDrones)
        {
            DronesPage.Refresh();
            Options.ShowDroneSkinSwitch(DronesPage.SelectedDrone, DronesPage.ShownSkin);
        }
        else
        {
            ShowShipTitleAndSwitch(SkinsPage.PreviewedSkin);
        }
        ShowTabs();
        if (isOwned)
            ShowEvolveSection();
        else
            ShowLockedShip();
    }

    void ActivateOpenPage(bool isShipOwned)
    {
        OwnedShipPage.SetActive(isShipOwned && openTab == ShipTab);
        LockedShipPage.SetActive(!isShipOwned && openTab == ShipTab);
        SkinsPage.GameObject.SetActive(ShowsSkins);
        DronesPage.GameObject.SetActive(ShowsDrones);
        DronesPage.CardStrip.SetActive(ShowsDrones);
        ShipStrip.SetActive(!ShowsDrones);
    }

    void ShowTabs()
    {
        for (int i = 0; i < Tabs.Length; i++)
            Tabs[i].SetOpen(i == openTab);
        UpdateTabRedDot(SkinTab, "Skins" + ship, Skins.HasRedDot(ship) ? 1 : 0);
        UpdateTabRedDot(DroneTab, "Drones", Enumerable.Range(1, GameNumbers.DroneCount).Count(Drones.HasRedDot));
    }

    void UpdateTabRedDot(int tab, string place, int newsCount)
    {
        if (openTab == tab)
            SeenNews.MarkSeen(place, newsCount);
        Tabs[tab].RedDot.SetActive(SeenNews.UpdateRedDot(place, newsCount));
    }

    /// <summary>Shows the name and the stars of the ship in this skin, and the switch that belongs to them.</summary>
    public void ShowShipTitleAndSwitch(int skin)
    {
        int shipStars = ship <= StarsByShip.Count ? StarsByShip[ship] : StarImages.Length;
        int skinStars = SkinKind.Find(skin)?.Stars ?? 0;
        ShowTitle(GetShipName(ship, skin), shipStars + skinStars, PlayerHangar.GetEvolveStage(ship) >= 1);
        if (ShowsSkins)
            Options.ShowSkinSwitch(ship, skin);
        else
            Options.ShowMergeSwitch(ship);
    }

    void ClickTab(int tab)
    {
        SoundManager.PlayClick();
        ShowTab(tab);
    }

    /// <summary>Opens a tab. The middle of the hangar then shows what belongs to it: the ship or a drone.</summary>
    public void ShowTab(int tab)
    {
        bool wasShowingDrones = ShowsDrones;
        if (tab != SkinTab)
            OfferPreviewedSkinPieces();
        openTab = tab;
        if (ShowsDrones)
            DronesPage.ShowLastSelectedDrone();
        else if (wasShowingDrones)
            HangarScreen.Instance?.Select(ship);
        // Only the skins page shows a ship in a skin that it does not wear.
        if (!ShowsSkins && SkinsPage.PreviewedSkin != BattleSkins.GetSkin(ship))
            SkinsPage.PreviewSkin(BattleSkins.GetSkin(ship));
        Show(ship);
        if (Costumes.GetEquippedCostume(ship) > 0)
            HangarScreen.Instance?.Stage.RefreshCostume();
    }

    /// <summary>
    /// Call this when the player leaves the page of skins. Pieces of the previewed skin may go on sale then.
    /// </summary>
    public void OfferPreviewedSkinPieces()
    {
        if (ShowsSkins)
            FlashSales.StartSkinSale(ship, SkinsPage.PreviewedSkin);
    }

    public static string GetShipName(int ship, int skin) => Localize($"txt_ship{ship}_skin{skin}");

    /// <summary>Shows the name and the stars of a ship or drone.</summary>
    /// <param name="isEvolved">Whether the ship has evolved. Its stars have another colour then.</param>
    public void ShowTitle(string name, int stars, bool isEvolved)
    {
        NameText.Value = name;
        for (int i = 0; i < StarImages.Length; i++)
        {
            StarImages[i].Sprite = Sprite.Load(i < stars ? "ui/star-on" : "ui/star-off");
            StarImages[i].Effects.Hue = i < stars && isEvolved ? EvolvedStarHue : 0;
        }
    }
}
