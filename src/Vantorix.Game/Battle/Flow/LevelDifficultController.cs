namespace Vantorix.Game;

/// <summary>Helps players who keep losing.</summary>
[Unbuilt("adaptive difficulty")]
public static partial class LevelDifficultController
{
    public static void Win() { }
    public static void Lose() { }

    /// <summary>The kill of a wave that drops an item for sure; 0 for none. Waves count from 0.</summary>
    public static int GetEnemyNumberToAddPowerOrSuper(int level, int wave, int enemies) => 0;
}
