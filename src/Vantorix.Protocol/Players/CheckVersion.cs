namespace Vantorix.Protocol;

/// <summary>Asks whether the server still supports this version of the game.</summary>
public sealed class CheckVersionRequest() : BaseRequest(KorvoRequestType.CHECK_VERSION)
{
    /// <summary>Version times 100: 1.5 is 150.</summary>
    public int appVersion { get; set; }
}

public sealed class CheckVersionResponse : BaseResponse
{
    public bool needUpdate { get; set; }

    /// <summary>Whether the game cannot be played without the update.</summary>
    public bool force { get; set; }

    /// <summary>Message from the operator; usually empty.</summary>
    public string msg { get; set; } = "";

    /// <summary>Download page of the newest version, if the operator has set one.</summary>
    public string actionLink { get; set; } = "";
}
