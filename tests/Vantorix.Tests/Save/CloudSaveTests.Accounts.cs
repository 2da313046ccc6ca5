using Vantorix.Server;

namespace Vantorix.Tests;

// Who plays: accounts, and the guest whom each of them leaves on its machine.
public partial class CloudSaveTests
{
    [Fact]
    public void Each_account_of_a_device_keeps_its_own_progress()
    {
        string folder = Prefs.Folder;
        Play(folder);
        Reach(30, 50);
        SignIn("anna", "open sesame");
        SignIn("bert", "open sesame");
        Reach(35, 8);
        foreach ((string name, (int, int, int) state) in new[] { ("anna", (30, 50, 30)), ("bert", (35, 8, 35)), ("anna", (30, 50, 30)) })
        {
            SignIn(name, "open sesame");
            Play(folder);
            Assert.Equal((state, false), (State, GiveBack()));
        }
        // Whatever the player is called: this is what he has to type elsewhere.
        SignIn("carl", "open sesame");
        Assert.Equal("carl", MGMonoAccount.socialName);
        // Nobody asks him for a picture any more.
        Assert.InRange(Avatars.Own, 1, Avatars.Count);
    }

    /// <summary>Neither the account nor what the device had before it comes back. Only a second one, made of the first, leaves the guest who made that.</summary>
    [Theory, InlineData(false), InlineData(true)]
    public void A_deleted_account_leaves_nothing_behind(bool isSecond)
    {
        string folder = Prefs.Folder;
        Play(folder);
        Reach(30, 50);
        SignIn(isSecond ? "dora" : "anna", "open sesame");
        if (isSecond)
            SignIn("anna", "open sesame");
        Reach(31, 60);
        MGMonoAccount.Instance.GameObject.GetOrAdd<DeleteAccountBehaviour>().Delete();
        TestServer.RunUntil(static () => DialogConfirm.hasInstance);
        // Whatever closes the notice: nobody plays on with what is not kept.
        DialogConfirm closed = DialogConfirm.Instance;
        PopupManager.Instance.HideAllPopup();
        TestServer.RunUntil(() => !closed.IsAlive() && DialogConfirm.hasInstance);

        Play(folder);
        Assert.Equal(isSecond ? (false, 30, 50) : (false, 0, 0), (MGMonoAccount.IsSignedIn, State.Item1, State.Item2));
        SignIn("anna", "another one");
        Assert.True(MGMonoAccount.IsNew);
    }

    /// <summary>Whoever plays there now would be in his account, without its password.</summary>
    [Theory, InlineData(false), InlineData(true)]
    public void Who_has_signed_out_at_a_friends_server_is_signed_out_at_home_too(bool deletes)
    {
        string folder = Prefs.Folder;
        using TestServer friends = new();
        Play(folder);
        ItemManager.UpdateData();
        Reach(20, 5);
        SignIn("anna", "open sesame");
        Play(folder, friends);
        SignIn("anna", "open sesame");
        if (deletes)
            MGMonoAccount.Instance.GameObject.GetOrAdd<DeleteAccountBehaviour>().Delete();
        else
            MGMonoAccount.Instance.SignOut(static problem => Assert.Fail(problem));
        TestServer.RunUntil(static () => World.IsQuitting || DialogConfirm.hasInstance);
        Play(folder);
        Assert.Equal("", MGMonoAccount.socialName);
        Play(folder);
        SignIn("anna", "open sesame");
        Play(folder);
        Assert.Equal(("anna", (20, 5, 20)), (MGMonoAccount.socialName, State));
    }

    /// <summary>She is signed in at home still, and he has an account at a friend's server alone.</summary>
    [Theory, InlineData(false), InlineData(true)]
    public void Nobody_gets_into_the_account_of_who_was_signed_in_at_home_before(bool beginsAnew)
    {
        string folder = Prefs.Folder;
        using TestServer friends = new();
        Play(folder);
        ItemManager.UpdateData();
        Reach(20, 5);
        SignIn("anna", "open sesame");
        string anna = MGMonoAccount.socialId;
        Play(folder, friends);
        SignIn("bert", "open sesame");
        Reach(25, 6);
        Play(folder);
        if (beginsAnew)
        {
            SyncGameManager.CreateNewGame(null);
        }
        else
        {
            // With each sign-in comes a new proof, which is not the one that he has shown at home.
            Play(folder, friends);
            SignIn("carl", "open sesame");
            SignIn("bert", "open sesame");
            Play(folder, friends);
        }
        Play(folder);
        Play(folder);
        Assert.Equal((beginsAnew ? "bert" : "", 20), (MGMonoAccount.socialName, server.Find<SavedDataVersioned>(anna)!.lv));
    }

    /// <summary>The friend's server does not take the proof of his latest sign-in: there he is a guest.</summary>
    [Fact]
    public void Who_begins_anew_as_a_guest_elsewhere_finds_his_account_at_home_as_he_left_it()
    {
        string folder = Prefs.Folder;
        using TestServer friends = new();
        Play(folder);
        ItemManager.UpdateData();
        Reach(20, 5);
        SignIn("bert", "open sesame");
        Play(folder, friends);
        Play(folder);
        SignIn("anna", "open sesame");
        SignIn("bert", "open sesame");
        Play(folder, friends);
        Assert.False(MGMonoAccount.IsSignedIn);
        SyncGameManager.CreateNewGame(null);

        Play(folder);
        Play(folder);
        Assert.Equal(("bert", (20, 5, 20)), (MGMonoAccount.socialName, State));
    }

    /// <summary>It neither begins the account anew nor loses what lies on it.</summary>
    [Fact]
    public void A_second_device_outlives_the_deleted_account_as_a_guest()
    {
        string first = Prefs.Folder, second = first + "-second";
        Play(first);
        Reach(30, 50);
        SignIn("anna", "open sesame");
        Play(second);
        SignIn("anna", "open sesame");
        Play(first);
        MGMonoAccount.Instance.GameObject.GetOrAdd<DeleteAccountBehaviour>().Delete();
        TestServer.RunUntil(static () => DialogConfirm.hasInstance);

        Play(second);
        Assert.Equal((false, 30, 50), (MGMonoAccount.IsSignedIn, State.Item1, State.Item2));
        Reach(31, 60);
        Directory.Delete(second, recursive: true);
        Play(second);
        Assert.Equal((31, 60, 31), State);
    }

    /// <summary>He hears only after that, that it was deleted elsewhere.</summary>
    [Fact]
    public void Who_begins_anew_in_an_account_that_is_gone_leaves_the_guests_game()
    {
        string hers = Prefs.Folder, own = hers + "-own";
        Play(own);
        ItemManager.UpdateData();
        Reach(30, 50);
        string guest = SyncGameManager.GetCurrentOrDeviceId();
        Play(hers);
        Reach(40, 60);
        SignIn("anna", "open sesame");
        Play(own);
        MGEncryptedData.mGetEncryptionStatusBehaviour = new GameObject("status").Add<Marked>();
        SignIn("anna", "open sesame");
        Play(own);
        string anna = MGMonoAccount.socialId;
        Play(hers);
        MGMonoAccount.Instance.GameObject.GetOrAdd<DeleteAccountBehaviour>().Delete();
        TestServer.RunUntil(() => server.Find<DeletedAccount>(anna) != null);

        World.Reset();
        Prefs.Folder = own;
        MGEncryptedData.OpenWithoutBoot();
        SyncGameManager.CreateNewGame(null);
        Play(own);
        Assert.Equal((false, 30), (MGMonoAccount.IsSignedIn, server.Find<SavedDataVersioned>(guest)!.lv));
    }

    static void Talk(string friend)
    {
        DataStorage.BeginChat(new(friend, friend, 1)).Add(new(SocialDoor.Message, "Hello", friend, 1, "", 0));
        DataStorage.Keep();
    }

    static string[] Friends() => [.. DataStorage.chats.Select(static chat => chat.User.k)];

    static void Recall()
    {
        GAMESTATE.user_id = SyncGameManager.GetCurrentOrDeviceId();
        DataStorage.Recall();
    }

    /// <summary>Somebody else at home has signed in on his machine, perhaps made another account from there, and wants to be forgotten.</summary>
    [Theory, InlineData(false), InlineData(true)]
    public void A_guest_outlives_the_account_that_others_have_brought_to_his_machine(bool makesAnother)
    {
        string own = Prefs.Folder, hers = own + "-hers";
        Play(hers);
        Reach(40, 60);
        SignIn("anna", "open sesame");
        Play(own);
        ItemManager.UpdateData();
        Reach(30, 50);
        Recall();
        Talk("carl");
        MGEncryptedData.mGetEncryptionStatusBehaviour = new GameObject("status").Add<Marked>();
        SignIn("anna", "open sesame");
        Play(own);
        Assert.Equal((true, 40), (MGMonoAccount.IsSignedIn, State.Item1));
        Recall();
        Talk("bert");
        if (makesAnother)
            SignIn("dora", "open sesame");
        MGMonoAccount.Instance.GameObject.GetOrAdd<DeleteAccountBehaviour>().Delete();
        TestServer.RunUntil(static () => DialogConfirm.hasInstance);

        Play(own);
        Assert.Equal((false, 30, 50), (MGMonoAccount.IsSignedIn, State.Item1, State.Item2));
        Recall();
        Assert.Equal(["carl"], Friends());
    }

    /// <summary>His sister has made it on the machine of both, and signed out.</summary>
    [Fact]
    public void Who_has_played_on_as_the_guest_outlives_the_account_that_was_made_there()
    {
        string folder = Prefs.Folder;
        Play(folder);
        ItemManager.UpdateData();
        Reach(30, 50);
        SignIn("anna", "open sesame");
        MGMonoAccount.Instance.SignOut(static problem => Assert.Fail(problem));
        TestServer.RunUntil(static () => World.IsQuitting);
        Play(folder);
        Play(folder);
        Reach(50, 70);
        SignIn("anna", "open sesame");
        MGMonoAccount.Instance.GameObject.GetOrAdd<DeleteAccountBehaviour>().Delete();
        TestServer.RunUntil(static () => DialogConfirm.hasInstance);

        Play(folder);
        Assert.Equal((false, 50, 70), (MGMonoAccount.IsSignedIn, State.Item1, State.Item2));
    }

    /// <summary>The device itself is still known.</summary>
    [Fact]
    public void A_device_whose_proof_has_expired_comes_back_by_itself()
    {
        Play(Prefs.Folder);
        Reach(30, 50);
        SignIn("anna", "open sesame");
        SyncUtils.SetPassword("a proof that is no longer taken");
        Reach(31, 60);
        TestServer.RunUntil(static () => MGMonoAccount.IsSignedIn && !SyncGameManager.Instance.IsBusy);
        Assert.Equal((false, 31), (SavedGamePopup.hasInstance, server.Find<SavedDataVersioned>(MGMonoAccount.socialId)!.lv));
    }

    [Fact]
    public void Who_signs_out_is_the_guest_of_before_and_finds_the_account_as_he_left_it()
    {
        string folder = Prefs.Folder;
        Play(folder);
        ItemManager.UpdateData(); // which the game's start does too: nobody is without his first ships
        Reach(30, 50);
        SignIn("anna", "open sesame");
        Reach(40, 60);
        MGMonoAccount.Instance.SignOut(static problem => Assert.Fail(problem));
        TestServer.RunUntil(static () => World.IsQuitting);

        Play(folder);
        Assert.Equal((false, 30, 50), (MGMonoAccount.IsSignedIn, State.Item1, State.Item2));
        Play(folder);
        SignIn("anna", "open sesame");
        Assert.Equal((false, (40, 60, 40)), (SavedGamePopup.hasInstance, State));
    }

    /// <summary>They are the machine's, not the player's.</summary>
    [Fact]
    public void Who_signs_out_hears_and_reads_what_was_set_last()
    {
        string folder = Prefs.Folder;
        static (int, int, int, bool) Settings() =>
            (SoundManager.Instance.GetSoundPref(), SoundManager.Instance.GetMusicPref(), LocalizationManager.Instance.GetLanguage(), NotificationManager.IsWanted);
        Play(folder);
        ItemManager.UpdateData(); // which the game's start does too: nobody is without his first ships
        LocalizationManager.Instance.SetLanguage(3);
        Assert.Equal((1, 1, 3, false), Settings());
        Reach(30, 50);
        SignIn("anna", "open sesame");
        SoundManager.Instance.SetSoundPref(0);
        SoundManager.Instance.SetMusicPref(0);
        LocalizationManager.Instance.SetLanguage(7);
        NotificationManager.IsWanted = true;
        MGMonoAccount.Instance.SignOut(static problem => Assert.Fail(problem));
        TestServer.RunUntil(static () => World.IsQuitting);
        // What the server has is taken by the first start and played with the next.
        Play(folder);
        Play(folder);
        Assert.Equal((30, (0, 0, 7, true)), (State.Item1, Settings()));
    }

    /// <summary>The server has forgotten them, but his friends are still there.</summary>
    [Fact]
    public void Who_signs_out_and_in_again_finds_his_private_talks_and_the_guest_has_his()
    {
        string folder = Prefs.Folder;
        void Begin()
        {
            // What the server has is taken by the first start and played with the next.
            Play(folder);
            Play(folder);
            Recall();
        }
        static void SignOut()
        {
            MGMonoAccount.Instance.SignOut(static problem => Assert.Fail(problem));
            TestServer.RunUntil(static () => World.IsQuitting);
        }
        Begin();
        ItemManager.UpdateData(); // which the game's start does too: nobody is without his first ships
        Reach(30, 50);
        SignIn("anna", "open sesame");
        Talk("bert");
        SignOut();

        Begin();
        Assert.Empty(Friends());
        Talk("carl");
        SignIn("anna", "open sesame");
        Begin();
        Assert.Equal(["bert"], Friends());
        // Somebody else makes an account of his own on this machine.
        SignIn("dora", "open sesame");
        Assert.Empty(Friends());
        SignIn("anna", "open sesame");
        Begin();
        Assert.Equal(["bert"], Friends());
        // He is still friends with those who know him.
        SyncGameManager.CreateNewGame(null);

        Begin();
        Assert.Equal((0, "bert"), (State.Item2, string.Join(' ', Friends())));
        Reach(2, 0);
        SignOut();

        Begin();
        Assert.Equal(["carl"], Friends());
    }

    /// <summary>He has taken only his folder along, and that machine has an id of its own.</summary>
    [Theory, InlineData(false, false), InlineData(true, false), InlineData(false, true)]
    public void Who_signs_out_on_his_new_machine_is_the_guest_of_before_there_too(bool beginsAnew, bool hadNewId)
    {
        string old = Prefs.Folder, moved = old + "-moved";
        Play(old + "-other");
        Reach(40, 60);
        SignIn("anna", "open sesame");
        Play(old);
        if (hadNewId)
        {
            MGCryptoLoader.RandomizeDeviceId();
            DialogConfirm.Instance.OnClickYes();
            TestServer.RunUntil(static () => World.IsQuitting);
            Play(old);
        }
        ItemManager.UpdateData();
        Reach(30, 50);
        string guest = SyncGameManager.GetCurrentOrDeviceId();
        World.Reset();
        Directory.Move(old, moved);
        Play(moved);
        Assert.Equal((guest, (30, 50, 30)), (SyncGameManager.GetCurrentOrDeviceId(), State));

        SignIn("anna", "open sesame");
        SavedGamePopup.Instance.OnClickRestore();
        SavedGamePopup.Instance.OnClickRestore();
        TestServer.RunUntil(static () => !SavedGamePopup.hasInstance);
        Play(moved);
        Assert.Equal((40, 60, 40), State);
        if (beginsAnew)
        {
            SyncGameManager.CreateNewGame(null);
            Play(moved);
            Assert.Equal(("anna", 0), (MGMonoAccount.socialName, State.Item2));
        }
        MGMonoAccount.Instance.SignOut(static problem => Assert.Fail(problem));
        TestServer.RunUntil(static () => World.IsQuitting);

        Play(moved);
        Assert.Equal((false, guest, (30, 50, 30)), (MGMonoAccount.IsSignedIn, SyncGameManager.GetCurrentOrDeviceId(), State));

        // His friends and his clan know him by it.
        Play(moved);
        SyncGameManager.CreateNewGame(null);
        Play(moved);
        Assert.Equal((guest, 0), (SyncGameManager.GetCurrentOrDeviceId(), State.Item2));
    }

    /// <summary>His sister has signed in there, and deletes her account on her own machine.</summary>
    [Fact]
    public void A_guest_who_came_with_his_folder_outlives_an_account_that_is_gone()
    {
        string hers = Prefs.Folder, old = hers + "-old", moved = hers + "-moved";
        Play(hers);
        Reach(40, 60);
        SignIn("anna", "open sesame");
        Play(old);
        ItemManager.UpdateData();
        Reach(30, 50);
        string guest = SyncGameManager.GetCurrentOrDeviceId();
        World.Reset();
        Directory.Move(old, moved);
        Play(moved);
        MGEncryptedData.mGetEncryptionStatusBehaviour = new GameObject("status").Add<Marked>();
        SignIn("anna", "open sesame");
        Play(hers);
        MGMonoAccount.Instance.GameObject.GetOrAdd<DeleteAccountBehaviour>().Delete();
        TestServer.RunUntil(static () => DialogConfirm.hasInstance);

        Play(moved);
        Assert.Equal((false, guest, true), (MGMonoAccount.IsSignedIn, SyncGameManager.GetCurrentOrDeviceId(), SavedGamePopup.hasInstance));
    }

    [Fact]
    public void Who_found_no_server_before_he_took_his_folder_along_is_still_himself()
    {
        string old = Prefs.Folder, moved = old + "-moved";
        Play(old);
        Reach(30, 50);
        string guest = SyncGameManager.GetCurrentOrDeviceId();
        Directory.Delete(old, recursive: true);
        ServerLink.Close();
        TestProfile.Restart();
        MGEncryptedData.WriteBeforeQuit();
        World.Reset();
        Directory.Move(old, moved);
        Play(moved);
        Assert.Equal((guest, (30, 50, 30)), (SyncGameManager.GetCurrentOrDeviceId(), State));
    }

    /// <summary>The server marks it. Without that the player would choose between the two.</summary>
    [Fact]
    public void An_account_that_must_not_be_written_over_takes_the_place_of_the_guests_game_which_stays()
    {
        string first = Prefs.Folder, second = first + "-second";
        Play(first);
        Reach(30, 50);
        SignIn("anna", "open sesame");
        Play(second);
        ItemManager.UpdateData();
        Reach(40, 10);
        MGEncryptedData.mGetEncryptionStatusBehaviour = new GameObject("status").Add<Marked>();
        SignIn("anna", "open sesame");
        Assert.Equal((false, (30, 50, 30)), (SavedGamePopup.hasInstance, State));

        Play(second);
        MGMonoAccount.Instance.SignOut(static problem => Assert.Fail(problem));
        TestServer.RunUntil(static () => World.IsQuitting);
        Play(second);
        Assert.Equal((40, 10), (State.Item1, State.Item2));
    }

    /// <summary>It is another one than that of the account, or has lost its folder. What stayed behind there would be gone for good.</summary>
    [Fact]
    public void Nobody_leaves_his_progress_at_a_server_that_does_not_know_his_account()
    {
        string folder = Prefs.Folder, second = folder + "-second", third = folder + "-third";
        Play(folder);
        Reach(30, 50);
        SignIn("anna", "open sesame");
        Play(second);
        Reach(20, 7);
        SignIn("carl", "open sesame");
        server.Stop();
        Directory.Delete(server.Folder, recursive: true);
        server.Resume();
        Play(third);
        Reach(5, 5);
        SignIn("bert", "open sesame");

        Play(second);
        SignIn("bert", "open sesame");
        Assert.Equal((true, (20, 7, 20)), (SavedGamePopup.hasInstance, State));

        Play(folder);
        string? told = null;
        MGMonoAccount.Instance.SignOut(problem => told = problem);
        TestServer.RunUntil(() => told != null || World.IsQuitting);
        Assert.Equal(("account_not_here", "anna", (30, 50, 30)), (told, MGMonoAccount.socialName, State));

        // What the message advises helps.
        SignIn("anna", "open sesame");
        SignIn("bert", "open sesame");
        Assert.Equal((false, 5), (SavedGamePopup.hasInstance, State.Item1));
        Play(folder);
        SignIn("anna", "open sesame");
        Assert.Equal((false, (30, 50, 30)), (SavedGamePopup.hasInstance, State));
    }

    /// <summary>An earlier save is still under way then.</summary>
    [Fact]
    public void Who_signs_out_as_the_server_goes_is_told_so()
    {
        Play(Prefs.Folder);
        Line line = new(server.Address);
        ServerLink.Open(line.Address);
        TestServer.RunUntil(static () => ServerLink.IsUp);
        line.HoldNext();
        SyncGameManager.SaveBatchData(false, true, SendSaveReason.Win);
        TestServer.RunUntil(() => line.IsHolding);
        string? told = null;
        MGMonoAccount.Instance.SignOut(problem => told = problem);
        line.Dispose();
        TestServer.RunUntil(() => told != null);
        Assert.Equal("mna_login_failed_network", told);
    }

    /// <summary>The game says that it has to begin anew, and he closes it. The next time he may be gone again before the server's answer is there.</summary>
    [Theory, InlineData(false), InlineData(true)]
    public void Who_leaves_right_after_signing_in_is_asked_nothing_when_he_comes_back(bool looksIn)
    {
        string first = Prefs.Folder, second = first + "-second";
        Play(first);
        ItemManager.UpdateData();
        Reach(30, 50);
        SignIn("anna", "open sesame");
        Reach(31, 60);
        Play(second);
        SignIn("anna", "open sesame");

        Play(first);
        Reach(32, 70);
        if (looksIn)
        {
            ComeBackTo(second);
            int step = MGEncryptedData.GetInt("saveStep");
            SyncGameManager.Instance.CheckSync(static () => { });
            TestServer.RunUntil(() => MGEncryptedData.GetInt("saveStep") > step);
            World.Quit();
        }
        Play(second);
        Assert.Equal((false, (32, 70, 32)), (SavedGamePopup.hasInstance, State));
    }

    [Fact]
    public void Whose_game_has_gone_on_elsewhere_is_told_of_that_and_of_no_lost_network_when_he_changes_his_account()
    {
        PlayOnElsewhere();
        Assert.Equal((null, true), (TryToSignIn("bert", "open sesame", makes: true), SyncGameManager.IsSettling));
    }

    [Fact]
    public void Who_signs_in_where_he_is_already_is_asked_nothing()
    {
        Play(Prefs.Folder);
        Reach(30, 50);
        SignIn("anna", "open sesame");
        Reach(31, 60);
        SignIn("anna", "open sesame");
        Assert.Equal((false, false, (31, 60, 31)), (SavedGamePopup.hasInstance, SyncGameManager.IsSettling, State));
    }

    /// <summary>The account is gone, and the game is killed before the server has said what becomes of this device.</summary>
    [Fact]
    public void The_guest_of_before_is_not_written_over_by_a_lost_account()
    {
        string first = Prefs.Folder, second = first + "-second";
        Play(second);
        Reach(30, 50);
        SignIn("anna", "open sesame");
        Play(first);
        Reach(50, 5);
        SignIn("anna", "open sesame");
        SavedGamePopup.Instance.OnClickRestore();
        SavedGamePopup.Instance.OnClickRestore();
        TestServer.RunUntil(static () => !SavedGamePopup.hasInstance);
        Play(second);
        MGMonoAccount.Instance.GameObject.GetOrAdd<DeleteAccountBehaviour>().Delete();
        TestServer.RunUntil(static () => DialogConfirm.hasInstance);

        World.Reset();
        Prefs.Folder = first;
        MGEncryptedData.OpenWithoutBoot();
        MGMonoAccount.Instance.Lose();
        MGEncryptedData.WriteBeforeQuit();
        Play(first);
        Assert.Equal((true, 30), (SavedGamePopup.hasInstance, State.Item1));
        SavedGamePopup.Instance.OnClickRestore();
        TestServer.RunUntil(static () => !SavedGamePopup.hasInstance);
        Assert.Equal((50, 5, 50), State);
    }

    static void SignIn(string name, string password) => Assert.Null(TryToSignIn(name, password, makes: true));

    static string? TryToSignIn(string name, string password, bool makes = false)
    {
        string? answer = "none";
        MGMonoAccount.Instance.SignIn(name, password, problem => answer = problem, makes);
        TestServer.RunUntil(() => answer != "none" && !SyncGameManager.Instance.IsBusy);
        return answer;
    }

    [Theory]
    [InlineData("Anna", "anna")]
    [InlineData("Max <3", "max 3")]
    [InlineData("\u200FMax", "max")]
    public void Only_the_latest_password_opens_an_account_whoever_has_set_it(string name, string plain)
    {
        const string Wrong = "account_wrong_password";
        string first = Prefs.Folder;
        Play(first);
        Reach(30, 50);
        Assert.Equal((MGMonoAccount.NobodyYet, false), (TryToSignIn("Anan", "open sesqme"), MGMonoAccount.IsSignedIn));
        SignIn(name, "open sesqme");
        int status = -1;
        MGMonoAccount.Instance.GameObject.GetOrAdd<ChangePasswordBehaviour>().Change("open sesame", reply => status = reply?.status ?? 1);
        TestServer.RunUntil(() => status >= 0);
        Assert.Equal(ReplyStatus.Ok, status);
        // Whoever calls himself like the account is somebody else.
        Assert.Equal(ReplyStatus.Refused, server.Ask<ChangePasswordResponse>("anna", new ChangePasswordRequest { tk = new string('k', 40) }).status);
        Play(first + "-second");
        Assert.Equal((Wrong, null), (TryToSignIn(name, "open sesqme"), TryToSignIn(name, "open sesame")));

        using HttpResponseMessage answer = server.Post($"{Doors.Password}?id={Uri.EscapeDataString(name.ToUpperInvariant())}", [], server.Owner);
        using StreamReader words = new(answer.Content.ReadAsStream());
        string given = words.ReadToEnd().Split(" with ")[1].Split(' ')[0];
        Play(first + "-third");
        Assert.Equal((Wrong, null), (TryToSignIn(plain, "open sesame"), TryToSignIn(plain, given)));
        Assert.Equal((30, 50, 30), State);
        // Who is in stays in.
        Play(first);
        Assert.True(MGMonoAccount.IsSignedIn);
    }

    [Fact]
    public void Who_has_got_into_the_account_of_another_is_out_when_the_owner_says_so()
    {
        string hers = Prefs.Folder, his = hers + "-second";
        Play(hers);
        Reach(30, 50);
        SignIn("anna", "open sesame");
        Play(his);
        SignIn("anna", "open sesame");
        Play(his);
        Assert.True(MGMonoAccount.IsSignedIn);

        using HttpResponseMessage answer = server.Post(Doors.Password + "?id=anna&alone=true", [], server.Owner);
        using StreamReader words = new(answer.Content.ReadAsStream());
        string given = words.ReadToEnd().Split(" with ")[1].Split(' ')[0];
        Play(his);
        Assert.Equal((false, "account_wrong_password"), (MGMonoAccount.IsSignedIn, TryToSignIn("anna", "open sesame")));
        Play(hers);
        // As a guest she has left another game here once.
        Assert.Equal((false, true), (MGMonoAccount.IsSignedIn, SavedGamePopup.hasInstance));
        SavedGamePopup.Instance.OnClickKeep();
        TestServer.RunUntil(static () => !SavedGamePopup.hasInstance && !SyncGameManager.Instance.IsBusy);
        Assert.Null(TryToSignIn("anna", given));
        Assert.Equal((true, 30, 50), (MGMonoAccount.IsSignedIn, State.Item1, State.Item2));
    }

    [Fact]
    public void An_account_that_an_older_game_has_made_is_entered_as_its_name_was_typed()
    {
        MGMonoAccount_LinkRequest older = new() { sId = "Max <3", n = "Max <3", aT = MGMonoAccount_AccountType.GooglePlay, tk = AccountProof.OfTyped("Max <3", "open sesame") };
        Assert.Equal(ReplyStatus.Ok, server.Ask<MGMonoAccount_LinkResponse>("anna", older).status);
        Play(Prefs.Folder);
        Assert.Equal(("account_wrong_password", null), (TryToSignIn("Max <3", "open sesqme"), TryToSignIn("Max <3", "open sesame")));
    }
}
