/*
 * Taps on rows of the friends list while the list changes under the finger. Both tests open the
 * list, remember where a button is on the screen, and tap there again after the rows have changed,
 * to see which player the tap reaches.
 */
namespace Vantorix.Tests;

public class FriendsListTests : HomeTest
{
    FriendsChatPage OpenFriendsList()
    {
        BeginAt(60);
        Input.Source = hand;
        ChatPopup.Show(ChatTab.Friends);
        Run(1);
        return GameObject.FindFirst<FriendsChatPage>()!;
    }

    static ListRow GetRow(FriendsChatPage page, int index) =>
        page.Rows.Transform.GetChild(index).GameObject.Get<ListRow>()!;

    [Fact]
    public void Tap_on_a_list_row_is_ignored_right_after_the_row_has_changed_to_another_player()
    {
        FriendsChatPage page = OpenFriendsList();
        SocialData.FollowedPlayers.Add(new("ann", "Ann", 1));
        page.Refresh();
        Run(1);
        // The place is taken while the row still belongs to Ann, so the taps below hit the row
        // that has become Bob's.
        Vector2 write = GetRow(page, 0).FirstButton.GetTapPoint();
        // Bob has just come online, which moves him above Ann.
        SocialData.FollowedPlayers.Add(new("bob", "Bob", 1, IsOnline: true));
        page.Refresh();
        List<string?> written = [];
        for (int press = 0; press < 2; press++)
        {
            hand.Click(write);
            Run(1);
            written.Add(ChatPopup.Instance.PrivatePage.Partner?.Id);
        }
        // The first tap comes right after the change and opens no chat. The second, a second
        // later, reaches Bob.
        Assert.Equal([null, "bob"], written);
    }

    [Fact]
    public void Answering_a_follower_leaves_the_next_ones_in_their_rows()
    {
        FriendsChatPage page = OpenFriendsList();
        SocialData.FollowRequests.AddRange([new("ann", "Ann", 1), new("bob", "Bob", 1), new("carl", "Carl", 1)]);
        page.Refresh();
        Run(1);
        // Both places are computed before the first tap. If Bob moved up after Ann's refusal, the
        // second tap would hit Carl.
        Vector2[] refuse = [.. new[] { 0, 1 }.Select(row => GetRow(page, row).SecondButton.GetTapPoint())];
        foreach (Vector2 place in refuse)
        {
            hand.Click(place);
            Run(0.5f);
        }
        Assert.Equal("carl", Assert.Single(SocialData.FollowRequests).Id);
        // Opening the tab again rebuilds the list, and Carl moves to the top.
        ChatPopup.Instance.OpenTab(ChatTab.Search);
        ChatPopup.Instance.OpenTab(ChatTab.Friends);
        Assert.Equal("Carl", GetRow(page, 0).NameText.Value);
    }
}
