/*
 * Tests the automatic balance test: how it lists sets of skills, and that a short run with real
 * battles writes a report for each set.
 */
namespace Vantorix.Tests;

public class BalanceTestTests : GameTest
{
    [Fact]
    public void Skill_sets_are_all_combinations_in_lexicographic_order()
    {
        List<int[]> sets = SkillSet.GetCombinations(5, 15);
        // Choosing 5 of 15 gives 3003 sets. The first is 0 to 4, so the second raises its last
        // number to 5.
        Assert.Equal(3003, sets.Count);
        Assert.Equal([0, 1, 2, 3, 5], sets[1]);
        Assert.Equal([10, 11, 12, 13, 14], sets[^1]);
    }

    [Fact]
    public void Balance_test_plays_every_skill_set_with_every_weapon_and_writes_a_report()
    {
        // One of two active skills with the one passive skill makes two sets, which keeps the run
        // short.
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
            string folder = Path.Combine(SavedValues.Folder, "TestResult");
            string[] sets = ["ask0_psk0", "ask1_psk0"];
            RunUntil(() => File.Exists(Path.Combine(folder, $"UniX_FTest_{sets[^1]}.txt")));
            foreach (string set in sets)
            {
                string report = File.ReadAllText(Path.Combine(folder, $"UniX_FTest_{set}.txt"));
                Assert.All(["Gun 1:", "Gun 2:"], weapon => Assert.Contains(weapon, report));
                // The skills of the set, each with its level.
                Assert.Matches(@"Active: \w.*\(\d\)", report);
            }
        }
        finally
        {
            // The options belong to a shared instance, so they are reset even if an assertion
            // fails.
            BalanceTest.StopTest();
            BalanceTestOptionsFile.Instance.Options = new();
        }
    }
}
