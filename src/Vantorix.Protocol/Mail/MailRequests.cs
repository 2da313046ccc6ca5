namespace Vantorix.Protocol;

public sealed class SendInboxRequest() : ClanRequest<ClanBaseResponse>(ClanRequestType.SEND_INBOX)
{
    /// <summary>Title, text and recipient, and the name of the sender.</summary>
    public Inbox data { get; set; } = new();
}

public class FetchInboxResponse : ClanBaseResponse
{
    /// <summary>Newest first.</summary>
    public List<Inbox> records { get; set; } = [];
}

public sealed class FetchReceivedInboxRequest() : ClanRequest<FetchInboxResponse>(ClanRequestType.FETCH_RECEIVED_INBOX);

public sealed class FetchGlobalInboxRequest() : ClanRequest<FetchInboxResponse>(ClanRequestType.FETCH_GLOBAL_INBOX);

/// <summary>Opens a message and collects its items.</summary>
public sealed class ReadInboxRequest() : ClanRequest<ReadInboxResponse>(ClanRequestType.READ_INBOX)
{
    public string ibId { get; set; } = "";
}

public sealed class ReadInboxResponse : ClanBaseResponse
{
    /// <summary>Empty if the message was read before.</summary>
    public InboxItem[] itemsType { get; set; } = [];
    public int[] itemsAmount { get; set; } = [];
}

public sealed class DeleteInboxRequest() : ClanRequest<ClanBaseResponse>(ClanRequestType.DELETE_INBOX)
{
    public string ibId { get; set; } = "";
}

public sealed class CountUnreadInboxRequest()
    : ClanRequest<CountUnreadInboxResponse>(ClanRequestType.COUNT_UNREAD_INBOX);

public sealed class CountUnreadInboxResponse : ClanBaseResponse
{
    public int unreadInbox { get; set; }
    public int unreadGlobal { get; set; }

    /// <summary>
    /// Clan notifications, included because the home screen sends this request regularly anyway. Null for a player
    /// without a clan.
    /// </summary>
    public ClanNews? clan { get; set; }

    /// <summary>
    /// Name and emblem of the clan. The name is empty for a player without one, and null if the server does not support
    /// it.
    /// </summary>
    public string? clanName { get; set; }
    public int clanAvatar { get; set; }
}

/// <summary>Blocks all further messages from a player.</summary>
public sealed class BlockUserSpamInboxRequest() : ClanRequest<ClanBaseResponse>(ClanRequestType.BLOCK_USER_SPAM_INBOX)
{
    public string spamUserId { get; set; } = "";
}
