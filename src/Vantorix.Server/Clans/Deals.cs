namespace Vantorix.Server;

/// <summary>
/// What changes a player's purse over there and something here. The last answer is kept, so that a game whose answer got lost
/// can ask again and neither pays nor receives twice.
/// </summary>
public sealed class Deals(Store store)
{
    const int LongestName = 40;

    sealed class LastDeal
    {
        public string deal = "";
        public byte[] reply = [];
    }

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
        (last.deal, last.reply) = (request.deal, request.isQuestion ? Messages.Pack(new ClanBaseResponse { status = (int)ClanStt.ERROR }) : answer());
        store.Put(call.Id, last);
        return last.reply;
    }
}
