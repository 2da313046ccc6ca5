/*
 * Fills one slot per skin and switches between them. Init runs once, from Wake or from the first
 * ChangeSkin, and creates inactive skins through LoadSkin; a slot stays null if its skin is not
 * wanted yet or has no template. ChangeSkin creates a missing skin, activates it, deactivates the
 * others and hands its muzzle to the player's controller, if there is one.
 */
namespace Vantorix.Game;

/// <summary>Creates the skins of one ship on demand and shows one of them.</summary>
public partial class MGShipSkinController : Component
{
    public const string SKIN_PATH = "ShipSkins/";
    public const int SkinCount = 7;

    /// <summary>Zero-based index of the ship.</summary>
    public int shipIndex;

    /// <summary>Null outside battle.</summary>
    public PlayerController? playerCtrl;
    public bool isUI;
    public List<MGShipSkin?> skins = [.. new MGShipSkin?[SkinCount]];
    public int skinIndex;

    bool isInited;

    public MGShipSkin? currentSkin => skinIndex < skins.Count ? skins[skinIndex] : null;

    protected override void Wake() => Init();

    public void Init()
    {
        if (isInited)
            return;
        isInited = true;
        LoadOwnedSkins();
    }

    /// <summary>Creates the selected skin. Survival needs all of them, because skins change during a run.</summary>
    public void LoadOwnedSkins()
    {
        bool all = GameManager.hasInstance && GameManager.Instance.GetGameMode() == GamePlayMode.Survival;
        for (int i = 0; i < skins.Count; i++)
            LoadSkin(i, all);
    }

    public void LoadSkin(int index, bool forced)
    {
        if (index < 0 || index >= skins.Count || skins[index] != null)
            return;
        // Unforced loading skips all but the selected skin; ItemManager counts ships from 1, hence
        // the added one.
        if (!forced && index != ItemManager.SkinOf(shipIndex + 1))
            return;
        string path = $"{SKIN_PATH}{shipIndex + 1}/{index}";
        if (!Templates.Exists(path))
            return;
        // Created inactive so that the indices and isUI are set before activation, because the
        // skin's OnEnable reads them.
        GameObject skinObject = Templates.Create(path, parent: Transform, active: false);
        skinObject.Transform.LocalPosition = default;
        if (skinObject.Get<MGShipSkin>() is not { } skin)
            return;
        skin.shipIndex = shipIndex;
        skin.skinIndex = index;
        skin.isUI = isUI;
        skins[index] = skin;
    }

    public void ChangeSkin(int index)
    {
        Init();
        LoadSkin(index, true);
        // If the skin could not be created, the method leaves here and the previous one stays
        // selected and visible.
        if (index < 0 || index >= skins.Count || skins[index] is not { } skin)
            return;
        skinIndex = index;
        // The effect belongs to the last slot, and only in lists longer than three: with 7 slots,
        // index 6 turns it on.
        if (Player.instanceExists)
            Player.Instance.skinEffect?.SetActive(index > 2 && index == skins.Count - 1);
        for (int i = 0; i < skins.Count; i++)
            skins[i]?.GameObject.SetActive(i == index);
        if (playerCtrl == null)
            return;
        playerCtrl.psFireMuzzle = skin.muzzle;
        playerCtrl.currentMGShipSkin = skin;
    }

    public void PlayIntro()
    {
        if (currentSkin?.anim is { } animator)
            animator.Speed = 1;
    }

    public void Explode(bool rewind) => currentSkin?.Explode(rewind);
}
