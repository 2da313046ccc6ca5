using System.Text.Json;

namespace Vantorix.Server;

/// <summary>Gift codes that a player has used.</summary>
public sealed class UsedCodes
{
    public Dictionary<string, DateTime> codes = [];
}

/// <summary>Marks a single-use code as used.</summary>
public sealed class SpentCode : IShared
{
    public DateTime At;
}

public sealed class GiftCodeRequests(
    Store store,
    SettingsFiles files,
    ServerClock clock,
    InvitationRequests invitations
) : Requests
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
    readonly RateLimit own = new(burst: 3, perSecond: 1 / 600.0);

    /// <summary>Gift for a player who joins with a friend's code.</summary>
    static readonly Gift InvitationGift = new()
    {
        Title = "Invitation",
        Goods = new() { [TypeRewardAll.GOLD] = 3000, [TypeRewardAll.CRYSTAL] = 5 },
    };

    /// <summary>Redeems a code, once per player. Case is ignored.</summary>
    public GetGiftcodeAwardResponse Redeem(Call call, GetGiftcodeAwardRequest request)
    {
        string origin = call.From.IsHere ? call.Id : call.From.Name;
        if (!addressLimit.Allow(origin, 0) && !own.Allow(call.Id, 0))
            throw new Refusal(ReplyStatus.Refused);
        string code = request.code.Trim().ToUpperInvariant();
        UsedCodes used = store.Get<UsedCodes>(call.Id);
        bool isRepeated = used.codes.TryGetValue(code, out DateTime first);
        bool isLate = isRepeated && (clock.UtcNow - first).Duration() > RepeatPeriod;
        InvitationOutcome invitation = InvitationOutcome.None;
        Gift? gift = null;
        if (files.Get<GiftCodes>().TryGetValue(code, out Gift? listed))
        {
            if (!isLate && TryUseCode(code, listed, isRepeated))
                gift = listed;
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
            own.Allow(call.Id);
            throw new Refusal(ReplyStatus.Refused);
        }
        if (used.codes.TryAdd(code, clock.UtcNow))
            store.Put(call.Id, used);
        GetGiftcodeAwardResponse response = new() { met = invitation };
        if (gift != null)
            response.data = new()
            {
                code = code,
                Tit = gift.Title,
                Set1 = JsonSerializer.Serialize(gift.Goods),
            };
        return response;
    }

    /// <summary>Returns false if the code has expired, or if another player has used a single-use code.</summary>
    bool TryUseCode(string code, Gift gift, bool isRepeated)
    {
        if (isRepeated)
            return true;
        if (DateOnly.FromDateTime(clock.UtcNow) > gift.Until)
            return false;
        if (!gift.Once)
            return true;
        string id = "code:" + code;
        if (store.Find<SpentCode>(id) != null)
            return false;
        store.Put(id, new SpentCode { At = clock.UtcNow });
        return true;
    }
}
