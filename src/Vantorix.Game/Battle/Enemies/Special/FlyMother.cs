using System.Collections;

namespace Vantorix.Game;

/// <summary>A mother ship that roams between points and sends out small enemies.</summary>
public partial class FlyMother : Component
{
    /// <summary>
    /// Maximum number of small enemies at a time. More of them would catch all the shots of a weak ship.
    /// </summary>
    const int MaxFighters = 4;

    public Transform posSpawn = null!;
    public Transform[] posMove = [];
    public float timeStartMove,
        timeWaitMove,
        timeMove;

    /// <summary>Number of launches, small enemies per launch, and launches so far.</summary>
    public int timeSpawnMini,
        miniEnemy,
        countTimeSpawn;

    /// <summary>Health of each small enemy, as a fraction of the mother ship's.</summary>
    public float miniShare = 0.05f;

    Vector2[] savePosMove = [];

    protected override void OnEnable()
    {
        countTimeSpawn = 0;
        StartRoutine(Roam());
    }

    protected override void OnDisable() => Tweens.KillAll(Transform);

    IEnumerator Roam()
    {
        yield return Wait.Seconds(timeStartMove);
        // The points move with the ship, so read them only after it has arrived.
        savePosMove = [.. posMove.Select(static point => point.Position)];
        while (savePosMove.Length > 0)
        {
            Transform.TweenPosition(savePosMove.GetRandomElement(), timeMove);
            yield return Wait.Seconds(timeMove + timeWaitMove);
            if (
                countTimeSpawn >= timeSpawnMini
                || GameManager.aliveEnemies.Count(static enemy => enemy.isMiniEnemy) >= MaxFighters
            )
                continue;
            Release();
            countTimeSpawn++;
        }
    }

    void Release()
    {
        int shared = Rng.Range(0, 5);
        bool areAlike = Rng.Range(0, 2) == 1;
        EnemyAttackDesign.instance?.PrepareGroup(miniEnemy);
        for (int i = 0; i < miniEnemy; i++)
        {
            Enemy small = Pools.Spawn<Enemy>("MiniEnemy", posSpawn.Position);
            small.SetHp(miniShare * (Get<Enemy>()?.maxHp ?? 400));
            WaveTracker.Enter(small);
            small.posReturn?.SetParent(posSpawn);
            small.posRandomFly = new Vector2[5];
            small.typeEnemy = areAlike ? shared : Rng.Range(0, 5);
            // The enemy is drawn once before BeginLife sets its look.
            small.look?.Show(small.typeEnemy);
        }
    }
}
