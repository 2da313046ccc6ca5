using Vantorix.Server;

namespace Vantorix.Tests;

public class InvitationTests
{
    [Fact]
    public void Invitation_code_rewards_both_players_once()
    {
        using TestServer server = new();
        string Enter(string player, string code) =>
            server.Ask<GetGiftcodeAwardResponse>(player, new GetGiftcodeAwardRequest { code = code }).data?.Tit
            ?? "refused";
        TestProfile.CreatePlayer();
        MGEncryptedData.OpenWithoutBoot();
        server.Connect();
        int Ask()
        {
            bool isAnswered = false;
            Invitation.ToGame.RequestStatus(_ => isAnswered = true);
            TestServer.RunUntil(() => isAnswered);
            return Invitation.ToGame.ClaimableCount;
        }
        Assert.Equal(0, Ask());
        string code = Invitation.ToGame.Code;
        string host = SyncUtils.GetDeviceId();

        Assert.Equal("Invitation", Enter("anna", code.ToLowerInvariant()));
        Assert.Equal("Invitation", Enter("anna", code));
        Assert.Equal("Invitation", Enter("bert", code));
        string other = server.Ask<ReadInvitationResponse>("carl", new ReadInvitationRequest()).code;
        // Only the first invitation brings a reward, but each one makes friends.
        Assert.Equal(
            (null, InvitationOutcome.Friends),
            server.Ask<GetGiftcodeAwardResponse>("anna", new GetGiftcodeAwardRequest { code = other }) is var second
                ? (second.data, second.met)
                : default
        );
        Assert.Equal("refused", Enter("carl", other));
        Assert.Contains("carl", server.Find<FriendBook>("anna")!.follows);
        Assert.Equal(["anna", "bert"], server.Find<FriendBook>(host)!.follows.Order());

        Assert.Equal(2, Ask());
        Assert.NotNull(Invitation.ToGame.Claim());
        Assert.Null(Invitation.ToGame.Claim());
        Assert.Equal((10, 0), (Rewards.Owned(TypeRewardAll.CRYSTAL), Ask()));

        // On another server, the player has a different code and other invited friends.
        using TestServer friends = new();
        friends.Connect();
        Assert.Equal(0, Ask());
        code = Invitation.ToGame.Code;
        Assert.NotNull(friends.Ask<GetGiftcodeAwardResponse>("dora", new GetGiftcodeAwardRequest { code = code }).data);
        Assert.Equal(1, Ask());
        server.Connect();
        Assert.Equal(0, Ask());
    }

    [Fact]
    public void Code_is_not_reported_as_wrong_while_the_server_is_unreachable()
    {
        using TestServer server = new();
        TestProfile.CreatePlayer();
        MGEncryptedData.OpenWithoutBoot();
        string Enter(string code)
        {
            string outcome = "";
            GameRequests.mGiftCodeRequest.Request(code, _ => outcome = "brought", reason => outcome = reason);
            TestServer.RunUntil(() => outcome != "");
            return outcome;
        }
        string invitation = server.Ask<ReadInvitationResponse>("anna", new ReadInvitationRequest()).code;
        Assert.Equal(GetGiftCodeRequest.NoServer, Enter(invitation));
        server.Connect();
        Assert.Equal(GetGiftCodeRequest.WrongCode, Enter("no such code"));
        Assert.Equal(("brought", "invite_friends_now"), (Enter(invitation), Enter(invitation)));
    }

    /// <summary>
    /// Typical mistakes of an operator. They must not use up the player's code, or break other codes.
    /// </summary>
    [Theory]
    [InlineData("""{ "Summer": { "title": "Sun", "goods": { "GOLD": 5 } } }""", true)]
    [InlineData("""{ "SUMMER": { "title": "Sun", "goods": { "GOLDD": 5 } } }""", false)]
    [InlineData("""{ "SUMMER": { "title": "Sun", "goods": { "GOLD": "5" } } }""", false)]
    [InlineData("""{ "SUMMER": { "title": "Sun", "goods": { "GOLD": 5.5 } } }""", false)]
    [InlineData("""{ "SUMMER": { "goods": { "GOLD": 5 } } }""", false)]
    [InlineData("""{ "SUMMER": { "title": "Sun" """, false)]
    public void Mistake_in_the_gift_code_file_does_not_use_up_a_code(string file, bool works)
    {
        using TestServer server = new();
        bool Enter(string code) =>
            server.Ask<GetGiftcodeAwardResponse>("anna", new GetGiftcodeAwardRequest { code = code }).data != null;
        server.WriteSetting("GiftCodes", file);
        Assert.Equal(works, Enter("summer"));
        Assert.True(Enter(server.Ask<ReadInvitationResponse>("bert", new ReadInvitationRequest()).code));
        server.WriteSetting("GiftCodes", """{ "SUMMER": { "title": "Sun", "goods": { "GOLD": 5 } } }""");
        Assert.True(Enter("SUMMER"));
    }

    [Fact]
    public void Clan_invitation_code_adds_the_player_to_the_clan()
    {
        using TestServer server = new();
        ReadClanInfoResponse Clan(string player) =>
            server.AskClan<ReadClanInfoResponse>(player, new ReadClanInfoRequest { name = player });
        void Invite(string host, string guest)
        {
            string code = server.Ask<ReadInvitationResponse>(host, new ReadInvitationRequest { isClan = true }).code;
            Assert.NotNull(
                server.Ask<GetGiftcodeAwardResponse>(guest, new GetGiftcodeAwardRequest { code = code }).data
            );
        }
        server.AskClan<ClanBaseResponse>("anna", new CreateClanRequest { clan = new() { name = "Comets" } });
        Invite("anna", "bert");
        Assert.Equal("Comets", Clan("bert").clan?.name);

        // Bert is not the leader, so the player whom he invites must be accepted first.
        Invite("bert", "carl");
        Assert.Null(Clan("carl").clan);
        Assert.Equal(
            "carl",
            server.AskClan<ReadTopMemberResponse>("anna", new ReadTopMemberRequest()).asking.Single().userId
        );

        // A simulated leader accepts at once any player whom a member has invited.
        ClanInfo free = server
            .AskClan<SearchClanResponse>("erik", new SearchClanRequest { level = 100 })
            .clans.Find(static clan => clan.name != "Comets")!;
        server.AskClan<ClanBaseResponse>("erik", new AskJoinClanRequest { clanId = free.clanId, level = 100 });
        server.Clock.Move(TimeSpan.FromMinutes(1));
        Assert.Equal(free.name, Clan("erik").clan?.name);
        Invite("erik", "fred");
        Assert.Equal(free.name, Clan("fred").clan?.name);

        // A player who came to the game by another invitation can still accept this one.
        string first = server.Ask<ReadInvitationResponse>("carl", new ReadInvitationRequest()).code,
            clan = server.Ask<ReadInvitationResponse>("anna", new ReadInvitationRequest { isClan = true }).code;
        InvitationOutcome Enter(string code) =>
            server.Ask<GetGiftcodeAwardResponse>("dora", new GetGiftcodeAwardRequest { code = code }).met;
        Assert.Equal((InvitationOutcome.Friends, InvitationOutcome.InClan), (Enter(first), Enter(clan)));
        Assert.Equal("Comets", Clan("dora").clan?.name);

        // The same code does not let a player return after he has left. It only sends a join request.
        server.AskClan<ClanBaseResponse>("dora", new LeaveClanRequest());
        Assert.Equal((InvitationOutcome.AskedClan, null), (Enter(clan), Clan("dora").clan));
    }
}
