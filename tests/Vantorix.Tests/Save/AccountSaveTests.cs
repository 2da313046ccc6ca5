using Vantorix.Server;
using static Vantorix.Tests.TestDevice;

namespace Vantorix.Tests;

/// <summary>Tests of the progress of accounts, and of the guest who remains on each machine.</summary>
public class AccountSaveTests : CloudSaveTest
{
    [Fact]
    public void Each_account_of_a_device_keeps_its_own_progress()
    {
        StartAndSync(laptop);
        SaveProgress(30, 50);
        SignIn("anna");
        SignIn("bert");
        SaveProgress(35, 8);
        foreach ((string name, (int, int) state) in new[] { ("anna", (30, 50)), ("bert", (35, 8)), ("anna", (30, 50)) })
        {
            SignIn(name);
            StartAndSync(laptop);
            Assert.Equal((state, false), (State, RestoreReplacedSave()));
        }
        // The account's name is shown instead of the player's, because it has to be typed on other devices.
        SignIn("carl");
        Assert.Equal("carl", PlayerAccount.AccountName);
        // The player is not asked for an avatar, so one must have been chosen.
        Assert.InRange(Avatars.ChosenAvatar, 1, Avatars.Count);
    }

    /// <summary>
    /// The progress from which the account was created does not return, either. Only if it was created from another
    /// account, the guest's progress remains.
    /// </summary>
    [Theory, InlineData(false), InlineData(true)]
    public void Deleting_an_account_also_deletes_the_guest_progress_from_which_it_was_created(bool isSecond)
    {
        StartAndSync(laptop);
        SaveProgress(30, 50);
        SignIn(isSecond ? "dora" : "anna");
        if (isSecond)
            SignIn("anna");
        SaveProgress(31, 60);
        DeleteAccount();
        // The notice must reopen whatever closes it, because further progress would not be saved.
        ConfirmPopup closed = ConfirmPopup.Instance;
        PopupManager.Instance.HideAllPopups();
        TestServer.RunUntil(() => !closed.Exists() && ConfirmPopup.HasInstance);

        StartAndSync(laptop);
        Assert.Equal((false, isSecond ? (30, 50) : (0, 0)), (PlayerAccount.IsSignedIn, State));
        SignIn("anna", "another one");
        Assert.True(PlayerAccount.WasJustCreated);
    }

    /// <summary>Otherwise, the next player on this machine would be in the account without its password.</summary>
    [Theory, InlineData(false), InlineData(true)]
    public void Signing_out_on_a_second_server_also_signs_the_device_out_on_the_first_one(bool deletes)
    {
        using TestServer friends = new();
        StartAndSync(laptop);
        SaveProgress(20, 5);
        SignIn("anna");
        StartAndSync(laptop, friends);
        SignIn("anna");
        if (deletes)
            DeleteAccount();
        else
            SignOut();
        StartAndSync(laptop);
        Assert.Equal("", PlayerAccount.AccountName);
        StartAndSync(laptop);
        SignIn("anna");
        StartAndSync(laptop);
        Assert.Equal(("anna", (20, 5)), (PlayerAccount.AccountName, State));
    }

    /// <summary>Anna is still signed in on the home server. Bert has an account only on a friend's server.</summary>
    [Theory, InlineData(false), InlineData(true)]
    public void Account_from_another_server_does_not_give_access_to_the_one_used_on_the_home_server(bool beginsAnew)
    {
        using TestServer friends = new();
        StartAndSync(laptop);
        SaveProgress(20, 5);
        SignIn("anna");
        string anna = CurrentPlayer.PlayerId;
        StartAndSync(laptop, friends);
        SignIn("bert");
        SaveProgress(25, 6);
        StartAndSync(laptop);
        if (beginsAnew)
        {
            ProgressSync.StartNewGame(null);
        }
        else
        {
            // Each sign-in brings a new password for the device, which differs from the one that the home server has
            // seen.
            StartAndSync(laptop, friends);
            SignIn("carl");
            SignIn("bert");
            StartAndSync(laptop, friends);
        }
        StartAndSync(laptop);
        StartAndSync(laptop);
        Assert.Equal(
            (beginsAnew ? "bert" : "", 20),
            (PlayerAccount.AccountName, server.Find<PlayerSave>(anna)!.CampaignLevel)
        );
    }

    /// <summary>
    /// The friend's server does not accept the password of the latest sign-in, so Bert is a guest there.
    /// </summary>
    [Fact]
    public void New_game_started_as_a_guest_on_another_server_does_not_affect_the_account_at_home()
    {
        using TestServer friends = new();
        StartAndSync(laptop);
        SaveProgress(20, 5);
        SignIn("bert");
        StartAndSync(laptop, friends);
        StartAndSync(laptop);
        SignIn("anna");
        SignIn("bert");
        StartAndSync(laptop, friends);
        Assert.False(PlayerAccount.IsSignedIn);
        ProgressSync.StartNewGame(null);

        StartAndSync(laptop);
        StartAndSync(laptop);
        Assert.Equal(("bert", (20, 5)), (PlayerAccount.AccountName, State));
    }

    /// <summary>The device must neither create the account again nor lose its progress.</summary>
    [Fact]
    public void Second_device_continues_as_a_guest_after_its_account_was_deleted()
    {
        StartAndSync(laptop);
        SaveProgress(30, 50);
        SignIn("anna");
        StartAndSync(phone);
        SignIn("anna");
        StartAndSync(laptop);
        DeleteAccount();

        StartAndSync(phone);
        Assert.Equal((false, (30, 50)), (PlayerAccount.IsSignedIn, State));
        SaveProgress(31, 60);
        Directory.Delete(phone, recursive: true);
        StartAndSync(phone);
        Assert.Equal((31, 60), State);
    }

    /// <summary>The player learns only afterwards that the account was deleted elsewhere.</summary>
    [Fact]
    public void New_game_started_in_a_deleted_account_does_not_overwrite_the_progress_of_the_guest()
    {
        string hers = SavedValues.Folder;
        string own = hers + "-own";
        StartAndSync(own);
        SaveProgress(30, 50);
        string guest = CurrentPlayer.LoginId;
        StartAndSync(hers);
        SaveProgress(40, 60);
        SignIn("anna");
        StartAndSync(own);
        SaveData.ReadSaveProtection = static (_, done) => done(true, true);
        SignIn("anna");
        StartAndSync(own);
        string anna = PlayerAccount.AccountId;
        StartAndSync(hers);
        AccountRequests.DeletePlayer();
        TestServer.RunUntil(() => server.Find<DeletedAccount>(anna) != null);

        Open(own);
        ProgressSync.StartNewGame(null);
        StartAndSync(own);
        Assert.Equal((false, 30), (PlayerAccount.IsSignedIn, server.Find<PlayerSave>(guest)!.CampaignLevel));
    }

    static void LoadChats()
    {
        PlayerSession.PlayerId = CurrentPlayer.PlayerId;
        SocialData.LoadChats();
    }

    /// <summary>
    /// Somebody else has signed in on the guest's machine, may have created another account there, and then deletes it.
    /// </summary>
    [Theory, InlineData(false), InlineData(true)]
    public void Guest_keeps_progress_and_chats_when_an_account_on_the_same_machine_is_deleted(bool makesAnother)
    {
        string own = SavedValues.Folder;
        string hers = own + "-hers";
        StartAndSync(hers);
        SaveProgress(40, 60);
        SignIn("anna");
        StartAndSync(own);
        SaveProgress(30, 50);
        LoadChats();
        WriteTo("carl");
        SaveData.ReadSaveProtection = static (_, done) => done(true, true);
        SignIn("anna");
        StartAndSync(own);
        Assert.Equal((true, 40), (PlayerAccount.IsSignedIn, State.Level));
        LoadChats();
        WriteTo("bert");
        if (makesAnother)
            SignIn("dora");
        DeleteAccount();

        StartAndSync(own);
        Assert.Equal((false, (30, 50)), (PlayerAccount.IsSignedIn, State));
        LoadChats();
        Assert.Equal("carl", Friends);
    }

    /// <summary>The guest's sister created the account on the machine that they share, and has signed out.</summary>
    [Fact]
    public void Guest_who_has_continued_to_play_keeps_the_progress_when_the_account_is_deleted()
    {
        StartAndSync(laptop);
        SaveProgress(30, 50);
        SignIn("anna");
        SignOut();
        StartAndSync(laptop);
        StartAndSync(laptop);
        SaveProgress(50, 70);
        SignIn("anna");
        DeleteAccount();

        StartAndSync(laptop);
        Assert.Equal((false, (50, 70)), (PlayerAccount.IsSignedIn, State));
    }

    /// <summary>The server still recognises the device itself.</summary>
    [Fact]
    public void Device_with_an_expired_password_signs_in_again_by_itself()
    {
        StartAndSync(laptop);
        SaveProgress(30, 50);
        SignIn("anna");
        ServerIdentity.StoreDevicePassword("a proof that is no longer taken");
        SaveProgress(31, 60);
        TestServer.RunUntil(static () => PlayerAccount.IsSignedIn && !ProgressSync.Instance.IsBusy);
        Assert.Equal(
            (false, 31),
            (SavedGamePopup.HasInstance, server.Find<PlayerSave>(CurrentPlayer.PlayerId)!.CampaignLevel)
        );
    }

    /// <summary>The settings belong to the machine, not to the player.</summary>
    [Theory, InlineData(false), InlineData(true)]
    public void Guest_and_account_each_keep_their_progress_but_share_the_settings(bool isFolderMoved)
    {
        string folder = laptop;
        StartAndSync(folder);
        LocalizationManager.Instance.StoreLanguageNumber(3);
        Assert.Equal((true, true, 3, false), Settings);
        SaveProgress(30, 50);
        if (isFolderMoved)
        {
            World.Reset();
            folder += "-moved";
            Directory.Move(laptop, folder);
            StartAndSync(folder);
        }
        SignIn("anna");
        SoundManager.Instance.SetSoundEnabled(false);
        SoundManager.Instance.SetMusicEnabled(false);
        LocalizationManager.Instance.StoreLanguageNumber(7);
        NotificationManager.IsEnabled = true;
        SaveProgress(40, 60);
        SignOut();

        // The first start downloads the progress from the server, and the second one uses it.
        for (int start = 1; start <= 2; start++)
        {
            StartAndSync(folder);
            Assert.Equal((false, (30, 50)), (PlayerAccount.IsSignedIn, State));
        }
        Assert.Equal((false, false, 7, true), Settings);
        SignIn("anna");
        Assert.Equal((false, (40, 60)), (SavedGamePopup.HasInstance, State));
        Assert.Equal((false, false, 7, true), Settings);
    }

    /// <summary>The server deletes messages after delivery, so these chats exist only on this machine.</summary>
    [Fact]
    public void Account_and_guest_on_the_same_machine_each_keep_their_own_private_chats()
    {
        void Begin()
        {
            // The first start downloads the progress from the server, and the second one uses it.
            StartAndSync(laptop);
            StartAndSync(laptop);
            LoadChats();
        }
        Begin();
        SaveProgress(30, 50);
        SignIn("anna");
        WriteTo("bert");
        SignOut();

        Begin();
        Assert.Equal("", Friends);
        WriteTo("carl");
        SignIn("anna");
        Begin();
        Assert.Equal("bert", Friends);
        // Somebody else creates an account on this machine.
        SignIn("dora");
        Assert.Equal("", Friends);
        SignIn("anna");
        Begin();
        Assert.Equal("bert", Friends);
        // A new game keeps the player's friends, and therefore the chats.
        ProgressSync.StartNewGame(null);

        Begin();
        Assert.Equal((0, "bert"), (State.Crystals, Friends));
        SaveProgress(2, 0);
        SignOut();

        Begin();
        Assert.Equal("carl", Friends);
    }

    /// <summary>The player has moved only the save folder, and the new machine has an id of its own.</summary>
    [Theory, InlineData(false, false), InlineData(true, false), InlineData(false, true)]
    public void Guest_from_a_moved_save_folder_returns_after_signing_out_on_the_new_machine(
        bool beginsAnew,
        bool hadNewId
    )
    {
        string old = SavedValues.Folder;
        string moved = old + "-moved";
        StartAndSync(old + "-other");
        SaveProgress(40, 60);
        SignIn("anna");
        StartAndSync(old);
        if (hadNewId)
        {
            ChangeDeviceId();
            StartAndSync(old);
        }
        SaveProgress(30, 50);
        string guest = CurrentPlayer.LoginId;
        World.Reset();
        Directory.Move(old, moved);
        StartAndSync(moved);
        Assert.Equal((guest, (30, 50)), (CurrentPlayer.LoginId, State));

        SignIn("anna");
        ChooseSave(ofServer: true);
        StartAndSync(moved);
        Assert.Equal((40, 60), State);
        if (beginsAnew)
        {
            ProgressSync.StartNewGame(null);
            StartAndSync(moved);
            Assert.Equal(("anna", 0), (PlayerAccount.AccountName, State.Crystals));
        }
        SignOut();

        StartAndSync(moved);
        Assert.Equal((false, guest, (30, 50)), (PlayerAccount.IsSignedIn, CurrentPlayer.LoginId, State));

        // Friends and clan know the player by this id, so a new game must keep it.
        StartAndSync(moved);
        ProgressSync.StartNewGame(null);
        StartAndSync(moved);
        Assert.Equal((guest, 0), (CurrentPlayer.LoginId, State.Crystals));
    }

    [Fact]
    public void Guest_from_a_save_folder_that_was_moved_before_any_contact_with_a_server_keeps_the_id()
    {
        string old = SavedValues.Folder;
        string moved = old + "-moved";
        StartAndSync(old);
        SaveProgress(30, 50);
        string guest = CurrentPlayer.LoginId;
        Directory.Delete(old, recursive: true);
        ServerLink.Close();
        TestProfile.Restart();
        SaveData.WriteBeforeQuit();
        World.Reset();
        Directory.Move(old, moved);
        StartAndSync(moved);
        Assert.Equal((guest, (30, 50)), (CurrentPlayer.LoginId, State));
    }

    /// <summary>
    /// The server marks such accounts. Otherwise, the player would have to choose between the two saved games.
    /// </summary>
    [Fact]
    public void Protected_account_replaces_the_guest_progress_which_returns_after_signing_out()
    {
        StartAndSync(laptop);
        SaveProgress(30, 50);
        SignIn("anna");
        StartAndSync(phone);
        SaveProgress(40, 10);
        SaveData.ReadSaveProtection = static (_, done) => done(true, true);
        SignIn("anna");
        Assert.Equal((false, (30, 50)), (SavedGamePopup.HasInstance, State));

        StartAndSync(phone);
        SignOut();
        StartAndSync(phone);
        Assert.Equal((40, 10), State);
    }

    /// <summary>
    /// It may be a different server from the one with the account, or have lost its data. Progress left behind there
    /// would be lost for good.
    /// </summary>
    [Fact]
    public void Account_progress_is_not_given_up_on_a_server_that_does_not_know_the_account()
    {
        string third = laptop + "-third";
        StartAndSync(laptop);
        SaveProgress(30, 50);
        SignIn("anna");
        StartAndSync(phone);
        SaveProgress(20, 7);
        SignIn("carl");
        server.Stop();
        Directory.Delete(server.Folder, recursive: true);
        server.Resume();
        StartAndSync(third);
        SaveProgress(5, 5);
        SignIn("bert");

        StartAndSync(phone);
        SaveData.ReadSaveProtection = static (_, done) => done(true, true);
        SignIn("bert");
        Assert.Equal((true, (20, 7)), (SavedGamePopup.HasInstance, State));

        StartAndSync(laptop);
        Assert.Equal("account_not_on_server", TrySignOut());
        Assert.Equal(("anna", (30, 50)), (PlayerAccount.AccountName, State));

        // Following the advice in the message solves the problem.
        SignIn("anna");
        SignIn("bert");
        Assert.Equal((false, 5), (SavedGamePopup.HasInstance, State.Level));
        StartAndSync(laptop);
        SignIn("anna");
        Assert.Equal((false, (30, 50)), (SavedGamePopup.HasInstance, State));
    }

    /// <summary>An earlier save is still being sent at that moment.</summary>
    [Fact]
    public void Signing_out_reports_an_error_if_the_connection_is_lost()
    {
        StartAndSync(laptop);
        NetworkProxy line = new(server.Address);
        ServerLink.Open(line.Address);
        TestServer.RunUntil(static () => ServerLink.IsUp);
        line.HoldNext();
        ProgressSync.RequestSave(isUrgent: true, SaveUploadReason.Win);
        TestServer.RunUntil(() => line.IsHolding);
        string? problem = null;
        PlayerAccount.Instance.SignOut(text => problem = text);
        line.Dispose();
        TestServer.RunUntil(() => problem != null);
        Assert.Equal("account_server_unreachable", problem);
    }

    /// <summary>
    /// The game asks for a restart, and the player closes it. At the next start, the player may leave again before the
    /// server has responded.
    /// </summary>
    [Theory, InlineData(false), InlineData(true)]
    public void Player_who_quits_right_after_signing_in_need_not_choose_between_saved_games_later(bool looksIn)
    {
        StartAndSync(laptop);
        SaveProgress(30, 50);
        SignIn("anna");
        SaveProgress(31, 60);
        StartAndSync(phone);
        SignIn("anna");

        StartAndSync(laptop);
        SaveProgress(32, 70);
        if (looksIn)
        {
            ReturnToOpenGame(phone);
            int step = SaveData.GetInt("saveStep");
            ProgressSync.Instance.SyncUntilAccepted(static () => { });
            TestServer.RunUntil(() => SaveData.GetInt("saveStep") > step);
            World.Quit();
        }
        StartAndSync(phone);
        Assert.Equal((false, (32, 70)), (SavedGamePopup.HasInstance, State));
    }

    [Fact]
    public void Changing_the_account_after_playing_elsewhere_first_loads_the_newer_progress()
    {
        PlayOnElsewhere();
        SignIn("bert");
        Assert.True(ProgressSync.IsChoosingOrEnding);
        Assert.Equal(("anna", (31, 60)), (PlayerAccount.AccountName, State));
    }

    [Fact]
    public void Signing_in_to_the_current_account_again_asks_no_questions()
    {
        StartAndSync(laptop);
        SaveProgress(30, 50);
        SignIn("anna");
        SaveProgress(31, 60);
        SignIn("anna");
        Assert.Equal((false, false, (31, 60)), (SavedGamePopup.HasInstance, ProgressSync.IsChoosingOrEnding, State));
    }

    /// <summary>
    /// The account has been deleted, and the game is killed before the server has told the device how to continue.
    /// </summary>
    [Fact]
    public void Progress_of_a_deleted_account_does_not_overwrite_that_of_the_earlier_guest()
    {
        StartAndSync(phone);
        SaveProgress(30, 50);
        SignIn("anna");
        StartAndSync(laptop);
        SaveProgress(50, 5);
        SignIn("anna");
        ChooseSave(ofServer: true);
        StartAndSync(phone);
        DeleteAccount();

        Open(laptop);
        PlayerAccount.Instance.HandleRefusedDevicePassword();
        SaveData.WriteBeforeQuit();
        StartAndSync(laptop);
        Assert.Equal((true, 30), (SavedGamePopup.HasInstance, State.Level));
        ChooseSave(ofServer: true);
        Assert.Equal((50, 5), State);
    }
}
