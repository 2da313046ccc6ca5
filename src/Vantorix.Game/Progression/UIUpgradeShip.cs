namespace Vantorix.Game;

/// <summary>What the hangar tells about the shown ship, and what can be done with it beside raising it.</summary>
public partial class UIUpgradeShip : Component
{
    static readonly int[] Stars = [1, 1, 1, 2, 2, 3, 4, 4, 5];

    static UIUpgradeShip? live;

    public static UIUpgradeShip? instance => live.IsAlive() ? live : null;

    public Text txtName = null!;
    public Image[] starMain = [];
    public GameObject uiMainUnlocked = null!, uiMainLock = null!;

    /// <summary>From 1.</summary>
    int ship = 1;

    protected override void Wake() => live = this;

    protected override void Start()
    {
        btnUnlock.OnClick.Set(ClickUnlock);
        btnEvolve.OnClick.Set(ClickEvolve);
    }

    public void Show(int number)
    {
        ship = number;
        txtName.Value = NameOf(ship, ItemManager.SkinOf(ship));
        UpdateStar();
        bool owned = Ships.IsOwned(ship);
        uiMainUnlocked.SetActive(owned);
        uiMainLock.SetActive(!owned);
        if (owned)
            SetInfoEvolveShip();
        else
            ShowLock();
    }

    public static string NameOf(int ship, int skin) => LocalizationManager.Instance.GetLocalizedValue($"txt_ship{ship}_skin{skin}");

    /// <summary>Grander ships and looks have more; those of an evolved ship shine in another colour.</summary>
    void UpdateStar()
    {
        int stars = (ship <= Stars.Length ? Stars[ship - 1] : starMain.Length) + ItemManager.SkinOf(ship) switch { 2 => 1, 3 => 2, _ => 0 };
        bool evolved = ItemManager.GetShipUnlockEvolve(ship) >= 1;
        for (int i = 0; i < starMain.Length; i++)
        {
            starMain[i].Sprite = Sprite.Load(i < stars ? "ui/star-on" : "ui/star-off");
            starMain[i].Effects.Hue = i < stars && evolved ? 150 : 0;
        }
    }
}
