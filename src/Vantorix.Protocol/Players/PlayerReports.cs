namespace Vantorix.Protocol;

/// <summary>Reports a player for misconduct.</summary>
public sealed class UserReportOthersRequest() : BaseRequest(KorvoRequestType.USER_REPORT_OTHERS)
{
    public const int Reasons = 4;
    public const int Insults = 2;

    /// <summary>Most chat messages that a report includes.</summary>
    public const int MostLines = 20;

    public string victimId { get; set; } = "";

    /// <summary>Screen on which the player was reported.</summary>
    public string source { get; set; } = "";

    /// <summary>One entry per reason; 1 if it applies.</summary>
    public int[] reasons { get; set; } = [];

    /// <summary>
    /// Latest private messages between the two players, if the reason is an insult. The server has no copy of them.
    /// </summary>
    public SaidLine[] talk { get; set; } = [];
}

/// <summary>Sender, time in milliseconds since 1970, and text of a chat message.</summary>
public sealed class SaidLine
{
    public string by { get; set; } = "";
    public long time { get; set; }
    public string text { get; set; } = "";
}

public sealed class UserReportOthersRespone : BaseResponse;
