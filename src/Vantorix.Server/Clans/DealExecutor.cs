using System.Text.Json.Serialization;

namespace Vantorix.Server;

/// <summary>
/// Executes deals: requests that change a player's possessions in his game and something on the server. The last
/// responses are kept. A game that missed one can ask again without paying or receiving twice, even if another device
/// has made deals since.
/// </summary>
public sealed class DealExecutor(Store store)
{
    const int MaxIdLength = 40;

    /// <summary>
    /// Must be lower than the number of deals that a game remembers (MaxIdsPerServer in its ClanDeal). Otherwise, a
    /// game could settle a deal again that it has forgotten.
    /// </summary>
    const int MaxEarlierDeals = 20;

    /// <summary>
    /// The last deals of a player, with their responses. The latest one is stored apart from the others.
    /// </summary>
    [StoredAs("LastDeal")]
    sealed class DealHistory
    {
        [JsonPropertyName("deal")]
        public string DealId = "";

        [JsonPropertyName("reply")]
        public byte[] Response = [];

        /// <summary>Latest first.</summary>
        [JsonPropertyName("earlier")]
        public string[] EarlierDealIds = [];

        /// <summary>Response to each of the <see cref="EarlierDealIds"/>.</summary>
        [JsonPropertyName("replies")]
        public byte[][] EarlierResponses = [];

        /// <summary>Returns null for a deal that the player has not made before.</summary>
        public byte[]? FindResponse(string dealId)
        {
            if (dealId == DealId)
                return Response;
            int index = Array.IndexOf(EarlierDealIds, dealId);
            if (index < 0)
                return null;
            // Older records have no responses for the earlier deals. These must not be executed again either.
            return EarlierResponses.ElementAtOrDefault(index) ?? RefusedResponse;
        }

        public void Add(string dealId, byte[] response)
        {
            EarlierDealIds = [.. EarlierDealIds.Prepend(DealId).Take(MaxEarlierDeals)];
            EarlierResponses = [.. EarlierResponses.Prepend(Response).Take(MaxEarlierDeals)];
            DealId = dealId;
            Response = response;
        }
    }

    static byte[] RefusedResponse => MessageFormat.Pack(new ClanBaseResponse { Status = (int)ClanStatusCode.Error });

    /// <summary>
    /// Executes a request, unless it is a deal that was executed before. Returns its response. Refusals are not stored,
    /// because they change nothing.
    /// </summary>
    /// <param name="execute">Executes the request, and returns the response.</param>
    public byte[] ExecuteOnce(Sender sender, ClanBaseRequest request, Func<byte[]> execute)
    {
        bool isDeal = request.DealId != "";
        if (!isDeal)
            return execute();
        if (request.DealId.Length > MaxIdLength)
            throw ClanRegistry.CreateRefusal(ClanStatusCode.InvalidRequest);
        DealHistory deals = store.Get<DealHistory>(sender.PlayerId);
        if (deals.FindResponse(request.DealId) is { } earlierResponse)
            return earlierResponse;
        // If the game only asks for the result, the deal itself has never arrived. It is cancelled now.
        byte[] response = request.IsOutcomeRequest ? RefusedResponse : execute();
        deals.Add(request.DealId, response);
        store.Put(sender.PlayerId, deals);
        return response;
    }
}
