namespace Vantorix.Protocol;

/// <summary>All that a game keeps of its player, packed, for support to look into. He hands it over himself.</summary>
public sealed class HandDataRequest() : BaseRequest(KorvoRequestType.SAVE_GAME)
{
    public const int Longest = 500_000;

    public string data = "";
}

public sealed class HandDataResponse : BaseResponse;
