using System.Text.Json;

namespace Vantorix.Server;

/// <summary>The codes that a player has used.</summary>
public sealed class UsedCodes
{
    public Dictionary<string, DateTime> codes = [];
}

/// <summary>A code for one player has found him.</summary>
public sealed class SpentCode : IShared
{
    public DateTime At;
}

public sealed class GiftCodeRequests(Store store, SettingsFiles files, ServerClock clock, InvitationRequests invitations) : Requests
{
    /// <summary>For so long the same answer is given again, for the first may have been lost. The game grants it once.</summary>
    static readonly TimeSpan Grace = TimeSpan.FromMinutes(10);

    /// <summary>Whoever tries out words has some, and then one a minute. A place has them together, for names cost nothing.</summary>
    readonly Pace guesses = new(burst: 30, perSecond: 1 / 60.0);

    /// <summary>Each player has a few of his own beside them: nobody reads that his code is wrong because somebody else in his house has tried out words.</summary>
    readonly Pace own = new(burst: 3, perSecond: 1 / 600.0);

    /// <summary>For whoever comes by a friend's code.</summary>
    static readonly Gift Welcome = new() { Title = "Invitation", Goods = new() { [TypeRewardAll.GOLD] = 3000, [TypeRewardAll.CRYSTAL] = 5 } };

    /// <summary>Each player once. Small and capital letters are the same.</summary>
    public GetGiftcodeAwardResponse Redeem(Call call, GetGiftcodeAwardRequest request)
    {
        string place = call.From.IsHere ? call.Id : call.From.Name;
        if (!guesses.Allow(place, 0) && !own.Allow(call.Id, 0))
            throw new Refusal(ReplyStatus.Refused);
        string code = request.code.Trim().ToUpperInvariant();
        UsedCodes used = store.Get<UsedCodes>(call.Id);
        bool isAgain = used.codes.TryGetValue(code, out DateTime first), isLate = isAgain && (clock.UtcNow - first).Duration() > Grace;
        InvitationOutcome met = InvitationOutcome.None;
        Gift? gift = null;
        if (files.Get<GiftCodes>().TryGetValue(code, out Gift? named))
            gift = isLate || !Works(code, named, isAgain) ? null : named;
        else if ((met = invitations.Accept(call, code, isAgain, out bool isFirst)) != InvitationOutcome.None)
            gift = isFirst && !isLate ? Welcome : null;
        if (gift == null && met == InvitationOutcome.None)
        {
            guesses.Allow(place);
            own.Allow(call.Id);
            throw new Refusal(ReplyStatus.Refused);
        }
        if (used.codes.TryAdd(code, clock.UtcNow))
            store.Put(call.Id, used);
        return new() { met = met, data = gift == null ? null : new Giftcode { code = code, Tit = gift.Title, Set1 = JsonSerializer.Serialize(gift.Goods) } };
    }

    bool Works(string code, Gift gift, bool isAgain)
    {
        if (isAgain || !gift.Once && gift.Until == null)
            return true;
        string spent = "code:" + code;
        if (DateOnly.FromDateTime(clock.UtcNow) > gift.Until || gift.Once && store.Find<SpentCode>(spent) != null)
            return false;
        if (gift.Once)
            store.Put(spent, new SpentCode { At = clock.UtcNow });
        return true;
    }
}
