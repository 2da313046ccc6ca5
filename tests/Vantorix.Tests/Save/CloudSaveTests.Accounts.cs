using Vantorix.Server;
using static Vantorix.Tests.TestDevice;

namespace Vantorix.Tests;

// Tests accounts, and the guest that remains on each machine.
public partial class CloudSaveTests
{
    [Fact]
    public void Each_account_of_a_device_keeps_its_own_progress()
    {
        string folder = SavedValues.Folder;
        StartAndSync(folder);
        SaveProgress(30, 50);
        SignIn("anna");
        SignIn("bert");
        SaveProgress(35, 8);
        foreach (
            (string name, (int, int, int) state) in new[]
            {
                ("anna", (30, 50, 30)),
                ("bert", (35, 8, 35)),
                ("anna", (30, 50, 30)),
            }
        )
        {
            SignIn(name);
            StartAndSync(folder);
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
        string folder = SavedValues.Folder;
        StartAndSync(folder);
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

        StartAndSync(folder);
        Assert.Equal(isSecond ? (false, 30, 50) : (false, 0, 0), (PlayerAccount.IsSignedIn, State.Item1, State.Item2));
        SignIn("anna", "another one");
        Assert.True(PlayerAccount.WasJustCreated);
    }

    /// <summary>Otherwise, the next player on this machine would be in the account without its password.</summary>
    [Theory, InlineData(false), InlineData(true)]
    public void Signing_out_on_a_second_server_also_signs_the_device_out_on_the_first_one(bool deletes)
    {
        string folder = SavedValues.Folder;
        using TestServer friends = new();
        StartAndSync(folder);
        SessionStart.RefreshCachedValues();
        SaveProgress(20, 5);
        SignIn("anna");
        StartAndSync(folder, friends);
        SignIn("anna");
        if (deletes)
            DeleteAccount();
        else
            SignOut();
        StartAndSync(folder);
        Assert.Equal("", PlayerAccount.AccountName);
        StartAndSync(folder);
        SignIn("anna");
        StartAndSync(folder);
        Assert.Equal(("anna", (20, 5, 20)), (PlayerAccount.AccountName, State));
    }

    /// <summary>Anna is still signed in on the home server. Bert has an account only on a friend's server.</summary>
    [Theory, InlineData(false), InlineData(true)]
    public void Account_from_another_server_does_not_give_access_to_the_one_used_on_the_home_server(bool beginsAnew)
    {
        string folder = SavedValues.Folder;
        using TestServer friends = new();
        StartAndSync(folder);
        SessionStart.RefreshCachedValues();
        SaveProgress(20, 5);
        SignIn("anna");
        string anna = CurrentPlayer.PlayerId;
        StartAndSync(folder, friends);
        SignIn("bert");
        SaveProgress(25, 6);
        StartAndSync(folder);
        if (beginsAnew)
        {
            ProgressSync.StartNewGame(null);
        }
        else
        {
            // Each sign-in brings a new password for the device, which differs from the one that the home server has
            // seen.
            StartAndSync(folder, friends);
            SignIn("carl");
            SignIn("bert");
            StartAndSync(folder, friends);
        }
        StartAndSync(folder);
        StartAndSync(folder);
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
        string folder = SavedValues.Folder;
        using TestServer friends = new();
        StartAndSync(folder);
        SessionStart.RefreshCachedValues();
        SaveProgress(20, 5);
        SignIn("bert");
        StartAndSync(folder, friends);
        StartAndSync(folder);
        SignIn("anna");
        SignIn("bert");
        StartAndSync(folder, friends);
        Assert.False(PlayerAccount.IsSignedIn);
        ProgressSync.StartNewGame(null);

        StartAndSync(folder);
        StartAndSync(folder);
        Assert.Equal(("bert", (20, 5, 20)), (PlayerAccount.AccountName, State));
    }

    /// <summary>The device must neither create the account again nor lose its progress.</summary>
    [Fact]
    public void Second_device_continues_as_a_guest_after_its_account_was_deleted()
    {
        string first = SavedValues.Folder;
        string second = first + "-second";
        StartAndSync(first);
        SaveProgress(30, 50);
        SignIn("anna");
        StartAndSync(second);
        SignIn("anna");
        StartAndSync(first);
        DeleteAccount();

        StartAndSync(second);
        Assert.Equal((false, 30, 50), (PlayerAccount.IsSignedIn, State.Item1, State.Item2));
        SaveProgress(31, 60);
        Directory.Delete(second, recursive: true);
        StartAndSync(second);
        Assert.Equal((31, 60, 31), State);
    }

    /// <summary>The player learns only afterwards that the account was deleted elsewhere.</summary>
    [Fact]
    public void New_game_started_in_a_deleted_account_does_not_overwrite_the_progress_of_the_guest()
    {
        string hers = SavedValues.Folder;
        string own = hers + "-own";
        StartAndSync(own);
        SessionStart.RefreshCachedValues();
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

    static void AddChatWith(string friend)
    {
        SocialData
            .GetOrBeginChat(new(friend, friend, 1))
            .Add(new(SocialProtocol.PrivateMessage, "Hello", friend, 1, "", 0));
        SocialData.SaveChats();
    }

    static string[] Friends() => [.. SocialData.Chats.Select(static chat => chat.Partner.Id)];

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
        SessionStart.RefreshCachedValues();
        SaveProgress(30, 50);
        LoadChats();
        AddChatWith("carl");
        SaveData.ReadSaveProtection = static (_, done) => done(true, true);
        SignIn("anna");
        StartAndSync(own);
        Assert.Equal((true, 40), (PlayerAccount.IsSignedIn, State.Item1));
        LoadChats();
        AddChatWith("bert");
        if (makesAnother)
            SignIn("dora");
        DeleteAccount();

        StartAndSync(own);
        Assert.Equal((false, 30, 50), (PlayerAccount.IsSignedIn, State.Item1, State.Item2));
        LoadChats();
        Assert.Equal(["carl"], Friends());
    }

    /// <summary>The guest's sister created the account on the machine that they share, and has signed out.</summary>
    [Fact]
    public void Guest_who_has_continued_to_play_keeps_the_progress_when_the_account_is_deleted()
    {
        string folder = SavedValues.Folder;
        StartAndSync(folder);
        SessionStart.RefreshCachedValues();
        SaveProgress(30, 50);
        SignIn("anna");
        SignOut();
        StartAndSync(folder);
        StartAndSync(folder);
        SaveProgress(50, 70);
        SignIn("anna");
        DeleteAccount();

        StartAndSync(folder);
        Assert.Equal((false, 50, 70), (PlayerAccount.IsSignedIn, State.Item1, State.Item2));
    }

    /// <summary>The server still recognises the device itself.</summary>
    [Fact]
    public void Device_with_an_expired_password_signs_in_again_by_itself()
    {
        StartAndSync(SavedValues.Folder);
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

    [Theory, InlineData(false), InlineData(true)]
    public void Signing_out_returns_to_the_guest_and_signing_in_again_restores_the_account(bool isFolderMoved)
    {
        string folder = SavedValues.Folder;
        StartAndSync(folder);
        SessionStart.RefreshCachedValues(); // As every start of the game does, so that the player has the first ships.
        SaveProgress(30, 50);
        if (isFolderMoved)
        {
            World.Reset();
            Directory.Move(folder, folder + "-moved");
            folder += "-moved";
            StartAndSync(folder);
        }
        SignIn("anna");
        SaveProgress(40, 60);
        SignOut();

        StartAndSync(folder);
        Assert.Equal((false, 30, 50), (PlayerAccount.IsSignedIn, State.Item1, State.Item2));
        StartAndSync(folder);
        SignIn("anna");
        Assert.Equal((false, (40, 60, 40)), (SavedGamePopup.HasInstance, State));
    }

    /// <summary>These settings belong to the machine, not to the player.</summary>
    [Fact]
    public void Settings_for_sound_and_language_and_notifications_are_kept_when_signing_out()
    {
        string folder = SavedValues.Folder;
        static (bool, bool, int, bool) Settings() =>
            (
                SoundManager.Instance.IsSoundEnabled(),
                SoundManager.Instance.IsMusicEnabled(),
                LocalizationManager.Instance.GetStoredLanguageNumber(),
                NotificationManager.IsEnabled
            );
        StartAndSync(folder);
        SessionStart.RefreshCachedValues(); // As every start of the game does, so that the player has the first ships.
        LocalizationManager.Instance.StoreLanguageNumber(3);
        Assert.Equal((true, true, 3, false), Settings());
        SaveProgress(30, 50);
        SignIn("anna");
        SoundManager.Instance.SetSoundEnabled(false);
        SoundManager.Instance.SetMusicEnabled(false);
        LocalizationManager.Instance.StoreLanguageNumber(7);
        NotificationManager.IsEnabled = true;
        SignOut();
        // The first start downloads the progress from the server, and the second one uses it.
        StartAndSync(folder);
        StartAndSync(folder);
        Assert.Equal((30, (false, false, 7, true)), (State.Item1, Settings()));
    }

    /// <summary>The server deletes messages after delivery, so these chats exist only on this machine.</summary>
    [Fact]
    public void Account_and_guest_on_the_same_machine_each_keep_their_own_private_chats()
    {
        string folder = SavedValues.Folder;
        void Begin()
        {
            // The first start downloads the progress from the server, and the second one uses it.
            StartAndSync(folder);
            StartAndSync(folder);
            LoadChats();
        }
        Begin();
        SessionStart.RefreshCachedValues(); // As every start of the game does, so that the player has the first ships.
        SaveProgress(30, 50);
        SignIn("anna");
        AddChatWith("bert");
        SignOut();

        Begin();
        Assert.Empty(Friends());
        AddChatWith("carl");
        SignIn("anna");
        Begin();
        Assert.Equal(["bert"], Friends());
        // Somebody else creates an account on this machine.
        SignIn("dora");
        Assert.Empty(Friends());
        SignIn("anna");
        Begin();
        Assert.Equal(["bert"], Friends());
        // A new game keeps the player's friends, and therefore the chats.
        ProgressSync.StartNewGame(null);

        Begin();
        Assert.Equal((0, "bert"), (State.Item2, string.Join(' ', Friends())));
        SaveProgress(2, 0);
        SignOut();

        Begin();
        Assert.Equal(["carl"], Friends());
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
        SessionStart.RefreshCachedValues();
        SaveProgress(30, 50);
        string guest = CurrentPlayer.LoginId;
        World.Reset();
        Directory.Move(old, moved);
        StartAndSync(moved);
        Assert.Equal((guest, (30, 50, 30)), (CurrentPlayer.LoginId, State));

        SignIn("anna");
        ChooseSave(ofServer: true);
        StartAndSync(moved);
        Assert.Equal((40, 60, 40), State);
        if (beginsAnew)
        {
            ProgressSync.StartNewGame(null);
            StartAndSync(moved);
            Assert.Equal(("anna", 0), (PlayerAccount.AccountName, State.Item2));
        }
        SignOut();

        StartAndSync(moved);
        Assert.Equal((false, guest, (30, 50, 30)), (PlayerAccount.IsSignedIn, CurrentPlayer.LoginId, State));

        // Friends and clan know the player by this id, so a new game must keep it.
        StartAndSync(moved);
        ProgressSync.StartNewGame(null);
        StartAndSync(moved);
        Assert.Equal((guest, 0), (CurrentPlayer.LoginId, State.Item2));
    }

    /// <summary>The guest's sister has signed in there, and deletes her account on her own machine.</summary>
    [Fact]
    public void Guest_from_a_moved_save_folder_remains_when_the_account_used_there_is_deleted()
    {
        string hers = SavedValues.Folder;
        string old = hers + "-old";
        string moved = hers + "-moved";
        StartAndSync(hers);
        SaveProgress(40, 60);
        SignIn("anna");
        StartAndSync(old);
        SessionStart.RefreshCachedValues();
        SaveProgress(30, 50);
        string guest = CurrentPlayer.LoginId;
        World.Reset();
        Directory.Move(old, moved);
        StartAndSync(moved);
        SaveData.ReadSaveProtection = static (_, done) => done(true, true);
        SignIn("anna");
        StartAndSync(hers);
        DeleteAccount();

        StartAndSync(moved);
        Assert.Equal(
            (false, guest, true),
            (PlayerAccount.IsSignedIn, CurrentPlayer.LoginId, SavedGamePopup.HasInstance)
        );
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
        Assert.Equal((guest, (30, 50, 30)), (CurrentPlayer.LoginId, State));
    }

    /// <summary>
    /// The server marks such accounts. Otherwise, the player would have to choose between the two saved games.
    /// </summary>
    [Fact]
    public void Protected_account_replaces_the_guest_progress_which_returns_after_signing_out()
    {
        string first = SavedValues.Folder;
        string second = first + "-second";
        StartAndSync(first);
        SaveProgress(30, 50);
        SignIn("anna");
        StartAndSync(second);
        SessionStart.RefreshCachedValues();
        SaveProgress(40, 10);
        SaveData.ReadSaveProtection = static (_, done) => done(true, true);
        SignIn("anna");
        Assert.Equal((false, (30, 50, 30)), (SavedGamePopup.HasInstance, State));

        StartAndSync(second);
        SignOut();
        StartAndSync(second);
        Assert.Equal((40, 10), (State.Item1, State.Item2));
    }

    /// <summary>
    /// It may be a different server from the one with the account, or have lost its data. Progress left behind there
    /// would be lost for good.
    /// </summary>
    [Fact]
    public void Account_progress_is_not_given_up_on_a_server_that_does_not_know_the_account()
    {
        string folder = SavedValues.Folder;
        string second = folder + "-second";
        string third = folder + "-third";
        StartAndSync(folder);
        SaveProgress(30, 50);
        SignIn("anna");
        StartAndSync(second);
        SaveProgress(20, 7);
        SignIn("carl");
        server.Stop();
        Directory.Delete(server.Folder, recursive: true);
        server.Resume();
        StartAndSync(third);
        SaveProgress(5, 5);
        SignIn("bert");

        StartAndSync(second);
        SignIn("bert");
        Assert.Equal((true, (20, 7, 20)), (SavedGamePopup.HasInstance, State));

        StartAndSync(folder);
        string? told = null;
        PlayerAccount.Instance.SignOut(problem => told = problem);
        TestServer.RunUntil(() => told != null || World.IsQuitting);
        Assert.Equal(("account_not_on_server", "anna", (30, 50, 30)), (told, PlayerAccount.AccountName, State));

        // Following the advice in the message solves the problem.
        SignIn("anna");
        SignIn("bert");
        Assert.Equal((false, 5), (SavedGamePopup.HasInstance, State.Item1));
        StartAndSync(folder);
        SignIn("anna");
        Assert.Equal((false, (30, 50, 30)), (SavedGamePopup.HasInstance, State));
    }

    /// <summary>An earlier save is still being sent at that moment.</summary>
    [Fact]
    public void Signing_out_reports_an_error_if_the_connection_is_lost()
    {
        StartAndSync(SavedValues.Folder);
        NetworkProxy line = new(server.Address);
        ServerLink.Open(line.Address);
        TestServer.RunUntil(static () => ServerLink.IsUp);
        line.HoldNext();
        ProgressSync.RequestSave(isUrgent: true, SaveUploadReason.Win);
        TestServer.RunUntil(() => line.IsHolding);
        string? told = null;
        PlayerAccount.Instance.SignOut(problem => told = problem);
        line.Dispose();
        TestServer.RunUntil(() => told != null);
        Assert.Equal("account_server_unreachable", told);
    }

    /// <summary>
    /// The game asks for a restart, and the player closes it. At the next start, the player may leave again before the
    /// server has responded.
    /// </summary>
    [Theory, InlineData(false), InlineData(true)]
    public void Player_who_quits_right_after_signing_in_need_not_choose_between_saved_games_later(bool looksIn)
    {
        string first = SavedValues.Folder;
        string second = first + "-second";
        StartAndSync(first);
        SessionStart.RefreshCachedValues();
        SaveProgress(30, 50);
        SignIn("anna");
        SaveProgress(31, 60);
        StartAndSync(second);
        SignIn("anna");

        StartAndSync(first);
        SaveProgress(32, 70);
        if (looksIn)
        {
            ReturnToOpenGame(second);
            int step = SaveData.GetInt("saveStep");
            ProgressSync.Instance.SyncUntilAccepted(static () => { });
            TestServer.RunUntil(() => SaveData.GetInt("saveStep") > step);
            World.Quit();
        }
        StartAndSync(second);
        Assert.Equal((false, (32, 70, 32)), (SavedGamePopup.HasInstance, State));
    }

    [Fact]
    public void Changing_the_account_after_playing_elsewhere_first_loads_the_newer_progress()
    {
        PlayOnElsewhere();
        SignIn("bert");
        Assert.True(ProgressSync.IsChoosingOrEnding);
    }

    [Fact]
    public void Signing_in_to_the_current_account_again_asks_no_questions()
    {
        StartAndSync(SavedValues.Folder);
        SaveProgress(30, 50);
        SignIn("anna");
        SaveProgress(31, 60);
        SignIn("anna");
        Assert.Equal(
            (false, false, (31, 60, 31)),
            (SavedGamePopup.HasInstance, ProgressSync.IsChoosingOrEnding, State)
        );
    }

    /// <summary>
    /// The account has been deleted, and the game is killed before the server has told the device how to continue.
    /// </summary>
    [Fact]
    public void Progress_of_a_deleted_account_does_not_overwrite_that_of_the_earlier_guest()
    {
        string first = SavedValues.Folder;
        string second = first + "-second";
        StartAndSync(second);
        SaveProgress(30, 50);
        SignIn("anna");
        StartAndSync(first);
        SaveProgress(50, 5);
        SignIn("anna");
        ChooseSave(ofServer: true);
        StartAndSync(second);
        DeleteAccount();

        Open(first);
        PlayerAccount.Instance.HandleRefusedDevicePassword();
        SaveData.WriteBeforeQuit();
        StartAndSync(first);
        Assert.Equal((true, 30), (SavedGamePopup.HasInstance, State.Item1));
        SavedGamePopup.Instance.ClickRestore();
        TestServer.RunUntil(static () => !SavedGamePopup.HasInstance);
        Assert.Equal((50, 5, 50), State);
    }

    /// <summary>The operator gives an account a new password. Returns it.</summary>
    string ResetPassword(string account) =>
        server.SendAsOperator($"{ServerEndpoints.ResetPassword}?id={account}").Split(" with ")[1].Split(' ')[0];

    [Theory]
    [InlineData("Anna", "anna")]
    [InlineData("Max <3", "max 3")]
    [InlineData("\u200FMax", "max")]
    public void Only_the_latest_password_opens_an_account_whether_player_or_operator_has_set_it(
        string name,
        string plain
    )
    {
        const string Wrong = "account_wrong_password";
        string first = SavedValues.Folder;
        StartAndSync(first);
        SaveProgress(30, 50);
        Assert.Equal(
            (PlayerAccount.UnknownAccountProblem, false),
            (TrySignIn("Anan", "open sesqme"), PlayerAccount.IsSignedIn)
        );
        SignIn(name, "open sesqme");
        int status = -1;
        AccountRequests.ChangePassword("open sesame", reply => status = reply?.Status ?? 1);
        TestServer.RunUntil(() => status >= 0);
        Assert.Equal(ReplyStatus.Ok, status);
        // A player whose id equals the account's name is somebody else.
        Assert.Equal(
            ReplyStatus.Refused,
            server
                .Ask<ChangePasswordResponse>(
                    "anna",
                    new ChangePasswordRequest { NewPasswordProof = new string('k', 40) }
                )
                .Status
        );
        StartAndSync(first + "-second");
        Assert.Equal((Wrong, null), (TrySignIn(name, "open sesqme"), TrySignIn(name, "open sesame")));

        string given = ResetPassword(Uri.EscapeDataString(name.ToUpperInvariant()));
        StartAndSync(first + "-third");
        Assert.Equal((Wrong, null), (TrySignIn(plain, "open sesame"), TrySignIn(plain, given)));
        Assert.Equal((30, 50, 30), State);
        // Devices that are signed in stay signed in.
        StartAndSync(first);
        Assert.True(PlayerAccount.IsSignedIn);
    }

    [Fact]
    public void Operator_can_sign_all_devices_out_of_an_account_and_give_it_a_new_password()
    {
        string hers = SavedValues.Folder;
        string his = hers + "-second";
        StartAndSync(hers);
        SaveProgress(30, 50);
        SignIn("anna");
        StartAndSync(his);
        SignIn("anna");
        StartAndSync(his);
        Assert.True(PlayerAccount.IsSignedIn);

        string given = ResetPassword("anna&alone=true");
        StartAndSync(his);
        Assert.Equal((false, "account_wrong_password"), (PlayerAccount.IsSignedIn, TrySignIn("anna", "open sesame")));
        StartAndSync(hers);
        // Anna once left other progress as a guest on this device, so she has to choose.
        Assert.Equal((false, true), (PlayerAccount.IsSignedIn, SavedGamePopup.HasInstance));
        SavedGamePopup.Instance.ClickKeep();
        TestServer.RunUntil(static () => !SavedGamePopup.HasInstance && !ProgressSync.Instance.IsBusy);
        Assert.Null(TrySignIn("anna", given));
        Assert.Equal((true, 30, 50), (PlayerAccount.IsSignedIn, State.Item1, State.Item2));
    }

    [Fact]
    public void Account_created_by_an_older_version_opens_with_its_name_as_it_was_typed()
    {
        SignInRequest older = new()
        {
            LoginName = "Max <3",
            DisplayName = "Max <3",
            Provider = AccountProvider.GooglePlay,
            PasswordProof = AccountProof.CreateForOldAccount("Max <3", "open sesame"),
        };
        Assert.Equal(ReplyStatus.Ok, server.Ask<SignInResponse>("anna", older).Status);
        StartAndSync(SavedValues.Folder);
        Assert.Equal(
            ("account_wrong_password", null),
            (TrySignIn("Max <3", "open sesqme"), TrySignIn("Max <3", "open sesame"))
        );
    }
}
