namespace Vantorix.Protocol;

/// <summary>Pays with the member's clan gold. The price is the server's.</summary>
public sealed class ConsumeClanGoldRequest() : ClanRequest<ClanBaseResponse>(ClanRequestType.CONSUME_CLAN_GOLD)
{
    public ClanMarket good { get; set; }
}

/// <summary>New offers in the market before their time.</summary>
public sealed class RerollClanMarketRequest() : ClanRequest<RerollClanMarketResponse>(ClanRequestType.REROLL_CLAN_MARKET);

public sealed class RerollClanMarketResponse : ClanBaseResponse
{
    public int rerollRemain { get; set; }
}

/// <summary>Clan gold for the treasury.</summary>
public sealed class BuyGoldClanMarketRequest() : ClanRequest<ClanBaseResponse>(ClanRequestType.BUY_GOLD_CLAN_MARKET)
{
    public int amount { get; set; }
}

/// <summary>Clan gold that the member bought in the store.</summary>
public sealed class IapClanGoldRequest() : ClanRequest<ClanBaseResponse>(ClanRequestType.IAP_CLAN_GOLD)
{
    public int amount { get; set; }
}
