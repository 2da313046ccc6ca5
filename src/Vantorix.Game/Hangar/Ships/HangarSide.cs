/*
 * Drives three buttons for the ship on display. Start attaches the click handlers, and Show stores
 * the ship and sets the buttons, red dot and heart to match. The handlers read the stored ship
 * only when clicked, so they act on the one last given to Show.
 */
namespace Vantorix.Game;

/// <summary>What can be done with the shown ship beside raising it: its golden form, its costumes, and its place on the home screen.</summary>
public sealed class HangarSide : Component
{
    const int LevelOfGolden = 10;

    public Button btnGolden = null!, btnCostume = null!, btnFavourite = null!;
    public GameObject notiGolden = null!;
    public Image heart = null!;

    static readonly Color Unloved = Color.Hex("#5C6C94");

    int ship = 1;

    protected override void Start()
    {
        // This popup gets a zero-based number, so ship 1 is passed as 0, while the costume popup
        // gets 1.
        btnGolden.OnClick.Set(() => Click(() => UIHextech.Instance.Show(ship - 1)));
        btnCostume.OnClick.Set(() => Click(() => UICostumeShip.Instance.Show(ship)));
        btnFavourite.OnClick.Set(() => Click(Choose));
    }

    static void Click(Action go)
    {
        SoundManager.Instance.PlaySoundUI(GAMESTATE.SOUND_CLICK);
        go();
    }

    public void Show(int ship, bool isShip)
    {
        this.ship = ship;
        // For a drone, isShip is false and ends the check before its number is looked up as a
        // ship.
        bool isOwned = isShip && Ships.IsOwned(ship);
        btnGolden.GameObject.SetActive(isShip && HomeWays.Level >= LevelOfGolden);
        btnCostume.GameObject.SetActive(isOwned && Costumes.HasAny(ship));
        btnFavourite.GameObject.SetActive(isOwned);
        notiGolden.SetActive(HextechWorkshop.HasNews);
        heart.Color = MGEncryptedData.GetInt(GAMESTATE.SELECT_FAVOURITE_SHIP) == ship ? Color.White : Unloved;
    }

    /// <summary>It stands on the home screen from now on, as it looks now.</summary>
    void Choose()
    {
        MGEncryptedData.SetInt(GAMESTATE.SELECT_FAVOURITE_SHIP, ship);
        // A negative skin number is stored as 0.
        MGEncryptedData.SetInt(GAMESTATE.SELECT_FAVOURITE_SKIN, Math.Max(0, ItemManager.SkinOf(ship)));
        MGEncryptedData.Save(false);
        ToastManager.instance.Show(LocalizationManager.Instance.GetLocalizedValue("hangar_favourite", UIUpgradeShip.NameOf(ship, Math.Max(0, ItemManager.SkinOf(ship)))));
        // Recolours the heart from the saved choice; true fits, as the button shows only for owned
        // ships.
        Show(ship, true);
        // A repeated click may interrupt the last punch, so the scale is reset first.
        heart.Transform.LocalScale = Vector2.One;
        heart.Transform.PunchScale(new Vector2(0.5f), 0.5f, 3).Unscaled();
    }
}
