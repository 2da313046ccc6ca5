namespace Vantorix.Game;

/// <summary>Lists all running offers.</summary>
public sealed class UIOffers : SingletonPopup<UIOffers>
{
    public Button btnClose = null!;
    public UIRect rows = null!;

    /// <summary>Opens the list, or directly the offer if there is only one.</summary>
    public static void Show()
    {
        ListedOffer[] running = [.. OfferBook.Running];
        if (running.Length == 1)
            running[0].Open();
        else
            Instance.ShowOnTop();
    }

    protected override void Start()
    {
        btnClose.OnClick.Set(Hide);
        // Offers with something to claim come first.
        foreach (ListedOffer offer in OfferBook.Running.OrderByDescending(static offer => offer.HasNews()))
            Templates.Create("UI/OfferRow", parent: rows.Transform).Get<OfferRow>()!.Show(offer, () => Open(offer));
    }

    void Open(ListedOffer offer) =>
        HideUntilReturn(
            () =>
            {
                // The offer may end while the list closes.
                if (offer.IsOn())
                    offer.Open();
            },
            static () => Instance.ShowOnTop()
        );
}

/// <summary>A running offer with its countdown.</summary>
public sealed class OfferRow : Component
{
    public Image picture = null!;
    public Text txtName = null!;
    public Text txtTime = null!;
    public GameObject noti = null!;
    public Button button = null!;

    ListedOffer? offer;

    public void Show(ListedOffer offer, Action open)
    {
        this.offer = offer;
        picture.Sprite = offer.Icon;
        txtName.Value = Localize(offer.Text);
        // Without a second line, the name is centred vertically.
        if (StatusTextOf(offer) == "")
            txtName.GameObject.Get<UIRect>()!.AnchoredPosition *= Vector2.UnitX;
        button.OnClick.Set(() =>
        {
            SoundManager.PlayClick();
            open();
        });
    }

    protected override void Update()
    {
        // The offer may end while the list is open.
        GameObject.SetActive(offer == null || offer.IsOn());
        txtTime.Value = offer == null ? "" : StatusTextOf(offer);
        noti.SetActive(offer != null && offer.HasNews());
    }

    static string StatusTextOf(ListedOffer offer) =>
        offer.Ends() is { } ends ? UIOffer.TimeText(ends - TrustedTime.Instance.Now) : offer.Note();
}
