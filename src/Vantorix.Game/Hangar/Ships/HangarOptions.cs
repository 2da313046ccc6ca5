namespace Vantorix.Game;

/// <summary>
/// Further options for the ship on display: its golden form, its costumes, and its place on the home screen. There is
/// also a switch, whose meaning depends on what the hangar shows.
/// </summary>
public sealed class HangarOptions : Component
{
    const int GoldenFormMinLevel = 10;

    public Button GoldenFormButton = null!;
    public Button CostumeButton = null!;
    public Button FavouriteButton = null!;
    public Button SwitchButton = null!;
    public Button MergeInfoButton = null!;
    public GameObject GoldenFormRedDot = null!;
    public Image FavouriteHeart = null!;
    public Text SwitchText = null!;

    static readonly Color NotFavouriteColor = Color.FromHex("#5C6C94");
    static readonly Color SwitchOnColor = Color.FromHex("#7DF0A0");

    int ship = 1;

    /// <summary>Turns off what the switch stands for if it is on, and the other way round.</summary>
    Action toggleSwitch = null!;

    protected override void Start()
    {
        GoldenFormButton.Clicked.SetOnlyListener(() => RunWithClickSound(() => GoldenShipPopup.Instance.Show(ship)));
        CostumeButton.Clicked.SetOnlyListener(() => RunWithClickSound(() => CostumePopup.Instance.Show(ship)));
        FavouriteButton.Clicked.SetOnlyListener(() => RunWithClickSound(MakeFavourite));
        MergeInfoButton.Clicked.SetOnlyListener(() => RunWithClickSound(() => MergedShipInfoPopup.Instance.Show(ship)));
        SwitchButton.Clicked.SetOnlyListener(() => RunWithClickSound(ClickSwitch));
    }

    static void RunWithClickSound(Action action)
    {
        SoundManager.PlayClick();
        action();
    }

    /// <param name="isShip">False while the hangar shows drones, which have none of these options.</param>
    public void Show(int ship, bool isShip)
    {
        this.ship = ship;
        bool isOwned = isShip && Ships.IsOwned(ship);
        bool hasNews = GoldenShipWorkshop.HasNews;
        // The last ship has no golden form, but the hangar shows it first to its owner. Keep the button there while
        // there is news, so that the player finds the reason for the red dot.
        bool isGoldenFormUseful = ship <= GoldenShipWorkshop.ShipsWithParts || hasNews;
        GoldenFormButton.GameObject.SetActive(
            isShip && isGoldenFormUseful && HomeEntries.HighestOpenLevel >= GoldenFormMinLevel
        );
        CostumeButton.GameObject.SetActive(isOwned && Costumes.HasAny(ship));
        MergeInfoButton.GameObject.SetActive(isShip && Ships.IsMerged(ship));
        FavouriteButton.GameObject.SetActive(isOwned);
        GoldenFormRedDot.SetActive(hasNews);
        FavouriteHeart.Color = FavouriteShip.Chosen == ship ? Color.White : NotFavouriteColor;
    }

    /// <summary>
    /// Shows a switch that makes the ship wear this skin in matches, whatever it wears in other battles.
    /// </summary>
    public void ShowSkinSwitch(int ship, int skin) =>
        ShowMatchSkinSwitch(
            hasSkin: skin > 0 && Skins.IsOwned(ship, skin),
            isOn: EquippedLooks.GetPvpSkin(ship) == skin,
            turn: isOn => EquippedLooks.SetPvpSkin(ship, isOn ? skin : 0)
        );

    /// <summary>Shows the same switch for a drone.</summary>
    public void ShowDroneSkinSwitch(int drone, int skin) =>
        ShowMatchSkinSwitch(
            hasSkin: skin > 0 && Drones.HasSkin(drone, skin),
            isOn: EquippedLooks.GetPvpDroneSkin(drone) == skin,
            turn: isOn => EquippedLooks.SetPvpDroneSkin(drone, isOn ? skin : 0)
        );

    void ShowMatchSkinSwitch(bool hasSkin, bool isOn, Action<bool> turn) =>
        ShowSwitch(hasSkin, isOn, turn, isOn ? "hangar_matches_on" : "hangar_matches_off");

    /// <summary>Shows a switch that decides whether the two parts of a merged ship merge in battles.</summary>
    public void ShowMergeSwitch(int ship)
    {
        bool isOn = Ships.IsMergingEnabled(ship);
        ShowSwitch(
            isNeeded: Ships.IsMerged(ship) && Ships.IsOwned(ship),
            isOn,
            turn: isNowOn => Ships.SetMergingEnabled(ship, isNowOn),
            isOn ? "hangar_merges_on" : "hangar_merges_off"
        );
    }

    /// <param name="isNeeded">Whether the player owns what the switch is for.</param>
    /// <param name="turn">Turns it on or off.</param>
    void ShowSwitch(bool isNeeded, bool isOn, Action<bool> turn, string textKey)
    {
        bool areMatchesUnlocked = HomeEntries.HighestOpenLevel >= GameRelease.PvpUnlockLevel;
        SwitchButton.GameObject.SetActive(isNeeded && areMatchesUnlocked);
        SwitchText.Value = Localize(textKey);
        SwitchText.Color = isOn ? SwitchOnColor : Color.White;
        toggleSwitch = () => turn(!isOn);
    }

    void ClickSwitch()
    {
        toggleSwitch();
        SaveData.Save();
        HangarScreen.Instance?.Refresh();
    }

    /// <summary>Makes this the ship on the home screen.</summary>
    void MakeFavourite()
    {
        FavouriteShip.Choose(ship);
        // The second text adds that battles still begin with ship 1.
        string message =
            ship == 1
                ? Localize("hangar_favourite", GetNameWithSkin(ship))
                : Localize("hangar_favourite_waits", GetNameWithSkin(ship), GetNameWithSkin(1));
        ToastManager.Instance.Show(message);
        Show(ship, isShip: true);
        FavouriteHeart.Transform.LocalScale = Vector2.One;
        FavouriteHeart.Transform.BounceScale(new Vector2(0.5f), 0.5f, 3).RunWhilePaused();
    }

    static string GetNameWithSkin(int ship) =>
        HangarDetailsPanel.GetShipName(ship, Math.Max(0, BattleSkins.GetSkin(ship)));
}
