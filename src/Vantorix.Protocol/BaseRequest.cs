namespace Vantorix.Protocol;

/// <summary>What every request to the game server carries.</summary>
public abstract class BaseRequest(KorvoRequestType type)
{
    public KorvoRequestType type { get; } = type;
}

/// <summary>What every request to the clan server carries.</summary>
public abstract class ClanBaseRequest(ClanRequestType type)
{
    public ClanRequestType type { get; } = type;

    /// <summary>The name of a wish that changes the asker's purse; it is granted once, however often it is asked. Else empty.</summary>
    public string deal { get; set; } = "";

    /// <summary>Only asks what became of the deal. One that never arrived is off from now on.</summary>
    public bool isQuestion { get; set; }
}

/// <summary>What every answer carries, whichever server gives it.</summary>
public interface IReply
{
    /// <summary>0 is success.</summary>
    int status { get; set; }
}

/// <summary>What every answer of the game server carries.</summary>
public class BaseResponse : IReply
{
    public int status { get; set; }

    /// <summary>A message for the player, usually empty.</summary>
    public string? _m { get; set; }
}

/// <summary>What every answer of the clan server carries.</summary>
public class ClanBaseResponse : IReply
{
    public int status { get; set; }
}

/// <summary>The answers that mean the same for every request. A clan answer has more of them.</summary>
public static class ReplyStatus
{
    public const int Ok = 0, Refused = 1, WrongPassword = -3;
}
