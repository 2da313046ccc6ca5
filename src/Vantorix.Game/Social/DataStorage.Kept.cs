using System.Text.Json;

namespace Vantorix.Game;

// Private talks stay on the device, those of each player who uses it apart from the others'.
public static partial class DataStorage
{
    const string TalksKey = "PrivateTalks";
    const int TalksKept = 20, MessagesKept = 30;

    sealed record Talk(UserDataSocket User, ChatReceipt[] Messages, bool IsUnread, bool IsClosed = false, bool IsFriend = false);

    static string KeyOf(string player) => TalksKey + "_" + player;

    internal static bool IsTalk(string key) => key.StartsWith(TalksKey, StringComparison.Ordinal);

    /// <summary>Those of everybody else who plays on this device, as they lie in the store.</summary>
    internal static IEnumerable<KeyValuePair<string, string>> KeptWithout(List<string> gone) =>
        MGEncryptedData.encData!.strings.Where(entry => IsTalk(entry.Key) && !gone.Exists(player => KeyOf(player) == entry.Key));

    /// <summary>The latest talks, those with friends, and all that were not read: they are nowhere else.</summary>
    public static void Keep()
    {
        IEnumerable<PrivateChat> kept = chats.Where(static (chat, place) => chat.IsUnread || chat.IsFriend || place >= chats.Count - TalksKept);
        MGEncryptedData.SetString(KeyOf(GAMESTATE.user_id), JsonSerializer.Serialize(kept.Select(static chat => new Talk(chat.User, [.. chat.IsUnread ? chat.Messages : chat.Messages.TakeLast(MessagesKept)], chat.IsUnread, chat.IsClosed, chat.IsFriend))));
        MGEncryptedData.Save(false);
    }

    /// <summary>Whom the player follows may have changed.</summary>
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
        // Once there was one key, whoever played.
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

    /// <summary>Somebody else plays on this device now.</summary>
    /// <param name="isSame">The guest of before, who has made an account: his talks go with him.</param>
    public static void ChangePlayer(string before, bool isSame)
    {
        if (before == GAMESTATE.user_id)
            return;
        if (isSame)
        {
            // At a start nobody may have asked for them yet.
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
