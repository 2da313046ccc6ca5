/*
 * Checks that taps in the friends list reach the player whom the user meant, although rows change
 * while the list is open. Tap points are taken before the change and clicked afterwards, as a
 * finger already on its way would do.
 */
namespace Vantorix.Tests;

public class FriendsListTests : HomeTest
{
    [Fact]
    public void Tap_on_a_list_row_is_ignored_right_after_the_row_has_changed_to_another_player()
    {
        BeginAt(60);
        Input.Source = hand;
        SocialData.FollowedPlayers.Add(new("ann", "Ann", 1));
        ChatPopup.Show(ChatTab.Friends);
        Run(1);
        FriendsChatPage page = GameObject.FindFirst<FriendsChatPage>()!;
        Vector2 write = page.Rows.Transform.GetChild(0).GameObject.Get<ListRow>()!.FirstButton.GetTapPoint();
        // Bob has just come online, which moves him above Ann.
        SocialData.FollowedPlayers.Add(new("bob", "Bob", 1, IsOnline: true));
        page.Refresh();
        // Collects the chat partner after each press at the same place. The first press is ignored
        // and gives null, and the second, a second later, opens the chat with Bob.
        List<string?> written = [];
        for (int press = 0; press < 2; press++)
        {
            hand.Click(write);
            Run(1);
            written.Add(ChatPopup.Instance.PrivatePage.Partner?.Id);
        }
        Assert.Equal([null, "bob"], written);
    }

    [Fact]
    public void Answering_a_follower_leaves_the_next_ones_in_their_rows()
    {
        BeginAt(60);
        Input.Source = hand;
        SocialData.FollowRequests.AddRange([new("ann", "Ann", 1), new("bob", "Bob", 1), new("carl", "Carl", 1)]);
        ChatPopup.Show(ChatTab.Friends);
        Run(1);
        FriendsChatPage page = GameObject.FindFirst<FriendsChatPage>()!;
        // Both points are taken while Ann, Bob and Carl fill the rows. If Bob moved up after Ann's
        // refusal, the second click would refuse Carl and leave Bob.
        Vector2[] refuse =
        [
            .. Enumerable
                .Range(0, 2)
                .Select(row => page.Rows.Transform.GetChild(row).GameObject.Get<ListRow>()!.SecondButton.GetTapPoint()),
        ];
        foreach (Vector2 place in refuse)
        {
            hand.Click(place);
            Run(0.5f);
        }
        Assert.Equal("carl", Assert.Single(SocialData.FollowRequests).Id);
        // Leaving the tab and coming back fills the rows anew, and only then may Carl move up to
        // the first one.
        ChatPopup.Instance.OpenTab(ChatTab.Search);
        ChatPopup.Instance.OpenTab(ChatTab.Friends);
        Assert.Equal("Carl", page.Rows.Transform.GetChild(0).GameObject.Get<ListRow>()!.NameText.Value);
    }
}
