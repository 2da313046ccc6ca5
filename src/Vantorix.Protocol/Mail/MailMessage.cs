using System.Text.Json.Serialization;

namespace Vantorix.Protocol;

/// <summary>Items that a message can contain.</summary>
// csharpier-ignore-start
public enum MailItem
{
    [JsonStringEnumMemberName("NOTHING")] Nothing = 0,
    [JsonStringEnumMemberName("GOLD")] Gold = 1,
    [JsonStringEnumMemberName("CRYSTAL")] Crystal = 2,
    [JsonStringEnumMemberName("CLAN_GOLD")] ClanGold = 3,
    [JsonStringEnumMemberName("SPIN_TICKET")] FreeSpin = 4,
    [JsonStringEnumMemberName("STONE_1")] EvolveStone1 = 5,
    [JsonStringEnumMemberName("STONE_2")] EvolveStone2 = 6,
    [JsonStringEnumMemberName("STONE_3")] EvolveStone3 = 7,
    [JsonStringEnumMemberName("STONE_4")] EvolveStone4 = 8,
    [JsonStringEnumMemberName("STONE_5")] EvolveStone5 = 9,
    [JsonStringEnumMemberName("STONE_6")] EvolveStone6 = 10,
    [JsonStringEnumMemberName("STONE_7")] EvolveStone7 = 11,
    [JsonStringEnumMemberName("STONE_8")] EvolveStone8 = 12,
    [JsonStringEnumMemberName("STONE_9")] EvolveStone9 = 13,
    [JsonStringEnumMemberName("STONE_10")] EvolveStone10 = 14,
    [JsonStringEnumMemberName("DRONE_TICKET")] DroneTicket = 15,
    [JsonStringEnumMemberName("NORMAL_CHEST")] NormalChest = 16,
    [JsonStringEnumMemberName("EPIC_CHEST")] EpicChest = 17,
    [JsonStringEnumMemberName("MYTHICAL_CHEST")] MythicalChest = 18,
    [JsonStringEnumMemberName("MATRIX_TICKET")] MatrixTicket = 19,
    [JsonStringEnumMemberName("PIECE")] ShipPiece = 20,
    [JsonStringEnumMemberName("VIP_POINT")] VipPoint = 21,
    [JsonStringEnumMemberName("HEXTECH_CHEST")] GoldenChest = 22,
    [JsonStringEnumMemberName("HEXTECH_KEY")] GoldenKey = 23,
    [JsonStringEnumMemberName("EVENT_COIN")] EventCoin = 24,
    [JsonStringEnumMemberName("REMOVE_ADS")] RemoveAds = 25,
    [JsonStringEnumMemberName("SKIN_SHIP141_PIECE")] Ship14SkinPiece = 26,
    [JsonStringEnumMemberName("OVERLOAD_ORB")] OverloadOrb = 27,
}
// csharpier-ignore-end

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
