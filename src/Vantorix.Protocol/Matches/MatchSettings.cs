namespace Vantorix.Protocol;

/// <summary>When everybody flies a ship that is drawn for him.</summary>
public sealed class PvPRandomSetting
{
    public bool enable { get; set; }
    public bool ontime { get; set; }

    /// <summary>Milliseconds until it closes, and until it opens next.</summary>
    public long tillEndMs { get; set; }
    public long tillNextMs { get; set; }
}

/// <summary>What a player needs to enter the champions' room: points and power, and the power from which he sees it.</summary>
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
