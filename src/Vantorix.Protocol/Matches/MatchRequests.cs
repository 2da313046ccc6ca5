namespace Vantorix.Protocol;

/// <summary>Whether this player may fly matches at all.</summary>
public sealed class ValidatePvPPrivilegeRequest() : BaseRequest(KorvoRequestType.VALIDATE_PVP_PRIVILEGE)
{
    public string id { get; set; } = "";
}

public sealed class ValidatePvPPrivilegeResponse : BaseResponse
{
    public bool ok { get; set; }

    /// <summary>Why not: a text, or the key of one, which comes first.</summary>
    public string msg { get; set; } = "";
    public string msgCode { get; set; } = "";
}

/// <summary>Before a search: which rooms suit this player in that kind of match.</summary>
public sealed class PvPBalanceTrafficRequest() : BaseRequest(KorvoRequestType.PVP_BALANCE_TRAFFIC)
{
    public int cp { get; set; }

    /// <summary>The kind of match.</summary>
    public int mode { get; set; }

    /// <summary>0 or less: points lost by leaving a match that the server has not heard of yet.</summary>
    public int pSync { get; set; }
}

public class PvPBalanceTrafficResponse : BaseResponse
{
    /// <summary>What rooms for this player carry.</summary>
    public int idx { get; set; }

    /// <summary>Said in place of a match: a text, or the key of one, which comes first.</summary>
    public string msg { get; set; } = "";
    public string msgCode { get; set; } = "";

    /// <summary>Players whom one might know, side by side.</summary>
    public List<string> sugIds { get; set; } = [];
    public List<string> sugName { get; set; } = [];
    public List<int> sugAvas { get; set; } = [];
}

/// <summary>Before a match in which everybody flies a ship that is drawn for him.</summary>
public sealed class PvPRandomTrafficRequest() : BaseRequest(KorvoRequestType.PVP_RANDOM_TRAFFIC)
{
    public UserShip data { get; set; } = new();
}

/// <summary>A player's fleet: a bit for each ship, then by ship a bit for each skin, and its power.</summary>
public sealed class UserShip
{
    public int ships { get; set; }
    public int[] skins { get; set; } = new int[10];
    public int[] power { get; set; } = new int[10];
}

public sealed class PvPRandomTrafficResponse : PvPBalanceTrafficResponse
{
    /// <summary>From 1.</summary>
    public int shipId { get; set; }
}
