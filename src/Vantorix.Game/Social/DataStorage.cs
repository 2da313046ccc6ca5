namespace Vantorix.Game;

/// <summary>What was said with one player, the oldest first.</summary>
public sealed class PrivateChat(UserDataSocket user)
{
    const int Longest = 100;

    public UserDataSocket User { get; set; } = user;

    public List<ChatReceipt> Messages { get; } = [];

    public bool IsUnread { get; set; }

    public void Add(ChatReceipt message)
    {
        Messages.Add(message);
        if (Messages.Count > Longest)
            Messages.RemoveAt(0);
    }
}

/// <summary>What the social server has told in this run.</summary>
public static partial class DataStorage
{
    const int MostChats = 150;

    static DataStorage() => World.OnReset(static () =>
    {
        listUserOnline.Clear();
        chats.Clear();
        clanTalk.Clear();
        isClanTalkUnread = false;
    });

    /// <summary>Friends who are here, in the order in which they came.</summary>
    public static readonly List<UserDataSocket> listUserOnline = [];

    /// <summary>The latest begun last.</summary>
    public static readonly List<PrivateChat> chats = [];

    public static bool IsOnline(string id) => listUserOnline.Exists(user => user.k == id);

    public static PrivateChat? ChatWith(string id) => chats.Find(chat => chat.User.k == id);

    /// <summary>The oldest one makes room.</summary>
    public static PrivateChat BeginChat(UserDataSocket user)
    {
        if (ChatWith(user.k) is { } known)
            return known;
        if (chats.Count >= MostChats)
            chats.RemoveAt(0);
        chats.Add(new PrivateChat(user));
        return chats[^1];
    }
}
