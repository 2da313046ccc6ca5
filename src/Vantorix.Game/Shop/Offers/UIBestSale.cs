/*
 * Shows the sale's packs on a card shelf, reports the showing once in Start, and refreshes the
 * countdown and the remaining daily purchases in Update.
 */
namespace Vantorix.Game;

/// <summary>Shows the packs of the big sale.</summary>
public sealed class UIBestSale : SingletonPopup<UIBestSale>
{
    public CardShelf shelf = null!;
    public Text txtTime = null!;
    public Text txtLimit = null!;
    public Button btnClose = null!;

    public static void Show()
    {
        SoundManager.instance.PlaySoundUI(Sounds.SOUND_DAILY_START, isOneShot: true);
        Instance.ShowOnTop();
    }

    protected override void Start()
    {
        btnClose.OnClick.Set(Hide);
        shelf.Show(static () => BestSale.Offers);
        BestSale.ReportShown();
    }

    protected override void Update()
    {
        txtTime.Value = UIOffer.TimeText(BestSale.LocalEnds - TrustedTime.Instance.Now);
        txtLimit.Value = Localize("txt_remain_today", BestSale.LeftToday);
        // While a UIStoreCard exists, the popup outlives the sale; a later Update closes it once
        // the card is gone.
        if (!BestSale.IsRunning && IsShowed && !UIStoreCard.hasInstance)
            Hide();
    }
}
