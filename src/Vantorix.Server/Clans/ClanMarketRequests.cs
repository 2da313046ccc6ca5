namespace Vantorix.Server;

/// <summary>
/// Requests about the clan gold of members, which they buy, and spend in the market. What a game reports as bought is
/// limited per day.
/// </summary>
public sealed class ClanMarketRequests(ClanBook book) : Requests
{
    const int RenewalsPerDay = 3;
    const int MaxTreasuryGoldPerDay = 150;
    const int MaxBoughtGoldPerDay = 20_000;

    internal static int RenewalsLeft(ClanMate mate, int today) =>
        mate.marketDay == today ? RenewalsPerDay - mate.renewed : RenewalsPerDay;

    ClanMate GetMateForToday(Call call)
    {
        ClanMate mate = book.GetMate(call.Id);
        if (mate.marketDay != book.Today)
        {
            mate.marketDay = book.Today;
            mate.renewed = 0;
            mate.forTreasury = 0;
            mate.bought = 0;
        }
        return mate;
    }

    static void CheckLimit(int amount, int left)
    {
        if (amount <= 0)
            throw ClanBook.RefusalFor(ClanStt.INVALID_PARAM);
        if (amount > left)
            throw ClanBook.RefusalFor(ClanStt.REACHED_LIMIT);
    }

    public RerollClanMarketResponse Renew(Call call, RerollClanMarketRequest request)
    {
        ClanMate mate = GetMateForToday(call);
        CheckLimit(1, RenewalsPerDay - mate.renewed);
        mate.renewed++;
        book.Put(mate);
        return new() { rerollRemain = RenewalsPerDay - mate.renewed };
    }

    public ClanBaseResponse Spend(Call call, ConsumeClanGoldRequest request)
    {
        ClanMate mate = book.GetMate(call.Id);
        if (!Enum.IsDefined(request.good))
            throw ClanBook.RefusalFor(ClanStt.INVALID_PARAM);
        int price = ClanRules.PriceOf(request.good);
        if (mate.member.gold < price)
            throw ClanBook.RefusalFor(ClanStt.NOT_ENOUGH_GOLD);
        mate.member.gold -= price;
        book.Put(mate);
        return new();
    }

    public ClanBaseResponse FillTreasury(Call call, BuyGoldClanMarketRequest request)
    {
        (Clan clan, _) = book.Own(call);
        ClanMate mate = GetMateForToday(call);
        CheckLimit(request.amount, MaxTreasuryGoldPerDay - mate.forTreasury);
        mate.forTreasury += request.amount;
        clan.info.clanGold += request.amount;
        book.Put(mate);
        book.Put(clan);
        return new();
    }

    public ClanBaseResponse AddBoughtGold(Call call, IapClanGoldRequest request)
    {
        ClanMate mate = GetMateForToday(call);
        CheckLimit(request.amount, MaxBoughtGoldPerDay - mate.bought);
        mate.bought += request.amount;
        mate.member.gold += request.amount;
        book.Put(mate);
        return new();
    }
}
