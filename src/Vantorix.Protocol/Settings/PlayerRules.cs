using System.ComponentModel.DataAnnotations;
using System.Text.Json.Serialization;

namespace Vantorix.Protocol;

/// <summary>
/// What the server's operator decides about players: how their changes are logged, what he can correct, which cards and
/// chats are closed, and how strong their weapons are. All of this stands in his file ProfileLog.json, and he can set
/// it differently for single players and clans. Values that are missing in the file keep these defaults.
/// </summary>
[StoredAs("ProfileCacheConfig")]
public sealed partial class PlayerRules
{
    // The log of every change to what the player has.

    [JsonPropertyName("enabled")]
    public bool IsLogEnabled = true;

    [JsonPropertyName("upload")]
    public bool IsUploadEnabled = true;

    /// <summary>Highest number of changes that are kept until they are uploaded.</summary>
    [JsonPropertyName("limit")]
    [Range(1, 20_000)]
    public int MaxPendingChanges = 1000;

    [JsonPropertyName("perReq")]
    [Range(1, 200)]
    public int MaxChangesPerUpload = 100;

    [JsonPropertyName("timeout")]
    [Range(1, 600)]
    public int UploadTimeoutSeconds = 10;

    /// <summary>Time from a failed upload to the next attempt.</summary>
    [JsonPropertyName("recon")]
    [Range(1, 600)]
    public int RetrySeconds = 30;

    /// <summary>Time between two uploads while there are more changes than one upload can take.</summary>
    [JsonPropertyName("fastRetry")]
    [Range(1, 600)]
    public int BacklogPauseSeconds = 5;

    /// <summary>
    /// Campaign level from which changes are uploaded immediately. Below it they wait until the log is full or the
    /// player has bought something.
    /// </summary>
    [JsonPropertyName("startLv")]
    [Range(1, CampaignLevels.Count)]
    public int ImmediateUploadLevel = 1;

    /// <summary>Whether a player is warned of an unstable connection when an upload times out.</summary>
    [JsonPropertyName("warnUnsConn")]
    public bool ShouldWarnOfTimeouts;

    /// <summary>Whether a save sent to the server is logged as a change.</summary>
    [JsonPropertyName("logSSave")]
    public bool ShouldLogSentSaves = true;

    /// <summary>Whether a save taken over from the server is logged as a change.</summary>
    [JsonPropertyName("logGSave")]
    public bool ShouldLogReceivedSaves = true;

    /// <summary>
    /// Whether the game shows the number of pending changes, so that the player can check that they arrive.
    /// </summary>
    [JsonPropertyName("rpCache")]
    public bool ShouldShowPendingChanges = true;

    /// <summary>The number is only shown if at least this many changes are pending.</summary>
    [JsonPropertyName("lsMsgTh")]
    [Range(1, 20_000)]
    public int MinPendingChangesToShow = 1000;

    // Corrections of the player's values.

    /// <summary>
    /// Whether corrections by the server are applied. Changes of pieces and crystals then count as values of the
    /// server.
    /// </summary>
    [JsonPropertyName("sOW")]
    public bool CanServerCorrect;

    /// <summary>
    /// Whether values from the server replace the local ones, instead of being stored as a copy next to them.
    /// </summary>
    [JsonPropertyName("sHW")]
    public bool ShouldReplaceLocalValues = true;

    // Each of the next switches allows corrections of one kind of values.

    [JsonPropertyName("sOWVCount")]
    public bool CanCorrectFreeRewards = true;

    [JsonPropertyName("sOWCrystal")]
    public bool CanCorrectCrystals = true;

    [JsonPropertyName("sOWPiece")]
    public bool CanCorrectPieces = true;

    [JsonPropertyName("sOWTicket")]
    public bool CanCorrectTickets;

    [JsonPropertyName("sOWChest")]
    public bool CanCorrectChests;

    [JsonPropertyName("sOWStone")]
    public bool CanCorrectStones;

    [JsonPropertyName("sOWShip")]
    public bool CanCorrectShips;

    [JsonPropertyName("sOWDrone")]
    public bool CanCorrectDrones;

    [JsonPropertyName("sOWStar")]
    public bool CanCorrectStars;

    [JsonPropertyName("sOWExItem")]
    public bool CanCorrectExpertItems;

    [JsonPropertyName("sOWTalent")]
    public bool CanCorrectTalents;

    [JsonPropertyName("sOWPilot")]
    public bool CanCorrectPilots;

    [JsonPropertyName("sOWDGift")]
    public bool CanCorrectDailyGifts;

    /// <summary>
    /// Returns whether a correction may change the values with that short name, which is the one in the game's
    /// ProfileTable. Values without a switch can always be changed.
    /// </summary>
    public bool CanCorrect(string name) =>
        name switch
        {
            "vc" => CanCorrectFreeRewards,
            "cr" => CanCorrectCrystals,
            "pc" => CanCorrectPieces,
            "tk" => CanCorrectTickets,
            "ch" => CanCorrectChests,
            "es" => CanCorrectStones,
            "sl" => CanCorrectShips,
            "dl" => CanCorrectDrones,
            "dd" => CanCorrectStars,
            "xl" => CanCorrectExpertItems,
            "tl" => CanCorrectTalents,
            "pl" => CanCorrectPilots,
            "dr" or "dc" or "adr" => CanCorrectDailyGifts,
            _ => true,
        };

    // Cards of other players, and messages.

    /// <summary>Whether no card of another player can be opened.</summary>
    [JsonPropertyName("hAllPL")]
    public bool AreAllCardsClosed;

    /// <summary>Whether the cards lack the match history.</summary>
    [JsonPropertyName("hPvpHB")]
    public bool IsMatchHistoryHidden;

    /// <summary>Whether the cards are closed that the game shows after matches and in the player search.</summary>
    [JsonPropertyName("hPvpPL")]
    public bool AreMatchCardsClosed;

    /// <summary>Whether the cards of members of other clans are closed.</summary>
    [JsonPropertyName("hClanEPL")]
    public bool AreOtherClanCardsClosed;

    /// <summary>Whether the cards of members of the player's own clan are closed.</summary>
    [JsonPropertyName("hClanIPL")]
    public bool AreOwnClanCardsClosed;

    /// <summary>Whether all chat is closed, including emoticons.</summary>
    [JsonPropertyName("hAChat")]
    public bool IsChatClosed;

    /// <summary>Whether typed messages are closed. Emoticons stay allowed.</summary>
    [JsonPropertyName("hTChat")]
    public bool IsTypedChatClosed;

    [JsonPropertyName("hMail")]
    public bool IsMailClosed;

    /// <summary>Returns the restrictions that the server enforces, too.</summary>
    public ClosableFeatures GetClosedFeatures() =>
        (IsChatClosed ? ClosableFeatures.chat | ClosableFeatures.typedChat : ClosableFeatures.none)
        | (IsTypedChatClosed ? ClosableFeatures.typedChat : ClosableFeatures.none)
        | (IsMailClosed ? ClosableFeatures.mail : ClosableFeatures.none);

    // Saves and requests.

    /// <summary>Whether the server may refuse the version of the local save file.</summary>
    [JsonPropertyName("lstVer")]
    public bool CanRefuseSaveVersion;

    /// <summary>Whether requests to the clan server are allowed during a battle.</summary>
    [JsonPropertyName("clRqInPl")]
    public bool CanRequestClansInBattle = true;
}
