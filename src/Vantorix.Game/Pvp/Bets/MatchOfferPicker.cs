namespace Vantorix.Game;

/// <summary>Shows the offers for a match and holds the selected one.</summary>
public sealed class MatchOfferPicker : Component
{
    public GameObject CardParent = null!;
    public Text DescriptionText = null!;
    public Button StartButton = null!;

    readonly List<MatchOfferCard> cards = [];
    MatchOffer[] offers = [];

    public MatchOffer Chosen { get; private set; } = null!;

    /// <summary>Whether the player could not afford the selected offer when the button was last updated.</summary>
    bool wasUnaffordable;

    bool IsUnaffordable => Rewards.GetOwnedAmount(StakeWinnings.GetCurrency(Chosen.Terms)) < Chosen.Terms.Stake;

    /// <summary>Shows the offers, and selects the one with the same stake as before, or else the first.</summary>
    /// <param name="chosen">Terms selected on the previous page.</param>
    public void Show(MatchOffer[] offers, MatchTerms? chosen = null)
    {
        this.offers = offers;
        MatchOffer? previous = Array.Find(
            offers,
            offer => offer.Terms.Stake == chosen?.Stake && offer.Terms.Currency == chosen?.Currency
        );
        Choose(previous ?? offers[0]);
    }

    void Choose(MatchOffer offer)
    {
        Chosen = offer;
        Refresh();
    }

    void Refresh()
    {
        cards.Fill(
            CardParent,
            "UI/MatchOfferCard",
            offers,
            (cell, entry, _) =>
                cell.Show(
                    entry,
                    entry == Chosen,
                    () =>
                    {
                        SoundManager.PlayClick();
                        Choose(entry);
                    }
                )
        );
        DescriptionText.Value = Chosen.Description;
        UpdateStartButton();
    }

    void UpdateStartButton()
    {
        wasUnaffordable = IsUnaffordable;
        StartButton.Dim(wasUnaffordable || Chosen.ClosedReason != "");
    }

    /// <summary>
    /// Shows the offers again if something has changed. The player may have bought the missing amount in the meantime,
    /// and some offers open or close while the page is shown.
    /// </summary>
    protected override void Update()
    {
        if (offers.Length > 0 && IsOutdated())
            Refresh();
    }

    /// <summary>
    /// Whether the button, the description or the lock on a card differs from what <see cref="Refresh"/> would show
    /// now.
    /// </summary>
    bool IsOutdated() =>
        IsUnaffordable != wasUnaffordable
        || DescriptionText.Value != Chosen.Description
        || offers.Where((offer, i) => cards[i].IsOpen != (offer.ClosedReason == "")).Any();

    /// <summary>Starts a match on the selected terms. If something is missing, tells the player instead.</summary>
    public void StartMatch(Action<MatchTerms> start)
    {
        MatchTerms terms = Chosen.Terms;
        if (Chosen.ClosedReason is { Length: > 0 } reason)
            ToastManager.Instance.Show(reason);
        else if (StakeWinnings.CheckStakeAndNotify(terms))
            MatchGate.StartIfAllowed(() => start(terms));
    }
}

/// <summary>The card of one offer. A lock marks it as closed.</summary>
public sealed class MatchOfferCard : Component
{
    public Image Icon = null!;
    public Text NameText = null!;
    public GameObject SelectionMark = null!;
    public GameObject LockIcon = null!;
    public Button Button = null!;

    public bool IsOpen => !LockIcon.IsActiveSelf;

    public void Show(MatchOffer offer, bool isChosen, Action choose)
    {
        GameObject.Name = $"{offer.Terms.Kind} {offer.Terms.Stake}";
        Icon.Sprite = Sprite.Load(offer.Icon);
        NameText.Value = offer.Name;
        SelectionMark.SetActive(isChosen);
        bool isOpen = offer.ClosedReason == "";
        LockIcon.SetActive(!isOpen);
        Icon.Color = isOpen ? Color.White : new Color(0.45f, 0.5f, 0.62f);
        Button.Clicked.SetOnlyListener(choose);
    }
}
