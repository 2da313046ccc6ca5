using System.Text.Json.Serialization;

namespace Vantorix.Protocol;

/// <summary>Buys something with the member's clan gold. The server sets the price.</summary>
public sealed class BuyClanMarketItemRequest() : ClanRequest<ClanBaseResponse>(ClanRequestType.BuyClanMarketItem)
{
    [JsonPropertyName("good")]
    public ClanMarketItem Item { get; set; }
}

/// <summary>Renews the offers of the market ahead of time.</summary>
public sealed class RenewClanMarketRequest() : ClanRequest<RenewClanMarketResponse>(ClanRequestType.RenewClanMarket);

public sealed class RenewClanMarketResponse : ClanBaseResponse
{
    [JsonPropertyName("rerollRemain")]
    public int RenewalsLeft { get; set; }
}

/// <summary>Adds clan gold to the treasury of the clan.</summary>
public sealed class FillClanTreasuryRequest() : ClanRequest<ClanBaseResponse>(ClanRequestType.FillClanTreasury)
{
    [JsonPropertyName("amount")]
    public int Amount { get; set; }
}

/// <summary>Credits clan gold that the member bought in the store.</summary>
public sealed class CreditBoughtClanGoldRequest() : ClanRequest<ClanBaseResponse>(ClanRequestType.CreditBoughtClanGold)
{
    [JsonPropertyName("amount")]
    public int Amount { get; set; }
}
