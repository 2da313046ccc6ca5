using Vantorix.Server;

namespace Vantorix.Tests;

public class InvitationTests : GameTest
{
    [Fact]
    public void Invitation_code_rewards_both_players_once()
    {
        using TestServer server = new();
        string Enter(string player, string code, string? device = null) =>
            server.Ask<RedeemGiftCodeResponse>(player, new RedeemGiftCodeRequest { Code = code }, device).Gift?.Title
            ?? "refused";
        TestProfile.CreatePlayer();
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
        string host = ServerIdentity.GetDeviceId();

        Assert.Equal("Invitation", Enter("anna", code.ToLowerInvariant()));
        Assert.Equal("Invitation", Enter("anna", code));
        Assert.Equal("Invitation", Enter("bert", code));
        string other = server.Ask<ReadInvitationResponse>("carl", new ReadInvitationRequest()).Code;
        // Only the first invitation brings a reward, but each one makes friends.
        Assert.Equal(
            (null, InvitationOutcome.Friends),
            server.Ask<RedeemGiftCodeResponse>("anna", new RedeemGiftCodeRequest { Code = other }) is var second
                ? (second.Gift, second.InvitationOutcome)
                : default
        );
        Assert.Equal("refused", Enter("carl", other));
        Assert.Contains("carl", server.Find<FriendRecord>("anna")!.Follows);
        Assert.Equal(["anna", "bert"], server.Find<FriendRecord>(host)!.Follows.Order());

        Assert.Equal(2, Ask());
        Assert.NotNull(Invitation.ToGame.Claim());
        Assert.Null(Invitation.ToGame.Claim());
        Assert.Equal((10, 0), (Rewards.GetOwnedAmount(RewardType.Crystal), Ask()));
        SignInResponse erik = server.SignIn("phone", "erik", device: "phone");
        RedeemGiftCodeRequest redeem = new() { Code = code };
        Assert.NotNull(server.AskAs<RedeemGiftCodeResponse>(erik, redeem, device: "phone").Gift);
        // Another player on the same device brings no reward.
        Assert.Equal("refused", Enter("fred", code, device: "phone"));
        InviteFriendsPopup.Show(Invitation.ToGame);
        Button claim = InviteFriendsPopup.Instance.ClaimButton;
        TestServer.RunUntil(() => claim.CanBeClicked(0));
        claim.Click();
        Assert.False(claim.Interactable);
        Assert.Equal((15, 0), (Rewards.GetOwnedAmount(RewardType.Crystal), Ask()));

        // On another server, the player has a different code and other invited friends.
        using TestServer friends = new();
        friends.Connect();
        Assert.Equal(0, Ask());
        code = Invitation.ToGame.Code;
        Assert.NotNull(friends.Ask<RedeemGiftCodeResponse>("dora", new RedeemGiftCodeRequest { Code = code }).Gift);
        Assert.Equal(1, Ask());
        server.Connect();
        Assert.Equal(0, Ask());
    }

    [Fact]
    public void Code_is_not_reported_as_wrong_while_the_server_is_unreachable()
    {
        using TestServer server = new();
        string Enter(string code)
        {
            string outcome = "";
            GiftCodeRequests.Redeem(code, _ => outcome = "brought", reason => outcome = reason);
            TestServer.RunUntil(() => outcome != "");
            return outcome;
        }
        string invitation = server.Ask<ReadInvitationResponse>("anna", new ReadInvitationRequest()).Code;
        Assert.Equal(GiftCodeRequests.NoServerReason, Enter(invitation));
        server.Connect();
        Assert.Equal(GiftCodeRequests.WrongCodeReason, Enter("no such code"));
        Assert.Equal(("brought", "invite_friends_now"), (Enter(invitation), Enter(invitation)));
    }

    [Fact]
    public void Another_code_can_be_entered_after_a_wrong_one()
    {
        using TestServer server = new();
        TestProfile.Begin(server: server);
        GiftCodePopup popup = GiftCodePopup.Instance;
        popup.Show();
        foreach (string code in (string[])["no such code", FirstGiftCodePopup.FirstCode])
        {
            popup.CodeInput.Value = code;
            popup.OkButton.Click();
            TestServer.Run(1);
        }
        Assert.True(RewardPopup.Instance.IsOpen);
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
            server.Ask<RedeemGiftCodeResponse>("anna", new RedeemGiftCodeRequest { Code = code }).Gift != null;
        server.WriteSetting("GiftCodes", file);
        Assert.Equal(works, Enter("summer"));
        Assert.True(Enter(server.Ask<ReadInvitationResponse>("bert", new ReadInvitationRequest()).Code));
        server.WriteSetting("GiftCodes", """{ "SUMMER": { "title": "Sun", "goods": { "GOLD": 5 } } }""");
        Assert.True(Enter("SUMMER"));
    }

    [Fact]
    public void Clan_invitation_code_adds_the_player_to_the_clan()
    {
        using TestServer server = new();
        ReadClanInfoResponse Clan(string player) => server.AskClan(player, new ReadClanInfoRequest { Name = player });
        void Invite(string host, string guest)
        {
            string code = server.Ask<ReadInvitationResponse>(host, new ReadInvitationRequest { IsForClan = true }).Code;
            Assert.NotNull(server.Ask<RedeemGiftCodeResponse>(guest, new RedeemGiftCodeRequest { Code = code }).Gift);
        }
        server.CreateClan("anna", "Comets");
        Invite("anna", "bert");
        Assert.Equal("Comets", Clan("bert").Clan?.Name);

        // Bert is not the leader, so the player whom he invites must be accepted first.
        Invite("bert", "carl");
        Assert.Null(Clan("carl").Clan);
        Assert.Equal("carl", server.AskClan("anna", new ReadClanMembersRequest()).JoinRequests.Single().PlayerId);

        // A simulated leader accepts at once any player whom a member has invited.
        ClanInfo free = server
            .AskClan("erik", new SearchClanRequest { CampaignLevel = 100 })
            .Clans.Find(static clan => clan.Name != "Comets")!;
        server.AskClan("erik", new AskToJoinClanRequest { ClanId = free.Id, CampaignLevel = 100 });
        server.Clock.Move(TimeSpan.FromMinutes(1));
        Assert.Equal(free.Name, Clan("erik").Clan?.Name);
        Invite("erik", "fred");
        Assert.Equal(free.Name, Clan("fred").Clan?.Name);

        // A player who came to the game by another invitation can still accept this one.
        string first = server.Ask<ReadInvitationResponse>("carl", new ReadInvitationRequest()).Code,
            clan = server.Ask<ReadInvitationResponse>("anna", new ReadInvitationRequest { IsForClan = true }).Code;
        InvitationOutcome Enter(string code) =>
            server.Ask<RedeemGiftCodeResponse>("dora", new RedeemGiftCodeRequest { Code = code }).InvitationOutcome;
        Assert.Equal((InvitationOutcome.Friends, InvitationOutcome.InClan), (Enter(first), Enter(clan)));
        Assert.Equal("Comets", Clan("dora").Clan?.Name);

        // The same code does not let a player return after he has left. It only sends a join request.
        server.AskClan("dora", new LeaveClanRequest());
        Assert.Equal((InvitationOutcome.AskedClan, null), (Enter(clan), Clan("dora").Clan));
    }
}
