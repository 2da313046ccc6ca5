namespace Vantorix.Game;

/// <summary>Shows the free rewards of the day, which can be claimed one by one or all at once.</summary>
public sealed class DailyFreeRewardsPopup : SingletonPopup<DailyFreeRewardsPopup>
{
    public ProductList Shelf = null!;
    public Button CloseButton = null!;
    public Button ClaimAllButton = null!;

    public static void Show() => Instance.ShowOnTop();

    protected override void Start()
    {
        // Mark it here, because a notice and quests open this popup, too.
        HomeEntries.Free.MarkSeen();
        CloseButton.Clicked.SetOnlyListener(Hide);
        ClaimAllButton.Clicked.SetOnlyListener(() => FreeRewardCard.ClaimAll(DailyFreeRewards.All));
        Shelf.Show(static () => [], DailyFreeRewards.All);
    }

    protected override void Update() => ClaimAllButton.Interactable = DailyFreeRewards.IsAnyReady;
}
