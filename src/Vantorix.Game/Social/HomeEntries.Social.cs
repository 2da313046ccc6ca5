/*
 * Defines the home entry that opens the chat. Two friend news, an unread clan chat and a claimable
 * reward give a news count of 4.
 */
namespace Vantorix.Game;

public static partial class HomeEntries
{
    public static readonly HomeEntry Friends = new("chat_title", "icons/chat", HomePlace.Top, order: 10)
    {
        UnlockLevel = 6,
        IsNeeded = static () => GameSettings.IsChatShown(),
        OpenAction = static () => ChatPopup.ShowUnread(),
        NewsCount = static () =>
            SocialData.FriendNewsCount + (PublicChat.Clan.IsUnread ? 1 : 0) + (ChatPopup.HasClaimableReward ? 1 : 0),
    };
}
