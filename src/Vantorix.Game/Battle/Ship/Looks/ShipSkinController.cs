namespace Vantorix.Game;

/// <summary>Creates the skins of one ship on demand and shows one of them.</summary>
public class ShipSkinController : Component
{
    public const string SkinTemplateFolder = "ShipSkins/";

    /// <summary>Including the default skin.</summary>
    public static int SkinCount => GameNumbers.SkinsPerShip + 1;

    public int Ship = 1;

    /// <summary>Null outside battle.</summary>
    public PlayerController? Controller;
    public bool IsInMenu;

    /// <summary>Null for each skin that has not been needed yet.</summary>
    public List<ShipSkin?> Skins = [.. new ShipSkin?[SkinCount]];

    /// <summary>The skin that is shown.</summary>
    public int SkinIndex;

    bool isInitialised;

    public ShipSkin? CurrentSkin => SkinIndex < Skins.Count ? Skins[SkinIndex] : null;

    protected override void Wake() => Initialise();

    public void Initialise()
    {
        if (isInitialised)
            return;
        isInitialised = true;
        // The others are created when the ship changes to them.
        LoadSkin(BattleSkins.GetSkin(Ship));
    }

    /// <summary>Creates a skin, unless it exists already.</summary>
    void LoadSkin(int index)
    {
        if (index < 0 || index >= Skins.Count || Skins[index] != null)
            return;
        string path = $"{SkinTemplateFolder}{Ship}/{index}";
        if (!Templates.Exists(path))
            return;
        GameObject skinObject = Templates.Create(path, parent: Transform, active: false);
        skinObject.Transform.LocalPosition = default;
        if (skinObject.Get<ShipSkin>() is not { } skin)
            return;
        skin.Ship = Ship;
        skin.SkinIndex = index;
        skin.IsInMenu = IsInMenu;
        Skins[index] = skin;
    }

    /// <summary>
    /// Shows a skin instead of the current one. In a battle, this skin also becomes that of the player's ship, and the
    /// last skin adds an effect.
    /// </summary>
    public void ChangeSkin(int index)
    {
        Initialise();
        LoadSkin(index);
        if (index < 0 || index >= Skins.Count || Skins[index] is not { } skin)
            return;
        SkinIndex = index;
        bool isLastSkin = index == Skins.Count - 1;
        if (PlayerShip.HasInstance)
            PlayerShip.Instance.TopSkinEffect?.SetActive(isLastSkin);
        for (int i = 0; i < Skins.Count; i++)
            Skins[i]?.GameObject.SetActive(i == index);
        if (Controller != null)
            Controller.CurrentSkin = skin;
    }

    public void Explode(bool rewind) => CurrentSkin?.Get<SkinExplosion>()?.Explode(rewind);
}
