namespace Vantorix.Game;

/// <summary>
/// Skills that the balance test tries together, as indices into the lists of active and passive skills.
/// </summary>
/// <param name="Name">Name of the result files.</param>
public sealed record SkillSet(string Name, int[] Actives, int[] Passives)
{
    static readonly SkillSet None = new("UniX_RTest", [], []);

    /// <summary>Returns the sets to test. A test with random cards needs only one, which is empty.</summary>
    public static IEnumerable<SkillSet> For(UniXAutoTestCfg cfg)
    {
        if (cfg.randomSkill)
            return [None];
        List<int[]> actives = GetCombination(cfg.skillSlots, cfg.activeSkillCount);
        List<int[]> passives = GetCombination(cfg.skillSlots, cfg.passiveSkillCount);
        return from passive in IndexRange(cfg.passiveSkillSet, cfg.maxPassiveSkillSet, passives.Count)
            from active in IndexRange(cfg.activeSkillSet, cfg.maxActiveSkillSet, actives.Count)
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
    public static List<int[]> GetCombination(int slotCount, int range)
    {
        List<int[]> all = [];
        GenerateCombinations(new int[slotCount], 0, 0, range, all);
        return all;
    }

    static void GenerateCombinations(int[] slots, int slotIndex, int itemIndex, int range, List<int[]> all)
    {
        if (slotIndex == slots.Length)
        {
            all.Add([.. slots]);
            return;
        }
        for (int item = itemIndex; item < range; item++)
        {
            slots[slotIndex] = item;
            GenerateCombinations(slots, slotIndex + 1, item + 1, range, all);
        }
    }
}
