namespace Vantorix.Game;

/// <summary>
/// Permanent bonuses of the ship on display: its golden form, with a star per level, and its twin power.
/// </summary>
public sealed class ShipBonusBadges : Component
{
    static readonly Color MissingBadgeColor = Color.FromHex("#4A5A8890");
    static readonly Color UnlitStarColor = Color.FromHex("#31406A");

    public GameObject GoldenBadge = null!;
    public Image[] GoldenStars = [];
    public Button TwinPowerButton = null!;
    public Image TwinPowerImage = null!;

    int shownShip;

    protected override void Start() =>
        TwinPowerButton.Clicked.SetOnlyListener(() =>
            ItemInfoPopup.Show(TwinPower.GetInfo(shownShip), TwinPowerImage.Sprite)
        );

    /// <param name="ship">0 if no ship is shown.</param>
    public void Show(int ship)
    {
        shownShip = ship;
        bool isOwned = ship > 0 && Ships.IsOwned(ship);
        int level = isOwned ? GoldenShipStock.GetShipLevel(ship) : 0;
        GoldenBadge.SetActive(level > 0);
        for (int i = 0; i < GoldenStars.Length; i++)
            GoldenStars[i].Color = i < level ? Color.White : UnlitStarColor;
        TwinPowerButton.GameObject.SetActive(isOwned && NumberedRewards.FindTwinPower(ship) != RewardType.None);
        TwinPowerImage.Color = isOwned && PlayerHangar.HasTwinPower(ship) ? Color.White : MissingBadgeColor;
    }
}
