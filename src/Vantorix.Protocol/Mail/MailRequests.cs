namespace Vantorix.Protocol;

public sealed class SendInboxRequest() : ClanRequest<ClanBaseResponse>(ClanRequestType.SEND_INBOX)
{
    /// <summary>Title, text, who it is for, and how its writer is called.</summary>
    public Inbox data { get; set; } = new();
}

public class FetchInboxResponse : ClanBaseResponse
{
    /// <summary>The newest first.</summary>
    public List<Inbox> records { get; set; } = [];
}

public sealed class FetchReceivedInboxRequest() : ClanRequest<FetchInboxResponse>(ClanRequestType.FETCH_RECEIVED_INBOX);

public sealed class FetchGlobalInboxRequest() : ClanRequest<FetchInboxResponse>(ClanRequestType.FETCH_GLOBAL_INBOX);

/// <summary>Opens a letter, and takes what it holds.</summary>
public sealed class ReadInboxRequest() : ClanRequest<ReadInboxResponse>(ClanRequestType.READ_INBOX)
{
    public string ibId { get; set; } = "";
}

public sealed class ReadInboxResponse : ClanBaseResponse
{
    /// <summary>Nothing for a letter that was read before.</summary>
    public InboxItem[] itemsType { get; set; } = [];
    public int[] itemsAmount { get; set; } = [];
}

public sealed class DeleteInboxRequest() : ClanRequest<ClanBaseResponse>(ClanRequestType.DELETE_INBOX)
{
    public string ibId { get; set; } = "";
}

public sealed class CountUnreadInboxRequest() : ClanRequest<CountUnreadInboxResponse>(ClanRequestType.COUNT_UNREAD_INBOX);

public sealed class CountUnreadInboxResponse : ClanBaseResponse
{
    public int unreadInbox { get; set; }
    public int unreadGlobal { get; set; }

    /// <summary>The home screen asks so often that it hears of the clan in passing. None for who is in none.</summary>
    public ClanNews? clan { get; set; }

    /// <summary>The clan's name and emblem; empty for who is in none, and null from a server that does not tell it.</summary>
    public string? clanName { get; set; }
    public int clanAvatar { get; set; }
}

/// <summary>From now on letters of that player do not arrive.</summary>
public sealed class BlockUserSpamInboxRequest() : ClanRequest<ClanBaseResponse>(ClanRequestType.BLOCK_USER_SPAM_INBOX)
{
    public string spamUserId { get; set; } = "";
}
