/*
 * Takes a card for the bot when the roguelite mode offers some, and searches lists of skill combos
 * for the best next skill. OnUniXSetCard schedules TakeCard, which leaves the choice to CardPicker
 * and does not consult the combos. InitUniX must have filled uniX_activeSkillCombos before
 * UniX_GetBestComboSkill can find anything; TestUniX does both with the uniXTest fields.
 */
using System.Text.Json;

namespace Vantorix.Game;

// The bot's choice of skills in the roguelite mode.
public sealed partial class MGPlayerAI
{
    public string uniX_activeSkillCombosPath = "UniX/ActiveSkillCombos";
    public int[] uniXTestCurSkills = [1, 8];
    public int[] uniXTestAvailSkills = [2, 0, 8];
    public int uniXTestRange = 10;

    public List<int[]> uniX_activeSkillCombos = [];

    /// <summary>Called when cards are offered. Takes one as soon as they accept clicks.</summary>
    public void OnUniXSetCard()
    {
        const float SecondsUntilClickable = 1.2f;
        // Unscaled, so that the delay also runs out while game time is slowed or stopped.
        if (Enabled)
            Invoke(TakeCard, SecondsUntilClickable, unscaled: true);
    }

    static void TakeCard()
    {
        // The choice may have ended during the delay, in which case there is nothing left to take.
        if (UniverseXGameplay.instance is not { Step: UniverseXGameplay.STEP.Choosing } run)
            return;
        UniverseXSkill card = CardPicker.Pick(run.ShowSkills);
        MGDebug.Log(DevId.Tavrin, "Auto selected: " + card.CardData.Name);
        UniverseXTestManager.instance?.OnChooseSkill(card);
        if (UIUniverseXGameplay.Instance is { } screen)
            screen.OnChooseCard(card);
        else
            run.OnChooseCard(card);
    }

    public void InitUniX(bool forced)
    {
        // An empty list is loaded again even without force.
        if (!forced && uniX_activeSkillCombos.Count > 0)
            return;
        uniX_activeSkillCombos = JsonSerializer.Deserialize<List<int[]>>(
            Assets.Text(uniX_activeSkillCombosPath) ?? "[]"
        )!;
        MGDebug.Log(DevId.NONE, "[PAI] Loaded Universe X active skill combos: " + uniX_activeSkillCombos.Count);
    }

    /// <summary>
    /// Returns the index of the available skill that fits the current ones best, or -1 if no combo fits. Only combos
    /// that contain all current skills count. New skills come before upgrades.
    /// </summary>
    public int UniX_GetBestComboSkill(int[] currentSkills, int[] availSkills)
    {
        IEnumerable<int[]> fitting = uniX_activeSkillCombos.Where(combo => currentSkills.All(combo.Contains));
        foreach (bool isNew in new[] { true, false })
        {
            foreach (int[] combo in fitting)
            {
                // With current skills 1 and 8 and available skills 2, 0, 8, the combo 1, 8, 2
                // gives index 0 in the first pass. If 1, 8, 5 is the only combo, the second pass
                // gives index 2, an upgrade of 8.
                int index = Array.FindIndex(
                    availSkills,
                    skill => combo.Contains(skill) && currentSkills.Contains(skill) != isNew
                );
                if (index < 0)
                    continue;
                MGDebug.Log(
                    DevId.NONE,
                    $"Test Uni X: skill {availSkills[index]}, index {index}, array {string.Join(", ", combo)}"
                );
                return index;
            }
        }
        MGDebug.Log(DevId.NONE, "Test Uni X result array: null");
        return -1;
    }

    public void TestUniX()
    {
        InitUniX(true);
        // The list stays cut to its first uniXTestRange combos until a forced InitUniX. A range of
        // zero or less keeps them all.
        if (uniXTestRange > 0 && uniX_activeSkillCombos.Count >= uniXTestRange)
            uniX_activeSkillCombos.RemoveRange(uniXTestRange, uniX_activeSkillCombos.Count - uniXTestRange);
        MGDebug.Log(DevId.NONE, "Test Uni X: " + UniX_GetBestComboSkill(uniXTestCurSkills, uniXTestAvailSkills));
    }
}
