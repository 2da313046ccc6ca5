using System.Text.Json;
using Vantorix.Server;

namespace Vantorix.Tests;

/// <summary>Progress follows the player: from folder to folder, from device to device, and never backwards.</summary>
public partial class CloudSaveTests : IDisposable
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

    sealed class Marked : GetEncryptionStatusBehaviour
    {
        public override void Request(string id, Action<bool, bool> callback) => callback(true, true);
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

    /// <summary>Whoever misses something asks the owner, who reads there what became of it.</summary>
    [Fact]
    public void The_log_tells_that_a_device_took_the_other_game_and_whether_its_player_chose_so()
    {
        string first = Prefs.Folder, second = first + "-second";
        Play(first);
        Reach(30, 50);
        SignIn("anna", "open sesame");
        Play(second);
        SignIn("anna", "open sesame");
        Play(second);
        Reach(31, 60);
        Play(first);
        Assert.False(SavedGamePopup.hasInstance);

        Play(second);
        Reach(32, 70);
        World.Reset();
        Prefs.Folder = first;
        MGEncryptedData.OpenWithoutBoot();
        DecodeData.Set(GAMESTATE.PIECE, 400);
        MGEncryptedData.WriteBeforeQuit();
        Play(first);
        Assert.True(SavedGamePopup.hasInstance);
        SavedGamePopup.Instance.OnClickRestore();
        TestServer.RunUntil(static () => !SavedGamePopup.hasInstance);

        Play(first);
        Assert.Equal((32, 70, 32), State);
        UpdateProfileBehaviour.instance.TryUpload();
        TestServer.RunUntil(static () => UpdateProfileBehaviour.instance.Waiting == 0);
        string[] taken = [.. server.Find<ProfileLog>(MGMonoAccount.socialId)!.messages.Where(static line => line.m == "GetSaveData").Select(static line => line.v)];
        Assert.Equal(["31 3", "32 2"], taken.Select(static line => JsonDocument.Parse(line).RootElement).Select(static line => $"{line.GetProperty("lv")} {line.GetProperty("sr")}"));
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
}
