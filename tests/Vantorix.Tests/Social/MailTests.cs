namespace Vantorix.Tests;

public class MailTests
{
    static ClanStt Send(TestServer server, string from, string to, string title = "Hello") =>
        (ClanStt)
            server
                .AskClan<ClanBaseResponse>(
                    from,
                    new SendInboxRequest
                    {
                        data = new()
                        {
                            toUserId = to,
                            name = from,
                            title = title,
                            text = "How are you?",
                            itemsType = [InboxItem.CRYSTAL],
                            itemsAmount = [1000],
                            global = true,
                        },
                    }
                )
                .status;

    static List<Inbox> InboxOf(TestServer server, string player) =>
        server.AskClan<FetchInboxResponse>(player, new FetchReceivedInboxRequest()).records;

    [Fact]
    public void Mail_between_players_arrives_without_the_goods_that_only_the_server_can_send()
    {
        using TestServer server = new();
        InboxOf(server, "bert");
        Assert.Equal(ClanStt.OK, Send(server, "anna", "bert", "<b>Hello"));
        Assert.Equal(ClanStt.USER_NOT_FOUND, Send(server, "anna", "nobody"));
        Assert.Equal(ClanStt.INVALID_PARAM, Send(server, "anna", "bert", " "));
        Assert.Equal(ClanStt.USER_NOT_JOIN_CLAN, Send(server, "anna", Inbox.ToClan));
        server.Restart();
        Inbox letter = Assert.Single(InboxOf(server, "bert"));
        Assert.Equal(
            ("anna", "<b>Hello", 0, false),
            (letter.userId, letter.title, letter.itemsType.Length, letter.global)
        );
        Assert.Equal(1, server.AskClan<CountUnreadInboxResponse>("bert", new CountUnreadInboxRequest()).unreadInbox);
        Assert.Equal(
            (int)ClanStt.INVALID_PARAM,
            server.AskClan<ReadInboxResponse>("anna", new ReadInboxRequest { ibId = letter.ibId }).status
        );

        server.AskClan<ClanBaseResponse>("bert", new BlockUserSpamInboxRequest { spamUserId = "anna" });
        Send(server, "anna", "bert");
        Assert.Single(InboxOf(server, "bert"));
    }

    [Fact]
    public void Mail_can_be_written_with_the_keyboard_alone()
    {
        TestProfile.CreatePlayer();
        MGEncryptedData.OpenWithoutBoot();
        ScriptedInput hand = new();
        Input.Backend = hand;
        PopupSendMail letter = PopupSendMail.Instance;
        letter.Show("Bert", "bert");
        hand.Play();
        hand.Type("Hello");
        hand.PressKey(Key.Enter);
        hand.Type("How are you?");
        hand.PressKey(Key.Enter);
        hand.Type("Bye");
        hand.Play();
        Assert.Equal(("Hello", "How are you? Bye"), (letter.ipfTitle.Value, letter.ipfContent.Value));

        new GameObject("Keys").Add<BackKey>();
        hand.PressKey(Key.Escape);
        hand.Play();
        TestShip.Run(1);
        Assert.False(letter.IsAlive());
        PopupSendMail.Instance.Show("Anna", "anna");
        Assert.Equal("", PopupSendMail.Instance.ipfContent.Value);
        hand.Type("Hi");
        hand.PressKey(Key.Escape);
        hand.Play();
        TestShip.Run(1);
        Assert.False(PopupSendMail.hasInstance);
        PopupSendMail.Instance.Show("Anna", "anna");
        Assert.Equal("Hi", PopupSendMail.Instance.ipfTitle.Value);
        PopupSendMail.Instance.Show("Bert", "bert");
        Assert.Equal("How are you? Bye", PopupSendMail.Instance.txtPaper.Value);
    }

    [Fact]
    public void Unclaimed_gifts_are_not_displaced_by_many_mails_or_later_gifts()
    {
        using TestServer server = new();
        server.AskClan<ClanBaseResponse>("bert", new CreateClanRequest { clan = new() { name = "Comets" } });
        for (int day = 0; day < 60; day++)
        {
            JoinClanBossResponse fight = server.AskClan<JoinClanBossResponse>("bert", new JoinClanBossRequest());
            server.Clock.Move(TimeSpan.FromMinutes(3));
            server.AskClan<ClanBaseResponse>(
                "bert",
                new DamageClanBossRequest
                {
                    bossId = fight.boss.bossId,
                    fight = fight.fight,
                    damage = long.MaxValue,
                }
            );
            server.Clock.Move(TimeSpan.FromDays(1));
        }
        for (int i = 0; i < 60; i++)
            Assert.Equal(ClanStt.OK, Send(server, "flood" + i % 3, "bert"));
        ILookup<bool, Inbox> letters = InboxOf(server, "bert").ToLookup(static letter => letter.itemsType.Length > 0);
        Assert.Equal((60, 50), (letters[true].Count(), letters[false].Count()));
    }

    [Fact]
    public void Sender_of_many_mails_displaces_only_his_own()
    {
        using TestServer server = new();
        InboxOf(server, "bert");
        Send(server, "anna", "bert");
        for (int i = 0; i < 60; i++)
            Send(server, "pest" + i % 2, "bert");
        Assert.Single(InboxOf(server, "bert"), static letter => letter.userId == "anna");
    }

    [Fact]
    public void Claimed_gifts_are_deleted_before_unread_messages()
    {
        using TestServer server = new();
        InboxOf(server, "bert");
        Send(server, "anna", "bert");
        for (int i = 0; i < 60; i++)
            server.RunInTurn<Vantorix.Server.PostOffice>(static post =>
                post.Deliver(
                    "bert",
                    new()
                    {
                        title = "A gift",
                        itemsType = [InboxItem.GOLD],
                        itemsAmount = [1],
                        read = true,
                    }
                )
            );
        Assert.Equal("anna", InboxOf(server, "bert")[^1].userId);
    }

    /// <summary>Only as many pieces of the event skin are granted as are missing. The others become stones.</summary>
    [Theory]
    [InlineData(0, 0)]
    [InlineData(88, 1)]
    [InlineData(90, 3)]
    public void Mail_shows_the_goods_that_it_grants(int pieces, int stones)
    {
        TestProfile.CreatePlayer();
        MGEncryptedData.OpenWithoutBoot();
        EventMatrix.AddPoints(pieces, new());
        foreach (InboxItem item in Enum.GetValues<InboxItem>().Except([InboxItem.NOTHING, InboxItem.REMOVE_ADS]))
        {
            Prize shown = Assert.Single(MailAttachments.In(new() { itemsType = [item], itemsAmount = [3] }));
            int before = Rewards.Owned(shown.Id);
            int spare = Stones();
            RewardList came = MailAttachments.Grant("letter", new() { itemsType = [item], itemsAmount = [3] });
            if (item == InboxItem.SKIN_SHIP141_PIECE)
                Assert.Equal((pieces == 90, stones), (!shown.IsPiece, Stones() - spare));
            else
                Assert.Equal(
                    (shown.Id, 3, item == InboxItem.CLAN_GOLD ? 0 : 3),
                    ((TypeRewardAll)came.Ids.Single(), came.Amounts.Single(), Rewards.Owned(shown.Id) - before)
                );
        }
        static int Stones() => Enumerable.Range(1, 10).Sum(ItemManager.GetEvolveStone);
    }

    /// <summary>Every screen that opens requests the outcome after a lost response.</summary>
    [Fact]
    public void Mail_gift_is_granted_once_if_two_screens_request_its_outcome()
    {
        TestProfile.CreatePlayer();
        MGEncryptedData.OpenWithoutBoot();
        using TestServer server = new();
        server.WriteSetting(
            "Mail",
            """[{ "id": "gift", "title": "A gift", "text": "For you", "goods": { "CRYSTAL": 7 } }]"""
        );
        server.Connect();
        int crystals = Rewards.Owned(TypeRewardAll.CRYSTAL);
        int left = 3;
        ClanDeals.OpenMail.Begin(new() { ibId = "gift" }, _ => left--, _ => left--);
        TestServer.RunUntil(() =>
            server.Find<Vantorix.Server.Mailbox>(SyncUtils.GetDeviceId())?.readGlobal.Count > 0 || left < 3
        );
        for (int screen = 0; screen < 2; screen++)
            ClanDeals.Settle(_ => left--, problem => Assert.Fail(problem));
        TestServer.RunUntil(() => left == 0);
        Assert.Equal(crystals + 7, Rewards.Owned(TypeRewardAll.CRYSTAL));
    }

    /// <summary>
    /// Only the server that received the request knows the outcome. A save from another device may lack the gift, or
    /// contain it already.
    /// </summary>
    [Fact]
    public void Mail_gift_whose_response_was_lost_is_granted_once_despite_other_servers_and_devices()
    {
        TestProfile.CreatePlayer();
        MGEncryptedData.OpenWithoutBoot();
        using TestServer home = new(),
            friends = new();
        home.WriteSetting(
            "Mail",
            """[{ "id": "one", "title": "A gift", "text": "For you", "goods": { "CRYSTAL": 7 } }, { "id": "two", "title": "A gift", "text": "For you", "goods": { "CRYSTAL": 5 } }]"""
        );
        static int SettleAt(TestServer server)
        {
            MGEncryptedData.WriteBeforeQuit();
            TestProfile.Restart();
            server.Connect();
            bool isOver = false;
            ClanDeals.Settle(_ => isOver = true, _ => isOver = true);
            TestServer.RunUntil(() => isOver);
            return Rewards.Owned(TypeRewardAll.CRYSTAL);
        }
        static void Adopt(string device, SyncData progress)
        {
            MGEncryptedData.SetDataString(device);
            SyncDataUtil.SetAllPlayerPrefData(progress, SetSyncDataSource.OnSaveCompleted);
        }
        int before = SettleAt(home);
        // Once the country is known, requests are sent without waiting for another frame.
        FlagManager.Instance.LoadCountryCode(static () => { }, isExtra: true);
        TestServer.RunUntil(static () => FlagManager.gotCountryCode);
        SyncData elsewhere = SyncDataUtil.GetAllPlayerPrefData();
        ClanDeals.OpenMail.Begin(new() { ibId = "one" }, static _ => { }, static _ => { });
        string device = MGEncryptedData.GetDataString();
        MGMonoAccount_LinkResponse player = new() { lId = SyncUtils.GetDeviceId(), pw = SyncUtils.GetPassword() };
        TestServer.WaitUntil(() => home.Find<Vantorix.Server.Mailbox>(player.lId)?.readGlobal.Count > 0);

        SyncUtils.SetPassword("a proof that is not taken any more");
        Assert.Equal(before, SettleAt(home));
        SyncUtils.SetPassword(player.pw);
        Assert.Equal([before, before + 7, before + 7], new[] { friends, home, home }.Select(SettleAt));
        SyncData settled = SyncDataUtil.GetAllPlayerPrefData();

        Assert.Equal(
            5,
            home.AskClanAs<ReadInboxResponse>(
                player,
                new ReadInboxRequest { ibId = "two", deal = "another" }
            ).itemsAmount[0]
        );
        MGEncryptedData.SetDataString(device);
        // Sign out of an account that was used here. The guest's save then comes back from the server.
        CurrentPlayer.SignOut();
        Adopt(MGEncryptedData.GetDataString(), elsewhere);
        Assert.Equal(before + 7, SettleAt(home));
        Adopt(device, settled);
        Assert.Equal(before + 7, SettleAt(home));
    }

    /// <summary>
    /// The mail looks claimed, and a player without a clan opens no other screen that would request the outcome.
    /// </summary>
    [Fact]
    public void Mail_gift_whose_response_was_lost_is_granted_when_the_mailbox_opens()
    {
        TestProfile.CreatePlayer();
        MGEncryptedData.OpenWithoutBoot();
        GameStart.Register();
        using TestServer server = new();
        server.WriteSetting(
            "Mail",
            """[{ "id": "gift", "title": "A gift", "text": "For you", "goods": { "CRYSTAL": 7 } }]"""
        );
        server.Connect();
        FlagManager.Instance.LoadCountryCode(static () => { }, isExtra: true);
        TestServer.RunUntil(static () => FlagManager.gotCountryCode);
        int crystals = Rewards.Owned(TypeRewardAll.CRYSTAL);
        ClanDeals.OpenMail.Begin(new() { ibId = "gift" }, static _ => { }, static _ => { });
        MGEncryptedData.WriteBeforeQuit();
        TestServer.WaitUntil(() => server.Find<Vantorix.Server.Mailbox>(SyncUtils.GetDeviceId())?.readGlobal.Count > 0);
        TestProfile.Restart();
        server.Connect();
        PopupBoxInbox.Instance.Show();
        TestServer.RunUntil(() => Rewards.Owned(TypeRewardAll.CRYSTAL) == crystals + 7);
    }

    [Fact]
    public void Back_key_claims_the_goods_of_a_mail_like_the_close_button()
    {
        TestProfile.CreatePlayer();
        MGEncryptedData.OpenWithoutBoot();
        GameStart.Register();
        using TestServer server = new();
        server.WriteSetting(
            "Mail",
            """[{ "id": "gift", "title": "A gift", "text": "For you", "goods": { "CRYSTAL": 7 } }]"""
        );
        server.Connect();
        int crystals = Rewards.Owned(TypeRewardAll.CRYSTAL);
        PopupOpenMail.Instance.Show(
            new()
            {
                ibId = "gift",
                itemsType = [InboxItem.CRYSTAL],
                itemsAmount = [7],
            },
            static () => { }
        );
        PopupManager.Instance.SequenceHidePopup();
        TestServer.RunUntil(() => Rewards.Owned(TypeRewardAll.CRYSTAL) == crystals + 7);
    }

    /// <summary>The second request must grant nothing.</summary>
    [Fact]
    public void Goods_of_a_mail_to_all_players_are_granted_once()
    {
        TestProfile.CreatePlayer();
        MGEncryptedData.OpenWithoutBoot();
        using TestServer server = new();
        server.WriteSetting(
            "Mail",
            """[{ "id": "gift", "title": "A gift", "text": "For you", "goods": { "CRYSTAL": 7, "SPIN_TICKET": 5 } }]"""
        );
        server.Connect();
        int crystals = Rewards.Owned(TypeRewardAll.CRYSTAL);
        int turns = Rewards.Owned(TypeRewardAll.SPIN);
        for (int i = 0; i < 2; i++)
        {
            bool isDone = false;
            ClanDeals.OpenMail.Begin(new() { ibId = "gift" }, _ => isDone = true, problem => Assert.Fail(problem));
            TestServer.RunUntil(() => isDone);
        }
        Assert.Equal(
            (crystals + 7, turns + 5),
            (Rewards.Owned(TypeRewardAll.CRYSTAL), Rewards.Owned(TypeRewardAll.SPIN))
        );
    }
}
