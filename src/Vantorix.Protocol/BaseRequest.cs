namespace Vantorix.Protocol;

/// <summary>Base of all requests to the game server.</summary>
public abstract class BaseRequest(KorvoRequestType type)
{
    public KorvoRequestType type { get; } = type;
}

/// <summary>Base of all requests to the clan server.</summary>
public abstract class ClanBaseRequest(ClanRequestType type)
{
    public ClanRequestType type { get; } = type;

    /// <summary>
    /// Unique id of a request that costs or earns the player something. The server executes each id only once. Empty
    /// for all other requests.
    /// </summary>
    public string deal { get; set; } = "";

    /// <summary>
    /// Whether to ask only for the result of an earlier deal. If that deal never reached the server, it is cancelled.
    /// </summary>
    public bool isQuestion { get; set; }
}

/// <summary>Common to the responses of all servers.</summary>
public interface IReply
{
    /// <summary>0 is success.</summary>
    int status { get; set; }
}

/// <summary>Base of all responses of the game server.</summary>
public class BaseResponse : IReply
{
    public int status { get; set; }

    /// <summary>A message for the player, usually empty.</summary>
    public string? _m { get; set; }
}

/// <summary>Base of all responses of the clan server.</summary>
public class ClanBaseResponse : IReply
{
    public int status { get; set; }
}

/// <summary>Status codes that mean the same for every request. The clan server has further ones.</summary>
public static class ReplyStatus
{
    public const int Ok = 0;
    public const int Refused = 1;
    public const int WrongPassword = -3;
}
