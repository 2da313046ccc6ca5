namespace Vantorix.Game;

/// <summary>
/// Sells boosts for matches that last an hour: double points for wins, no points lost by defeats, or both. A running
/// boost shows the time left.
/// </summary>
public sealed class MatchBoostPopup : SingletonPopup<MatchBoostPopup>
{
    const string BundleSku = "pvpboth";

    static readonly (string Sku, string Text, Func<TimeSpan> Left)[] BoostOffers =
    [
        ("pvpwins", "pack_double_wins_about", static () => GetTimeLeft(SaveKeys.DoubleWinsPackEnd, isForWins: true)),
        ("pvpnoloss", "pack_no_losses_about", static () => GetTimeLeft(SaveKeys.NoLossesPackEnd, isForWins: false)),
        (BundleSku, "pack_wins_and_losses_about", GetSharedTimeLeft),
    ];

    public TaskList OfferList = null!;

    string shownButtonTexts = "";

    static TimeSpan GetTimeLeft(string endKey, bool isForWins)
    {
        bool isRunning = isForWins ? OfferCounters.AreMatchWinsDoubled : OfferCounters.AreMatchDefeatsFree;
        DateTime now = TrustedTime.Instance.Now;
        return isRunning ? Counters.ReadTimestamp(endKey, now) - now : TimeSpan.Zero;
    }

    /// <summary>Returns how long both boosts will still run together.</summary>
    static TimeSpan GetSharedTimeLeft()
    {
        TimeSpan doubleWins = GetTimeLeft(SaveKeys.DoubleWinsPackEnd, isForWins: true);
        TimeSpan noLosses = GetTimeLeft(SaveKeys.NoLossesPackEnd, isForWins: false);
        return doubleWins < noLosses ? doubleWins : noLosses;
    }

    /// <summary>Time left of the boost that runs longest.</summary>
    public static TimeSpan LongestTimeLeft => BoostOffers.Max(static offer => offer.Left());

    /// <summary>
    /// Whether the offer is the bundle and only one of its boosts is running. The bundle is sold only to players who
    /// have neither.
    /// </summary>
    static bool IsBundleHalfRunning(string sku) =>
        sku == BundleSku && LongestTimeLeft > TimeSpan.Zero && GetSharedTimeLeft() == TimeSpan.Zero;

    public void Show()
    {
        Refresh();
        ShowOnTop();
    }

    static string GetButtonText(string sku, TimeSpan left) =>
        left > TimeSpan.Zero ? EventTime.FormatTimeLeft(left) : ProductStore.GetPriceText(sku);

    static string AllButtonTexts =>
        string.Join(' ', BoostOffers.Select(static offer => GetButtonText(offer.Sku, offer.Left())));

    void Refresh()
    {
        shownButtonTexts = AllButtonTexts;
        OfferList.ShowTasks(
            BoostOffers.Select(offer => new TaskEntry(
                Localize(offer.Text),
                Progress: 0,
                Target: 0,
                IsBundleHalfRunning(offer.Sku) ? TaskState.Locked : TaskState.Open,
                Prizes: [],
                OnClick: IsBundleHalfRunning(offer.Sku) ? null : () => Buy(offer.Sku, offer.Left())
            )
            {
                ButtonText = GetButtonText(offer.Sku, offer.Left()),
                Product = offer.Left() > TimeSpan.Zero ? null : ProductStore.GetProduct(offer.Sku),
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
            ToastManager.Instance.Show(Localize("txt_msg_server_error"));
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
    public static readonly MatchEntry Boost = new("match_boost", "icons/sale", MatchHubSlot.SmallButton, order: 50)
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
