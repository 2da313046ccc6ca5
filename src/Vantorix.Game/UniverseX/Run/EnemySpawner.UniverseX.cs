namespace Vantorix.Game;

public partial class EnemySpawner
{
    const int MiniWaveHealthDivisor = 5;
    const float SpecialEnemyHealthDivisor = 8;
    const float SpecialEnemySize = 0.9f;

    /// <summary>
    /// Adapts an enemy of a campaign wave to the roguelite run, and sets the path of an enemy in a mini wave.
    /// </summary>
    public void AdaptToUniverse(EnemyData enemy, FlightData flight, int index)
    {
        UniverseXWaves waves = UniverseXManager.Instance.Run.Waves;
        int wave = LevelManager.CurrentOrNextWave;
        enemy.Health = waves.GetEnemyHealth(wave);
        enemy.IsBomber = false;
        enemy.HasDangerZoneBombs = false;
        if (IsMiniWave)
        {
            enemy.Health = Math.Max(1, enemy.Health / MiniWaveHealthDivisor);
            enemy.IsShooter = false;
            UniverseXMiniWaves.Instance?.ConfigureEnemy(enemy, flight, index);
            return;
        }
        enemy.FireInterval -= enemy.FireInterval * waves.FasterFirePercent.Evaluate(wave) / 100;
        enemy.IsShooter |= GameRandom.RollChance(waves.ExtraShooterPercent.Evaluate(wave));
    }

    /// <summary>
    /// Spawns the special enemy of a campaign wave. It is slightly smaller than usual, and its health depends on that
    /// of the run's enemies.
    /// </summary>
    void SpawnSpecialEnemy()
    {
        float health = UniverseXManager.Instance.Run.Waves.GetEnemyHealth(LevelManager.CurrentOrNextWave);
        if (Data.SpecialEnemy?.Spawn(Transform, health / SpecialEnemyHealthDivisor) is { } specialEnemy)
            specialEnemy.Transform.LocalScale = new Vector2(SpecialEnemySize);
    }
}
