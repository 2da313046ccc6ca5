namespace Vantorix.Game;

/// <summary>
/// Sells boosts for matches that last an hour: double points for wins, no points lost by defeats, or both. A running
/// boost shows the time left.
/// </summary>
public sealed class MatchBoostPopup : SingletonPopup<MatchBoostPopup>
{
    const string BundleSku = "pvpboth";

    static readonly (string Sku, string Text, Func<TimeSpan> GetTimeLeft)[] BoostOffers =
    [
        ("pvpwins", "pack_double_wins_about", static () => DoubleWinsTimeLeft),
        ("pvpnoloss", "pack_no_losses_about", static () => NoLossesTimeLeft),
        (BundleSku, "pack_wins_and_losses_about", static () => BundleTimeLeft),
    ];

    public TaskList OfferList = null!;

    string shownButtonTexts = "";

    static TimeSpan DoubleWinsTimeLeft =>
        MatchBoosts.AreWinsDoubled ? GetTimeUntil(SaveKeys.DoubleWinsPackEnd) : TimeSpan.Zero;

    static TimeSpan NoLossesTimeLeft =>
        MatchBoosts.AreDefeatsFree ? GetTimeUntil(SaveKeys.NoLossesPackEnd) : TimeSpan.Zero;

    /// <summary>How long both boosts will still run together.</summary>
    static TimeSpan BundleTimeLeft
    {
        get
        {
            TimeSpan doubleWins = DoubleWinsTimeLeft;
            TimeSpan noLosses = NoLossesTimeLeft;
            return doubleWins < noLosses ? doubleWins : noLosses;
        }
    }

    static TimeSpan GetTimeUntil(string endKey)
    {
        DateTime now = TrustedTime.Instance.Now;
        return PlayerValues.ReadTimestamp(endKey, now) - now;
    }

    /// <summary>Time left of the boost that runs longest.</summary>
    public static TimeSpan LongestTimeLeft => BoostOffers.Max(static offer => offer.GetTimeLeft());

    /// <summary>The bundle is sold only to players for whom neither of its boosts is running.</summary>
    static bool IsForSale(string sku)
    {
        bool isOneRunning = DoubleWinsTimeLeft > TimeSpan.Zero != NoLossesTimeLeft > TimeSpan.Zero;
        return sku != BundleSku || !isOneRunning;
    }

    public void Show()
    {
        Refresh();
        ShowOnTop();
    }

    static string GetButtonText(string sku, TimeSpan left) =>
        left > TimeSpan.Zero ? EventTime.FormatTimeLeft(left) : ProductStore.GetPriceText(sku);

    static string AllButtonTexts =>
        string.Join(' ', BoostOffers.Select(static offer => GetButtonText(offer.Sku, offer.GetTimeLeft())));

    void Refresh()
    {
        shownButtonTexts = AllButtonTexts;
        OfferList.ShowTasks(
            BoostOffers.Select(offer => new TaskEntry(
                Localize(offer.Text),
                Progress: 0,
                Target: 0,
                IsForSale(offer.Sku) ? TaskState.Open : TaskState.Locked,
                Prizes: [],
                OnClick: IsForSale(offer.Sku) ? () => Buy(offer.Sku, offer.GetTimeLeft()) : null
            )
            {
                ButtonText = GetButtonText(offer.Sku, offer.GetTimeLeft()),
                Product = offer.GetTimeLeft() > TimeSpan.Zero ? null : ProductStore.GetProduct(offer.Sku),
            }),
            isSorted: false
        );
    }

    /// <summary>
    /// Buys a boost, unless it is already running. Refuses without a connection, because the hour would pass before a
    /// match could be played.
    /// </summary>
    void Buy(string sku, TimeSpan left)
    {
        if (left > TimeSpan.Zero)
            return;
        if (!ServerLink.MayAnswer)
        {
            ToastManager.Instance.Show(Localize("server_no_answer"));
            return;
        }
        ProductStore.Buy(
            sku,
            _ =>
            {
                if (this.Exists())
                    Refresh();
            }
        );
    }

    protected override void Update()
    {
        if (AllButtonTexts != shownButtonTexts)
            Refresh();
    }
}

public static partial class MatchEntries
{
    public static readonly MatchEntry Boost = new("match_boosts", "icons/sale", MatchHubSlot.SmallButton, order: 50)
    {
        NeedsFirstMatch = true,
        OpenAction = static () => MatchBoostPopup.Instance.Show(),
        Note = static () =>
        {
            TimeSpan left = MatchBoostPopup.LongestTimeLeft;
            return left > TimeSpan.Zero ? EventTime.FormatTimeLeft(left) : "";
        },
    };
}
