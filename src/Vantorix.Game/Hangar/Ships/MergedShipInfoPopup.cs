/*
 * Fills a popup with the pictures and names of a merged ship and of the two ships it needs, then
 * opens it through the inherited Show without parameters.
 */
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
        // The ship must have at least two required ships, because parts[0] and parts[1] are read
        // without a check and a shorter array would throw.
        int[] parts = Ships.GetRequiredShips(ship);
        MergedShipImage.Sprite = LoadShipSprite(ship);
        FirstPartImage.Sprite = LoadShipSprite(parts[0]);
        SecondPartImage.Sprite = LoadShipSprite(parts[1]);
        NameText.Value = HangarDetailsPanel.GetShipName(ship, 0);
        DescriptionText.Value = Localize(
            "merge_about",
            HangarDetailsPanel.GetShipName(parts[0], 0),
            HangarDetailsPanel.GetShipName(parts[1], 0)
        );
        Show();
    }

    static Sprite LoadShipSprite(int ship) => Sprite.Load(ShipLooks.GetSpriteName(ship));

    public void ClickClose()
    {
        SoundManager.PlayClick();
        Hide();
    }
}
