/*
 * Draws one card per offer and passes the terms of the selected one to a callback that starts the
 * match. Show must come first, since Chosen is null until then; Update does nothing while the list
 * is empty. A click on a card, like a detected change, goes through Choose, which redraws the
 * cards, the text and the button together.
 */
namespace Vantorix.Game;

/// <summary>Shows the offers for a match and holds the selected one.</summary>
public sealed class OfferPicker : Component
{
    public GameObject cells = null!;
    public Text txtAbout = null!;
    public Button btnGo = null!;

    readonly List<OfferCell> shown = [];
    MatchOffer[] offers = [];

    public MatchOffer Chosen { get; private set; } = null!;

    /// <summary>
    /// Affordability as last drawn, kept so that IsOutdated can notice a change.
    /// </summary>
    bool wasUnaffordable;

    /// <summary>
    /// Owning exactly the stake is enough: with 500 owned, a stake of 500 is affordable and 501 is
    /// not.
    /// </summary>
    bool IsUnaffordable => Rewards.Owned(BetWinnings.CurrencyOf(Chosen.Terms)) < Chosen.Terms.bet;

    /// <param name="chosen">Terms selected on the previous page.</param>
    public void Show(MatchOffer[] offers, MatchTerms? chosen = null)
    {
        this.offers = offers;
        // Without earlier terms both comparisons are false, so the first offer is taken; the list
        // must therefore not be empty.
        MatchOffer? previous = Array.Find(
            offers,
            offer => offer.Terms.bet == chosen?.bet && offer.Terms.currency == chosen?.currency
        );
        Choose(previous ?? offers[0]);
    }

    void Choose(MatchOffer offer)
    {
        Chosen = offer;
        shown.Fill(
            cells,
            "UI/OfferCell",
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
        txtAbout.Value = offer.About;
        UpdateStartButton();
    }

    void UpdateStartButton()
    {
        wasUnaffordable = IsUnaffordable;
        btnGo.Dim(wasUnaffordable || Chosen.Missing != "");
    }

    /// <summary>
    /// The player may have bought the missing amount in the meantime, and some offers open or close while the page is
    /// shown.
    /// </summary>
    protected override void Update()
    {
        if (offers.Length > 0 && IsOutdated())
            Choose(Chosen);
    }

    /// <summary>
    /// Compares the current state with what the widgets show. Cards are matched to offers by index,
    /// so both lists must keep the same order.
    /// </summary>
    bool IsOutdated() =>
        IsUnaffordable != wasUnaffordable
        || txtAbout.Value != Chosen.About
        || offers.Where((offer, i) => shown[i].IsOpen != (offer.Missing == "")).Any();

    /// <summary>Starts a match on the selected terms. If something is missing, tells the player instead.</summary>
    public void Enter(Action<MatchTerms> start)
    {
        // Held in a local, so the callback gets these terms even if the selection changes before
        // it runs.
        MatchTerms terms = Chosen.Terms;
        if (Chosen.Missing is { Length: > 0 } missing)
            ToastManager.instance.Show(missing);
        else if (BetWinnings.MayBet(terms))
            MatchGate.Enter(() => start(terms));
    }
}

public sealed class OfferCell : Component
{
    public Image icon = null!;
    public Text words = null!;
    public GameObject select = null!;
    public GameObject padlock = null!;
    public Button button = null!;

    /// <summary>
    /// Read back from the padlock, so it tells the state last drawn, not the offer's current one.
    /// </summary>
    public bool IsOpen => !padlock.ActiveSelf;

    public void Show(MatchOffer offer, bool isChosen, Action choose)
    {
        GameObject.Name = $"{offer.Terms.kind} {offer.Terms.bet}";
        icon.Sprite = Sprite.Load(offer.Icon);
        words.Value = offer.Name;
        select.SetActive(isChosen);
        bool isOpen = offer.Missing == "";
        padlock.SetActive(!isOpen);
        icon.Color = isOpen ? Color.White : new Color(0.45f, 0.5f, 0.62f);
        button.OnClick.Set(choose);
    }
}
