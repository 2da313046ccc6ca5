/*
 * Displays the piggy bank's level, progress, goods and price, and sells its contents. Show brings
 * the bank up to date and opens the popup, then Start reads the values. There is no Update, so the
 * display does not follow later changes to the bank.
 */
namespace Vantorix.Game;

/// <summary>Shows the contents of the piggy bank.</summary>
public sealed class UIPiggyBank : SingletonPopup<UIPiggyBank>
{
    public Text txtLevel = null!;
    public Text txtNext = null!;
    public Text txtFull = null!;
    public Text txtPrice = null!;
    public Image imgProgress = null!;
    public GoodsView goods = null!;
    public Button btnBuy = null!;
    public Button btnClose = null!;
    public Transform pig = null!;

    /// <summary>
    /// Fills the bank first. This popup also opens next to battle results, when the latest experience is not in the
    /// bank yet.
    /// </summary>
    public static void Show()
    {
        // Has to precede the opening, because Start reads the fullness and the goods just once.
        PiggyBank.Fill();
        SoundManager.instance.PlaySoundUI(Sounds.SOUND_DAILY_START, isOneShot: true);
        Instance.ShowOnTop();
    }

    protected override void Start()
    {
        btnClose.OnClick.Set(Hide);
        btnBuy.OnClick.Set(() =>
            InAppManager.Buy(
                PiggyBank.Sku,
                result =>
                {
                    // The result may come after the popup has been closed, so it is hidden only if
                    // it is still alive. A failed purchase leaves it open for another try.
                    if (result.success && this.IsAlive())
                        Hide();
                }
            )
        );
        LocalizationManager texts = LocalizationManager.Instance;
        txtLevel.Value = texts.GetLocalizedValue("grade_with_value", ItemManager.GetPiggyLevel());
        txtNext.Value = texts.GetLocalizedValue("grade_with_value", ItemManager.GetPiggyLevel() + 1);
        txtFull.Value = texts.GetLocalizedValue(PiggyBank.IsFull ? "piggy_full" : "piggy_fills");
        PlainPrice.Show(txtPrice, InAppManager.GetProduct(PiggyBank.Sku));
        imgProgress.Fill = PiggyBank.Fullness;
        goods.Show([.. PiggyBank.Goods]);
        // Only a full bank shakes, matching the text chosen above.
        if (PiggyBank.IsFull)
            pig.ShakeRotation(0.8f, 8, 14).Loops(-1).Unscaled();
    }
}
