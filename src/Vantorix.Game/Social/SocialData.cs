namespace Vantorix.Game;

/// <summary>The messages exchanged with one player, the oldest first.</summary>
public sealed class PrivateChat(PlayerInfo player)
{
    const int MaxMessages = 100;

    public PlayerInfo Partner { get; set; } = player;

    public List<ChatMessage> Messages { get; } = [];

    public bool IsUnread { get; set; }

    /// <summary>Whether the player has closed the chat. The next message opens it again.</summary>
    public bool IsClosed { get; set; }

    public bool IsPartnerFollowed { get; set; }

    public void Add(ChatMessage message)
    {
        IsClosed = false;
        Messages.Add(message);
        if (Messages.Count > MaxMessages)
            Messages.RemoveAt(0);
    }
}

/// <summary>
/// The player's friends and private chats. Friends are the players whom the player follows, and those who follow the
/// player. The chats are stored here, because the server deletes a message once it was delivered.
/// </summary>
public static partial class SocialData
{
    const int MaxChats = 150;

    static SocialData() =>
        World.OnReset(static () =>
        {
            OnlineFriends.Clear();
            FollowedPlayers.Clear();
            FollowRequests.Clear();
            Chats.Clear();
        });

    /// <summary>
    /// Friends who are online, in the order in which they logged in. Followers whom the player has unfollowed are left
    /// out.
    /// </summary>
    public static readonly List<PlayerInfo> OnlineFriends = [];

    /// <summary>All players whom the player follows, online or not.</summary>
    public static readonly List<PlayerInfo> FollowedPlayers = [];

    /// <summary>The chat with the latest message comes last.</summary>
    public static readonly List<PrivateChat> Chats = [];

    /// <summary>Shows everybody as offline, because the connection to the server is lost.</summary>
    public static void MarkAllOffline()
    {
        OnlineFriends.Clear();
        for (int i = 0; i < FollowedPlayers.Count; i++)
            FollowedPlayers[i] = FollowedPlayers[i] with { IsOnline = false, IsInBattle = false };
    }

    /// <summary>Replaces what is known about another player, also in an existing chat.</summary>
    public static void UpdatePlayer(PlayerInfo player)
    {
        int index = FollowedPlayers.FindIndex(other => other.Id == player.Id);
        if (index >= 0)
            FollowedPlayers[index] = player with { IsFollowingBack = FollowedPlayers[index].IsFollowingBack };
        if (FindChat(player.Id) is { } chat)
            chat.Partner = player;
    }

    public static bool HasUnreadChats => Chats.Exists(static chat => chat.IsUnread);

    /// <summary>The open chats, the latest first.</summary>
    public static IEnumerable<PrivateChat> OpenChats =>
        Enumerable.Reverse(Chats).Where(static chat => chat is { IsClosed: false, Messages.Count: > 0 });

    /// <summary>Closes a chat, but keeps its messages.</summary>
    public static void CloseChat(PrivateChat chat)
    {
        SocialConnection.Instance.MarkChatRead(chat);
        chat.IsClosed = true;
        SaveChats();
        SocialConnection.Instance.FriendActivity.Raise();
    }

    public static bool IsOnline(string id) => OnlineFriends.Exists(player => player.Id == id);

    /// <summary>Returns the chat with a player.</summary>
    public static PrivateChat? FindChat(string partnerId) => Chats.Find(chat => chat.Partner.Id == partnerId);

    /// <summary>Marks the player's latest message with that text as not delivered.</summary>
    public static void MarkUndelivered(string recipientId, string text)
    {
        if (FindChat(recipientId)?.Messages is not { } messages)
            return;
        int index = messages.FindLastIndex(message =>
            message.Code == SocialProtocol.PrivateMessage
            && message.SenderId == PlayerSession.PlayerId
            && message.Text == text
        );
        if (index < 0)
            return;
        messages[index] = messages[index] with { Code = SocialProtocol.NotDelivered };
        SaveChats();
    }

    /// <summary>
    /// Returns the chat with a player, creating it if necessary, and makes it the latest. If there are too many, the
    /// oldest read one is removed, preferably not one with a followed player.
    /// </summary>
    public static PrivateChat GetOrBeginChat(PlayerInfo player)
    {
        PrivateChat chat = FindChat(player.Id) ?? new(player);
        Chats.Remove(chat);
        if (Chats.Count >= MaxChats)
            Chats.Remove(Chats.OrderBy(static old => old.IsUnread).ThenBy(static old => old.IsPartnerFollowed).First());
        Chats.Add(chat);
        return chat;
    }
}
