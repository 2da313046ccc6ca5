namespace Vantorix.Tests;

/// <summary>
/// Tests of which changes count as a win. If anything else did, players would have to choose between two saves for no
/// reason. If a win did not, it could be lost without asking the player.
/// </summary>
public class PossessionsTests : GameTest
{
    static string CalculateDigest() => ProgressStore.ReadProgress().CalculatePossessionsDigest();

    /// <summary>Returns the keys whose values are different after the action, to explain a failure.</summary>
    static string FindChangedKeys(Action act)
    {
        Dictionary<string, string> before = StoredProgress.Read();
        act();
        return string.Join(", ", StoredProgress.Read().Except(before).Select(static value => value.Key));
    }

    [Theory, InlineData(1), InlineData(600), InlineData(50_000)]
    public void Starting_the_game_does_not_count_as_a_win(int vipPoints)
    {
        static void Start()
        {
            GameServices.Start();
            UnclaimedRewards.ShowRecorded();
        }
        Start();
        ProtectedData.Set(SaveKeys.CampaignLevel, 60);
        Rewards.Grant(RewardType.Gold, 90_000, TransactionSource.Cheat, null);
        VipStatus.AddPoints(vipPoints);
        // Saves of older versions have such levels, for which no tech cores were counted.
        PlayerHangar.SetSkinLevel(1, Skins.MergedSkin, 13);
        string before = CalculateDigest();
        World.RunFrame();
        TestProfile.Restart();
        Start();
        Assert.Equal(before, CalculateDigest());
    }

    [Fact]
    public void Days_without_playing_do_not_count_as_a_win()
    {
        DateTime day = new(2026, 3, 2, 9, 0, 0, DateTimeKind.Utc);
        DeviceClock.SystemClock = () => day;
        StoredProgress.BecomeRich();
        TestProfile.Restart();
        GameServices.Start();
        StoredProgress.Visit("Home");
        List<string> changes = [];
        foreach (int days in new[] { 1, 1, 6, 12, 30 })
        {
            string before = CalculateDigest();
            SaveData.WriteBeforeQuit();
            day = day.AddDays(days);
            string keys = FindChangedKeys(static () =>
            {
                TestProfile.Restart();
                GameServices.Start();
                World.RunFrame();
            });
            // Compare before visiting the home screen, which may grant a gift after a long absence.
            if (CalculateDigest() != before)
                changes.Add($"{day:M-d}: {keys}");
            StoredProgress.Visit("Home");
        }
        Assert.Empty(changes);
    }

    [Fact]
    public void Every_kind_of_reward_counts_as_a_win()
    {
        ProtectedData.Set(SaveKeys.CampaignLevel, 30);
        List<string> unnoticed = [];
        // Energy refills by itself, so it does not count.
        foreach (RewardType id in Enum.GetValues<RewardType>().Except([RewardType.Energy, RewardType.UniverseXEnergy]))
        {
            string before = CalculateDigest();
            int owned = Rewards.GetOwnedAmount(id);
            string keys = FindChangedKeys(() => Rewards.Grant(id, 1, TransactionSource.Event, null));
            if (Rewards.GetOwnedAmount(id) != owned && CalculateDigest() == before)
                unnoticed.Add($"{id}: {keys}");
        }
        Assert.True(
            unnoticed.Count == 0,
            $"Add the keys of these rewards to \"won keys\" in SaveRecord.txt:\n{string.Join('\n', unnoticed)}"
        );
    }

    [Fact]
    public void Every_matrix_piece_counts_as_a_win()
    {
        IEnumerable<MatrixItem> items = Enum.GetValues<MatrixRank>()
            .Where(static rank => rank <= MatrixRank.B)
            .SelectMany(MatrixItem.GetItems)
            .Where(static item => item.IsInPieces);
        Assert.All(
            items,
            static item =>
            {
                string before = CalculateDigest();
                item.AddPieces(1, ItemSource.None, null);
                Assert.NotEqual(before, CalculateDigest());
            }
        );
    }
}
