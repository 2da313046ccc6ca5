namespace Vantorix.Server;

/// <summary>
/// Executes requests that change a player's possessions in his game and something on the server. The last responses are
/// kept: a game that missed one can ask again without paying or receiving twice, even if another device has made deals
/// since.
/// </summary>
public sealed class Deals(Store store)
{
    const int MaxIdLength = 40;
    const int MaxEarlierDeals = 20;

    sealed class LastDeal
    {
        public string deal = "";
        public byte[] reply = [];

        /// <summary>Ids of the deals before that, latest first, and their responses.</summary>
        public string[] earlier = [];
        public byte[][] replies = [];
    }

    static byte[] Refused => Messages.Pack(new ClanBaseResponse { status = (int)ClanStt.ERROR });

    /// <summary>
    /// Runs <paramref name="answer"/> if the deal is new. Refusals are not stored, because they change nothing.
    /// </summary>
    public byte[] ExecuteOnce(Call call, ClanBaseRequest request, Func<byte[]> answer)
    {
        if (request.deal == "")
            return answer();
        if (request.deal.Length > MaxIdLength)
            throw ClanBook.RefusalFor(ClanStt.INVALID_PARAM);
        LastDeal last = store.Get<LastDeal>(call.Id);
        if (last.deal == request.deal)
            return last.reply;
        // A delayed request that its game has settled long ago, or one from a device that was offline while the player
        // used another.
        int index = Array.IndexOf(last.earlier, request.deal);
        if (index >= 0)
            return last.replies.ElementAtOrDefault(index) ?? Refused;
        // A game that asks about a deal which never arrived here cancels it.
        byte[] reply = request.isQuestion ? Refused : answer();
        last.earlier = [.. last.earlier.Prepend(last.deal).Take(MaxEarlierDeals)];
        last.replies = [.. last.replies.Prepend(last.reply).Take(MaxEarlierDeals)];
        last.deal = request.deal;
        last.reply = reply;
        store.Put(call.Id, last);
        return last.reply;
    }
}
