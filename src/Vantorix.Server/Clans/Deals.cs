namespace Vantorix.Server;

/// <summary>
/// What changes a player's purse over there and something here. The last answers are kept, so that a game whose answer got lost
/// can ask again and neither pays nor receives twice, also when another of his devices has made deals since.
/// </summary>
public sealed class Deals(Store store)
{
    const int LongestName = 40, Remembered = 20;

    sealed class LastDeal
    {
        public string deal = "";
        public byte[] reply = [];

        /// <summary>The names of those before it, the latest first, and their answers.</summary>
        public string[] earlier = [];
        public byte[][] replies = [];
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
        // It was held up on its way, and its game has settled it long ago; or that device was away while another one was played on.
        if (Array.IndexOf(last.earlier, request.deal) is >= 0 and var place)
            return last.replies.ElementAtOrDefault(place) ?? Refused;
        byte[] reply = request.isQuestion ? Refused : answer();
        (last.earlier, last.replies) = ([.. last.earlier.Prepend(last.deal).Take(Remembered)], [.. last.replies.Prepend(last.reply).Take(Remembered)]);
        (last.deal, last.reply) = (request.deal, reply);
        store.Put(call.Id, last);
        return last.reply;
    }
}
