using System.Text.Json;

namespace Vantorix.Server;

/// <summary>The codes that a player has used.</summary>
public sealed class UsedCodes
{
    public Dictionary<string, DateTime> codes = [];
}

public sealed class GiftCodeRequests(Store store, GiftBook gifts, ServerClock clock, InvitationRequests invitations) : Requests
{
    /// <summary>For so long the same answer is given again, for the first may have been lost. The game grants it once.</summary>
    static readonly TimeSpan Grace = TimeSpan.FromMinutes(10);

    /// <summary>For whoever comes by a friend's code.</summary>
    static readonly Gift Welcome = new("Invitation", new() { [nameof(TypeRewardAll.GOLD)] = 3000, [nameof(TypeRewardAll.CRYSTAL)] = 5 });

    /// <summary>Each player once. Small and capital letters are the same.</summary>
    public GetGiftcodeAwardResponse Redeem(Call call, GetGiftcodeAwardRequest request)
    {
        string code = request.code.Trim().ToUpperInvariant();
        UsedCodes used = store.Get<UsedCodes>(call.Id);
        if (used.codes.TryGetValue(code, out DateTime first) && clock.UtcNow - first > Grace || Find(call, code) is not { } gift)
            throw new Refusal(ReplyStatus.Refused);
        if (used.codes.TryAdd(code, clock.UtcNow))
            store.Put(call.Id, used);
        return new() { data = new Giftcode { code = code, Tit = gift.Title, Set1 = JsonSerializer.Serialize(gift.Goods) } };
    }

    Gift? Find(Call call, string code) => gifts.Find(code) ?? (invitations.Accept(call, code) ? Welcome : null);
}
