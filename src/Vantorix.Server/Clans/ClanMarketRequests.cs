namespace Vantorix.Server;

/// <summary>
/// Requests of the clan market, where players spend clan gold, and can get some for other currencies. The server cannot
/// check whether they have really paid for it, so it limits the amount per day.
/// </summary>
public sealed class ClanMarketRequests(ClanRegistry clans) : RequestGroup
{
    const int RenewalsPerDay = 3;
    const int MaxTreasuryGoldPerDay = 150;
    const int MaxBoughtGoldPerDay = 20_000;

    internal static int GetRenewalsLeft(ClanPlayer player, int today) =>
        player.MarketDay == today ? RenewalsPerDay - player.RenewalCount : RenewalsPerDay;

    /// <summary>Returns the sender's record. Its counters for the market begin at 0 on each day.</summary>
    ClanPlayer GetPlayerForToday(Sender sender)
    {
        ClanPlayer player = clans.GetPlayer(sender.PlayerId);
        if (player.MarketDay != clans.Today)
        {
            player.MarketDay = clans.Today;
            player.RenewalCount = 0;
            player.TreasuryGoldAdded = 0;
            player.ClanGoldBought = 0;
        }
        return player;
    }

    /// <summary>Refuses the request if the amount is not positive, or more than is left for today.</summary>
    static void CheckLimit(int amount, int amountLeft)
    {
        if (amount <= 0)
            throw ClanRegistry.CreateRefusal(ClanStatusCode.InvalidRequest);
        if (amount > amountLeft)
            throw ClanRegistry.CreateRefusal(ClanStatusCode.ReachedLimit);
    }

    /// <summary>Counts how often the player renews his offers. The game draws the new ones.</summary>
    public RenewClanMarketResponse CountRenewal(Sender sender, RenewClanMarketRequest request)
    {
        ClanPlayer player = GetPlayerForToday(sender);
        CheckLimit(1, RenewalsPerDay - player.RenewalCount);
        player.RenewalCount++;
        clans.Put(player);
        return new() { RenewalsLeft = RenewalsPerDay - player.RenewalCount };
    }

    public ClanBaseResponse BuyItem(Sender sender, BuyClanMarketItemRequest request)
    {
        ClanPlayer player = clans.GetPlayer(sender.PlayerId);
        if (!Enum.IsDefined(request.Item))
            throw ClanRegistry.CreateRefusal(ClanStatusCode.InvalidRequest);
        int price = ClanRules.GetPrice(request.Item);
        if (player.Member.ClanGold < price)
            throw ClanRegistry.CreateRefusal(ClanStatusCode.NotEnoughGold);
        player.Member.ClanGold -= price;
        clans.Put(player);
        return new();
    }

    /// <summary>Adds clan gold that the player has bought in the market for the clan's treasury.</summary>
    public ClanBaseResponse FillTreasury(Sender sender, FillClanTreasuryRequest request)
    {
        (Clan clan, _) = clans.RequireClan(sender);
        ClanPlayer player = GetPlayerForToday(sender);
        CheckLimit(request.Amount, MaxTreasuryGoldPerDay - player.TreasuryGoldAdded);
        player.TreasuryGoldAdded += request.Amount;
        clan.Info.TreasuryGold += request.Amount;
        clans.Put(player);
        clans.Put(clan);
        return new();
    }

    /// <summary>Adds clan gold that the player has bought in the shop for himself.</summary>
    public ClanBaseResponse AddBoughtGold(Sender sender, CreditBoughtClanGoldRequest request)
    {
        ClanPlayer player = GetPlayerForToday(sender);
        CheckLimit(request.Amount, MaxBoughtGoldPerDay - player.ClanGoldBought);
        player.ClanGoldBought += request.Amount;
        player.Member.ClanGold += request.Amount;
        clans.Put(player);
        return new();
    }
}
