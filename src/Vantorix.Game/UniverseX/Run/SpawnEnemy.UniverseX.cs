namespace Vantorix.Game;

public partial class SpawnEnemy
{
    const int MiniWaveWeakness = 5;
    const float GuestWeakness = 8, GuestSize = 0.9f;

    /// <summary>Adapts an enemy of a campaign wave to the roguelite run, and sets the path of an enemy in a mini wave.</summary>
    public void ConfigForUniverseX(EnemyObject ene, EnemyFlyObject fly, int i)
    {
        LevelPathSO waves = UniverseXManager.Instance.CurLevelPathSO;
        int wave = LevelManager.GetWaveIndex();
        ene.hp = waves.HealthOf(wave);
        (ene.isFireBomb, ene.isDeadZone) = (false, false);
        if (isMiniWave)
        {
            ene.hp = Math.Max(1, ene.hp / MiniWaveWeakness);
            ene.isFire = false;
            UniverseXEnemySpawner.Instance?.Guide(ene, fly, i);
            return;
        }
        ene.timeLoop -= ene.timeLoop * waves.TimeLoopPercent.At(wave + 1) / 100;
        ene.isFire |= Rng.Chance(waves.IsFirePercent.At(wave + 1));
    }

    /// <summary>Spawns the special enemy of a campaign wave, slightly smaller than usual. Its health depends on that of the run's enemies.</summary>
    void InviteForUniverseX()
    {
        float health = UniverseXManager.Instance.CurLevelPathSO.HealthOf(LevelManager.GetWaveIndex());
        if (data.Guest?.Come(Transform, health / GuestWeakness) is { } guest)
            guest.Transform.LocalScale = new Vector2(GuestSize);
    }
}
