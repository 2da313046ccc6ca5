namespace Vantorix.Tests;

public class BalanceTestTests : GameTest
{
    [Fact]
    public void Skill_sets_are_all_combinations_in_lexicographic_order()
    {
        List<int[]> sets = SkillSet.GetCombinations(5, 15);
        Assert.Equal(3003, sets.Count);
        Assert.Equal([0, 1, 2, 3, 5], sets[1]);
        Assert.Equal([10, 11, 12, 13, 14], sets[^1]);
    }

    [Fact]
    public void Balance_test_plays_every_skill_set_with_every_weapon_and_writes_a_report()
    {
        BalanceTestOptionsFile.Instance.Options = new()
        {
            ShouldUseRandomCards = false,
            WeaponCount = 2,
            SkillsPerSet = 1,
            ActiveSkillCount = 2,
            PassiveSkillCount = 1,
            LastWave = 1,
            WavesPerBoss = 9,
        };
        try
        {
            BalanceTest.StartTest();
            string last = Path.Combine(SavedValues.Folder, "TestResult", "UniX_FTest_ask1_psk0.txt");
            RunUntil(() => File.Exists(last));
            string report = File.ReadAllText(last);
            Assert.Contains("Gun 2:", report);
            Assert.Contains("(2)", report);
            Assert.True(File.Exists(last.Replace("ask1", "ask0")));
        }
        finally
        {
            BalanceTest.StopTest();
            BalanceTestOptionsFile.Instance.Options = new();
        }
    }
}
