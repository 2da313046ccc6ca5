using System.Text.Json.Serialization;

namespace Vantorix.Protocol;

/// <summary>Announcement of a sale that lasts some days.</summary>
public sealed class SaleAnnouncement
{
    /// <summary>0 for an ordinary sale; otherwise the month whose pack is included.</summary>
    [JsonPropertyName("monthlySale")]
    public int PackMonth { get; set; }

    /// <summary>Start of the sale, as the text of <see cref="DateTime.ToBinary"/>.</summary>
    [JsonPropertyName("outOfDate")]
    public string? StartTimeText { get; set; }

    /// <summary>One of the <see cref="SaleGoods"/>.</summary>
    [JsonPropertyName("type")]
    public int Goods { get; set; }

    /// <summary>0 for all devices.</summary>
    [JsonPropertyName("typeDevice")]
    public int Device { get; set; }

    [JsonPropertyName("totalDaySale")]
    public int DayCount { get; set; } = 1;

    /// <summary>The only country with the sale; empty for all.</summary>
    [JsonPropertyName("Ccode")]
    public string CountryCode { get; set; } = "";
}

/// <summary>Asks for the present sale.</summary>
public sealed class ReadSaleRequest() : BaseRequest(GameRequestType.ReadSale);

public sealed class ReadSaleResponse : BaseResponse
{
    /// <summary>Null if there is none.</summary>
    [JsonPropertyName("data")]
    public SaleAnnouncement? Sale { get; set; }
}
