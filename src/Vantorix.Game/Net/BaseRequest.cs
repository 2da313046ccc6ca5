namespace Vantorix.Game;

/// <summary>What every request to the game server carries.</summary>
public abstract class BaseRequest(KorvoRequestType type)
{
    public KorvoRequestType type { get; } = type;
}

/// <summary>What every answer of the game server carries.</summary>
public class BaseResponse
{
    /// <summary>0 is success.</summary>
    public int status { get; set; }

    /// <summary>A message for the player, usually empty.</summary>
    public string? _m { get; set; }
}

/// <summary>The kinds of device and of account provider.</summary>
public enum DeviceType { WINDOW = 0, ANDROID = 1, IOS = 2, FACEBOOK = 3, GOOGLEPLAY = 5, APPLE = 6 }
