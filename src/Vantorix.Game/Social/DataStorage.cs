namespace Vantorix.Game;

/// <summary>The messages exchanged with one player, the oldest first.</summary>
public sealed class PrivateChat(UserDataSocket user)
{
    const int MaxMessages = 100;

    public UserDataSocket User { get; set; } = user;

    public List<ChatReceipt> Messages { get; } = [];

    public bool IsUnread { get; set; }

    /// <summary>Whether the player has closed the chat. The next message opens it again.</summary>
    public bool IsClosed { get; set; }

    /// <summary>Whether the player follows the other one.</summary>
    public bool IsFriend { get; set; }

    public void Add(ChatReceipt message)
    {
        IsClosed = false;
        Messages.Add(message);
        if (Messages.Count > MaxMessages)
            Messages.RemoveAt(0);
    }
}

/// <summary>
/// Data from the social server. Private chats are stored here, because the server deletes a message once it was
/// delivered.
/// </summary>
public static partial class DataStorage
{
    const int MaxChats = 150;

    static DataStorage() =>
        World.OnReset(static () =>
        {
            listUserOnline.Clear();
            followed.Clear();
            requests.Clear();
            chats.Clear();
        });

    /// <summary>Followed players who are online, in the order in which they logged in.</summary>
    public static readonly List<UserDataSocket> listUserOnline = [];

    /// <summary>All players whom the player follows, online or not.</summary>
    public static readonly List<UserDataSocket> followed = [];

    /// <summary>Shows everybody as offline, because the connection to the server is lost.</summary>
    public static void MarkAllOffline()
    {
        listUserOnline.Clear();
        for (int i = 0; i < followed.Count; i++)
            followed[i] = followed[i] with { ol = false, b = false };
    }

    /// <summary>Updates the name of another player, also in existing chats.</summary>
    public static void Rename(UserDataSocket user)
    {
        int index = followed.FindIndex(other => other.k == user.k);
        if (index >= 0)
            followed[index] = user with { f = followed[index].f };
        if (ChatWith(user.k) is { } chat)
            chat.User = user;
    }

    /// <summary>The chat with the latest message comes last.</summary>
    public static readonly List<PrivateChat> chats = [];

    /// <summary>Whether there are unread messages.</summary>
    public static bool HasUnreadChats => chats.Exists(static chat => chat.IsUnread);

    /// <summary>The open chats, the latest first.</summary>
    public static IEnumerable<PrivateChat> OpenChats =>
        Enumerable.Reverse(chats).Where(static chat => chat is { IsClosed: false, Messages.Count: > 0 });

    /// <summary>Closes a chat, but keeps its messages.</summary>
    public static void Close(PrivateChat chat)
    {
        SocketManager.Instance.MarkRead(chat);
        chat.IsClosed = true;
        SaveChats();
        SocketManager.Instance.eventFriends.Raise();
    }

    public static bool IsOnline(string id) => listUserOnline.Exists(user => user.k == id);

    public static PrivateChat? ChatWith(string id) => chats.Find(chat => chat.User.k == id);

    /// <summary>Marks the player's latest message with that text as not delivered.</summary>
    public static void MarkUndelivered(string id, string text)
    {
        if (ChatWith(id)?.Messages is not { } messages)
            return;
        int index = messages.FindLastIndex(message =>
            message.c == SocialDoor.Message && message.fK == GAMESTATE.user_id && message.t == text
        );
        if (index < 0)
            return;
        messages[index] = messages[index] with { c = SocialDoor.NotDelivered };
        SaveChats();
    }

    /// <summary>
    /// Returns the chat with a player, creating it if necessary, and makes it the latest. If there are too many, the
    /// oldest read one is removed, preferably not one with a friend.
    /// </summary>
    public static PrivateChat BeginChat(UserDataSocket user)
    {
        PrivateChat chat = ChatWith(user.k) ?? new(user);
        chats.Remove(chat);
        if (chats.Count >= MaxChats)
            chats.Remove(chats.MinBy(static old => (old.IsUnread, old.IsFriend))!);
        chats.Add(chat);
        return chat;
    }
}
