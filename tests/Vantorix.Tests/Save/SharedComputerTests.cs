/*
 * Plays through stories in which folders stand for installations, and two servers have separate
 * accounts and saves. A test starts the game in a folder, marks the player with a level, signs in,
 * signs out or deletes the account, and starts again to see whose data appears. The restart
 * matters, because a save received from the server is not in use before it. StartWithServerSave
 * does this and reloads what is kept in memory. The helpers SaveProgress and SignIn here wrap
 * those of the same names in TestDevice.
 */
using Vantorix.Server;
using static Vantorix.Tests.TestDevice;

namespace Vantorix.Tests;

/// <summary>
/// Tests several players on one machine who change folders, accounts and servers. Each keeps his own data and never
/// gets another's.
/// </summary>
public sealed class SharedComputerTests : GameTest, IDisposable
{
    /// <summary>
    /// Both servers see the same folders and device, but an account or clan created on one is
    /// unknown to the other, even if the names are equal.
    /// </summary>
    readonly TestServer home = new();
    readonly TestServer friends = new();

    public void Dispose()
    {
        home.Dispose();
        friends.Dispose();
    }

    /// <summary>Starts the game twice, because a save loaded from the server is used only after a restart.</summary>
    void StartWithServerSave(string folder, TestServer? there = null)
    {
        // If the first start opens the choice between two saves, there is no second one. The popup
        // stays open for the test to answer.
        Start(folder, there ?? home);
        if (!SavedGamePopup.HasInstance)
            Start(folder, there ?? home);
        // The values from here on are held in memory and could still be those of the previous
        // folder or player. The chats are cleared before loading for the same reason.
        SessionStart.RefreshCachedValues();
        PlayerSession.PlayerId = CurrentPlayer.PlayerId;
        SocialData.Chats.Clear();
        SocialData.LoadChats();
    }

    /// <summary>Starts the game and also logs in to the server for friends and chats.</summary>
    void StartOnline(string folder)
    {
        StartWithServerSave(folder);
        _ = SocialConnection.Instance;
        TestServer.RunUntil(static () => SocialConnection.Instance.IsLoggedIn);
    }

    /// <summary>
    /// Level and crystals get the same number, so a test can derive the expected crystals from the
    /// level: after level 30, a gift of 7 makes 37.
    /// </summary>
    static void SaveProgress(int level) => TestDevice.SaveProgress(level, crystals: level);

    /// <summary>Signs in. If the player has to choose a save, he continues the account's.</summary>
    static void SignIn(string name)
    {
        // The class name is needed, because a plain SignIn would call this method again.
        TestDevice.SignIn(name);
        ChooseSave(ofServer: true);
    }

    static int Level => ProtectedData.Get(SaveKeys.CampaignLevel);

    /// <summary>
    /// Read anew at each use, like Me below. A test that compares players has to keep the id in a
    /// variable before it signs in or out.
    /// </summary>
    static string Id => CurrentPlayer.LoginId;

    /// <summary>Id and proof of the current player, for requests to the server.</summary>
    static SignInResponse Me => new() { LoginId = Id, DevicePassword = ServerIdentity.GetDevicePassword() };

    [Theory, InlineData(false), InlineData(true)]
    public void Guest_progress_survives_the_deletion_of_an_account_on_the_same_machine(bool hasNewId)
    {
        // The levels tell the saves apart: 40 is the account's, 50 the guest's before his
        // installation changes, and 30 the guest's afterwards. The last of these has to return
        // when the account is deleted.
        string hers = SavedValues.Folder;
        string old = hers + "-old";
        string moved = hers + "-moved";
        StartWithServerSave(hers);
        SaveProgress(40);
        SignIn("anna");
        StartWithServerSave(old);
        SaveProgress(50);
        // The installation changes in one of two ways: it gets a new device id in the same folder,
        // or it keeps its data and moves to another folder.
        if (hasNewId)
        {
            ChangeDeviceId();
            StartWithServerSave(old);
            moved = old;
        }
        else
        {
            // The running game is ended before its folder moves, so that it does not go on using
            // the old path.
            World.Reset();
            Directory.Move(old, moved);
            StartWithServerSave(moved);
        }
        SaveProgress(30);
        string guest = Id;
        SignIn("anna");
        StartWithServerSave(moved);
        // Proves that the account's save had replaced the guest's 30. Otherwise the check at the
        // end could pass without anything having been brought back.
        Assert.Equal(("anna", 40), (PlayerAccount.AccountName, Level));
        DeleteAccount();

        StartWithServerSave(moved);
        Assert.Equal((guest, 30), (Id, Level));
    }

    [Fact]
    public void Guest_keeps_friends_chats_and_clan_when_an_account_created_on_the_machine_is_deleted()
    {
        string folder = SavedValues.Folder;
        StartWithServerSave(folder);
        SaveProgress(30);
        SignIn("anna");
        SignOut();
        StartWithServerSave(folder);
        // Taken after the sign-out, so this is the id of the guest who plays beside the account,
        // not of the player who created it.
        string guest = Id;
        WriteTo("carl");
        // Me is the guest at this moment. After the deletion it has to be the same guest again, or
        // the last request would not find the clan.
        home.AskClanAs(Me, new CreateClanRequest { Clan = new() { Name = "Brothers" } });
        home.RunInTurn<Store>(store => FriendRecord.Befriend(store, guest, "carl"));
        SignIn("anna");
        StartWithServerSave(folder);
        DeleteAccount();

        StartWithServerSave(folder);
        Assert.Equal(
            (guest, 30, "carl", "Brothers"),
            (Id, Level, Friends, home.AskClanAs(Me, new ReadClanInfoRequest()).Clan?.Name)
        );
    }

    /// <summary>Nobody else has played as the guest there since she created the account.</summary>
    [Fact]
    public void Deleting_an_account_after_signing_out_and_in_again_also_deletes_its_guest_data()
    {
        string folder = SavedValues.Folder;
        StartOnline(folder);
        SaveProgress(30);
        SignIn("anna");
        SignOut();
        StartOnline(folder);
        // Nothing was saved as the guest between signing out and this sign-in. That is the
        // difference from a guest who has played on, whose progress is kept.
        SignIn("anna");
        StartWithServerSave(folder);
        DeleteAccount();
        StartWithServerSave(folder);
        Assert.Equal(0, Level);
    }

    /// <summary>His sister has signed in there, and deletes her account on her own machine.</summary>
    [Theory, InlineData(false), InlineData(true)]
    public void Guest_in_a_moved_folder_gets_his_own_id_back_after_the_account_was_deleted(bool isKilled)
    {
        string hers = SavedValues.Folder;
        string old = hers + "-old";
        string moved = hers + "-moved";
        StartWithServerSave(hers);
        SaveProgress(40);
        SignIn("anna");
        StartWithServerSave(old);
        SaveProgress(30);
        string guest = Id;
        World.Reset();
        Directory.Move(old, moved);
        StartWithServerSave(moved);
        // The moved folder now uses the account too, but keeps the guest's id to return to. It
        // does not learn of the deletion in the other folder until it contacts the server.
        SignIn("anna");
        StartWithServerSave(hers);
        DeleteAccount();

        if (isKilled)
        {
            // Opens the folder and handles the refusal by hand, then saves and goes no further.
            // The next start has to finish the return to the guest from what was written.
            Open(moved);
            CurrentPlayer.HandleRefusedDevicePassword();
            SaveData.WriteBeforeQuit();
        }
        Start(moved, home);
        // A single start is enough here. The player is the guest again, and the popup offers his
        // save from the server.
        Assert.Equal((false, guest, true), (PlayerAccount.IsSignedIn, Id, SavedGamePopup.HasInstance));
    }

    [Fact]
    public void Clan_on_another_server_is_kept_when_an_account_is_created_there()
    {
        string folder = SavedValues.Folder;
        StartWithServerSave(folder);
        SaveProgress(30);
        SignIn("anna");
        StartWithServerSave(folder, friends);
        friends.AskClanAs(Me, new CreateClanRequest { Clan = new() { Name = "Comets" } });
        // Confirms that the clan exists before signing in, so that a failure below can only come
        // from creating the account.
        Assert.Equal("Comets", friends.AskClanAs(Me, new ReadClanInfoRequest()).Clan?.Name);
        SignIn("anna");
        Assert.Equal("Comets", friends.AskClanAs(Me, new ReadClanInfoRequest()).Clan?.Name);
    }

    [Fact]
    public void Damaged_save_file_does_not_sign_the_player_in_to_a_signed_out_account()
    {
        string folder = SavedValues.Folder;
        StartWithServerSave(folder);
        SaveProgress(30);
        SignIn("anna");
        StartWithServerSave(folder);
        SaveProgress(40);
        SignOut();
        World.Reset();
        // The newest file is the one written last, with the sign-out in it. Once it is unreadable,
        // an older file may still name the account, and the game must not follow that.
        string newest = Directory.GetFiles(folder).MaxBy(static file => new FileInfo(file).LastWriteTimeUtc)!;
        File.WriteAllBytes(newest, new byte[100]);
        StartWithServerSave(folder);
        Assert.Equal("", PlayerAccount.AccountName);
    }

    [Fact]
    public void Mail_gift_to_all_players_cannot_be_claimed_again_for_each_new_account()
    {
        home.OfferMailGift("gift", crystals: 7);
        string folder = SavedValues.Folder;
        StartWithServerSave(folder);
        SaveProgress(30);
        for (int i = 0; i < 3; i++)
        {
            bool isOver = false;
            // Both callbacks end the wait, because the claims after the first are expected to be
            // refused.
            ClanDeals.OpenMail.StoreAndSend(new() { MailId = "gift" }, _ => isOver = true, _ => isOver = true);
            TestServer.RunUntil(() => isOver);
            SignIn("anna" + i);
            SignOut();
            StartWithServerSave(folder);
        }
        // 30 from the saved progress and 7 from one claim. If each of the three rounds had paid,
        // there would be 51.
        Assert.Equal(37, Rewards.GetOwnedAmount(RewardType.Crystal));
    }

    [Fact]
    public void Gift_for_the_first_account_is_granted_even_if_the_dialog_is_closed_before_the_response()
    {
        StartWithServerSave(SavedValues.Folder);
        SaveProgress(5);
        SignInPopup card = SignInPopup.Instance;
        card.Show();
        card.NameInput.Value = "anna";
        card.PasswordInput.Value = "open sesame";
        card.ClickSignIn();
        // The name is new to the server, so the dialog asks for the password again. The second
        // click creates the account, and the dialog is closed at once, before the game has run on
        // to receive the response.
        TestServer.RunUntil(() => card.RepeatPasswordInput.GameObject.IsActiveSelf);
        card.RepeatPasswordInput.Value = "open sesame";
        card.SignInButton.Click();
        card.ClickClose();
        // With slow frames, the response arrives before the dialog has closed.
        TestServer.RunUntil(static () =>
            !SignInPopup.HasInstance && PlayerAccount.IsSignedIn && !ProgressSync.Instance.IsBusy
        );
        // The 5 crystals come from SaveProgress(5).
        Assert.Equal(5 + AccountGift.Crystals, Rewards.GetOwnedAmount(RewardType.Crystal));
    }

    const string Experience = "ExExpShip1";

    [Fact]
    public void Signing_in_replaces_the_experience_of_ships_with_that_of_the_account()
    {
        string hers = SavedValues.Folder;
        string own = hers + "-own";
        StartWithServerSave(hers);
        ProtectedData.Set(Experience, 100);
        SaveProgress(40);
        SignIn("anna");
        StartWithServerSave(own);
        // More than the account's 100, so the result shows that the values are replaced, and
        // neither added nor reduced to the higher one.
        ProtectedData.Set(Experience, 5000);
        SaveProgress(30);
        SignIn("anna");
        StartWithServerSave(own);
        Assert.Equal((40, 100), (Level, ProtectedData.Get(Experience)));
    }

    /// <summary>
    /// The server has moved everything to the new account, but the game is killed before the response arrives. Another
    /// player may have signed out on this device before.
    /// </summary>
    [Theory, InlineData(false), InlineData(true)]
    public void Creating_an_account_keeps_clan_chats_and_gift_even_if_the_response_is_lost(bool othersWereHere)
    {
        string folder = SavedValues.Folder;
        StartWithServerSave(folder);
        if (othersWereHere)
        {
            SaveProgress(20);
            SignIn("bert");
            SignOut();
            StartWithServerSave(folder);
        }
        SaveProgress(30);
        WriteTo("carl");
        home.AskClanAs(Me, new CreateClanRequest { Clan = new() { Name = "Comets" } });
        // Waits for the login to appear on the server, not for the callback. Starting again right
        // afterwards discards the response, so the game has to find out by itself that it now
        // belongs to anna.
        PlayerAccount.Instance.SignIn("anna", "open sesame", static _ => { });
        TestServer.RunUntil(() => home.Find<Login>(Login.GetKey(AccountProvider.GooglePlay, "anna")) != null);
        StartWithServerSave(folder);
        Assert.Equal(
            ("anna", 30, "carl", "Comets"),
            (PlayerAccount.AccountName, Level, Friends, home.AskClanAs(Me, new ReadClanInfoRequest()).Clan?.Name)
        );
        // The gift must arrive exactly once, although the game did not see the response that
        // announced the new account.
        Assert.Equal(30 + AccountGift.Crystals, Rewards.GetOwnedAmount(RewardType.Crystal));
    }

    /// <summary>
    /// Father and sister have created accounts on this device and are friends. The brother plays as the guest.
    /// </summary>
    [Fact]
    public void Chat_message_to_a_guest_does_not_reach_an_account_created_on_his_device()
    {
        string folder = SavedValues.Folder;
        StartOnline(folder);
        SaveProgress(20);
        SignIn("father");
        // The three ids are taken while the respective player is active. Each sign-out is followed
        // by a start, so that the next one begins as the guest.
        string father = CurrentPlayer.PlayerId;
        SignOut();
        StartOnline(folder);
        SignIn("sister");
        string sister = CurrentPlayer.PlayerId;
        SignOut();
        StartOnline(folder);
        SaveProgress(21);
        string brother = CurrentPlayer.PlayerId;
        home.RunInTurn<Store>(store => FriendRecord.Befriend(store, father, sister));

        SignIn("sister");
        StartOnline(folder);
        Assert.Equal(sister, CurrentPlayer.PlayerId);
        SocialData.GetOrBeginChat(new(brother, "Brother", 1));
        Assert.True(SocialConnection.Instance.SendPrivateMessage(brother, "Do not tell father"));
        // Counts the sister's messages that wait on the server for this player. Without a record
        // there are none.
        int At(string id) =>
            home.Find<PendingMessages>(id)?.Messages.Count(letter => letter.Message.SenderId == sister) ?? 0;
        // Waits for either recipient, so that a message delivered to the father fails in the
        // comparison below instead of running out of time.
        TestServer.RunUntil(() => At(brother) + At(father) > 0);
        Assert.Equal((1, 0), (At(brother), At(father)));
    }

    /// <summary>On the other server, the guest has the id that his sister has at home.</summary>
    [Fact]
    public void Messages_to_somebody_with_an_account_from_this_device_stay_own_after_playing_on_another_server()
    {
        string folder = SavedValues.Folder;
        StartOnline(folder);
        SaveProgress(20);
        SignIn("sister");
        string sister = CurrentPlayer.PlayerId;
        SignOut();
        StartOnline(folder);
        StartOnline(folder);
        SocialData.GetOrBeginChat(new(sister, "Sister", 1));
        Assert.True(SocialConnection.Instance.SendPrivateMessage(sister, "Hello"));
        SaveData.WriteBeforeQuit();
        // The visit to the other server gives the player another id, and the return has to change
        // it back. Chats are loaded before the synchronization and saved after it, so that a
        // change of id reaches the stored messages.
        foreach (TestServer there in new[] { friends, home })
        {
            Open(folder);
            SocialData.LoadChats();
            there.Connect();
            bool isSettled = false;
            ProgressSync.Instance.SyncUntilAccepted(() => isSettled = true);
            TestServer.RunUntil(() => isSettled);
            SocialData.SaveChats();
            SaveData.WriteBeforeQuit();
        }
        Assert.NotEqual(sister, PlayerSession.PlayerId);
        // The sender must be the id that the player has now. With a different one, the message
        // would no longer count as his own.
        Assert.Equal(PlayerSession.PlayerId, SocialData.FindChat(sister)!.Messages.Single().SenderId);
    }

    /// <summary>Each sign-in at home changes the password that the device also sends to the other server.</summary>
    [Fact]
    public void Player_stays_signed_in_on_another_server_where_he_deleted_his_data()
    {
        string folder = SavedValues.Folder;
        StartWithServerSave(folder);
        SaveProgress(30);
        SignIn("anna");
        StartWithServerSave(folder, friends);
        // Deletes the data on the other server, not at home, where the account remains and can be
        // signed in to again.
        DeleteAccount();
        StartWithServerSave(folder);
        SignIn("anna");
        StartWithServerSave(folder, friends);
        Assert.Equal("anna", PlayerAccount.AccountName);
    }

    /// <summary>
    /// The guest has created an account, but the response was lost. Later, the same server refuses the password of an
    /// account that exists on another one, so the game enters the guest's.
    /// </summary>
    [Fact]
    public void Chats_stay_with_their_account_if_another_server_has_an_account_of_the_same_name()
    {
        string folder = SavedValues.Folder;
        string laptop = folder + "-laptop";
        // The laptop creates the account of the same name on the other server first, so that the
        // folder can sign in to it there later.
        StartWithServerSave(laptop, friends);
        SignIn("anna");
        StartWithServerSave(laptop);

        StartWithServerSave(folder);
        // Sent past the game, which therefore does not learn that its guest has become anna at
        // home. The invented proof makes the server at home refuse the password used on the other
        // one.
        SignInRequest signIn = new()
        {
            LoginName = "anna",
            DisplayName = "anna",
            PasswordProof = new string('x', 40),
        };
        home.AskAs<SignInResponse>(Me, signIn, device: Id);
        StartWithServerSave(folder, friends);
        SignIn("anna");
        StartWithServerSave(folder, friends);
        string friendsAccount = Id;
        WriteTo("carl");

        StartWithServerSave(folder);
        // The name is the same, but this is the account at home. Carl belongs to the other one and
        // must not appear here.
        Assert.Equal(("anna", ""), (PlayerAccount.AccountName, Friends));
        StartWithServerSave(folder, friends);
        SignIn("anna");
        Assert.Equal((friendsAccount, "carl"), (Id, Friends));
    }

    /// <summary>The id of the device belongs to the player who has created the account.</summary>
    [Theory, InlineData(false), InlineData(true)]
    public void Next_guest_sees_his_own_id_before_the_server_has_answered(bool isAccountLost)
    {
        string folder = SavedValues.Folder;
        StartWithServerSave(folder);
        SignIn("anna");
        // An account can end in two ways: the server refuses its password, or the player signs
        // out. Neither branch contacts a server after that, so the game has to work out the
        // guest's id alone.
        if (isAccountLost)
        {
            CurrentPlayer.HandleRefusedDevicePassword();
            CurrentPlayer.FallBackToGuest();
        }
        else
        {
            SignOut();
            Open(folder);
        }
        // The server's record for this device says who the next guest is, and the game must
        // already have reached the same id.
        Assert.Equal(home.Find<Credentials>(ServerIdentity.GetDeviceId())!.PlayerId, CurrentPlayer.PlayerId);
    }

    /// <summary>The player has an old save on the other server, and chooses it when asked.</summary>
    [Fact]
    public void Save_chosen_on_another_server_does_not_replace_the_home_save_without_asking()
    {
        string folder = SavedValues.Folder;
        StartWithServerSave(folder);
        SignIn("bert");
        StartWithServerSave(folder);
        SignOut();
        StartWithServerSave(folder);
        SaveProgress(5);
        StartWithServerSave(folder, friends);
        SaveProgress(10);
        StartWithServerSave(folder);
        SaveProgress(20);
        // This changes the installation's id, so that the other server asks.
        SignIn("bert");
        StartWithServerSave(folder);
        SignOut();
        StartWithServerSave(folder);
        SaveProgress(30);
        // The second round repeats the journey with a save that was changed on the other server.
        // It finds 10 there first and stores 11, then finds 11 and stores 12, while home must stay
        // at 30.
        for (int time = 0; time < 2; time++)
        {
            StartWithServerSave(folder, friends);
            ChooseSave(ofServer: true);
            StartWithServerSave(folder, friends);
            Assert.Equal(10 + time, Level);
            SaveProgress(11 + time);

            // Starts once, to see the state before a further restart. Either the player is asked,
            // or the save at home still has level 30.
            Start(folder, home);
            Assert.True(
                SavedGamePopup.HasInstance || home.Find<PlayerSave>(CurrentPlayer.PlayerId)?.CampaignLevel == 30,
                $"the server at home has level {home.Find<PlayerSave>(CurrentPlayer.PlayerId)?.CampaignLevel} instead of 30"
            );
            ChooseSave(ofServer: true);
            StartWithServerSave(folder);
            Assert.Equal(30, Level);
        }
    }
}
