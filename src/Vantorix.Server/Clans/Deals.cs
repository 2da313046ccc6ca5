namespace Vantorix.Server;

/// <summary>
/// What changes a player's purse over there and something here. The last answer is kept, so that a game whose answer got lost
/// can ask again and neither pays nor receives twice.
/// </summary>
public sealed class Deals(Store store)
{
    const int LongestName = 40, Remembered = 10;

    sealed class LastDeal
    {
        public string deal = "";
        public byte[] reply = [];

        /// <summary>The names of those before it, the latest first.</summary>
        public string[] earlier = [];
    }

    static byte[] Refused => Messages.Pack(new ClanBaseResponse { status = (int)ClanStt.ERROR });

    /// <summary>Runs <paramref name="answer"/> for a deal that is new. A refusal is not kept: nothing has happened.</summary>
    public byte[] Answer(Call call, ClanBaseRequest request, Func<byte[]> answer)
    {
        if (request.deal == "")
            return answer();
        if (request.deal.Length > LongestName)
            throw ClanBook.No(ClanStt.INVALID_PARAM);
        LastDeal last = store.Get<LastDeal>(call.Id);
        if (last.deal == request.deal)
            return last.reply;
        // It was held up on its way, and its game has settled it long ago.
        if (last.earlier.Contains(request.deal))
            return Refused;
        (last.deal, last.reply, last.earlier) = (request.deal, request.isQuestion ? Refused : answer(), [.. last.earlier.Prepend(last.deal).Take(Remembered)]);
        store.Put(call.Id, last);
        return last.reply;
    }
}
