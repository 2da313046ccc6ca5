/*
 * Operates the clan screen, its popups and the clan chat as a player would and checks what is
 * shown. OpenClanScreen and CreateClan bring the screen to a known page; the tests then change the
 * server, the clock, the connection or the pointer and let frames pass until the expected content
 * appears. Changes made directly on the server are unknown to the open screen until it reloads or
 * is told, and several tests depend on this. Rows are mostly looked up again at each check,
 * because a reload may replace them.
 */
using System.Numerics;

namespace Vantorix.Tests;

public sealed class ClanScreenTests : GameTest, IDisposable
{
    readonly TestServer server = new();

    public void Dispose() => server.Dispose();

    /// <summary>Starts the game of a player without a clan, and opens the clan screen.</summary>
    ClanScreen OpenClanScreen()
    {
        server.Connect();
        Scenes.Load("Clan");
        // The frame lets the loaded scene come up before its screen is searched for.
        World.RunFrame();
        ClanScreen screen = GameObject.FindFirst<ClanScreen>()!;
        // The panel appears only after the screen has found out that the player has no clan, so
        // tests start from a finished page.
        TestServer.RunUntil(() => screen.NoClanPanel.IsActiveSelf);
        return screen;
    }

    /// <summary>Also creates a clan, and opens its page.</summary>
    ClanScreen CreateClan()
    {
        ClanScreen screen = OpenClanScreen();
        server.CreateClan();
        // The clan was created past the screen, which has to ask the server again to notice it.
        ClanScreen.ReloadIfOpen();
        TestServer.RunUntil(() => screen.OwnClanPage.IsActiveSelf);
        return screen;
    }

    /// <summary>Somebody asks to join the clan of the game's player.</summary>
    void AskToJoin(string player)
    {
        // This request carries the player's name; the one to join carries only the clan.
        server.AskClan(player, new ReadClanInfoRequest { Name = player });
        // The ID comes from the server's record of this device, so the game's player must already
        // have a clan.
        int clan = server.Find<Server.ClanPlayer>(ServerIdentity.GetDeviceId())!.Member.ClanId;
        server.AskClan(player, new AskToJoinClanRequest { ClanId = clan });
    }

    [Fact]
    public void Clan_card_stays_open_if_the_player_cannot_join_yet()
    {
        OpenClanScreen();
        server.CreateClan("anna", "Comets");
        ClanInfoPopup.OpenClanOf("anna");
        // HasInstance is asked first, so that Instance is read only once the popup exists. A
        // clickable button shows that the card has loaded.
        TestServer.RunUntil(static () =>
            ClanInfoPopup.HasInstance && ClanInfoPopup.Instance.ActionButton.CanBeClicked(0)
        );
        // Anna's player card leads back to the card of her clan, which is still open.
        ClanInfoPopup.OpenClanOf("anna");
        TestServer.Run(1);
        // A single row shows that opening the card again did not list the only member twice.
        Assert.Single(ClanInfoPopup.Instance.MemberContainer.GetAllInChildren<ListRow>());
        ClanInfoPopup.Instance.ActionButton.Click();
        Run(1);
        // The message names the level to pass, which is one below the unlock level: for an unlock
        // at 20 it would say 19.
        Assert.Equal(
            (true, Localizer.Localize(LocalizationKey.msg_pass_x_lv_campaign_first, HomeEntries.Clan.UnlockLevel - 1)),
            (ClanInfoPopup.HasInstance, ToastManager.Instance.MessageText.Value)
        );
    }

    [Fact]
    public void Clan_screen_opens_the_new_clan_even_if_the_mailbox_has_reported_it_before()
    {
        ClanScreen screen = OpenClanScreen();
        server.CreateClan("anna");
        // The game knows the name before the player is accepted, so the name does not change on
        // acceptance. The screen must open the clan page all the same, and without a reload from
        // the test.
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
        DateTime now = server.Clock.UtcNow;
        // Starts at noon on 10 March of the next year, so the result does not depend on the day of
        // the run. From there 26 days lead to 5 April, in the new month, and 20 days to 30 March,
        // in the last days of the old one.
        server.Clock.Move(new DateTime(now.Year + 1, 3, 10, 12, 0, 0, DateTimeKind.Utc) - now);
        ClanScreen screen = OpenClanScreen();
        server.CreateClan();
        // The check-in gives the player a share in the month's result, which the popup later shows
        // as 1.
        TestServer.SendAndWait(new ClanCheckInRequest());
        ClanScreen.ReloadIfOpen();
        TestServer.RunUntil(() => screen.OwnClanPage.IsActiveSelf);
        // Leaves the clan page, so the result has to appear over another page of the screen.
        ClanScreen.OpenAidPage();
        TestServer.RunUntil(() => !screen.OwnClanPage.IsActiveSelf);
        server.Clock.Move(TimeSpan.FromDays(days));
        // Without the reload the screen has to find out about the result by itself while it stays
        // open.
        if (isComing)
            ClanScreen.ReloadIfOpen();
        TestServer.RunUntil(static () => ClanMonthlyRewardPopup.HasInstance);
        Assert.Equal("1", ClanMonthlyRewardPopup.Instance.OwnShareText.Value);
        ClanMonthlyRewardPopup.Instance.Hide();
        TestServer.Run(1);
        // A second load must not show the result again, even at the end of March, when the server
        // goes on reporting it.
        ClanScreen.ReloadIfOpen();
        TestServer.Run(1);
        Assert.False(ClanMonthlyRewardPopup.HasInstance);
    }

    [Fact]
    public void Daily_attendance_is_available_again_at_midnight_while_the_clan_page_is_open()
    {
        ClanScreen screen = OpenClanScreen();
        server.CreateClan();
        TestServer.SendAndWait(new ClanCheckInRequest());
        ClanScreen.ReloadIfOpen();
        // Waits for the disabled button too. Otherwise the last wait could end on the state before
        // the check-in was shown.
        TestServer.RunUntil(() => screen.OwnClanPage.IsActiveSelf && !screen.CheckInButton.Interactable);
        // Only the clock moves. No reload follows, so the open page itself has to notice the new
        // day.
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
        ClanScreen screen = CreateClan();
        screen.Tabs[1].Button.Click();
        // More than one row means that the list has loaded, so there is content to keep when the
        // connection closes.
        TestServer.RunUntil(() => screen.RowContainer.GetAllInChildren<ListRow>().Count > 1);
        ServerLink.Close();
        List<string> told = [];
        // Visits the open list, the clan page and the list again. The first round skips the click
        // because that tab is already open, and clicking it would reload the list.
        foreach (int page in new[] { 1, 0, 1 })
        {
            if (told.Count > 0)
                screen.Tabs[page].Button.Click();
            // Asks the server over the closed connection, which fails each time. Only the last
            // page has nothing loaded to show, so only there the notice may appear.
            screen.RefreshOwnClan();
            TestServer.Run(0.5f);
            told.Add(screen.NoticeText.Value);
        }
        Assert.Equal(["", "", Localizer.Localize("msg_check_internet")], told);
    }

    [Fact]
    public void Reloaded_clan_page_keeps_its_scroll_position_and_another_page_starts_at_the_top()
    {
        ClanScreen screen = CreateClan();
        screen.Tabs[3].Button.Click();
        Settle();
        // Zero is the lower end of the list here, not the top.
        screen.ListPage.Get<ScrollRect>()!.ScrollPosition = Vector2.Zero;
        float end = Settle();
        // Makes sure that the list is longer than its view. Without a real distance the comparison
        // after the reload would prove nothing.
        Assert.True(end > 200);
        ClanScreen.ReloadIfOpen();
        Assert.Equal(end, Settle(), 1f);
        screen.Tabs[2].Button.Click();
        Assert.Equal(0, Settle(), 1f);

        // Waits for a filled list and then half a second more for the layout to come to rest.
        // Returns how far the content has moved: 0 at the top, more further down.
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
        ClanScreen screen = CreateClan();
        screen.Tabs[1].Button.Click();
        // Reads the rows anew on each call, because the reload below may replace them.
        ListRow[] Rows() => [.. screen.RowContainer.GetAllInChildren<ListRow>()];
        TestServer.RunUntil(() => Rows().Length == 2);
        // With the leader alone the list has two rows, one more than there are members, and there
        // is nobody to write to yet.
        Assert.False(Rows()[0].SecondButton.GameObject.IsActiveSelf);

        AskToJoin("anna");
        // The leader answers through the game's own connection, but past the screen, so the reload
        // is needed to show the third row.
        TestServer.SendAndWait(new AnswerJoinRequestRequest { PlayerId = "anna", IsAccepted = true });
        ClanScreen.ReloadIfOpen();
        TestServer.RunUntil(() => Rows().Length == 3 && Rows()[0].SecondButton.GameObject.IsActiveSelf);
    }

    [Fact]
    public void Join_requests_keep_their_places_while_the_leader_answers_several_of_them()
    {
        ClanScreen screen = CreateClan();
        foreach (string name in (string[])["anna", "bert", "carl"])
            AskToJoin(name);
        screen.Tabs[1].Button.Click();
        ListRow? Row(int place) => screen.RowContainer.GetAllInChildren<ListRow>().ElementAtOrDefault(place);
        // The fifth row appears once all three requests are listed, which take the places 1 to 3.
        TestServer.RunUntil(() => Row(4) != null);
        string last = Row(3)!.NameText.Value;
        ScriptedInput hand = new();
        Input.Source = hand;
        // Both points are taken before the first answer. If the rows moved up after it, the second
        // tap would hit the wrong player.
        Vector2[] refuse = [Row(1)!.SecondButton.GetTapPoint(), Row(2)!.SecondButton.GetTapPoint()];
        for (int i = 0; i < refuse.Length; i++)
        {
            hand.Click(refuse[i]);
            TestServer.RunUntil(() =>
            {
                // Keep moving the pointer, as on the way to the next button.
                hand.Move(refuse[^1] + new Vector2(Time.Frame % 2, 0));
                // Waits until no popup covers the screen and the answered row, still in its place,
                // has lost its button. Only then may the next tap follow.
                return PopupManager.IsScreenFree && Row(i + 1) is { SecondButton.GameObject.IsActiveSelf: false };
            });
        }
        Input.Source = null;
        // Opening the page anew removes the two answered requests, so the third player moves from
        // place 3 to place 1.
        screen.Tabs[1].Button.Click();
        TestServer.RunUntil(() => Row(1)?.NameText.Value == last);
    }

    [Fact]
    public void Other_clans_keep_their_places_in_the_list_after_a_challenge()
    {
        ClanScreen screen = CreateClan();
        foreach (string name in (string[])["anna", "bert", "carl"])
            server.CreateClan(name);
        ClanBattlePopup.Instance.Open();
        List<ListRow> Rows() => ClanBattlePopup.Instance.RowContainer.GetAllInChildren<ListRow>();
        string[] Names() => [.. Rows().Select(static row => row.NameText.Value)];
        // Carl's clan was created last, so its row shows that the list is complete before the
        // order is remembered.
        TestServer.RunUntil(() => Names().Contains("Clan of carl"));
        string[] before = Names();
        ScriptedInput hand = new();
        Input.Source = hand;
        // Takes the third row, because a challenged clan that jumped to the top would go unnoticed
        // if it were there already.
        Rows()[2].FirstButton.Click();
        TestServer.RunUntil(() =>
        {
            // The pointer changes between x = 100 and 101 from frame to frame, so it is in motion
            // while the list is updated.
            hand.Move(new Vector2(100 + Time.Frame % 2, 100));
            return Rows()
                .Exists(static row => row.DescriptionText.Value == Localizer.Localize("clan_battle_no_answer_yet"));
        });
        Assert.Equal(before, Names());
    }

    [Fact]
    public void Find_button_in_the_clan_chat_opens_the_list_of_clans()
    {
        // The button leads to the clan screen, so the player is given exactly the level that
        // unlocks it.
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
        // Place 0 is shown as 1. A name of dashes is treated like an empty one, and both are
        // replaced by the general word for a player.
        Assert.Equal(
            "1. " + Localizer.Localize(LocalizationKey.title_player),
            ClanScreen.CreateMemberEntry(new() { Name = name }, 0).Name
        );
    }

    [Fact]
    public void Help_button_in_the_clan_chat_opens_the_page_where_members_help_each_other()
    {
        CreateClan();
        ProtectedData.Set(SaveKeys.CampaignLevel, HomeEntries.Clan.UnlockLevel);
        ChatPopup.Show(ChatTab.Clan);
        Run(1);
        // The button is found by its full path, so renaming or moving an object on the way breaks
        // this test.
        GameObject.Find("[PopupManager]/Popups/ChatPopup/Panel/Pages/Clan/Talk/Help")!.Get<Button>()!.Click();
        // The page is recognised by the row that explains mutual help, wherever that row is in the
        // scene.
        TestServer.RunUntil(static () =>
            GameObject
                .FindAll<ListRow>()
                .Any(static row => row.DescriptionText.Value == Localizer.Localize("clan_help_about"))
        );
    }

    [Fact]
    public void Clan_list_shows_a_sent_challenge_at_once()
    {
        ClanScreen screen = CreateClan();
        // The state of the battle must be known before the tab opens, since the buttons of the
        // rows depend on it.
        TestServer.RunUntil(static () => OwnClanBattle.State != null);
        screen.Tabs[^1].Button.Click();
        // Gives the caption of the first row's button, or "" while there is no row or its button
        // is hidden, so it can be polled while the list loads.
        string Choice() =>
            screen.RowContainer.GetInChildren<ListRow>() is { FirstButton: { GameObject.IsActiveSelf: true } button }
                ? button.Transform.Find("Text")!.GameObject.Get<Text>()!.Value
                : "";
        TestServer.RunUntil(() => Choice() == "Challenge");
        screen.RowContainer.GetInChildren<ListRow>()!.FirstButton.Click();
        // The caption has to change without a reload or another click on the tab.
        TestServer.RunUntil(() => Choice() == "Cancel");
    }

    [Fact]
    public void Confirming_a_market_offer_does_not_buy_another_one_that_has_replaced_it()
    {
        ClanScreen screen = OpenClanScreen();
        ProtectedData.Set(SaveKeys.Gold, 100_000);
        server.CreateClan();
        ClanScreen.ReloadIfOpen();
        TestServer.RunUntil(() => screen.OwnClanPage.IsActiveSelf);
        screen.ClickMarket();
        Run(1);
        // The offer object stays the same when the market is renewed, and only its prize changes.
        // That is why the prize is remembered separately.
        ClanMarketOffer offer = ClanMarketOffer.All[0];
        Prize wanted = offer.Prize;
        GameObject
            .Find("[PopupManager]/Popups/ClanMarketPopup/Panel/List/Viewport/Goods/OfferCard/Buy")!
            .Get<Button>()!
            .Click();
        // New goods may happen to bring the same prize again, so the market is made to expire
        // until the prize differs. The question about the old prize stays open meanwhile.
        while (offer.Prize == wanted)
        {
            PlayerValues.WriteTimestamp("TimePointClanMarket", TrustedTime.Instance.Now);
            Run(0.1f);
        }
        ConfirmPopup.Instance.YesButton.Click();
        Run(1);
        // Saying yes to the old prize must neither mark the new one as bought nor take any of the
        // 100,000 gold.
        Assert.Equal((false, 100_000), (offer.IsBought, ProtectedData.Get(SaveKeys.Gold)));
    }

    [Fact]
    public void Notification_announces_new_market_goods_while_the_game_is_in_the_background()
    {
        ClanScreen screen = CreateClan();
        List<string> heard = [];
        // Collects the notifications in a list instead of showing them.
        BackgroundNotifier.Notify = heard.Add;
        NotificationManager.IsEnabled = true;
        // Only the access matters; the value is discarded.
        _ = NotificationManager.Instance;
        screen.ClickMarket();
        Run(1);
        World.SetInBackground(true);
        // The market runs out after the game has gone to the background, so the news can only come
        // from there.
        PlayerValues.WriteTimestamp("TimePointClanMarket", TrustedTime.Instance.Now);
        Run(5);
        World.SetInBackground(false);
        Run(0.1f);
        // Five seconds in the background must bring exactly one notification. Time left after the
        // return shows that a new period has begun.
        Assert.Equal(
            (Localizer.Localize("notification_clan_market"), true),
            (Assert.Single(heard), ClanMarketOffer.TimeLeft > TimeSpan.Zero)
        );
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
        // The row is created without the clan screen, under a canvas of its own, so that the
        // scripted taps can hit it.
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
                        // The first tap turns the row into its successor at once, under the same
                        // finger. If it still shows "Comets", the quick second tap would withdraw
                        // the request and must be ignored, so done stays 1. If "Foxes" has moved
                        // up, the tap is meant for that row and done becomes 2.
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
        // The level comes first and the gold second, and a value of 0 has its own wording instead
        // of being left out.
        Assert.Equal([levelText, feeText], ClanTexts.GetTerms(clan));

        // The clan's own demand and the unlock level both apply, so the higher one decides. For a
        // clan that demands 0 it is the unlock level.
        int lowestLevel = Math.Max(requiredLevel, HomeEntries.Clan.UnlockLevel);
        ProtectedData.Set(SaveKeys.CampaignLevel, lowestLevel - 1);
        // One level too low still offers the action, only dimmed. The level itself is already
        // enough, as the next check shows.
        Assert.True(ClanActions.FindAction(clan, ownClanId: 0, hasAsked: false)!.IsDimmed);
        ProtectedData.Set(SaveKeys.CampaignLevel, lowestLevel);
        RowAction join = ClanActions.FindAction(clan, ownClanId: 0, hasAsked: false)!;
        Assert.False(join.IsDimmed);
        // Without a fee there is no amount in a question to check.
        if (fee == 0)
            return;
        // Exactly the fee is enough to be asked for confirmation.
        Wallet.EarnGold(fee, GoldSource.Campaign);
        join.OnClick();
        // The spaces keep 500 from being found inside a longer number such as 1500.
        Assert.Contains($" {fee} ", ConfirmPopup.Instance.ContentText.Value);
    }

    /// <summary>Also on all other screens.</summary>
    [Fact]
    public void Player_learns_at_once_that_a_clan_has_accepted_or_removed_him()
    {
        server.LogIn();
        server.JoinClan("anna");
        // The test opens no clan screen and sends no request for the game, so the name has to come
        // from the server unasked.
        TestServer.RunUntil(static () => OwnClan.Name == "Clan of anna");
        server.AskClan("anna", new KickMemberRequest { PlayerId = ServerIdentity.GetDeviceId() });
        TestServer.RunUntil(static () => OwnClan.Name == "");
        // Joining and being removed together leave exactly one message in the mailbox, and it
        // names the clan.
        Assert.Equal(
            ["Clan of anna"],
            Assert.Single(server.Find<Server.Mailbox>(ServerIdentity.GetDeviceId())!.Messages).PlaceholderValues
        );
    }

    [Fact]
    public void Acceptance_by_a_clan_is_announced_after_the_current_battle_ends()
    {
        TestBattle.Begin(3);
        server.LogIn();
        server.JoinClan("anna");
        // The game knows of the clan during the battle already, so the missing message below is
        // held back and not merely late.
        TestServer.RunUntil(static () => OwnClan.Name != "");
        string news = Localizer.Localize("clan_welcome", "Clan of anna");
        Run(0.5f);
        Assert.NotEqual(news, ToastManager.Instance.MessageText.Value);
        Scenes.Load("Home");
        TestServer.RunUntil(() => ToastManager.Instance.MessageText.Value == news);
    }
}
