using System.Text.Json;
using System.Text.Json.Serialization;

namespace Vantorix.Game;

// Private chats are stored on the device, because the server deletes delivered messages. Each player who uses the
// device has chats of their own.
public static partial class SocialData
{
    const string ChatsKey = "PrivateTalks";
    const int MaxStoredChats = 20;
    const int MaxStoredMessages = 30;

    /// <summary>The stored form of a <see cref="PrivateChat"/>.</summary>
    sealed record StoredChat(
        [property: JsonPropertyName("User")] PlayerInfo Partner,
        ChatMessage[] Messages,
        bool IsUnread,
        bool IsClosed = false,
        [property: JsonPropertyName("IsFriend")] bool IsPartnerFollowed = false
    );

    static string GetChatsKey(string player) => ChatsKey + "_" + player;

    internal static bool IsChatKey(string key) => key.StartsWith(ChatsKey, StringComparison.Ordinal);

    /// <summary>
    /// Returns the stored chats of all players on this device, except for those with the given ids. Chats exist only
    /// here, so they are kept when the rest of the data is deleted.
    /// </summary>
    internal static IEnumerable<KeyValuePair<string, string>> GetStoredChatsExcept(List<string> deletedIds) =>
        SaveData.OpenStore!.TextByKey.Where(entry =>
            IsChatKey(entry.Key) && !deletedIds.Exists(player => GetChatsKey(player) == entry.Key)
        );

    /// <summary>
    /// Saves the latest chats, those with followed players, and all unread ones. Other chats are forgotten.
    /// </summary>
    public static void SaveChats()
    {
        IEnumerable<PrivateChat> kept = Chats.Where(
            static (chat, index) => chat.IsUnread || chat.IsPartnerFollowed || index >= Chats.Count - MaxStoredChats
        );
        SaveData.SetString(
            GetChatsKey(CurrentPlayer.LoginId),
            JsonSerializer.Serialize(
                kept.Select(static chat => new StoredChat(
                    chat.Partner,
                    [.. chat.IsUnread ? chat.Messages : chat.Messages.TakeLast(MaxStoredMessages)],
                    chat.IsUnread,
                    chat.IsClosed,
                    chat.IsPartnerFollowed
                ))
            )
        );
        SaveData.Save();
    }

    /// <summary>Updates <see cref="PrivateChat.IsPartnerFollowed"/> of all chats.</summary>
    internal static void UpdateFollowedPartners(List<string> followedIds)
    {
        List<PrivateChat> changed = Chats.FindAll(chat =>
            chat.IsPartnerFollowed != followedIds.Contains(chat.Partner.Id)
        );
        changed.ForEach(static chat => chat.IsPartnerFollowed = !chat.IsPartnerFollowed);
        if (changed.Count > 0)
            SaveChats();
    }

    public static void LoadChats() => LoadChats(CurrentPlayer.LoginId);

    static void LoadChats(string player)
    {
        // Older versions stored the chats of all players under this one key.
        string json = SaveData.GetString(GetChatsKey(player), SaveData.GetString(ChatsKey));
        SaveData.DeleteKey(ChatsKey);
        if (Chats.Count > 0 || json == "")
            return;
        foreach (StoredChat stored in JsonSerializer.Deserialize<List<StoredChat>>(json)!)
        {
            PrivateChat chat = new(stored.Partner)
            {
                IsUnread = stored.IsUnread,
                IsClosed = stored.IsClosed,
                IsPartnerFollowed = stored.IsPartnerFollowed,
            };
            chat.Messages.AddRange(stored.Messages);
            Chats.Add(chat);
        }
        SignOwnMessages();
    }

    /// <summary>Loads the chats of the player who has just taken over this device.</summary>
    /// <param name="isSamePerson">
    /// Whether it is the same person: a guest who has created an account and keeps the chats.
    /// </param>
    public static void SwitchChatsToCurrentPlayer(string previousPlayer, bool isSamePerson)
    {
        if (previousPlayer == CurrentPlayer.LoginId)
            return;
        if (isSamePerson)
            TakeOverChats(previousPlayer);
        else
            ReplaceWithStoredChats();
        if (SocialConnection.HasInstance)
            SocialConnection.Instance.FriendActivity.Raise();
    }

    /// <summary>
    /// Makes all messages of the player name the present id, which can be another one on each server.
    /// </summary>
    internal static void SignOwnMessages()
    {
        // On another server, a guest can have the id by which an account created on this device is known at home. Signed
        // with it, the messages would look like those of the other player from then on.
        foreach (PrivateChat chat in Chats.Where(static chat => chat.Partner.Id != CurrentPlayer.PlayerId))
        {
            for (int i = 0; i < chat.Messages.Count; i++)
            {
                if (chat.Messages[i].SenderId != chat.Partner.Id)
                    chat.Messages[i] = chat.Messages[i] with { SenderId = CurrentPlayer.PlayerId };
            }
        }
    }

    /// <summary>Makes the previous player's chats those of the current player.</summary>
    static void TakeOverChats(string previousPlayer)
    {
        // If the game has just started, the chats may not have been loaded yet.
        LoadChats(previousPlayer);
        SignOwnMessages();
        SaveData.DeleteKey(GetChatsKey(previousPlayer));
        SaveChats();
    }

    /// <summary>Forgets everything about the previous player, and loads the current player's chats.</summary>
    static void ReplaceWithStoredChats()
    {
        Chats.Clear();
        FollowedPlayers.Clear();
        FollowRequests.Clear();
        OnlineFriends.Clear();
        OwnClan.Store("", 0);
        LoadChats();
    }
}
