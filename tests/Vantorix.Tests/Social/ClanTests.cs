using System.Numerics;

namespace Vantorix.Tests;

public class ClanTests : GameTest
{
    static ReadClanInfoResponse Read(TestServer server, string player) =>
        server.AskClan(player, new ReadClanInfoRequest { Name = player });

    static ClanStatusCode SendRequest<TReply>(TestServer server, string player, ClanRequest<TReply> request)
        where TReply : ClanBaseResponse => (ClanStatusCode)server.AskClan(player, request).Status;

    [Fact]
    public void Clan_can_be_created_joined_managed_and_left()
    {
        using TestServer server = new();
        Assert.Equal(
            ClanStatusCode.Ok,
            SendRequest(server, "anna", new CreateClanRequest { Clan = new() { Name = "<Comets>" } })
        );
        Assert.Equal(
            ClanStatusCode.ClanNameTaken,
            SendRequest(server, "bert", new CreateClanRequest { Clan = new() { Name = "COMETS" } })
        );
        int clan = Read(server, "anna").Clan!.Id;

        Read(server, "bert");
        Assert.Equal(ClanStatusCode.Ok, SendRequest(server, "bert", new AskToJoinClanRequest { ClanId = clan }));
        Assert.Equal(
            ClanStatusCode.NotInClan,
            SendRequest(server, "bert", new AnswerJoinRequestRequest { PlayerId = "bert", IsAccepted = true })
        );
        server.Restart();
        Assert.Equal("bert", server.AskClan("anna", new ReadClanMembersRequest()).JoinRequests.Single().Name);
        Assert.Equal(
            ClanStatusCode.Ok,
            SendRequest(server, "anna", new AnswerJoinRequestRequest { PlayerId = "bert", IsAccepted = true })
        );
        Assert.Equal(2, Read(server, "bert").Clan!.MemberCount);

        // He can leave and return.
        Assert.Equal(ClanStatusCode.Ok, SendRequest(server, "bert", new LeaveClanRequest()));
        Assert.Equal(ClanStatusCode.Ok, SendRequest(server, "bert", new AskToJoinClanRequest { ClanId = clan }));
        SendRequest(server, "anna", new AnswerJoinRequestRequest { PlayerId = "bert", IsAccepted = true });
        Assert.Equal(2, Read(server, "bert").Clan!.MemberCount);
        server.SetCard("bert", new() { Name = "bert", ClanName = "The best" });
        Assert.Equal(
            "Comets",
            server.Ask<ReadPlayerCardResponse>("anna", new ReadPlayerCardRequest { PlayerId = "bert" }).Card!.ClanName
        );
        Assert.Equal(
            ClanStatusCode.Ok,
            SendRequest(server, "anna", new EditClanRequest { Clan = new() { Emblem = 3 } })
        );
        server.SetCard("bert", new() { Name = "bert" });
        Assert.Equal(
            3,
            server.Ask<ReadPlayerCardResponse>("anna", new ReadPlayerCardRequest { PlayerId = "bert" }).Card!.ClanEmblem
        );
        Assert.NotEqual(
            "",
            server
                .Ask<ReadPlayerCardResponse>(
                    "anna",
                    new ReadPlayerCardRequest { PlayerId = Vantorix.Server.SimulatedPlayer.CreateId(5) }
                )
                .Card!.ClanName
        );

        Assert.Equal(
            ClanStatusCode.NotAllowed,
            SendRequest(server, "bert", new KickMemberRequest { PlayerId = "anna" })
        );
        Assert.Equal(ClanStatusCode.LeaderCannotLeave, SendRequest(server, "anna", new LeaveClanRequest()));
        Assert.Equal(
            ClanStatusCode.Ok,
            SendRequest(server, "anna", new ChangeClanRoleRequest { PlayerId = "bert", Role = ClanRole.Leader })
        );
        Assert.Equal(ClanStatusCode.Ok, SendRequest(server, "anna", new LeaveClanRequest()));
        Assert.Null(Read(server, "anna").Clan);
        Assert.Equal("bert", Read(server, "bert").LeaderName);
        Assert.Equal(ClanStatusCode.Ok, SendRequest(server, "bert", new LeaveClanRequest()));
        Assert.Equal(
            ClanStatusCode.ClanNotFound,
            SendRequest(server, "anna", new AskToJoinClanRequest { ClanId = clan })
        );
    }

    /// <summary>
    /// The clan screen requests it, but the player leaves before the response, which arrives while the next battle
    /// loads.
    /// </summary>
    [Fact]
    public void Late_clan_reward_is_not_shown_during_a_battle()
    {
        TestBattle.Begin(3);
        Scenes.Load(BattleMode.Campaign.LoadingScene);
        World.RunFrame();
        ClanDeals.ShowRewards(new RewardList().AddGranted(RewardType.ShipPiece, 7));
        TestServer.RunUntil(static () => Scenes.ActiveName == BattleMode.Campaign.Scene);
        Run(1);
        Assert.False(RewardPopup.Instance.IsOpen);
        Scenes.Load("CampaignMap");
        Run(1);
        Assert.True(RewardPopup.Instance.IsOpen);
    }

    /// <summary>The leader repeats the request, because the first response was lost.</summary>
    [Fact]
    public void Repeated_request_for_one_more_clan_place_is_charged_once()
    {
        using TestServer server = new();
        server.CreateClan("anna", "Comets");
        SendRequest(server, "anna", new FillClanTreasuryRequest { Amount = 100 });
        ReadClanInfoResponse before = Read(server, "anna");
        int size = before.Clan!.MaxMemberCount + 1;
        for (int press = 0; press < 2; press++)
            Assert.Equal(ClanStatusCode.Ok, SendRequest(server, "anna", new ExpandClanRequest { Size = size }));
        ClanInfo after = Read(server, "anna").Clan!;
        Assert.Equal((size, 100 - before.ExpansionCost), (after.MaxMemberCount, after.TreasuryGold));
    }

    [Theory]
    [InlineData("Comets", "clan_join_withdraw", 1)]
    [InlineData("Foxes", "btn_join", 2)]
    public void Second_tap_on_a_row_does_not_undo_the_first_but_may_act_on_the_next_row(
        string name,
        string text,
        int heard
    )
    {
        ScriptedInput hand = new();
        Input.Source = hand;
        ListRow row = Templates
            .Create("UI/ListRow", parent: new GameObject("List").Add<Canvas>().Transform)
            .Get<ListRow>()!;
        int done = 0;
        row.Show(
            new(
                null,
                "Comets",
                "",
                new(
                    "btn_join",
                    () =>
                    {
                        done++;
                        row.Show(new(null, name, "", new(text, () => done++)));
                    }
                )
            )
        );
        for (int tap = 0; tap < 2; tap++)
        {
            hand.Click(row.FirstButton.GetTapPoint());
            hand.RunSteps(24);
        }
        Assert.Equal(heard, done);
    }

    /// <summary>Starts the game of a player without a clan, and opens the clan screen.</summary>
    static ClanScreen OpenClanScreen(TestServer server)
    {
        server.Connect();
        Scenes.Load("Clan");
        World.RunFrame();
        ClanScreen screen = GameObject.FindFirst<ClanScreen>()!;
        TestServer.RunUntil(() => screen.NoClanPanel.IsActiveSelf);
        return screen;
    }

    /// <summary>Also creates a clan, and opens its page.</summary>
    static ClanScreen CreateClan(TestServer server)
    {
        ClanScreen screen = OpenClanScreen(server);
        server.CreateClan();
        ClanScreen.ReloadIfOpen();
        TestServer.RunUntil(() => screen.OwnClanPage.IsActiveSelf);
        return screen;
    }

    [Fact]
    public void Clan_card_stays_open_if_the_player_cannot_join_yet()
    {
        using TestServer server = new();
        OpenClanScreen(server);
        server.CreateClan("anna", "Comets");
        ClanInfoPopup.OpenClanOf("anna");
        TestServer.RunUntil(static () =>
            ClanInfoPopup.HasInstance && ClanInfoPopup.Instance.ActionButton.CanBeClicked(0)
        );
        // Anna's player card leads back to the card of her clan, which is still open.
        ClanInfoPopup.OpenClanOf("anna");
        TestServer.Run(1);
        Assert.Single(ClanInfoPopup.Instance.MemberContainer.GetAllInChildren<ListRow>());
        ClanInfoPopup.Instance.ActionButton.Click();
        Run(1);
        Assert.Equal(
            (true, Localizer.Localize(LocalizationKey.msg_pass_x_lv_campaign_first, HomeEntries.Clan.UnlockLevel - 1)),
            (ClanInfoPopup.HasInstance, ToastManager.Instance.MessageText.Value)
        );
    }

    [Fact]
    public void Clan_screen_opens_the_new_clan_even_if_the_mailbox_has_reported_it_before()
    {
        using TestServer server = new();
        ClanScreen screen = OpenClanScreen(server);
        server.CreateClan("anna");
        OwnClan.Store("Clan of anna", 0);
        server.JoinClan("anna");
        TestServer.RunUntil(() => screen.OwnClanPage.IsActiveSelf);
    }

    /// <summary>The server reports it only once, except during the last days of a month.</summary>
    [Theory]
    [InlineData(true, 26)]
    [InlineData(false, 26)]
    [InlineData(true, 20)]
    public void Monthly_clan_result_is_shown_once_and_on_other_pages_of_the_clan_screen_too(bool isComing, int days)
    {
        using TestServer server = new();
        DateTime now = server.Clock.UtcNow;
        server.Clock.Move(new DateTime(now.Year + 1, 3, 10, 12, 0, 0, DateTimeKind.Utc) - now);
        ClanScreen screen = OpenClanScreen(server);
        server.CreateClan();
        TestServer.SendAndWait(new ClanCheckInRequest());
        ClanScreen.ReloadIfOpen();
        TestServer.RunUntil(() => screen.OwnClanPage.IsActiveSelf);
        ClanScreen.OpenAidPage();
        TestServer.RunUntil(() => !screen.OwnClanPage.IsActiveSelf);
        server.Clock.Move(TimeSpan.FromDays(days));
        if (isComing)
            ClanScreen.ReloadIfOpen();
        TestServer.RunUntil(static () => ClanMonthlyRewardPopup.HasInstance);
        Assert.Equal("1", ClanMonthlyRewardPopup.Instance.OwnShareText.Value);
        ClanMonthlyRewardPopup.Instance.Hide();
        TestServer.Run(1);
        ClanScreen.ReloadIfOpen();
        TestServer.Run(1);
        Assert.False(ClanMonthlyRewardPopup.HasInstance);
    }

    [Fact]
    public void Daily_attendance_is_available_again_at_midnight_while_the_clan_page_is_open()
    {
        using TestServer server = new();
        ClanScreen screen = OpenClanScreen(server);
        server.CreateClan();
        TestServer.SendAndWait(new ClanCheckInRequest());
        ClanScreen.ReloadIfOpen();
        TestServer.RunUntil(() => screen.OwnClanPage.IsActiveSelf && !screen.CheckInButton.Interactable);
        server.Clock.Move(TimeSpan.FromDays(1));
        TestServer.RunUntil(() => screen.CheckInButton.Interactable);
    }

    /// <summary>
    /// The loaded member list and the clan page show no error. Only the reopened list does, because it cannot be
    /// loaded.
    /// </summary>
    [Fact]
    public void Lost_response_shows_no_error_over_content_that_is_already_loaded()
    {
        using TestServer server = new();
        ClanScreen screen = CreateClan(server);
        screen.Tabs[1].Button.Click();
        TestServer.RunUntil(() => screen.RowContainer.GetAllInChildren<ListRow>().Count > 1);
        ServerLink.Close();
        List<string> told = [];
        foreach (int page in new[] { 1, 0, 1 })
        {
            if (told.Count > 0)
                screen.Tabs[page].Button.Click();
            screen.RefreshOwnClan();
            TestServer.Run(0.5f);
            told.Add(screen.NoticeText.Value);
        }
        Assert.Equal(["", "", Localizer.Localize("msg_check_internet")], told);
    }

    [Fact]
    public void Reloaded_clan_page_keeps_its_scroll_position_and_another_page_starts_at_the_top()
    {
        using TestServer server = new();
        ClanScreen screen = CreateClan(server);
        screen.Tabs[3].Button.Click();
        Settle();
        screen.ListPage.Get<ScrollRect>()!.ScrollPosition = Vector2.Zero;
        float end = Settle();
        Assert.True(end > 200);
        ClanScreen.ReloadIfOpen();
        Assert.Equal(end, Settle(), 1f);
        screen.Tabs[2].Button.Click();
        Assert.Equal(0, Settle(), 1f);

        float Settle()
        {
            TestServer.RunUntil(() => screen.RowContainer.GetAllInChildren<ListRow>().Count > 9);
            Run(0.5f);
            return screen.RowContainer.Get<UIRect>()!.AnchoredPosition.Y;
        }
    }

    [Fact]
    public void Leader_can_write_to_the_whole_clan_once_it_has_another_member()
    {
        using TestServer server = new();
        ClanScreen screen = CreateClan(server);
        screen.Tabs[1].Button.Click();
        ListRow[] Rows() => [.. screen.RowContainer.GetAllInChildren<ListRow>()];
        TestServer.RunUntil(() => Rows().Length == 2);
        Assert.False(Rows()[0].SecondButton.GameObject.IsActiveSelf);

        Read(server, "anna");
        int clan = TestServer.SendAndWait(new ReadClanInfoRequest()).Clan!.Id;
        SendRequest(server, "anna", new AskToJoinClanRequest { ClanId = clan });
        TestServer.SendAndWait(new AnswerJoinRequestRequest { PlayerId = "anna", IsAccepted = true });
        ClanScreen.ReloadIfOpen();
        TestServer.RunUntil(() => Rows().Length == 3 && Rows()[0].SecondButton.GameObject.IsActiveSelf);
    }

    [Fact]
    public void Join_requests_keep_their_places_while_the_leader_answers_several_of_them()
    {
        using TestServer server = new();
        ClanScreen screen = CreateClan(server);
        int clan = TestServer.SendAndWait(new ReadClanInfoRequest()).Clan!.Id;
        foreach (string name in (string[])["anna", "bert", "carl"])
        {
            Read(server, name);
            SendRequest(server, name, new AskToJoinClanRequest { ClanId = clan });
        }
        screen.Tabs[1].Button.Click();
        ListRow? Row(int place) => screen.RowContainer.GetAllInChildren<ListRow>().ElementAtOrDefault(place);
        TestServer.RunUntil(() => Row(4) != null);
        string last = Row(3)!.NameText.Value;
        ScriptedInput hand = new();
        Input.Source = hand;
        Vector2[] refuse = [Row(1)!.SecondButton.GetTapPoint(), Row(2)!.SecondButton.GetTapPoint()];
        for (int i = 0; i < refuse.Length; i++)
        {
            hand.Click(refuse[i]);
            TestServer.RunUntil(() =>
            {
                // Keep moving the pointer, as on the way to the next button.
                hand.Move(refuse[^1] + new Vector2(Time.Frame % 2, 0));
                return PopupManager.IsScreenFree && Row(i + 1) is { SecondButton.GameObject.IsActiveSelf: false };
            });
        }
        Input.Source = null;
        screen.Tabs[1].Button.Click();
        TestServer.RunUntil(() => Row(1)?.NameText.Value == last);
    }

    [Fact]
    public void Other_clans_keep_their_places_in_the_list_after_a_challenge()
    {
        using TestServer server = new();
        ClanScreen screen = CreateClan(server);
        foreach (string name in (string[])["anna", "bert", "carl"])
            server.CreateClan(name);
        ClanBattlePopup.Instance.Open();
        List<ListRow> Rows() => ClanBattlePopup.Instance.RowContainer.GetAllInChildren<ListRow>();
        string[] Names() => [.. Rows().Select(static row => row.NameText.Value)];
        TestServer.RunUntil(() => Names().Contains("Clan of carl"));
        string[] before = Names();
        ScriptedInput hand = new();
        Input.Source = hand;
        Rows()[2].FirstButton.Click();
        TestServer.RunUntil(() =>
        {
            hand.Move(new Vector2(100 + Time.Frame % 2, 100));
            return Rows()
                .Exists(static row => row.DescriptionText.Value == Localizer.Localize("clan_battle_no_answer_yet"));
        });
        Assert.Equal(before, Names());
    }

    [Fact]
    public void Find_button_in_the_clan_chat_opens_the_list_of_clans()
    {
        ProtectedData.Set(SaveKeys.CampaignLevel, HomeEntries.Clan.UnlockLevel);
        Scenes.Load("MatchHub");
        Run(1);
        ChatPopup.Show(ChatTab.Clan);
        Run(1);
        GameObject.FindFirst<ClanChatPage>()!.ClickFind();
        Run(2);
        Assert.Equal(("Clan", false), (Scenes.ActiveName, ChatPopup.IsOpen));
    }

    /// <summary>
    /// A friend's code lets players join a clan from the first start on, long before the game asks for a name.
    /// </summary>
    [Theory]
    [InlineData("")]
    [InlineData("---")]
    public void Clan_members_without_a_name_are_listed_as_players(string name)
    {
        Assert.Equal(
            "1. " + Localizer.Localize(LocalizationKey.title_player),
            ClanScreen.CreateMemberEntry(new() { Name = name }, 0).Name
        );
    }

    [Fact]
    public void Help_button_in_the_clan_chat_opens_the_page_where_members_help_each_other()
    {
        using TestServer server = new();
        CreateClan(server);
        ProtectedData.Set(SaveKeys.CampaignLevel, HomeEntries.Clan.UnlockLevel);
        ChatPopup.Show(ChatTab.Clan);
        Run(1);
        GameObject.Find("[PopupManager]/Popups/ChatPopup/Panel/Pages/Clan/Talk/Help")!.Get<Button>()!.Click();
        TestServer.RunUntil(static () =>
            GameObject
                .FindAll<ListRow>()
                .Any(static row => row.DescriptionText.Value == Localizer.Localize("clan_help_about"))
        );
    }

    [Fact]
    public void Clan_list_shows_a_sent_challenge_at_once()
    {
        using TestServer server = new();
        ClanScreen screen = CreateClan(server);
        TestServer.RunUntil(static () => OwnClanBattle.State != null);
        screen.Tabs[^1].Button.Click();
        string Choice() =>
            screen.RowContainer.GetInChildren<ListRow>() is { FirstButton: { GameObject.IsActiveSelf: true } button }
                ? button.Transform.Find("Text")!.GameObject.Get<Text>()!.Value
                : "";
        TestServer.RunUntil(() => Choice() == "Challenge");
        screen.RowContainer.GetInChildren<ListRow>()!.FirstButton.Click();
        TestServer.RunUntil(() => Choice() == "Cancel");
    }

    [Fact]
    public void Confirming_a_market_offer_does_not_buy_another_one_that_has_replaced_it()
    {
        using TestServer server = new();
        ClanScreen screen = OpenClanScreen(server);
        ProtectedData.Set(SaveKeys.Gold, 100_000);
        server.CreateClan();
        ClanScreen.ReloadIfOpen();
        TestServer.RunUntil(() => screen.OwnClanPage.IsActiveSelf);
        screen.ClickMarket();
        Run(1);
        ClanMarketOffer offer = ClanMarketOffer.All[0];
        Prize wanted = offer.Prize;
        GameObject
            .Find("[PopupManager]/Popups/ClanMarketPopup/Panel/List/Viewport/Goods/OfferCard/Buy")!
            .Get<Button>()!
            .Click();
        while (offer.Prize == wanted)
        {
            PlayerValues.WriteTimestamp("TimePointClanMarket", TrustedTime.Instance.Now);
            Run(0.1f);
        }
        ConfirmPopup.Instance.YesButton.Click();
        Run(1);
        Assert.Equal((false, 100_000), (offer.IsBought, ProtectedData.Get(SaveKeys.Gold)));
    }

    [Fact]
    public void Notification_announces_new_market_goods_while_the_game_is_in_the_background()
    {
        using TestServer server = new();
        ClanScreen screen = CreateClan(server);
        List<string> heard = [];
        BackgroundNotifier.Notify = heard.Add;
        NotificationManager.IsEnabled = true;
        _ = NotificationManager.Instance;
        screen.ClickMarket();
        Run(1);
        World.SetInBackground(true);
        PlayerValues.WriteTimestamp("TimePointClanMarket", TrustedTime.Instance.Now);
        Run(5);
        World.SetInBackground(false);
        Run(0.1f);
        Assert.Equal(
            (Localizer.Localize("notification_clan_market"), true),
            (Assert.Single(heard), ClanMarketOffer.TimeLeft > TimeSpan.Zero)
        );
    }

    [Fact]
    public void Filling_the_treasury_does_not_buy_an_offer_that_appears_before_the_response()
    {
        using TestServer server = new();
        OpenClanScreen(server);
        Rewards.Grant(RewardType.Crystal, 100, TransactionSource.None, null);
        int purse = Rewards.GetOwnedAmount(RewardType.Crystal);
        const int ChestForCrystals = 0;
        SaveData.SetInt("ClanMarket3T", ChestForCrystals);
        bool isDone = false;
        server.CreateClan();
        ClanDeals.FillTreasury.StoreAndSend(
            new() { Amount = 5 },
            _ => isDone = true,
            static problem => Assert.Fail(problem)
        );
        TestServer.RunUntil(() => isDone);
        Assert.Equal((purse, false), (Rewards.GetOwnedAmount(RewardType.Crystal), ClanMarketOffer.All[^1].IsBought));
    }

    [Fact]
    public void Member_can_give_his_last_item_but_not_more_than_he_owns()
    {
        Assert.All(
            ClanAidItem.All,
            static item =>
            {
                int owned = Rewards.GetOwnedAmount(item.Reward);
                Rewards.AddOrRemove(item.Reward, item.Amount - owned, TransactionSource.Cheat, null);
                Assert.True(ClanAidItem.CanGive(item.Type));
                Rewards.AddOrRemove(item.Reward, -1, TransactionSource.Cheat, null);
                Assert.False(ClanAidItem.CanGive(item.Type));
            }
        );
    }

    [Fact]
    public void Clan_points_awards_and_aid_are_granted_once()
    {
        using TestServer server = new();
        server.CreateClan("anna", "Comets");
        server.JoinClan("anna", "bert");

        Assert.Equal(ClanStatusCode.Ok, SendRequest(server, "anna", new ClanCheckInRequest()));
        Assert.Equal(ClanStatusCode.ReachedLimit, SendRequest(server, "anna", new ClanCheckInRequest()));
        SendRequest(
            server,
            "anna",
            new ReportClanPointsRequest { Source = ClanPointSource.WeeklyQuest, Points = int.MaxValue }
        );
        SendRequest(
            server,
            "anna",
            new ReportClanPointsRequest { Source = ClanPointSource.WeeklyQuest, Points = -500 }
        );
        Assert.Equal(3100, Read(server, "anna").Member.ClanPoints);
        Assert.Equal(1, server.AskClan("anna", new ClaimClanPointAwardRequest()).ClaimedAwardCount);
        Assert.Equal(2, server.AskClan("anna", new ClaimClanPointAwardRequest()).ClaimedAwardCount);
        Assert.Equal(ClanStatusCode.ReachedLimit, SendRequest(server, "anna", new ClaimClanPointAwardRequest()));

        Assert.Equal(
            ClanStatusCode.Ok,
            SendRequest(server, "anna", new AskClanAidRequest { Item = ClanAidType.Gold2000 })
        );
        string wish = server.AskClan("bert", new ReadClanAidRequest()).AskedItems.Single().Id;
        Assert.Equal(
            ClanStatusCode.AidAlreadyGiven,
            SendRequest(server, "anna", new GiveClanAidRequest { AidId = wish })
        );
        Assert.Equal(ClanStatusCode.Ok, SendRequest(server, "bert", new GiveClanAidRequest { AidId = wish }));
        Assert.Equal(
            ClanStatusCode.AidAlreadyGiven,
            SendRequest(server, "bert", new GiveClanAidRequest { AidId = wish })
        );
        Assert.Equal(ClanAidType.Gold2000, server.AskClan("anna", new ClaimClanAidRequest()).Item);
        Assert.Equal(ClanStatusCode.InvalidRequest, SendRequest(server, "anna", new ClaimClanAidRequest()));

        // Aid that was not claimed before leaving the clan can be claimed in the next one.
        SendRequest(server, "bert", new AskClanAidRequest { Item = ClanAidType.Crystal1 });
        SendRequest(
            server,
            "anna",
            new GiveClanAidRequest { AidId = server.AskClan("anna", new ReadClanAidRequest()).AskedItems.Single().Id }
        );
        SendRequest(server, "bert", new LeaveClanRequest());
        server.CreateClan("bert", "Meteors");
        Assert.Equal(ClanAidType.Crystal1, server.AskClan("bert", new ClaimClanAidRequest()).Item);
    }

    [Fact]
    public void Everything_with_a_daily_limit_in_a_clan_is_possible_again_every_day()
    {
        using TestServer server = new();
        server.CreateClan("anna", "Comets");
        server.JoinClan("anna", "bert");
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
            foreach ((ClanBaseRequest action, int timesPerDay) in actions)
            {
                for (int time = 0; time < timesPerDay; time++)
                    Assert.Equal((day, ClanStatusCode.Ok), (day, Try("anna", action)));
                Assert.Equal((day, ClanStatusCode.ReachedLimit), (day, Try("anna", action)));
            }
            AskClanAidRequest wish = new() { Item = ClanAidType.Gold2000 };
            Assert.Equal((day, ClanStatusCode.Ok), (day, Try("anna", wish)));
            string id = server
                .AskClan("bert", new ReadClanAidRequest())
                .AskedItems.Find(static aid => aid.PlayerId == "anna")!
                .Id;
            Assert.Equal((day, ClanStatusCode.Ok), (day, Try("bert", new GiveClanAidRequest { AidId = id })));
            Assert.Equal((day, ClanStatusCode.Ok), (day, Try("anna", new ClaimClanAidRequest())));
            Assert.Equal((day, ClanStatusCode.ReachedLimit), (day, Try("anna", wish)));
            server.Clock.Move(TimeSpan.FromDays(1));
        }
    }

    [Fact]
    public void Clan_deal_whose_response_was_lost_is_executed_once()
    {
        using TestServer server = new();
        server.CreateClan("anna", "Comets");
        DonateToClanRequest donation = new() { DealId = "1" };
        Assert.Equal(ClanStatusCode.Ok, SendRequest(server, "anna", donation));
        server.Restart();
        donation.IsOutcomeRequest = true;
        Assert.Equal(ClanStatusCode.Ok, SendRequest(server, "anna", donation));
        Assert.Equal(ClanRules.ConvertToTreasuryGold(ClanRules.DonationStep), Read(server, "anna").Clan!.TreasuryGold);

        // A deal that the server does not know when its outcome is requested is never executed, however late it
        // arrives.
        ClanCheckInRequest late = new() { DealId = "2", IsOutcomeRequest = true };
        Assert.NotEqual(ClanStatusCode.Ok, SendRequest(server, "anna", late));
        late.IsOutcomeRequest = false;
        Assert.NotEqual(ClanStatusCode.Ok, SendRequest(server, "anna", late));
        foreach (string next in (string[])["3", "4"])
            Assert.Equal(
                ClanStatusCode.Ok,
                SendRequest(server, "anna", new CreditBoughtClanGoldRequest { Amount = 1, DealId = next })
            );
        Assert.NotEqual(ClanStatusCode.Ok, SendRequest(server, "anna", late));
        Assert.True(Read(server, "anna").CanCheckIn);
        Assert.Equal(
            ClanStatusCode.InvalidRequest,
            SendRequest(server, "anna", new ClanCheckInRequest { DealId = new string('x', 5000) })
        );
    }

    /// <summary>The server has received the first request. A second renewal would cost 20 crystals.</summary>
    [Fact]
    public void Retry_after_a_lost_response_repeats_the_same_deal()
    {
        using TestServer server = new();
        server.Connect();
        Rewards.Grant(RewardType.Gold, 10_000, TransactionSource.None, null);
        ClanMarketOffer.RenewIfExpired();
        Assert.NotNull(ClanMarketOffer.All[0].Buy());
        Rewards.Grant(RewardType.Crystal, 100, TransactionSource.None, null);
        int crystals = Rewards.GetOwnedAmount(RewardType.Crystal);
        RenewClanMarketRequest first = new() { DealId = "first" };
        bool isDone = false;
        TestServer.SendAndWait(first);
        SaveData.SetString("ClanDeal", "renew " + Convert.ToBase64String(MessageFormat.Pack(first)));
        ClanDeals.MakeDeal(ClanDeals.RenewMarket, new(), () => isDone = true);
        TestServer.RunUntil(() => isDone);
        Assert.Equal(
            (crystals - 10, false),
            (Rewards.GetOwnedAmount(RewardType.Crystal), ClanMarketOffer.All[0].IsBought)
        );
    }

    /// <summary>If one response was lost, the rewards of two deals can arrive almost together.</summary>
    [Fact]
    public void Rewards_of_several_clan_deals_are_shown_one_after_the_other()
    {
        RewardType[] brought = [RewardType.Gold, RewardType.Crystal, RewardType.MatrixTicket];
        foreach (RewardType good in brought)
            ClanDeals.ShowRewards(new RewardList().AddGranted(good, 1));
        foreach (RewardType good in brought)
        {
            Run(2);
            Assert.Equal((true, good), (RewardPopup.Instance.IsOpen, RewardPopup.Instance.ListCards[0].Reward));
            RewardPopup.Instance.ClickClaim();
        }
    }

    /// <summary>The founder plays once a day and accepts every join request.</summary>
    [Fact]
    public void Clan_of_the_only_player_on_a_server_gets_members_and_competes_in_a_changing_ranking()
    {
        using TestServer server = new();
        SendRequest(
            server,
            "anna",
            new CreateClanRequest
            {
                Clan = new() { Name = "Comets", JoinFee = 10_000 },
            }
        );
        List<int> before = Ranking(server);
        for (int day = 0; day < 30; day++)
        {
            server.Clock.Move(TimeSpan.FromDays(1));
            Read(server, "anna");
            List<ClanMember> asking = server.AskClan("anna", new ReadClanMembersRequest()).JoinRequests;
            // Two more players than usual ask on the first day.
            Assert.InRange(asking.Count, 0, day == 0 ? 4 : 2);
            foreach (ClanMember player in asking)
                Assert.Equal(
                    ClanStatusCode.Ok,
                    SendRequest(
                        server,
                        "anna",
                        new AnswerJoinRequestRequest { PlayerId = player.PlayerId, IsAccepted = true }
                    )
                );
        }
        ReadClanInfoResponse own = Read(server, "anna");
        Assert.Equal((13, 0), (own.Clan!.MemberCount, own.Member.ClanPoints));
        Assert.True(own.Clan.Points > 10_000 && own.Clan.TreasuryGold >= 12 * ClanRules.ConvertToTreasuryGold(10_000));
        Assert.NotEqual(before, Ranking(server));

        // A kicked player does not apply again, but somebody else does.
        string unwanted = server
            .AskClan("anna", new ReadClanMembersRequest())
            .Members.Find(static mate => mate.PlayerId != "anna")!
            .PlayerId;
        SendRequest(server, "anna", new KickMemberRequest { PlayerId = unwanted });
        server.Clock.Move(TimeSpan.FromDays(2));
        Read(server, "anna");
        Assert.NotEqual(unwanted, server.AskClan("anna", new ReadClanMembersRequest()).JoinRequests.Single().PlayerId);
    }

    /// <summary>Otherwise every founder would get the most expensive aid every day.</summary>
    [Theory]
    [InlineData(ClanAidType.Crystal1, 0), InlineData(ClanAidType.Gold10000, 2), InlineData(ClanAidType.ChestEpic, 5)]
    public void Simulated_members_take_longer_to_grant_expensive_aid(ClanAidType wish, int days)
    {
        using TestServer server = new();
        server.CreateClan("anna", "Comets");
        Read(server, "anna");
        server.Clock.Move(TimeSpan.FromDays(1));
        Read(server, "anna");
        foreach (ClanMember player in server.AskClan("anna", new ReadClanMembersRequest()).JoinRequests)
            SendRequest(server, "anna", new AnswerJoinRequestRequest { PlayerId = player.PlayerId, IsAccepted = true });
        SendRequest(server, "anna", new AskClanAidRequest { Item = wish });
        bool IsThere() =>
            server
                .AskClan("anna", new ReadClanAidRequest())
                .AskedItems.Exists(static aid => aid.PlayerId == "anna" && aid.IsGiven);
        Assert.False(IsThere());
        if (days > 0)
            server.Clock.Move(TimeSpan.FromDays(days) - TimeSpan.FromMinutes(1));
        Assert.False(IsThere());
        server.Clock.Move(TimeSpan.FromMinutes(2));
        Assert.True(IsThere());
    }

    static List<int> Ranking(TestServer server) =>
        [
            .. server
                .AskClan("anna", new SearchClanRequest())
                .Clans.Where(static clan => clan.Name != "Comets")
                .Select(static clan => clan.Points),
        ];

    [Fact]
    public void Absent_leader_is_replaced_by_the_most_active_member()
    {
        using TestServer server = new();
        server.CreateClan("anna", "Comets");
        foreach (string name in (string[])["bert", "cleo"])
        {
            server.JoinClan("anna", name);
        }
        SendRequest(server, "cleo", new ClanCheckInRequest());
        server.Clock.Move(TimeSpan.FromDays(29));
        Assert.Equal("anna", Read(server, "anna").LeaderName);
        server.Clock.Move(TimeSpan.FromDays(31));
        Read(server, "bert");
        Read(server, "cleo");
        server.Clock.Move(TimeSpan.FromMinutes(10));
        Assert.Equal("cleo", Read(server, "bert").LeaderName);
        Assert.Equal(ClanRole.Deputy, Read(server, "anna").Member.Role);
        Assert.Equal("mail_clan_away", server.ReadMail("anna")[0].Text);
    }

    [Fact]
    public void Join_fee_is_refunded_unless_the_clan_accepts_the_player()
    {
        using TestServer server = new();
        int[] clans =
        [
            .. ((string[])["anna", "bert", "cleo"]).Select(name =>
            {
                SendRequest(
                    server,
                    name,
                    new CreateClanRequest
                    {
                        Clan = new() { Name = name, JoinFee = 20_000 },
                    }
                );
                return Read(server, name).Clan!.Id;
            }),
        ];
        Assert.Equal(
            ClanStatusCode.InvalidRequest,
            SendRequest(server, "dora", new AskToJoinClanRequest { ClanId = clans[0] })
        );
        foreach (int clan in clans)
            Assert.Equal(
                ClanStatusCode.Ok,
                SendRequest(server, "dora", new AskToJoinClanRequest { ClanId = clan, SeenJoinFee = 20_000 })
            );
        bool TakesBack(int clan) => server.AskClan("dora", new WithdrawJoinRequestRequest { ClanId = clan }).HasPaidFee;
        SendRequest(server, "anna", new AnswerJoinRequestRequest { PlayerId = "dora" });
        SendRequest(server, "dora", new AskToJoinClanRequest { ClanId = clans[0], SeenJoinFee = 20_000 });
        Assert.Equal((true, false), (TakesBack(clans[0]), TakesBack(clans[0])));
        SendRequest(server, "bert", new LeaveClanRequest());
        SendRequest(server, "cleo", new AnswerJoinRequestRequest { PlayerId = "dora", IsAccepted = true });
        Assert.False(TakesBack(clans[2]));
        List<MailMessage> letters = server.ReadMail("dora");
        Assert.Equal([20_000, 20_000, 20_000], letters.SelectMany(static letter => letter.ItemAmounts));
        Assert.Equal(ClanRules.ConvertToTreasuryGold(20_000), Read(server, "cleo").Clan!.TreasuryGold);
    }

    /// <summary>
    /// Players learn why their clan or rank has changed, but get no mail about what they did themselves.
    /// </summary>
    [Fact]
    public void Mail_reports_refused_and_accepted_join_requests_and_rank_changes()
    {
        using TestServer server = new();
        string[] Letters(string player) => [.. server.ReadMail(player).Select(static letter => letter.Text)];
        server.CreateClan("anna", "Comets");
        server.CreateClan("cleo", "Meteors");
        int comets = Read(server, "anna").Clan!.Id;
        int meteors = Read(server, "cleo").Clan!.Id;
        SendRequest(server, "bert", new AskToJoinClanRequest { ClanId = comets });
        SendRequest(server, "bert", new WithdrawJoinRequestRequest { ClanId = comets });
        Assert.Empty(Letters("bert"));
        SendRequest(server, "bert", new AskToJoinClanRequest { ClanId = comets });
        SendRequest(server, "anna", new AnswerJoinRequestRequest { PlayerId = "bert" });
        Assert.Equal(["mail_clan_refused_text"], Letters("bert"));

        SendRequest(server, "bert", new AskToJoinClanRequest { ClanId = meteors });
        server.JoinClan("anna", "bert");
        foreach (ClanRole role in (ClanRole[])[ClanRole.Deputy, ClanRole.Member, ClanRole.Member])
            Assert.Equal(
                ClanStatusCode.Ok,
                SendRequest(server, "anna", new ChangeClanRoleRequest { PlayerId = "bert", Role = role })
            );
        Assert.Equal(
            ["mail_clan_MEMBER", "mail_clan_SUBLEADER", "clan_welcome", "mail_clan_refused_text"],
            Letters("bert")
        );

        // A simulated player with many points never leaves, but must not become the leader.
        server.RunInTurn<Vantorix.Server.ClanRegistry>(book =>
            book.Admit(book.Get(comets), book.GetPlayer(Vantorix.Server.SimulatedPlayer.CreateId(290)))
        );
        server.RunInTurn<Vantorix.Server.ClanRegistry>(book =>
            book.AddPoints(book.Get(comets), book.GetPlayer(Vantorix.Server.SimulatedPlayer.CreateId(290)), 50_000)
        );
        server.Ask<BaseResponse>("anna", new DeleteAccountRequest());
        Assert.Equal("bert", Read(server, "bert").LeaderName);
        Assert.Equal("mail_clan_handed", Letters("bert")[0]);
    }

    [Fact]
    public void Heir_of_a_deleted_leader_stays_leader_when_he_is_paid_for_the_month()
    {
        using TestServer server = new();
        server.CreateClan("anna", "Comets");
        int comets = Read(server, "anna").Clan!.Id;
        server.JoinClan("anna", "bert");
        server.RunInTurn<Vantorix.Server.ClanRegistry>(book =>
            book.AddPoints(book.Get(comets), book.GetPlayer("bert"), 500)
        );
        server.Clock.Move(TimeSpan.FromDays(31));
        Read(server, "anna");
        server.Ask<BaseResponse>("anna", new DeleteAccountRequest());
        Assert.Equal(5, Read(server, "bert").Member.ClanGold);
        Assert.Equal(ClanRole.Leader, Read(server, "bert").Member.Role);
        Assert.Single(server.ReadMail("bert"), static letter => letter.Text == "mail_clan_handed");
    }

    [Fact]
    public void Clan_gold_is_bought_earned_and_spent_at_the_prices_of_the_server()
    {
        using TestServer server = new();
        Assert.Equal(
            ClanStatusCode.NotEnoughGold,
            SendRequest(server, "anna", new BuyClanMarketItemRequest { Item = ClanMarketItem.Crystal1 })
        );
        Assert.Equal(ClanStatusCode.Ok, SendRequest(server, "anna", new CreditBoughtClanGoldRequest { Amount = 1000 }));
        Assert.Equal(
            ClanStatusCode.InvalidRequest,
            SendRequest(server, "anna", new CreditBoughtClanGoldRequest { Amount = -1 })
        );
        Assert.Equal(
            ClanStatusCode.ReachedLimit,
            SendRequest(server, "anna", new CreditBoughtClanGoldRequest { Amount = int.MaxValue })
        );
        Assert.Equal(
            ClanStatusCode.Ok,
            SendRequest(server, "anna", new BuyClanMarketItemRequest { Item = ClanMarketItem.Skin13 })
        );
        Assert.Equal(
            ClanStatusCode.InvalidRequest,
            SendRequest(server, "anna", new BuyClanMarketItemRequest { Item = (ClanMarketItem)99 })
        );
        Assert.Equal(700, Read(server, "anna").Member.ClanGold);
        Assert.Equal(ClanStatusCode.NotInClan, SendRequest(server, "anna", new FillClanTreasuryRequest { Amount = 5 }));
    }

    /// <summary>
    /// On the client: purchases made offline reach the server later, and the outcome of an unanswered request is asked
    /// for before the next one.
    /// </summary>
    [Fact]
    public void Clan_gold_bought_offline_reaches_the_server_after_the_reconnect()
    {
        ClanWallet.AddGold(2000);
        using TestServer server = new();
        server.Connect();
        bool isSettled = false;
        ClanDeals.SettleOutstanding(_ => isSettled = true, problem => Assert.Fail(problem));
        TestServer.RunUntil(() => isSettled);
        Assert.Equal(0, ClanWallet.UnsentGold);
        ClanMember own = server.Find<Vantorix.Server.ClanPlayer>(ServerIdentity.GetDeviceId())!.Member;
        Assert.Equal(2000, own.ClanGold);
    }

    [Fact]
    public void Creating_a_clan_is_charged_at_the_next_start_if_the_game_ended_before_the_response()
    {
        Rewards.Grant(RewardType.Gold, 150_000, TransactionSource.Cheat, null);
        Rewards.Grant(RewardType.Crystal, 15, TransactionSource.Cheat, null);
        using TestServer server = new();
        server.Connect();
        string id = ServerIdentity.GetDeviceId();
        bool isAnswered = false;
        ClanDeals.CreateClan.StoreAndSend(
            new() { Clan = new() { Name = "Comets" } },
            _ => isAnswered = true,
            problem => Assert.Fail(problem)
        );
        SaveData.WriteBeforeQuit();
        TestServer.RunUntil(() => isAnswered || server.Find<Vantorix.Server.ClanPlayer>(id) is { Member.ClanId: > 0 });
        if (!isAnswered)
            TestProfile.Restart();
        server.Connect();
        bool isSettled = false;
        ClanDeals.SettleOutstanding(_ => isSettled = true, problem => Assert.Fail(problem));
        TestServer.RunUntil(() => isSettled);
        Assert.Empty(ClanDeal.OpenDeal);
        Assert.Equal(
            (50_000, 5),
            (Rewards.GetOwnedAmount(RewardType.Gold), Rewards.GetOwnedAmount(RewardType.Crystal))
        );
    }

    [Fact]
    public void A_clan_pass_doubles_points_for_the_week_that_was_paid()
    {
        using TestServer server = new();
        server.CreateClan("anna", "Comets");
        Assert.Equal(ClanStatusCode.Ok, SendRequest(server, "anna", new StartClanPassRequest { PurchaseId = "1" }));
        long end = Read(server, "anna").Member.PassEndTime;
        Assert.Equal(ClanStatusCode.Ok, SendRequest(server, "anna", new StartClanPassRequest { PurchaseId = "1" }));
        Assert.Equal(end, Read(server, "anna").Member.PassEndTime);
        SendRequest(server, "anna", new StartClanPassRequest { PurchaseId = "2" });
        Assert.Equal(
            TimeSpan.FromDays(ClanRules.PassDays),
            TimeSpan.FromMilliseconds(Read(server, "anna").Member.PassEndTime - end)
        );
        SendRequest(server, "anna", new ClanCheckInRequest());
        Assert.Equal(2 * ClanRules.PointsPerDailyAction, Read(server, "anna").Member.ClanPoints);
        Assert.Equal(2 * ClanRules.PointsPerDailyAction, Read(server, "anna").Clan!.Points);
    }

    [Fact]
    public void Leader_can_edit_the_clan_and_elders_must_qualify_for_their_rank()
    {
        using TestServer server = new();
        SendRequest(
            server,
            "anna",
            new CreateClanRequest
            {
                Clan = new() { Name = "Comets", Emblem = 3 },
            }
        );
        int clan = Read(server, "anna").Clan!.Id;
        Assert.True(
            server
                .AskClan(
                    "anna",
                    new EditClanRequest
                    {
                        Clan = new()
                        {
                            Name = "Others",
                            Description = "We fly <b>fast",
                            Emblem = 99,
                            RequiredLevel = 47,
                            TreasuryGold = 1000,
                        },
                    }
                )
                .HasNewEmblem
        );
        ClanInfo edited = server.AskClan("bert", new ReadFullClanInfoRequest { ClanId = clan }).Clan;
        Assert.Equal(
            ("Comets", "We fly <b>fast", 2 * ClanRules.CommonEmblemCount - 1, 40, 0),
            (edited.Name, edited.Description, edited.Emblem, edited.RequiredLevel, edited.TreasuryGold)
        );

        Assert.Equal(
            ClanStatusCode.ConditionsNotMet,
            SendRequest(server, "bert", new AskToJoinClanRequest { ClanId = clan, CampaignLevel = 39 })
        );
        Assert.Equal(
            ClanStatusCode.Ok,
            SendRequest(server, "bert", new AskToJoinClanRequest { ClanId = clan, CampaignLevel = 40 })
        );
        SendRequest(server, "anna", new AnswerJoinRequestRequest { PlayerId = "bert", IsAccepted = true });
        Assert.Equal(ClanStatusCode.NotAllowed, SendRequest(server, "bert", new EditClanRequest()));
        Assert.Equal(
            ClanStatusCode.ConditionsNotMet,
            SendRequest(server, "anna", new ChangeClanRoleRequest { PlayerId = "bert", Role = ClanRole.Elder })
        );
    }

    [Fact]
    public void Monthly_reward_is_paid_once_to_each_member_by_his_contribution()
    {
        using TestServer server = new();
        void GoTo(int day, int month)
        {
            DateTime now = server.Clock.UtcNow;
            server.Clock.Move(new DateTime(now.Year + 1, month, day, 12, 0, 0, DateTimeKind.Utc) - now);
        }
        GoTo(10, 3);
        server.CreateClan("anna", "Comets");
        SendRequest(
            server,
            "anna",
            new ReportClanPointsRequest { Source = ClanPointSource.WeeklyQuest, Points = 3000 }
        );
        Assert.Null(Read(server, "anna").LastMonthReward);

        server.Clock.Move(TimeSpan.FromDays(18));
        SendRequest(server, "anna", new ClanCheckInRequest());
        Assert.Equal(
            (30, 1f),
            (Read(server, "anna").LastMonthReward!.ClanGold, Read(server, "anna").LastMonthReward!.Share)
        );
        Assert.Equal(30, Read(server, "anna").Member.ClanGold);

        // A member who was absent on the last days of the month is paid when he returns.
        server.Clock.Move(TimeSpan.FromDays(36));
        Assert.Equal(1, Read(server, "anna").LastMonthReward!.ClanGold);
        Assert.Null(Read(server, "anna").LastMonthReward);
        Assert.Equal(31, Read(server, "anna").Member.ClanGold);
        Assert.Equal([1, 30], Read(server, "anna").EarlierRewards.Select(static month => month.ClanGold));

        // Points whose reward was never claimed do not count in later months.
        server.JoinClan("anna", "bert");
        SendRequest(
            server,
            "bert",
            new ReportClanPointsRequest { Source = ClanPointSource.WeeklyQuest, Points = 3000 }
        );
        server.Clock.Move(TimeSpan.FromDays(31));
        SendRequest(server, "anna", new ReportClanPointsRequest { Source = ClanPointSource.WeeklyQuest, Points = 500 });
        server.Clock.Move(TimeSpan.FromDays(31));
        ClanMonthReward last = Read(server, "anna").LastMonthReward!;
        Assert.Equal((5, 5, 1f), (last.ClanGold, last.TotalClanGold, last.Share));
    }

    /// <summary>
    /// The server simulates clans only when somebody looks at them. Here, either other players do so every week, or
    /// nobody does until the member returns.
    /// </summary>
    [Fact]
    public void Share_of_a_returning_member_does_not_depend_on_when_the_server_simulated_the_others()
    {
        ClanMonthReward expected = ReturnAfterTenWeeks(hasVisitors: true);
        ClanMonthReward actual = ReturnAfterTenWeeks(hasVisitors: false);
        Assert.InRange(actual.Share, 0.1, 0.99);
        Assert.Equal((expected.Share, expected.TotalClanGold), (actual.Share, actual.TotalClanGold));

        static ClanMonthReward ReturnAfterTenWeeks(bool hasVisitors)
        {
            using TestServer server = new();
            DateTime now = server.Clock.UtcNow;
            server.Clock.Move(new DateTime(now.Year + 1, 3, 10, 12, 0, 0, DateTimeKind.Utc) - now);
            server.CreateClan("anna", "Comets");
            int comets = Read(server, "anna").Clan!.Id;
            server.RunInTurn<Vantorix.Server.ClanRegistry>(clans =>
                clans.Admit(clans.Get(comets), clans.GetPlayer(Vantorix.Server.SimulatedPlayer.CreateId(290)))
            );
            SendRequest(
                server,
                "anna",
                new ReportClanPointsRequest { Source = ClanPointSource.WeeklyQuest, Points = 3000 }
            );
            for (int week = 0; week < 10; week++)
            {
                server.Clock.Move(TimeSpan.FromDays(7));
                if (hasVisitors)
                    Read(server, "bert");
            }
            return Read(server, "anna").LastMonthReward!;
        }
    }

    /// <summary>The player applies from a clan card anywhere in the game, and does not look at it again.</summary>
    [Fact]
    public void Simulated_leader_accepts_a_join_request_and_the_player_is_notified()
    {
        using TestServer server = new();
        server.CreateClan("anna", "Comets");
        ClanInfo free = server
            .AskClan("bert", new SearchClanRequest { CampaignLevel = 100 })
            .Clans.Find(static clan => clan.Name != "Comets")!;
        (int, bool) Card(string player) =>
            server.AskClan(player, new ReadFullClanInfoRequest { ClanId = free.Id }) is var card
                ? (card.OwnClanId, card.HasAskedToJoin)
                : default;
        Assert.Equal((Read(server, "anna").Clan!.Id, false), Card("anna"));
        Assert.Equal((0, false), Card("bert"));

        TestClient bert = server.ConnectFriend("bert", "Bert");
        Assert.Equal(
            ClanStatusCode.Ok,
            SendRequest(server, "bert", new AskToJoinClanRequest { ClanId = free.Id, CampaignLevel = 100 })
        );
        Assert.Equal((0, true), Card("bert"));
        Assert.Equal(free.Name, bert.Receive<ClanChangedMessage>(SocialProtocol.ClanChanged).ClanName);
        Assert.Equal((free.Id, false), Card("bert"));
    }

    [Fact]
    public void Simulated_leader_promotes_an_active_member_once_to_each_rank()
    {
        using TestServer server = new();
        int clan = server.AskClan("bert", new SearchClanRequest { CampaignLevel = 100 }).Clans[0].Id;
        SendRequest(server, "bert", new AskToJoinClanRequest { ClanId = clan, CampaignLevel = 100 });
        server.Clock.Move(TimeSpan.FromMinutes(1));
        Assert.Equal(ClanRole.Member, Read(server, "bert").Member.Role);
        foreach ((int points, ClanRole role) in new[] { (10_000, ClanRole.Elder), (15_000, ClanRole.Deputy) })
        {
            server.RunInTurn<Vantorix.Server.ClanRegistry>(clans =>
                clans.AddPoints(clans.Get(clan), clans.GetPlayer("bert"), points)
            );
            for (int visit = 0; visit < 3; visit++)
            {
                server.Clock.Move(TimeSpan.FromMinutes(10));
                Assert.Equal(role, Read(server, "bert").Member.Role);
            }
        }
        Assert.Equal(
            ["mail_clan_SUBLEADER", "mail_clan_ELDER"],
            server.ReadMail("bert").Select(static letter => letter.Text).Where(static text => text != "clan_welcome")
        );
    }

    /// <summary>
    /// Otherwise, whoever sends such an id first could lead that player's clan, or break it for everybody.
    /// </summary>
    [Theory]
    [InlineData("rival-000"), InlineData("rival-999")]
    public void Requests_in_the_name_of_a_simulated_player_are_refused(string id)
    {
        using TestServer server = new();
        Assert.Equal(ReplyStatus.WrongDevicePassword, server.AskClan(id, new ReadClanInfoRequest()).Status);
    }

    [Fact]
    public void Deleting_a_player_removes_his_empty_clan_and_his_open_join_requests()
    {
        using TestServer server = new();
        foreach (string name in (string[])["Comets", "Meteors"])
            server.CreateClan(name, name);
        int clan = Read(server, "Comets").Clan!.Id;
        SendRequest(server, "bert", new AskToJoinClanRequest { ClanId = clan });
        server.Ask<BaseResponse>("bert", new DeleteAccountRequest());
        server.Ask<BaseResponse>("Meteors", new DeleteAccountRequest());
        Assert.Empty(server.AskClan("Comets", new ReadClanMembersRequest()).JoinRequests);
        Assert.Empty(server.AskClan("Comets", new SearchClanRequest { ClanName = "Meteors" }).Clans);
    }

    [Theory]
    [InlineData(0, 0, "Any level", "No entry fee")]
    [InlineData(30, 0, "From level 30", "No entry fee")]
    [InlineData(0, 500, "Any level", "Entry: 500 gold")]
    [InlineData(30, 700, "From level 30", "Entry: 700 gold")]
    public void Clan_card_shows_the_level_and_the_gold_that_joining_requires(
        int requiredLevel,
        int fee,
        string levelText,
        string feeText
    )
    {
        TestProfile.Begin();
        ClanInfo clan = new()
        {
            Name = "Comets",
            MaxMemberCount = 10,
            RequiredLevel = requiredLevel,
            JoinFee = fee,
        };
        Assert.Equal([levelText, feeText], ClanTexts.GetTerms(clan));

        int lowestLevel = Math.Max(requiredLevel, HomeEntries.Clan.UnlockLevel);
        ProtectedData.Set(SaveKeys.CampaignLevel, lowestLevel - 1);
        Assert.True(ClanActions.FindAction(clan, ownClanId: 0, hasAsked: false)!.IsDimmed);
        ProtectedData.Set(SaveKeys.CampaignLevel, lowestLevel);
        RowAction join = ClanActions.FindAction(clan, ownClanId: 0, hasAsked: false)!;
        Assert.False(join.IsDimmed);
        if (fee == 0)
            return;
        Wallet.EarnGold(fee, GoldSource.Campaign);
        join.OnClick();
        Assert.Contains($" {fee} ", ConfirmPopup.Instance.ContentText.Value);
    }
}
