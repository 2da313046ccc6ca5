namespace Vantorix.Tests;

/// <summary>Progress follows the player: from folder to folder, from device to device, and never backwards.</summary>
public class CloudSaveTests : IDisposable
{
    readonly TestServer server = new();

    public CloudSaveTests() => TestProfile.Fresh();

    public void Dispose() => server.Dispose();

    /// <summary>The game of the player in that folder, until it has spoken with the server.</summary>
    void Play(string folder)
    {
        World.Reset();
        Prefs.Folder = folder;
        MGEncryptedData.OpenWithoutBoot();
        server.Connect();
        bool isBack = false;
        MGMonoAccount.Instance.Return(() =>
        {
            SyncGameManager.Instance.CheckSync();
            isBack = true;
        });
        TestServer.RunUntil(() => isBack && !SyncGameManager.Instance.IsBusy);
    }

    static void Reach(int level, int crystals)
    {
        DecodeData.Set(GAMESTATE.LEVEL, level);
        DecodeData.Set(GAMESTATE.CRYSTAl, crystals);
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

    [Fact]
    public void A_new_game_stays_new()
    {
        string folder = Prefs.Folder;
        Play(folder);
        Reach(40, 123);
        SyncGameManager.CreateNewGame(null);

        Play(folder);
        Assert.NotEqual(40, State.Item1);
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

    static void SignIn(string name, string password)
    {
        string? answer = "none";
        MGMonoAccount.Instance.SignIn(name, password, problem => answer = problem);
        TestServer.RunUntil(() => answer != "none" && !SyncGameManager.Instance.IsBusy);
        Assert.Null(answer);
    }

    [Fact]
    public void What_is_ahead_on_this_device_is_never_replaced_without_a_question()
    {
        string first = Prefs.Folder, second = first + "-second";
        Play(first);
        Reach(30, 50);
        SignIn("bert", "open sesame");
        Play(second);
        SignIn("bert", "open sesame");
        Play(second);

        // Both play on; the first without the server.
        Reach(31, 80);
        World.Reset();
        Prefs.Folder = first;
        MGEncryptedData.OpenWithoutBoot();
        DecodeData.Set(GAMESTATE.LEVEL, 33);
        MGEncryptedData.WriteBeforeQuit();
        Play(first);

        Assert.True(SavedGamePopup.hasInstance);
        Assert.Equal(33, State.Item1);
        SavedGamePopup.Instance.OnClickKeep();
        TestServer.RunUntil(static () => !SavedGamePopup.hasInstance && !SyncGameManager.Instance.IsBusy);

        Play(second);
        Assert.True(SavedGamePopup.hasInstance);
        SavedGamePopup.Instance.OnClickRestore();
        TestServer.RunUntil(static () => !SavedGamePopup.hasInstance);
        Assert.Equal((33, 50, 30), State);
    }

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
