using Vantorix.Server;

namespace Vantorix.Tests;

/// <summary>Progress follows the player: from folder to folder, from device to device, and never backwards.</summary>
public class CloudSaveTests : IDisposable
{
    readonly TestServer server = new();

    public CloudSaveTests() => TestProfile.Fresh();

    public void Dispose()
    {
        MGCryptoLoader.DeviceId = "";
        server.Dispose();
    }

    /// <summary>The game of the player in that folder, until the server has its progress or it has the server's, or a question is open.</summary>
    void Play(string folder, TestServer? there = null)
    {
        World.Reset();
        Prefs.Folder = folder;
        MGEncryptedData.OpenWithoutBoot();
        (there ?? server).Connect();
        bool isSettled = false;
        SyncGameManager.Instance.CheckSync(() => isSettled = true);
        TestServer.RunUntil(() => SyncGameManager.IsSettling || isSettled && !SyncGameManager.Instance.IsBusy);
    }

    static void Reach(int level, int crystals)
    {
        DecodeData.Set(GAMESTATE.LEVEL, level);
        DecodeData.Set(GAMESTATE.CRYSTAl, crystals);
        // The gift for a first account would count, too.
        MGEncryptedData.SetInt("ClaimFirstLoginFB", 1);
        MGEncryptedData.SetInt("A key that no table knows", level);
        SyncGameManager.SaveBatchData(false, true, SendSaveReason.Win);
        TestServer.RunUntil(static () => !SyncGameManager.Instance.IsBusy);
        MGEncryptedData.WriteBeforeQuit();
    }

    static (int, int, int) State => (DecodeData.Get(GAMESTATE.LEVEL), DecodeData.Get(GAMESTATE.CRYSTAl), MGEncryptedData.GetInt("A key that no table knows"));

    /// <summary>What a start gives by itself would be something that the server has never seen: "Two games: which one?"</summary>
    [Theory, InlineData(1), InlineData(600), InlineData(50_000)]
    public void A_start_alone_wins_nothing(int vipPoints)
    {
        void Begin()
        {
            MGEncryptedData.OpenWithoutBoot();
            ItemManager.InitInstance();
            ItemManager.BeginRun();
            GameStart.Register();
            EarnedBefore.Tell();
        }
        Begin();
        DecodeData.Set(GAMESTATE.LEVEL, 60);
        Rewards.Grant(TypeRewardAll.GOLD, 90_000, TransactionSource.Cheat, null);
        ItemManager.AddVipPoints(vipPoints);
        // Older versions have counted no tech cores for it.
        ItemManager.SetPowerSkinShip(1, Skins.Merged, 13);
        string before = SyncDataUtil.GetAllPlayerPrefData().Digest();
        World.Tick();
        TestProfile.Restart();
        Begin();
        Assert.Equal(before, SyncDataUtil.GetAllPlayerPrefData().Digest());
    }

    [Fact]
    public void A_deleted_folder_comes_back_from_the_server()
    {
        string folder = Prefs.Folder;
        Play(folder);
        Reach(40, 123);

        Directory.Delete(folder, recursive: true);
        Play(folder);

        Assert.Equal((40, 123, 40), State);
        Play(folder);
        Assert.Equal((40, 123, 40), State);
        Reach(41, 5);
        Assert.True(MGEncryptedData.canWriteToDisk);
    }

    /// <summary>Off and English are zeros, as is what was never touched.</summary>
    [Fact]
    public void Settings_come_back_with_a_deleted_folder_but_change_nothing_where_others_were_chosen()
    {
        string first = Prefs.Folder, second = first + "-second";
        static (int, int, int) Settings() => (SoundManager.Instance.GetSoundPref(), SoundManager.Instance.GetMusicPref(), LocalizationManager.Instance.GetLanguage());
        Play(first);
        SoundManager.Instance.SetSoundPref(0);
        SoundManager.Instance.SetMusicPref(0);
        LocalizationManager.Instance.SetLanguage(0);
        Reach(30, 50);
        Directory.Delete(first, recursive: true);
        Play(first);
        Assert.Equal((30, (0, 0, 0)), (State.Item1, Settings()));

        Play(first);
        SignIn("anna", "open sesame");
        Play(second);
        DecodeData.Set(GAMESTATE.LEVEL, 1);
        LocalizationManager.Instance.SetLanguage(7);
        SignIn("anna", "open sesame");
        Assert.Equal((30, (1, 1, 7)), (State.Item1, Settings()));
    }

    /// <summary>The first one has the number 0, as what was never written.</summary>
    [Theory, InlineData(SalePackType.GunPack), InlineData(SalePackType.LaserShip)]
    public void The_offer_of_the_day_comes_along_from_the_server(SalePackType pack)
    {
        MGEncryptedData.OpenWithoutBoot();
        DecodeData.Set(GAMESTATE.LEVEL, 30);
        SaleOfTheDay.Begin();
        MGEncryptedData.SetInt("ItemSale", (int)pack);
        SyncDataUtil.SetAllPlayerPrefData(SyncData.Parse(SyncDataUtil.GetAllPlayerPrefData().ToJson())!, SetSyncDataSource.OnSaveCompleted);
        Assert.True(SaleOfTheDay.IsRunning && SaleOfTheDay.Sells((int)pack));
    }

    [Fact]
    public void A_new_game_stays_new()
    {
        string folder = Prefs.Folder;
        Play(folder);
        Reach(40, 123);
        UIFirstOpenGiftCode.MarkUsed();
        SyncGameManager.CreateNewGame(null);

        Play(folder);
        Assert.NotEqual(40, State.Item1);
        Assert.True(UIFirstOpenGiftCode.IsUsed);
        Reach(2, 0);

        Directory.Delete(folder, recursive: true);
        Play(folder);
        Assert.Equal((2, 0, 2), State);
    }

    [Fact]
    public void An_account_takes_its_progress_to_a_second_device_and_back()
    {
        string first = Prefs.Folder, second = first + "-second";
        Play(first);
        Reach(30, 50);
        SignIn("anna", "open sesame");
        Assert.Equal((30, 50, 30), State);

        Play(second);
        SignIn("anna", "open sesame");
        Assert.Equal((30, 50, 30), State);
        Play(second);
        Reach(35, 70);

        Play(first);
        Assert.Equal((35, 70, 35), State);

        Directory.Delete(second, recursive: true);
        Play(second);
        Assert.Equal((35, 70, 35), State);
    }

    /// <summary>It still has the points of before, and looks into the hub of matches.</summary>
    [Fact]
    public void A_device_that_was_left_open_takes_no_match_points_back()
    {
        string first = Prefs.Folder, second = first + "-second", account = "";
        int PointsThere() => server.Find<MatchPlayer>(account)?.Card.pvpPoint ?? -1;
        Play(first);
        Reach(30, 50);
        SignIn("anna", "open sesame");
        account = MGMonoAccount.socialId;
        Play(second);
        SignIn("anna", "open sesame");
        Play(second);
        DecodeData.Set(GAMESTATE.PVP_POINT, 2400);
        Reach(31, 60);
        MatchSeasons.Ask(static (_, _) => { });
        TestServer.RunUntil(() => PointsThere() == 2400);

        World.Reset();
        Prefs.Folder = first;
        MGEncryptedData.OpenWithoutBoot();
        server.Connect();
        MatchSeasons.Ask(static (_, _) => { });
        TestServer.RunUntil(() => SyncGameManager.IsSettling || PointsThere() != 2400);
        Assert.Equal((2400, 2400), (PointsThere(), DecodeData.Get(GAMESTATE.PVP_POINT)));
    }

    /// <summary>The save that goes before it may have to wait for the end of a battle. Older points would take back for good what that has changed.</summary>
    [Fact]
    public void The_server_hears_how_the_match_points_stand_once_it_has_the_progress()
    {
        int PointsThere() => server.Find<MatchPlayer>(MGMonoAccount.socialId)?.Card.pvpPoint ?? 0;
        Play(Prefs.Folder);
        Reach(30, 50);
        SignIn("anna", "open sesame");
        DecodeData.Set(GAMESTATE.PVP_POINT, 2400);
        PointNews.Tell("a match", 20);
        DecodeData.Set(GAMESTATE.PVP_POINT, 2380);
        TestServer.RunUntil(() => PointsThere() > 0);
        Assert.Equal(2380, PointsThere());
    }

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

    /// <summary>Both have had as many saves of him.</summary>
    [Fact]
    public void What_was_begun_at_a_friends_server_replaces_nothing_at_home_without_a_question()
    {
        string folder = Prefs.Folder;
        using TestServer friends = new();
        Play(folder);
        Reach(40, 123);
        Directory.Delete(folder, recursive: true);
        Play(folder, friends);
        Reach(2, 1);
        Play(folder);
        Assert.Equal((true, 40), (SavedGamePopup.hasInstance, server.Find<SavedDataVersioned>(SyncGameManager.GetCurrentOrDeviceId())!.lv));
    }

    /// <summary>What the old id has stays on the server.</summary>
    [Fact]
    public void A_new_device_id_is_a_new_player()
    {
        string folder = Prefs.Folder;
        Play(folder);
        Reach(40, 123);
        string before = SyncGameManager.GetCurrentOrDeviceId();
        MGCryptoLoader.RandomizeDeviceId();
        DialogConfirm.Instance.OnClickYes();
        TestServer.RunUntil(static () => World.IsQuitting);
        Play(folder);
        Reach(2, 0);
        Assert.Equal((MGCryptoLoader.DeviceId, 40), (SyncGameManager.GetCurrentOrDeviceId(), server.Find<SavedDataVersioned>(before)!.lv));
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

    sealed class Marked : GetEncryptionStatusBehaviour
    {
        public override void Request(string id, Action<bool, bool> callback) => callback(true, true);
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

    /// <summary>The game of a player who has left it open there, and comes back to it.</summary>
    void ComeBackTo(string folder)
    {
        World.Reset();
        Prefs.Folder = folder;
        MGEncryptedData.OpenWithoutBoot();
        server.Connect();
        SyncGameManager.InitInstance();
    }

    /// <summary>It does not count as won, and yet it is the player's: a run that waits, energy out of a letter, a new name.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void What_has_changed_elsewhere_without_a_win_is_not_written_over(bool isLeftOpen)
    {
        string first = Prefs.Folder, second = first + "-second";
        Play(first);
        ItemManager.UpdateData(); // which the game's start does too: nobody is without his first ships
        Reach(30, 50);
        SignIn("anna", "open sesame");
        Play(second);
        SignIn("anna", "open sesame");
        Play(second);
        MGEncryptedData.SetInt("SaveGameNew", 1);
        Reach(30, 50);

        if (isLeftOpen)
        {
            ComeBackTo(first);
            World.SetPaused(false);
            TestServer.RunUntil(static () => !SyncGameManager.Instance.IsBusy);
        }
        else
        {
            Play(first);
        }
        Assert.Equal((false, 1), (SavedGamePopup.hasInstance, MGEncryptedData.GetInt("SaveGameNew")));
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

    /// <summary>He has played on there, and comes back to the window that he had left open here.</summary>
    void PlayOnElsewhere()
    {
        string first = Prefs.Folder, second = first + "-second";
        Play(first);
        Reach(30, 50);
        SignIn("anna", "open sesame");
        Play(second);
        SignIn("anna", "open sesame");
        Play(second);
        Reach(31, 60);
        ComeBackTo(first);
    }

    [Fact]
    public void Who_comes_back_to_an_open_window_hears_at_once_that_he_has_played_on_elsewhere()
    {
        PlayOnElsewhere();
        World.SetPaused(false);
        TestServer.RunUntil(static () => SyncGameManager.IsSettling);
        Assert.Equal((false, (31, 60, 31)), (SavedGamePopup.hasInstance, State));
    }

    [Fact]
    public void Whose_game_has_gone_on_elsewhere_is_told_of_that_and_of_no_lost_network_when_he_changes_his_account()
    {
        PlayOnElsewhere();
        Assert.Equal((null, true), (TryToSignIn("bert", "open sesame", makes: true), SyncGameManager.IsSettling));
    }

    /// <summary>A look elsewhere would else end an hour's run, and take the boosters aboard.</summary>
    [Fact]
    public void A_paused_battle_is_flown_to_its_end_before_another_progress_takes_over()
    {
        PlayOnElsewhere();
        GameStart.Register();
        GameManager.levelScene = 1;
        Scenes.Load("Level");
        TestShip.Run(1.8f);
        UIPause.PauseActive();
        World.SetPaused(false);
        int looks = 0;
        TestServer.RunUntil(() => SyncGameManager.IsSettling || ++looks > 500);
        Assert.Equal((false, 30), (SyncGameManager.IsSettling, State.Item1));
        Scenes.Load("Home");
        TestServer.RunUntil(static () => SyncGameManager.IsSettling);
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

    [Fact]
    public void What_was_won_between_the_sign_in_and_the_answer_is_not_given_up()
    {
        string first = Prefs.Folder, second = first + "-second";
        Play(second);
        Reach(40, 10);
        SignIn("bert", "open sesame");
        Play(first);
        Reach(30, 50);
        SignIn("anna", "open sesame");

        // The server goes just when it has said yes, and the player plays on for an hour.
        bool isIn = false;
        MGMonoAccount.Instance.SignIn("bert", "open sesame", _ =>
        {
            server.Stop();
            isIn = true;
        });
        TestServer.RunUntil(() => isIn);
        DecodeData.Set(GAMESTATE.LEVEL, 35);
        MGEncryptedData.WriteBeforeQuit();
        server.Restart();
        Play(first);
        Assert.Equal((true, 35), (SavedGamePopup.hasInstance, State.Item1));
    }

    [Fact]
    public void What_is_won_while_the_server_thinks_is_not_replaced()
    {
        PlayOnElsewhere();
        int step = MGEncryptedData.GetInt("saveStep");
        SyncGameManager.Instance.CheckSync(static () => { });
        TestServer.RunUntil(() => MGEncryptedData.GetInt("saveStep") > step);
        DecodeData.Set(GAMESTATE.CRYSTAl, 77);
        TestServer.RunUntil(static () => SyncGameManager.IsSettling);
        Assert.Equal((true, 77), (SavedGamePopup.hasInstance, State.Item2));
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
    public void An_account_that_an_older_game_has_made_is_entered_as_its_name_was_typed()
    {
        MGMonoAccount_LinkRequest older = new() { sId = "Max <3", n = "Max <3", aT = MGMonoAccount_AccountType.GooglePlay, tk = AccountProof.OfTyped("Max <3", "open sesame") };
        Assert.Equal(ReplyStatus.Ok, server.Ask<MGMonoAccount_LinkResponse>("anna", older).status);
        Play(Prefs.Folder);
        Assert.Equal(("account_wrong_password", null), (TryToSignIn("Max <3", "open sesqme"), TryToSignIn("Max <3", "open sesame")));
    }

    bool GiveBack()
    {
        using HttpResponseMessage answer = server.Post($"{Doors.GameBefore}?id={MGMonoAccount.socialId}", [], server.Owner);
        return answer.IsSuccessStatusCode;
    }

    /// <summary>A laptop comes home after weeks, and the server has never seen what it has come to.</summary>
    [Fact]
    public void What_only_one_device_had_comes_back_from_the_owner_too()
    {
        string laptop = Prefs.Folder, second = laptop + "-second";
        Play(laptop);
        Reach(20, 10);
        SignIn("anna", "open sesame");
        Play(second);
        SignIn("anna", "open sesame");
        Play(second);
        Reach(21, 10);
        World.Reset();
        Prefs.Folder = laptop;
        MGEncryptedData.OpenWithoutBoot();
        Reach(60, 600);

        Play(laptop);
        SavedGamePopup.Instance.OnClickRestore();
        Assert.True(SavedGamePopup.hasInstance);
        SavedGamePopup.Instance.OnClickRestore();
        TestServer.RunUntil(static () => !SavedGamePopup.hasInstance);
        Play(laptop);
        Assert.Equal((21, 10, 21), State);

        // For a moment the machine has a wrong date.
        server.Clock.Move(TimeSpan.FromDays(40));
        Reach(22, 10);
        Assert.False(GiveBack());
        server.Clock.Move(TimeSpan.FromDays(-40));
        Assert.True(GiveBack());
        Play(second);
        Assert.Equal((60, 600, 60), State);
    }

    [Fact]
    public void A_game_that_was_given_up_comes_back_from_the_owner_within_a_month()
    {
        string first = Prefs.Folder, second = first + "-second";
        Play(first);
        Reach(40, 10);
        SignIn("anna", "open sesame");
        Assert.False(GiveBack());
        Play(second);
        Reach(20, 5);
        SignIn("anna", "open sesame");
        SavedGamePopup.Instance.OnClickKeep();
        Assert.True(SavedGamePopup.hasInstance);
        SavedGamePopup.Instance.OnClickKeep();
        TestServer.RunUntil(static () => !SavedGamePopup.hasInstance && !SyncGameManager.Instance.IsBusy);
        Reach(21, 6);
        Assert.Equal(21, server.Find<SavedDataVersioned>(MGMonoAccount.socialId)!.lv);

        // Whatever little one is given up after it.
        Play(first + "-third");
        Reach(10, 1);
        SignIn("anna", "open sesame");
        SavedGamePopup.Instance.OnClickKeep();
        SavedGamePopup.Instance.OnClickKeep();
        TestServer.RunUntil(static () => !SavedGamePopup.hasInstance && !SyncGameManager.Instance.IsBusy);

        Assert.True(GiveBack());
        Play(second);
        Assert.Equal((40, 10, 40), State);
        server.Clock.Move(TimeSpan.FromDays(31));
        Play(second);
        Reach(41, 10);
        Assert.False(GiveBack());
    }

    [Fact]
    public void Only_what_the_account_never_had_is_asked_about()
    {
        string first = Prefs.Folder, second = first + "-second";
        Play(first);
        Reach(30, 50);
        SignIn("bert/anna", "open sesame");
        Play(second);
        SignIn("bert/anna", "open sesame");

        // Spent elsewhere is no reason to ask: nothing was won here since.
        Play(second);
        Reach(31, 8);
        Play(first);
        Assert.Equal((false, 31, 8), (SavedGamePopup.hasInstance, State.Item1, State.Item2));

        // Both play on, the first without the server, and only buys something.
        Play(second);
        Reach(32, 90);
        World.Reset();
        Prefs.Folder = first;
        MGEncryptedData.OpenWithoutBoot();
        DecodeData.Set(GAMESTATE.PIECE, 400);
        MGEncryptedData.WriteBeforeQuit();
        Play(first);
        Assert.Equal((true, 31), (SavedGamePopup.hasInstance, State.Item1));

        // A question that something else closes comes again, after a restart too.
        PopupManager.Instance.HideAllPopup();
        TestServer.RunUntil(static () => !SavedGamePopup.hasInstance);
        TestServer.RunUntil(static () => SavedGamePopup.hasInstance);
        Play(first);
        SavedGamePopup.Instance.OnClickKeep();
        SavedGamePopup.Instance.OnClickKeep();
        TestServer.RunUntil(static () => !SavedGamePopup.hasInstance && !SyncGameManager.Instance.IsBusy);

        // That was the player's will, but it is further behind than what lies here.
        Play(second);
        Assert.Equal((true, 32), (SavedGamePopup.hasInstance, State.Item1));
        SavedGamePopup.Instance.OnClickRestore();
        SavedGamePopup.Instance.OnClickRestore();
        TestServer.RunUntil(static () => !SavedGamePopup.hasInstance);
        Assert.Equal((31, 400), (State.Item1, DecodeData.Get(GAMESTATE.PIECE)));
    }

    [Fact]
    public void What_only_the_server_could_store_comes_back_from_there()
    {
        string folder = Prefs.Folder, kept = folder + "-kept";
        Play(folder);
        Reach(30, 50);

        Directory.Move(folder, kept);
        File.WriteAllText(folder, "a file in the folder's place");
        Reach(31, 60);
        Assert.True(Prefs.CannotSave);
        World.Reset();
        File.Delete(folder);
        Directory.Move(kept, folder);

        Play(folder);
        Assert.Equal((31, 60, 31), State);
    }

    [Fact]
    public void What_the_disk_refused_is_written_as_soon_as_it_can_be()
    {
        MGEncryptedData.OpenWithoutBoot();
        string folder = Prefs.Folder;
        File.WriteAllText(folder, "a file in the folder's place");
        MGEncryptedData.SetInt("A key that no table knows", 7);
        TestServer.RunUntil(static () => Prefs.CannotSave);
        File.Delete(folder);
        TestServer.RunUntil(static () => !Prefs.CannotSave);
        TestProfile.Restart();
        Assert.Equal(7, State.Item3);
    }

    /// <summary>
    /// Two devices of one account, in any order: they win, are killed at once or after the disk or the server had it, or end
    /// as they should. Whatever either had, it has afterwards, unless the player was asked.
    /// </summary>
    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(3)]
    public void No_win_is_lost_without_a_question(int seed)
    {
        const string Win = "a win ";
        static HashSet<string> Wins(IEnumerable<KeyValuePair<string, int>> all) => [.. all.Where(static one => one.Key.StartsWith(Win) && one.Value == 1).Select(static one => one.Key)];
        string[] devices = [Prefs.Folder, Prefs.Folder + "-second"];
        Play(devices[0]);
        Reach(5, 0);
        foreach (string device in devices)
        {
            Play(device);
            SignIn("anna", "open sesame");
        }
        string account = MGMonoAccount.socialId;
        HashSet<string> OnServer() => Wins(SyncData.Parse(server.Find<SavedDataVersioned>(account)?.data)?.RestOfInts ?? []);
        Random random = new(seed);
        int asked = 0;
        HashSet<string> givenUp = [];
        for (int round = 0, wins = 0; round < 25; round++)
        {
            string device = devices[random.Next(2)];
            World.Reset();
            Prefs.Folder = device;
            MGEncryptedData.OpenWithoutBoot();
            HashSet<string> here = Wins(MGEncryptedData.encData!.ints), there = OnServer();
            Play(device);
            if (SavedGamePopup.hasInstance)
            {
                // The last message of the other device may have come after it was killed.
                there = OnServer();
                asked++;
                bool restores = random.Next(2) == 0;
                (restores ? SavedGamePopup.Instance.OnClickRestore : (Action)SavedGamePopup.Instance.OnClickKeep)();
                TestServer.RunUntil(static () => !SavedGamePopup.hasInstance && !SyncGameManager.Instance.IsBusy);
                Assert.Equal(restores ? there : here, Wins(MGEncryptedData.encData!.ints));
                givenUp.UnionWith((restores ? here : there).Except(restores ? there : here));
            }
            else
            {
                Assert.Empty(here.Union(there).Except(givenUp).Except(Wins(MGEncryptedData.encData!.ints)));
            }
            Play(device);
            for (int more = random.Next(3); more > 0; more--)
            {
                MGEncryptedData.SetInt(Win + ++wins, 1);
                ItemManager.AddPiece(1, PieceSource.Event, null, TransactionSource.Event);
                if (random.Next(2) == 0)
                    SyncGameManager.SaveBatchData(true, true, SendSaveReason.Win);
                for (int frames = random.Next(4) * 40; frames > 0; frames--)
                    World.Tick();
            }
            if (random.Next(2) == 0)
                World.Quit();
        }
        Assert.InRange(asked, 0, 12);
    }

    [Fact]
    public void The_server_takes_a_save_from_whoever_knew_the_last_one()
    {
        int first = 0;
        (bool, int, bool) Push(string installation, int version, int step, string have)
        {
            SavedDataVersioned save = new() { data = "{}", inst = installation, version = version == 0 ? 0 : first + version - 1, step = step, have = have };
            SaveGameVersionedResponse reply = server.Ask<SaveGameVersionedResponse>("anna", new SaveGameVersionedRequest { data = save });
            if (first == 0)
                first = reply.version;
            return (reply.accepted, reply.version - first + 1, reply.known);
        }
        Assert.Equal((true, 1, false), Push("laptop", 0, 1, "a"));
        // The answer was lost, and what was sent before arrives last.
        Assert.Equal((true, 2, false), Push("laptop", 0, 3, "c"));
        Assert.Equal((false, 2, false), Push("laptop", 0, 2, "b"));
        Assert.Equal((false, 2, false), Push("tablet", 0, 1, "a"));
        Assert.Equal((true, 3, false), Push("tablet", 2, 2, "d"));
        Assert.Equal((false, 3, true), Push("laptop", 2, 4, "c"));
        Assert.Equal((false, 3, false), Push("laptop", 2, 5, "e"));
        // The tablet's player has taken another game, and then an old copy of his folder comes back.
        Assert.Equal((true, 4, false), Push("tablet", 3, -5, "f"));
        Assert.Equal((true, 5, false), Push("tablet", 3, -4, "f"));
        Assert.Equal((false, 5, false), Push("tablet", 2, 3, "g"));
    }

    static void BecomeRich()
    {
        MGEncryptedData.OpenWithoutBoot();
        GameStart.Register();
        GameServices.Start();
        Visit("Player150", "EventsHome", "RichClan", "RichCrew", "RichFleet", "RichTalents", "ExpertRoom", "RichRoguelite");
    }

    static void Visit(params string[] scenes)
    {
        foreach (string scene in scenes)
        {
            Scenes.Load(scene);
            for (int frame = 0; frame < 120; frame++)
                World.Tick();
        }
    }

    /// <summary>Else the player would be asked which game goes on whenever he takes up another device.</summary>
    [Fact]
    public void Days_that_pass_win_nothing()
    {
        Func<DateTime> usual = DeviceClock.Device;
        try
        {
            // At home a gift may wait for who was away for long; what counts is how the game finds him.
            DateTime day = new(2026, 3, 2, 9, 0, 0, DateTimeKind.Utc);
            DeviceClock.Device = () => day;
            BecomeRich();
            TestProfile.Restart();
            GameServices.Start();
            Visit("Home");
            List<string> changes = [];
            foreach (int days in new[] { 1, 1, 6, 12, 30 })
            {
                (string had, Dictionary<string, string> store) = (SyncDataUtil.GetAllPlayerPrefData().Digest(), AllOf(MGEncryptedData.encData!));
                MGEncryptedData.WriteBeforeQuit();
                day = day.AddDays(days);
                TestProfile.Restart();
                GameServices.Start();
                World.Tick();
                if (SyncDataUtil.GetAllPlayerPrefData().Digest() != had)
                    changes.Add($"{day:M-d}: {string.Join(", ", AllOf(MGEncryptedData.encData!).Except(store).Select(static one => one.Key))}");
                Visit("Home");
            }
            Assert.True(changes.Count == 0, string.Join('\n', changes));
        }
        finally
        {
            DeviceClock.Device = usual;
        }
    }

    /// <summary>Somebody who has all that can be bought, given and visited moves to another device. Only what that device is stays behind.</summary>
    [Fact]
    public void Nothing_that_a_rich_player_has_is_left_behind()
    {
        BecomeRich();
        foreach (Product product in ProductCatalog.All)
        {
            DecodeData.Set("PlayMoneyDC", 1_000_000);
            InAppManager.Pay(product, 0);
        }
        RewardList gifts = new();
        foreach (TypeRewardAll id in Enum.GetValues<TypeRewardAll>())
            gifts.Grant(id, 3, TransactionSource.Event);
        SyncData moved = SyncData.Parse(SyncDataUtil.GetAllPlayerPrefData().ToJson())!;
        Dictionary<string, string> before = AllOf(MGEncryptedData.encData!);

        TestProfile.Fresh();
        MGEncryptedData.OpenWithoutBoot();
        SyncDataUtil.SetAllPlayerPrefData(moved, SetSyncDataSource.NONE);
        Dictionary<string, string> after = AllOf(MGEncryptedData.encData!);
        Assert.InRange(before.Count, 1000, int.MaxValue);
        Assert.Empty(before.Where(one => after.GetValueOrDefault(one.Key) != one.Value).Select(one => $"{one.Key}: {one.Value} became {after.GetValueOrDefault(one.Key)}"));
    }

    /// <summary>Who has been given something away from the server must not lose it without a question.</summary>
    [Fact]
    public void Whatever_can_be_given_counts_as_won()
    {
        MGEncryptedData.OpenWithoutBoot();
        DecodeData.Set(GAMESTATE.LEVEL, 30);
        List<string> unnoticed = [];
        // Energy comes by itself.
        foreach (TypeRewardAll id in Enum.GetValues<TypeRewardAll>().Except([TypeRewardAll.ENERGY, TypeRewardAll.X_ENERGY]))
        {
            (string before, int owned, Dictionary<string, string> store) = (SyncDataUtil.GetAllPlayerPrefData().Digest(), Rewards.Owned(id), AllOf(MGEncryptedData.encData!));
            Rewards.Grant(id, 1, TransactionSource.Event, null);
            if (Rewards.Owned(id) != owned && SyncDataUtil.GetAllPlayerPrefData().Digest() == before)
                unnoticed.Add($"{id}: {string.Join(", ", AllOf(MGEncryptedData.encData!).Except(store).Select(static one => one.Key))}");
        }
        Assert.True(unnoticed.Count == 0, string.Join('\n', unnoticed));
    }

    [Fact]
    public void Each_piece_of_the_matrix_counts_as_won()
    {
        MGEncryptedData.OpenWithoutBoot();
        MatrixItem[] all = [.. Enum.GetValues<MatrixRank>().Where(static rank => rank <= MatrixRank.RANK_B).SelectMany(MatrixItem.Of).Where(static item => item.IsInPieces)];
        Assert.DoesNotContain(all, static item =>
        {
            string before = SyncDataUtil.GetAllPlayerPrefData().Digest();
            item.AddPieces(1, ItemSource.NONE, null);
            return SyncDataUtil.GetAllPlayerPrefData().Digest() == before;
        });
    }

    /// <summary>What is nothing may as well be missing.</summary>
    static Dictionary<string, string> AllOf(MGEncryptedData store) =>
        store.ints.Select(static one => ("int " + one.Key, $"{one.Value}"))
            .Concat(store.floats.Select(static one => ("float " + one.Key, $"{one.Value}")))
            .Concat(store.strings.Select(static one => ("text " + one.Key, one.Value)))
            .Where(static one => one.Item2 is not ("" or "0") && !SaveRecord.IsOfDevice(one.Item1[(one.Item1.IndexOf(' ') + 1)..])).ToDictionary();

    [Fact]
    public void The_record_brings_back_every_value_and_a_short_one_resets_the_rest()
    {
        MGEncryptedData.OpenWithoutBoot();
        string[] keys = [.. SaveRecord.Rows.Where(static row => row.Name is "passCampains" or "crystalDrops" or "skills" or "claimChestBoss" or "ownedShips" or "timeSale").SelectMany(static row => row.StoreKeys)];
        Assert.Equal(180 + 540 + 30 + 45 + 14 + 1, keys.Distinct().Count());
        Assert.Contains("ClaimChestBoss1000", keys);
        Assert.Contains("SpaceShipNew9", keys);
        Assert.Contains("TimeSale ", keys);
        for (int i = 0; i < keys.Length; i++)
            MGEncryptedData.encData!.ints[keys[i]] = i + 1;
        SyncData data = SyncData.Parse(SyncDataUtil.GetAllPlayerPrefData().ToJson())!;

        TestProfile.Fresh();
        MGEncryptedData.OpenWithoutBoot();
        MGEncryptedData.SetInt("spw_me", 5);
        SyncDataUtil.SetAllPlayerPrefData(data, SetSyncDataSource.NONE);
        Assert.Equal(Enumerable.Range(1, keys.Length), keys.Select(static key => MGEncryptedData.GetInt(key)));

        SyncDataUtil.SetAllPlayerPrefData(SyncData.Parse("{}")!, SetSyncDataSource.NONE);
        Assert.All(keys, static key => Assert.Equal(0, MGEncryptedData.GetInt(key)));
        Assert.Equal((1, 5), (MGEncryptedData.GetInt("Level"), MGEncryptedData.GetInt("spw_me")));
    }
}
