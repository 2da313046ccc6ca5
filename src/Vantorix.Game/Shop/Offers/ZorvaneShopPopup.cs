/*
 * Lets the player browse the Zorvane shop by page. ShowPage stores the page for the countdown in
 * Update, marks the tab and fills the shelf with the offers and the free pack. The position of a
 * tab is its page number in ZorvaneShop, so Tabs must keep the order daily, weekly, monthly and
 * hold no more than these three.
 */
namespace Vantorix.Game;

/// <summary>Shows the packs of <see cref="ZorvaneShop"/> on a daily, a weekly and a monthly page.</summary>
public sealed class ZorvaneShopPopup : SingletonPopup<ZorvaneShopPopup>
{
    public List<HangarTab> Tabs = [];
    public ProductList Shelf = null!;
    public Text RenewalCountdownText = null!;
    public Button CloseButton = null!;

    int page;

    public static void Show() => Instance.ShowOnTop();

    protected override void Start()
    {
        CloseButton.Clicked.SetOnlyListener(Hide);
        for (int i = 0; i < Tabs.Count; i++)
        {
            // Each handler keeps its own number, as i has moved on by the time of a click.
            int tab = i;
            Tabs[i]
                .Button.Clicked.SetOnlyListener(() =>
                {
                    SoundManager.PlayClick();
                    ShowPage(tab);
                });
        }
        ShowPage(ZorvaneShop.PageToOpen);
    }

    void ShowPage(int tab)
    {
        page = tab;
        for (int i = 0; i < Tabs.Count; i++)
            Tabs[i].SetOpen(i == tab);
        Shelf.Show(() => ZorvaneShop.GetOffers(tab), [ZorvaneShop.GetFreePack(tab)]);
    }

    protected override void Update()
    {
        // On a Wednesday, the weekly page counts down to midnight 7 - 3 = 4 days ahead, when
        // Sunday begins.
        RenewalCountdownText.Value = Localize(
            "zorvane_shop_renews",
            OfferPopup.FormatTimeLeft(ZorvaneShop.GetRenewalDate(page) - TrustedTime.Instance.Now)
        );
        for (int i = 0; i < Tabs.Count; i++)
            Tabs[i].RedDot.SetActive(ZorvaneShop.IsFreePackReady(i));
    }
}
