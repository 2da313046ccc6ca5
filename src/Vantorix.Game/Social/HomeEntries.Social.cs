namespace Vantorix.Game;

public static partial class HomeEntries
{
    public static readonly HomeEntry Friends = new("chat_title", "icons/chat", HomePlace.Top, 10)
    {
        Level = 6,
        IsNeeded = static () => ItemManager.GetShowChat() == 1,
        Open = static () => PopupChatSocket.ShowNews(),
        NewsCount = static () =>
            DataStorage.FriendNews + (PublicChat.Clan.IsUnread ? 1 : 0) + (PopupChatSocket.HasGifts ? 1 : 0),
    };
}
