using System.Text.Json;

namespace Vantorix.Game;

// Takes the cards with new skills in Universe X. BotCardPicker chooses them.
//
// There is also a list of active skills that work well together. So far, only developers use it: LogBestCombiningSkill
// shows which skill the list proposes.
public sealed partial class PlayerBot
{
    public string SkillCombinationsPath = "UniverseX/ActiveSkillCombos";

    /// <summary>Skills that work well together, as indices.</summary>
    public List<int[]> SkillCombinations = [];

    // The situation that LogBestCombiningSkill tries.
    public int[] TestCurrentSkills = [1, 8];
    public int[] TestAvailableSkills = [2, 0, 8];
    public int TestCombinationCount = 10;

    /// <summary>Called when cards are offered. Takes one as soon as they accept clicks.</summary>
    public void OnCardsOffered()
    {
        const float SecondsUntilClickable = 1.2f;
        if (Enabled)
            CallLater(TakeCard, SecondsUntilClickable, unscaled: true);
    }

    static void TakeCard()
    {
        if (UniverseXRun.Instance is not { Step: UniverseXRun.RunStep.ChoosingCards } run)
            return;
        UniverseXSkill card = BotCardPicker.Pick(run.OfferedSkills);
        DeveloperLog.Log(LogChannel.Tavrin, "Auto selected: " + card.CardData.Name);
        BalanceTest.Instance?.RecordChosenSkill(card);
        if (UniverseXRunScreen.Instance is { } screen)
            screen.TakeCard(card);
        else
            run.TakeCard(card);
    }

    /// <param name="forced">Whether to load the list again if it is already loaded.</param>
    public void LoadSkillCombinations(bool forced)
    {
        if (!forced && SkillCombinations.Count > 0)
            return;
        SkillCombinations = JsonSerializer.Deserialize<List<int[]>>(Assets.ReadText(SkillCombinationsPath) ?? "[]")!;
        DeveloperLog.Log(LogChannel.None, "The bot knows skill combinations: " + SkillCombinations.Count);
    }

    /// <summary>
    /// Returns the index of the available skill that completes a combination with the current ones, or -1 if none does.
    /// Only combinations that contain all current skills count. New skills come before upgrades.
    /// </summary>
    public int FindBestCombiningSkill(int[] currentSkills, int[] availableSkills)
    {
        IEnumerable<int[]> fitting = SkillCombinations.Where(combination => currentSkills.All(combination.Contains));
        foreach (bool isUpgrade in new[] { false, true })
        {
            foreach (int[] combination in fitting)
            {
                int index = Array.FindIndex(
                    availableSkills,
                    skill => combination.Contains(skill) && currentSkills.Contains(skill) == isUpgrade
                );
                if (index < 0)
                    continue;
                DeveloperLog.Log(
                    LogChannel.None,
                    $"Skill {availableSkills[index]} (index {index}) fits the combination {string.Join(", ", combination)}"
                );
                return index;
            }
        }
        DeveloperLog.Log(LogChannel.None, "No skill fits any combination");
        return -1;
    }

    public void LogBestCombiningSkill()
    {
        LoadSkillCombinations(true);
        if (TestCombinationCount > 0 && SkillCombinations.Count >= TestCombinationCount)
            SkillCombinations.RemoveRange(TestCombinationCount, SkillCombinations.Count - TestCombinationCount);
        int best = FindBestCombiningSkill(TestCurrentSkills, TestAvailableSkills);
        DeveloperLog.Log(LogChannel.None, "Index of the best skill: " + best);
    }
}
