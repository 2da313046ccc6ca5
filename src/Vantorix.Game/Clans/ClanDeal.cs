using System.Security.Cryptography;
using System.Text;

namespace Vantorix.Game;

/// <summary>
/// A request to the clan server that costs the player something or brings a reward. Neither may happen twice or get
/// lost, even if the game ends before the reply arrives. So a deal is stored before it is sent, and until its reply
/// arrives, it is the open deal. There is only one at a time. Before the next one, the game asks the server for its
/// outcome.
/// </summary>
/// <param name="isKept">
/// Whether an unanswered deal is kept while the player uses another server or another save is loaded. If not, the
/// feature sends it again by itself.
/// </param>
public abstract class ClanDeal(string name, bool isKept)
{
    const string OpenDealKey = "ClanDeal";
    const string KnownIdsKey = "ClanDealsKnown";
    internal const string WaitingDealsKey = "waitingClanDeals";

    /// <summary>
    /// Number of ids to remember for each server. Servers remember fewer. So once an id is forgotten here, no server
    /// can bring up the deal again.
    /// </summary>
    const int MaxKnownIds = 30;

    const int MaxWaitingDeals = 5;

    /// <summary>A deal as it is stored while it waits for its reply.</summary>
    /// <param name="PlayerId">The id of the player who has made the deal.</param>
    /// <param name="DealId">The id of the deal.</param>
    /// <param name="Open">The name and the request of the deal, as in <see cref="OpenDeal"/>.</param>
    sealed record StoredDeal(string PlayerId, string DealId, string Open);

    public string Name => name;

    /// <summary>The name and the packed request of the open deal; empty if there is none.</summary>
    public static string[] OpenDeal =>
        SaveData.GetString(OpenDealKey).Split(' ', StringSplitOptions.RemoveEmptyEntries);

    /// <summary>
    /// Ids of the deals that were made with this save, whether open or settled. They are part of the save, so that a
    /// player with several devices settles each deal only once.
    /// </summary>
    static string[] KnownIds
    {
        get => SaveData.GetString(KnownIdsKey).Split(' ', StringSplitOptions.RemoveEmptyEntries);
        set => SaveData.SetString(KnownIdsKey, string.Join(' ', value));
    }

    /// <summary>
    /// Deals of this device that have no reply yet, including those made with another save or at another server. They
    /// are not part of the save.
    /// </summary>
    static StoredDeal[] WaitingDeals
    {
        get =>
            [
                .. SaveData
                    .GetString(WaitingDealsKey)
                    .Split('\n', StringSplitOptions.RemoveEmptyEntries)
                    .Select(static line => line.Split(' ', 3))
                    .Select(static parts => new StoredDeal(parts[0], parts[1], parts[2])),
            ];
        set
        {
            IEnumerable<string> lines = value
                .TakeLast(MaxWaitingDeals)
                .Select(static deal => $"{deal.PlayerId} {deal.DealId} {deal.Open}");
            SaveData.SetString(WaitingDealsKey, string.Join('\n', lines));
        }
    }

    /// <summary>The suffix of deal ids made at this server. Ids of earlier versions have none.</summary>
    static string ServerSuffix =>
        "@" + Convert.ToHexString(SHA256.HashData(Encoding.UTF8.GetBytes(ServerLink.Address)))[..8];

    private protected static string CreateId() => BindingTokens.Create() + ServerSuffix;

    private protected static bool IsFromThisServer(string id) =>
        !id.Contains('@') || id.EndsWith(ServerSuffix, StringComparison.Ordinal);

    /// <summary>Stores a new deal, and makes it the open one.</summary>
    private protected void StoreDeal(string id, string request)
    {
        StoredDeal deal = new(CurrentPlayer.Id, id, $"{Name} {request}");
        if (isKept)
            WaitingDeals = [.. WaitingDeals, deal];
        SetOpenDeal(deal);
    }

    static void SetOpenDeal(StoredDeal deal)
    {
        KnownIds =
        [
            .. KnownIds.Where(static id => !IsFromThisServer(id)),
            .. KnownIds.Where(IsFromThisServer).TakeLast(MaxKnownIds - 1),
            deal.DealId,
        ];
        SaveData.SetString(OpenDealKey, deal.Open);
        SaveData.Save();
    }

    /// <summary>Removes a deal that is settled.</summary>
    private protected static void CloseDeal(string id)
    {
        WaitingDeals = [.. WaitingDeals.Where(deal => deal.DealId != id)];
        SaveData.SetString(OpenDealKey, "");
        SaveData.Save();
    }

    /// <summary>
    /// Drops a deal that never happened according to the server. If it was made at another server or by another player,
    /// it waits for them instead: only that server knows the outcome, and only that player can request it.
    /// </summary>
    private protected void DropDeal(string id)
    {
        StoredDeal deal =
            Array.Find(WaitingDeals, waiting => waiting.DealId == id)
            ?? new(CurrentPlayer.Id, id, string.Join(' ', OpenDeal));
        KnownIds = [.. KnownIds.Where(known => known != id)];
        CloseDeal(id);
        bool isFromHere = IsFromThisServer(id) && deal.PlayerId == CurrentPlayer.Id;
        if (isKept && !isFromHere)
            WaitingDeals = [.. WaitingDeals, deal];
    }

    /// <summary>
    /// If no deal is open, opens one that waits for this server and this player. It was left behind when the player
    /// changed the server or loaded another save.
    /// </summary>
    internal static void ReopenWaitingDeal()
    {
        if (OpenDeal.Length > 0 || WaitingDeals.Length == 0)
            return;
        // Deals that this save knows are already settled.
        WaitingDeals = [.. WaitingDeals.ExceptBy(KnownIds, static deal => deal.DealId)];
        StoredDeal? next = Array.Find(
            WaitingDeals,
            static deal => deal.PlayerId == CurrentPlayer.Id && IsFromThisServer(deal.DealId)
        );
        if (next != null)
            SetOpenDeal(next);
    }

    /// <summary>
    /// Requests the outcome of a deal. Calls <paramref name="done"/> with its rewards, or null if it never happened.
    /// </summary>
    public abstract void RequestOutcome(string packedRequest, Action<RewardList?> done, Action<string> failed);
}

/// <param name="settle">Charges or grants what was agreed, in one step.</param>
public sealed class ClanDeal<TRequest, TReply>(
    string name,
    Func<TRequest, TReply, RewardList?> settle,
    bool isKept = true
) : ClanDeal(name, isKept)
    where TRequest : ClanRequest<TReply>
    where TReply : ClanBaseResponse
{
    /// <summary>Makes the deal.</summary>
    /// <param name="done">Called with the rewards, if there are any.</param>
    /// <param name="failed">Called with a text for the player if the server refuses or does not answer.</param>
    public void StoreAndSend(TRequest request, Action<RewardList?> done, Action<string> failed)
    {
        if (!IsRetryOfOpenDeal(request))
        {
            request.DealId = CreateId();
            StoreDeal(request.DealId, Convert.ToBase64String(MessageFormat.Pack(request)));
        }
        Send(request, done, failed, refused: failed);
    }

    /// <summary>
    /// Whether the player repeats the open deal because its reply was lost. It is then sent with the same id, and the
    /// server executes it only once.
    /// </summary>
    public bool IsRetryOfOpenDeal(TRequest request)
    {
        if (OpenDeal is not [var name, var packedRequest] || name != Name)
            return false;
        request.DealId = Unpack(packedRequest).DealId;
        return IsFromThisServer(request.DealId) && packedRequest == Convert.ToBase64String(MessageFormat.Pack(request));
    }

    static TRequest Unpack(string packedRequest) =>
        MessageFormat.Unpack<TRequest>(Convert.FromBase64String(packedRequest));

    public override void RequestOutcome(string packedRequest, Action<RewardList?> done, Action<string> failed)
    {
        TRequest request = Unpack(packedRequest);
        request.IsOutcomeRequest = true;
        Send(request, done, failed, refused: _ => done(null));
    }

    /// <summary>Two screens may request the outcome at the same time; only the first reply counts.</summary>
    bool IsStillOpen(TRequest request) =>
        OpenDeal is [var name, var packedRequest] && name == Name && Unpack(packedRequest).DealId == request.DealId;

    /// <param name="failed">Called if there is no reply. The deal then stays open.</param>
    /// <param name="refused">Called if the server says that the deal has not happened.</param>
    void Send(TRequest request, Action<RewardList?> done, Action<string> failed, Action<string> refused) =>
        ClanRequests.Send(
            request,
            answer =>
            {
                RewardList? rewards = null;
                if (IsStillOpen(request))
                {
                    rewards = settle(request, answer);
                    CloseDeal(request.DealId);
                }
                done(rewards);
            },
            failed,
            problem =>
            {
                if (IsStillOpen(request))
                    DropDeal(request.DealId);
                refused(problem);
            }
        );
}
