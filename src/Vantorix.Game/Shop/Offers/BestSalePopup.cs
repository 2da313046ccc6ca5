/*
 * Fills the product list in Start, then refreshes the countdown and the remaining purchases on
 * every Update, which also closes the popup once the sale stops running.
 */
namespace Vantorix.Game;

/// <summary>Shows the packs of the best sale.</summary>
public sealed class BestSalePopup : SingletonPopup<BestSalePopup>
{
    public ProductList Shelf = null!;
    public Text CountdownText = null!;
    public Text PurchasesLeftText = null!;
    public Button CloseButton = null!;

    public static void Show()
    {
        SoundManager.Instance.PlayInterfaceSound(Sounds.RewardPopup, isOneShot: true);
        Instance.ShowOnTop();
    }

    protected override void Start()
    {
        CloseButton.Clicked.SetOnlyListener(Hide);
        Shelf.Show(static () => BestSale.Offers);
        BestSale.ReportShown();
    }

    protected override void Update()
    {
        CountdownText.Value = OfferPopup.FormatTimeLeft(BestSale.LocalEnd - TrustedTime.Instance.Now);
        PurchasesLeftText.Value = Localize("time_left_today", BestSale.PurchasesLeftToday);
        // While a StorePurchasePopup exists, this popup stays open even if the sale has ended; the
        // check repeats on each Update, so it hides after that one is gone.
        if (!BestSale.IsRunning && IsShown && !StorePurchasePopup.HasInstance)
            Hide();
    }
}
