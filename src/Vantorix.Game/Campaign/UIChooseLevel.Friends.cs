namespace Vantorix.Game;

// Friends on the map, each at the level they have reached.
public partial class UIChooseLevel
{
    /// <summary>Shows the cached positions at once, then updates them from the server.</summary>
    void ShowFriends()
    {
        MarkFriends();
        GameRequests.mFriendScores.Read(() =>
        {
            if (this.IsAlive())
                MarkFriends();
        });
    }

    void MarkFriends() => listLevel.ForEach(static item => item.ShowFriends());
}
