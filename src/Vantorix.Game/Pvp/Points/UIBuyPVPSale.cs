namespace Vantorix.Game;

/// <summary>
/// Sells boosts for matches that last an hour: double points for wins, no points lost by defeats, or both. A running
/// boost shows the time left.
/// </summary>
public sealed class UIBuyPVPSale : SingletonPopup<UIBuyPVPSale>
{
    static readonly (string Sku, string Text, Func<TimeSpan> Left)[] Offers =
    [
        ("pvpwins", "pack_double_wins_about", static () => LeftOf(SaveKeys.PVP_SALE_WIN, true)),
        ("pvpnoloss", "pack_no_losses_about", static () => LeftOf(SaveKeys.PVP_SALE_LOSE, false)),
        ("pvpboth", "pack_wins_and_losses_about", LeftOfBoth),
    ];

    public TaskList offers = null!;

    string shown = "";

    static TimeSpan LeftOf(string key, bool isWin) =>
        ItemManager.PVPSaleActive(isWin) == 0
            ? TimeSpan.Zero
            : ItemManager.ReadTimestamp(key, TrustedTime.Instance.Now) - TrustedTime.Instance.Now;

    /// <summary>Returns how long both boosts will still run together.</summary>
    static TimeSpan LeftOfBoth()
    {
        TimeSpan win = LeftOf(SaveKeys.PVP_SALE_WIN, true);
        TimeSpan loss = LeftOf(SaveKeys.PVP_SALE_LOSE, false);
        return win < loss ? win : loss;
    }

    /// <summary>Time left of the boost that runs longest.</summary>
    public static TimeSpan Left => Offers.Max(static offer => offer.Left());

    /// <summary>
    /// Whether the offer is the bundle and only one of its boosts is running. The bundle is sold only to players who
    /// have neither.
    /// </summary>
    static bool IsHalfRunning(string sku) =>
        sku == Offers[^1].Sku && Left > TimeSpan.Zero && Offers[^1].Left() == TimeSpan.Zero;

    public void Show()
    {
        Refresh();
        ShowOnTop();
    }

    static string ButtonTextOf(string sku, TimeSpan left) =>
        left > TimeSpan.Zero ? EventTime.Text(left) : InAppManager.GetPrice(sku);

    static string AllButtonTexts =>
        string.Join(' ', Offers.Select(static offer => ButtonTextOf(offer.Sku, offer.Left())));

    void Refresh()
    {
        shown = AllButtonTexts;
        offers.Fill(
            Offers.Select(offer => new TaskEntry(
                Localize(offer.Text),
                0,
                0,
                IsHalfRunning(offer.Sku) ? TaskState.Locked : TaskState.Open,
                [],
                IsHalfRunning(offer.Sku) ? null : () => Buy(offer.Sku, offer.Left())
            )
            {
                ButtonText = ButtonTextOf(offer.Sku, offer.Left()),
                Product = offer.Left() > TimeSpan.Zero ? null : InAppManager.GetProduct(offer.Sku),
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
            ToastManager.instance.Show(Localize("txt_msg_server_error"));
            return;
        }
        InAppManager.Buy(
            sku,
            _ =>
            {
                if (this.IsAlive())
                    Refresh();
            }
        );
    }

    protected override void Update()
    {
        if (AllButtonTexts != shown)
            Refresh();
    }
}

public static partial class MatchEntries
{
    public static readonly MatchEntry Boost = new("match_boost", "icons/sale", MatchHubSlot.Foot, 50)
    {
        NeedsFirstMatch = true,
        Open = static () => UIBuyPVPSale.Instance.Show(),
        Note = static () =>
        {
            TimeSpan left = UIBuyPVPSale.Left;
            return left > TimeSpan.Zero ? EventTime.Text(left) : "";
        },
    };
}
