namespace Vantorix.Protocol;

/// <summary>Items that a message can contain.</summary>
public enum InboxItem
{
    NOTHING = 0,
    GOLD = 1,
    CRYSTAL = 2,
    CLAN_GOLD = 3,
    SPIN_TICKET = 4,
    STONE_1 = 5,
    STONE_2 = 6,
    STONE_3 = 7,
    STONE_4 = 8,
    STONE_5 = 9,
    STONE_6 = 10,
    STONE_7 = 11,
    STONE_8 = 12,
    STONE_9 = 13,
    STONE_10 = 14,
    DRONE_TICKET = 15,
    NORMAL_CHEST = 16,
    EPIC_CHEST = 17,
    MYTHICAL_CHEST = 18,
    MATRIX_TICKET = 19,
    PIECE = 20,
    VIP_POINT = 21,
    HEXTECH_CHEST = 22,
    HEXTECH_KEY = 23,
    EVENT_COIN = 24,
    REMOVE_ADS = 25,
    SKIN_SHIP141_PIECE = 26,
    OVERLOAD_ORB = 27,
}

public sealed class Inbox
{
    /// <summary>Recipient id for all members of the sender's clan.</summary>
    public const string ToClan = "clan";

    public const int LongestTitle = 40;
    public const int LongestText = 400;

    public string ibId { get; set; } = "";

    /// <summary>Sender; empty for the server.</summary>
    public string userId { get; set; } = "";

    public string name { get; set; } = "";
    public int avaOff { get; set; }
    public string toUserId { get; set; } = "";

    /// <summary>
    /// Plain text from players. The server sends text keys of the game and the values for their placeholders, so that
    /// everybody reads them in his own language.
    /// </summary>
    public string title { get; set; } = "";
    public string text { get; set; } = "";
    public string[] values { get; set; } = [];

    public InboxItem[] itemsType { get; set; } = [];
    public int[] itemsAmount { get; set; } = [];

    /// <summary>In milliseconds since 1970.</summary>
    public long time { get; set; }

    /// <summary>Whether the message was sent to all players.</summary>
    public bool global { get; set; }

    /// <summary>Whether the message was opened, which also collects its items.</summary>
    public bool read { get; set; }

    public string linkAttach { get; set; } = "";
}
