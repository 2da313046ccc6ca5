namespace Vantorix.Game;

// How far the friends have come.
public partial class UIChooseLevel
{
    /// <summary>At once those who are known from before, then what the server says of them now.</summary>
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
