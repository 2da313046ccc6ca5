using System.ComponentModel.DataAnnotations;

namespace Vantorix.Protocol;

/// <summary>How the profile-change log works, and what its server may decide in the game. The operator's file sets it; what that leaves out stays as here.</summary>
public sealed partial class ProfileCacheConfig
{
    /// <summary>Changes are written down; they are sent.</summary>
    public bool enabled = true, upload = true;

    /// <summary>Most that wait.</summary>
    [Range(1, 20_000)]
    public int limit = 1000;

    /// <summary>Most that are sent at once.</summary>
    [Range(1, 200)]
    public int perReq = 100;

    /// <summary>Seconds until an upload is given up, until the next try, and until the next part of what waits.</summary>
    [Range(1, 600)]
    public int timeout = 10, recon = 30, fastRetry = 5;

    /// <summary>From this level on changes are sent as they come. Before it they wait until there are many, or something was bought.</summary>
    [Range(1, 180)]
    public int startLv = 1;

    /// <summary>Whoever gets no answer in time hears that his line is unstable.</summary>
    public bool warnUnsConn;

    /// <summary>Saves that go to the server, and those that come from it, are changes, too.</summary>
    public bool logSSave = true, logGSave = true;

    /// <summary>Where so many wait, the game shows how many, and its player can see whether they arrive.</summary>
    public bool rpCache = true;

    [Range(1, 20_000)]
    public int lsMsgTh = 1000;

    /// <summary>The server's corrections count at all. Writes of pieces and crystals then count as its values.</summary>
    public bool sOW;

    /// <summary>Values of the server go to the local key, not to a copy.</summary>
    public bool sHW = true;

    // What a correction may touch.
    public bool sOWVCount = true, sOWCrystal = true, sOWPiece = true, sOWTicket, sOWChest, sOWStone, sOWShip, sOWDrone, sOWStar, sOWExItem, sOWTalent, sOWPilot, sOWDGift;

    /// <summary>By its name there. What has no switch is always open to them.</summary>
    public bool Takes(string name) => name switch
    {
        "vc" => sOWVCount,
        "cr" => sOWCrystal,
        "pc" => sOWPiece,
        "tk" => sOWTicket,
        "ch" => sOWChest,
        "es" => sOWStone,
        "sl" => sOWShip,
        "dl" => sOWDrone,
        "dd" => sOWStar,
        "xl" => sOWExItem,
        "tl" => sOWTalent,
        "pl" => sOWPilot,
        "dr" or "dc" or "adr" => sOWDGift,
        _ => true,
    };

    /// <summary>Other players' cards open nowhere; nor do the matches that they have flown.</summary>
    public bool hAllPL, hPvpHB;

    /// <summary>They open everywhere but after matches, in other clans, or in one's own.</summary>
    public bool hPvpPL, hClanEPL, hClanIPL;

    /// <summary>Talk, one's own words in it, and letters are closed.</summary>
    public bool hAChat, hTChat, hMail;

    /// <summary>What of it the server holds to.</summary>
    public BFlag Closed() => (hAChat ? BFlag.chat | BFlag.typedChat : BFlag.none) | (hTChat ? BFlag.typedChat : BFlag.none) | (hMail ? BFlag.mail : BFlag.none);

    /// <summary>A server may refuse the version of the local store.</summary>
    public bool lstVer;

    /// <summary>The clan server may be asked during a battle.</summary>
    public bool clRqInPl = true;
}
