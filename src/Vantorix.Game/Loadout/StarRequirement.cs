namespace Vantorix.Game;

/// <summary>The number of stars that unlocks the harder difficulties of a level.</summary>
public static class StarRequirement
{
    const int StarsPerStep = 10;

    public static int Required(int level, int difficulty)
    {
        int steps = 1 + level / (8 - 2 * difficulty) + difficulty / 2;
        int extra = difficulty switch
        {
            1 when level >= 100 => 30,
            2 when level >= 50 => 60,
            _ => 0,
        };
        return StarsPerStep * steps + extra;
    }
}
