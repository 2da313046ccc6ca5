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
    const int MaxEarlierDeals = 20;

    sealed class LastDeal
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
    }

    static byte[] RefusedResponse => MessageFormat.Pack(new ClanBaseResponse { Status = (int)ClanStatusCode.Error });

    /// <summary>
    /// Runs <paramref name="answer"/> if the deal is new. Refusals are not stored, because they change nothing.
    /// </summary>
    public byte[] ExecuteOnce(Call call, ClanBaseRequest request, Func<byte[]> answer)
    {
        if (request.DealId == "")
            return answer();
        if (request.DealId.Length > MaxIdLength)
            throw ClanRegistry.RefusalFor(ClanStatusCode.InvalidParam);
        LastDeal last = store.Get<LastDeal>(call.PlayerId);
        if (last.DealId == request.DealId)
            return last.Response;
        // The request was delayed, or its device was offline while the player made deals on another one.
        int index = Array.IndexOf(last.EarlierDealIds, request.DealId);
        if (index >= 0)
            return last.EarlierResponses.ElementAtOrDefault(index) ?? RefusedResponse;
        // If the game only asks for the result, the deal itself has never arrived. It is cancelled now.
        byte[] reply = request.IsDealQuestion ? RefusedResponse : answer();
        last.EarlierDealIds = [.. last.EarlierDealIds.Prepend(last.DealId).Take(MaxEarlierDeals)];
        last.EarlierResponses = [.. last.EarlierResponses.Prepend(last.Response).Take(MaxEarlierDeals)];
        last.DealId = request.DealId;
        last.Response = reply;
        store.Put(call.PlayerId, last);
        return last.Response;
    }
}
