namespace Vantorix.Protocol;

/// <summary>
/// Sends the local save data of a player to support, compressed. Only sent when the player asks for it.
/// </summary>
public sealed class HandDataRequest() : BaseRequest(KorvoRequestType.SAVE_GAME)
{
    public const int Longest = 500_000;

    public string data = "";
}

public sealed class HandDataResponse : BaseResponse;
