namespace Vantorix.Game;

/// <summary>The number of stars that unlocks the harder difficulties of a level.</summary>
public static class StarRequirement
{
    const int StarsPerStep = 10;

    public static int Required(int level, int difficulty)
    {
        // On harder difficulties, the requirement rises after fewer levels.
        int levelsPerStep = 8 - 2 * difficulty;
        int steps = 1 + level / levelsPerStep + difficulty / 2;
        int extraStars = difficulty switch
        {
            1 when level >= 100 => 30,
            2 when level >= 50 => 60,
            _ => 0,
        };
        return StarsPerStep * steps + extraStars;
    }
}
