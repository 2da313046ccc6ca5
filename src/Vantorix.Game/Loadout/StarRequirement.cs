namespace Vantorix.Game;

/// <summary>
/// The number of stars that unlocks a difficulty of a level. It rises by ten stars every few levels.
/// </summary>
public static class StarRequirement
{
    const int StarsPerStep = 10;

    /// <param name="difficulty">The lowest one is always unlocked, whatever this returns for it.</param>
    public static int GetRequiredStars(int level, int difficulty)
    {
        // On harder difficulties, the requirement rises after fewer levels, and the hardest one begins a step higher.
        int levelsPerStep = 10 - 2 * difficulty;
        int firstStep = difficulty == Difficulties.Crazy ? 2 : 1;
        int extraStars = difficulty switch
        {
            Difficulties.Hard when level >= 100 => 30,
            Difficulties.Crazy when level >= 50 => 60,
            _ => 0,
        };
        return StarsPerStep * (firstStep + level / levelsPerStep) + extraStars;
    }
}
