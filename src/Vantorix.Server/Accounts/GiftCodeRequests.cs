using System.Text.Json;

namespace Vantorix.Server;

/// <summary>The codes that a player has used.</summary>
public sealed class UsedCodes
{
    public Dictionary<string, DateTime> codes = [];
}

public sealed class GiftCodeRequests(Store store, SettingsFiles files, ServerClock clock) : Requests
{
    /// <summary>For so long the same answer is given again, for the first may have been lost. The game grants it once.</summary>
    static readonly TimeSpan Grace = TimeSpan.FromMinutes(10);

    sealed record Gift(string Title, JsonElement Goods);

    /// <summary>Each player once. Small and capital letters are the same.</summary>
    public GetGiftcodeAwardResponse Redeem(Call call, GetGiftcodeAwardRequest request)
    {
        string code = request.code.Trim().ToUpperInvariant();
        UsedCodes used = store.Get<UsedCodes>(call.Id);
        Dictionary<string, Gift> gifts = JsonSerializer.Deserialize<Dictionary<string, Gift>>(files.Read("GiftCodes"), JsonSerializerOptions.Web)!;
        if (!gifts.TryGetValue(code, out Gift? gift) || used.codes.TryGetValue(code, out DateTime first) && clock.UtcNow - first > Grace)
            throw new Refusal(ReplyStatus.Refused);
        if (used.codes.TryAdd(code, clock.UtcNow))
            store.Put(call.Id, used);
        return new() { data = new Giftcode { code = code, Tit = gift.Title, Set1 = gift.Goods.GetRawText() } };
    }
}
