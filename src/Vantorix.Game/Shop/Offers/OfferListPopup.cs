namespace Vantorix.Game;

/// <summary>Lists all running offers.</summary>
public sealed class OfferListPopup : SingletonPopup<OfferListPopup>
{
    public Button CloseButton = null!;
    public UIRect RowContainer = null!;

    /// <summary>Opens the list, or directly the offer if there is only one.</summary>
    public static void Show()
    {
        ListedOffer[] running = [.. OfferCatalog.Running];
        if (running.Length == 1)
            running[0].Open();
        else
            Instance.ShowOnTop();
    }

    protected override void Start()
    {
        CloseButton.Clicked.SetOnlyListener(Hide);
        // Offers with something to claim come first.
        foreach (ListedOffer offer in OfferCatalog.Running.OrderByDescending(static offer => offer.CanClaim()))
            Templates
                .Create("UI/OfferRow", parent: RowContainer.Transform)
                .Get<OfferRow>()!
                .Show(offer, () => HideAndOpen(offer));
    }

    /// <summary>Opens an offer instead of the list. When the player closes the offer, the list comes back.</summary>
    void HideAndOpen(ListedOffer offer)
    {
        HideUntilReturn(OpenIfStillRunning, static () => Instance.ShowOnTop());

        // The offer may end while the list closes.
        void OpenIfStillRunning()
        {
            if (offer.IsRunning())
                offer.Open();
        }
    }
}

/// <summary>A running offer with its countdown.</summary>
public sealed class OfferRow : Component
{
    public Image Picture = null!;
    public Text NameText = null!;
    public Text StatusText = null!;
    public GameObject RedDot = null!;
    public Button Button = null!;

    ListedOffer? offer;

    public void Show(ListedOffer offer, Action onClick)
    {
        this.offer = offer;
        Picture.Sprite = offer.Icon;
        NameText.Value = Localize(offer.TextKey);
        bool hasSecondLine = GetStatusText(offer) != "";
        if (!hasSecondLine)
            CenterNameVertically();
        Button.Clicked.SetOnlyListener(() =>
        {
            SoundManager.PlayClick();
            onClick();
        });
    }

    void CenterNameVertically()
    {
        UIRect name = NameText.GameObject.Get<UIRect>()!;
        name.AnchoredPosition = name.AnchoredPosition with { Y = 0 };
    }

    protected override void Update()
    {
        // The offer may end while the list is open.
        GameObject.SetActive(offer == null || offer.IsRunning());
        StatusText.Value = offer == null ? "" : GetStatusText(offer);
        RedDot.SetActive(offer != null && offer.CanClaim());
    }

    static string GetStatusText(ListedOffer offer) =>
        offer.GetEndTime() is { } endTime
            ? OfferPopup.FormatTimeLeft(endTime - TrustedTime.Instance.Now)
            : offer.GetNote();
}
