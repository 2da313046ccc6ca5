namespace Vantorix.Game;

/// <summary>Free today: five things, twice a day each, one by one or with one press.</summary>
public sealed class UIVideoRecord : SingletonPopup<UIVideoRecord>
{
    public CardShelf shelf = null!;
    public Button btnClose = null!, btnAll = null!;

    public static void Show() => Instance.Show(null, true, null);

    protected override void Start()
    {
        // A notice and quests lead here, too.
        HomeWays.Free.MarkSeen();
        btnClose.OnClick.Set(Hide);
        btnAll.OnClick.Set(() => ShopVideo.TakeAll(FreeToday.All));
        shelf.Show(static () => [], FreeToday.All);
    }

    protected override void Update() => btnAll.Interactable = FreeToday.HasNews;
}
