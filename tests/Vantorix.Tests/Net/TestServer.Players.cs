using Vantorix.Server;

namespace Vantorix.Tests;

/// <summary>What other players do on the server. The same name always stands for the same player.</summary>
sealed partial class TestServer
{
    readonly List<TestClient> visitors = [];

    public IReadOnlyList<TestClient> Visitors => visitors;

    /// <summary>Sends a request as another player, and returns the response.</summary>
    /// <param name="device">The id of the player's device. A guest has the same id as his device.</param>
    public TReply Ask<TReply>(string player, BaseRequest request, string? device = null)
        where TReply : class => AskAs<TReply>(CreateGuest(player), request, device);

    /// <summary>Sends a request as a player who is logged in to an account.</summary>
    public TReply AskAs<TReply>(SignInResponse account, BaseRequest request, string? device = null)
        where TReply : class => Ask<TReply>(account, ServerEndpoints.Game, MessageFormat.Pack(request), device);

    public TReply AskClan<TReply>(string player, ClanRequest<TReply> request)
        where TReply : ClanBaseResponse => AskClanAs(CreateGuest(player), request);

    public TReply AskClanAs<TReply>(SignInResponse account, ClanRequest<TReply> request)
        where TReply : ClanBaseResponse => Ask<TReply>(account, ServerEndpoints.Clan, MessageFormat.Pack(request));

    /// <summary>Sends any clan request, and returns what all responses contain.</summary>
    public ClanBaseResponse AskClan(string player, ClanBaseRequest request) => AskClanAs(CreateGuest(player), request);

    public ClanBaseResponse AskClanAs(SignInResponse account, ClanBaseRequest request) =>
        Ask<ClanBaseResponse>(account, ServerEndpoints.Clan, MessageFormat.Pack(request));

    TReply Ask<TReply>(SignInResponse account, string path, byte[] message, string? device = null)
        where TReply : class
    {
        using HttpResponseMessage response = Post(path, message, GetHeaders(account, device));
        return MessageFormat.Unpack<TReply>(
            response.EnsureSuccessStatusCode().Content.ReadAsByteArrayAsync().GetAwaiter().GetResult()
        );
    }

    /// <summary>Posts anything as another player. The caller gets the whole response.</summary>
    /// <param name="more">Headers that the game does not send.</param>
    public HttpResponseMessage PostAs(
        string player,
        string path,
        byte[] body,
        params (string Name, string Value)[] more
    ) => Post(path, body, [.. GetHeaders(CreateGuest(player)), .. more]);

    static SignInResponse CreateGuest(string player) =>
        new() { LoginId = player, DevicePassword = "the-secret-of-" + player };

    static (string Name, string Value)[] GetHeaders(SignInResponse account, string? device = null) =>
        [
            (ServerEndpoints.PlayerIdHeader, account.LoginId),
            (ServerEndpoints.DeviceIdHeader, device ?? "device-of-" + account.LoginId),
            (ServerEndpoints.PasswordHeader, account.DevicePassword),
            (ServerEndpoints.ClanPasswordHeader, account.DevicePassword),
        ];

    /// <summary>Signs a player in to an account. If there is none with this name, it is created.</summary>
    public SignInResponse SignIn(string player, string accountName, string? device = null) =>
        Ask<SignInResponse>(
            player,
            new SignInRequest
            {
                LoginName = accountName,
                Provider = AccountProvider.GooglePlay,
                DisplayName = accountName,
                PasswordProof = new string('x', 40),
            },
            device
        );

    /// <summary>Changes what others see of a player, such as his campaign level.</summary>
    public void SetCard(string player, PlayerCard card) =>
        Assert.Equal(
            ReplyStatus.Ok,
            Ask<UpdatePlayerCardResponse>(player, new UpdatePlayerCardRequest { Card = card }).Status
        );

    /// <summary>A player writes a mail to another one. Returns whether the server has accepted it.</summary>
    public ClanStatusCode SendMail(string sender, string recipient, string title = "Hello", string text = "Hello") =>
        (ClanStatusCode)
            AskClan(
                sender,
                new SendMailRequest
                {
                    Message = new()
                    {
                        SenderName = sender,
                        RecipientId = recipient,
                        Title = title,
                        Text = text,
                    },
                }
            ).Status;

    /// <summary>Returns the mails that a player has received. Those to all players are not among them.</summary>
    public List<MailMessage> ReadMail(string player) => AskClan(player, new ReadReceivedMailRequest()).Messages;

    /// <summary>Creates a clan and returns its number. A player who already leads a clan keeps that one.</summary>
    /// <param name="leader">If null, the game's own player creates the clan.</param>
    public int CreateClan(string? leader = null, string? name = null)
    {
        CreateClanRequest request = new()
        {
            Clan = new() { Name = name ?? (leader == null ? "Comets" : "Clan of " + leader) },
        };
        if (leader == null)
        {
            SendAndWait(request);
            return Find<ClanPlayer>(ServerIdentity.GetDeviceId())!.Member.ClanId;
        }
        AskClan(leader, request);
        return AskClan(leader, new ReadClanInfoRequest { Name = leader }).Clan!.Id;
    }

    /// <summary>Makes a player a member of the leader's clan, and returns its number.</summary>
    /// <param name="player">If null, the game's own player joins.</param>
    public int JoinClan(string leader, string? player = null)
    {
        int clan = CreateClan(leader);
        AskToJoinClanRequest request = new() { ClanId = clan };
        if (player == null)
        {
            SendAndWait(request);
        }
        else
        {
            AskClan(player, new ReadClanInfoRequest { Name = player });
            AskClan(player, request);
        }
        AnswerJoinRequestRequest answer = new()
        {
            PlayerId = player ?? ServerIdentity.GetDeviceId(),
            IsAccepted = true,
        };
        Assert.Equal(0, AskClan(leader, answer).Status);
        return clan;
    }

    /// <summary>Opens a WebSocket connection as another player. It stays open until this object is disposed.</summary>
    public TestClient ConnectAs(string path, string player, string device = "device")
    {
        TestClient visitor = new(this, path, player, device: device);
        visitors.Add(visitor);
        return visitor;
    }

    /// <summary>Opens a WebSocket connection as a player who is logged in to an account.</summary>
    public TestClient ConnectAs(string path, SignInResponse account, string device = "device")
    {
        TestClient visitor = new(this, path, account.LoginId, account.DevicePassword, device);
        visitors.Add(visitor);
        return visitor;
    }

    /// <summary>Another player starts his game, and can be found by his friends and receive messages.</summary>
    /// <param name="name">The name that others see.</param>
    public TestClient ConnectFriend(string player, string? name = null, string device = "device")
    {
        TestClient friend = ConnectAs(SocialProtocol.Path, player, device);
        friend.Send(new SocialRequest(SocialProtocol.Login, PlayerName: name ?? player, AvatarOrInBattle: 3));
        Assert.Equal(0, friend.Receive<SocialResult>(SocialProtocol.Result).Status);
        return friend;
    }

    /// <summary>Another player joins the match for which the game is waiting.</summary>
    public TestClient JoinMatch(string player = "berta")
    {
        RunUntil(static () => MatchFlow.Current?.Me != null);
        MatchTerms terms = MatchFlow.Current!.Terms;
        RoomRequest request =
            terms.RoomCode != ""
                ? new(RoomProtocol.Join, terms.RoomCode)
                : new(
                    RoomProtocol.Search,
                    SeatCount: terms.Format.PlayerCount,
                    Filters: [(int)terms.Kind],
                    Terms: terms
                );
        TestClient rival = ConnectAs(RoomProtocol.Path, player);
        rival.Send(
            request with
            {
                Version = RoomLink.Version,
                ChangedValues = RoomLink.ToValues(MatchCard.Key, new MatchCard(player, 1, "", 1, 0, 0, 1, 0)),
            }
        );
        return rival;
    }

    /// <summary>
    /// The game opens a room with a code, and another player joins it. Returns once both are flying.
    /// </summary>
    public TestClient StartMatchByCode(MatchKind kind = MatchKind.PvP1vs1)
    {
        MatchFlow.OpenRoom(new(kind, RoomCode: "2"));
        return StartMatch();
    }

    /// <summary>Another player joins the match for which the game is waiting. Returns once both are flying.</summary>
    public TestClient StartMatch(string player = "berta") => StartMatch([player])[0];

    /// <summary>The same for a match with several other players.</summary>
    public TestClient[] StartMatch(string[] players)
    {
        TestClient[] rivals = [.. players.Select(JoinMatch)];
        RunUntil(static () => MatchFlow.Current!.State.Phase == MatchPhase.Loading);
        foreach (TestClient rival in rivals)
            rival.SetOwnValue(MatchValueKeys.Ready, MatchFlow.Current!.State.Id);
        RunUntil(static () => MatchFlow.Current!.State.Phase == MatchPhase.Flying);
        return rivals;
    }
}
