using Vantorix.Server;

namespace Vantorix.Tests;

public class GuestDataTransferTests
{
    const string Guest = "5f0e7c1d2b3a49688877665544332211";

    /// <summary>
    /// The guest is a clan leader with points, mail, friends, invited players, and places on leaderboards and in a
    /// league. Records of other players refer to this guest, too.
    /// </summary>
    [Fact]
    public void Creating_an_account_moves_everything_that_the_server_stores_for_the_guest()
    {
        using TestServer server = new();
        server.Clock.Move(TimeSpan.FromDays(DaysUntilEvent(server)), null);
        server.SetCard(
            Guest,
            new()
            {
                Name = "Anna",
                CampaignLevel = 40,
                Stars = 90,
            }
        );
        server.CreateClan(Guest, "Comets");
        server.AskClan(Guest, new ClanCheckInRequest());
        foreach ((string friend, bool isClan) in new[] { ("bert", false), ("carl", true) })
        {
            string code = server
                .Ask<ReadInvitationResponse>(Guest, new ReadInvitationRequest { IsForClan = isClan })
                .Code;
            Assert.NotNull(server.Ask<RedeemGiftCodeResponse>(friend, new RedeemGiftCodeRequest { Code = code }).Gift);
        }
        server.SendMail("bert", Guest);
        server.SendMail(Guest, "bert");
        server.Ask<JoinBossRushResponse>(Guest, new JoinBossRushRequest { Name = "Anna", SuggestedLevel = 3 });
        int eventId = server.Ask<ReadBigEventResponse>(Guest, new ReadBigEventRequest()).Info!.Id;
        Assert.Equal(
            0,
            server
                .Ask<ReportEventScoreResponse>(
                    Guest,
                    new ReportEventScoreRequest
                    {
                        EventId = eventId,
                        Score = new() { CompletedLevels = 20, Coins = 5000 },
                    }
                )
                .Status
        );
        ReadClanInfoResponse before = server.AskClan(Guest, new ReadClanInfoRequest());

        SignInResponse made = server.SignIn(Guest, "anna");
        Assert.Equal((true, 0), (made.IsNewAccount, made.Status));
        // Only what belongs to the device remains under the old id.
        Assert.Equal([nameof(Credentials), nameof(FormerGuest), nameof(SaveOrigins)], server.FindRecordKinds(Guest));

        ReadClanInfoResponse after = server.AskClanAs(made, new ReadClanInfoRequest());
        Assert.Equal(
            (ClanRole.Leader, before.Member.ClanPoints, 2),
            (after.Member.Role, after.Member.ClanPoints, after.Clan!.MemberCount)
        );
        Assert.Equal("Hello", server.AskClanAs(made, new ReadReceivedMailRequest()).Messages.Single().Title);
        Assert.Equal(1, server.AskAs<ReadInvitationResponse>(made, new ReadInvitationRequest()).JoinedPlayerCount);
        Assert.Equal(
            "1",
            server
                .AskAs<ReadEventLeaderboardResponse>(
                    made,
                    new ReadEventLeaderboardRequest { EventId = eventId, RowCount = 1 }
                )
                .OwnPlace
        );
        Assert.Equal(["bert", "carl"], server.Find<FriendRecord>(made.LoginId)!.Followers.Order());
        Assert.Contains(made.LoginId, server.Find<FriendRecord>("bert")!.Follows);
    }

    /// <summary>A family shares one machine: one of them plays as the guest, and others have signed in there.</summary>
    [Fact]
    public void Guest_receives_all_messages_even_if_others_have_signed_in_on_the_same_device()
    {
        using TestServer server = new();
        TestClient Play(string player) => server.ConnectFriend(player, player[..4]);
        string MakeAccount(string player, string name) => server.SignIn(player, name).LoginId;
        (int, int) Had(string id) =>
            (server.Find<PendingMessages>(id)?.Messages.Count ?? 0, server.Find<Mailbox>(id)?.Messages.Count ?? 0);
        void Write(string friend)
        {
            server.SendMail(friend, Guest);
            TestClient writer = Play(friend);
            writer.Send(
                new SocialRequest(
                    SocialProtocol.SendPrivateMessage,
                    PlayerName: Guest[..4],
                    RecipientId: Guest,
                    Text: "Hello"
                )
            );
            writer.CloseAndWait();
        }
        Play(Guest);
        string anna = MakeAccount("anna", "anna");
        server.Store(Guest, new LinkedDevice { AccountId = anna });
        Write("bert");
        Assert.Equal((1, 1), Had(Guest));

        // Carl's game still knows the child by the guest's id.
        string child = MakeAccount(Guest, "child");
        Write("carl");
        Assert.Equal((2, 2), Had(child));

        // Somebody else is the guest there by this time, but an old friend of the child does not know that.
        Play(Guest);
        server.RunInTurn<Store>(store => FriendRecord.Befriend(store, child, "dora"));
        Write("dora");
        Assert.Equal(((3, 2), (0, 1)), (Had(child), Had(Guest)));
        Write("emil");
        Assert.Equal(((3, 2), (1, 2), (0, 0)), (Had(child), Had(Guest), Had(anna)));

        // The second guest creates an account, too.
        string father = MakeAccount(Guest, "father");
        server.RunInTurn<Store>(store => FriendRecord.Befriend(store, child, "fred"));
        Write("fred");
        Assert.Equal(((4, 3), (1, 2)), (Had(child), Had(father)));

        // The third guest deletes everything and starts again.
        server.Ask<DeleteAccountResponse>(Guest, new DeleteAccountRequest());
        Play(Guest);
        server.RunInTurn<Store>(store => FriendRecord.Befriend(store, child, "gabi"));
        Write("gabi");
        Assert.Equal(((5, 3), (0, 1)), (Had(child), Had(Guest)));
    }

    /// <summary>
    /// The father wrote to Dora while he was the guest. Only her mailbox shows that they know each other.
    /// </summary>
    [Fact]
    public void Reply_to_a_former_guest_reaches_the_account_and_not_the_next_guest_of_the_device()
    {
        using TestServer server = new();
        void Enter(string player) => server.ConnectFriend(player).CloseAndWait();
        Enter(Guest);
        Enter("dora");
        server.SendMail(Guest, "dora");
        SignInResponse father = server.SignIn(Guest, "father");
        Enter(Guest);
        string writer = server.ReadMail("dora").Single().SenderId;
        server.SendMail("dora", writer);
        Assert.Empty(server.ReadMail(Guest));
        Assert.Single(server.AskClanAs(father, new ReadReceivedMailRequest()).Messages);
    }

    /// <summary>Neither of them follows the other, so only her mailbox shows that they know each other.</summary>
    [Fact]
    public void Blocked_guest_stays_blocked_after_creating_an_account()
    {
        using TestServer server = new();
        SendMailRequest letter = new()
        {
            Message = new()
            {
                RecipientId = "dora",
                SenderName = "Bert",
                Title = "Hello",
                Text = "Hello",
            },
        };
        server.AskClan("dora", new ReadReceivedMailRequest());
        server.AskClan(Guest, letter);
        server.AskClan("dora", new BlockMailSenderRequest { SenderId = Guest });
        SignInResponse made = server.SignIn(Guest, "bert");
        server.AskClanAs(made, letter);
        Assert.Equal(made.LoginId, server.ReadMail("dora").Single().SenderId);
    }

    /// <summary>Players can choose their ids, even one that other records use for something else.</summary>
    [Fact]
    public void Player_id_that_equals_the_id_of_a_gift_does_not_make_the_gift_claimable_again()
    {
        const string Gift = "a-gift-to-all-players-for-the-new-year";
        using TestServer server = new();
        server.OfferMailGift(Gift, crystals: 7);
        int Open() => server.AskClan("bert", new OpenMailRequest { MailId = Gift }).Items.Length;
        Assert.Equal((1, 0), (Open(), Open()));
        server.SignIn(Gift, "anna");
        Assert.Equal(0, Open());
    }

    static int DaysUntilEvent(TestServer server)
    {
        for (int day = 0; ; day++)
        {
            long now = server.Clock.UtcMilliseconds + day * 86_400_000L;
            EventInfo info = EventCalendar.GetCurrentBigEvent(server.Clock.UtcNow.AddDays(day));
            if (now > info.StartTime && now < info.EndTime - 86_400_000L)
                return day;
        }
    }
}
