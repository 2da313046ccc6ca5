namespace Vantorix.Protocol;

/// <summary>A run of the arena ends with so many wins, or with the last heart.</summary>
public static class ArenaRules
{
    public const int MostWins = 12, Hearts = 3;
}

/// <summary>The best run of somebody this season.</summary>
public sealed class PvPArenaRecord
{
    public string userId { get; set; } = "";
    public string nickname { get; set; } = "";
    public string countryCode { get; set; } = "";
    public string clanName { get; set; } = "";

    /// <summary>The clan's emblem; below 0 where nobody has told it.</summary>
    public int clanAvatar { get; set; } = -1;
    public int vip { get; set; }
    public int avaOff { get; set; }
    public int userLv { get; set; }
    public int cp { get; set; }
    public int win { get; set; }

    /// <summary>Hearts that were left.</summary>
    public int lose { get; set; }
}

/// <summary>After a win. The server counts only what it has refereed.</summary>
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

    /// <summary>The asker's own best run; none before his first win.</summary>
    public PvPArenaRecord? mine { get; set; }
}
