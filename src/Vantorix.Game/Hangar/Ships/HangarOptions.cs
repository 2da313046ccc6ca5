namespace Vantorix.Game;

/// <summary>
/// Further options for the ship on display: its golden form, its costumes, and its place on the home screen.
/// </summary>
public sealed class HangarOptions : Component
{
    const int GoldenFormMinLevel = 10;

    public Button GoldenFormButton = null!;
    public Button CostumeButton = null!;
    public Button FavouriteButton = null!;
    public Button MatchSwitchButton = null!;
    public Button MergeInfoButton = null!;
    public GameObject GoldenFormRedDot = null!;
    public Image FavouriteHeart = null!;
    public Text MatchSwitchText = null!;

    static readonly Color NotFavouriteColor = Color.FromHex("#5C6C94");

    int ship = 1;

    (bool IsUsed, Action<bool> Use)? matchSwitch;

    protected override void Start()
    {
        GoldenFormButton.OnClick.SetOnlyListener(() =>
            RunWithClickSound(() => GoldenShipPopup.Instance.Show(ship - 1))
        );
        CostumeButton.OnClick.SetOnlyListener(() => RunWithClickSound(() => CostumePopup.Instance.Show(ship)));
        FavouriteButton.OnClick.SetOnlyListener(() => RunWithClickSound(MakeFavourite));
        MergeInfoButton.OnClick.SetOnlyListener(() => RunWithClickSound(() => MergedShipInfoPopup.Instance.Show(ship)));
        MatchSwitchButton.OnClick.SetOnlyListener(() => RunWithClickSound(ToggleMatchSwitch));
    }

    static void RunWithClickSound(Action action)
    {
        SoundManager.PlayClick();
        action();
    }

    public void Show(int ship, bool isShip)
    {
        this.ship = ship;
        bool isOwned = isShip && Ships.IsOwned(ship);
        bool hasNews = GoldenShipWorkshop.HasNews;
        // The last ship has no golden form, but the hangar shows it first to its owner. Keep the button there while
        // there is news, so that the player finds the reason for the red dot.
        GoldenFormButton.GameObject.SetActive(
            isShip
                && (ship <= GoldenShipWorkshop.ShipsWithParts || hasNews)
                && HomeEntries.NextCampaignLevel >= GoldenFormMinLevel
        );
        CostumeButton.GameObject.SetActive(isOwned && Costumes.HasAny(ship));
        MergeInfoButton.GameObject.SetActive(isShip && Ships.IsMerged(ship));
        FavouriteButton.GameObject.SetActive(isOwned);
        GoldenFormRedDot.SetActive(hasNews);
        FavouriteHeart.Color = FavouriteShip.Chosen == ship ? Color.White : NotFavouriteColor;
    }

    /// <summary>
    /// Shows the switch for matches, where a ship or drone can wear another skin than in other battles. For a merged
    /// ship, the switch decides whether its two parts merge in battles of any kind.
    /// </summary>
    public void ShowMatchSwitch(int ship, int shipSkin, int drone, int droneSkin)
    {
        matchSwitch = CreateMatchSwitch(ship, shipSkin, drone, droneSkin);
        MatchSwitchButton.GameObject.SetActive(matchSwitch != null);
        bool isUsed = matchSwitch is { IsUsed: true };
        bool isForMerging = drone == 0 && shipSkin < 0;
        if (isForMerging)
            MatchSwitchText.Value = Localize(isUsed ? "hangar_merges_on" : "hangar_merges_off");
        else
            MatchSwitchText.Value = Localize(isUsed ? "hangar_matches_on" : "hangar_matches_off");
        MatchSwitchText.Color = isUsed ? Color.FromHex("#7DF0A0") : Color.White;
    }

    static (bool IsUsed, Action<bool> Use)? CreateMatchSwitch(int ship, int shipSkin, int drone, int droneSkin)
    {
        if (HomeEntries.NextCampaignLevel < GameState.PvpUnlockLevel)
            return null;
        if (drone != 0)
            return CreateSkinSwitch(
                droneSkin,
                Drones.HasSkin(drone, droneSkin),
                PlayerState.GetPvpDroneSkin(drone),
                skin => PlayerState.SetPvpDroneSkin(drone, skin)
            );
        if (shipSkin >= 0)
            return CreateSkinSwitch(
                shipSkin,
                Skins.IsOwned(ship, shipSkin),
                PlayerState.GetPvpSkin(ship),
                skin => PlayerState.SetPvpSkin(ship, skin)
            );
        if (!Ships.IsMerged(ship) || !Ships.IsOwned(ship))
            return null;
        return (
            PlayerState.GetShipMergingEnabled(ship) == 1,
            isUsed => PlayerState.SetShipMergingEnabled(ship, isUsed ? 1 : 0)
        );
    }

    static (bool IsUsed, Action<bool> Use)? CreateSkinSwitch(int skin, bool isOwned, int used, Action<int> use) =>
        skin > 0 && isOwned ? (used == skin, isUsed => use(isUsed ? skin : 0)) : null;

    void ToggleMatchSwitch()
    {
        if (matchSwitch is not { } chosen)
            return;
        chosen.Use(!chosen.IsUsed);
        SaveData.Save(false);
        HangarScreen.Instance?.Refresh();
    }

    /// <summary>Makes this the ship on the home screen.</summary>
    void MakeFavourite()
    {
        FavouriteShip.Choose(ship);
        string name = ShipDetailsPanel.NameOf(ship, Math.Max(0, PlayerState.SkinOf(ship)));
        ToastManager.Instance.Show(
            ship == 1
                ? Localize("hangar_favourite", name)
                : Localize(
                    "hangar_favourite_waits",
                    name,
                    ShipDetailsPanel.NameOf(1, Math.Max(0, PlayerState.SkinOf(1)))
                )
        );
        Show(ship, true);
        FavouriteHeart.Transform.LocalScale = Vector2.One;
        FavouriteHeart.Transform.BounceScale(new Vector2(0.5f), 0.5f, 3).RunWhilePaused();
    }
}
