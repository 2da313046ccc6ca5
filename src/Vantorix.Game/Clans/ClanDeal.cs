using System.Security.Cryptography;
using System.Text;

namespace Vantorix.Game;

/// <summary>
/// A request to the clan server that costs the player something or brings a reward. Neither may happen twice or get
/// lost, even if the game ends before the reply arrives. These are the steps of a deal:
/// <list type="number">
/// <item>The game gives it an id and stores it. It is now the open deal, and there can be only one.</item>
/// <item>The game sends the request.</item>
/// <item>When the reply arrives, the game charges or grants what was agreed, and closes the deal.</item>
/// </list>
/// If no reply arrives, the deal stays open. Before the next deal, the game asks the server for its outcome.
/// </summary>
/// <remarks>
/// The open deal is part of the save, so it is gone when another save is loaded. Therefore, the device also has a list
/// of <see cref="UnansweredDeals"/>, from which the deal is opened again when its player and its server are back.
/// </remarks>
/// <param name="isKeptOnDevice">
/// Whether the deal is added to that list. Not needed if the feature sends the request again by itself.
/// </param>
public abstract class ClanDeal(string name, bool isKeptOnDevice)
{
    const string OpenDealKey = "ClanDeal";
    const string IdsInSaveKey = "ClanDealsKnown";
    internal const string UnansweredDealsKey = "waitingClanDeals";

    /// <summary>
    /// Number of ids to remember for each server. Servers remember fewer. So once an id is forgotten here, no server
    /// can bring up the deal again.
    /// </summary>
    const int MaxIdsPerServer = 30;

    const int MaxUnansweredDeals = 5;

    /// <param name="LoginId">The id with which the player who has made the deal was logged in.</param>
    /// <param name="DealId">The id of the deal.</param>
    /// <param name="NameAndRequest">The two parts of <see cref="OpenDeal"/>, separated by a space.</param>
    sealed record UnansweredDeal(string LoginId, string DealId, string NameAndRequest);

    public string Name => name;

    /// <summary>The name and the packed request of the open deal; empty if there is none.</summary>
    public static string[] OpenDeal =>
        SaveData.GetString(OpenDealKey).Split(' ', StringSplitOptions.RemoveEmptyEntries);

    /// <summary>
    /// Ids of the deals that were made with this save, whether open or closed. They are part of the save, so that a
    /// player with several devices settles each deal only once.
    /// </summary>
    static string[] IdsInSave
    {
        get => SaveData.GetString(IdsInSaveKey).Split(' ', StringSplitOptions.RemoveEmptyEntries);
        set => SaveData.SetString(IdsInSaveKey, string.Join(' ', value));
    }

    /// <summary>
    /// All deals of this device that have no reply yet: the open one, and those made with another save or at another
    /// server. They are not part of the save.
    /// </summary>
    static UnansweredDeal[] UnansweredDeals
    {
        get =>
            [
                .. SaveData
                    .GetString(UnansweredDealsKey)
                    .Split('\n', StringSplitOptions.RemoveEmptyEntries)
                    .Select(static line => line.Split(' ', 3))
                    .Select(static parts => new UnansweredDeal(parts[0], parts[1], parts[2])),
            ];
        set
        {
            IEnumerable<string> lines = value
                .TakeLast(MaxUnansweredDeals)
                .Select(static deal => $"{deal.LoginId} {deal.DealId} {deal.NameAndRequest}");
            SaveData.SetString(UnansweredDealsKey, string.Join('\n', lines));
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
        UnansweredDeal deal = new(CurrentPlayer.LoginId, id, $"{Name} {request}");
        if (isKeptOnDevice)
            UnansweredDeals = [.. UnansweredDeals, deal];
        SetOpenDeal(deal);
    }

    static void SetOpenDeal(UnansweredDeal deal)
    {
        IdsInSave =
        [
            .. IdsInSave.Where(static id => !IsFromThisServer(id)),
            .. IdsInSave.Where(IsFromThisServer).TakeLast(MaxIdsPerServer - 1),
            deal.DealId,
        ];
        SaveData.SetString(OpenDealKey, deal.NameAndRequest);
        SaveData.Save();
    }

    /// <summary>Closes the open deal, because its reply has arrived.</summary>
    private protected static void CloseDeal(string id)
    {
        UnansweredDeals = [.. UnansweredDeals.Where(deal => deal.DealId != id)];
        SaveData.SetString(OpenDealKey, "");
        SaveData.Save();
    }

    /// <summary>
    /// Closes the open deal, because the server says that it has not happened. But if another server received it, or if
    /// another player made it, the server cannot know that. The deal then stays in the list of this device until that
    /// player and that server are back.
    /// </summary>
    private protected void CloseRefusedDeal(string id)
    {
        UnansweredDeal deal =
            Array.Find(UnansweredDeals, listed => listed.DealId == id)
            ?? new(CurrentPlayer.LoginId, id, string.Join(' ', OpenDeal));
        IdsInSave = [.. IdsInSave.Where(other => other != id)];
        CloseDeal(id);
        bool isKnownHere = IsFromThisServer(id) && deal.LoginId == CurrentPlayer.LoginId;
        if (isKeptOnDevice && !isKnownHere)
            UnansweredDeals = [.. UnansweredDeals, deal];
    }

    /// <summary>
    /// If no deal is open, opens an unanswered one that this player has made at this server. It was left behind when
    /// the player changed the server or loaded another save.
    /// </summary>
    internal static void ReopenUnansweredDeal()
    {
        if (OpenDeal.Length > 0 || UnansweredDeals.Length == 0)
            return;
        // This save has already settled the deals whose ids it contains, perhaps on another device.
        UnansweredDeals = [.. UnansweredDeals.ExceptBy(IdsInSave, static deal => deal.DealId)];
        UnansweredDeal? next = Array.Find(
            UnansweredDeals,
            static deal => deal.LoginId == CurrentPlayer.LoginId && IsFromThisServer(deal.DealId)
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
    bool isKeptOnDevice = true
) : ClanDeal(name, isKeptOnDevice)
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

    /// <summary>Sends the request, and closes the deal when the reply arrives.</summary>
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
                    CloseRefusedDeal(request.DealId);
                refused(problem);
            }
        );
}
