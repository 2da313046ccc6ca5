namespace Vantorix.Game;

/// <summary>
/// Permanent bonuses of the ship on display: its golden form, with a star per level, and its twin power.
/// </summary>
public sealed class ShipBonusBadges : Component
{
    static readonly Color Missing = Color.Hex("#4A5A8890");
    static readonly Color Unlit = Color.Hex("#31406A");

    public GameObject golden = null!;
    public Image[] goldenStars = [];
    public Button btnTwin = null!;
    public Image twin = null!;

    int shown;

    protected override void Start() => btnTwin.OnClick.Set(() => UIItemInfo.Show(TwinPower.InfoOf(shown), twin.Sprite));

    /// <param name="ship">0 if no ship is shown.</param>
    public void Show(int ship)
    {
        shown = ship;
        bool isOwned = ship > 0 && Ships.IsOwned(ship);
        int level = isOwned ? HextechManager.GetHextechShipLv(ship - 1, TypeHextechShip.GOLDEN) : 0;
        golden.SetActive(level > 0);
        for (int i = 0; i < goldenStars.Length; i++)
            goldenStars[i].Color = i < level ? Color.White : Unlit;
        btnTwin.GameObject.SetActive(isOwned && TwinPower.Of(ship) != TypeRewardAll.NONE);
        twin.Color = isOwned && ItemManager.GetTwinPower(ship) == 1 ? Color.White : Missing;
    }
}
