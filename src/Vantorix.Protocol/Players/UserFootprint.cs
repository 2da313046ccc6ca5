namespace Vantorix.Protocol;

/// <summary>
/// A request that includes a summary of the sender's account. It is filled in when the request is sent, and never
/// passed on to other players.
/// </summary>
public interface IWithFootprint
{
    UserFootprint? uf { get; set; }
}

/// <summary>A summary of the account and its progress, included in some requests.</summary>
public class UserFootprint
{
    public DeviceType platform { get; set; }
    public string appVer { get; set; } = "";
    public int secVer { get; set; }
    public int ver { get; set; }
    public int[] lPow { get; set; } = [];
    public int[] sPow { get; set; } = [];
    public int[] skin { get; set; } = [];
    public int[] evolve { get; set; } = [];
    public int[] dPow { get; set; } = [];
    public int[] card { get; set; } = [];
    public int sp { get; set; }
    public int vip { get; set; }
    public string userId { get; set; } = "";
    public int cp { get; set; }
    public string maxtrix { get; set; } = "";
    public string deviceId { get; set; } = "";
    public int dayPlay { get; set; }
    public long iTime { get; set; }
    public string cc { get; set; } = "";
    public string afcc { get; set; } = "";
    public string afid { get; set; } = "";
    public int gld { get; set; }
    public int cry { get; set; }
    public int st { get; set; }
    public int tkt { get; set; }
    public int pc { get; set; }
    public int vipP { get; set; }
    public int pvpP { get; set; }
    public int lv { get; set; }
    public int star { get; set; }
    public int sessCnt { get; set; }
}
