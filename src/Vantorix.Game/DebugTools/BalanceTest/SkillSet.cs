namespace Vantorix.Game;

/// <summary>
/// Skills that the balance test tries together, as indices into the lists of active and passive skills.
/// </summary>
/// <param name="Name">
/// The name of the files with the results. It contains "R" for random cards, or "F" for a fixed set and the indices of
/// its active and its passive skills.
/// </param>
public sealed record SkillSet(string Name, int[] Actives, int[] Passives)
{
    static readonly SkillSet RandomCards = new("UniX_RTest", [], []);

    /// <summary>Returns the sets to test. A test with random cards needs only one, which is empty.</summary>
    public static IEnumerable<SkillSet> GetSetsToTest(BalanceTestOptions options)
    {
        if (options.ShouldUseRandomCards)
            return [RandomCards];
        List<int[]> actives = GetCombinations(options.SkillsPerSet, options.ActiveSkillCount);
        List<int[]> passives = GetCombinations(options.SkillsPerSet, options.PassiveSkillCount);
        return from passive in GetIndices(options.FirstPassiveSkillSet, options.LastPassiveSkillSet, passives.Count)
            from active in GetIndices(options.FirstActiveSkillSet, options.LastActiveSkillSet, actives.Count)
            select new SkillSet($"UniX_FTest_ask{active}_psk{passive}", actives[active], passives[passive]);
    }

    /// <summary>Returns the indices of a list from first to last. If last is -1, they go on to the end.</summary>
    static IEnumerable<int> GetIndices(int first, int last, int count)
    {
        int end = last < 0 ? count : Math.Min(last + 1, count);
        return Enumerable.Range(first, Math.Max(0, end - first));
    }

    /// <summary>
    /// Returns all ways to choose <paramref name="setSize"/> of <paramref name="skillCount"/> skills, as indices. For 2
    /// of 3 skills, these are (0, 1), (0, 2) and (1, 2).
    /// </summary>
    public static List<int[]> GetCombinations(int setSize, int skillCount)
    {
        List<int[]> combinations = [];
        AddCombinations(new int[setSize], 0, 0, skillCount, combinations);
        return combinations;
    }

    /// <summary>Fills the set from a slot on, with skills from <paramref name="firstSkill"/> on.</summary>
    static void AddCombinations(int[] set, int slot, int firstSkill, int skillCount, List<int[]> combinations)
    {
        if (slot == set.Length)
        {
            combinations.Add([.. set]);
            return;
        }
        for (int skill = firstSkill; skill < skillCount; skill++)
        {
            set[slot] = skill;
            AddCombinations(set, slot + 1, skill + 1, skillCount, combinations);
        }
    }
}
