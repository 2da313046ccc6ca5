namespace Vantorix.Tests;

// What the record holds, and what of it counts as won.
public partial class CloudSaveTests
{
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
