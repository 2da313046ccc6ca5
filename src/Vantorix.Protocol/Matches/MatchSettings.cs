namespace Vantorix.Protocol;

/// <summary>Opening times of the matches in which everybody flies a random ship.</summary>
public sealed class PvPRandomSetting
{
    public bool enable { get; set; }
    public bool ontime { get; set; }

    /// <summary>Milliseconds until these matches close, and until they open next.</summary>
    public long tillEndMs { get; set; }
    public long tillNextMs { get; set; }
}

/// <summary>
/// Match points and combat power needed to enter the champions' room, and the power from which it is shown.
/// </summary>
public sealed class PvPChampionRoomSetting
{
    public bool enable { get; set; }
    public int pvpP { get; set; }
    public int cp { get; set; }
    public int vCp { get; set; }
}

public sealed class ReadSettingRequest() : BaseRequest(KorvoRequestType.READ_SETTING);

public sealed class ReadSettingResponse : BaseResponse
{
    public PvPRandomSetting pvpR { get; set; } = new();
    public PvPChampionRoomSetting champ { get; set; } = new();
}
