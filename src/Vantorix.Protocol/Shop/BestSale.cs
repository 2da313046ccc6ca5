namespace Vantorix.Protocol;

/// <summary>Announcement of a sale that lasts some days.</summary>
public sealed class DataBestSale
{
    /// <summary>0 for an ordinary sale; otherwise the month whose pack is included.</summary>
    public int monthlySale { get; set; }

    /// <summary>Start of the sale, as the text of <see cref="DateTime.ToBinary"/>.</summary>
    public string? outOfDate { get; set; }

    /// <summary>
    /// What is on sale: 1 crystals, 2 mythical chests, 3 drone tickets, 5 evolve stones, 6 event coins, 15 ship pieces.
    /// </summary>
    public int type { get; set; }

    /// <summary>0 for all devices.</summary>
    public int typeDevice { get; set; }

    public int totalDaySale { get; set; } = 1;

    /// <summary>The only country with the sale; empty for all.</summary>
    public string Ccode { get; set; } = "";
}

public sealed class GetDataBestSaleRequest() : BaseRequest(KorvoRequestType.GET_DATA_BEST_SALE);

public sealed class GetDataBestSaleResponse : BaseResponse
{
    public DataBestSale? data { get; set; }
}
