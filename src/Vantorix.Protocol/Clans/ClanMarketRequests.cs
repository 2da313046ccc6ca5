namespace Vantorix.Protocol;

/// <summary>Buys something with the member's clan gold. The server sets the price.</summary>
public sealed class ConsumeClanGoldRequest() : ClanRequest<ClanBaseResponse>(ClanRequestType.CONSUME_CLAN_GOLD)
{
    public ClanMarket good { get; set; }
}

/// <summary>Renews the offers of the market ahead of time.</summary>
public sealed class RerollClanMarketRequest()
    : ClanRequest<RerollClanMarketResponse>(ClanRequestType.REROLL_CLAN_MARKET);

public sealed class RerollClanMarketResponse : ClanBaseResponse
{
    public int rerollRemain { get; set; }
}

/// <summary>Adds clan gold to the treasury of the clan.</summary>
public sealed class BuyGoldClanMarketRequest() : ClanRequest<ClanBaseResponse>(ClanRequestType.BUY_GOLD_CLAN_MARKET)
{
    public int amount { get; set; }
}

/// <summary>Credits clan gold that the member bought in the store.</summary>
public sealed class IapClanGoldRequest() : ClanRequest<ClanBaseResponse>(ClanRequestType.IAP_CLAN_GOLD)
{
    public int amount { get; set; }
}
