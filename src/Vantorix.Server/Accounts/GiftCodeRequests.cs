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
public sealed class UsedSingleUseCode : ISharedRecord
{
    [JsonPropertyName("At")]
    public DateTime UsedAt;
}

/// <summary>Redeems gift codes of the operator, and invitation codes of other players.</summary>
public sealed class GiftCodeRequests(
    Store store,
    SettingsFiles files,
    ServerClock clock,
    InvitationRequests invitations
) : RequestGroup
{
    /// <summary>
    /// How long a repeated request brings the gift again, in case the first response was lost. The game grants each
    /// gift only once.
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
        Items = new() { [RewardType.Gold] = 3000, [RewardType.Crystal] = 5 },
    };

    /// <summary>Redeems a code, once per player. Letter case is ignored.</summary>
    public RedeemGiftCodeResponse Redeem(Sender sender, RedeemGiftCodeRequest request)
    {
        if (HasTooManyWrongCodes(sender))
            throw new Refusal(ReplyStatus.Refused);
        string code = request.Code.Trim().ToUpperInvariant();
        UsedGiftCodes usedCodes = store.Get<UsedGiftCodes>(sender.PlayerId);
        bool isRepeated = usedCodes.FirstUseByCode.TryGetValue(code, out DateTime firstUse);
        (Gift? gift, InvitationOutcome invitation) = UseCode(sender, code, isRepeated);
        bool isTooLateToRepeat = isRepeated && (clock.UtcNow - firstUse).Duration() > RepeatPeriod;
        if (isTooLateToRepeat)
            gift = null;
        bool hasNoEffect = gift == null && invitation == InvitationOutcome.None;
        if (hasNoEffect)
        {
            CountWrongCode(sender);
            throw new Refusal(ReplyStatus.Refused);
        }
        if (usedCodes.FirstUseByCode.TryAdd(code, clock.UtcNow))
            store.Put(sender.PlayerId, usedCodes);
        return CreateResponse(code, gift, invitation);
    }

    static RedeemGiftCodeResponse CreateResponse(string code, Gift? gift, InvitationOutcome invitation)
    {
        RedeemGiftCodeResponse response = new() { InvitationOutcome = invitation };
        if (gift != null)
            response.Gift = new()
            {
                Code = code,
                Title = gift.Title,
                ItemsJson = JsonSerializer.Serialize(gift.Items),
            };
        return response;
    }

    /// <summary>
    /// Uses a gift code or, if there is no such code, accepts the invitation with it. The gift is null if the player
    /// gets none.
    /// </summary>
    (Gift? Gift, InvitationOutcome Invitation) UseCode(Sender sender, string code, bool isRepeated)
    {
        if (files.Get<GiftCodes>().TryGetValue(code, out Gift? gift))
        {
            bool isValid = isRepeated || TryUseGiftCode(code, gift);
            return (isValid ? gift : null, InvitationOutcome.None);
        }
        (InvitationOutcome invitation, bool getsGift) = invitations.Accept(sender, code, isRepeated);
        return (getsGift ? InvitationGift : null, invitation);
    }

    /// <summary>Players on this machine do not share a limit.</summary>
    static string GetAddressKey(Sender sender) => sender.Origin.IsThisMachine ? sender.PlayerId : sender.Origin.Name;

    /// <summary>Only looks at the limits, without using them up: a correct code costs nothing.</summary>
    bool HasTooManyWrongCodes(Sender sender) =>
        !addressLimit.Allow(GetAddressKey(sender), cost: 0) && !playerLimit.Allow(sender.PlayerId, cost: 0);

    void CountWrongCode(Sender sender)
    {
        addressLimit.Allow(GetAddressKey(sender));
        playerLimit.Allow(sender.PlayerId);
    }

    /// <summary>Returns false if the code has expired, or if another player has used a single-use code.</summary>
    bool TryUseGiftCode(string code, Gift gift)
    {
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
