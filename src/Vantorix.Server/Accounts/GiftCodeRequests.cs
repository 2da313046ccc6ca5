using System.Text.Json;
using System.Text.Json.Serialization;

namespace Vantorix.Server;

/// <summary>Gift codes that a player has used.</summary>
[StoredAs("UsedCodes")]
public sealed class UsedGiftCodes
{
    [JsonPropertyName("codes")]
    public Dictionary<string, DateTime> FirstUseByCode = [];
}

/// <summary>Marks a single-use code as used.</summary>
[StoredAs("SpentCode")]
public sealed class UsedSingleUseCode : IShared
{
    [JsonPropertyName("At")]
    public DateTime UsedAt;
}

public sealed class GiftCodeRequests(
    Store store,
    SettingsFiles files,
    ServerClock clock,
    InvitationRequests invitations
) : RequestGroup
{
    /// <summary>
    /// How long a repeated request gets the same response, in case the first one was lost. The game grants each gift
    /// only once.
    /// </summary>
    static readonly TimeSpan RepeatPeriod = TimeSpan.FromMinutes(10);

    /// <summary>
    /// Limits wrong codes to a few, then one a minute. Players at one network address share this limit, because new
    /// player names cost nothing.
    /// </summary>
    readonly RateLimit addressLimit = new(burst: 30, perSecond: 1 / 60.0);

    /// <summary>
    /// A few more tries for each player. Otherwise a correct code would be refused after somebody else in the same
    /// household has tried out wrong ones.
    /// </summary>
    readonly RateLimit playerLimit = new(burst: 3, perSecond: 1 / 600.0);

    /// <summary>Gift for a player who joins with a friend's code.</summary>
    static readonly Gift InvitationGift = new()
    {
        Title = "Invitation",
        Goods = new() { [RewardType.GOLD] = 3000, [RewardType.CRYSTAL] = 5 },
    };

    /// <summary>Redeems a code, once per player. Case is ignored.</summary>
    public GetGiftcodeAwardResponse Redeem(Call call, GetGiftcodeAwardRequest request)
    {
        string origin = call.Origin.IsThisMachine ? call.PlayerId : call.Origin.Name;
        // Only look whether the limits are reached. A correct code costs nothing.
        if (!addressLimit.Allow(origin, 0) && !playerLimit.Allow(call.PlayerId, 0))
            throw new Refusal(ReplyStatus.Refused);
        string code = request.Code.Trim().ToUpperInvariant();
        UsedGiftCodes used = store.Get<UsedGiftCodes>(call.PlayerId);
        bool isRepeated = used.FirstUseByCode.TryGetValue(code, out DateTime firstUse);
        bool isLate = isRepeated && (clock.UtcNow - firstUse).Duration() > RepeatPeriod;
        InvitationOutcome invitation = InvitationOutcome.None;
        Gift? gift = null;
        if (files.Get<GiftCodes>().TryGetValue(code, out Gift? giftOfCode))
        {
            if (!isLate && TryUseCode(code, giftOfCode, isRepeated))
                gift = giftOfCode;
        }
        else
        {
            invitation = invitations.Accept(call, code, isRepeated, out bool isGuest);
            if (isGuest && !isLate)
                gift = InvitationGift;
        }
        if (gift == null && invitation == InvitationOutcome.None)
        {
            addressLimit.Allow(origin);
            playerLimit.Allow(call.PlayerId);
            throw new Refusal(ReplyStatus.Refused);
        }
        if (used.FirstUseByCode.TryAdd(code, clock.UtcNow))
            store.Put(call.PlayerId, used);
        GetGiftcodeAwardResponse response = new() { InvitationOutcome = invitation };
        if (gift != null)
            response.Gift = new()
            {
                Code = code,
                Title = gift.Title,
                ItemsJson = JsonSerializer.Serialize(gift.Goods),
            };
        return response;
    }

    /// <summary>Returns false if the code has expired, or if another player has used a single-use code.</summary>
    bool TryUseCode(string code, Gift gift, bool isRepeated)
    {
        if (isRepeated)
            return true;
        if (DateOnly.FromDateTime(clock.UtcNow) > gift.LastDay)
            return false;
        if (!gift.IsSingleUse)
            return true;
        string id = "code:" + code;
        if (store.Find<UsedSingleUseCode>(id) != null)
            return false;
        store.Put(id, new UsedSingleUseCode { UsedAt = clock.UtcNow });
        return true;
    }
}
