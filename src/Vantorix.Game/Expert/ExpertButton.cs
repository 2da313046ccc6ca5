namespace Vantorix.Game;

/// <summary>Opens the expert items of the ship that the hangar shows.</summary>
public sealed class ExpertButton : Component
{
    public const int MinPlayerLevel = 28;

    public GameObject RedDot = null!;

    static bool IsOpen => ProtectedData.Get(SaveKeys.CampaignLevel) >= MinPlayerLevel || Inventory.Items.Count > 0;

    /// <summary>Returns whether the player can open the expert items and afford the ship's next expert rank.</summary>
    public static bool CanAffordNextRank(int ship) => IsOpen && ExpertSlots.CanAffordNextRank(ship);

    protected override void Start()
    {
        GameObject.SetActive(IsOpen);
        GameObject
            .Get<Button>()!
            .Clicked.SetOnlyListener(static () =>
            {
                SoundManager.PlayClick();
                ExpertItemsPopup.Instance.Show(HangarScreen.Instance?.SelectedShip ?? 1);
            });
    }

    protected override void Update()
    {
        const int FramesBetweenChecks = 30;
        if (Time.Frame % FramesBetweenChecks == 0)
            RedDot.SetActive(HangarScreen.Instance is { } hangar && ExpertSlots.CanAffordNextRank(hangar.SelectedShip));
    }
}
