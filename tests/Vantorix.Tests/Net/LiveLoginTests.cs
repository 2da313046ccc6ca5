/*
 * Checks which credentials open a live connection, and what happens to open connections, seats,
 * invitations and messages when the player behind a login changes. xUnit creates the class anew
 * for each case and disposes it afterwards, so each case has its own server. The tests revolve
 * around one device: CreateAccount signs in on it, and NextGuestId tells which player its own
 * credentials stand for at that moment. Steps are kept in order by receiving the server's message
 * before the next request is sent.
 */
using System.Net.WebSockets;
using Vantorix.Server;

namespace Vantorix.Tests;

/// <summary>
/// Live connections are only authenticated when they are opened, and can then stay open for hours.
/// </summary>
public sealed class LiveLoginTests : IDisposable
{
    const string Device = "5f0e7c1d2b3a49688877665544332211";
    const string DevicePassword = "the-secret-of-" + Device;

    readonly TestServer server = new();

    public void Dispose() => server.Dispose();

    SignInResponse CreateAccount(string name = "anna") => server.SignIn(Device, name, device: Device);

    /// <summary>
    /// Looked up anew on each use. The tests read it after CreateAccount, when it stands for the
    /// guest who plays next on the device and not for the account.
    /// </summary>
    string NextGuestId => server.Find<Credentials>(Device)!.PlayerId;

    /// <summary>
    /// Receives the result before it returns, so the login is complete when the test goes on.
    /// Status 0 means success.
    /// </summary>
    void LogIn(TestClient client, string name)
    {
        client.Send(new SocialRequest(SocialProtocol.Login, PlayerName: name));
        Assert.Equal(0, client.Receive<SocialResult>(SocialProtocol.Result).Status);
    }

    [Theory, InlineData(false), InlineData(true)]
    public void Nobody_connects_with_an_id_that_others_see_or_with_the_password_of_another_id(bool isDeleted)
    {
        SignInResponse account = CreateAccount();
        string guest = NextGuestId;
        if (isDeleted)
            server.AskAs<DeleteAccountResponse>(account, new DeleteAccountRequest(), device: Device);
        (string Id, string Password)[] attempts =
        [
            (account.PlayerId, account.DevicePassword),
            (account.PlayerId, "a guess about the password"),
            (account.LoginId, DevicePassword),
            (account.LoginId, "a guess about the password"),
            (guest, DevicePassword),
            (guest, account.DevicePassword),
            (guest, "a guess about the password"),
            .. isDeleted ? [(account.LoginId, account.DevicePassword)] : Array.Empty<(string, string)>(),
        ];
        // Each pair has a public player id in place of the login id, or a password that does not
        // belong to the id. After a deletion, the pair that was right before is tried too, which
        // makes 8 attempts instead of 7. The constructor itself must throw, so the refusal has to
        // come while the connection is being opened.
        foreach ((string id, string password) in attempts)
            Assert.Throws<WebSocketException>(() =>
                new TestClient(server, SocialProtocol.Path, id, password, device: Device)
            );
    }

    /// <summary>A game that stayed connected could still read and write messages in the player's name.</summary>
    [Theory, InlineData("create"), InlineData("delete"), InlineData("sign out")]
    public void Connections_end_when_their_login_no_longer_stands_for_the_player(string reason)
    {
        // For "create" there must be no account yet. The connections are then opened as the guest
        // of the device, and the account created later is what ends them.
        SignInResponse? account = reason == "create" ? null : CreateAccount();
        // One connection for each of the three paths, all from a different device than the one on
        // which the login changes.
        TestClient[] others =
        [
            .. new[] { SocialProtocol.Path, RoomProtocol.Path, ClanLobbyProtocol.Path }.Select(path =>
                account == null
                    ? server.ConnectAs(path, Device, device: "copy")
                    : server.ConnectAs(path, account, device: "copy")
            ),
        ];
        // The social connection is the first in the array, and the only one of the three on which
        // a player logs in.
        LogIn(others[0], "Anna");
        TestClient bystander = server.ConnectFriend("dora");
        if (reason == "create")
            CreateAccount();
        else if (reason == "delete")
            server.AskAs<DeleteAccountResponse>(account!, new DeleteAccountRequest(), device: Device);
        else
            server.SendAsOperator($"{ServerEndpoints.ResetPassword}?id={Device}&alone=true");
        foreach (TestClient other in others)
            other.WaitUntilClosed();
        // Dora can still log in after the others were closed, which shows that the server did not
        // simply end all connections.
        LogIn(bystander, "Dora");
        if (reason == "delete")
            TestServer.WaitUntil(() => server.FindRecordKinds("Anna").Length == 0);
    }

    [Fact]
    public void Friends_see_that_a_deleted_player_has_gone_offline()
    {
        SignInResponse account = CreateAccount();
        LogIn(server.ConnectAs(SocialProtocol.Path, account, device: "copy"), "Anna");
        TestClient dora = server.ConnectFriend("dora");
        dora.Send(new SocialRequest(SocialProtocol.Follow, OtherPlayerId: account.PlayerId));
        // Dora has to see Anna online first. The second status is then a change, not the first
        // report about her.
        Assert.True(dora.Receive<FriendStatusMessage>(SocialProtocol.FriendStatus).IsOnline);
        server.AskAs<DeleteAccountResponse>(account, new DeleteAccountRequest(), device: Device);
        Assert.False(dora.Receive<FriendStatusMessage>(SocialProtocol.FriendStatus).IsOnline);
    }

    /// <summary>The brother plays as the next guest on the device where his sister has created an account.</summary>
    [Fact]
    public void Next_guest_takes_over_no_seat_invitation_or_message_of_the_previous_player()
    {
        MatchTerms terms = new(MatchKind.PvP1vs1Friend, 1000);
        RoomRequest join = new(RoomProtocol.Join, "room", "1", SeatCount: 2);
        SignInResponse account = CreateAccount();
        string anna = account.PlayerId;
        TestClient annasGame = server.ConnectAs(SocialProtocol.Path, account, device: Device);
        LogIn(annasGame, "Anna");
        TestClient dora = server.ConnectFriend("dora");
        TestClient annasMatch = server.ConnectAs(RoomProtocol.Path, account, device: Device);
        // Both players use the same room request. Anna's differs only in its code, which creates
        // the room that Dora then joins.
        annasMatch.Send(join with { MessageCode = RoomProtocol.Create });
        annasMatch.Receive<RoomState>();
        TestClient dorasMatch = server.ConnectAs(RoomProtocol.Path, "dora");
        dorasMatch.Send(join);
        dorasMatch.Receive<RoomState>();
        dora.InviteToMatch(anna, terms);
        // From here on both seats of the room are taken and the invitation to Anna is open, since
        // each message was received before the next step.
        annasGame.Receive<MatchInvitationMessage>(SocialProtocol.MatchInvitation);

        // Connects with the credentials of the device instead of the account, so the brother is
        // its guest while Anna's connections stay open.
        TestClient brother = server.ConnectAs(SocialProtocol.Path, Device, device: Device);
        LogIn(brother, "Bert");
        brother.Send(new SocialRequest(SocialProtocol.AcceptInvitation, PartnerId: "dora"));
        Assert.Equal(
            InvitationEnd.TimedOut,
            brother.Receive<InvitationEndedMessage>(SocialProtocol.InvitationEnded).Reason
        );
        // Nothing is checked right after this. That Anna can still accept at the end shows that
        // her invitation was left alone.
        brother.Send(new SocialRequest(SocialProtocol.DeclineInvitation, PartnerId: "dora"));
        TestClient brothersMatch = server.ConnectAs(RoomProtocol.Path, Device, device: Device);
        brothersMatch.Send(join);
        // The room has two seats and both are taken. The same device must not be enough to be let
        // in to Anna's.
        Assert.Equal(RoomProtocol.Refused, brothersMatch.Receive<RoomEvent>().MessageCode);
        // Anna's message is sent first. If it reached the brother, he would receive it before his
        // own, and the comparison below would fail.
        dora.SendPrivateMessage(anna, "Only for Anna");
        dora.SendPrivateMessage(NextGuestId, "Only for Bert");
        Assert.Equal("Only for Bert", brother.Receive<ChatMessage>(SocialProtocol.PrivateMessage).Text);
        Assert.Equal("Only for Anna", annasGame.Receive<ChatMessage>(SocialProtocol.PrivateMessage).Text);
        annasGame.Send(new SocialRequest(SocialProtocol.AcceptInvitation, PartnerId: "dora"));
        Assert.NotEqual("", annasGame.Receive<MatchInvitationMessage>(SocialProtocol.InvitationAccepted).RoomName);
    }
}
