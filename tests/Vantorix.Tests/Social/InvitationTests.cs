/*
 * Checks invitation codes and gift codes from the request to the reward, against a server of its
 * own for each test. Enter and ReadCode act for other players directly on the server, while
 * UpdateRewards and the popups use the game's own client, which has to be connected first. An
 * invitation can make friends, bring rewards to both sides or lead into a clan, and the tests
 * mostly check that each of these happens once and for the right player.
 */
using Vantorix.Server;

namespace Vantorix.Tests;

public sealed class InvitationTests : GameTest, IDisposable
{
    readonly TestServer server = new();

    public void Dispose() => server.Dispose();

    RedeemGiftCodeResponse Enter(string player, string code, string? device = null) =>
        server.Ask<RedeemGiftCodeResponse>(player, new RedeemGiftCodeRequest { Code = code }, device);

    string ReadCode(string player, bool isForClan = false) =>
        server.Ask<ReadInvitationResponse>(player, new ReadInvitationRequest { IsForClan = isForClan }).Code;

    /// <summary>Updates the code of the game's own player, and returns how many rewards he can claim.</summary>
    static int UpdateRewards()
    {
        // The request is answered later, so the game must run until the callback has been called.
        // Before that, the count would be the old one.
        bool isAnswered = false;
        Invitation.ToGame.RequestStatus(_ => isAnswered = true);
        TestServer.RunUntil(() => isAnswered);
        return Invitation.ToGame.ClaimableCount;
    }

    [Fact]
    public void Invitation_code_rewards_both_players_once_and_makes_them_friends()
    {
        server.Connect();
        Assert.Equal(0, UpdateRewards());
        string code = Invitation.ToGame.Code;
        // Anna enters the code twice and gets the same answer both times, but she must count once.
        // The code is sent in lower case, because case must not matter.
        foreach (string player in (string[])["anna", "anna", "bert"])
            Assert.Equal("Invitation", Enter(player, code.ToLowerInvariant()).Gift?.Title);
        Assert.Equal(["anna", "bert"], server.Find<FriendRecord>(ServerIdentity.GetDeviceId())!.Follows.Order());
        Assert.Equal(2, UpdateRewards());
        Assert.NotNull(Invitation.ToGame.Claim());
        Assert.Null(Invitation.ToGame.Claim());
        // Two invited players bring 5 crystals each, so one claim pays 10 and leaves nothing to
        // claim.
        Assert.Equal((10, 0), (Rewards.GetOwnedAmount(RewardType.Crystal), UpdateRewards()));
    }

    [Fact]
    public void Only_the_first_invitation_brings_a_reward_but_each_one_makes_friends()
    {
        Enter("anna", ReadCode("bert"));
        RedeemGiftCodeResponse second = Enter("anna", ReadCode("carl"));
        // The second code brings no gift but still has an outcome of its own, so the player learns
        // that he has made a friend.
        Assert.Equal((null, InvitationOutcome.Friends), (second.Gift, second.InvitationOutcome));
        Assert.Contains("carl", server.Find<FriendRecord>("anna")!.Follows);
        // A player's own code brings him nothing.
        Assert.Null(Enter("carl", ReadCode("carl")).Gift);
    }

    [Fact]
    public void Second_player_on_the_same_device_brings_no_reward()
    {
        string code = ReadCode("anna");
        // Erik signs in on the phone and uses the code there. Fred is another player, but the
        // device has already brought its reward.
        SignInResponse erik = server.SignIn("phone", "erik", device: "phone");
        RedeemGiftCodeRequest redeem = new() { Code = code };
        Assert.NotNull(server.AskAs<RedeemGiftCodeResponse>(erik, redeem, device: "phone").Gift);
        Assert.Null(Enter("fred", code, device: "phone").Gift);
    }

    [Fact]
    public void Claim_button_for_invited_friends_pays_once()
    {
        server.Connect();
        UpdateRewards();
        Enter("anna", Invitation.ToGame.Code);
        InviteFriendsPopup.Show(Invitation.ToGame);
        Button claim = InviteFriendsPopup.Instance.ClaimButton;
        // The button can be clicked only after the popup has its data and has finished appearing,
        // so the test waits for that.
        TestServer.RunUntil(() => claim.CanBeClicked(0));
        claim.Click();
        // Checked without running the game in between: the button must be locked at once, or a
        // quick second click could claim again.
        Assert.False(claim.Interactable);
        Assert.Equal((5, 0), (Rewards.GetOwnedAmount(RewardType.Crystal), UpdateRewards()));
    }

    [Fact]
    public void Player_has_another_code_and_other_invited_friends_on_each_server()
    {
        using TestServer friends = new();
        // The same steps run on both servers with the same friend, so Dora must count as new on
        // the second one.
        foreach (TestServer visited in new[] { server, friends })
        {
            visited.Connect();
            Assert.Equal(0, UpdateRewards());
            visited.Ask<RedeemGiftCodeResponse>("dora", new RedeemGiftCodeRequest { Code = Invitation.ToGame.Code });
            Assert.Equal(1, UpdateRewards());
            Assert.NotNull(Invitation.ToGame.Claim());
        }
        server.Connect();
        // Back on the first server, the reward claimed there must not turn up again.
        Assert.Equal(0, UpdateRewards());
    }

    /// <summary>She has created her account on the family's machine, where he plays as the guest.</summary>
    [Theory, InlineData(false), InlineData(true)]
    public void Brother_and_sister_can_both_join_with_an_invitation_on_their_own_devices(bool isSheFirst)
    {
        using TestServer server = new();
        RedeemGiftCodeRequest redeem = new()
        {
            Code = server.Ask<ReadInvitationResponse>("carl", new ReadInvitationRequest()).Code,
        };
        SignInRequest signIn = new() { LoginName = "anna", PasswordProof = new string('k', 40) };
        // The same sign-in is sent from both devices: the first creates the account on the
        // family's machine, and the second opens it on the laptop.
        server.Ask<SignInResponse>("family", signIn, device: "family");
        SignInResponse anna = server.Ask<SignInResponse>("laptop", signIn, device: "laptop");
        // She redeems with her account on the laptop, he as the guest of the family's machine.
        // Either may come first, so neither may use up the other's reward.
        RedeemGiftCodeResponse Join(bool isShe) =>
            isShe
                ? server.AskAs<RedeemGiftCodeResponse>(anna, redeem, device: "laptop")
                : server.Ask<RedeemGiftCodeResponse>("family", redeem, device: "family");
        Assert.NotNull(Join(isSheFirst).Gift);
        Assert.NotNull(Join(!isSheFirst).Gift);
    }

    [Fact]
    public void Code_is_not_reported_as_wrong_while_the_server_is_unreachable()
    {
        // Goes through the game's client, unlike the method of the same name in the class, and
        // returns either "brought" or the reason for the failure.
        string Enter(string code)
        {
            string outcome = "";
            GiftCodeRequests.Redeem(code, _ => outcome = "brought", reason => outcome = reason);
            TestServer.RunUntil(() => outcome != "");
            return outcome;
        }
        string invitation = server.Ask<ReadInvitationResponse>("anna", new ReadInvitationRequest()).Code;
        // The game is not connected yet. This attempt must not use up the invitation, which is
        // entered again below.
        Assert.Equal(GiftCodeRequests.NoServerReason, Enter(invitation));
        server.Connect();
        Assert.Equal(GiftCodeRequests.WrongCodeReason, Enter("no such code"));
        // The tuple is evaluated from left to right, so the first entry brings the gift and the
        // repeated one gets a different message.
        Assert.Equal(("brought", "invite_friends_now"), (Enter(invitation), Enter(invitation)));
    }

    [Fact]
    public void Another_code_can_be_entered_after_a_wrong_one()
    {
        TestProfile.Begin(server: server);
        GiftCodePopup popup = GiftCodePopup.Instance;
        popup.Show();
        // The popup stays open between the two codes, so a wrong one must leave its button and
        // input usable.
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
        bool Enter(string code) =>
            server.Ask<RedeemGiftCodeResponse>("anna", new RedeemGiftCodeRequest { Code = code }).Gift != null;
        server.WriteSetting("GiftCodes", file);
        // The code is entered in lower case. The first example works although its key is written
        // "Summer", so case is ignored on both sides.
        Assert.Equal(works, Enter("summer"));
        // Invitations go through the same request, so a broken file must not stop them either.
        Assert.True(Enter(server.Ask<ReadInvitationResponse>("bert", new ReadInvitationRequest()).Code));
        server.WriteSetting("GiftCodes", """{ "SUMMER": { "title": "Sun", "goods": { "GOLD": 5 } } }""");
        // With the file repaired, the code must work for the same player who has already tried it
        // in vain. Where it worked before, entering it again still returns the gift.
        Assert.True(Enter("SUMMER"));
    }

    /// <summary>
    /// Gives null for a player without a clan.
    /// </summary>
    string? ReadClan(string player) => server.AskClan(player, new ReadClanInfoRequest { Name = player }).Clan?.Name;

    [Fact]
    public void Clan_invitation_of_the_leader_adds_the_player_but_that_of_a_member_only_asks_the_leader()
    {
        server.CreateClan("anna", "Comets");
        Enter("bert", ReadCode("anna", isForClan: true));
        Assert.Equal("Comets", ReadClan("bert"));
        // Bert is now a member but not the leader, so his code turns into a request that Anna has
        // to decide on.
        Enter("carl", ReadCode("bert", isForClan: true));
        Assert.Null(ReadClan("carl"));
        Assert.Equal("carl", server.AskClan("anna", new ReadClanMembersRequest()).JoinRequests.Single().PlayerId);
    }

    [Fact]
    public void Simulated_leader_accepts_at_once_any_player_whom_a_member_has_invited()
    {
        ClanInfo clan = server.AskClan("erik", new SearchClanRequest { CampaignLevel = 100 }).Clans[0];
        server.AskClan("erik", new AskToJoinClanRequest { ClanId = clan.Id, CampaignLevel = 100 });
        // Erik has asked without an invitation, and the simulated leader takes some time to accept
        // him. Fred, who has an invitation, must be in the clan without any wait.
        server.Clock.Move(TimeSpan.FromMinutes(1));
        Assert.Equal(clan.Name, ReadClan("erik"));
        Enter("fred", ReadCode("erik", isForClan: true));
        Assert.Equal(clan.Name, ReadClan("fred"));
    }

    [Fact]
    public void Clan_invitation_works_after_another_invitation_but_does_not_bring_back_who_has_left()
    {
        server.CreateClan("anna", "Comets");
        // Dora uses up her first invitation here. The one to the clan must work all the same.
        Enter("dora", ReadCode("carl"));
        string code = ReadCode("anna", isForClan: true);
        Assert.Equal(InvitationOutcome.InClan, Enter("dora", code).InvitationOutcome);
        Assert.Equal("Comets", ReadClan("dora"));
        server.AskClan("dora", new LeaveClanRequest());
        // The same code no longer lets her in after she has left. It just asks the leader, who
        // could otherwise not keep out a former member.
        Assert.Equal(InvitationOutcome.AskedClan, Enter("dora", code).InvitationOutcome);
        Assert.Null(ReadClan("dora"));
    }
}
