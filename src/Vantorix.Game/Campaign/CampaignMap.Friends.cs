namespace Vantorix.Game;

// Friends on the map, each at the level they have reached.
public partial class CampaignMap
{
    /// <summary>Shows the cached positions at once, then updates them from the server.</summary>
    void ShowFriends()
    {
        MarkFriends();
        LeaderboardRequests.LoadFriends(() =>
        {
            if (this.Exists())
                MarkFriends();
        });
    }

    void MarkFriends() => LevelButtons.ForEach(static item => item.ShowFriends());
}
