namespace Vantorix.Game;

/// <summary>Free today: five things for videos, and the way to never see one again.</summary>
public sealed class UIVideoRecord : SingletonPopup<UIVideoRecord>
{
    public CardShelf shelf = null!;
    public Button btnClose = null!;

    public static void Show() => Instance.Show(null, true, null);

    protected override void Start()
    {
        btnClose.OnClick.Set(Hide);
        Product noVideos = ProductCatalog.Find("skipads")!;
        shelf.Show(() => DecodeData.Get(GAMESTATE.SKIP_ADS_BUYED) == 1 ? [] : [new ShopOffer(noVideos, noVideos, false, false)], FreeToday.All);
    }
}
