namespace Vantorix.Protocol;

/// <summary>One change of what a player has.</summary>
public sealed class UpdateProfileMessage
{
    /// <summary>The kind of change.</summary>
    public string m { get; set; } = "";

    /// <summary>Counts the installation's messages from 1.</summary>
    public int i { get; set; }

    /// <summary>When, in milliseconds since 1970, and at which campaign level.</summary>
    public long t { get; set; }
    public int c { get; set; }

    /// <summary>The version of the game, times 100, and which of the player's sessions it was.</summary>
    public int av { get; set; }
    public int s { get; set; }

    /// <summary>What the change consists of, by short names, as JSON.</summary>
    public string v { get; set; } = "";
}

public sealed class UpdateProfileRequest() : BaseRequest(KorvoRequestType.UPDATE_PROFILE_LOG)
{
    public List<UpdateProfileMessage> messages { get; set; } = [];

    /// <summary>Each installation of a player counts its own messages.</summary>
    public string inst { get; set; } = "";

    /// <summary>The last correction that the game has taken over.</summary>
    public int corrected { get; set; }
}

public sealed class UpdateProfileResponse : BaseResponse
{
    /// <summary>What the server's operator had to correct, as JSON, and its number; none if there is nothing.</summary>
    public string profile { get; set; } = "";
    public int correction { get; set; }

    /// <summary>Up to this number the server has them all.</summary>
    public int last { get; set; }
}
