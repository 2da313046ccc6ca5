using System.ComponentModel.DataAnnotations;

namespace Vantorix.Protocol;

/// <summary>
/// Settings of the profile change log, and what the server may overrule in the game. Values missing in the operator's
/// file keep these defaults.
/// </summary>
public sealed partial class ProfileCacheConfig
{
    /// <summary>Whether changes are logged, and whether the log is uploaded.</summary>
    public bool enabled = true;
    public bool upload = true;

    /// <summary>Most changes that are kept until they are uploaded.</summary>
    [Range(1, 20_000)]
    public int limit = 1000;

    /// <summary>Most changes per upload.</summary>
    [Range(1, 200)]
    public int perReq = 100;

    /// <summary>
    /// Seconds until an upload times out, until the next attempt, and until the next part of a backlog is sent.
    /// </summary>
    [Range(1, 600)]
    public int timeout = 10;

    [Range(1, 600)]
    public int recon = 30;

    [Range(1, 600)]
    public int fastRetry = 5;

    /// <summary>
    /// Campaign level from which changes are uploaded immediately. Below it they wait until the log is full or the
    /// player has bought something.
    /// </summary>
    [Range(1, 180)]
    public int startLv = 1;

    /// <summary>Whether a player is warned of an unstable connection when an upload times out.</summary>
    public bool warnUnsConn;

    /// <summary>Whether saves sent to the server, and saves taken over from it, are logged as changes.</summary>
    public bool logSSave = true;
    public bool logGSave = true;

    /// <summary>
    /// Whether the game shows the number of waiting changes, so that the player can check that they arrive, and from
    /// how many on.
    /// </summary>
    public bool rpCache = true;

    [Range(1, 20_000)]
    public int lsMsgTh = 1000;

    /// <summary>
    /// Whether corrections by the server are applied. Changes of pieces and crystals then count as values of the
    /// server.
    /// </summary>
    public bool sOW;

    /// <summary>
    /// Whether values from the server replace the local ones, instead of being stored as a copy next to them.
    /// </summary>
    public bool sHW = true;

    // Values that a correction may change.
    public bool sOWVCount = true;
    public bool sOWCrystal = true;
    public bool sOWPiece = true;
    public bool sOWTicket;
    public bool sOWChest;
    public bool sOWStone;
    public bool sOWShip;
    public bool sOWDrone;
    public bool sOWStar;
    public bool sOWExItem;
    public bool sOWTalent;
    public bool sOWPilot;
    public bool sOWDGift;

    /// <summary>
    /// Returns whether a correction may change the value with that short name. Values without a switch can always be
    /// changed.
    /// </summary>
    public bool Takes(string name) =>
        name switch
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

    /// <summary>
    /// Whether the cards of other players are closed everywhere, and whether their match history is hidden.
    /// </summary>
    public bool hAllPL;
    public bool hPvpHB;

    /// <summary>Whether player cards are closed after matches, in other clans, and in the player's own clan.</summary>
    public bool hPvpPL;
    public bool hClanEPL;
    public bool hClanIPL;

    /// <summary>Whether all chat, typed chat messages, and mail are closed.</summary>
    public bool hAChat;
    public bool hTChat;
    public bool hMail;

    /// <summary>Returns the restrictions that the server enforces, too.</summary>
    public BFlag Closed() =>
        (hAChat ? BFlag.chat | BFlag.typedChat : BFlag.none)
        | (hTChat ? BFlag.typedChat : BFlag.none)
        | (hMail ? BFlag.mail : BFlag.none);

    /// <summary>Whether the server may refuse the version of the local save file.</summary>
    public bool lstVer;

    /// <summary>Whether requests to the clan server are allowed during a battle.</summary>
    public bool clRqInPl = true;
}
