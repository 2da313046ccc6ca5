/*
 * Checks that one address, player or connection can use up only its own share of the server.
 * Limits, RateLimit, RequestBodyReader and FailedLogins are tested directly where a count or a
 * held request is enough. The other tests go through a TestServer: SignIn and AskFrom send HTTP
 * requests with a chosen X-Forwarded-For address, and TestClient keeps a live connection. The
 * usual pattern is to exhaust a limit as one client and then show that another one is still
 * served. Limits and servers are created within each test, because what is spent on them stays
 * spent.
 */
using System.Buffers;
using System.IO.Pipelines;
using System.Net;
using System.Net.WebSockets;
using System.Text.Json;
using Microsoft.AspNetCore.Http;
using Vantorix.Server;

namespace Vantorix.Tests;

/// <summary>Tests the limits against malicious clients: each can use only a small share of the server.</summary>
public class ServerLimitTests
{
    /// <summary>
    /// These addresses are reserved for documentation and lie next to each other, so the tests also
    /// notice a limit that treats neighbouring addresses as one.
    /// </summary>
    static readonly Origin Stranger = new("203.0.113.7", IsThisMachine: false);
    static readonly Origin Neighbour = new("203.0.113.8", IsThisMachine: false);

    [Fact]
    public void New_players_are_limited_per_network_address_because_ids_are_free_to_create()
    {
        Limits limits = new();
        // At least 400 of the 500 calls must be refused. The lower bound of 20 keeps the limit
        // from becoming too strict for an address that many players share.
        Assert.InRange(Enumerable.Range(0, 500).Count(_ => limits.AllowNewcomer(Stranger)), 20, 100);
        Assert.True(limits.AllowNewcomer(Neighbour));

        // A simple reverse proxy passes on forged addresses, so these have a common limit.
        Assert.InRange(
            Enumerable
                .Range(0, 20_000)
                .Count(i => limits.AllowNewcomer(new("made up " + i, IsThisMachine: false, IsFromProxyHeader: true))),
            1_000,
            5_000
        );
    }

    /// <summary>
    /// Two limits work together here: a forwarded address has its own, of at most 100, and all
    /// forwarded addresses share one of at least 1,000. If only the common one existed, a single
    /// address could use it up for all.
    /// </summary>
    [Fact]
    public void Mass_registration_from_one_address_does_not_block_others_behind_the_same_proxy()
    {
        Limits limits = new();
        Assert.InRange(
            Enumerable.Range(0, 20_000).Count(_ => limits.AllowNewcomer(Stranger with { IsFromProxyHeader = true })),
            20,
            100
        );
        Assert.True(limits.AllowNewcomer(Neighbour with { IsFromProxyHeader = true }));
    }

    /// <summary>
    /// Growth is summed up per address and per player. The first loop changes the name each time
    /// and so meets the sum of the address; the last one repeats a single name with steps that are
    /// small enough to pass on their own.
    /// </summary>
    [Fact]
    public void Save_data_per_address_is_limited_but_normal_progress_can_always_be_saved()
    {
        Limits limits = new();
        Assert.InRange(
            Enumerable.Range(0, 500).Count(i => limits.AllowGrowth(Stranger, "name " + i, 1_000_000)),
            10,
            50
        );
        // The address has just been refused a large growth, but a player without any growth so far
        // can still save a normal amount.
        Assert.True(limits.AllowGrowth(Stranger, "anna", 5_000));
        Assert.True(limits.AllowGrowth(Neighbour, "bert", 80_000));

        // Many small steps are limited, too.
        Assert.InRange(Enumerable.Range(0, 500).Count(_ => limits.AllowGrowth(Stranger, "nuisance", 5_000)), 10, 50);
    }

    /// <summary>
    /// All unfinished requests share one memory limit, which a client that never completes its requests must not use
    /// up.
    /// </summary>
    [Fact]
    public async Task Unfinished_requests_from_one_address_leave_memory_for_others()
    {
        RequestBodyReader intake = new();
        using CancellationTokenSource end = new();
        // Starts reading a body of which only the first bytes arrive. The writer is completed only
        // if everything was sent; otherwise the read stays pending, and its memory stays in use,
        // until the request is aborted.
        Task<ReadOnlyMemory<byte>?> Take(Origin from, int announced, int sent)
        {
            // A threshold of 0 means that the pipe never makes its writer wait. With the default
            // one, a flush of this size would stay incomplete until a reader had caught up.
            Pipe body = new(new PipeOptions(pauseWriterThreshold: 0));
            body.Writer.Write(new byte[sent]);
            _ = body.Writer.FlushAsync();
            DefaultHttpContext context = new() { RequestAborted = end.Token };
            context.Request.Body = body.Reader.AsStream();
            context.Request.ContentLength = announced;
            if (sent == announced)
                body.Writer.Complete();
            return intake.ReadBody(context.Request, from);
        }
        // Buffers double their size when they are full. 128 of a megabyte would take up nearly all the memory.
        const int NeedsMegabyte = 530_000;
        // Just above 256 KiB (262,144), so a doubling buffer grows to 512 KiB. Together with the
        // 128 others of 1 MiB each, that makes 128.5 MiB.
        const int NeedsHalfMegabyte = 270_000;
        Task[] unfinished =
        [
            .. Enumerable.Range(0, 128).Select(_ => Take(Stranger, Limits.MaxMessageBytes, NeedsMegabyte)),
            Take(Stranger, Limits.MaxMessageBytes, NeedsHalfMegabyte),
        ];
        // The unfinished requests are still pending here. If they had used up the shared memory,
        // the neighbour's body would not arrive with its 80,000 bytes.
        Assert.Equal(80_000, (await Take(Neighbour, 80_000, 80_000))?.Length);
        // Without this, the pending reads would never end, and the next line would wait forever.
        await end.CancelAsync();
        // How the aborted reads end does not matter, so the empty continuation keeps their
        // exceptions from failing the test.
        await Task.WhenAll(unfinished).ContinueWith(static _ => { }, TaskScheduler.Default);
    }

    /// <summary>A slow machine that has just started is not the fault of its only player.</summary>
    [Fact]
    public void Client_that_causes_too_much_processing_time_is_refused_but_a_short_burst_is_allowed()
    {
        Limits limits = new();
        // Charges 50 ms before each request and stops at the first refusal. True thus means that
        // all requests were allowed.
        bool AsksSlowly(int times) =>
            Enumerable
                .Range(0, times)
                .All(_ =>
                {
                    limits.Charge(Stranger, "anna", TimeSpan.FromMilliseconds(50));
                    return limits.AllowRequest(Stranger, "anna", 100);
                });
        // 30 × 50 ms = 1.5 seconds is still within the allowance. The next line adds up to 5
        // seconds more and has to exceed it.
        Assert.True(AsksSlowly(30));
        Assert.False(AsksSlowly(100));
        // Another player at the same address is not held liable for this time.
        Assert.True(limits.AllowRequest(Stranger, "bert", 100));
    }

    [Fact]
    public void Rate_limit_still_remembers_a_blocked_caller_after_many_others()
    {
        // Without a refill, the result does not depend on how long the loop takes. A second
        // permission for "nuisance" could only mean that its entry was lost among the 50,000
        // others.
        RateLimit pace = new(burst: 1, perSecond: 0);
        Assert.True(pace.Allow("nuisance"));
        for (int i = 0; i < 50_000; i++)
            pace.Allow("name " + i);
        Assert.False(pace.Allow("nuisance"));
    }

    [Fact]
    public void Wrong_passwords_from_a_stranger_do_not_lock_the_owner_out_of_the_account()
    {
        using TestServer server = new();
        // The first sign-in settles which proof is right for the account. SignIn uses the same
        // login name for everybody, so the letter 'b' is wrong from here on.
        Assert.Equal(ReplyStatus.Ok, SignIn(server, "anna", "198.51.100.1", 'a'));
        for (int i = 0; i < 20; i++)
            Assert.Equal(SignInResponse.WrongProof, SignIn(server, "nuisance", "203.0.113.7", 'b'));
        // The proof is right this time, but the address is locked out. The answer does not differ
        // from that to a wrong proof, so it does not tell which guess was right.
        Assert.Equal(SignInResponse.WrongProof, SignIn(server, "nuisance", "203.0.113.7", 'a'));
        // The lockout applies to the address the guesses came from: the owner can even add a new
        // device meanwhile.
        Assert.Equal(ReplyStatus.Ok, SignIn(server, "annas-laptop", "198.51.100.1", 'a'));
    }

    /// <summary>
    /// Otherwise, the owner of "anna" could guess the password of "anna smith" without limit, by changing his own.
    /// </summary>
    [Fact]
    public void New_password_does_not_lift_the_lockout_of_a_login_that_begins_with_the_same_name()
    {
        FailedLogins failures = new();
        for (int i = 0; i < 20; i++)
            failures.Add("anna smith", Stranger.Name);
        // Only the whole name may match. If everything that begins with "anna" were removed, the
        // 20 failures of "anna smith" would be gone as well.
        failures.ForgetAll("anna");
        Assert.True(failures.AreTooMany("anna smith", Stranger.Name));
        // Shows that ForgetAll does lift a lockout when the name fits. Otherwise, the assertion
        // above would also hold if it did nothing.
        failures.ForgetAll("anna smith");
        Assert.False(failures.AreTooMany("anna smith", Stranger.Name));
    }

    /// <summary>
    /// The page's host name may resolve to this machine. The browser would then let the page send the same requests as
    /// a game.
    /// </summary>
    [Fact]
    public void Requests_from_web_pages_are_refused()
    {
        using TestServer server = new();
        using HttpResponseMessage answer = server.PostAs(
            "page",
            ServerEndpoints.Game,
            MessageFormat.Pack(new PingRequest()),
            ("Origin", "http://page.example:47210")
        );
        // Both halves count: the request is refused, and it has not left a new player behind.
        Assert.Equal((HttpStatusCode.Forbidden, null), (answer.StatusCode, server.Find<Credentials>("page")));
    }

    [Fact]
    public void New_accounts_are_limited_per_network_address()
    {
        // Shared with the server, so that the direct calls use up the same allowance which the
        // sign-ins need. This spares the test hundreds of HTTP requests.
        Limits limits = new();
        using TestServer server = new(limits: limits);
        Assert.InRange(Enumerable.Range(0, 500).Count(_ => limits.AllowAccount(Stranger)), 20, 100);
        // The server must count the forwarded address under the same name as the direct calls for
        // this to be refused.
        Assert.Equal(ReplyStatus.Refused, SignIn(server, "nuisance", Stranger.Name, 'b'));
        Assert.Equal(ReplyStatus.Ok, SignIn(server, "anna", Neighbour.Name, 'a'));
    }

    static int SignIn(TestServer server, string player, string place, char letter) =>
        AskFrom<SignInResponse>(
            server,
            player,
            place,
            new SignInRequest { LoginName = "anna@home", PasswordProof = new string(letter, 40) }
        ).Status;

    /// <summary>
    /// Sends one request as the given player, with the address in the header that a proxy would
    /// set. It blocks until the answer is there, which keeps the tests synchronous.
    /// </summary>
    static TReply AskFrom<TReply>(TestServer server, string player, string place, BaseRequest request)
        where TReply : class
    {
        using HttpResponseMessage answer = server.PostAs(
            player,
            ServerEndpoints.Game,
            MessageFormat.Pack(request),
            ("X-Forwarded-For", place)
        );
        return MessageFormat.Unpack<TReply>(answer.Content.ReadAsByteArrayAsync().GetAwaiter().GetResult());
    }

    /// <summary>All players of a household share one address.</summary>
    [Fact]
    public void Guessing_gift_codes_does_not_block_other_players_at_the_same_address()
    {
        using TestServer server = new();
        server.WriteSetting("GiftCodes", """{ "SUN": { "title": "Sun", "goods": { "GOLD": 5 } } }""");
        // Returns the title of the gift, or null if the answer contains none.
        string? Enter(string player, string code) =>
            AskFrom<RedeemGiftCodeResponse>(
                server,
                player,
                "203.0.113.7",
                new RedeemGiftCodeRequest { Code = code }
            ).Gift?.Title;
        for (int i = 0; i < 40; i++)
            Assert.Null(Enter("nuisance", $"WORD{i}"));
        // The order matters: "nuisance" enters the right code after 40 wrong ones and gets
        // nothing, then "anna" gets the gift from the same address. Wrong codes therefore count
        // against the player only.
        Assert.Equal((null, "Sun"), (Enter("nuisance", "SUN"), Enter("anna", "SUN")));
    }

    [Fact]
    public void Profile_log_keeps_only_its_latest_entries()
    {
        using TestServer server = new();
        // Sends 400 changes with consecutive numbers, 40 per turn: turn 0 has 1 to 40 and turn 9
        // has 361 to 400. Their details add up to 7,600,000 characters.
        for (int turn = 0; turn < 10; turn++)
        {
            server.Ask<UploadProfileChangesResponse>(
                "nuisance",
                new UploadProfileChangesRequest
                {
                    InstallationId = "i",
                    Changes =
                    [
                        .. Enumerable
                            .Range(40 * turn + 1, 40)
                            .Select(static i => new ProfileChange
                            {
                                Kind = "GOLD",
                                SequenceNumber = i,
                                DetailsJson = new string('<', 19_000),
                            }),
                    ],
                }
            );
        }
        ProfileLog log = server.Find<ProfileLog>("nuisance")!;
        // Between 6 and 10 changes of 19,000 characters fit into this range, so nearly all of the
        // 400 must have been dropped.
        Assert.InRange(log.Changes.Sum(static m => m.DetailsJson.Length), 100_000, 200_000);
        Assert.Equal(400, log.Changes[^1].SequenceNumber);
    }

    /// <summary>A device sends its refused save again and again until the player has chosen one. Only the last is kept.</summary>
    [Fact]
    public void Save_that_waits_for_a_choice_counts_only_once_towards_the_limit()
    {
        // Requests are practically unlimited here.
        using TestServer server = new(limits: new(perSecond: 10_000));
        // The progress is an empty JSON object, blown up to 500,002 characters with spaces. Device
        // and number go into the digest, so no two saves look alike.
        UploadSaveResponse Upload(string device, int number) =>
            AskFrom<UploadSaveResponse>(
                server,
                "anna",
                Neighbour.Name,
                new UploadSaveRequest
                {
                    Save = new()
                    {
                        ProgressJson = $"{{{new string(' ', 500_000)}}}",
                        InstallationId = device,
                        SaveNumber = number,
                        CampaignLevel = 20,
                        PossessionsDigest = $"{device} {number}",
                    },
                }
            );
        // The laptop comes first and is accepted. This makes the tablet's saves conflict with it.
        Assert.True(Upload("laptop", 1).IsAccepted);
        // 60 saves of 500,002 characters make about 30 million. If each counted as growth, the
        // limit would set in and the status would no longer be Ok.
        for (int number = 1; number <= 60; number++)
        {
            UploadSaveResponse reply = Upload("tablet", number);
            Assert.Equal((ReplyStatus.Ok, false), (reply.Status, reply.IsAccepted));
        }
    }

    [Fact]
    public void Record_that_grows_far_too_long_is_refused()
    {
        using TestServer server = new();
        // 3 << 20 is 3,145,728 characters in a single entry.
        Assert.Throws<Refusal>(() =>
            server.Store("nuisance", new FriendRecord { Follows = [new string('x', 3 << 20)] })
        );
        // The refusal has to come before anything is written, so not even a part of the record may
        // be found.
        Assert.Null(server.Find<FriendRecord>("nuisance"));
    }

    /// <summary>A client joins a room full of long values again and again, without reading the responses.</summary>
    [Fact]
    public void Client_that_does_not_read_its_messages_is_disconnected_before_too_many_pile_up()
    {
        using TestServer server = new();
        TestClient host = server.ConnectAs(RoomProtocol.Path, "host");
        TestClient deaf = server.ConnectAs(RoomProtocol.Path, "deaf");
        host.Send(new RoomRequest(RoomProtocol.Create, "room", "1", 2));
        // Fills the room with 20 values of 5,000 characters, so that a short request to join can
        // cause an answer of about 100,000.
        for (int i = 0; i < 20; i++)
            host.Send(
                new RoomRequest(
                    RoomProtocol.ChangeRoom,
                    ChangedValues: new() { ["v" + i] = JsonSerializer.SerializeToElement(new string('x', 5_000)) }
                )
            );
        // The client notices the closed connection only when sending fails. The time limit turns a
        // server that never closes it into a failed assertion instead of an endless loop.
        Assert.ThrowsAny<WebSocketException>(() =>
        {
            for (DateTime late = DateTime.UtcNow.AddSeconds(30); DateTime.UtcNow < late; )
                deaf.Send(new RoomRequest(RoomProtocol.Join, "room", "1"));
        });
    }

    [Fact]
    public void Client_that_reads_its_messages_stays_connected_however_many_there_are()
    {
        using TestServer server = new();
        TestClient player = server.ConnectFriend("anna");
        int length = 0;
        // Receives more in total than may ever wait unsent. A server that counted everything it
        // had sent, not just what is still waiting, would disconnect this client too.
        while (length <= LiveConnection.MaxUnsentLength)
        {
            player.Send(new SocialRequest(SocialProtocol.Search, PlayerName: ""));
            string message = player.Receive();
            // An empty message would not add to the length, and the loop might never end.
            Assert.NotEmpty(message);
            length += message.Length;
        }
    }
}
