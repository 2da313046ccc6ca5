using System.Text.Json;

namespace Vantorix.Game;

// Private chats are stored on the device, separately for each player who uses it.
public static partial class DataStorage
{
    const string ChatsKey = "PrivateTalks";
    const int MaxStoredChats = 20;
    const int MaxStoredMessages = 30;

    sealed record StoredChat(
        UserDataSocket User,
        ChatReceipt[] Messages,
        bool IsUnread,
        bool IsClosed = false,
        bool IsFriend = false
    );

    static string KeyOf(string player) => ChatsKey + "_" + player;

    internal static bool IsChatKey(string key) => key.StartsWith(ChatsKey, StringComparison.Ordinal);

    /// <summary>
    /// Returns the stored chats of all players on this device, except for those in <paramref name="removedPlayers"/>.
    /// </summary>
    internal static IEnumerable<KeyValuePair<string, string>> StoredChatsWithout(List<string> removedPlayers) =>
        MGEncryptedData.encData!.strings.Where(entry =>
            IsChatKey(entry.Key) && !removedPlayers.Exists(player => KeyOf(player) == entry.Key)
        );

    /// <summary>Saves the latest chats, those with friends, and all unread ones. They exist nowhere else.</summary>
    public static void SaveChats()
    {
        IEnumerable<PrivateChat> kept = chats.Where(
            static (chat, index) => chat.IsUnread || chat.IsFriend || index >= chats.Count - MaxStoredChats
        );
        MGEncryptedData.SetString(
            KeyOf(GAMESTATE.user_id),
            JsonSerializer.Serialize(
                kept.Select(static chat => new StoredChat(
                    chat.User,
                    [.. chat.IsUnread ? chat.Messages : chat.Messages.TakeLast(MaxStoredMessages)],
                    chat.IsUnread,
                    chat.IsClosed,
                    chat.IsFriend
                ))
            )
        );
        MGEncryptedData.Save(false);
    }

    /// <summary>Updates which chats are with friends, after the player has followed or unfollowed somebody.</summary>
    internal static void MarkFriends(List<string> follows)
    {
        List<PrivateChat> changed = chats.FindAll(chat => chat.IsFriend != follows.Contains(chat.User.k));
        changed.ForEach(static chat => chat.IsFriend = !chat.IsFriend);
        if (changed.Count > 0)
            SaveChats();
    }

    public static void LoadChats() => LoadChats(GAMESTATE.user_id);

    static void LoadChats(string player)
    {
        // Older versions stored the chats of all players under this one key.
        string stored = MGEncryptedData.GetString(KeyOf(player), MGEncryptedData.GetString(ChatsKey));
        MGEncryptedData.DeleteKey(ChatsKey);
        if (chats.Count > 0 || stored == "")
            return;
        foreach (StoredChat storedChat in JsonSerializer.Deserialize<List<StoredChat>>(stored)!)
        {
            PrivateChat chat = new(storedChat.User)
            {
                IsUnread = storedChat.IsUnread,
                IsClosed = storedChat.IsClosed,
                IsFriend = storedChat.IsFriend,
            };
            chat.Messages.AddRange(storedChat.Messages);
            chats.Add(chat);
        }
    }

    /// <summary>Loads the chats of the player who has just taken over this device.</summary>
    /// <param name="isSamePerson">
    /// Whether it is the same person: a guest who has created an account and keeps the chats.
    /// </param>
    public static void ChangePlayer(string previousPlayer, bool isSamePerson)
    {
        if (previousPlayer == GAMESTATE.user_id)
            return;
        if (isSamePerson)
        {
            // They may not have been loaded yet if the game has just started.
            LoadChats(previousPlayer);
            foreach (PrivateChat chat in chats)
            {
                for (int i = 0; i < chat.Messages.Count; i++)
                {
                    if (chat.Messages[i].fK == previousPlayer)
                        chat.Messages[i] = chat.Messages[i] with { fK = GAMESTATE.user_id };
                }
            }
            MGEncryptedData.DeleteKey(KeyOf(previousPlayer));
            SaveChats();
        }
        else
        {
            chats.Clear();
            followed.Clear();
            requests.Clear();
            listUserOnline.Clear();
            OwnClan.Store("", 0);
            LoadChats();
        }
        if (SocketManager.hasInstance)
            SocketManager.Instance.eventFriends.Raise();
    }
}
