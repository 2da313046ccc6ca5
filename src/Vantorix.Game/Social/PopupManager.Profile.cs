namespace Vantorix.Game;

public partial class PopupManager
{
    /// <summary>The card of a player in a leaderboard or a list of friends.</summary>
    [Unbuilt("the profile card of other players")]
    public void Show_Profile(User user, Sprite? avatar, bool isUser, string rankGlobal = "--", string rankCountry = "--")
    {
    }
}
