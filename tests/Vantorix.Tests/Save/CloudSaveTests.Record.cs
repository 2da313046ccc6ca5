using System.Security.Cryptography;
using System.Text;

namespace Vantorix.Tests;

// Tests of what a saved game contains, and of which changes count as won.
public partial class CloudSaveTests
{
    /// <summary>
    /// If starting the game counted as a win, players would have to choose between two saves for no reason.
    /// </summary>
    [Theory, InlineData(1), InlineData(600), InlineData(50_000)]
    public void Starting_the_game_does_not_count_as_a_win(int vipPoints)
    {
        void Begin()
        {
            SaveData.OpenWithoutBoot();
            SessionRunner.EnsureInstance();
            SessionStart.PrepareProgress();
            UnclaimedRewards.ShowRecorded();
        }
        Begin();
        ProtectedData.Set(SaveKeys.CampaignLevel, 60);
        Rewards.Grant(RewardType.Gold, 90_000, TransactionSource.Cheat, null);
        VipStatus.AddPoints(vipPoints);
        // Saves of older versions have such levels, for which no tech cores were counted.
        PlayerHangar.SetSkinLevel(1, Skins.MergedSkin, 13);
        string before = ProgressStore.ReadProgress().CalculatePossessionsDigest();
        World.RunFrame();
        TestProfile.Restart();
        Begin();
        Assert.Equal(before, ProgressStore.ReadProgress().CalculatePossessionsDigest());
    }

    /// <summary>
    /// An older version on another device would lose new members, and the end of a longer list. New values need no
    /// member: each is saved with its key, and all versions keep it.
    /// </summary>
    [Fact]
    public void Members_of_a_saved_game_never_change()
    {
        string table = Assets.ReadText("Tables/SaveRecord")!;
        IEnumerable<string> members = table.Split("\nwon members ")[0].Split('\n').Where(static line => line[0] != '#');
        byte[] hash = SHA256.HashData(Encoding.UTF8.GetBytes(string.Join('\n', members)));
        Assert.Equal("8FF77290709A11FC", Convert.ToHexString(hash)[..16]);
    }

    static void BecomeRich()
    {
        SaveData.OpenWithoutBoot();
        GameServices.Start();
        Visit(
            "Player150",
            "EventsHome",
            "RichClan",
            "RichPilots",
            "RichFleet",
            "RichTalents",
            "ExpertRoom",
            "RichRoguelite"
        );
    }

    static void Visit(params string[] scenes)
    {
        foreach (string scene in scenes)
        {
            Scenes.Load(scene);
            RunFrames(120);
        }
    }

    /// <summary>Otherwise the player would be asked which save to continue whenever he switches devices.</summary>
    [Fact]
    public void Days_without_playing_do_not_count_as_a_win()
    {
        Func<DateTime> usual = DeviceClock.SystemClock;
        try
        {
            // Compare before visiting the home screen, which may grant a gift after a long absence.
            DateTime day = new(2026, 3, 2, 9, 0, 0, DateTimeKind.Utc);
            DeviceClock.SystemClock = () => day;
            BecomeRich();
            TestProfile.Restart();
            GameServices.Start();
            Visit("Home");
            List<string> changes = [];
            foreach (int days in new[] { 1, 1, 6, 12, 30 })
            {
                string had = ProgressStore.ReadProgress().CalculatePossessionsDigest();
                Dictionary<string, string> store = AllOf(SaveData.OpenStore!);
                SaveData.WriteBeforeQuit();
                day = day.AddDays(days);
                TestProfile.Restart();
                GameServices.Start();
                World.RunFrame();
                if (ProgressStore.ReadProgress().CalculatePossessionsDigest() != had)
                    changes.Add(
                        $"{day:M-d}: {string.Join(", ", AllOf(SaveData.OpenStore!).Except(store).Select(static one => one.Key))}"
                    );
                Visit("Home");
            }
            Assert.True(changes.Count == 0, string.Join('\n', changes));
        }
        finally
        {
            DeviceClock.SystemClock = usual;
        }
    }

    /// <summary>
    /// A player who has bought, received and visited everything moves to another device. Only values that belong to the
    /// device stay behind.
    /// </summary>
    [Fact]
    public void Saved_game_transfers_every_value_to_another_device()
    {
        BecomeRich();
        foreach (Product product in ProductCatalog.All)
        {
            ProtectedData.Set("PlayMoneyDC", 1_000_000);
            ProductStore.PayAndGrant(product, 0);
        }
        RewardList gifts = new();
        foreach (RewardType id in Enum.GetValues<RewardType>())
            gifts.Grant(id, 3, TransactionSource.Event);
        PlayerProgress moved = PlayerProgress.Parse(ProgressStore.ReadProgress().ToJson())!;
        Dictionary<string, string> before = AllOf(SaveData.OpenStore!);

        TestProfile.CreatePlayer();
        ProgressStore.ReplaceProgress(moved);
        Dictionary<string, string> after = AllOf(SaveData.OpenStore!);
        Assert.InRange(before.Count, 1000, int.MaxValue);
        Assert.Empty(
            before
                .Where(one => after.GetValueOrDefault(one.Key) != one.Value)
                .Select(one => $"{one.Key}: {one.Value} became {after.GetValueOrDefault(one.Key)}")
        );
    }

    /// <summary>A reward that was granted offline must not be lost without asking the player.</summary>
    [Fact]
    public void Every_kind_of_reward_counts_as_a_win()
    {
        SaveData.OpenWithoutBoot();
        ProtectedData.Set(SaveKeys.CampaignLevel, 30);
        List<string> unnoticed = [];
        // Energy refills by itself, so it does not count.
        foreach (RewardType id in Enum.GetValues<RewardType>().Except([RewardType.Energy, RewardType.UniverseXEnergy]))
        {
            string before = ProgressStore.ReadProgress().CalculatePossessionsDigest();
            int owned = Rewards.GetOwnedAmount(id);
            Dictionary<string, string> store = AllOf(SaveData.OpenStore!);
            Rewards.Grant(id, 1, TransactionSource.Event, null);
            if (
                Rewards.GetOwnedAmount(id) != owned
                && ProgressStore.ReadProgress().CalculatePossessionsDigest() == before
            )
                unnoticed.Add(
                    $"{id}: {string.Join(", ", AllOf(SaveData.OpenStore!).Except(store).Select(static one => one.Key))}"
                );
        }
        Assert.True(
            unnoticed.Count == 0,
            $"Add the keys of these rewards to \"won keys\" in SaveRecord.txt:\n{string.Join('\n', unnoticed)}"
        );
    }

    [Fact]
    public void Every_matrix_piece_counts_as_a_win()
    {
        SaveData.OpenWithoutBoot();
        MatrixItem[] all =
        [
            .. Enum.GetValues<MatrixRank>()
                .Where(static rank => rank <= MatrixRank.B)
                .SelectMany(MatrixItem.GetItems)
                .Where(static item => item.IsInPieces),
        ];
        Assert.DoesNotContain(
            all,
            static item =>
            {
                string before = ProgressStore.ReadProgress().CalculatePossessionsDigest();
                item.AddPieces(1, ItemSource.None, null);
                return ProgressStore.ReadProgress().CalculatePossessionsDigest() == before;
            }
        );
    }

    /// <summary>
    /// Returns all stored values except those of the device. Empty ones are left out, because they equal missing ones.
    /// </summary>
    static Dictionary<string, string> AllOf(SaveData store) =>
        store
            .IntByKey.Select(static one => ("int " + one.Key, $"{one.Value}"))
            .Concat(store.FloatByKey.Select(static one => ("float " + one.Key, $"{one.Value}")))
            .Concat(store.TextByKey.Select(static one => ("text " + one.Key, one.Value)))
            .Where(static one =>
                one.Item2 is not ("" or "0") && !SavedGameLayout.IsDeviceKey(one.Item1[(one.Item1.IndexOf(' ') + 1)..])
            )
            .ToDictionary();

    [Fact]
    public void Loading_a_save_restores_every_value_and_resets_those_it_does_not_contain()
    {
        SaveData.OpenWithoutBoot();
        string[] keys =
        [
            .. SavedGameLayout
                .Members.Where(static member =>
                    member.Name
                        is "passCampains"
                            or "crystalDrops"
                            or "skills"
                            or "claimChestBoss"
                            or "ownedShips"
                            or "timeSale"
                )
                .SelectMany(static member => member.StoreKeys),
        ];
        Assert.Equal(180 + 540 + 30 + 45 + 14 + 1, keys.Distinct().Count());
        Assert.Contains("ClaimChestBoss1000", keys);
        Assert.Contains("SpaceShipNew9", keys);
        Assert.Contains("TimeSale ", keys);
        for (int i = 0; i < keys.Length; i++)
            SaveData.OpenStore!.IntByKey[keys[i]] = i + 1;
        PlayerProgress data = PlayerProgress.Parse(ProgressStore.ReadProgress().ToJson())!;

        TestProfile.CreatePlayer();
        SaveData.SetInt("spw_me", 5);
        ProgressStore.ReplaceProgress(data);
        Assert.Equal(Enumerable.Range(1, keys.Length), keys.Select(static key => SaveData.GetInt(key)));

        ProgressStore.ReplaceProgress(PlayerProgress.Parse("{}")!);
        Assert.All(keys, static key => Assert.Equal(0, SaveData.GetInt(key)));
        Assert.Equal((1, 5), (SaveData.GetInt("Level"), SaveData.GetInt("spw_me")));
    }
}
