/*
 * Sends the server wrong passwords, broken or oversized messages and sign-ins with a device of
 * somebody else, and checks that it refuses them without harm to others. Each test has its own
 * server, because xUnit creates a new instance of the class for every test and disposes it
 * afterwards. Most checks pair the refusal with a valid request, so a server that merely refuses
 * everything would fail as well.
 */
using System.Net;
using System.Net.WebSockets;
using Vantorix.Server;

namespace Vantorix.Tests;

/// <summary>Requests that the server must not trust.</summary>
public sealed class ServerTests : IDisposable
{
    readonly TestServer server = new();

    public void Dispose() => server.Dispose();

    [Fact]
    public void Player_id_can_be_used_only_with_the_password_of_its_first_user()
    {
        // The first request with an id fixes its password, so the order matters: anna has to come
        // before the thief.
        server.Ask<PingResponse>("anna", new PingRequest());
        SignInResponse thief = new() { LoginId = "anna", DevicePassword = "a password that was guessed" };
        PingResponse reply = server.AskAs<PingResponse>(thief, new PingRequest(), device: "another");
        // The time must stay 0, which shows that a refused player gets no content beyond the
        // status.
        Assert.Equal((ReplyStatus.WrongDevicePassword, 0), (reply.Status, reply.ServerTime));
        // The socket is a second way in and has to check the password as well.
        Assert.Throws<WebSocketException>(() =>
            new TestClient(server, SocialProtocol.Path, "anna", thief.DevicePassword)
        );
    }

    /// <summary>
    /// Sends valid, truncated and altered messages to all endpoints. Each must get a response, and the server must go
    /// on.
    /// </summary>
    [Fact]
    public void Malformed_requests_do_not_harm_the_server()
    {
        // Random is not thread-safe, so the eight threads share it under a lock. The seed fixes
        // the sequence of numbers, but not which turn gets which of them.
        Random random = new(7);
        byte[][] sound =
        [
            MessageFormat.Pack(new PingRequest()),
            MessageFormat.Pack(new UpdatePlayerCardRequest { Card = new PlayerCard { Name = "x" } }),
            MessageFormat.Pack(new ReadFriendLeaderboardRequest { FriendIds = ["a", "b"] }),
            MessageFormat.Pack(new ReportFirstStartRequest()),
        ];
        string[] doors = [ServerEndpoints.Game, ServerEndpoints.Clan, ServerEndpoints.Reports];
        Parallel.For(
            0,
            10_000,
            new ParallelOptions { MaxDegreeOfParallelism = 8 },
            turn =>
            {
                byte[] message;
                lock (random)
                {
                    // Copied, because the changes below would otherwise spoil the valid message
                    // for later turns.
                    message = [.. sound[random.Next(sound.Length)]];
                    // The new length is below the old one and may be 0, so an empty message is
                    // among the cases.
                    if (turn % 3 == 0)
                        message = message[..random.Next(message.Length)];
                    // Makes none to three changes. An empty message has no byte to change, and
                    // indexing it would throw.
                    for (int changes = random.Next(4); changes > 0 && message.Length > 0; changes--)
                        message[random.Next(message.Length)] = (byte)random.Next(256);
                }
                using HttpResponseMessage answer = server.PostAs("player-" + turn % 200, doors[turn % 3], message);
                // Some altered messages are still valid, and each of the 200 players sends 50
                // requests, so success and "too many requests" are both right. An internal error
                // is not.
                Assert.True(
                    answer.StatusCode
                        is HttpStatusCode.OK
                            or HttpStatusCode.BadRequest
                            or HttpStatusCode.TooManyRequests,
                    $"{answer.StatusCode}"
                );
            }
        );

        Assert.Equal(5, server.Ask<PingResponse>("anna", new PingRequest { SequenceNumber = 5 }).SequenceNumber);
    }

    /// <summary>
    /// The message is one byte over the limit. With the Expect header the client waits before
    /// sending the body, so the server can refuse by the announced length alone.
    /// </summary>
    [Fact]
    public void Too_long_message_is_refused()
    {
        using HttpResponseMessage response = server.PostAs(
            "anna",
            ServerEndpoints.Game,
            new byte[Limits.MaxMessageBytes + 1],
            ("Expect", "100-continue")
        );
        Assert.Equal(HttpStatusCode.RequestEntityTooLarge, response.StatusCode);
    }

    /// <summary>
    /// A player who logs in with the device id of another must not pull that player into the account.
    /// </summary>
    [Fact]
    public void Device_can_be_linked_to_an_account_only_by_its_own_player()
    {
        server.SignIn("thief", "the-thief", device: "victim");
        Assert.Null(server.Find<LinkedDevice>("victim"));
        // The same device is linked once its own player signs in, so the earlier attempt has not
        // blocked it either.
        server.SignIn("victim", "its-owner", device: "victim");
        Assert.NotNull(server.Find<LinkedDevice>("victim"));
    }
}
