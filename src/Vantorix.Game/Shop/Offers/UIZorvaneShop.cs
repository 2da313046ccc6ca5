/*
 * Lets the player browse the Zorvane packs by page. Start wires the tabs and opens the page that
 * ZorvaneShop suggests. ClickTab stores the page, marks its tab and fills the shelf, while Update
 * reads the stored page for the countdown and refreshes the notice of every tab.
 */
namespace Vantorix.Game;

/// <summary>Shows the packs of <see cref="ZorvaneShop"/> on a daily, a weekly and a monthly page.</summary>
public sealed class UIZorvaneShop : SingletonPopup<UIZorvaneShop>
{
    public List<HangarTab> tabs = [];
    public CardShelf shelf = null!;
    public Text txtTimeRefresh = null!;
    public Button btnClose = null!;

    int page;

    public static void Show() => Instance.ShowOnTop();

    protected override void Start()
    {
        btnClose.OnClick.Set(Hide);
        for (int i = 0; i < tabs.Count; i++)
        {
            // The handlers need a copy of their own, because they would otherwise share i and all
            // pass tabs.Count after the loop.
            int tab = i;
            tabs[i]
                .button.OnClick.Set(() =>
                {
                    SoundManager.PlayClick();
                    ClickTab(tab);
                });
        }
        ClickTab(ZorvaneShop.PageToOpen);
    }

    void ClickTab(int tab)
    {
        page = tab;
        for (int i = 0; i < tabs.Count; i++)
            tabs[i].Show(i == tab);
        shelf.Show(() => ZorvaneShop.PacksOf(tab), [ZorvaneShop.GiftOf(tab)]);
    }

    protected override void Update()
    {
        txtTimeRefresh.Value = Localize(
            "zorvane_renews",
            UIOffer.TimeText(ZorvaneShop.RenewsOn(page) - TrustedTime.Instance.Now)
        );
        for (int i = 0; i < tabs.Count; i++)
            tabs[i].notice.SetActive(ZorvaneShop.IsFree(i));
    }
}
