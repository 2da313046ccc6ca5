/*
 * Plays the clan rules through against a test server: named players send clan requests, and the
 * tests compare the status codes and what is read back afterwards. Most steps go through
 * SendRequest, which keeps just the status, while tests that need the reply itself call the server
 * directly. The steps of a test build on each other, because clans, points, gold and mail stay on
 * its server from one request to the next. Where days or months matter, the test moves the
 * server's clock instead of waiting, and some tests restart the server to show that its data
 * survives.
 */
namespace Vantorix.Tests;

/// <summary>The server's rules for clans.</summary>
public sealed class ClanTests : IDisposable
{
    /// <summary>
    /// xUnit creates a new instance of the class for each test, so every test starts with a server
    /// of its own and can reuse names such as "anna" and "Comets".
    /// </summary>
    readonly TestServer server = new();

    public void Dispose() => server.Dispose();

    /// <summary>
    /// Sends the player's id as his name too, so the tests can compare names in replies, such as
    /// LeaderName, with the strings that they use as ids.
    /// </summary>
    ReadClanInfoResponse Read(string player) => server.AskClan(player, new ReadClanInfoRequest { Name = player });

    /// <summary>
    /// The compiler infers TReply from the request, so callers name no reply type. The numeric
    /// status is cast to the enum, and the rest of the reply is dropped.
    /// </summary>
    ClanStatusCode SendRequest<TReply>(string player, ClanRequest<TReply> request)
        where TReply : ClanBaseResponse => (ClanStatusCode)server.AskClan(player, request).Status;

    [Fact]
    public void Clan_name_can_be_used_only_once_whatever_its_letter_case()
    {
        Assert.Equal(
            ClanStatusCode.Ok,
            SendRequest("anna", new CreateClanRequest { Clan = new() { Name = "<Comets>" } })
        );
        // The second name differs from the first in its letter case and also lacks the angle
        // brackets. It must still clash, so brackets do not make a name unique either.
        Assert.Equal(
            ClanStatusCode.ClanNameTaken,
            SendRequest("bert", new CreateClanRequest { Clan = new() { Name = "COMETS" } })
        );
    }

    [Fact]
    public void Player_is_in_a_clan_once_its_leader_has_accepted_him_and_can_leave_and_return()
    {
        int clan = server.CreateClan("anna");
        Read("bert");
        // The second round shows that leaving the clan removes whatever would stop the same player
        // from asking and being accepted again.
        for (int time = 0; time < 2; time++)
        {
            Assert.Equal(ClanStatusCode.Ok, SendRequest("bert", new AskToJoinClanRequest { ClanId = clan }));
            AnswerJoinRequestRequest answer = new() { PlayerId = "bert", IsAccepted = true };
            // Bert tries to accept himself. He is not a member yet, so he is refused with
            // NotInClan, and his request must stay open for the leader.
            Assert.Equal(ClanStatusCode.NotInClan, SendRequest("bert", answer));
            // The restart falls between the request and the answer, so the open request has to
            // come back from storage.
            server.Restart();
            Assert.Equal("bert", server.AskClan("anna", new ReadClanMembersRequest()).JoinRequests.Single().Name);
            Assert.Equal(ClanStatusCode.Ok, SendRequest("anna", answer));
            Assert.Equal(2, Read("bert").Clan!.MemberCount);
            Assert.Equal(ClanStatusCode.Ok, SendRequest("bert", new LeaveClanRequest()));
            Assert.Null(Read("bert").Clan);
        }
    }

    [Fact]
    public void Player_card_shows_the_clan_that_the_server_knows()
    {
        // Anna is the one who asks, whichever player's card is wanted.
        PlayerCard ReadCard(string player) =>
            server.Ask<ReadPlayerCardResponse>("anna", new ReadPlayerCardRequest { PlayerId = player }).Card!;
        server.CreateClan("anna", "Comets");
        SendRequest("anna", new EditClanRequest { Clan = new() { Emblem = 3 } });
        // The card sent by the player claims another clan name and no emblem. Reading it must give
        // "Comets" and 3, the values from the clan itself, so a player cannot invent a clan on his
        // card.
        server.SetCard("anna", new() { Name = "anna", ClanName = "The best" });
        Assert.Equal(("Comets", 3), (ReadCard("anna").ClanName, ReadCard("anna").ClanEmblem));
        // Simulated players must have a clan name on their cards as well, though nobody has stored
        // a card for this one here.
        Assert.NotEqual("", ReadCard(Server.SimulatedPlayer.CreateId(5)).ClanName);
    }

    [Fact]
    public void Leader_can_leave_only_after_naming_another_one_and_the_last_member_dissolves_the_clan()
    {
        int clan = server.JoinClan("anna", "bert");
        // Bert is an ordinary member, so he cannot get rid of the leader by kicking her.
        Assert.Equal(ClanStatusCode.NotAllowed, SendRequest("bert", new KickMemberRequest { PlayerId = "anna" }));
        Assert.Equal(ClanStatusCode.LeaderCannotLeave, SendRequest("anna", new LeaveClanRequest()));
        // Naming bert as leader takes the role from anna at the same time, which is why her next
        // attempt to leave succeeds.
        Assert.Equal(
            ClanStatusCode.Ok,
            SendRequest("anna", new ChangeClanRoleRequest { PlayerId = "bert", Role = ClanRole.Leader })
        );
        Assert.Equal(ClanStatusCode.Ok, SendRequest("anna", new LeaveClanRequest()));
        Assert.Equal("bert", Read("bert").LeaderName);
        Assert.Equal(ClanStatusCode.Ok, SendRequest("bert", new LeaveClanRequest()));
        // The id was valid until bert, the last member, left. ClanNotFound shows that the clan
        // itself is gone and not just empty.
        Assert.Equal(ClanStatusCode.ClanNotFound, SendRequest("anna", new AskToJoinClanRequest { ClanId = clan }));
    }

    /// <summary>The leader repeats the request, because the first response was lost.</summary>
    [Fact]
    public void Repeated_request_for_one_more_clan_place_is_charged_once()
    {
        server.CreateClan("anna", "Comets");
        SendRequest("anna", new FillClanTreasuryRequest { Amount = 100 });
        ReadClanInfoResponse before = Read("anna");
        // The request names the size to reach and not the number of places to add. This is what
        // makes a repetition harmless: the second one asks for a size that the clan already has.
        int size = before.Clan!.MaxMemberCount + 1;
        for (int press = 0; press < 2; press++)
            Assert.Equal(ClanStatusCode.Ok, SendRequest("anna", new ExpandClanRequest { Size = size }));
        ClanInfo after = Read("anna").Clan!;
        // The cost is the one announced before the expansion. A second charge would leave less
        // than 100 minus that cost, and a second expansion would make the maximum larger than the
        // requested size.
        Assert.Equal((size, 100 - before.ExpansionCost), (after.MaxMemberCount, after.TreasuryGold));
    }

    [Fact]
    public void Each_award_for_clan_points_can_be_claimed_once()
    {
        server.CreateClan("anna");
        SendRequest("anna", new ClanCheckInRequest());
        // Both extremes come from the client and must not be taken at face value. Added as they
        // are, they would give more than two billion points instead of the 3100 expected below,
        // which include the check-in.
        foreach (int points in (int[])[int.MaxValue, -500])
            ReportPoints("anna", points);
        Assert.Equal(3100, Read("anna").Member.ClanPoints);
        // One request claims one award, and the reply holds the running total: 1, then 2. With
        // 3100 points the third request finds nothing more to claim and gets ReachedLimit.
        Assert.Equal(1, server.AskClan("anna", new ClaimClanPointAwardRequest()).ClaimedAwardCount);
        Assert.Equal(2, server.AskClan("anna", new ClaimClanPointAwardRequest()).ClaimedAwardCount);
        Assert.Equal(ClanStatusCode.ReachedLimit, SendRequest("anna", new ClaimClanPointAwardRequest()));
    }

    /// <summary>
    /// Lets a player ask for an item and returns the id that a giver needs. The id is looked up in
    /// the clan's list by the player who asked, so the player must be in a clan and still be
    /// allowed to ask that day.
    /// </summary>
    string AskForAid(string player, ClanAidType item)
    {
        Assert.Equal(ClanStatusCode.Ok, SendRequest(player, new AskClanAidRequest { Item = item }));
        return server.AskClan(player, new ReadClanAidRequest()).AskedItems.Find(aid => aid.PlayerId == player)!.Id;
    }

    [Fact]
    public void Clan_aid_is_given_by_one_other_member_and_claimed_once()
    {
        server.JoinClan("anna", "bert");
        GiveClanAidRequest gift = new() { AidId = AskForAid("anna", ClanAidType.Gold2000) };
        // The elements are evaluated from left to right, so the order matters. Anna cannot serve
        // her own request, bert can, and his second attempt comes too late. Anna gets the same
        // status as a late giver.
        Assert.Equal(
            [ClanStatusCode.AidAlreadyGiven, ClanStatusCode.Ok, ClanStatusCode.AidAlreadyGiven],
            new[] { SendRequest("anna", gift), SendRequest("bert", gift), SendRequest("bert", gift) }
        );
        Assert.Equal(ClanAidType.Gold2000, server.AskClan("anna", new ClaimClanAidRequest()).Item);
        // The first claim has used up the gift, so nothing is left to claim.
        Assert.Equal(ClanStatusCode.InvalidRequest, SendRequest("anna", new ClaimClanAidRequest()));
    }

    [Fact]
    public void Clan_aid_that_was_not_claimed_can_still_be_claimed_in_the_next_clan()
    {
        server.JoinClan("anna", "bert");
        // AskForAid runs while the request is being built, so bert has asked before anna gives. He
        // then leaves without having claimed the item.
        SendRequest("anna", new GiveClanAidRequest { AidId = AskForAid("bert", ClanAidType.Crystal1) });
        SendRequest("bert", new LeaveClanRequest());
        server.CreateClan("bert");
        // The claim names neither a clan nor an aid id. The gift must therefore belong to the
        // player and outlive his membership in the clan where he got it.
        Assert.Equal(ClanAidType.Crystal1, server.AskClan("bert", new ClaimClanAidRequest()).Item);
    }

    [Fact]
    public void Everything_with_a_daily_limit_in_a_clan_is_possible_again_every_day()
    {
        server.CreateClan("anna", "Comets");
        server.JoinClan("anna", "bert");
        // SendRequest needs a request type with a known reply, but the list below mixes several
        // types under their common base class. This variant accepts the base class.
        ClanStatusCode Try(string player, ClanBaseRequest request) =>
            (ClanStatusCode)server.AskClan(player, request).Status;
        (ClanBaseRequest Action, int TimesPerDay)[] actions =
        [
            (new ClanCheckInRequest(), 1),
            (new DonateToClanRequest(), 1),
            (new ClaimVipClanPointsRequest { VipLevel = 3 }, 1),
            (new RenewClanMarketRequest(), 3),
            (new FillClanTreasuryRequest { Amount = 50 }, 3),
            (new CreditBoughtClanGoldRequest { Amount = 10_000 }, 2),
        ];
        // Members can give more items a day than others can ask for, so a limit that never ends shows after a week.
        for (int day = 0; day < 7; day++)
        {
            // The same request objects are sent again and again. They carry no DealId of their
            // own, so each sending must count as a new action and not as a repetition.
            foreach ((ClanBaseRequest action, int timesPerDay) in actions)
            {
                // The day is part of the compared values, so a failure message tells on which day
                // a limit went wrong.
                for (int time = 0; time < timesPerDay; time++)
                    Assert.Equal((day, ClanStatusCode.Ok), (day, Try("anna", action)));
                // One attempt more than allowed must fail. For the market this means three
                // renewals with Ok and a fourth with ReachedLimit.
                Assert.Equal((day, ClanStatusCode.ReachedLimit), (day, Try("anna", action)));
            }
            AskClanAidRequest wish = new() { Item = ClanAidType.Gold2000 };
            Assert.Equal((day, ClanStatusCode.Ok), (day, Try("anna", wish)));
            string id = server
                .AskClan("bert", new ReadClanAidRequest())
                .AskedItems.Find(static aid => aid.PlayerId == "anna")!
                .Id;
            // Asking, giving and claiming are all finished before anna asks again. The refusal
            // below therefore comes from the daily limit and not from a request that is still
            // open.
            Assert.Equal((day, ClanStatusCode.Ok), (day, Try("bert", new GiveClanAidRequest { AidId = id })));
            Assert.Equal((day, ClanStatusCode.Ok), (day, Try("anna", new ClaimClanAidRequest())));
            Assert.Equal((day, ClanStatusCode.ReachedLimit), (day, Try("anna", wish)));
            server.Clock.Move(TimeSpan.FromDays(1));
        }
    }

    [Fact]
    public void Clan_deal_whose_response_was_lost_is_executed_once()
    {
        server.CreateClan("anna", "Comets");
        // The id lets the server recognize the deal when the player asks about it again.
        DonateToClanRequest donation = new() { DealId = "1" };
        Assert.Equal(ClanStatusCode.Ok, SendRequest("anna", donation));
        server.Restart();
        // The same deal is sent once more, now as a question about its outcome. The restart in
        // between means that the server must have stored the outcome with the deal.
        donation.IsOutcomeRequest = true;
        Assert.Equal(ClanStatusCode.Ok, SendRequest("anna", donation));
        // The treasury holds the worth of one donation step. Had the question been executed as a
        // second donation, it would hold more.
        Assert.Equal(ClanRules.ConvertToTreasuryGold(ClanRules.DonationStep), Read("anna").Clan!.TreasuryGold);
    }

    /// <summary>The request may arrive later than the one that asks for its outcome.</summary>
    [Fact]
    public void Clan_deal_that_the_server_did_not_know_when_asked_for_its_outcome_is_never_executed()
    {
        server.CreateClan("anna");
        // The question about the outcome comes first, and the server does not know deal "2". It
        // must remember that it has said no.
        ClanCheckInRequest late = new() { DealId = "2", IsOutcomeRequest = true };
        Assert.NotEqual(ClanStatusCode.Ok, SendRequest("anna", late));
        // Now the delayed request itself arrives. Executing it would contradict the answer that
        // the player already has.
        late.IsOutcomeRequest = false;
        Assert.NotEqual(ClanStatusCode.Ok, SendRequest("anna", late));
        // Two later deals succeed in between. They must not push the refused deal out of the
        // server's memory, so it is tried once more after them.
        foreach (string next in (string[])["3", "4"])
            Assert.Equal(
                ClanStatusCode.Ok,
                SendRequest("anna", new CreditBoughtClanGoldRequest { Amount = 1, DealId = next })
            );
        Assert.NotEqual(ClanStatusCode.Ok, SendRequest("anna", late));
        // The status alone could hide a check-in that was carried out, so the test also verifies
        // that today's is still available.
        Assert.True(Read("anna").CanCheckIn);
        // Deal ids come from the client, so their length must be limited. One with 5000 characters
        // is refused.
        Assert.Equal(
            ClanStatusCode.InvalidRequest,
            SendRequest("anna", new ClanCheckInRequest { DealId = new string('x', 5000) })
        );
    }

    [Fact]
    public void Absent_leader_is_replaced_by_the_most_active_member()
    {
        server.CreateClan("anna", "Comets");
        foreach (string name in (string[])["bert", "cleo"])
            server.JoinClan("anna", name);
        // The check-in gives cleo points, while bert has none. This makes her the more active of
        // the two candidates.
        SendRequest("cleo", new ClanCheckInRequest());
        server.Clock.Move(TimeSpan.FromDays(29));
        // After 29 days the leader keeps her role. This read is also her last request before the
        // next 31 days pass.
        Assert.Equal("anna", Read("anna").LeaderName);
        server.Clock.Move(TimeSpan.FromDays(31));
        // Both candidates appear again after the long pause, so neither of them is as absent as
        // the leader.
        Read("bert");
        Read("cleo");
        server.Clock.Move(TimeSpan.FromMinutes(10));
        Assert.Equal("cleo", Read("bert").LeaderName);
        // The old leader is not removed from the clan but becomes deputy, and a letter tells her.
        // The newest letter is the first in the list.
        Assert.Equal(ClanRole.Deputy, Read("anna").Member.Role);
        Assert.Equal("mail_clan_away", server.ReadMail("anna")[0].Text);
    }

    [Fact]
    public void Join_fee_is_refunded_unless_the_clan_accepts_the_player()
    {
        // The spread runs through the query at once, so each clan is created exactly one time and
        // the ids are in the order anna, bert, cleo.
        int[] clans =
        [
            .. ((string[])["anna", "bert", "cleo"]).Select(name =>
            {
                SendRequest(
                    name,
                    new CreateClanRequest
                    {
                        Clan = new() { Name = name, JoinFee = 20_000 },
                    }
                );
                return Read(name).Clan!.Id;
            }),
        ];
        // The request does not say which fee the player has seen, so it is refused. Nobody can be
        // charged a fee that he was not shown.
        Assert.Equal(
            ClanStatusCode.InvalidRequest,
            SendRequest("dora", new AskToJoinClanRequest { ClanId = clans[0] })
        );
        foreach (int clan in clans)
            Assert.Equal(
                ClanStatusCode.Ok,
                SendRequest("dora", new AskToJoinClanRequest { ClanId = clan, SeenJoinFee = 20_000 })
            );
        // Each call really sends a withdrawal, so it changes the server's state. In the pair below
        // the first call takes back the open request and the second finds none.
        bool TakesBack(int clan) => server.AskClan("dora", new WithdrawJoinRequestRequest { ClanId = clan }).HasPaidFee;
        // IsAccepted is not set, so this is a refusal and dora's first fee comes back. She then
        // pays anna's clan again, to withdraw the second request herself.
        SendRequest("anna", new AnswerJoinRequestRequest { PlayerId = "dora" });
        SendRequest("dora", new AskToJoinClanRequest { ClanId = clans[0], SeenJoinFee = 20_000 });
        Assert.Equal((true, false), (TakesBack(clans[0]), TakesBack(clans[0])));
        // Bert is the only member of his clan, so leaving dissolves it while dora's request is
        // open. That must return her fee too.
        SendRequest("bert", new LeaveClanRequest());
        SendRequest("cleo", new AnswerJoinRequestRequest { PlayerId = "dora", IsAccepted = true });
        Assert.False(TakesBack(clans[2]));
        List<MailMessage> letters = server.ReadMail("dora");
        // Dora has paid four times. Three fees come back by mail, for the refusal, the withdrawal
        // and the dissolved clan. The fourth went into cleo's treasury when she accepted.
        Assert.Equal([20_000, 20_000, 20_000], letters.SelectMany(static letter => letter.ItemAmounts));
        Assert.Equal(ClanRules.ConvertToTreasuryGold(20_000), Read("cleo").Clan!.TreasuryGold);
    }

    /// <summary>
    /// Players learn why their clan or rank has changed, but get no mail about what they did themselves.
    /// </summary>
    [Fact]
    public void Mail_reports_refused_and_accepted_join_requests_and_rank_changes()
    {
        // The newest letter comes first, so the expected lists below read backwards in time.
        string[] Letters(string player) => [.. server.ReadMail(player).Select(static letter => letter.Text)];
        server.CreateClan("anna", "Comets");
        server.CreateClan("cleo", "Meteors");
        int comets = Read("anna").Clan!.Id;
        int meteors = Read("cleo").Clan!.Id;
        SendRequest("bert", new AskToJoinClanRequest { ClanId = comets });
        SendRequest("bert", new WithdrawJoinRequestRequest { ClanId = comets });
        // Bert withdrew the request himself, so he gets no mail about it.
        Assert.Empty(Letters("bert"));
        SendRequest("bert", new AskToJoinClanRequest { ClanId = comets });
        SendRequest("anna", new AnswerJoinRequestRequest { PlayerId = "bert" });
        Assert.Equal(["mail_clan_refused_text"], Letters("bert"));

        // Bert still has an open request to the Meteors when he joins the Comets. The final list
        // of letters shows that its end is not reported to him.
        SendRequest("bert", new AskToJoinClanRequest { ClanId = meteors });
        server.JoinClan("anna", "bert");
        // Member is set twice. The repetition succeeds but changes nothing, so two letters about
        // ranks are expected and not three.
        foreach (ClanRole role in (ClanRole[])[ClanRole.Deputy, ClanRole.Member, ClanRole.Member])
            Assert.Equal(
                ClanStatusCode.Ok,
                SendRequest("anna", new ChangeClanRoleRequest { PlayerId = "bert", Role = role })
            );
        Assert.Equal(
            ["mail_clan_MEMBER", "mail_clan_SUBLEADER", "clan_welcome", "mail_clan_refused_text"],
            Letters("bert")
        );
    }

    /// <summary>A simulated player with more points never leaves, but must not become the leader.</summary>
    [Fact]
    public void Deleted_leader_is_replaced_by_a_real_member_who_stays_leader_when_he_is_paid_for_the_month()
    {
        int clan = server.JoinClan("anna", "bert");
        // The simulated player is put into the clan directly in the server's registry. With 50,000
        // points against bert's 500 he would win any choice made by points alone.
        server.RunInTurn<Server.ClanRegistry>(clans =>
        {
            Server.ClanPlayer simulated = clans.GetPlayer(Server.SimulatedPlayer.CreateId(290));
            clans.Admit(clans.Get(clan), simulated);
            clans.AddPoints(clans.Get(clan), simulated, 50_000);
            clans.AddPoints(clans.Get(clan), clans.GetPlayer("bert"), 500);
        });
        server.Clock.Move(TimeSpan.FromDays(31));
        // Anna shows up after the 31 days, so that her deletion and not her long absence is the
        // reason for a new leader.
        Read("anna");
        server.Ask<BaseResponse>("anna", new DeleteAccountRequest());
        // The gold shows that bert has been paid for the past month. His role is read after that,
        // because the payment must not undo his promotion.
        Assert.NotEqual(0, Read("bert").Member.ClanGold);
        Assert.Equal(ClanRole.Leader, Read("bert").Member.Role);
        Assert.Single(server.ReadMail("bert"), static letter => letter.Text == "mail_clan_handed");
    }

    [Fact]
    public void Clan_gold_is_bought_earned_and_spent_at_the_prices_of_the_server()
    {
        Assert.Equal(
            ClanStatusCode.NotEnoughGold,
            SendRequest("anna", new BuyClanMarketItemRequest { Item = ClanMarketItem.Crystal1 })
        );
        // Anna is in no clan during this whole test. Her own clan gold can be bought and spent
        // without one, but filling a treasury at the end needs a clan.
        Assert.Equal(ClanStatusCode.Ok, SendRequest("anna", new CreditBoughtClanGoldRequest { Amount = 1000 }));
        Assert.Equal(
            ClanStatusCode.InvalidRequest,
            SendRequest("anna", new CreditBoughtClanGoldRequest { Amount = -1 })
        );
        Assert.Equal(
            ClanStatusCode.ReachedLimit,
            SendRequest("anna", new CreditBoughtClanGoldRequest { Amount = int.MaxValue })
        );
        Assert.Equal(
            ClanStatusCode.Ok,
            SendRequest("anna", new BuyClanMarketItemRequest { Item = ClanMarketItem.Skin13 })
        );
        Assert.Equal(
            ClanStatusCode.InvalidRequest,
            SendRequest("anna", new BuyClanMarketItemRequest { Item = (ClanMarketItem)99 })
        );
        // 1000 gold minus 300 for the skin leaves 700. The refused purchases and credits must not
        // have changed the balance.
        Assert.Equal(700, Read("anna").Member.ClanGold);
        Assert.Equal(ClanStatusCode.NotInClan, SendRequest("anna", new FillClanTreasuryRequest { Amount = 5 }));
    }

    [Fact]
    public void A_clan_pass_doubles_points_for_the_week_that_was_paid()
    {
        server.CreateClan("anna", "Comets");
        Assert.Equal(ClanStatusCode.Ok, SendRequest("anna", new StartClanPassRequest { PurchaseId = "1" }));
        long end = Read("anna").Member.PassEndTime;
        // The same purchase id means a repeated request: it is answered with Ok, but the end of
        // the pass must not move.
        Assert.Equal(ClanStatusCode.Ok, SendRequest("anna", new StartClanPassRequest { PurchaseId = "1" }));
        Assert.Equal(end, Read("anna").Member.PassEndTime);
        // A new purchase id is a second payment. Its days are added to the old end and not counted
        // from now, so the player loses nothing by buying early.
        SendRequest("anna", new StartClanPassRequest { PurchaseId = "2" });
        Assert.Equal(
            TimeSpan.FromDays(ClanRules.PassDays),
            TimeSpan.FromMilliseconds(Read("anna").Member.PassEndTime - end)
        );
        SendRequest("anna", new ClanCheckInRequest());
        Assert.Equal(2 * ClanRules.PointsPerDailyAction, Read("anna").Member.ClanPoints);
        Assert.Equal(2 * ClanRules.PointsPerDailyAction, Read("anna").Clan!.Points);
    }

    [Fact]
    public void Leader_can_edit_the_clan_but_not_its_name_or_treasury()
    {
        int clan = server.CreateClan("anna", "Comets");
        EditClanRequest edit = new()
        {
            Clan = new()
            {
                Name = "Others",
                Description = "We fly <b>fast",
                Emblem = 99,
                RequiredLevel = 47,
                TreasuryGold = 1000,
            },
        };
        Assert.True(server.AskClan("anna", edit).HasNewEmblem);
        // Bert is not in the clan, so this also shows what outsiders can read.
        ClanInfo edited = server.AskClan("bert", new ReadFullClanInfoRequest { ClanId = clan }).Clan;
        // The name and the treasury keep their old values. Emblem 99 is reduced to the highest one
        // allowed, level 47 becomes 40, and the unclosed tag in the description is stored
        // unchanged.
        Assert.Equal(
            ("Comets", "We fly <b>fast", 2 * ClanRules.CommonEmblemCount - 1, 40, 0),
            (edited.Name, edited.Description, edited.Emblem, edited.RequiredLevel, edited.TreasuryGold)
        );
    }

    [Fact]
    public void Player_can_join_a_clan_only_at_its_level_and_become_an_elder_only_by_his_points()
    {
        int clan = server.CreateClan("anna");
        SendRequest("anna", new EditClanRequest { Clan = new() { RequiredLevel = 40 } });
        // Level 39 is one too low and 40 is just enough. The player sends his level with the
        // request.
        Assert.Equal(
            [ClanStatusCode.ConditionsNotMet, ClanStatusCode.Ok],
            new[] { 39, 40 }.Select(level =>
                SendRequest("bert", new AskToJoinClanRequest { ClanId = clan, CampaignLevel = level })
            )
        );
        SendRequest("anna", new AnswerJoinRequestRequest { PlayerId = "bert", IsAccepted = true });
        Assert.Equal(ClanStatusCode.NotAllowed, SendRequest("bert", new EditClanRequest()));
        // Even the leader cannot make bert an elder, because he has collected no points.
        Assert.Equal(
            ClanStatusCode.ConditionsNotMet,
            SendRequest("anna", new ChangeClanRoleRequest { PlayerId = "bert", Role = ClanRole.Elder })
        );
    }

    /// <summary>
    /// The status is ignored, so a refused report becomes visible only in the points or rewards
    /// that a test checks later.
    /// </summary>
    void ReportPoints(string player, int points) =>
        SendRequest(player, new ReportClanPointsRequest { Source = ClanPointSource.WeeklyQuest, Points = points });

    [Fact]
    public void Monthly_reward_is_paid_once_even_to_a_member_who_was_absent_when_the_month_ended()
    {
        // A fixed date makes the month's end predictable. 18 days after 10 March it is 28 March,
        // so a clan month ends before the calendar month does.
        server.SkipTo(new(2028, 3, 10, 12, 0, 0));
        server.CreateClan("anna");
        ReportPoints("anna", 3000);
        Assert.Null(Read("anna").LastMonthReward);

        server.Clock.Move(TimeSpan.FromDays(18));
        // This check-in belongs to the new month and comes before the first look at the old
        // reward. It must neither replace nor increase the 3000 points that are to be paid.
        SendRequest("anna", new ClanCheckInRequest());
        // The reward is shown again on the second read, but the gold below is still 30, so showing
        // it does not pay it again.
        for (int time = 0; time < 2; time++)
            Assert.Equal(30, Read("anna").LastMonthReward!.ClanGold);
        Assert.Equal(30, Read("anna").Member.ClanGold);

        server.Clock.Move(TimeSpan.FromDays(36));
        // The check-in earned 1 gold. It is shown on one read and gone on the next, but it stays
        // in the balance: 30 + 1 = 31.
        Assert.Equal(1, Read("anna").LastMonthReward!.ClanGold);
        Assert.Null(Read("anna").LastMonthReward);
        Assert.Equal(31, Read("anna").Member.ClanGold);
        Assert.Equal([1, 30], Read("anna").EarlierRewards.Select(static month => month.ClanGold));
    }

    [Fact]
    public void Points_of_an_earlier_month_do_not_reduce_the_share_of_other_members()
    {
        server.SkipTo(new(2028, 3, 10, 12, 0, 0));
        server.JoinClan("anna", "bert");
        ReportPoints("bert", 3000);
        server.Clock.Move(TimeSpan.FromDays(31));
        ReportPoints("anna", 500);
        server.Clock.Move(TimeSpan.FromDays(31));
        ClanMonthReward last = Read("anna").LastMonthReward!;
        // Anna's 500 points are all that counts for her month, so she has 5 of 5 gold. If bert's
        // 3000 older points were included, her share would be 500 of 3500, one seventh.
        Assert.Equal((5, 5, 1f), (last.ClanGold, last.TotalClanGold, last.Share));
    }

    [Fact]
    public void Deleting_a_player_removes_his_empty_clan_and_his_open_join_requests()
    {
        // Each string serves as the leader's id and as the name of his clan.
        foreach (string name in (string[])["Comets", "Meteors"])
            server.CreateClan(name, name);
        int clan = Read("Comets").Clan!.Id;
        SendRequest("bert", new AskToJoinClanRequest { ClanId = clan });
        server.Ask<BaseResponse>("bert", new DeleteAccountRequest());
        // This leader is the only member, so the search below must no longer find his clan.
        server.Ask<BaseResponse>("Meteors", new DeleteAccountRequest());
        Assert.Empty(server.AskClan("Comets", new ReadClanMembersRequest()).JoinRequests);
        Assert.Empty(server.AskClan("Comets", new SearchClanRequest { ClanName = "Meteors" }).Clans);
    }
}
