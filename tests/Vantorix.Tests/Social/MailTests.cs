/*
 * Tests mail between players, the limits of a mailbox, and the granting of goods that come with
 * mails. The mailbox tests talk to a TestServer directly, as players who are just names, and bert
 * reads his mailbox once before anything is sent to him. The gift tests connect the game itself
 * and open mails with ClanDeals.OpenMail: StoreAndSend keeps the request in the save, so that
 * SettleOutstanding can still fetch the outcome after a restart. Those tests depend on the order
 * of storing, saving, restarting, connecting and settling, and they judge the result by how much
 * the player's crystals have grown.
 */
namespace Vantorix.Tests;

public class MailTests : GameTest
{
    /// <summary>
    /// Adds goods and the mark for everybody to each mail, which a player has no right to send, so
    /// that a test can check that the server drops them. The refusals come back as a status, not as
    /// an exception, so a caller that ignores the result will not notice one.
    /// </summary>
    static ClanStatusCode Send(TestServer server, string from, string to, string title = "Hello") =>
        (ClanStatusCode)
            server
                .AskClan(
                    from,
                    new SendMailRequest
                    {
                        Message = new()
                        {
                            RecipientId = to,
                            SenderName = from,
                            Title = title,
                            Text = "How are you?",
                            Items = [MailItem.Crystal],
                            ItemAmounts = [1000],
                            IsForEverybody = true,
                        },
                    }
                )
                .Status;

    [Fact]
    public void Mail_between_players_arrives_without_the_goods_that_only_the_server_can_send()
    {
        using TestServer server = new();
        // The server must know bert before he can get mail. The name "nobody", which never made a
        // request, is refused below.
        server.ReadMail("bert");
        Assert.Equal(ClanStatusCode.Ok, Send(server, "anna", "bert", "<b>Hello"));
        Assert.Equal(ClanStatusCode.PlayerNotFound, Send(server, "anna", "nobody"));
        // A title of only spaces counts as missing.
        Assert.Equal(ClanStatusCode.InvalidRequest, Send(server, "anna", "bert", " "));
        Assert.Equal(ClanStatusCode.NotInClan, Send(server, "anna", MailMessage.ClanRecipient));
        // The mail is read after a restart, so it must have been stored and not just held in
        // memory.
        server.Restart();
        MailMessage letter = Assert.Single(server.ReadMail("bert"));
        // The title keeps its markup as it was typed, while the 1000 crystals and the mark for
        // everybody that Send added are gone.
        Assert.Equal(
            ("anna", "<b>Hello", 0, false),
            (letter.SenderId, letter.Title, letter.Items.Length, letter.IsForEverybody)
        );
        // Bert has already listed his mails above, and the letter still counts as unread. Listing
        // is not opening.
        Assert.Equal(1, server.AskClan("bert", new CountUnreadMailRequest()).UnreadReceivedCount);
        // Having written the letter does not entitle anna to open it, since it lies in the mailbox
        // of bert.
        Assert.Equal(
            (int)ClanStatusCode.InvalidRequest,
            server.AskClan("anna", new OpenMailRequest { MailId = letter.Id }).Status
        );

        server.AskClan("bert", new BlockMailSenderRequest { SenderId = "anna" });
        // The mailbox still holds just the first letter afterwards. That one stays although its
        // sender is now blocked.
        Send(server, "anna", "bert");
        Assert.Single(server.ReadMail("bert"));
    }

    [Fact]
    public void Mail_can_be_written_with_the_keyboard_alone()
    {
        ScriptedInput hand = new();
        Input.Source = hand;
        WriteMailPopup letter = WriteMailPopup.Instance;
        letter.Show("Bert", "bert");
        hand.RunSteps();
        hand.Type("Hello");
        hand.PressKey(Key.Enter);
        hand.Type("How are you?");
        hand.PressKey(Key.Enter);
        hand.Type("Bye");
        hand.RunSteps();
        // Nothing was clicked: the first Enter led from the title to the text. The second one was
        // typed within the text and became a space, which is why "How are you?" and "Bye" end up
        // on one line.
        Assert.Equal(("Hello", "How are you? Bye"), (letter.TitleInput.Value, letter.ContentInput.Value));

        // The test has to add the component that handles Escape itself. Time must then pass before
        // the closed letter is gone.
        new GameObject("Keys").Add<BackKey>();
        hand.PressKey(Key.Escape);
        hand.RunSteps();
        Run(1);
        Assert.False(letter.Exists());
    }

    [Fact]
    public void Unsent_mail_is_kept_as_a_draft_for_each_recipient()
    {
        string[] players = ["Anna", "Bert"];
        foreach (string player in players)
        {
            WriteMailPopup.Instance.Show(player, player);
            // When Bert's turn comes, the draft for Anna already exists and must not appear in his
            // letter.
            Assert.Equal("", WriteMailPopup.Instance.ContentInput.Value);
            WriteMailPopup.Instance.ContentInput.Value = "Dear " + player;
            PopupManager.Instance.HideTopPopup();
            Run(1);
        }
        // Both drafts are written before either is read again. With a single draft shared by all
        // recipients, Anna's letter would now say "Dear Bert".
        foreach (string player in players)
        {
            WriteMailPopup.Instance.Show(player, player);
            Assert.Equal("Dear " + player, WriteMailPopup.Instance.ContentInput.Value);
        }
    }

    /// <summary>
    /// Hands the mail to the server's own service, because goods in a mail from a player would be
    /// removed. A gift counts as claimed once it is marked as read.
    /// </summary>
    static void DeliverGift(TestServer server, bool isClaimed) =>
        server.RunInTurn<Vantorix.Server.MailService>(mails =>
            mails.Deliver(
                "bert",
                new()
                {
                    Title = "A gift",
                    Items = [MailItem.Gold],
                    ItemAmounts = [1],
                    IsRead = isClaimed,
                }
            )
        );

    [Fact]
    public void Unclaimed_gifts_are_not_displaced_by_many_mails_or_later_gifts()
    {
        // Must be more than the mailbox keeps of ordinary letters, or nothing would be displaced
        // and the last assertion would fail.
        const int Many = 60;
        using TestServer server = new();
        server.ReadMail("bert");
        for (int i = 0; i < Many; i++)
            DeliverGift(server, isClaimed: false);
        // Three senders share the letters, 20 each, which keeps them below the daily limit of 30.
        for (int i = 0; i < Many; i++)
            Assert.Equal(ClanStatusCode.Ok, Send(server, "flood" + i % 3, "bert"));
        // Letters from players arrive without goods, so having items tells the gifts from the
        // letters.
        ILookup<bool, MailMessage> letters = server.ReadMail("bert").ToLookup(static letter => letter.Items.Length > 0);
        Assert.Equal(Many, letters[true].Count());
        // Some letters must get in despite the 60 gifts, and some must have made room. The exact
        // number is left open.
        Assert.InRange(letters[false].Count(), 1, Many - 1);
    }

    [Fact]
    public void Player_can_write_a_limited_number_of_mails_every_day()
    {
        using TestServer server = new();
        server.ReadMail("bert");
        // The second day shows that the limit starts anew: 30 mails are accepted, the 31st is
        // refused, and after a day 30 are accepted again.
        for (int day = 0; day < 2; day++)
        {
            for (int i = 0; i < 30; i++)
                Assert.Equal(ClanStatusCode.Ok, Send(server, "anna", "bert"));
            Assert.Equal(ClanStatusCode.ReachedLimit, Send(server, "anna", "bert"));
            server.Clock.Move(TimeSpan.FromDays(1));
        }
    }

    [Fact]
    public void Sender_of_many_mails_displaces_only_his_own()
    {
        using TestServer server = new();
        server.ReadMail("bert");
        Send(server, "anna", "bert");
        // Two senders with 30 mails each just stay within the daily limit. Anna's letter is the
        // oldest, so it would be the first to go if age alone decided.
        for (int i = 0; i < 60; i++)
            Send(server, "pest" + i % 2, "bert");
        Assert.Single(server.ReadMail("bert"), static letter => letter.SenderId == "anna");
    }

    [Fact]
    public void Claimed_gifts_are_deleted_before_unread_messages()
    {
        using TestServer server = new();
        server.ReadMail("bert");
        Send(server, "anna", "bert");
        for (int i = 0; i < 60; i++)
            DeliverGift(server, isClaimed: true);
        // The last entry is the oldest one. It is still anna's letter, although 60 newer gifts
        // came after it, because those were already claimed.
        Assert.Equal("anna", server.ReadMail("bert")[^1].SenderId);
    }

    /// <summary>Only as many pieces of the event skin are granted as are missing. The others become stones.</summary>
    [Theory]
    [InlineData(0, 0)]
    [InlineData(88, 1)]
    [InlineData(90, 3)]
    public void Mail_shows_the_goods_that_it_grants(int pieces, int stones)
    {
        // The skin is complete with 90 pieces. With 88, a mail with 3 pieces fills the 2 gaps and
        // leaves 1 stone; with 90, all 3 become stones; with 0, none does.
        EventPrizeBoard.AddPoints(pieces, new());
        // Goes through the enum itself, so a new kind of goods is tested without a change here.
        foreach (MailItem item in Enum.GetValues<MailItem>().Except([MailItem.Nothing, MailItem.RemoveAds]))
        {
            Prize shown = Assert.Single(MailAttachments.GetPrizes(new() { Items = [item], ItemAmounts = [3] }));
            // Amounts are compared as differences, because the player may own some already and
            // earlier rounds of the loop add more.
            int before = Rewards.GetOwnedAmount(shown.Id);
            int spare = Stones();
            RewardList came = MailAttachments.Grant("letter", new() { Items = [item], ItemAmounts = [3] });
            // Only the full set of 90 changes what is shown. With 88 the mail still shows a piece,
            // even though one of the three turns into a stone.
            if (item == MailItem.Ship14SkinPiece)
                Assert.Equal((pieces == 90, stones), (!shown.IsPiece, Stones() - spare));
            else
                Assert.Equal(
                    (shown.Id, 3, item == MailItem.ClanGold ? 0 : 3),
                    ((RewardType)came.Ids.Single(), came.Amounts.Single(), Rewards.GetOwnedAmount(shown.Id) - before)
                );
        }
        // Adds up stones 1 to 10, so it does not matter which of them the spare pieces become.
        static int Stones() => Enumerable.Range(1, 10).Sum(StoneStock.GetCount);
    }

    /// <summary>Every screen that opens requests the outcome after a lost response.</summary>
    [Fact]
    public void Mail_gift_is_granted_once_if_two_screens_request_its_outcome()
    {
        using TestServer server = new();
        server.OfferMailGift("gift", crystals: 7);
        server.Connect();
        int crystals = Rewards.GetOwnedAmount(RewardType.Crystal);
        // One answer is due for the request itself and one for each of the two screens.
        int left = 3;
        List<string> problems = [];
        ClanDeals.OpenMail.StoreAndSend(new() { MailId = "gift" }, _ => left--, _ => left--);
        // Lets the server decide on the gift first, so that the screens ask for an outcome that
        // exists. The wait also ends if the answer is already here.
        TestServer.RunUntil(() =>
            server.Find<Vantorix.Server.Mailbox>(ServerIdentity.GetDeviceId())?.ReadBroadcastIds.Count > 0 || left < 3
        );
        for (int screen = 0; screen < 2; screen++)
            ClanDeals.SettleOutstanding(_ => left--, problems.Add);
        // Stops at the first problem too, so that a failure is reported by its text and not by a
        // wait that never ends.
        TestServer.RunUntil(() => left == 0 || problems.Count > 0);
        Assert.Empty(problems);
        Assert.Equal(crystals + 7, Rewards.GetOwnedAmount(RewardType.Crystal));
    }

    /// <summary>
    /// Only the server that received the request knows the outcome. A save from another device may lack the gift, or
    /// contain it already.
    /// </summary>
    [Fact]
    public void Mail_gift_whose_response_was_lost_is_granted_once_despite_other_servers_and_devices()
    {
        using TestServer home = new(),
            friends = new();
        home.WriteSetting(
            "Mail",
            """[{ "id": "one", "title": "A gift", "text": "For you", "goods": { "CRYSTAL": 7 } }, { "id": "two", "title": "A gift", "text": "For you", "goods": { "CRYSTAL": 5 } }]"""
        );
        // Plays a restart of the game at the given server and returns the crystals owned
        // afterwards. The save must be written before the restart, or the outstanding request
        // would be lost with it. A refusal ends the wait as well; the returned number tells
        // whether anything was granted.
        static int SettleAt(TestServer server)
        {
            SaveData.WriteBeforeQuit();
            TestProfile.Restart();
            server.Connect();
            bool isOver = false;
            ClanDeals.SettleOutstanding(_ => isOver = true, _ => isOver = true);
            TestServer.RunUntil(() => isOver);
            return Rewards.GetOwnedAmount(RewardType.Crystal);
        }
        // Combines the save of one device with the progress of another, since the two are replaced
        // separately.
        static void Adopt(string device, PlayerProgress progress)
        {
            SaveData.ReplaceFromText(device);
            ProgressStore.ReplaceProgress(progress);
        }
        int before = SettleAt(home);
        // Once the country is known, requests are sent without waiting for another frame.
        Countries.Instance.RequestOwnCode(static () => { });
        TestServer.RunUntil(static () => Countries.IsOwnCodeResolved);
        // Taken before the gift, this is the progress of a device that lacks it.
        PlayerProgress elsewhere = ProgressStore.ReadProgress();
        ClanDeals.OpenMail.StoreAndSend(new() { MailId = "one" }, static _ => { }, static _ => { });
        // This save holds the request but not its outcome.
        string device = SaveData.ToText();
        SignInResponse player = new()
        {
            LoginId = ServerIdentity.GetDeviceId(),
            DevicePassword = ServerIdentity.GetDevicePassword(),
        };
        // Waits for the server alone. If the game took in the response here, it would not be lost.
        TestServer.WaitUntil(() => home.Find<Vantorix.Server.Mailbox>(player.LoginId)?.ReadBroadcastIds.Count > 0);

        // Without a valid password nothing is granted, but the request must stay in the save: the
        // calls after it still get the gift.
        ServerIdentity.StoreDevicePassword("a proof that is not taken any more");
        Assert.Equal(before, SettleAt(home));
        ServerIdentity.StoreDevicePassword(player.DevicePassword);
        // The other server cannot settle the request and must not make the game forget it. Home
        // then grants the 7 crystals, and asking there again adds nothing.
        Assert.Equal([before, before + 7, before + 7], new[] { friends, home, home }.Select(SettleAt));
        PlayerProgress settled = ProgressStore.ReadProgress();

        // Another device opens the second mail in the meantime, so the first one is no longer the
        // latest that home dealt with. These 5 crystals never reach this game, and the totals
        // below stay at 7 more than before.
        Assert.Equal(
            5,
            home.AskClanAs(player, new OpenMailRequest { MailId = "two", DealId = "another" }).ItemAmounts[0]
        );
        SaveData.ReplaceFromText(device);
        // Sign out of an account that was used here. The guest's save then comes back from the server.
        CurrentPlayer.SignOut();
        Adopt(SaveData.ToText(), elsewhere);
        Assert.Equal(before + 7, SettleAt(home));
        // The old request is outstanding again, but this progress already contains the gift, so
        // settling must not add it twice.
        Adopt(device, settled);
        Assert.Equal(before + 7, SettleAt(home));
    }

    /// <summary>
    /// One device still waits for the response. On another one, the player has received the gift, and so many others
    /// since that the save no longer knows the first one.
    /// </summary>
    [Fact]
    public void Mail_gift_is_not_granted_again_after_many_others()
    {
        const int LaterGifts = 30;
        TestProfile.CreatePlayer();
        SaveData.OpenWithoutBoot();
        using TestServer server = new();
        IEnumerable<string> gifts = Enumerable
            .Range(0, 1 + LaterGifts)
            .Select(static id =>
                $$"""{ "id": "{{id}}", "title": "A gift", "text": "For you", "goods": { "CRYSTAL": 1 } }"""
            );
        server.WriteSetting("Mail", $"[{string.Join(',', gifts)}]");
        server.Connect();
        Countries.Instance.RequestOwnCode(static () => { });
        TestServer.RunUntil(static () => Countries.IsOwnCodeResolved);
        int crystals = Rewards.GetOwnedAmount(RewardType.Crystal);
        string waitingDevice = "";
        for (int id = 0; id <= LaterGifts; id++)
        {
            bool isGranted = false;
            ClanDeals.OpenMail.StoreAndSend(new() { MailId = $"{id}" }, _ => isGranted = true, Assert.Fail);
            // Copied between sending and the arrival of the answer, so this save still waits for
            // gift 0.
            if (id == 0)
                waitingDevice = SaveData.ToText();
            TestServer.RunUntil(() => isGranted);
        }
        PlayerProgress progress = ProgressStore.ReadProgress();
        SaveData.ReplaceFromText(waitingDevice);
        // The progress with all 31 gifts is put on top of the old save, in which gift 0 is
        // outstanding.
        ProgressStore.ReplaceProgress(progress);
        bool isSettled = false;
        ClanDeals.SettleOutstanding(_ => isSettled = true, _ => isSettled = true);
        TestServer.RunUntil(() => isSettled);
        // Each of the 31 gifts is worth 1 crystal. Granting the first one again would make it 32.
        Assert.Equal(crystals + 1 + LaterGifts, Rewards.GetOwnedAmount(RewardType.Crystal));
    }

    /// <summary>
    /// The mail looks claimed, and a player without a clan opens no other screen that would request the outcome.
    /// </summary>
    [Fact]
    public void Mail_gift_whose_response_was_lost_is_granted_when_the_mailbox_opens()
    {
        using TestServer server = new();
        server.OfferMailGift("gift", crystals: 7);
        server.Connect();
        Countries.Instance.RequestOwnCode(static () => { });
        TestServer.RunUntil(static () => Countries.IsOwnCodeResolved);
        int crystals = Rewards.GetOwnedAmount(RewardType.Crystal);
        // The response is dropped by the restart below, so the callbacks have nothing to do. The
        // save is written after this call so that it contains the request.
        ClanDeals.OpenMail.StoreAndSend(new() { MailId = "gift" }, static _ => { }, static _ => { });
        SaveData.WriteBeforeQuit();
        TestServer.WaitUntil(() =>
            server.Find<Vantorix.Server.Mailbox>(ServerIdentity.GetDeviceId())?.ReadBroadcastIds.Count > 0
        );
        TestProfile.Restart();
        server.Connect();
        // Showing the mailbox is the only trigger here; the test does not settle anything itself.
        MailboxPopup.Instance.Show();
        TestServer.RunUntil(() => Rewards.GetOwnedAmount(RewardType.Crystal) == crystals + 7);
    }

    [Fact]
    public void Back_key_claims_the_goods_of_a_mail_like_the_close_button()
    {
        using TestServer server = new();
        server.OfferMailGift("gift", crystals: 7);
        server.Connect();
        int crystals = Rewards.GetOwnedAmount(RewardType.Crystal);
        // The mail is built by hand, but its id must be that of the offer, as the goods are
        // claimed from the server.
        MailPopup.Instance.Show(
            new()
            {
                Id = "gift",
                Items = [MailItem.Crystal],
                ItemAmounts = [7],
            },
            static () => { }
        );
        PopupManager.Instance.HideTopPopup();
        TestServer.RunUntil(() => Rewards.GetOwnedAmount(RewardType.Crystal) == crystals + 7);
    }

    /// <summary>The second request must grant nothing.</summary>
    [Fact]
    public void Goods_of_a_mail_to_all_players_are_granted_once()
    {
        using TestServer server = new();
        server.WriteSetting(
            "Mail",
            """[{ "id": "gift", "title": "A gift", "text": "For you", "goods": { "CRYSTAL": 7, "SPIN_TICKET": 5 } }]"""
        );
        server.Connect();
        int crystals = Rewards.GetOwnedAmount(RewardType.Crystal);
        int turns = Rewards.GetOwnedAmount(RewardType.FreeSpin);
        for (int i = 0; i < 2; i++)
        {
            // Stays null while the answer is due, is empty after a success, and holds the message
            // after a failure.
            string? problem = null;
            ClanDeals.OpenMail.StoreAndSend(new() { MailId = "gift" }, _ => problem = "", text => problem = text);
            TestServer.RunUntil(() => problem != null);
            // The second request succeeds as well. It just brings no goods.
            Assert.Equal("", problem);
        }
        Assert.Equal(
            (crystals + 7, turns + 5),
            (Rewards.GetOwnedAmount(RewardType.Crystal), Rewards.GetOwnedAmount(RewardType.FreeSpin))
        );
    }
}
