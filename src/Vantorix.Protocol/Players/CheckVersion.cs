namespace Vantorix.Protocol;

/// <summary>Whether the server still gets on with this version of the game.</summary>
public sealed class CheckVersionRequest() : BaseRequest(KorvoRequestType.CHECK_VERSION)
{
    /// <summary>A hundred times the version: 1.5 is 150.</summary>
    public int appVersion { get; set; }
}

public sealed class CheckVersionResponse : BaseResponse
{
    public bool needUpdate { get; set; }

    /// <summary>The game cannot go on as it is.</summary>
    public bool force { get; set; }

    /// <summary>In the operator's words; usually empty.</summary>
    public string msg { get; set; } = "";

    /// <summary>The page where the newest version lies, if the operator names one.</summary>
    public string actionLink { get; set; } = "";
}
