namespace Vantorix.Game;

/// <summary>The health that enemies and rocks gain from wave to wave if the waves never end.</summary>
static class EndlessHealth
{
    const int LastEarlyWave = 9;

    static int Wave => LevelManager.Instance.WaveNumber;

    /// <summary>
    /// Returns what an enemy gains. It grows every third wave at first, and every tenth wave later.
    /// </summary>
    /// <param name="strength">See <see cref="BattleMode.EnemyStrength"/>.</param>
    public static int GetEnemyBonus(int strength) =>
        Wave <= LastEarlyWave ? Wave / 3 * strength : (Wave / 10 + 3) * (strength - 1) + 3;

    /// <summary>Returns what a rock gains. It grows every second wave at first, and every tenth wave later.</summary>
    /// <inheritdoc cref="GetEnemyBonus"/>
    public static int GetRockBonus(int strength) =>
        Wave <= LastEarlyWave ? Wave / 2 * strength : 4 * strength + Wave / 10 * (strength + 2);
}
