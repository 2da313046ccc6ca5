using System.Numerics;

namespace Vantorix.Tests;

public class ClanTests
{
    static ReadClanInfoResponse Read(TestServer server, string player) =>
        server.AskClan<ReadClanInfoResponse>(player, new ReadClanInfoRequest { name = player });

    static ClanStt SendRequest<TReply>(TestServer server, string player, ClanRequest<TReply> request)
        where TReply : ClanBaseResponse => (ClanStt)server.AskClan<ClanBaseResponse>(player, request).status;

    [Fact]
    public void Clan_can_be_created_joined_managed_and_left()
    {
        using TestServer server = new();
        Assert.Equal(
            ClanStt.OK,
            SendRequest(server, "anna", new CreateClanRequest { clan = new() { name = "<Comets>" } })
        );
        Assert.Equal(
            ClanStt.CLAN_EXISTED,
            SendRequest(server, "bert", new CreateClanRequest { clan = new() { name = "COMETS" } })
        );
        int clan = Read(server, "anna").clan!.clanId;

        Read(server, "bert");
        Assert.Equal(ClanStt.OK, SendRequest(server, "bert", new AskJoinClanRequest { clanId = clan }));
        Assert.Equal(
            ClanStt.USER_NOT_JOIN_CLAN,
            SendRequest(server, "bert", new ApproveJoinClanRequest { userId = "bert", accept = true })
        );
        server.Restart();
        Assert.Equal(
            "bert",
            server.AskClan<ReadTopMemberResponse>("anna", new ReadTopMemberRequest()).asking.Single().name
        );
        Assert.Equal(
            ClanStt.OK,
            SendRequest(server, "anna", new ApproveJoinClanRequest { userId = "bert", accept = true })
        );
        Assert.Equal(2, Read(server, "bert").clan!.memberCount);
        server.Ask<UpdateLeaderboardResponse>(
            "bert",
            new UpdateLeaderboardRequest
            {
                score = new UserScore { n = "bert", clanName = "The best" },
            }
        );
        Assert.Equal(
            "Comets",
            server.Ask<GetUserScoreResponse>("anna", new GetUserScoreRequest { id = "bert" }).user!.clanName
        );
        Assert.Equal(ClanStt.OK, SendRequest(server, "anna", new EditClanRequest { clan = new() { avatar = 3 } }));
        server.Ask<UpdateLeaderboardResponse>(
            "bert",
            new UpdateLeaderboardRequest { score = new UserScore { n = "bert" } }
        );
        Assert.Equal(
            3,
            server.Ask<GetUserScoreResponse>("anna", new GetUserScoreRequest { id = "bert" }).user!.clanAvatar
        );
        Assert.NotEqual(
            "",
            server
                .Ask<GetUserScoreResponse>(
                    "anna",
                    new GetUserScoreRequest { id = Vantorix.Server.SimulatedPlayer.IdOf(5) }
                )
                .user!.clanName
        );

        Assert.Equal(
            ClanStt.FORBIDDEN_ACCESS,
            SendRequest(server, "bert", new KickMemberRequest { kickUserId = "anna" })
        );
        Assert.Equal(ClanStt.LEADER_SHALL_NOT_LEAVE, SendRequest(server, "anna", new LeaveClanRequest()));
        Assert.Equal(
            ClanStt.OK,
            SendRequest(server, "anna", new ChangeRoleClanRequest { memberUserId = "bert", role = MemberType.LEADER })
        );
        Assert.Equal(ClanStt.OK, SendRequest(server, "anna", new LeaveClanRequest()));
        Assert.Null(Read(server, "anna").clan);
        Assert.Equal("bert", Read(server, "bert").leaderName);
        Assert.Equal(ClanStt.OK, SendRequest(server, "bert", new LeaveClanRequest()));
        Assert.Equal(ClanStt.CLAN_NOT_EXIST, SendRequest(server, "anna", new AskJoinClanRequest { clanId = clan }));
    }

    /// <summary>
    /// The clan screen requests it, but the player leaves before the response, which arrives while the next battle
    /// loads.
    /// </summary>
    [Fact]
    public void Late_clan_reward_is_not_shown_during_a_battle()
    {
        TestBattle.Begin(3);
        Scenes.Load(BattleMode.Campaign.Loading);
        World.Tick();
        ClanDeals.Show(new RewardList().Show(TypeRewardAll.PIECE, 7));
        TestServer.RunUntil(static () => Scenes.Active == BattleMode.Campaign.Scene);
        TestShip.Run(1);
        Assert.False(UIRewardAll.instance.IsOpen);
        Scenes.Load("ChoseLevel");
        TestShip.Run(1);
        Assert.True(UIRewardAll.instance.IsOpen);
    }

    /// <summary>The leader repeats the request, because the first response was lost.</summary>
    [Fact]
    public void Repeated_request_for_one_more_clan_place_is_charged_once()
    {
        using TestServer server = new();
        SendRequest(server, "anna", new CreateClanRequest { clan = new() { name = "Comets" } });
        SendRequest(server, "anna", new BuyGoldClanMarketRequest { amount = 100 });
        ReadClanInfoResponse before = Read(server, "anna");
        int size = before.clan!.maxSize + 1;
        for (int press = 0; press < 2; press++)
            Assert.Equal(ClanStt.OK, SendRequest(server, "anna", new ExpandClanSizeRequest { size = size }));
        ClanInfo after = Read(server, "anna").clan!;
        Assert.Equal((size, 100 - before.expandCost), (after.maxSize, after.clanGold));
    }

    [Theory]
    [InlineData("Comets", "clan_take_back", 1)]
    [InlineData("Foxes", "btn_join", 2)]
    public void Second_tap_on_a_row_does_not_undo_the_first_but_may_act_on_the_next_row(
        string name,
        string text,
        int heard
    )
    {
        TestProfile.CreatePlayer();
        ScriptedInput hand = new();
        Input.Backend = hand;
        ClanRow row = Templates
            .Create("UI/ClanRow", parent: new GameObject("List").Add<Canvas>().Transform)
            .Get<ClanRow>()!;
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
            hand.Tap(row.btnFirst.TapPoint());
            hand.Play(24);
        }
        Input.Backend = null;
        Assert.Equal(heard, done);
    }

    /// <summary>Starts the game of a player without a clan, and opens the clan screen.</summary>
    static ClanHomeManager OpenClanScreen(TestServer server)
    {
        TestProfile.CreatePlayer();
        MGEncryptedData.OpenWithoutBoot();
        GameStart.Register();
        server.Connect();
        Scenes.Load("ClanHome");
        World.Tick();
        ClanHomeManager screen = GameObject.FindFirst<ClanHomeManager>()!;
        TestServer.RunUntil(() => screen.noClanPanel.ActiveSelf);
        return screen;
    }

    /// <summary>Also creates a clan, and opens its page.</summary>
    static ClanHomeManager CreateClan(TestServer server)
    {
        ClanHomeManager screen = OpenClanScreen(server);
        GameRequests.SendClanRequest(
            new CreateClanRequest { clan = new() { name = "Comets" } },
            static _ => ClanHomeManager.ReloadIfOpen()
        );
        TestServer.RunUntil(() => screen.ownPage.ActiveSelf);
        return screen;
    }

    [Fact]
    public void Clan_card_stays_open_if_the_player_cannot_join_yet()
    {
        using TestServer server = new();
        OpenClanScreen(server);
        SendRequest(server, "anna", new CreateClanRequest { clan = new() { name = "Comets" } });
        UIClanInfo.OpenClanOf("anna");
        TestServer.RunUntil(static () => UIClanInfo.hasInstance && UIClanInfo.Instance.btnJoin.CanBeClicked(0));
        UIClanInfo.Instance.btnJoin.Click();
        TestShip.Run(1);
        Assert.Equal(
            (true, Localizer.Localize(LocalizationKey.msg_pass_x_lv_campaign_first, HomeEntries.Clan.Level - 1)),
            (UIClanInfo.hasInstance, ToastManager.instance.textToast.Value)
        );
        World.Reset();
    }

    [Fact]
    public void Clan_screen_opens_the_new_clan_even_if_the_mailbox_has_reported_it_before()
    {
        using TestServer server = new();
        ClanHomeManager screen = OpenClanScreen(server);
        SendRequest(server, "anna", new CreateClanRequest { clan = new() { name = "Comets" } });
        GameRequests.SendClanRequest(
            new AskJoinClanRequest { clanId = Read(server, "anna").clan!.clanId },
            static _ => { }
        );
        List<MemberInfo> asking = [];
        TestServer.RunUntil(() =>
            (asking = server.AskClan<ReadTopMemberResponse>("anna", new ReadTopMemberRequest()).asking).Count > 0
        );
        OwnClan.Store("Comets", 0);
        SendRequest(server, "anna", new ApproveJoinClanRequest { userId = asking[0].userId, accept = true });
        TestServer.RunUntil(() => screen.ownPage.ActiveSelf);
    }

    /// <summary>The server reports it only once, except during the last days of a month.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Monthly_clan_result_is_shown_on_other_pages_of_the_clan_screen_too(bool isComing)
    {
        using TestServer server = new();
        DateTime now = server.Clock.UtcNow;
        server.Clock.Move(new DateTime(now.Year + 1, 3, 10, 12, 0, 0, DateTimeKind.Utc) - now);
        ClanHomeManager screen = OpenClanScreen(server);
        GameRequests.SendClanRequest(
            new CreateClanRequest { clan = new() { name = "Comets" } },
            static _ =>
                GameRequests.SendClanRequest(new AttendClanRequest(), static _ => ClanHomeManager.ReloadIfOpen())
        );
        TestServer.RunUntil(() => screen.ownPage.ActiveSelf);
        ClanHomeManager.ShowHelp();
        TestServer.RunUntil(() => !screen.ownPage.ActiveSelf);
        server.Clock.Move(TimeSpan.FromDays(26));
        if (isComing)
            ClanHomeManager.ReloadIfOpen();
        TestServer.RunUntil(static () => PopupClanMonth.hasInstance);
        Assert.Equal("1", PopupClanMonth.Instance.txtMyClanGold.Value);
    }

    [Fact]
    public void Daily_attendance_is_available_again_at_midnight_while_the_clan_page_is_open()
    {
        using TestServer server = new();
        ClanHomeManager screen = OpenClanScreen(server);
        GameRequests.SendClanRequest(
            new CreateClanRequest { clan = new() { name = "Comets" } },
            static _ =>
                GameRequests.SendClanRequest(new AttendClanRequest(), static _ => ClanHomeManager.ReloadIfOpen())
        );
        TestServer.RunUntil(() => screen.ownPage.ActiveSelf && !screen.btnAttend.Interactable);
        server.Clock.Move(TimeSpan.FromDays(1));
        TestServer.RunUntil(() => screen.btnAttend.Interactable);
    }

    /// <summary>
    /// The loaded member list and the clan page show no error. Only the reopened list does, because it cannot be
    /// loaded.
    /// </summary>
    [Fact]
    public void Lost_response_shows_no_error_over_content_that_is_already_loaded()
    {
        using TestServer server = new();
        ClanHomeManager screen = CreateClan(server);
        screen.tabs[1].button.Click();
        TestServer.RunUntil(() => screen.rows.GetAllInChildren<ClanRow>().Count > 1);
        ServerLink.Close();
        List<string> told = [];
        foreach (int page in new[] { 1, 0, 1 })
        {
            if (told.Count > 0)
                screen.tabs[page].button.Click();
            screen.UpdateClanPoint();
            TestServer.Run(0.5f);
            told.Add(screen.txtNotice.Value);
        }
        Assert.Equal(["", "", Localizer.Localize("msg_check_internet")], told);
    }

    [Fact]
    public void Reloaded_clan_page_keeps_its_scroll_position_and_another_page_starts_at_the_top()
    {
        using TestServer server = new();
        ClanHomeManager screen = CreateClan(server);
        screen.tabs[3].button.Click();
        Settle();
        screen.listPage.Get<ScrollRect>()!.NormalizedPosition = Vector2.Zero;
        float end = Settle();
        Assert.True(end > 200);
        ClanHomeManager.ReloadIfOpen();
        Assert.Equal(end, Settle(), 1f);
        screen.tabs[2].button.Click();
        Assert.Equal(0, Settle(), 1f);

        float Settle()
        {
            TestServer.RunUntil(() => screen.rows.GetAllInChildren<ClanRow>().Count > 9);
            TestShip.Run(0.5f);
            return screen.rows.Get<UIRect>()!.AnchoredPosition.Y;
        }
    }

    [Fact]
    public void Leader_can_write_to_the_whole_clan_once_it_has_another_member()
    {
        using TestServer server = new();
        ClanHomeManager screen = CreateClan(server);
        screen.tabs[1].button.Click();
        ClanRow[] Rows() => [.. screen.rows.GetAllInChildren<ClanRow>()];
        TestServer.RunUntil(() => Rows().Length == 2);
        Assert.False(Rows()[0].btnSecond.GameObject.ActiveSelf);

        Read(server, "anna");
        int clan = 0;
        GameRequests.SendClanRequest(new ReadClanInfoRequest(), answer => clan = answer.clan!.clanId);
        TestServer.RunUntil(() => clan != 0);
        SendRequest(server, "anna", new AskJoinClanRequest { clanId = clan });
        GameRequests.SendClanRequest(
            new ApproveJoinClanRequest { userId = "anna", accept = true },
            static _ => ClanHomeManager.ReloadIfOpen()
        );
        TestServer.RunUntil(() => Rows().Length == 3 && Rows()[0].btnSecond.GameObject.ActiveSelf);
    }

    [Fact]
    public void Join_requests_keep_their_places_while_the_leader_answers_several_of_them()
    {
        using TestServer server = new();
        ClanHomeManager screen = CreateClan(server);
        int clan = 0;
        GameRequests.SendClanRequest(new ReadClanInfoRequest(), answer => clan = answer.clan!.clanId);
        TestServer.RunUntil(() => clan != 0);
        foreach (string name in (string[])["anna", "bert", "carl"])
        {
            Read(server, name);
            SendRequest(server, name, new AskJoinClanRequest { clanId = clan });
        }
        screen.tabs[1].button.Click();
        ClanRow? Row(int place) => screen.rows.GetAllInChildren<ClanRow>().ElementAtOrDefault(place);
        TestServer.RunUntil(() => Row(4) != null);
        string last = Row(3)!.txtName.Value;
        ScriptedInput hand = new();
        Input.Backend = hand;
        Vector2[] refuse = [Row(1)!.btnSecond.TapPoint(), Row(2)!.btnSecond.TapPoint()];
        for (int i = 0; i < refuse.Length; i++)
        {
            hand.Tap(refuse[i]);
            TestServer.RunUntil(() =>
            {
                // Keep moving the pointer, as on the way to the next button.
                hand.Move(refuse[^1] + new Vector2(Time.Frame % 2, 0));
                return PopupManager.IsScreenFree && Row(i + 1) is { btnSecond.GameObject.ActiveSelf: false };
            });
        }
        Input.Backend = null;
        screen.tabs[1].button.Click();
        TestServer.RunUntil(() => Row(1)?.txtName.Value == last);
    }

    [Fact]
    public void Other_clans_keep_their_places_in_the_list_after_a_challenge()
    {
        using TestServer server = new();
        ClanHomeManager screen = CreateClan(server);
        foreach (string name in (string[])["anna", "bert", "carl"])
            SendRequest(server, name, new CreateClanRequest { clan = new() { name = "Clan of " + name } });
        PopupPvPClan.Instance.Open();
        List<ClanRow> Rows() => PopupPvPClan.Instance.rows.GetAllInChildren<ClanRow>();
        string[] Names() => [.. Rows().Select(static row => row.txtName.Value)];
        TestServer.RunUntil(() => Names().Contains("Clan of carl"));
        string[] before = Names();
        ScriptedInput hand = new();
        Input.Backend = hand;
        Rows()[2].btnFirst.Click();
        TestServer.RunUntil(() =>
        {
            hand.Move(new Vector2(100 + Time.Frame % 2, 100));
            return Rows().Exists(static row => row.txtAbout.Value == Localizer.Localize("clan_war_sent"));
        });
        Input.Backend = null;
        Assert.Equal(before, Names());
    }

    [Fact]
    public void Find_button_in_the_clan_chat_opens_the_list_of_clans()
    {
        TestProfile.CreatePlayer();
        MGEncryptedData.OpenWithoutBoot();
        GameStart.Register();
        DecodeData.Set(SaveKeys.LEVEL, HomeEntries.Clan.Level);
        Scenes.Load("EndLessChose");
        TestShip.Run(1);
        PopupChatSocket.Show(ChatTab.Clan);
        TestShip.Run(1);
        GameObject.FindFirst<ClanPage>()!.ClickFind();
        TestShip.Run(2);
        Assert.Equal(("ClanHome", false), (Scenes.Active, PopupChatSocket.isShowed));
    }

    /// <summary>
    /// A friend's code lets players join a clan from the first start on, long before the game asks for a name.
    /// </summary>
    [Theory]
    [InlineData("")]
    [InlineData("---")]
    public void Clan_members_without_a_name_are_listed_as_players(string name)
    {
        TestProfile.CreatePlayer();
        Assert.Equal(
            "1. " + Localizer.Localize(LocalizationKey.title_player),
            ClanHomeManager.EntryOfMember(new() { name = name }, 0).Name
        );
    }

    [Fact]
    public void Help_button_in_the_clan_chat_opens_the_page_where_members_help_each_other()
    {
        using TestServer server = new();
        CreateClan(server);
        DecodeData.Set(SaveKeys.LEVEL, HomeEntries.Clan.Level);
        PopupChatSocket.Show(ChatTab.Clan);
        TestShip.Run(1);
        GameObject.Find("[PopupManager]/Popups/PopupChatSocket/Panel/Pages/Clan/Talk/Help")!.Get<Button>()!.Click();
        TestServer.RunUntil(static () =>
            GameObject.FindAll<ClanRow>().Any(static row => row.txtAbout.Value == Localizer.Localize("clan_help_ask"))
        );
        World.Reset();
    }

    [Fact]
    public void Clan_list_shows_a_sent_challenge_at_once()
    {
        using TestServer server = new();
        ClanHomeManager screen = CreateClan(server);
        TestServer.RunUntil(static () => ClanMatches.Now != null);
        screen.tabs[^1].button.Click();
        string Choice() =>
            screen.rows.GetInChildren<ClanRow>() is { btnFirst: { GameObject.ActiveSelf: true } button }
                ? button.Transform.Find("Words")!.GameObject.Get<Text>()!.Value
                : "";
        TestServer.RunUntil(() => Choice() == "Challenge");
        screen.rows.GetInChildren<ClanRow>()!.btnFirst.Click();
        TestServer.RunUntil(() => Choice() == "Cancel");
    }

    [Fact]
    public void Confirming_a_market_offer_does_not_buy_another_one_that_has_replaced_it()
    {
        using TestServer server = new();
        ClanHomeManager screen = OpenClanScreen(server);
        DecodeData.Set(SaveKeys.GOLD, 100_000);
        GameRequests.SendClanRequest(
            new CreateClanRequest { clan = new() { name = "Comets" } },
            static _ => ClanHomeManager.ReloadIfOpen()
        );
        TestServer.RunUntil(() => screen.ownPage.ActiveSelf);
        screen.ClickMarket();
        TestShip.Run(1);
        ClanOffer offer = ClanOffer.All[0];
        Prize wanted = offer.Prize;
        GameObject
            .Find("[PopupManager]/Popups/PopupClanMarket/Panel/List/Window/Goods/OfferCard/Buy")!
            .Get<Button>()!
            .Click();
        while (offer.Prize == wanted)
        {
            ItemManager.WriteTimestamp("TimePointClanMarket", TrustedTime.Instance.Now);
            TestShip.Run(0.1f);
        }
        DialogConfirm.Instance.YesButton.Click();
        TestShip.Run(1);
        Assert.Equal((false, 100_000), (offer.IsBought, DecodeData.Get(SaveKeys.GOLD)));
    }

    [Fact]
    public void Notification_announces_new_market_goods_while_the_game_is_in_the_background()
    {
        using TestServer server = new();
        ClanHomeManager screen = CreateClan(server);
        List<string> heard = [];
        BackgroundNotifier.Notify = heard.Add;
        NotificationManager.IsEnabled = true;
        _ = NotificationManager.Instance;
        screen.ClickMarket();
        TestShip.Run(1);
        World.SetPaused(true);
        ItemManager.WriteTimestamp("TimePointClanMarket", TrustedTime.Instance.Now);
        TestShip.Run(5);
        World.SetPaused(false);
        TestShip.Run(0.1f);
        BackgroundNotifier.Notify = null;
        Assert.Equal(
            (Localizer.Localize("txt_noti_clan_market"), true),
            (Assert.Single(heard), ClanOffer.TimeLeft > TimeSpan.Zero)
        );
    }

    [Fact]
    public void Filling_the_treasury_does_not_buy_an_offer_that_appears_before_the_response()
    {
        using TestServer server = new();
        OpenClanScreen(server);
        Rewards.Grant(TypeRewardAll.CRYSTAL, 100, TransactionSource.None, null);
        int purse = Rewards.Owned(TypeRewardAll.CRYSTAL);
        const int ChestForCrystals = 0;
        MGEncryptedData.SetInt("ClanMarket3T", ChestForCrystals);
        bool isDone = false;
        GameRequests.SendClanRequest(
            new CreateClanRequest { clan = new() { name = "Comets" } },
            _ =>
                ClanDeals.FillTreasury.Begin(
                    new() { amount = 5 },
                    _ => isDone = true,
                    static problem => Assert.Fail(problem)
                )
        );
        TestServer.RunUntil(() => isDone);
        Assert.Equal((purse, false), (Rewards.Owned(TypeRewardAll.CRYSTAL), ClanOffer.All[^1].IsBought));
    }

    [Fact]
    public void Clan_points_awards_and_aid_are_granted_once()
    {
        using TestServer server = new();
        SendRequest(server, "anna", new CreateClanRequest { clan = new() { name = "Comets" } });
        Read(server, "bert");
        SendRequest(server, "bert", new AskJoinClanRequest { clanId = Read(server, "anna").clan!.clanId });
        SendRequest(server, "anna", new ApproveJoinClanRequest { userId = "bert", accept = true });

        Assert.Equal(ClanStt.OK, SendRequest(server, "anna", new AttendClanRequest()));
        Assert.Equal(ClanStt.REACHED_LIMIT, SendRequest(server, "anna", new AttendClanRequest()));
        SendRequest(
            server,
            "anna",
            new ContributeClanPointRequest { supply = ClanPointSupply.WeeklyQuest2, point = int.MaxValue }
        );
        SendRequest(
            server,
            "anna",
            new ContributeClanPointRequest { supply = ClanPointSupply.WeeklyQuest2, point = -500 }
        );
        Assert.Equal(3100, Read(server, "anna").member.point);
        Assert.Equal(1, server.AskClan<ClaimAccumClanAwardResponse>("anna", new ClaimAccumClanAwardRequest()).claimed);
        Assert.Equal(2, server.AskClan<ClaimAccumClanAwardResponse>("anna", new ClaimAccumClanAwardRequest()).claimed);
        Assert.Equal(ClanStt.REACHED_LIMIT, SendRequest(server, "anna", new ClaimAccumClanAwardRequest()));

        Assert.Equal(
            ClanStt.OK,
            SendRequest(server, "anna", new AskClanAidRequest { aidType = ClanAidType._2000_GOLD })
        );
        string wish = server.AskClan<FetchClanAidResponse>("bert", new FetchClanAidRequest()).records.Single().aidId;
        Assert.Equal(
            ClanStt.AID_HAD_BEEN_APPROVED,
            SendRequest(server, "anna", new AcceptClanAidRequest { aidId = wish })
        );
        Assert.Equal(ClanStt.OK, SendRequest(server, "bert", new AcceptClanAidRequest { aidId = wish }));
        Assert.Equal(
            ClanStt.AID_HAD_BEEN_APPROVED,
            SendRequest(server, "bert", new AcceptClanAidRequest { aidId = wish })
        );
        Assert.Equal(
            ClanAidType._2000_GOLD,
            server.AskClan<ClaimClanAidResponse>("anna", new ClaimClanAidRequest()).aidType
        );
        Assert.Equal(ClanStt.INVALID_PARAM, SendRequest(server, "anna", new ClaimClanAidRequest()));

        // Aid that was not claimed before leaving the clan can be claimed in the next one.
        SendRequest(server, "bert", new AskClanAidRequest { aidType = ClanAidType._1_CRYSTAL });
        SendRequest(
            server,
            "anna",
            new AcceptClanAidRequest
            {
                aidId = server.AskClan<FetchClanAidResponse>("anna", new FetchClanAidRequest()).records.Single().aidId,
            }
        );
        SendRequest(server, "bert", new LeaveClanRequest());
        SendRequest(server, "bert", new CreateClanRequest { clan = new() { name = "Meteors" } });
        Assert.Equal(
            ClanAidType._1_CRYSTAL,
            server.AskClan<ClaimClanAidResponse>("bert", new ClaimClanAidRequest()).aidType
        );
    }

    [Fact]
    public void Clan_deal_whose_response_was_lost_is_executed_once()
    {
        using TestServer server = new();
        SendRequest(server, "anna", new CreateClanRequest { clan = new() { name = "Comets" } });
        DonateClanRequest donation = new() { deal = "1" };
        Assert.Equal(ClanStt.OK, SendRequest(server, "anna", donation));
        server.Restart();
        donation.isQuestion = true;
        Assert.Equal(ClanStt.OK, SendRequest(server, "anna", donation));
        Assert.Equal(ClanRules.ToTreasury(ClanRules.Donation), Read(server, "anna").clan!.clanGold);

        // A deal that the server does not know when its outcome is requested is never executed, however late it
        // arrives.
        AttendClanRequest late = new() { deal = "2", isQuestion = true };
        Assert.NotEqual(ClanStt.OK, SendRequest(server, "anna", late));
        late.isQuestion = false;
        Assert.NotEqual(ClanStt.OK, SendRequest(server, "anna", late));
        SendRequest(server, "anna", new DonateClanRequest { deal = "3" });
        Assert.NotEqual(ClanStt.OK, SendRequest(server, "anna", late));
        Assert.True(Read(server, "anna").canAttend);
        Assert.Equal(
            ClanStt.INVALID_PARAM,
            SendRequest(server, "anna", new AttendClanRequest { deal = new string('x', 5000) })
        );
    }

    /// <summary>The server has received the first request. A second renewal would cost 20 crystals.</summary>
    [Fact]
    public void Retry_after_a_lost_response_repeats_the_same_deal()
    {
        TestProfile.CreatePlayer();
        MGEncryptedData.OpenWithoutBoot();
        GameStart.Register();
        using TestServer server = new();
        server.Connect();
        Rewards.Grant(TypeRewardAll.CRYSTAL, 100, TransactionSource.None, null);
        int crystals = Rewards.Owned(TypeRewardAll.CRYSTAL);
        RerollClanMarketRequest first = new() { deal = "first" };
        bool isHeard = false;
        bool isDone = false;
        GameRequests.SendClanRequest(first, _ => isHeard = true);
        TestServer.RunUntil(() => isHeard);
        MGEncryptedData.SetString("ClanDeal", "renew " + Convert.ToBase64String(Messages.Pack(first)));
        ClanDeals.Make(ClanDeals.RenewMarket, new(), () => isDone = true);
        TestServer.RunUntil(() => isDone);
        Assert.Equal(crystals - 10, Rewards.Owned(TypeRewardAll.CRYSTAL));
    }

    /// <summary>If one response was lost, the rewards of two deals can arrive almost together.</summary>
    [Fact]
    public void Rewards_of_several_clan_deals_are_shown_one_after_the_other()
    {
        TestProfile.CreatePlayer();
        MGEncryptedData.OpenWithoutBoot();
        GameStart.Register();
        TypeRewardAll[] brought = [TypeRewardAll.GOLD, TypeRewardAll.CRYSTAL, TypeRewardAll.TICKET_MATRIX];
        foreach (TypeRewardAll good in brought)
            ClanDeals.Show(new RewardList().Show(good, 1));
        foreach (TypeRewardAll good in brought)
        {
            TestShip.Run(2);
            Assert.Equal((true, good), (UIRewardAll.instance.IsOpen, UIRewardAll.instance.itemReward[0].Id));
            UIRewardAll.instance.ClickClaim();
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
                clan = new() { name = "Comets", joinFee = 10_000 },
            }
        );
        List<int> before = Ranking(server);
        for (int day = 0; day < 30; day++)
        {
            server.Clock.Move(TimeSpan.FromDays(1));
            Read(server, "anna");
            List<MemberInfo> asking = server.AskClan<ReadTopMemberResponse>("anna", new ReadTopMemberRequest()).asking;
            Assert.InRange(asking.Count, 0, 4);
            foreach (MemberInfo player in asking)
                Assert.Equal(
                    ClanStt.OK,
                    SendRequest(server, "anna", new ApproveJoinClanRequest { userId = player.userId, accept = true })
                );
        }
        ReadClanInfoResponse own = Read(server, "anna");
        Assert.Equal((13, 0), (own.clan!.memberCount, own.member.point));
        Assert.True(own.clan.clanPoint > 10_000 && own.clan.clanGold >= 12 * ClanRules.ToTreasury(10_000));
        Assert.NotEqual(before, Ranking(server));

        // A kicked player does not apply again, but somebody else does.
        string unwanted = server
            .AskClan<ReadTopMemberResponse>("anna", new ReadTopMemberRequest())
            .members.Find(static mate => mate.userId != "anna")!
            .userId;
        SendRequest(server, "anna", new KickMemberRequest { kickUserId = unwanted });
        server.Clock.Move(TimeSpan.FromDays(2));
        Read(server, "anna");
        Assert.NotEqual(
            unwanted,
            server.AskClan<ReadTopMemberResponse>("anna", new ReadTopMemberRequest()).asking.Single().userId
        );
    }

    /// <summary>Otherwise every founder would get the most expensive aid every day.</summary>
    [Theory]
    [
        InlineData(ClanAidType._1_CRYSTAL, 0),
        InlineData(ClanAidType._10000_GOLD, 2),
        InlineData(ClanAidType.CHEST_EPIC, 5)
    ]
    public void Simulated_members_take_longer_to_grant_expensive_aid(ClanAidType wish, int days)
    {
        using TestServer server = new();
        SendRequest(server, "anna", new CreateClanRequest { clan = new() { name = "Comets" } });
        Read(server, "anna");
        server.Clock.Move(TimeSpan.FromDays(1));
        Read(server, "anna");
        foreach (MemberInfo player in server.AskClan<ReadTopMemberResponse>("anna", new ReadTopMemberRequest()).asking)
            SendRequest(server, "anna", new ApproveJoinClanRequest { userId = player.userId, accept = true });
        SendRequest(server, "anna", new AskClanAidRequest { aidType = wish });
        bool IsThere() =>
            server
                .AskClan<FetchClanAidResponse>("anna", new FetchClanAidRequest())
                .records.Exists(static aid => aid.userId == "anna" && aid.approved);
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
                .AskClan<SearchClanResponse>("anna", new SearchClanRequest())
                .clans.Where(static clan => clan.name != "Comets")
                .Select(static clan => clan.clanPoint),
        ];

    [Fact]
    public void Absent_leader_is_replaced_by_the_most_active_member()
    {
        using TestServer server = new();
        SendRequest(server, "anna", new CreateClanRequest { clan = new() { name = "Comets" } });
        foreach (string name in (string[])["bert", "cleo"])
        {
            Read(server, name);
            SendRequest(server, name, new AskJoinClanRequest { clanId = Read(server, "anna").clan!.clanId });
            SendRequest(server, "anna", new ApproveJoinClanRequest { userId = name, accept = true });
        }
        SendRequest(server, "cleo", new AttendClanRequest());
        server.Clock.Move(TimeSpan.FromDays(29));
        Assert.Equal("anna", Read(server, "anna").leaderName);
        server.Clock.Move(TimeSpan.FromDays(31));
        Read(server, "bert");
        Read(server, "cleo");
        server.Clock.Move(TimeSpan.FromMinutes(10));
        Assert.Equal("cleo", Read(server, "bert").leaderName);
        Assert.Equal(MemberType.SUBLEADER, Read(server, "anna").member.memberType);
        Assert.Equal(
            "mail_clan_away",
            server.AskClan<FetchInboxResponse>("anna", new FetchReceivedInboxRequest()).records[0].text
        );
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
                        clan = new() { name = name, joinFee = 20_000 },
                    }
                );
                return Read(server, name).clan!.clanId;
            }),
        ];
        Assert.Equal(ClanStt.INVALID_PARAM, SendRequest(server, "dora", new AskJoinClanRequest { clanId = clans[0] }));
        foreach (int clan in clans)
            Assert.Equal(
                ClanStt.OK,
                SendRequest(server, "dora", new AskJoinClanRequest { clanId = clan, fee = 20_000 })
            );
        bool TakesBack(int clan) =>
            server.AskClan<CancelSentJoinClanResponse>("dora", new CancelSentJoinClanRequest { clanId = clan }).hasFee;
        SendRequest(server, "anna", new ApproveJoinClanRequest { userId = "dora" });
        SendRequest(server, "dora", new AskJoinClanRequest { clanId = clans[0], fee = 20_000 });
        Assert.True(TakesBack(clans[0]));
        SendRequest(server, "bert", new LeaveClanRequest());
        SendRequest(server, "cleo", new ApproveJoinClanRequest { userId = "dora", accept = true });
        Assert.False(TakesBack(clans[2]));
        List<Inbox> letters = server.AskClan<FetchInboxResponse>("dora", new FetchReceivedInboxRequest()).records;
        Assert.Equal([20_000, 20_000, 20_000], letters.SelectMany(static letter => letter.itemsAmount));
        Assert.Equal(ClanRules.ToTreasury(20_000), Read(server, "cleo").clan!.clanGold);
    }

    /// <summary>
    /// Players learn why their clan or rank has changed, but get no mail about what they did themselves.
    /// </summary>
    [Fact]
    public void Mail_reports_refused_and_accepted_join_requests_and_rank_changes()
    {
        using TestServer server = new();
        string[] Letters(string player) =>
            [
                .. server
                    .AskClan<FetchInboxResponse>(player, new FetchReceivedInboxRequest())
                    .records.Select(static letter => letter.text),
            ];
        SendRequest(server, "anna", new CreateClanRequest { clan = new() { name = "Comets" } });
        SendRequest(server, "cleo", new CreateClanRequest { clan = new() { name = "Meteors" } });
        int comets = Read(server, "anna").clan!.clanId;
        int meteors = Read(server, "cleo").clan!.clanId;
        SendRequest(server, "bert", new AskJoinClanRequest { clanId = comets });
        SendRequest(server, "bert", new CancelSentJoinClanRequest { clanId = comets });
        Assert.Empty(Letters("bert"));
        SendRequest(server, "bert", new AskJoinClanRequest { clanId = comets });
        SendRequest(server, "anna", new ApproveJoinClanRequest { userId = "bert" });
        Assert.Equal(["mail_clan_refused_text"], Letters("bert"));

        SendRequest(server, "bert", new AskJoinClanRequest { clanId = meteors });
        SendRequest(server, "bert", new AskJoinClanRequest { clanId = comets });
        SendRequest(server, "anna", new ApproveJoinClanRequest { userId = "bert", accept = true });
        foreach (MemberType role in (MemberType[])[MemberType.SUBLEADER, MemberType.MEMBER, MemberType.MEMBER])
            Assert.Equal(
                ClanStt.OK,
                SendRequest(server, "anna", new ChangeRoleClanRequest { memberUserId = "bert", role = role })
            );
        Assert.Equal(
            ["mail_clan_MEMBER", "mail_clan_SUBLEADER", "clan_welcome", "mail_clan_refused_text"],
            Letters("bert")
        );

        // A simulated player with many points never leaves, but must not become the leader.
        server.RunInTurn<Vantorix.Server.ClanBook>(book =>
            book.Admit(book.Get(comets), book.GetMate(Vantorix.Server.SimulatedPlayer.IdOf(290)))
        );
        server.RunInTurn<Vantorix.Server.ClanBook>(book =>
            book.AddPoints(book.Get(comets), book.GetMate(Vantorix.Server.SimulatedPlayer.IdOf(290)), 50_000)
        );
        server.Ask<BaseResponse>("anna", new DeleteAccountRequest());
        Assert.Equal("bert", Read(server, "bert").leaderName);
        Assert.Equal("mail_clan_handed", Letters("bert")[0]);
    }

    [Fact]
    public void Heir_of_a_deleted_leader_stays_leader_when_he_is_paid_for_the_month()
    {
        using TestServer server = new();
        SendRequest(server, "anna", new CreateClanRequest { clan = new() { name = "Comets" } });
        int comets = Read(server, "anna").clan!.clanId;
        Read(server, "bert");
        SendRequest(server, "bert", new AskJoinClanRequest { clanId = comets });
        SendRequest(server, "anna", new ApproveJoinClanRequest { userId = "bert", accept = true });
        server.RunInTurn<Vantorix.Server.ClanBook>(book => book.AddPoints(book.Get(comets), book.GetMate("bert"), 500));
        server.Clock.Move(TimeSpan.FromDays(31));
        Read(server, "anna");
        server.Ask<BaseResponse>("anna", new DeleteAccountRequest());
        Assert.Equal(5, Read(server, "bert").member.gold);
        Assert.Equal(MemberType.LEADER, Read(server, "bert").member.memberType);
        Assert.Single(
            server.AskClan<FetchInboxResponse>("bert", new FetchReceivedInboxRequest()).records,
            static letter => letter.text == "mail_clan_handed"
        );
    }

    [Fact]
    public void Clan_gold_is_bought_earned_and_spent_at_the_prices_of_the_server()
    {
        using TestServer server = new();
        Assert.Equal(
            ClanStt.NOT_ENOUGH_GOLD,
            SendRequest(server, "anna", new ConsumeClanGoldRequest { good = ClanMarket.Crystal1 })
        );
        Assert.Equal(ClanStt.OK, SendRequest(server, "anna", new IapClanGoldRequest { amount = 1000 }));
        Assert.Equal(ClanStt.INVALID_PARAM, SendRequest(server, "anna", new IapClanGoldRequest { amount = -1 }));
        Assert.Equal(
            ClanStt.REACHED_LIMIT,
            SendRequest(server, "anna", new IapClanGoldRequest { amount = int.MaxValue })
        );
        Assert.Equal(ClanStt.OK, SendRequest(server, "anna", new ConsumeClanGoldRequest { good = ClanMarket.Skin13 }));
        Assert.Equal(
            ClanStt.INVALID_PARAM,
            SendRequest(server, "anna", new ConsumeClanGoldRequest { good = (ClanMarket)99 })
        );
        Assert.Equal(700, Read(server, "anna").member.gold);
        Assert.Equal(
            ClanStt.USER_NOT_JOIN_CLAN,
            SendRequest(server, "anna", new BuyGoldClanMarketRequest { amount = 5 })
        );
    }

    /// <summary>
    /// On the client: purchases made offline reach the server later, and the outcome of an unanswered request is asked
    /// for before the next one.
    /// </summary>
    [Fact]
    public void Clan_gold_bought_offline_reaches_the_server_after_the_reconnect()
    {
        TestProfile.CreatePlayer();
        MGEncryptedData.OpenWithoutBoot();
        ClanWallet.AddGold(2000);
        using TestServer server = new();
        server.Connect();
        bool isSettled = false;
        ClanDeals.Settle(_ => isSettled = true, problem => Assert.Fail(problem));
        TestServer.RunUntil(() => isSettled);
        Assert.Equal(0, ClanWallet.OwedGold);
        MemberInfo own = server.Find<Vantorix.Server.ClanMate>(SyncUtils.GetDeviceId())!.member;
        Assert.Equal(2000, own.gold);
    }

    [Fact]
    public void Creating_a_clan_is_charged_at_the_next_start_if_the_game_ended_before_the_response()
    {
        TestProfile.CreatePlayer();
        MGEncryptedData.OpenWithoutBoot();
        Rewards.Grant(TypeRewardAll.GOLD, 150_000, TransactionSource.Cheat, null);
        Rewards.Grant(TypeRewardAll.CRYSTAL, 15, TransactionSource.Cheat, null);
        using TestServer server = new();
        server.Connect();
        string id = SyncUtils.GetDeviceId();
        bool isAnswered = false;
        ClanDeals.CreateClan.Begin(
            new() { clan = new() { name = "Comets" } },
            _ => isAnswered = true,
            problem => Assert.Fail(problem)
        );
        MGEncryptedData.WriteBeforeQuit();
        TestServer.RunUntil(() => isAnswered || server.Find<Vantorix.Server.ClanMate>(id) is { member.clanId: > 0 });
        if (!isAnswered)
            TestProfile.Restart();
        server.Connect();
        bool isSettled = false;
        ClanDeals.Settle(_ => isSettled = true, problem => Assert.Fail(problem));
        TestServer.RunUntil(() => isSettled);
        Assert.Empty(ClanDeal.Open);
        Assert.Equal((50_000, 5), (Rewards.Owned(TypeRewardAll.GOLD), Rewards.Owned(TypeRewardAll.CRYSTAL)));
    }

    [Fact]
    public void A_clan_pass_doubles_points_for_the_week_that_was_paid()
    {
        using TestServer server = new();
        SendRequest(server, "anna", new CreateClanRequest { clan = new() { name = "Comets" } });
        Assert.Equal(ClanStt.OK, SendRequest(server, "anna", new RegisterClanSubRequest { purchase = "1" }));
        long end = Read(server, "anna").member.subEnd;
        Assert.Equal(ClanStt.OK, SendRequest(server, "anna", new RegisterClanSubRequest { purchase = "1" }));
        Assert.Equal(end, Read(server, "anna").member.subEnd);
        SendRequest(server, "anna", new AttendClanRequest());
        Assert.Equal(2 * ClanRules.PointsEach, Read(server, "anna").member.point);
        Assert.Equal(2 * ClanRules.PointsEach, Read(server, "anna").clan!.clanPoint);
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
                clan = new() { name = "Comets", avatar = 3 },
            }
        );
        int clan = Read(server, "anna").clan!.clanId;
        Assert.True(
            server
                .AskClan<EditClanResponse>(
                    "anna",
                    new EditClanRequest
                    {
                        clan = new()
                        {
                            name = "Others",
                            description = "We fly <b>fast",
                            avatar = 99,
                            reqLevel = 47,
                            clanGold = 1000,
                        },
                    }
                )
                .hasNewEmblem
        );
        ClanInfo edited = server
            .AskClan<ReadFullClanInfoResponse>("bert", new ReadFullClanInfoRequest { clanId = clan })
            .clan;
        Assert.Equal(
            ("Comets", "We fly <b>fast", 2 * ClanRules.Emblems - 1, 40, 0),
            (edited.name, edited.description, edited.avatar, edited.reqLevel, edited.clanGold)
        );

        Assert.Equal(
            ClanStt.NOT_ENOUGH_CONDITION,
            SendRequest(server, "bert", new AskJoinClanRequest { clanId = clan, level = 39 })
        );
        Assert.Equal(ClanStt.OK, SendRequest(server, "bert", new AskJoinClanRequest { clanId = clan, level = 40 }));
        SendRequest(server, "anna", new ApproveJoinClanRequest { userId = "bert", accept = true });
        Assert.Equal(ClanStt.FORBIDDEN_ACCESS, SendRequest(server, "bert", new EditClanRequest()));
        Assert.Equal(
            ClanStt.NOT_ENOUGH_CONDITION,
            SendRequest(server, "anna", new ChangeRoleClanRequest { memberUserId = "bert", role = MemberType.ELDER })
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
        SendRequest(server, "anna", new CreateClanRequest { clan = new() { name = "Comets" } });
        SendRequest(
            server,
            "anna",
            new ContributeClanPointRequest { supply = ClanPointSupply.WeeklyQuest2, point = 3000 }
        );
        Assert.Null(Read(server, "anna").month);

        server.Clock.Move(TimeSpan.FromDays(18));
        SendRequest(server, "anna", new AttendClanRequest());
        Assert.Equal((30, 1f), (Read(server, "anna").month!.prize, Read(server, "anna").month!.rate));
        Assert.Equal(30, Read(server, "anna").member.gold);

        // A member who was absent on the last days of the month is paid when he returns.
        server.Clock.Move(TimeSpan.FromDays(36));
        Assert.Equal(1, Read(server, "anna").month!.prize);
        Assert.Null(Read(server, "anna").month);
        Assert.Equal(31, Read(server, "anna").member.gold);
        Assert.Equal([1, 30], Read(server, "anna").earlier.Select(static month => month.prize));

        // Points whose reward was never claimed do not count in later months.
        SendRequest(server, "bert", new AskJoinClanRequest { clanId = Read(server, "anna").clan!.clanId });
        SendRequest(server, "anna", new ApproveJoinClanRequest { userId = "bert", accept = true });
        SendRequest(
            server,
            "bert",
            new ContributeClanPointRequest { supply = ClanPointSupply.WeeklyQuest2, point = 3000 }
        );
        server.Clock.Move(TimeSpan.FromDays(31));
        SendRequest(
            server,
            "anna",
            new ContributeClanPointRequest { supply = ClanPointSupply.WeeklyQuest2, point = 500 }
        );
        server.Clock.Move(TimeSpan.FromDays(31));
        MemberRewardHistory last = Read(server, "anna").month!;
        Assert.Equal((5, 5, 1f), (last.prize, last.total, last.rate));
    }

    /// <summary>The player applies from a clan card anywhere in the game, and does not look at it again.</summary>
    [Fact]
    public void Simulated_leader_accepts_a_join_request_and_the_player_is_notified()
    {
        using TestServer server = new();
        SendRequest(server, "anna", new CreateClanRequest { clan = new() { name = "Comets" } });
        ClanInfo free = server
            .AskClan<SearchClanResponse>("bert", new SearchClanRequest { level = 100 })
            .clans.Find(static clan => clan.name != "Comets")!;
        (int, bool) Card(string player) =>
            server.AskClan<ReadFullClanInfoResponse>(player, new ReadFullClanInfoRequest { clanId = free.clanId })
                is var card
                ? (card.ownClan, card.hasAsked)
                : default;
        Assert.Equal((Read(server, "anna").clan!.clanId, false), Card("anna"));
        Assert.Equal((0, false), Card("bert"));

        using TestClient bert = server.ConnectAs(SocialDoor.Path, "bert");
        bert.Send(new SocialRequest(SocialDoor.Login, n: "Bert"));
        Assert.Equal(
            ClanStt.OK,
            SendRequest(server, "bert", new AskJoinClanRequest { clanId = free.clanId, level = 100 })
        );
        Assert.Equal((0, true), Card("bert"));
        Assert.Equal(free.name, bert.Receive<ClanChanged>(SocialDoor.ClanChanged).n);
        Assert.Equal((free.clanId, false), Card("bert"));
    }

    /// <summary>
    /// Otherwise, whoever sends such an id first could lead that player's clan, or break it for everybody.
    /// </summary>
    [Theory]
    [InlineData("rival-000"), InlineData("rival-999")]
    public void Requests_in_the_name_of_a_simulated_player_are_refused(string id)
    {
        using TestServer server = new();
        Assert.Equal(ReplyStatus.WrongPassword, server.AskClan<ClanBaseResponse>(id, new ReadClanInfoRequest()).status);
    }

    [Fact]
    public void Deleting_a_player_removes_his_empty_clan_and_his_open_join_requests()
    {
        using TestServer server = new();
        foreach (string name in (string[])["Comets", "Meteors"])
            SendRequest(server, name, new CreateClanRequest { clan = new() { name = name } });
        int clan = Read(server, "Comets").clan!.clanId;
        SendRequest(server, "bert", new AskJoinClanRequest { clanId = clan });
        server.Ask<BaseResponse>("bert", new DeleteAccountRequest());
        server.Ask<BaseResponse>("Meteors", new DeleteAccountRequest());
        Assert.Empty(server.AskClan<ReadTopMemberResponse>("Comets", new ReadTopMemberRequest()).asking);
        Assert.Empty(
            server.AskClan<SearchClanResponse>("Comets", new SearchClanRequest { clanName = "Meteors" }).clans
        );
    }
}
