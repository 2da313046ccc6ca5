namespace Vantorix.Game;

/// <summary>Explains a merged ship: the two ships that form it, and how they merge in battle.</summary>
public sealed class MergedShipInfoPopup : SingletonPopup<MergedShipInfoPopup>
{
    public Image MergedShipImage = null!;
    public Image FirstPartImage = null!;
    public Image SecondPartImage = null!;
    public Text NameText = null!;
    public Text DescriptionText = null!;

    public void Show(int ship)
    {
        int[] parts = Ships.RequiredShips(ship);
        MergedShipImage.Sprite = ShipSprite(ship);
        FirstPartImage.Sprite = ShipSprite(parts[0]);
        SecondPartImage.Sprite = ShipSprite(parts[1]);
        NameText.Value = ShipDetailsPanel.NameOf(ship, 0);
        DescriptionText.Value = Localize(
            "merge_info",
            ShipDetailsPanel.NameOf(parts[0], 0),
            ShipDetailsPanel.NameOf(parts[1], 0)
        );
        Show();
    }

    static Sprite ShipSprite(int ship) => Sprite.Load(ShipLooks.SpriteOf(ship));

    public void ClickClose()
    {
        SoundManager.PlayClick();
        Hide();
    }
}
