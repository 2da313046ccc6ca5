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
        server.Ask<UpdateLeaderboardResponse>(
            Guest,
            new UpdateLeaderboardRequest
            {
                score = new UserScore
                {
                    n = "Anna",
                    c = 40,
                    d = 90,
                },
            }
        );
        server.AskClan<ClanBaseResponse>(Guest, new CreateClanRequest { clan = new() { name = "Comets" } });
        server.AskClan<ClanBaseResponse>(Guest, new AttendClanRequest());
        foreach ((string friend, bool isClan) in new[] { ("bert", false), ("carl", true) })
        {
            string code = server.Ask<ReadInvitationResponse>(Guest, new ReadInvitationRequest { isClan = isClan }).code;
            Assert.NotNull(
                server.Ask<GetGiftcodeAwardResponse>(friend, new GetGiftcodeAwardRequest { code = code }).data
            );
        }
        server.AskClan<ClanBaseResponse>(
            "bert",
            new SendInboxRequest
            {
                data = new()
                {
                    toUserId = Guest,
                    name = "bert",
                    title = "Hello",
                    text = "Anna",
                },
            }
        );
        server.AskClan<ClanBaseResponse>(
            Guest,
            new SendInboxRequest
            {
                data = new()
                {
                    toUserId = "bert",
                    name = "Anna",
                    title = "Hello",
                    text = "bert",
                },
            }
        );
        server.Ask<JoinBossRushResponse>(Guest, new JoinBossRushRequest { n = "Anna", lv = 3 });
        int eventId = server.Ask<GetEventInfoResponse>(Guest, new GetEventInfoRequest()).info!.id;
        Assert.Equal(
            0,
            server
                .Ask<PushEventResponse>(
                    Guest,
                    new PushEventRequest
                    {
                        eventId = eventId,
                        evt = new() { d = 20, e = 5000 },
                    }
                )
                .status
        );
        ReadClanInfoResponse before = server.AskClan<ReadClanInfoResponse>(Guest, new ReadClanInfoRequest());

        MGMonoAccount_LinkResponse made = server.Ask<MGMonoAccount_LinkResponse>(
            Guest,
            new MGMonoAccount_LinkRequest
            {
                sId = "anna",
                n = "anna",
                tk = new string('x', 40),
            }
        );
        Assert.Equal((true, 0), (made.fl, made.status));
        // Only what belongs to the device remains under the old id.
        Assert.Equal([nameof(Credentials), nameof(FormerGuest), nameof(SaveOrigins)], server.FindRecordKinds(Guest));

        ReadClanInfoResponse after = server.AskClanAs<ReadClanInfoResponse>(made, new ReadClanInfoRequest());
        Assert.Equal(
            (MemberType.LEADER, before.member.point, 2),
            (after.member.memberType, after.member.point, after.clan!.memberCount)
        );
        Assert.Equal(
            "Hello",
            server.AskClanAs<FetchInboxResponse>(made, new FetchReceivedInboxRequest()).records.Single().title
        );
        Assert.Equal(1, server.AskAs<ReadInvitationResponse>(made, new ReadInvitationRequest()).guests);
        Assert.Equal(
            "1",
            server.AskAs<GetTopEventResponse>(made, new GetTopEventRequest { eventId = eventId, size = 1 }).rank
        );
        Assert.Equal(["bert", "carl"], server.Find<FriendBook>(made.lId)!.followers.Order());
        Assert.Contains(made.lId, server.Find<FriendBook>("bert")!.follows);
    }

    /// <summary>A family shares one machine: one of them plays as the guest, and others have signed in there.</summary>
    [Fact]
    public void Guest_receives_all_messages_even_if_others_have_signed_in_on_the_same_device()
    {
        using TestServer server = new();
        TestClient Play(string player)
        {
            TestClient visitor = server.ConnectAs(SocialDoor.Path, player);
            visitor.Send(new SocialRequest(SocialDoor.Login, n: player[..4]));
            TestServer.WaitUntil(() => server.Find<FriendBook>(player) != null);
            return visitor;
        }
        string MakeAccount(string player, string name) =>
            server
                .Ask<MGMonoAccount_LinkResponse>(
                    player,
                    new MGMonoAccount_LinkRequest
                    {
                        sId = name,
                        n = name,
                        tk = new string('x', 40),
                    }
                )
                .lId;
        (int, int) Had(string id) =>
            (server.Find<LetterBox>(id)?.letters.Count ?? 0, server.Find<Mailbox>(id)?.letters.Count ?? 0);
        void Write(string friend)
        {
            server.AskClan<ClanBaseResponse>(
                friend,
                new SendInboxRequest
                {
                    data = new()
                    {
                        toUserId = Guest,
                        name = friend,
                        title = "Hello",
                        text = "Hello",
                    },
                }
            );
            TestClient writer = Play(friend);
            writer.Send(new SocialRequest(SocialDoor.Chat, n: Guest[..4], tK: Guest, t: "Hello"));
            writer.CloseAndWait();
        }
        Play(Guest);
        string anna = MakeAccount("anna", "anna");
        server.Store(Guest, new LinkedDevice { account = anna });
        Write("bert");
        Assert.Equal((1, 1), Had(Guest));

        // Carl's game still knows the child by the guest's id.
        string child = MakeAccount(Guest, "child");
        Write("carl");
        Assert.Equal((2, 2), Had(child));

        // Somebody else is the guest there by this time, but an old friend of the child does not know that.
        Play(Guest);
        server.RunInTurn<Store>(store => FriendBook.Befriend(store, child, "dora"));
        Write("dora");
        Assert.Equal(((3, 2), (0, 1)), (Had(child), Had(Guest)));
        Write("emil");
        Assert.Equal(((3, 2), (1, 2), (0, 0)), (Had(child), Had(Guest), Had(anna)));

        // The second guest creates an account, too.
        string father = MakeAccount(Guest, "father");
        server.RunInTurn<Store>(store => FriendBook.Befriend(store, child, "fred"));
        Write("fred");
        Assert.Equal(((4, 3), (1, 2)), (Had(child), Had(father)));

        // The third guest deletes everything and starts again.
        server.Ask<DeleteAccountResponse>(Guest, new DeleteAccountRequest());
        Play(Guest);
        server.RunInTurn<Store>(store => FriendBook.Befriend(store, child, "gabi"));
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
        static SendInboxRequest Letter(string to) =>
            new()
            {
                data = new()
                {
                    toUserId = to,
                    name = "Somebody",
                    title = "Hello",
                    text = "Hello",
                },
            };
        void Enter(string player)
        {
            TestClient visitor = server.ConnectAs(SocialDoor.Path, player);
            visitor.Send(new SocialRequest(SocialDoor.Login, n: player));
            TestServer.WaitUntil(() => server.Find<FriendBook>(player) != null);
            visitor.CloseAndWait();
        }
        Enter(Guest);
        Enter("dora");
        server.AskClan<ClanBaseResponse>(Guest, Letter("dora"));
        MGMonoAccount_LinkResponse father = server.Ask<MGMonoAccount_LinkResponse>(
            Guest,
            new MGMonoAccount_LinkRequest
            {
                sId = "father",
                n = "father",
                tk = new string('x', 40),
            }
        );
        Enter(Guest);
        string writer = server
            .AskClan<FetchInboxResponse>("dora", new FetchReceivedInboxRequest())
            .records.Single()
            .userId;
        server.AskClan<ClanBaseResponse>("dora", Letter(writer));
        Assert.Empty(server.AskClan<FetchInboxResponse>(Guest, new FetchReceivedInboxRequest()).records);
        Assert.Single(server.AskClanAs<FetchInboxResponse>(father, new FetchReceivedInboxRequest()).records);
    }

    /// <summary>Neither of them follows the other, so only her mailbox shows that they know each other.</summary>
    [Fact]
    public void Blocked_guest_stays_blocked_after_creating_an_account()
    {
        using TestServer server = new();
        SendInboxRequest letter = new()
        {
            data = new()
            {
                toUserId = "dora",
                name = "Bert",
                title = "Hello",
                text = "Hello",
            },
        };
        server.AskClan<FetchInboxResponse>("dora", new FetchReceivedInboxRequest());
        server.AskClan<ClanBaseResponse>(Guest, letter);
        server.AskClan<ClanBaseResponse>("dora", new BlockUserSpamInboxRequest { spamUserId = Guest });
        MGMonoAccount_LinkResponse made = server.Ask<MGMonoAccount_LinkResponse>(
            Guest,
            new MGMonoAccount_LinkRequest
            {
                sId = "bert",
                n = "bert",
                tk = new string('x', 40),
            }
        );
        server.AskClanAs<ClanBaseResponse>(made, letter);
        Assert.Equal(
            made.lId,
            server.AskClan<FetchInboxResponse>("dora", new FetchReceivedInboxRequest()).records.Single().userId
        );
    }

    /// <summary>Players can choose their ids, even one that other records use for something else.</summary>
    [Fact]
    public void Player_id_that_equals_the_id_of_a_gift_does_not_make_the_gift_claimable_again()
    {
        const string Gift = "a-gift-to-all-players-for-the-new-year";
        using TestServer server = new();
        server.WriteSetting(
            "Mail",
            $$"""[{ "id": "{{Gift}}", "title": "A gift", "text": "For you", "goods": { "CRYSTAL": 7 } }]"""
        );
        int Open() => server.AskClan<ReadInboxResponse>("bert", new ReadInboxRequest { ibId = Gift }).itemsType.Length;
        Assert.Equal((1, 0), (Open(), Open()));
        server.Ask<MGMonoAccount_LinkResponse>(
            Gift,
            new MGMonoAccount_LinkRequest
            {
                sId = "anna",
                n = "anna",
                tk = new string('x', 40),
            }
        );
        Assert.Equal(0, Open());
    }

    static int DaysUntilEvent(TestServer server)
    {
        for (int day = 0; ; day++)
        {
            long now = server.Clock.UtcMilliseconds + day * 86_400_000L;
            EventInfo info = EventCalendar.CurrentBigEvent(server.Clock.UtcNow.AddDays(day));
            if (now > info.beginTime && now < info.endTime - 86_400_000L)
                return day;
        }
    }
}
