using System.Text.Json;

namespace Vantorix.Game;

// Private chats are stored on the device, separately for each player who uses it.
public static partial class DataStorage
{
    const string TalksKey = "PrivateTalks";
    const int TalksKept = 20, MessagesKept = 30;

    sealed record Talk(UserDataSocket User, ChatReceipt[] Messages, bool IsUnread, bool IsClosed = false, bool IsFriend = false);

    static string KeyOf(string player) => TalksKey + "_" + player;

    internal static bool IsTalk(string key) => key.StartsWith(TalksKey, StringComparison.Ordinal);

    /// <summary>Returns the stored chats of all players on this device, except for those in <paramref name="gone"/>.</summary>
    internal static IEnumerable<KeyValuePair<string, string>> KeptWithout(List<string> gone) =>
        MGEncryptedData.encData!.strings.Where(entry => IsTalk(entry.Key) && !gone.Exists(player => KeyOf(player) == entry.Key));

    /// <summary>Saves the latest chats, those with friends, and all unread ones. They exist nowhere else.</summary>
    public static void Keep()
    {
        IEnumerable<PrivateChat> kept = chats.Where(static (chat, place) => chat.IsUnread || chat.IsFriend || place >= chats.Count - TalksKept);
        MGEncryptedData.SetString(KeyOf(GAMESTATE.user_id), JsonSerializer.Serialize(kept.Select(static chat => new Talk(chat.User, [.. chat.IsUnread ? chat.Messages : chat.Messages.TakeLast(MessagesKept)], chat.IsUnread, chat.IsClosed, chat.IsFriend))));
        MGEncryptedData.Save(false);
    }

    /// <summary>Updates which chats are with friends, after the player has followed or unfollowed somebody.</summary>
    internal static void MarkFriends(List<string> follows)
    {
        List<PrivateChat> changed = chats.FindAll(chat => chat.IsFriend != follows.Contains(chat.User.k));
        changed.ForEach(static chat => chat.IsFriend = !chat.IsFriend);
        if (changed.Count > 0)
            Keep();
    }

    public static void Recall() => Recall(GAMESTATE.user_id);

    static void Recall(string player)
    {
        // Older versions stored the chats of all players under this one key.
        string kept = MGEncryptedData.GetString(KeyOf(player), MGEncryptedData.GetString(TalksKey));
        MGEncryptedData.DeleteKey(TalksKey);
        if (chats.Count > 0 || kept == "")
            return;
        foreach (Talk talk in JsonSerializer.Deserialize<List<Talk>>(kept)!)
        {
            PrivateChat chat = new(talk.User) { IsUnread = talk.IsUnread, IsClosed = talk.IsClosed, IsFriend = talk.IsFriend };
            chat.Messages.AddRange(talk.Messages);
            chats.Add(chat);
        }
    }

    /// <summary>Loads the chats of the player who has just taken over this device.</summary>
    /// <param name="isSame">Whether it is the same person: a guest who has created an account and keeps the chats.</param>
    public static void ChangePlayer(string before, bool isSame)
    {
        if (before == GAMESTATE.user_id)
            return;
        if (isSame)
        {
            // They may not have been loaded yet if the game has just started.
            Recall(before);
            foreach (PrivateChat chat in chats)
            {
                for (int i = 0; i < chat.Messages.Count; i++)
                {
                    if (chat.Messages[i].fK == before)
                        chat.Messages[i] = chat.Messages[i] with { fK = GAMESTATE.user_id };
                }
            }
            MGEncryptedData.DeleteKey(KeyOf(before));
            Keep();
        }
        else
        {
            chats.Clear();
            followed.Clear();
            requests.Clear();
            listUserOnline.Clear();
            OwnClan.Sign("", 0);
            Recall();
        }
        if (SocketManager.hasInstance)
            SocketManager.Instance.eventFriends.Raise();
    }
}
