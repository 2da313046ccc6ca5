using System.Text.Json.Serialization;

namespace Vantorix.Protocol;

/// <summary>Items that a message can contain.</summary>
public enum MailItem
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

/// <summary>A message in a player's mailbox, from another player or from the server.</summary>
public sealed class MailMessage
{
    /// <summary>Recipient id for all members of the sender's clan.</summary>
    public const string ClanRecipient = "clan";

    public const int MaxTitleLength = 40;
    public const int MaxTextLength = 400;

    [JsonPropertyName("ibId")]
    public string Id { get; set; } = "";

    /// <summary>Sender; empty for the server.</summary>
    [JsonPropertyName("userId")]
    public string SenderId { get; set; } = "";

    [JsonPropertyName("name")]
    public string SenderName { get; set; } = "";

    [JsonPropertyName("avaOff")]
    public int SenderAvatar { get; set; }

    [JsonPropertyName("toUserId")]
    public string RecipientId { get; set; } = "";

    /// <summary>
    /// Plain text if a player wrote the message. Messages of the server have a text key of the game instead, so that
    /// everybody reads them in his own language.
    /// </summary>
    [JsonPropertyName("title")]
    public string Title { get; set; } = "";

    /// <summary>Plain text or a text key, like the title.</summary>
    [JsonPropertyName("text")]
    public string Text { get; set; } = "";

    /// <summary>Values for the placeholders in the texts of the server.</summary>
    [JsonPropertyName("values")]
    public string[] PlaceholderValues { get; set; } = [];

    [JsonPropertyName("itemsType")]
    public MailItem[] Items { get; set; } = [];

    /// <summary>Amount of each of the <see cref="Items"/>.</summary>
    [JsonPropertyName("itemsAmount")]
    public int[] ItemAmounts { get; set; } = [];

    /// <summary>In milliseconds since 1970.</summary>
    [JsonPropertyName("time")]
    public long Time { get; set; }

    /// <summary>Whether the message was sent to all players.</summary>
    [JsonPropertyName("global")]
    public bool IsForEverybody { get; set; }

    /// <summary>Whether the message was opened, which also collects its items.</summary>
    [JsonPropertyName("read")]
    public bool IsRead { get; set; }

    [JsonPropertyName("linkAttach")]
    public string Link { get; set; } = "";
}
