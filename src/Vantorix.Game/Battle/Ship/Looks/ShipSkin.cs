namespace Vantorix.Game;

/// <summary>
/// One skin of a ship: its sprites, flames, muzzle flash and lasers, and its evolved form.
/// </summary>
public partial class ShipSkin : Component
{
    static ShipSkin? lastActivated;

    public static ShipSkin? LastActivated => lastActivated.Exists() ? lastActivated : null;

    public int Ship = 1;

    /// <summary>0 for the ship's default skin.</summary>
    public int SkinIndex;

    /// <summary>Whether the ship is shown on a menu screen instead of fighting.</summary>
    public bool IsInMenu;
    public ParticleSystem? MuzzleFlash;
    public List<GameObject> LaserObjects = [];
    public List<ShipBeam> Beams = [];
    public bool HasActiveLasers = true;

    public readonly VariantSprites VariantSprites;

    /// <summary>All opaque parts. Lights and flames do not belong to them.</summary>
    readonly List<Renderer> hull = [];
    Tween? flashFade;
    float whiteness;

    public ShipSkin() => VariantSprites = new VariantSprites(this);

    /// <summary>Creates a ship for display on a menu screen.</summary>
    /// <param name="otherPlayersCostume">
    /// The costume of the ship if it belongs to another player; null for the player's own ship.
    /// </param>
    public static ShipSkin CreateForMenu(int ship, int skin, Transform parent, int? otherPlayersCostume = null)
    {
        GameObject shipObject = Templates.Create(
            $"{ShipSkinController.SkinTemplateFolder}{ship}/{skin}",
            parent: parent,
            active: false
        );
        ShipSkin shipSkin = shipObject.Get<ShipSkin>()!;
        shipSkin.IsInMenu = true;
        shipSkin.Ship = ship;
        shipSkin.SkinIndex = skin;
        shipSkin.otherPlayersCostume = otherPlayersCostume;
        shipObject.SetActive(true);
        return shipSkin;
    }

    protected override void Wake()
    {
        if (IsInMenu)
            SetLasersActive(false);
        GameObject.GetAllInChildren(hull, inactive: true);
        hull.RemoveAll(static part => part.Additive);
        Body ??= Transform;
    }

    protected override void OnEnable()
    {
        lastActivated = this;
        // The lasers stay off until the ship has flown in.
        if (!IsInMenu && BattleManager.HasInstance)
            SetLasersActive(BattleManager.Instance.FlightPhase > FlightPhase.FlyingIn);
        Whiteness = 0;
        if (Costume > 0)
            ApplyCostume();
        ShowCurrentForm();
    }

    public void SetLasersActive(bool isOn)
    {
        if (HasActiveLasers == isOn)
            return;
        HasActiveLasers = isOn;
        foreach (GameObject laser in LaserObjects)
            laser.SetActive(isOn);
    }

    /// <summary>How white the ship is, 0 to 1.</summary>
    public float Whiteness
    {
        get => whiteness;
        set
        {
            whiteness = value;
            foreach (Renderer part in hull)
                part.Effects.Flash = value;
        }
    }

    void FadeWhiteness(float from, float to, float seconds, Ease ease)
    {
        flashFade?.Stop();
        flashFade = Tween.Value(from, to, seconds, value => Whiteness = value, GameObject).Ease(ease);
    }
}
