/*
 * Tests the social features from both ends of a connection. The game under test acts through
 * SocialConnection and shows its state in SocialData, while other players are TestClients that
 * talk to the same server. Answers arrive only while frames run, so nearly every step is followed
 * by RunUntil with the state it should lead to. The constructor logs the game in, and xUnit
 * creates a new instance, and thus a new server, for each test. A few tests check the server's
 * records or messages alone.
 */
namespace Vantorix.Tests;

/// <summary>Players who find and follow each other, and what they see of each other.</summary>
public sealed class FriendsTests : GameTest, IDisposable
{
    readonly TestServer server = new();

    public FriendsTests() => server.LogIn();

    public void Dispose() => server.Dispose();

    static string Self => ServerIdentity.GetDeviceId();

    /// <summary>
    /// Returns once the server has confirmed. A refused request leaves isDone false, so the wait
    /// does not end as if it had succeeded.
    /// </summary>
    static void Follow(string player)
    {
        bool isDone = false;
        SocialConnection.Instance.Follow(player, success => isDone = success);
        TestServer.RunUntil(() => isDone);
    }

    /// <summary>
    /// Waits for a list, which may be empty. A failed search reports null and does not end the
    /// wait.
    /// </summary>
    static List<PlayerInfo> Search(string name)
    {
        List<PlayerInfo>? found = null;
        SocialConnection.Instance.SearchPlayers(name, players => found = players);
        TestServer.RunUntil(() => found != null);
        return found!;
    }

    [Fact]
    public void Search_finds_a_part_of_a_name_whatever_the_letter_case_and_alphabet()
    {
        server.ConnectFriend("anna", "Анна");
        server.ConnectFriend("bert", "Bert");
        Assert.Equal("anna", Assert.Single(Search("анн")).Id);
        // Other players may match "ber" too, so this does not demand a single result.
        Assert.Contains(Search("BER"), static player => player.Id == "bert");
    }

    [Fact]
    public void Search_without_a_name_proposes_real_players_before_simulated_ones()
    {
        server.ConnectFriend("bert");
        List<PlayerInfo> proposed = Search("");
        Assert.Equal("bert", proposed[0].Id);
        // Bert is the only other player who has connected, so the rest of the list must be
        // simulated players.
        Assert.True(proposed.Count > 5);
    }

    /// <summary>
    /// Following in either direction is enough to see the other one online.
    /// </summary>
    [Theory, InlineData(true), InlineData(false)]
    public void Friend_is_shown_as_online_until_he_logs_out(bool isFollower)
    {
        TestClient bert = server.ConnectFriend("bert");
        if (isFollower)
            bert.Follow(Self);
        else
            Follow("bert");
        TestServer.RunUntil(static () => SocialData.IsOnline("bert"));
        bert.Dispose();
        TestServer.RunUntil(static () => !SocialData.IsOnline("bert"));
    }

    [Fact]
    public void Friend_who_comes_online_is_announced_and_can_be_invited_to_a_match()
    {
        // Bert must exist on the server to be followed, but must be offline at that time.
        // Otherwise his later connection would not be a change to announce.
        server.ConnectFriend("bert").CloseAndWait();
        Follow("bert");
        string announced = "";
        SocialConnection.Instance.FriendCameOnline.Add(status => announced = status.Name);
        server.ConnectFriend("bert", "Bert");
        TestServer.RunUntil(() => announced == "Bert");
        Assert.True(PlayerStatus.IsReadyForMatch(Assert.Single(SocialData.FollowedPlayers)));
    }

    [Fact]
    public void Nobody_is_shown_as_online_while_the_server_is_away()
    {
        server.ConnectFriend("bert").Follow(Self);
        TestServer.RunUntil(static () => SocialData.IsOnline("bert"));
        // No message about bert can arrive now, so the game itself has to drop his online state
        // when it loses the server.
        server.Stop();
        TestServer.RunUntil(static () => !SocialData.IsOnline("bert"));
        server.Resume();
    }

    [Fact]
    public void Unfollowed_player_is_not_shown_as_online_even_if_he_still_follows()
    {
        // Bert's own following would be enough to show him as online, so the state after Unfollow
        // proves that the player's decision outweighs it.
        server.ConnectFriend("bert").Follow(Self);
        Follow("bert");
        TestServer.RunUntil(static () => SocialData.IsOnline("bert"));
        SocialConnection.Instance.Unfollow("bert", static _ => { });
        TestServer.RunUntil(static () => !SocialData.IsOnline("bert"));
    }

    /// <summary>An invitation link, or another device of the player, has made them friends.</summary>
    [Fact]
    public void Reward_for_a_new_friend_can_be_claimed_once()
    {
        server.ConnectFriend("bert");
        // Changes the records directly on the server, in its turn queue. The game has not asked
        // for this, so it must request the lists to learn of the new friend.
        server.RunInTurn<Server.Store>(static store => Server.FriendRecord.Befriend(store, Self, "bert"));
        SocialConnection.Instance.RequestFollowList();
        TestServer.RunUntil(static () => FriendRewardPopup.HasClaimableReward);
        FriendRewardPopup.Instance.Show();
        FriendRewardPopup.Instance.TierList.GetInChildren<TaskRow>()!.Button.Click();
        // No frames run between the click and this check, so the reward must count as claimed at
        // once.
        Assert.False(FriendRewardPopup.HasClaimableReward);
    }

    [Fact]
    public void Blocked_player_is_not_listed_as_a_new_follower_until_unblocked()
    {
        TestClient bert = server.ConnectFriend("bert");
        TestClient carl = server.ConnectFriend("carl");
        foreach (TestClient friend in (TestClient[])[bert, carl])
            friend.Follow(Self);
        // Both requests must have arrived first. Otherwise a count of 1 could mean that the second
        // one is still on its way, not that bert is blocked.
        TestServer.RunUntil(static () => SocialData.FollowRequests.Count == 2);
        Blocking.ConfirmAndBlock("bert", "bert", static () => { });
        // Blocking takes effect only after the player confirms it in the popup.
        ConfirmPopup.Instance.ClickYes();
        TestServer.RunUntil(static () => SocialData.FollowRequests.Count == 1);
        Assert.Equal("carl", SocialData.FollowRequests[0].Id);
        // Blocked players are not shown as online either.
        Assert.Equal("carl", Assert.Single(SocialData.OnlineFriends).Id);
        SocialConnection.Instance.Unblock("bert");
        TestServer.RunUntil(static () => SocialData.FollowRequests.Count == 2);
        Assert.True(SocialData.IsOnline("bert"));
    }

    [Fact]
    public void Player_can_unfollow_somebody_and_follow_him_again()
    {
        TestClient anna = server.ConnectFriend("anna");
        TestClient bert = server.ConnectFriend("bert");
        // Reads the result before returning, so the server has processed the request when its
        // records are checked. Status 0 means success.
        static void Send(TestClient player, int request, string other)
        {
            player.Send(new SocialRequest(request, OtherPlayerId: other));
            Assert.Equal(0, player.Receive<SocialResult>(SocialProtocol.Result).Status);
        }
        Server.FriendRecord Find(string player) => server.Find<Server.FriendRecord>(player)!;
        Send(bert, SocialProtocol.Follow, "anna");
        // The second round begins after an Unfollow, so it proves that following again works and
        // leaves no refusal behind in anna's record.
        for (int time = 0; time < 2; time++)
        {
            Send(anna, SocialProtocol.Follow, "bert");
            Assert.Equal(["anna"], Find("bert").Followers);
            Assert.Empty(Find("anna").RefusedFollowerIds);
            Send(anna, SocialProtocol.Unfollow, "bert");
            Assert.Empty(Find("bert").Followers);
        }
    }

    [Fact]
    public void Full_list_of_refused_followers_forgets_the_oldest_ones()
    {
        const int Many = 10_000;
        Server.FriendRecord record = new();
        for (int i = 1; i <= Many; i++)
            record.RefuseFollower($"player {i}");
        // Accepts any limit from 100 to 9999, so the test demands that the list is capped without
        // fixing its size. The two checks below settle which end is dropped.
        Assert.InRange(record.RefusedFollowerIds.Count, 100, Many - 1);
        Assert.DoesNotContain("player 1", record.RefusedFollowerIds);
        Assert.Contains($"player {Many}", record.RefusedFollowerIds);
    }

    [Fact]
    public void Ignored_notice_about_a_friend_delays_the_next_one()
    {
        // Otherwise the game has run for a shorter time than the delay.
        TestServer.Run(30);
        int notices = 0;
        SocialConnection.Instance.FriendMessageArrived.Add(_ => notices++);
        // Pretends that the player has already ignored a notice. Bert's message then still raises
        // one, while carl's falls into the longer delay. Both messages reach their chats, so a
        // count of 1 means that a notice was held back and not that a message was lost.
        SocialConnection.Instance.IgnoredNoticeCount = 1;
        foreach (string name in (string[])["bert", "carl"])
        {
            TestClient friend = server.ConnectFriend(name);
            friend.Follow(Self);
            TestServer.RunUntil(() => SocialData.IsOnline(name));
            friend.SendPrivateMessage(Self, "Hello");
            TestServer.RunUntil(() => SocialData.FindChat(name)?.Messages.Count == 1);
        }
        Assert.Equal(1, notices);
    }

    [Fact]
    public void Friends_see_that_a_player_is_in_a_battle_even_after_lost_connections()
    {
        TestBattle.Begin(3);
        // Each round ends with a server restart, so the game must report its battle anew after
        // every login, although the battle began only once.
        for (int connection = 0; connection < 3; connection++)
        {
            TestServer.RunUntil(static () => SocialConnection.Instance.IsLoggedIn);
            using TestClient bert = server.ConnectFriend("bert");
            bert.Follow(Self);
            // Asks again on every check, because the game's report may reach the server after
            // bert's first request.
            TestServer.RunUntil(() =>
            {
                bert.Send(new SocialRequest(SocialProtocol.ReadFollows));
                return bert.Receive<FollowListsMessage>(SocialProtocol.FollowLists)
                    .FollowedPlayers.Exists(static player => player.IsInBattle);
            });
            server.Restart();
            // Without this wait, the next round could take the old login for the new one and go on
            // before the connection is lost.
            TestServer.RunUntil(static () => !SocialConnection.Instance.IsLoggedIn);
        }
    }

    /// <summary>Otherwise, it would get the response to the next login, and the login would get none.</summary>
    [Fact]
    public void Pending_request_fails_when_the_connection_is_lost()
    {
        server.Stop();
        bool? follows = null;
        SocialConnection.Instance.Follow("bert", success => follows = success);
        TestServer.RunUntil(static () => !SocialConnection.Instance.IsLoggedIn);
        // Also fails if the callback has not run, since follows would still be null.
        Assert.False(follows);
        server.Resume();
    }

    [Fact]
    public void Search_field_is_focused_again_after_a_name_was_not_found()
    {
        ChatPopup.Show(ChatTab.Search);
        Run(1);
        InputField name = GameObject.FindFirst<PlayerSearchPage>()!.NameInput;
        ScriptedInput hand = new();
        Input.Source = hand;
        name.Focus();
        hand.Type("Nobdy");
        hand.PressKey(Key.Enter);
        hand.RunSteps();
        // Enter has started a search that finds nobody. The focus returns only when its answer has
        // arrived, so typing earlier would test nothing.
        TestServer.RunUntil(() => name.IsFocused);
        hand.Type("Nobody");
        hand.RunSteps();
        // The new text must replace the old one. If it were appended, the value would be
        // "NobdyNobody".
        Assert.Equal("Nobody", name.Value);
    }

    /// <summary>The server could not process it.</summary>
    [Fact]
    public void Searches_are_answered_again_after_the_server_has_dropped_one()
    {
        // A record without a name makes the server fail in the middle of a search, so it sends no
        // answer.
        server.Store("carl", new Server.FriendRecord { Name = null! });
        server.ConnectFriend("anna");
        Assert.False(IsAnswered());
        Assert.Contains("Cannot handle", server.TakeLog());
        server.ConnectFriend("carl");
        // The response to this one could be the late response to the first one, so the game does not use it.
        IsAnswered();
        Assert.True(IsAnswered());

        // Null means that the callback has not run yet. Afterwards, true stands for a list, even
        // an empty one, and false for a search that was given up.
        static bool IsAnswered()
        {
            bool? isAnswered = null;
            SocialConnection.Instance.SearchPlayers("anna", players => isAnswered = players != null);
            TestServer.RunUntil(() => isAnswered != null);
            return isAnswered == true;
        }
    }

    [Fact]
    public void Map_receives_the_campaign_levels_of_followed_players()
    {
        // Carl has a level but is not followed, so the single row below proves that he is left
        // out.
        foreach ((string name, int level) in new[] { ("anna", 3), ("bert", 7), ("carl", 9) })
            server.SetCard(name, new() { Name = name, CampaignLevel = level });
        TestClient bert = server.ConnectFriend("bert");
        TestClient anna = server.ConnectFriend("anna");
        anna.Follow("bert");
        // Waits for the successful result of Follow, so that the leaderboard is requested after it
        // has been stored.
        Assert.Contains("\"s\":0", anna.Receive());

        PlayerCard friend = Assert.Single(
            server.Ask<ReadLeaderboardResponse>("anna", new ReadFriendLeaderboardRequest()).Rows
        );
        Assert.Equal(("bert", 7), (friend.Id, friend.CampaignLevel));
    }

    [Fact]
    public void Friends_are_told_when_a_player_begins_and_ends_a_battle()
    {
        TestClient anna = server.ConnectFriend("anna");
        TestClient bert = server.ConnectFriend("bert");
        anna.Follow("bert");
        // Takes the next status message from the connection, so every call stands for one report.
        // The first one comes from following bert, before any battle.
        bool IsInBattle() => anna.Receive<FriendStatusMessage>(SocialProtocol.FriendStatus).IsInBattle;
        Assert.False(IsInBattle());
        bert.Send(new SocialRequest(SocialProtocol.SetInBattle, AvatarOrInBattle: 1));
        Assert.True(IsInBattle());
        // The battle was so short that its end is reported later.
        bert.Send(new SocialRequest(SocialProtocol.SetInBattle, AvatarOrInBattle: 0));
        Assert.False(IsInBattle());
    }
}
