using System.Collections;

namespace Vantorix.Game;

/// <summary>Spawns bomb enemies at random intervals in the levels that have them.</summary>
public partial class BombEnemySpawner : Component
{
    public const int BombLevel = 144;
    const float SpawnY = 7.4f;

    public static void Create()
    {
        GameObject bombs = new("Bombs");
        bombs.Transform.Position = new Vector2(0, SpawnY);
        bombs.Add<BombEnemySpawner>();
    }

    protected override void Start() => StartSpawning();

    public void StartSpawning()
    {
        StopSpawning();
        if (CurrentMission.IsForSkin || CurrentBattle.Level == BombLevel)
            StartRoutine(SpawnRepeatedly());
    }

    public void StopSpawning() => StopAllRoutines();

    IEnumerator SpawnRepeatedly()
    {
        while (true)
        {
            yield return Wait.Seconds(GameRandom.Range(0, 10));
            if (BattleManager.State == BattleState.Playing)
                Pools.Spawn("Enemies/Bomb", new Vector2(GameRandom.Range(-3.2f, 3.2f), Transform.Position.Y));
        }
    }
}
