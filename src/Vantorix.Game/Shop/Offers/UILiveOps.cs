/*
 * Sells the ship skin that LiveOffer currently names. Start remembers the ship and fills the view,
 * Buy checks the crystals and asks for confirmation, and Pay makes the purchase.
 */
namespace Vantorix.Game;

/// <summary>Sells the skin of the week.</summary>
public sealed class UILiveOps : SingletonPopup<UILiveOps>
{
    public Image picture = null!;
    public Text txtName = null!;
    public Text txtTime = null!;
    public PriceTag price = null!;
    public Button btnBuy = null!;
    public Button btnClose = null!;

    int ship;

    public static void Show() => Instance.ShowOnTop();

    protected override void Start()
    {
        ship = LiveOffer.Ship;
        picture.Sprite = Sprite.Load(ShipLooks.SpriteOf(ship), LiveOffer.PaletteOfSkin);
        txtName.Value = LiveOffer.NameOf(ship);
        price.Show(LiveOffer.PriceOf(ship));
        btnClose.OnClick.Set(Hide);
        btnBuy.OnClick.Set(Buy);
    }

    protected override void Update()
    {
        txtTime.Value = UIOffer.TimeText(LiveOffer.Ends - TrustedTime.Instance.Now);
        // The offer can move on to another ship while this one is displayed. Closing keeps an
        // outdated picture and price from staying on screen.
        if (LiveOffer.Ship != ship && IsShowed)
            Hide();
    }

    void Buy()
    {
        SoundManager.PlayClick();
        int crystals = LiveOffer.PriceOf(ship).Crystals;
        if (!Wallet.CheckCrystal(crystals))
            UIDialogBuyItem.ShowNotEnoughCrystal(crystals);
        else if (crystals == 0)
            Pay();
        else
            DialogConfirm.Instance.Show(
                Localize("clan_buy_ask", LiveOffer.NameOf(ship), LiveOffer.PriceOf(ship).Text),
                Pay
            );
    }

    void Pay()
    {
        // The purchase can still fail after the confirmation; then the popup stays open, without
        // sound or message.
        if (!LiveOffer.TryBuy(ship))
            return;
        Purchase.PlaySound();
        Hide(static () => DialogConfirm.Instance.Show(Localize("live_offer_done")));
    }
}
