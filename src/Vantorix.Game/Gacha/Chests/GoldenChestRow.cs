namespace Vantorix.Game;

/// <summary>The golden chests on the chest page. They need keys and are opened in the golden ship workshop.</summary>
public sealed class GoldenChestRow : Component
{
    public Text txtName = null!;
    public Text txtChests = null!;
    public Text txtKeys = null!;
    public Button btnOpen = null!;
    public GameObject notice = null!;

    protected override void OnEnable()
    {
        txtName.Value = ItemInfo.Of(TypeRewardAll.HEXTECH_CHEST).Name;
        btnOpen.OnClick.Set(static () =>
        {
            SoundManager.PlayClick();
            UIHextech.Instance.ShowChests();
        });
        Refresh();
    }

    protected override void Update() => Refresh();

    void Refresh()
    {
        int chests = HextechManager.GetHextechChest(TypeHextechShip.GOLDEN);
        int keys = HextechManager.GetHextechKey();
        txtChests.Value = "x" + chests;
        txtKeys.Value = "x" + keys;
        notice.SetActive(chests > 0 && keys > 0);
    }
}
