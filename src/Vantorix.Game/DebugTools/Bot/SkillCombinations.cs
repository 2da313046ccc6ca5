using System.Text.Json;

namespace Vantorix.Game;

/// <summary>
/// Active skills of Universe X that work well together. The bot does not use this list, but developers can try what it
/// proposes.
/// </summary>
static class SkillCombinations
{
    /// <summary>Returns the combinations. Each consists of the numbers of its skills.</summary>
    public static List<int[]> Load() =>
        JsonSerializer.Deserialize<List<int[]>>(Assets.ReadText("UniverseX/ActiveSkillCombos") ?? "[]")!;

    /// <summary>
    /// Returns the index of the available skill that completes a combination with the current ones, or -1 if none does.
    /// Only combinations that contain all current skills count. New skills come before upgrades.
    /// </summary>
    public static int FindBestSkill(List<int[]> combinations, int[] currentSkills, int[] availableSkills)
    {
        List<int[]> fitting = combinations.FindAll(combination =>
            currentSkills.All(skill => combination.Contains(skill))
        );
        foreach (bool isUpgrade in new[] { false, true })
        {
            foreach (int[] combination in fitting)
            {
                int index = Array.FindIndex(
                    availableSkills,
                    skill => combination.Contains(skill) && currentSkills.Contains(skill) == isUpgrade
                );
                if (index >= 0)
                    return index;
            }
        }
        return -1;
    }

    /// <summary>Writes to the log which skill the list proposes in an example.</summary>
    public static void LogExample()
    {
        int[] currentSkills = [1, 8];
        int[] availableSkills = [2, 0, 8];
        int best = FindBestSkill(Load(), currentSkills, availableSkills);
        DeveloperLog.Log(Developer.None, "Index of the best skill: " + best);
    }
}
