/*
 * Measures how much of the server one address or player name can use up, and checks that others
 * still get through. Some tests call Limits, Pace or Intake directly in memory, the others talk to
 * a TestServer over HTTP or a live connection. For those over HTTP, AskFrom sets the
 * X-Forwarded-For header to the place a request shall come from, and SignIn builds on it. Where
 * calls are counted, the assertion gives a range, so that the exact limits can change within it.
 * Each test makes its own limits or server, so no spent share carries over into the next.
 */
using System.Buffers;
using System.IO.Pipelines;
using System.Net;
using System.Net.WebSockets;
using System.Text.Json;
using Microsoft.AspNetCore.Http;
using Vantorix.Server;

namespace Vantorix.Tests;

/// <summary>Strangers who mean harm: what one of them can take of the server has an end.</summary>
public class ServerGuestTests
{
    /// <summary>
    /// Both addresses come from a block reserved for documentation. They differ only in the last
    /// number, so a limit that lumped whole blocks of addresses together would make the tests fail.
    /// </summary>
    static readonly Origin Stranger = new("203.0.113.7", IsHere: false), Neighbour = new("203.0.113.8", IsHere: false);

    /// <summary>
    /// One place gets in at most 100 times out of 500. Claimed places have new names each time, so
    /// a count per name would let all 20,000 pass; the upper end of 5,000 shows that they share one
    /// allowance.
    /// </summary>
    [Fact]
    public void Names_cost_nothing_so_that_places_are_counted()
    {
        Limits limits = new();
        // The lower end matters as well: below 20, people who share an address would soon be
        // locked out.
        Assert.InRange(Enumerable.Range(0, 500).Count(_ => limits.AllowNewcomer(Stranger)), 20, 100);
        Assert.True(limits.AllowNewcomer(Neighbour));

        // A plain forwarder passes on whatever place a stranger makes up.
        Assert.InRange(Enumerable.Range(0, 20_000).Count(i => limits.AllowNewcomer(new("made up " + i, IsHere: false, IsClaimed: true))), 1_000, 5_000);
    }

    /// <summary>
    /// A claimed place needs a limit of its own below the common one. It stops at 100 at the
    /// latest, while all claimed places together get at least 1,000, so the neighbour still finds
    /// room.
    /// </summary>
    [Fact]
    public void Who_signs_up_without_end_keeps_nobody_else_behind_the_same_forwarder_out()
    {
        Limits limits = new();
        Assert.InRange(Enumerable.Range(0, 20_000).Count(_ => limits.AllowNewcomer(Stranger with { IsClaimed = true })), 20, 100);
        Assert.True(limits.AllowNewcomer(Neighbour with { IsClaimed = true }));
    }

    [Fact]
    public void A_place_fills_no_disk_and_who_plays_on_can_always_save()
    {
        Limits limits = new();
        // The name changes with each call, so only a sum per place can stop this: 10 to 50 growths
        // of 1,000,000 pass.
        Assert.InRange(Enumerable.Range(0, 500).Count(i => limits.AllowGrowth(Stranger, "name " + i, 1_000_000)), 10, 50);
        // The place has just been refused, yet a small growth passes for a name that has not used
        // anything so far.
        Assert.True(limits.AllowGrowth(Stranger, "anna", 5_000));
        Assert.True(limits.AllowGrowth(Neighbour, "bert", 80_000));

        // Nor in little steps.
        Assert.InRange(Enumerable.Range(0, 500).Count(_ => limits.AllowGrowth(Stranger, "nuisance", 5_000)), 10, 50);
    }

    /// <summary>All half requests share one measure, which one who never ends his own must not use up.</summary>
    [Fact]
    public async Task Half_requests_from_one_place_leave_room_for_others()
    {
        Intake intake = new();
        using CancellationTokenSource end = new();
        // Sends the first bytes of a body that is announced with a given length. If fewer are sent
        // than announced, the writer stays open, and the reader waits for the rest until the token
        // aborts the request.
        Task<ReadOnlyMemory<byte>?> Take(Origin from, int announced, int sent)
        {
            // A threshold of 0 turns off the pausing of the writer, so the flush below need not
            // wait for a reader, however many bytes are sent.
            Pipe body = new(new PipeOptions(pauseWriterThreshold: 0));
            body.Writer.Write(new byte[sent]);
            _ = body.Writer.FlushAsync();
            DefaultHttpContext context = new() { RequestAborted = end.Token };
            (context.Request.Body, context.Request.ContentLength) = (body.Reader.AsStream(), announced);
            if (sent == announced)
                body.Writer.Complete();
            return intake.Take(context.Request, from);
        }
        // The 129 unfinished bodies hold 128 × 530,000 + 270,000 = 68,110,000 bytes, and each
        // announces the longest message.
        Task[] halves = [.. Enumerable.Range(0, 129).Select(i => Take(Stranger, Limits.LongestMessage, i < 128 ? 530_000 : 270_000))];
        // The halves are deliberately not awaited yet: the neighbour's whole body has to come
        // through while they are still held.
        Assert.Equal(80_000, (await Take(Neighbour, 80_000, 80_000))?.Length);
        // Ends the waiting reads. The empty continuation then swallows their cancellation, which
        // would otherwise be thrown here and fail the test.
        await end.CancelAsync();
        await Task.WhenAll(halves).ContinueWith(static _ => { }, TaskScheduler.Default);
    }

    /// <summary>A slow machine that has just started is no fault of its only player.</summary>
    [Fact]
    public void Who_keeps_everybody_waiting_waits_himself_but_a_slow_start_is_forgiven()
    {
        Limits limits = new();
        // All stops at the first refusal, so the result is true only if every turn was let
        // through.
        bool AsksSlowly(int times) => Enumerable.Range(0, times).All(_ =>
        {
            limits.Charge(Stranger, "anna", TimeSpan.FromMilliseconds(50));
            return limits.AllowRequest(Stranger, "anna", 100);
        });
        // 30 turns charge 1.5 seconds in all, which is forgiven. Up to 100 more would bring it to
        // 6.5 seconds, and a refusal must come on the way.
        Assert.True(AsksSlowly(30));
        Assert.False(AsksSlowly(100));
        // Same place, other name: the charge weighs on the player, not on all who share his
        // address.
        Assert.True(limits.AllowRequest(Stranger, "bert", 100));
    }

    [Fact]
    public void Who_has_spent_his_share_is_not_forgotten_among_many()
    {
        // Nothing is ever refilled, so the one allowed call stays spent however long the loop
        // takes. The 50,000 other names would push "nuisance" out of a memory that simply drops
        // its oldest entries.
        Pace pace = new(burst: 1, perSecond: 0);
        Assert.True(pace.Allow("nuisance"));
        for (int i = 0; i < 50_000; i++)
            pace.Allow("name " + i);
        Assert.False(pace.Allow("nuisance"));
    }

    [Fact]
    public void Wrong_passwords_of_a_stranger_do_not_shut_out_the_owner()
    {
        using TestServer server = new();
        Assert.Equal(ReplyStatus.Ok, SignIn(server, "anna", "198.51.100.1", 'a'));
        for (int i = 0; i < 20; i++)
            Assert.Equal(MGMonoAccount_LinkResponse.InvalidToken, SignIn(server, "nuisance", "203.0.113.7", 'b'));
        // Now even the right password is refused, with the same answer as a wrong one, so guessing
        // on does not reveal a hit.
        Assert.Equal(MGMonoAccount_LinkResponse.InvalidToken, SignIn(server, "nuisance", "203.0.113.7", 'a'));
        // A new device at the owner's place still gets in, so the failures cannot be counted for
        // the login name alone.
        Assert.Equal(ReplyStatus.Ok, SignIn(server, "annas-laptop", "198.51.100.1", 'a'));
    }

    /// <summary>Its address may lead to this machine: then its browser lets it send whatever a game sends.</summary>
    [Fact]
    public void A_page_in_a_browser_is_no_player()
    {
        using TestServer server = new();
        using HttpResponseMessage answer = server.Post(Doors.Game, Messages.Pack(new PingRequest()), ("Origin", "http://page.example:47210"),
            (Doors.PlayerHeader, "page"), (Doors.DeviceHeader, "page"), (Doors.PasswordHeader, "the-secret-of-page"));
        // Apart from Origin, the request carries the headers of a game. Finding no credentials
        // shows that it was turned away before the player was created.
        Assert.Equal((HttpStatusCode.Forbidden, null), (answer.StatusCode, server.Find<Credentials>("page")));
    }

    [Fact]
    public void A_stranger_does_not_take_all_names()
    {
        // The server gets this very object, so the direct calls below use up the share that its
        // sign-ins are then measured by.
        Limits limits = new();
        using TestServer server = new(limits: limits);
        Assert.InRange(Enumerable.Range(0, 500).Count(_ => limits.AllowAccount(Stranger)), 20, 100);
        Assert.Equal(ReplyStatus.Refused, SignIn(server, "nuisance", Stranger.Name, 'b'));
        Assert.Equal(ReplyStatus.Ok, SignIn(server, "anna", Neighbour.Name, 'a'));
    }

    /// <summary>
    /// The login name is the same for every caller, so all calls are about one account, and the
    /// letter decides whether two callers present the same secret.
    /// </summary>
    static int SignIn(TestServer server, string player, string place, char letter) =>
        AskFrom<MGMonoAccount_LinkResponse>(server, player, place, new MGMonoAccount_LinkRequest { sId = "anna@home", tk = new string(letter, 40) }).status;

    /// <summary>
    /// The password is derived from the player's name, so later calls under that name present the
    /// same one. The player also serves as the device.
    /// </summary>
    static TReply AskFrom<TReply>(TestServer server, string player, string place, BaseRequest request) where TReply : class
    {
        using HttpResponseMessage answer = server.Post(Doors.Game, Messages.Pack(request),
            (Doors.PlayerHeader, player), (Doors.DeviceHeader, player), (Doors.PasswordHeader, "the-secret-of-" + player), ("X-Forwarded-For", place));
        return Messages.Unpack<TReply>(answer.Content.ReadAsByteArrayAsync().GetAwaiter().GetResult());
    }

    /// <summary>All in a house have one address.</summary>
    [Fact]
    public void Who_tries_out_codes_keeps_nobody_from_his_gift()
    {
        using TestServer server = new();
        server.WriteSetting("GiftCodes", """{ "SUN": { "title": "Sun", "goods": { "GOLD": 5 } } }""");
        string? Enter(string player, string code) => AskFrom<GetGiftcodeAwardResponse>(server, player, "203.0.113.7", new GetGiftcodeAwardRequest { code = code }).data?.Tit;
        for (int i = 0; i < 40; i++)
            Assert.Null(Enter("nuisance", $"WORD{i}"));
        // After 40 wrong codes, the right one no longer helps the player who guessed, but it does
        // help another at the same address: wrong codes are counted per player.
        Assert.Equal((null, "Sun"), (Enter("nuisance", "SUN"), Enter("anna", "SUN")));
    }

    [Fact]
    public void A_log_keeps_the_latest_and_stays_short()
    {
        using TestServer server = new();
        // Turn 0 sends the numbers 1 to 40, turn 9 sends 361 to 400. Together that makes 400 ×
        // 19,000 = 7,600,000 characters.
        for (int turn = 0; turn < 10; turn++)
        {
            server.Ask<UpdateProfileResponse>("nuisance", new UpdateProfileRequest
            {
                inst = "i",
                messages = [.. Enumerable.Range(40 * turn + 1, 40).Select(static i => new UpdateProfileMessage { m = "GOLD", i = i, v = new string('<', 19_000) })],
            });
        }
        ProfileLog log = server.Find<ProfileLog>("nuisance")!;
        // That is room for 6 to 10 whole messages of 19,000 characters.
        Assert.InRange(log.messages.Sum(static m => m.v.Length), 100_000, 200_000);
        Assert.Equal(400, log.messages[^1].i);
    }

    /// <summary>A room full of long values, and one who enters it again and again without listening.</summary>
    [Fact]
    public void Who_does_not_listen_is_let_go_before_much_waits_for_him()
    {
        using TestServer server = new();
        using LiveVisitor host = new(server, RoomDoor.Path, "host"), deaf = new(server, RoomDoor.Path, "deaf");
        host.Say(new RoomWish(RoomDoor.Create, "room", "1", 2));
        for (int i = 0; i < 20; i++)
            host.Say(new RoomWish(RoomDoor.ChangeRoom, values: new() { ["v" + i] = JsonSerializer.SerializeToElement(new string('x', 5_000)) }));
        // Sending fails once the server has closed the connection. If it never does, the loop ends
        // after 30 seconds without an exception, and the assertion fails instead of hanging.
        Assert.ThrowsAny<WebSocketException>(() =>
        {
            for (DateTime late = DateTime.UtcNow.AddSeconds(30); DateTime.UtcNow < late;)
                deaf.Say(new RoomWish(RoomDoor.Join, "room", "1"));
        });
    }
}
