/*
 * Fills a popup with the pictures and names of a merged ship and of the two ships it requires,
 * then opens it.
 */
namespace Vantorix.Game;

/// <summary>Explains a merged ship: the two ships that form it, and how they merge in battle.</summary>
public sealed class UIShipMergeInfo : SingletonPopup<UIShipMergeInfo>
{
    public Image imgMain = null!;
    public Image imgSub1 = null!;
    public Image imgSub2 = null!;
    public Text txtNameShip = null!;
    public Text txtInfo = null!;

    public void Show(int ship)
    {
        // The ship must require at least two others, because the first two entries are read
        // without a check; a shorter array throws here.
        int[] parts = Ships.Requires(ship);
        imgMain.Sprite = Picture(ship);
        imgSub1.Sprite = Picture(parts[0]);
        imgSub2.Sprite = Picture(parts[1]);
        txtNameShip.Value = UIUpgradeShip.NameOf(ship, 0);
        txtInfo.Value = Localize("merge_info", UIUpgradeShip.NameOf(parts[0], 0), UIUpgradeShip.NameOf(parts[1], 0));
        Show();
    }

    static Sprite Picture(int ship) => Sprite.Load(ShipLooks.SpriteOf(ship));

    public void ClickClose()
    {
        SoundManager.PlayClick();
        Hide();
    }
}
