namespace Vantorix.Game;

/// <summary>Shows the free rewards of the day, which can be claimed one by one or all at once.</summary>
public sealed class UIVideoRecord : SingletonPopup<UIVideoRecord>
{
    public CardShelf shelf = null!;
    public Button btnClose = null!;
    public Button btnAll = null!;

    public static void Show() => Instance.ShowOnTop();

    protected override void Start()
    {
        // Mark it here, because a notice and quests open this popup, too.
        HomeEntries.Free.MarkSeen();
        btnClose.OnClick.Set(Hide);
        btnAll.OnClick.Set(() => ShopVideo.ClaimAll(FreeToday.All));
        shelf.Show(static () => [], FreeToday.All);
    }

    protected override void Update() => btnAll.Interactable = FreeToday.HasNews;
}
