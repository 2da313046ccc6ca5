namespace Vantorix.Protocol;

/// <summary>One change to a player's possessions or progress.</summary>
public sealed class UpdateProfileMessage
{
    /// <summary>Kind of change.</summary>
    public string m { get; set; } = "";

    /// <summary>Sequence number of the message, counted per installation from 1.</summary>
    public int i { get; set; }

    /// <summary>Time in milliseconds since 1970, and campaign level.</summary>
    public long t { get; set; }
    public int c { get; set; }

    /// <summary>Version of the game times 100, and number of the player's session.</summary>
    public int av { get; set; }
    public int s { get; set; }

    /// <summary>Details of the change as JSON with short names.</summary>
    public string v { get; set; } = "";
}

public sealed class UpdateProfileRequest() : BaseRequest(KorvoRequestType.UPDATE_PROFILE_LOG)
{
    public List<UpdateProfileMessage> messages { get; set; } = [];

    /// <summary>Id of the installation. Each one numbers its own messages.</summary>
    public string inst { get; set; } = "";

    /// <summary>The last correction that the game has applied.</summary>
    public int corrected { get; set; }
}

public sealed class UpdateProfileResponse : BaseResponse
{
    /// <summary>Correction by the server's operator as JSON, and its number; empty if there is none.</summary>
    public string profile { get; set; } = "";
    public int correction { get; set; }

    /// <summary>Number up to which the server has received all messages.</summary>
    public int last { get; set; }
}
