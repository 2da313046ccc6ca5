namespace Vantorix.Game;

/// <summary>Opens the expert items of the ship that the hangar shows.</summary>
public sealed class ExpertButton : Component
{
    public const int FirstLevel = 28;

    public GameObject notice = null!;

    static bool IsOpen => DecodeData.Get(SaveKeys.LEVEL) >= FirstLevel || Inventory.listItem.Count > 0;

    /// <summary>Returns whether the player can open the expert items and afford the ship's next expert rank.</summary>
    public static bool HasNews(int ship) => IsOpen && ExpertSlots.HasNews(ship);

    protected override void Start()
    {
        GameObject.SetActive(IsOpen);
        GameObject
            .Get<Button>()!
            .OnClick.Set(static () =>
            {
                SoundManager.PlayClick();
                UIInventory.Instance.Show(HangarScreen.instance?.index ?? 1);
            });
    }

    protected override void Update()
    {
        if (Time.Frame % 30 == 0)
            notice.SetActive(HangarScreen.instance is { } hangar && ExpertSlots.HasNews(hangar.index));
    }
}
