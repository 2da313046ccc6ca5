namespace Vantorix.Game;

public static partial class HomeWays
{
    public static readonly HomeWay Friends = new("friends_title", "icons/friends", HomePlace.Left, 95)
    {
        Level = 6,
        Open = static () => PopupChatSocket.ShowNews(),
        HasNews = static () => DataStorage.HasLetters || DataStorage.requests.Count > 0 || UILoginFBReward.HasNews || Invitation.ToGame.Due > 0,
    };
}
