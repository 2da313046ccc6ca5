/*
 * Shows the level, fill and goods of the current piggy bank and sells it through ProductStore.
 * Show deposits waiting experience before the popup opens, and Start then reads the bank once, so
 * later deposits do not change an open popup. Buying does not require a full bank.
 */
namespace Vantorix.Game;

/// <summary>Shows the contents of the piggy bank.</summary>
public sealed class PiggyBankPopup : SingletonPopup<PiggyBankPopup>
{
    public Text LevelText = null!;
    public Text NextLevelText = null!;
    public Text FullnessText = null!;
    public Text PriceText = null!;
    public Image ProgressBar = null!;
    public GoodsView Goods = null!;
    public Button BuyButton = null!;
    public Button CloseButton = null!;
    public Transform Pig = null!;

    public static void Show()
    {
        // Next to a battle result, the latest experience is not in the bank yet.
        PiggyBank.DepositEarnedExperience();
        SoundManager.Instance.PlayInterfaceSound(Sounds.RewardPopup, isOneShot: true);
        Instance.ShowOnTop();
    }

    protected override void Start()
    {
        CloseButton.Clicked.SetOnlyListener(Hide);
        BuyButton.Clicked.SetOnlyListener(() =>
            ProductStore.Buy(
                PiggyBank.Sku,
                result =>
                {
                    // The result can arrive after the popup is gone, so it hides only if it still
                    // exists.
                    if (result.Success && this.Exists())
                        Hide();
                }
            )
        );
        LocalizationManager texts = LocalizationManager.Instance;
        // This is the raw counter, while PiggyBank limits it to its table of four banks. At level
        // 6 the texts show 6 and 7, but the goods are those of the fourth bank.
        LevelText.Value = texts.GetText("level_number", EventCounters.GetPiggyBankLevel());
        NextLevelText.Value = texts.GetText("level_number", EventCounters.GetPiggyBankLevel() + 1);
        FullnessText.Value = texts.GetText(PiggyBank.IsFull ? "piggy_bank_full" : "piggy_bank_fills");
        PlainPrice.Show(PriceText, ProductStore.GetProduct(PiggyBank.Sku));
        ProgressBar.Fill = PiggyBank.FilledShare;
        Goods.Show([.. PiggyBank.Goods]);
        if (PiggyBank.IsFull)
            Pig.ShakeRotation(seconds: 0.8f, strength: 8, swingsPerSecond: 14).Loops(-1).RunWhilePaused();
    }
}
