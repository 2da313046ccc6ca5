namespace Vantorix.Game;

/// <summary>The number of stars that unlocks the harder difficulties of a level.</summary>
public static class StarRequirement
{
    public static int Required(int level, int difficulty) =>
        (level / (8 - 2 * difficulty) + difficulty / 2) * 10
        + 10
        + (
            difficulty == 1 && level >= 100 ? 30
            : difficulty == 2 && level >= 50 ? 60
            : 0
        );
}
