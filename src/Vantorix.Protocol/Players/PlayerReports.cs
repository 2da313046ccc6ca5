namespace Vantorix.Protocol;

/// <summary>Somebody has done what one does not do.</summary>
public sealed class UserReportOthersRequest() : BaseRequest(KorvoRequestType.USER_REPORT_OTHERS)
{
    public const int Reasons = 4;

    public string victimId { get; set; } = "";

    /// <summary>Where it was seen.</summary>
    public string source { get; set; } = "";

    /// <summary>1 for each that holds.</summary>
    public int[] reasons { get; set; } = [];
}

public sealed class UserReportOthersRespone : BaseResponse;
