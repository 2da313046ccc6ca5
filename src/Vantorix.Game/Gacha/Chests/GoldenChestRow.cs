/*
 * Keeps the counts of golden chests and keys current by reading both from GoldenShipStock on
 * enabling and again in Update, so a change of stock needs no notice to this row. The button
 * spends nothing; it only leads to GoldenShipPopup.
 */
namespace Vantorix.Game;

/// <summary>The golden chests on the chest page. They need keys and are opened in the golden ship workshop.</summary>
public sealed class GoldenChestRow : Component
{
    public Text NameText = null!;
    public Text ChestCountText = null!;
    public Text KeyCountText = null!;
    public Button OpenButton = null!;
    public GameObject RedDot = null!;

    protected override void OnEnable()
    {
        NameText.Value = ItemInfo.Of(RewardType.GoldenChest).Name;
        OpenButton.Clicked.SetOnlyListener(static () =>
        {
            SoundManager.PlayClick();
            GoldenShipPopup.Instance.ShowChests();
        });
        Refresh();
    }

    protected override void Update() => Refresh();

    void Refresh()
    {
        int chests = GoldenShipStock.GetChestCount();
        int keys = GoldenShipStock.GetKeyCount();
        ChestCountText.Value = "x" + chests;
        KeyCountText.Value = "x" + keys;
        // Either one alone is not enough: 3 chests and 0 keys leave the dot off.
        RedDot.SetActive(chests > 0 && keys > 0);
    }
}
