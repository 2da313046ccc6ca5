/*
 * Defines a chat entry through delegates, so its visibility and news count are worked out at each
 * call, not when the field is initialised.
 */
namespace Vantorix.Game;

public static partial class HomeWays
{
    public static readonly HomeWay Friends = new("chat_title", "icons/chat", HomePlace.Top, 10)
    {
        Level = 6,
        IsWanted = static () => ItemManager.GetShowChat() == 1,
        Open = static () => PopupChatSocket.ShowNews(),
        News = static () => DataStorage.FriendNews + (PublicTalk.Clan.IsUnread ? 1 : 0) + (PopupChatSocket.HasGifts ? 1 : 0),
    };
}
