using System.Security.Cryptography;
using System.Text;

namespace Vantorix.Game;

/// <summary>
/// A request to the clan server that costs the player something or brings a reward. It is stored before it is sent. If
/// its reply is lost, the outcome is requested before anything else, even after a restart.
/// </summary>
/// <param name="waits">
/// Whether an unanswered deal is kept while the player uses another server or another save is loaded. If not, the
/// feature sends it again by itself.
/// </param>
public abstract class ClanDeal(string name, bool waits)
{
    const string Key = "ClanDeal";
    const string KnownKey = "ClanDealsKnown";
    internal const string WaitingKey = "waitingClanDeals";

    /// <summary>
    /// Per server. The server remembers fewer, so a deal that was forgotten here brings nothing there.
    /// </summary>
    const int MaxKnown = 30;

    const int MaxWaiting = 5;

    sealed record StoredDeal(string Player, string Deal, string Open);

    public string Name => name;

    /// <summary>The name and the request of the deal that has no reply yet; empty if there is none.</summary>
    public static string[] Open => MGEncryptedData.GetString(Key).Split(' ', StringSplitOptions.RemoveEmptyEntries);

    /// <summary>
    /// Ids of the deals that this save has open or has settled. They are synchronised with the save, so that no device
    /// settles a deal twice.
    /// </summary>
    static string[] Known
    {
        get => MGEncryptedData.GetString(KnownKey).Split(' ', StringSplitOptions.RemoveEmptyEntries);
        set => MGEncryptedData.SetString(KnownKey, string.Join(' ', value));
    }

    /// <summary>
    /// Deals without a reply on this device. They stay here when another save replaces the one that made them.
    /// </summary>
    static StoredDeal[] Waiting
    {
        get =>
            [
                .. MGEncryptedData
                    .GetString(WaitingKey)
                    .Split('\n', StringSplitOptions.RemoveEmptyEntries)
                    .Select(static line => line.Split(' ', 3))
                    .Select(static words => new StoredDeal(words[0], words[1], words[2])),
            ];
        set =>
            MGEncryptedData.SetString(
                WaitingKey,
                string.Join(
                    '\n',
                    value.TakeLast(MaxWaiting).Select(static one => $"{one.Player} {one.Deal} {one.Open}")
                )
            );
    }

    /// <summary>The suffix of deal ids made at this server. Ids of earlier versions have none.</summary>
    static string ServerSuffix =>
        "@" + Convert.ToHexString(SHA256.HashData(Encoding.UTF8.GetBytes(ServerLink.Address)))[..8];

    private protected static string NewId() => MGUtils.NewId_FromRandomLong() + ServerSuffix;

    private protected static bool IsOfThisServer(string deal) =>
        !deal.Contains('@') || deal.EndsWith(ServerSuffix, StringComparison.Ordinal);

    private protected void StoreDeal(string deal, string request)
    {
        StoredDeal asked = new(CurrentPlayer.Id, deal, $"{Name} {request}");
        if (waits)
            Waiting = [.. Waiting, asked];
        SetOpenDeal(asked);
    }

    static void SetOpenDeal(StoredDeal asked)
    {
        Known =
        [
            .. Known.Where(static one => !IsOfThisServer(one)),
            .. Known.Where(IsOfThisServer).TakeLast(MaxKnown - 1),
            asked.Deal,
        ];
        MGEncryptedData.SetString(Key, asked.Open);
        MGEncryptedData.Save(false);
    }

    private protected static void Close(string deal)
    {
        Waiting = [.. Waiting.Where(one => one.Deal != deal)];
        MGEncryptedData.SetString(Key, "");
        MGEncryptedData.Save(false);
    }

    /// <summary>
    /// Drops a deal that never happened according to the server. If it was made at another server or by another player,
    /// it stays in the waiting list, because only that server can tell, and only that player.
    /// </summary>
    private protected void DropDeal(string deal)
    {
        StoredDeal asked =
            Array.Find(Waiting, one => one.Deal == deal) ?? new(CurrentPlayer.Id, deal, string.Join(' ', Open));
        Known = [.. Known.Where(one => one != deal)];
        Close(deal);
        if (waits && !(IsOfThisServer(deal) && asked.Player == CurrentPlayer.Id))
            Waiting = [.. Waiting, asked];
    }

    /// <summary>Reopens a deal that waits for this server, or that was open before another save was loaded.</summary>
    internal static void ReopenWaiting()
    {
        if (Open.Length > 0 || Waiting.Length == 0)
            return;
        Waiting = [.. Waiting.ExceptBy(Known, static one => one.Deal)];
        if (Array.Find(Waiting, static one => one.Player == CurrentPlayer.Id && IsOfThisServer(one.Deal)) is { } next)
            SetOpenDeal(next);
    }

    /// <summary>
    /// Requests the outcome of a deal. Calls <paramref name="known"/> with what it brought, or null if it never
    /// happened.
    /// </summary>
    public abstract void AskAgain(string request, Action<RewardList?> known, Action<string> failed);
}

/// <param name="settle">Charges or grants what was agreed, in one step.</param>
public sealed class ClanDeal<TRequest, TReply>(
    string name,
    Func<TRequest, TReply, RewardList?> settle,
    bool waits = true
) : ClanDeal(name, waits)
    where TRequest : ClanRequest<TReply>
    where TReply : ClanBaseResponse
{
    public void Begin(TRequest request, Action<RewardList?> done, Action<string> failed)
    {
        if (!IsRepeated(request))
        {
            request.deal = NewId();
            StoreDeal(request.deal, Convert.ToBase64String(Messages.Pack(request)));
        }
        Send(request, done, failed, failed);
    }

    /// <summary>
    /// Whether the player repeats the open deal because its reply was lost. It is then sent with the same id, and the
    /// server executes it only once.
    /// </summary>
    public bool IsRepeated(TRequest request)
    {
        if (Open is not [var name, var asked] || name != Name)
            return false;
        request.deal = Messages.Unpack<TRequest>(Convert.FromBase64String(asked)).deal;
        return IsOfThisServer(request.deal) && asked == Convert.ToBase64String(Messages.Pack(request));
    }

    public override void AskAgain(string request, Action<RewardList?> known, Action<string> failed)
    {
        TRequest asked = Messages.Unpack<TRequest>(Convert.FromBase64String(request));
        asked.isQuestion = true;
        Send(asked, known, failed, _ => known(null));
    }

    /// <summary>Two screens may request the outcome at the same time; only the first reply counts.</summary>
    bool IsOpen(TRequest request) =>
        Open is [var name, var asked]
        && name == Name
        && Messages.Unpack<TRequest>(Convert.FromBase64String(asked)).deal == request.deal;

    void Send(TRequest request, Action<RewardList?> done, Action<string> failed, Action<string> refused) =>
        GameRequests.SendClanRequest(
            request,
            answer =>
            {
                RewardList? brought = null;
                if (IsOpen(request))
                {
                    brought = settle(request, answer);
                    Close(request.deal);
                }
                done(brought);
            },
            failed,
            problem =>
            {
                if (IsOpen(request))
                    DropDeal(request.deal);
                refused(problem);
            }
        );
}
