namespace Vantorix.Game;

/// <summary>What was said with one player, the oldest first.</summary>
public sealed class PrivateChat(UserDataSocket user)
{
    const int Longest = 100;

    public UserDataSocket User { get; set; } = user;

    public List<ChatReceipt> Messages { get; } = [];

    public bool IsUnread { get; set; }

    /// <summary>Put aside by the player, until somebody says something again.</summary>
    public bool IsClosed { get; set; }

    /// <summary>The player follows him.</summary>
    public bool IsFriend { get; set; }

    public void Add(ChatReceipt message)
    {
        IsClosed = false;
        Messages.Add(message);
        if (Messages.Count > Longest)
            Messages.RemoveAt(0);
    }
}

/// <summary>What the social server has told. Private talks are kept: the server forgets a letter once it hears that it is here.</summary>
public static partial class DataStorage
{
    const int MostChats = 150;

    static DataStorage() => World.OnReset(static () =>
    {
        listUserOnline.Clear();
        followed.Clear();
        requests.Clear();
        chats.Clear();
    });

    /// <summary>Friends who are here, in the order in which they came.</summary>
    public static readonly List<UserDataSocket> listUserOnline = [];

    /// <summary>All whom the player follows, here or not.</summary>
    public static readonly List<UserDataSocket> followed = [];

    /// <summary>Without the server nobody can be reached, wherever he is.</summary>
    public static void LoseSight()
    {
        listUserOnline.Clear();
        for (int i = 0; i < followed.Count; i++)
            followed[i] = followed[i] with { ol = false, b = false };
    }

    /// <summary>Whoever changes his name has it in old talks, too.</summary>
    public static void Rename(UserDataSocket user)
    {
        if (followed.FindIndex(other => other.k == user.k) is var place and >= 0)
            followed[place] = user with { f = followed[place].f };
        if (ChatWith(user.k) is { } chat)
            chat.User = user;
    }

    /// <summary>Where something was said last stands last.</summary>
    public static readonly List<PrivateChat> chats = [];

    /// <summary>Somebody has written what the player has not read.</summary>
    public static bool HasLetters => chats.Exists(static chat => chat.IsUnread);

    /// <summary>Those that stand open, the latest first.</summary>
    public static IEnumerable<PrivateChat> OpenChats => Enumerable.Reverse(chats).Where(static chat => chat is { IsClosed: false, Messages.Count: > 0 });

    /// <summary>What was said there is kept.</summary>
    public static void Close(PrivateChat chat)
    {
        SocketManager.Instance.MarkRead(chat);
        chat.IsClosed = true;
        Keep();
        SocketManager.Instance.eventFriends.Raise();
    }

    public static bool IsOnline(string id) => listUserOnline.Exists(user => user.k == id);

    public static PrivateChat? ChatWith(string id) => chats.Find(chat => chat.User.k == id);

    /// <summary>The player's last one of that wording.</summary>
    public static void MarkUndelivered(string id, string text)
    {
        if (ChatWith(id)?.Messages is not { } messages || messages.FindLastIndex(message => message.c == SocialDoor.Message && message.fK == GAMESTATE.user_id && message.t == text) is not (>= 0 and var place))
            return;
        messages[place] = messages[place] with { c = SocialDoor.NotDelivered };
        Keep();
    }

    /// <summary>Known or new, it is the latest now. The oldest one that was read makes room, and a friend's after all others.</summary>
    public static PrivateChat BeginChat(UserDataSocket user)
    {
        PrivateChat chat = ChatWith(user.k) ?? new(user);
        chats.Remove(chat);
        if (chats.Count >= MostChats)
            chats.Remove(chats.MinBy(static old => (old.IsUnread, old.IsFriend))!);
        chats.Add(chat);
        return chat;
    }
}
