using System.Globalization;

namespace Vantorix.Game;

/// <summary>Asks before something is bought, and tells what is missing.</summary>
public partial class UIDialogBuyItem : SingletonPopup<UIDialogBuyItem>
{
    public Text txtContent = null!, txtGold = null!;
    public Image imgItem = null!, iconBuy = null!;
    public Button btnBuy = null!, btnNo = null!;

    Action? yesAction, noAction;

    protected override void Start()
    {
        btnBuy.OnClick.Set(() => Answer(yesAction));
        btnNo.OnClick.Set(() => Answer(noAction));
    }

    public void Show(Sprite picture, int price, bool isGold, Action onYes, Action? onNo = null)
    {
        (yesAction, noAction) = (onYes, onNo);
        imgItem.Sprite = picture;
        iconBuy.Sprite = Sprite.Load(isGold ? "icons/gold" : "icons/crystal");
        txtContent.Value = LocalizationManager.Instance.GetLocalizedValue(LocalizationKey.txt_do_you_buy_item);
        txtGold.Value = price.ToString("N0", CultureInfo.InvariantCulture);
        Show(null, true, null);
    }

    void Answer(Action? action)
    {
        SoundManager.instance.PlaySoundUI(GAMESTATE.SOUND_CLICK);
        Hide(action);
    }

    [Unbuilt("gold for a video")]
    public static void ShowGoldAds() { }

    [Unbuilt("a crystal for a video")]
    public static void ShowCrystalAds() { }
}
