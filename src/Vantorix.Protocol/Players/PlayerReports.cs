namespace Vantorix.Protocol;

/// <summary>Somebody has done what one does not do.</summary>
public sealed class UserReportOthersRequest() : BaseRequest(KorvoRequestType.USER_REPORT_OTHERS)
{
    public const int Reasons = 4, Insults = 2;

    /// <summary>Of the talk of the two.</summary>
    public const int MostLines = 20;

    public string victimId { get; set; } = "";

    /// <summary>Where it was seen.</summary>
    public string source { get; set; } = "";

    /// <summary>1 for each that holds.</summary>
    public int[] reasons { get; set; } = [];

    /// <summary>What the two have last said to each other, if that is the reason. Nobody else keeps it.</summary>
    public SaidLine[] talk { get; set; } = [];
}

/// <summary>Who said it, when (in milliseconds since 1970), and what.</summary>
public sealed class SaidLine
{
    public string by { get; set; } = "";
    public long time { get; set; }
    public string text { get; set; } = "";
}

public sealed class UserReportOthersRespone : BaseResponse;
