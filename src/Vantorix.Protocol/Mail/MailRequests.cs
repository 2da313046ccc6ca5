using System.Text.Json.Serialization;

namespace Vantorix.Protocol;

/// <summary>Sends a message to another player, or to all members of the player's clan.</summary>
public sealed class SendMailRequest() : ClanRequest<ClanBaseResponse>(ClanRequestType.SendMail)
{
    /// <summary>Only title, text, recipient and the name of the sender are set.</summary>
    [JsonPropertyName("data")]
    public MailMessage Message { get; set; } = new();
}

public class ReadMailResponse : ClanBaseResponse
{
    /// <summary>Newest first.</summary>
    [JsonPropertyName("records")]
    public List<MailMessage> Messages { get; set; } = [];
}

/// <summary>Reads the messages that were sent to the player himself.</summary>
public sealed class ReadReceivedMailRequest() : ClanRequest<ReadMailResponse>(ClanRequestType.ReadReceivedMail);

/// <summary>Reads the messages that were sent to all players.</summary>
public sealed class ReadBroadcastsRequest() : ClanRequest<ReadMailResponse>(ClanRequestType.ReadBroadcasts);

/// <summary>Opens a message and collects its items.</summary>
public sealed class OpenMailRequest() : ClanRequest<OpenMailResponse>(ClanRequestType.OpenMail)
{
    [JsonPropertyName("ibId")]
    public string MailId { get; set; } = "";
}

public sealed class OpenMailResponse : ClanBaseResponse
{
    /// <summary>Empty if the message was read before.</summary>
    [JsonPropertyName("itemsType")]
    public MailItem[] Items { get; set; } = [];

    [JsonPropertyName("itemsAmount")]
    public int[] ItemAmounts { get; set; } = [];
}

public sealed class DeleteMailRequest() : ClanRequest<ClanBaseResponse>(ClanRequestType.DeleteMail)
{
    [JsonPropertyName("ibId")]
    public string MailId { get; set; } = "";
}

public sealed class CountUnreadMailRequest() : ClanRequest<CountUnreadMailResponse>(ClanRequestType.CountUnreadMail);

public sealed class CountUnreadMailResponse : ClanBaseResponse
{
    [JsonPropertyName("unreadInbox")]
    public int UnreadReceivedCount { get; set; }

    [JsonPropertyName("unreadGlobal")]
    public int UnreadBroadcastCount { get; set; }

    /// <summary>
    /// Null for a player without a clan. This has nothing to do with mail, but the home screen sends this request
    /// regularly and shows both.
    /// </summary>
    [JsonPropertyName("clan")]
    public ClanNotificationCounts? ClanNotificationCounts { get; set; }

    /// <summary>Empty for a player without a clan; null if the server is too old to send it.</summary>
    [JsonPropertyName("clanName")]
    public string? ClanName { get; set; }

    [JsonPropertyName("clanAvatar")]
    public int ClanEmblem { get; set; }
}

/// <summary>Blocks all further messages from a player.</summary>
public sealed class BlockMailSenderRequest() : ClanRequest<ClanBaseResponse>(ClanRequestType.BlockMailSender)
{
    [JsonPropertyName("spamUserId")]
    public string SenderId { get; set; } = "";
}
