using System.Text.Json;
using Vantorix.Server;
using static Vantorix.Tests.TestDevice;

namespace Vantorix.Tests;

/// <summary>Tests that progress is synchronised between folders and devices, and never goes backwards.</summary>
public class CloudSaveTests : CloudSaveTest
{
    [Fact]
    public void Progress_is_restored_from_the_server_after_its_folder_was_deleted()
    {
        const string UnlistedKey = "A key that no table knows";
        StartAndSync(laptop);
        SaveData.SetInt(UnlistedKey, 7);
        SaveProgress(40, 123);

        Directory.Delete(laptop, recursive: true);
        for (int start = 1; start <= 2; start++)
        {
            StartAndSync(laptop);
            Assert.Equal((40, 123), State);
            Assert.Equal(7, SaveData.GetInt(UnlistedKey));
        }
        SaveProgress(41, 5);
        Assert.True(SaveData.CanWriteToDisk);
    }

    [Fact]
    public void Player_who_chooses_the_save_of_the_server_is_asked_to_restart_and_gets_it()
    {
        StartAndSync(laptop);
        SaveProgress(40, 123);
        ProtectedData.Set(SaveKeys.CampaignLevel, 50);
        ProgressSync.ReplaceLocalWithServerSave(static () => { });
        TestServer.RunUntil(static () => ConfirmPopup.HasInstance);
        Assert.Equal(Localizer.Localize("save_restored"), ConfirmPopup.Instance.ContentText.Value);
        StartAndSync(laptop);
        Assert.Equal((40, 123), State);
    }

    /// <summary>Sound off and English are stored as 0, the same as settings that were never changed.</summary>
    [Fact]
    public void Settings_return_with_a_deleted_folder_but_do_not_replace_ones_chosen_on_the_device()
    {
        StartAndSync(laptop);
        SoundManager.Instance.SetSoundEnabled(false);
        SoundManager.Instance.SetMusicEnabled(false);
        LocalizationManager.Instance.StoreLanguageNumber(0);
        SaveProgress(30, 50);
        Directory.Delete(laptop, recursive: true);
        StartAndSync(laptop);
        Assert.Equal((30, (false, false, 0, false)), (State.Level, Settings));

        StartAndSync(laptop);
        SignIn("anna");
        StartAndSync(phone);
        ProtectedData.Set(SaveKeys.CampaignLevel, 1);
        LocalizationManager.Instance.StoreLanguageNumber(7);
        SignIn("anna");
        Assert.Equal((30, (true, true, 7, false)), (State.Level, Settings));
    }

    [Fact]
    public void Old_progress_does_not_return_after_starting_a_new_game()
    {
        StartAndSync(laptop);
        SaveProgress(40, 123);
        FirstGiftCodePopup.MarkFirstCodeUsed();
        ProgressSync.StartNewGame(null);

        StartAndSync(laptop);
        Assert.NotEqual(40, State.Level);
        Assert.True(FirstGiftCodePopup.IsFirstCodeUsed);
        SaveProgress(2, 0);

        Directory.Delete(laptop, recursive: true);
        StartAndSync(laptop);
        Assert.Equal((2, 0), State);
    }

    [Fact]
    public void Account_progress_syncs_to_a_second_device_and_back()
    {
        StartAndSync(laptop);
        SaveProgress(30, 50);
        SignIn("anna");
        Assert.Equal((30, 50), State);

        StartAndSync(phone);
        SignIn("anna");
        Assert.Equal((30, 50), State);
        StartAndSync(phone);
        SaveProgress(35, 70);

        StartAndSync(laptop);
        Assert.Equal((35, 70), State);

        Directory.Delete(phone, recursive: true);
        StartAndSync(phone);
        Assert.Equal((35, 70), State);
    }

    int MatchPointsOnServer => server.Find<MatchPlayer>(CurrentPlayer.PlayerId)?.Score.Points ?? 0;

    /// <summary>
    /// The device that stayed open still has the old points when it opens the match hub. If something was won there,
    /// too, the player has to choose between two saves first.
    /// </summary>
    [Theory, InlineData(false), InlineData(true)]
    public void Device_left_open_does_not_overwrite_newer_match_points_on_the_server(bool hasWonThere)
    {
        SignInOnBothDevices();
        ProtectedData.Set(SaveKeys.PvpPoints, 2400);
        SaveProgress(31, 60);
        MatchSeasons.RequestUpdate(static (_, _) => { });
        TestServer.RunUntil(() => MatchPointsOnServer == 2400);

        Open(laptop);
        if (hasWonThere)
            ProtectedData.Set(SaveKeys.ShipPieces, 400);
        server.Connect();
        MatchSeasons.RequestUpdate(static (_, _) => { });
        TestServer.RunUntil(static () => ProgressSync.IsChoosingOrEnding && !ServerLink.HasPendingResponses);
        Assert.Equal((hasWonThere, 2400), (SavedGamePopup.HasInstance, MatchPointsOnServer));
        if (!hasWonThere)
            Assert.Equal(2400, ProtectedData.Get(SaveKeys.PvpPoints));
    }

    /// <summary>
    /// Points are reported after a save, which may have to wait for the end of a battle. If they were read before it,
    /// they would overwrite newer ones.
    /// </summary>
    [Fact]
    public void Server_receives_the_match_points_as_they_are_after_the_save()
    {
        StartAndSync(laptop);
        SaveProgress(30, 50);
        SignIn("anna");
        ProtectedData.Set(SaveKeys.PvpPoints, 2400);
        // A report that fails must not hold up the next ones.
        ServerLink.Close();
        PointReports.AddReport("an earlier match", 20);
        TestServer.RunUntil(static () => !ServerLink.HasPendingResponses);
        server.Connect();
        PointReports.AddReport("a match", 20);
        ProtectedData.Set(SaveKeys.PvpPoints, 2380);
        TestServer.RunUntil(() => MatchPointsOnServer > 0);
        Assert.Equal(2380, MatchPointsOnServer);
    }

    /// <summary>
    /// Both servers have received equally many saves from this player, so versions counted from 1 would match.
    /// </summary>
    [Fact]
    public void Progress_made_on_another_server_does_not_replace_the_home_save_without_asking()
    {
        using TestServer friends = new();
        StartAndSync(laptop);
        SaveProgress(40, 123);
        Directory.Delete(laptop, recursive: true);
        StartAndSync(laptop, friends);
        SaveProgress(2, 1);
        StartAndSync(laptop);
        Assert.Equal(
            (true, 40),
            (SavedGamePopup.HasInstance, server.Find<PlayerSave>(CurrentPlayer.PlayerId)!.CampaignLevel)
        );
    }

    /// <summary>The progress of the old id stays on the server.</summary>
    [Fact]
    public void New_device_id_creates_a_new_player()
    {
        StartAndSync(laptop);
        SaveProgress(40, 123);
        string before = CurrentPlayer.PlayerId;
        ChangeDeviceId();
        StartAndSync(laptop);
        SaveProgress(2, 0);
        Assert.Equal(
            (CurrentPlayer.ReplacementDeviceId, 40),
            (CurrentPlayer.PlayerId, server.Find<PlayerSave>(before)!.CampaignLevel)
        );
    }

    /// <summary>
    /// Some changes do not count as a win but still belong to the player: a saved run, energy from mail, a new name.
    /// </summary>
    [Theory]
    [InlineData(false, false)]
    [InlineData(true, false)]
    [InlineData(true, true)]
    public void Changes_made_on_another_device_are_loaded_without_asking(bool isLeftOpen, bool hasWon)
    {
        SignInOnBothDevices();
        SaveData.SetInt("SaveGameNew", 1);
        SaveProgress(hasWon ? 31 : 30, 50);

        if (isLeftOpen)
        {
            ReturnToOpenGame(laptop);
            World.SetInBackground(false);
            TestServer.RunUntil(static () => !ProgressSync.Instance.IsBusy);
        }
        else
        {
            StartAndSync(laptop);
        }
        Assert.Equal((false, hasWon ? 31 : 30), (SavedGamePopup.HasInstance, State.Level));
        Assert.Equal(1, SaveData.GetInt("SaveGameNew"));
    }

    /// <summary>Otherwise, a glance at another window could end a long run and lose the boosters used in it.</summary>
    [Fact]
    public void Paused_battle_is_finished_before_progress_from_another_device_is_loaded()
    {
        PlayOnElsewhere();
        TestBattle.Begin();
        PausePopup.PauseBattle();
        World.SetInBackground(false);
        int frames = 0;
        TestServer.RunUntil(() => ProgressSync.IsChoosingOrEnding || ++frames > 500);
        Assert.Equal((false, 30), (ProgressSync.IsChoosingOrEnding, State.Level));
        Scenes.Load("Home");
        TestServer.RunUntil(static () => ProgressSync.IsChoosingOrEnding);
    }

    [Fact]
    public void Progress_won_offline_right_after_a_login_is_not_replaced_without_asking()
    {
        StartAndSync(phone);
        SaveProgress(40, 10);
        SignIn("bert");
        StartAndSync(laptop);
        SaveProgress(30, 50);
        SignIn("anna");

        // The server stops right after it has accepted the login, and the player plays on for an hour.
        bool isIn = false;
        PlayerAccount.Instance.SignIn(
            "bert",
            "open sesame",
            _ =>
            {
                server.Stop();
                isIn = true;
            }
        );
        TestServer.RunUntil(() => isIn);
        ProtectedData.Set(SaveKeys.CampaignLevel, 35);
        SaveData.WriteBeforeQuit();
        server.Restart();
        StartAndSync(laptop);
        Assert.Equal((true, 35), (SavedGamePopup.HasInstance, State.Level));
    }

    [Fact]
    public void Progress_won_while_a_save_request_is_pending_is_not_replaced_without_asking()
    {
        PlayOnElsewhere();
        int step = SaveData.GetInt("saveStep");
        ProgressSync.Instance.SyncUntilAccepted(static () => { });
        TestServer.RunUntil(() => SaveData.GetInt("saveStep") > step);
        ProtectedData.Set(SaveKeys.Crystals, 77);
        TestServer.RunUntil(static () => ProgressSync.IsChoosingOrEnding);
        Assert.Equal((true, 77), (SavedGamePopup.HasInstance, State.Crystals));
    }

    /// <summary>
    /// A laptop is used again after weeks offline, and the server has never seen its latest progress.
    /// </summary>
    [Fact]
    public void Server_owner_can_restore_progress_that_only_one_device_had()
    {
        SignInOnBothDevices();
        SaveProgress(31, 10);
        Open(laptop);
        SaveProgress(60, 600);

        StartAndSync(laptop);
        SavedGamePopup.Instance.ClickRestore();
        Assert.True(SavedGamePopup.HasInstance);
        SavedGamePopup.Instance.ClickRestore();
        TestServer.RunUntil(static () => !SavedGamePopup.HasInstance);
        StartAndSync(laptop);
        Assert.Equal((31, 10), State);

        // The server's clock runs ahead for a while. That must not delete the kept save.
        server.Clock.Move(TimeSpan.FromDays(40));
        SaveProgress(32, 10);
        Assert.False(RestoreReplacedSave());
        server.Clock.Move(TimeSpan.FromDays(-40));
        Assert.True(RestoreReplacedSave());
        StartAndSync(phone);
        Assert.Equal((60, 600), State);
    }

    [Fact]
    public void Server_owner_can_restore_a_replaced_save_within_a_month()
    {
        StartAndSync(laptop);
        SaveProgress(40, 10);
        SignIn("anna");
        Assert.False(RestoreReplacedSave());
        StartAndSync(phone);
        SaveProgress(20, 5);
        SignIn("anna");
        ChooseSave(ofServer: false);
        SaveProgress(21, 6);
        Assert.Equal(21, server.Find<PlayerSave>(CurrentPlayer.PlayerId)!.CampaignLevel);

        // Giving up a save with less progress does not displace the kept one.
        StartAndSync(laptop + "-third");
        SaveProgress(10, 1);
        SignIn("anna");
        ChooseSave(ofServer: false);

        Assert.True(RestoreReplacedSave());
        StartAndSync(phone);
        Assert.Equal((40, 10), State);
        server.Clock.Move(TimeSpan.FromDays(31));
        StartAndSync(phone);
        SaveProgress(41, 10);
        Assert.False(RestoreReplacedSave());
    }

    [Fact]
    public void Player_is_asked_only_about_progress_that_the_account_never_had()
    {
        SignInOnBothDevices("bert/anna");

        // Crystals spent on the other device are no reason to ask, because nothing was won here since.
        SaveProgress(31, 8);
        StartAndSync(laptop);
        Assert.Equal((false, (31, 8)), (SavedGamePopup.HasInstance, State));

        // Both devices play on. The first one is offline and only gains pieces.
        StartAndSync(phone);
        SaveProgress(32, 90);
        Open(laptop);
        ProtectedData.Set(SaveKeys.ShipPieces, 400);
        SaveData.WriteBeforeQuit();
        StartAndSync(laptop);
        Assert.Equal((true, 31), (SavedGamePopup.HasInstance, State.Level));

        // If something else closes the question, it is shown again, even after a restart.
        PopupManager.Instance.HideAllPopups();
        TestServer.RunUntil(static () => !SavedGamePopup.HasInstance);
        TestServer.RunUntil(static () => SavedGamePopup.HasInstance);
        StartAndSync(laptop);
        ChooseSave(ofServer: false);

        // The player chose to keep that save, but it has a lower level than the one on this device, so he is asked
        // again.
        StartAndSync(phone);
        Assert.Equal((true, 32), (SavedGamePopup.HasInstance, State.Level));
        ChooseSave(ofServer: true);
        Assert.Equal((31, 400), (State.Level, ProtectedData.Get(SaveKeys.ShipPieces)));
    }

    /// <summary>
    /// One of two devices gets a new version of the game, which has more levels, and is offline at first.
    /// </summary>
    [Theory]
    [InlineData(180, false, false)]
    [InlineData(180, true, false)]
    [InlineData(180, true, true)]
    [InlineData(184, false, false)]
    public void After_an_update_the_player_is_asked_only_about_progress_that_the_server_never_had(
        int lastLevel,
        bool hasWon,
        bool wasKilled
    )
    {
        StartAndSync(laptop);
        ProtectedData.Set(SaveKeys.LevelStars + lastLevel, 1);
        SaveProgress(lastLevel, 50);
        SignIn("anna", "open sesame");
        Open(laptop, migrate: () => ProtectedData.Set(SaveKeys.CampaignLevel, lastLevel + 1));
        World.Quit();
        World.RunFrame();
        Open(laptop);
        if (hasWon)
            ProtectedData.Set(SaveKeys.ShipPieces, 400);
        (wasKilled ? (Action)SaveData.WriteBeforeQuit : World.Quit)();

        StartAndSync(phone);
        SignIn("anna", "open sesame");
        StartAndSync(phone);
        SaveProgress(lastLevel, 60);
        StartAndSync(laptop);
        Assert.Equal((hasWon, hasWon ? 50 : 60), (SavedGamePopup.HasInstance, State.Crystals));
    }

    /// <summary>When a player misses something, the server's owner can read in the log what happened to it.</summary>
    [Fact]
    public void Profile_log_records_loading_another_save_and_whether_the_player_chose_it()
    {
        SignInOnBothDevices();
        SaveProgress(31, 60);
        StartAndSync(laptop);
        Assert.False(SavedGamePopup.HasInstance);

        StartAndSync(phone);
        SaveProgress(32, 70);
        Open(laptop);
        ProtectedData.Set(SaveKeys.ShipPieces, 400);
        SaveData.WriteBeforeQuit();
        StartAndSync(laptop);
        Assert.True(SavedGamePopup.HasInstance);
        ChooseSave(ofServer: true);

        StartAndSync(laptop);
        Assert.Equal((32, 70), State);
        ProfileChangeLog.Instance.TryUpload();
        TestServer.RunUntil(static () => ProfileChangeLog.Instance.PendingCount == 0);
        Assert.Equal(
            ["31 3", "32 2"],
            server
                .Find<ProfileLog>(CurrentPlayer.PlayerId)!
                .Changes.Where(static change => change.Kind == "GetSaveData")
                .Select(static change => JsonDocument.Parse(change.DetailsJson).RootElement)
                .Select(static details => $"{details.GetProperty("lv")} {details.GetProperty("sr")}")
        );
    }

    [Fact]
    public void Progress_that_could_not_be_written_to_disk_is_restored_from_the_server()
    {
        string kept = laptop + "-kept";
        StartAndSync(laptop);
        SaveProgress(30, 50);

        Directory.Move(laptop, kept);
        File.WriteAllText(laptop, "a file in the folder's place");
        SaveProgress(31, 60);
        Assert.True(SavedValues.CannotSave);
        World.Reset();
        File.Delete(laptop);
        Directory.Move(kept, laptop);

        StartAndSync(laptop);
        Assert.Equal((31, 60), State);
    }

    /// <summary>
    /// Two devices use one account in random order. They win something, then quit normally or are killed, before or
    /// after the disk or the server has it. Nothing that either had may be missing afterwards, unless the player was
    /// asked.
    /// </summary>
    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(3)]
    public void Random_play_on_two_devices_loses_no_progress_without_asking_the_player(int seed)
    {
        const string Win = "a win ";
        static HashSet<string> GetWins(IEnumerable<KeyValuePair<string, int>> all) =>
            [.. all.Where(static one => one.Key.StartsWith(Win) && one.Value == 1).Select(static one => one.Key)];
        string[] devices = [laptop, phone];
        StartAndSync(devices[0]);
        SaveProgress(5, 0);
        foreach (string device in devices)
        {
            StartAndSync(device);
            SignIn("anna");
        }
        string account = CurrentPlayer.PlayerId;
        HashSet<string> GetWinsOnServer() =>
            GetWins(PlayerProgress.Parse(server.Find<PlayerSave>(account)?.ProgressJson)?.KeyedInts ?? []);
        Random random = new(seed);
        int asked = 0;
        HashSet<string> givenUp = [];
        for (int round = 0, wins = 0; round < 25; round++)
        {
            string device = devices[random.Next(2)];
            Open(device);
            HashSet<string> here = GetWins(SaveData.OpenStore!.IntByKey);
            HashSet<string> there = GetWinsOnServer();
            StartAndSync(device);
            if (SavedGamePopup.HasInstance)
            {
                // The other device's last save may have reached the server after that device was killed.
                there = GetWinsOnServer();
                asked++;
                bool restores = random.Next(2) == 0;
                ChooseSave(restores);
                Assert.Equal(restores ? there : here, GetWins(SaveData.OpenStore!.IntByKey));
                givenUp.UnionWith((restores ? here : there).Except(restores ? there : here));
            }
            else
            {
                Assert.Empty(here.Union(there).Except(givenUp).Except(GetWins(SaveData.OpenStore!.IntByKey)));
            }
            StartAndSync(device);
            for (int more = random.Next(3); more > 0; more--)
            {
                SaveData.SetInt(Win + ++wins, 1);
                ItemStock.AddOrSpendShipPieces(1, PieceSource.Event, null, TransactionSource.Event);
                if (random.Next(2) == 0)
                    ProgressSync.RequestSave(isUrgent: true, SaveUploadReason.Win);
                for (int frames = random.Next(4) * 40; frames > 0; frames--)
                    World.RunFrame();
            }
            if (random.Next(2) == 0)
                World.Quit();
        }
        Assert.InRange(asked, 0, 12);
    }

    [Fact]
    public void Server_accepts_a_save_only_if_its_sender_knew_the_previous_one()
    {
        int first = 0;
        (bool, int, bool) Push(string installation, int version, int step, string have)
        {
            PlayerSave save = new()
            {
                ProgressJson = "{}",
                InstallationId = installation,
                Version = version == 0 ? 0 : first + version - 1,
                SaveNumber = step,
                PossessionsDigest = have,
            };
            UploadSaveResponse reply = server.Ask<UploadSaveResponse>("anna", new UploadSaveRequest { Save = save });
            if (first == 0)
                first = reply.StoredVersion;
            return (reply.IsAccepted, reply.StoredVersion - first + 1, reply.IsContinuationOfSentSave);
        }
        Assert.Equal((true, 1, false), Push("laptop", 0, 1, "a"));
        // The response was lost, and an earlier save arrives after a later one.
        Assert.Equal((true, 2, false), Push("laptop", 0, 3, "c"));
        Assert.Equal((false, 2, false), Push("laptop", 0, 2, "b"));
        Assert.Equal((false, 2, false), Push("tablet", 0, 1, "a"));
        Assert.Equal((true, 3, false), Push("tablet", 2, 2, "d"));
        Assert.Equal((false, 3, true), Push("laptop", 2, 4, "c"));
        Assert.Equal((false, 3, false), Push("laptop", 2, 5, "e"));
        // The tablet's player has loaded another save, which makes its steps negative. Then an old copy of his folder
        // is restored.
        Assert.Equal((true, 4, false), Push("tablet", 3, -5, "f"));
        Assert.Equal((true, 5, false), Push("tablet", 3, -4, "f"));
        Assert.Equal((false, 5, false), Push("tablet", 2, 3, "g"));
    }
}
