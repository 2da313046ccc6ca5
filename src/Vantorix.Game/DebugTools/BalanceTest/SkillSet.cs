namespace Vantorix.Game;

/// <summary>
/// Skills that the balance test tries together, as indices into the lists of active and passive skills.
/// </summary>
/// <param name="Name">Name of the result files.</param>
public sealed record SkillSet(string Name, int[] Actives, int[] Passives)
{
    static readonly SkillSet None = new("UniX_RTest", [], []);

    /// <summary>Returns the sets to test. A test with random cards needs only one, which is empty.</summary>
    public static IEnumerable<SkillSet> SetsToTest(BalanceTestOptions cfg)
    {
        if (cfg.ShouldUseRandomCards)
            return [None];
        List<int[]> actives = GetCombinations(cfg.SkillsPerSet, cfg.ActiveSkillCount);
        List<int[]> passives = GetCombinations(cfg.SkillsPerSet, cfg.PassiveSkillCount);
        return from passive in IndexRange(cfg.FirstPassiveSkillSet, cfg.LastPassiveSkillSet, passives.Count)
            from active in IndexRange(cfg.FirstActiveSkillSet, cfg.LastActiveSkillSet, actives.Count)
            select new SkillSet($"UniX_FTest_ask{active}_psk{passive}", actives[active], passives[passive]);
    }

    static IEnumerable<int> IndexRange(int first, int last, int count)
    {
        int end = last < 0 ? count : Math.Min(last + 1, count);
        return Enumerable.Range(first, Math.Max(0, end - first));
    }

    /// <summary>
    /// Returns all combinations of <paramref name="slotCount"/> of the first <paramref name="range"/> skills, in
    /// lexicographic order.
    /// </summary>
    public static List<int[]> GetCombinations(int slotCount, int range)
    {
        List<int[]> all = [];
        AddCombinations(new int[slotCount], 0, 0, range, all);
        return all;
    }

    static void AddCombinations(int[] slots, int slotIndex, int itemIndex, int range, List<int[]> all)
    {
        if (slotIndex == slots.Length)
        {
            all.Add([.. slots]);
            return;
        }
        for (int item = itemIndex; item < range; item++)
        {
            slots[slotIndex] = item;
            AddCombinations(slots, slotIndex + 1, item + 1, range, all);
        }
    }
}
