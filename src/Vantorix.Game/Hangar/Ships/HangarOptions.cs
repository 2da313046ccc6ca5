namespace Vantorix.Game;

/// <summary>
/// Further options for the ship on display: its golden form, its costumes, and its place on the home screen.
/// </summary>
public sealed class HangarOptions : Component
{
    const int LevelOfGolden = 10;

    public Button btnGolden = null!;
    public Button btnCostume = null!;
    public Button btnFavourite = null!;
    public Button btnMatches = null!;
    public Button btnMerge = null!;
    public GameObject notiGolden = null!;
    public Image heart = null!;
    public Text txtMatches = null!;

    static readonly Color NotFavouriteColor = Color.Hex("#5C6C94");

    int ship = 1;

    (bool IsUsed, Action<bool> Use)? matchSwitch;

    protected override void Start()
    {
        btnGolden.OnClick.Set(() => Click(() => UIHextech.Instance.Show(ship - 1)));
        btnCostume.OnClick.Set(() => Click(() => UICostumeShip.Instance.Show(ship)));
        btnFavourite.OnClick.Set(() => Click(MakeFavourite));
        btnMerge.OnClick.Set(() => Click(() => UIShipMergeInfo.Instance.Show(ship)));
        btnMatches.OnClick.Set(() => Click(ToggleMatchSwitch));
    }

    static void Click(Action action)
    {
        SoundManager.PlayClick();
        action();
    }

    public void Show(int ship, bool isShip)
    {
        this.ship = ship;
        bool isOwned = isShip && Ships.IsOwned(ship);
        bool hasNews = HextechWorkshop.HasNews;
        // The last ship has no golden form, but the hangar shows it first to its owner. Keep the button there while
        // there is news, so that the player finds the reason for the red dot.
        btnGolden.GameObject.SetActive(
            isShip && (ship <= HextechWorkshop.ShipsWithParts || hasNews) && HomeEntries.Level >= LevelOfGolden
        );
        btnCostume.GameObject.SetActive(isOwned && Costumes.HasAny(ship));
        btnMerge.GameObject.SetActive(isShip && Ships.IsMerged(ship));
        btnFavourite.GameObject.SetActive(isOwned);
        notiGolden.SetActive(hasNews);
        heart.Color = FavouriteShip.Chosen == ship ? Color.White : NotFavouriteColor;
    }

    /// <summary>
    /// Shows the switch for matches, where a ship or drone can wear another skin than in other battles. For a merged
    /// ship, the switch decides whether its two parts merge in battles of any kind.
    /// </summary>
    public void ShowMatchSwitch(int ship, int shipSkin, int drone, int droneSkin)
    {
        matchSwitch = CreateMatchSwitch(ship, shipSkin, drone, droneSkin);
        btnMatches.GameObject.SetActive(matchSwitch != null);
        bool isUsed = matchSwitch is { IsUsed: true };
        bool isForMerging = drone == 0 && shipSkin < 0;
        if (isForMerging)
            txtMatches.Value = Localize(isUsed ? "hangar_merges_on" : "hangar_merges_off");
        else
            txtMatches.Value = Localize(isUsed ? "hangar_matches_on" : "hangar_matches_off");
        txtMatches.Color = isUsed ? Color.Hex("#7DF0A0") : Color.White;
    }

    static (bool IsUsed, Action<bool> Use)? CreateMatchSwitch(int ship, int shipSkin, int drone, int droneSkin)
    {
        if (HomeEntries.Level < GAMESTATE.LEVEL_PVP_UNLOCK)
            return null;
        if (drone != 0)
            return CreateSkinSwitch(
                droneSkin,
                Drones.OwnsSkin(drone, droneSkin),
                ItemManager.GetDroneSkinUsePvP(drone),
                skin => ItemManager.SetDroneSkinUsePvP(drone, skin)
            );
        if (shipSkin >= 0)
            return CreateSkinSwitch(
                shipSkin,
                Skins.IsOwned(ship, shipSkin),
                ItemManager.GetSkinUsePvP(ship),
                skin => ItemManager.SetSkinUsePvP(ship, skin)
            );
        if (!Ships.IsMerged(ship) || !Ships.IsOwned(ship))
            return null;
        return (ItemManager.GetShipUsePvP(ship) == 1, isUsed => ItemManager.SetShipUsePvP(ship, isUsed ? 1 : 0));
    }

    static (bool IsUsed, Action<bool> Use)? CreateSkinSwitch(int skin, bool isOwned, int used, Action<int> use) =>
        skin > 0 && isOwned ? (used == skin, isUsed => use(isUsed ? skin : 0)) : null;

    void ToggleMatchSwitch()
    {
        if (matchSwitch is not { } chosen)
            return;
        chosen.Use(!chosen.IsUsed);
        MGEncryptedData.Save(false);
        HangarScreen.instance?.Refresh();
    }

    /// <summary>Makes this the ship on the home screen.</summary>
    void MakeFavourite()
    {
        FavouriteShip.Choose(ship);
        string name = UIUpgradeShip.NameOf(ship, Math.Max(0, ItemManager.SkinOf(ship)));
        ToastManager.instance.Show(
            ship == 1
                ? Localize("hangar_favourite", name)
                : Localize("hangar_favourite_waits", name, UIUpgradeShip.NameOf(1, Math.Max(0, ItemManager.SkinOf(1))))
        );
        Show(ship, true);
        heart.Transform.LocalScale = Vector2.One;
        heart.Transform.PunchScale(new Vector2(0.5f), 0.5f, 3).Unscaled();
    }
}
