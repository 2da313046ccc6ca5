namespace Vantorix.Server;

/// <summary>
/// Requests about the clan gold of members, which they buy, and spend in the market. The server cannot check what they
/// have bought, so it limits the amount per day.
/// </summary>
public sealed class ClanMarketRequests(ClanRegistry clans) : RequestGroup
{
    const int RerollsPerDay = 3;
    const int MaxTreasuryGoldPerDay = 150;
    const int MaxBoughtGoldPerDay = 20_000;

    internal static int RerollsLeft(ClanMateRecord mate, int today) =>
        mate.MarketDay == today ? RerollsPerDay - mate.RerollCount : RerollsPerDay;

    /// <summary>Returns the sender's record, with the counters for today.</summary>
    ClanMateRecord GetMateForToday(Call call)
    {
        ClanMateRecord mate = clans.GetMate(call.PlayerId);
        if (mate.MarketDay != clans.Today)
        {
            mate.MarketDay = clans.Today;
            mate.RerollCount = 0;
            mate.TreasuryGoldAdded = 0;
            mate.ClanGoldBought = 0;
        }
        return mate;
    }

    static void CheckLimit(int amount, int left)
    {
        if (amount <= 0)
            throw ClanRegistry.RefusalFor(ClanStatusCode.InvalidParam);
        if (amount > left)
            throw ClanRegistry.RefusalFor(ClanStatusCode.ReachedLimit);
    }

    public RerollClanMarketResponse Reroll(Call call, RerollClanMarketRequest request)
    {
        ClanMateRecord mate = GetMateForToday(call);
        CheckLimit(1, RerollsPerDay - mate.RerollCount);
        mate.RerollCount++;
        clans.Put(mate);
        return new() { RerollsLeft = RerollsPerDay - mate.RerollCount };
    }

    public ClanBaseResponse BuyGood(Call call, BuyClanMarketGoodRequest request)
    {
        ClanMateRecord mate = clans.GetMate(call.PlayerId);
        if (!Enum.IsDefined(request.Good))
            throw ClanRegistry.RefusalFor(ClanStatusCode.InvalidParam);
        int price = ClanRules.PriceOf(request.Good);
        if (mate.Member.ClanGold < price)
            throw ClanRegistry.RefusalFor(ClanStatusCode.NotEnoughGold);
        mate.Member.ClanGold -= price;
        clans.Put(mate);
        return new();
    }

    public ClanBaseResponse FillTreasury(Call call, AddClanGoldRequest request)
    {
        (Clan clan, _) = clans.RequireClan(call);
        ClanMateRecord mate = GetMateForToday(call);
        CheckLimit(request.Amount, MaxTreasuryGoldPerDay - mate.TreasuryGoldAdded);
        mate.TreasuryGoldAdded += request.Amount;
        clan.Info.TreasuryGold += request.Amount;
        clans.Put(mate);
        clans.Put(clan);
        return new();
    }

    public ClanBaseResponse AddBoughtGold(Call call, CreditBoughtClanGoldRequest request)
    {
        ClanMateRecord mate = GetMateForToday(call);
        CheckLimit(request.Amount, MaxBoughtGoldPerDay - mate.ClanGoldBought);
        mate.ClanGoldBought += request.Amount;
        mate.Member.ClanGold += request.Amount;
        clans.Put(mate);
        return new();
    }
}
