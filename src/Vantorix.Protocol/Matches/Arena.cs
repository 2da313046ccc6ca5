namespace Vantorix.Protocol;

/// <summary>An arena run ends with this many wins, or when the last heart is lost.</summary>
public static class ArenaRules
{
    public const int MostWins = 12;
    public const int Hearts = 3;
}

/// <summary>A player's best arena run of this season.</summary>
public sealed class PvPArenaRecord
{
    public string userId { get; set; } = "";
    public string nickname { get; set; } = "";
    public string countryCode { get; set; } = "";
    public string clanName { get; set; } = "";

    /// <summary>Emblem of the clan; negative if unknown.</summary>
    public int clanAvatar { get; set; } = -1;
    public int vip { get; set; }
    public int avaOff { get; set; }
    public int userLv { get; set; }
    public int cp { get; set; }
    public int win { get; set; }

    /// <summary>Hearts that were left at the end of the run.</summary>
    public int lose { get; set; }
}

/// <summary>
/// Reports the wins of a run, and the hearts left. The server only accepts wins that it has refereed.
/// </summary>
public sealed class PushPvPArenaRequest() : BaseRequest(KorvoRequestType.PUSH_PVP_ARENA)
{
    public int win { get; set; }
    public int lose { get; set; }
}

public sealed class PushPvPArenaResponse : BaseResponse;

public sealed class ReadTopPvPArenaRequest() : BaseRequest(KorvoRequestType.READ_TOP_PVP_ARENA)
{
    public int size { get; set; }
}

public sealed class ReadTopPvPArenaResponse : BaseResponse
{
    public List<PvPArenaRecord> records { get; set; } = [];
    public string rank { get; set; } = "";

    /// <summary>The player's own best run; null before the first win.</summary>
    public PvPArenaRecord? mine { get; set; }
}
