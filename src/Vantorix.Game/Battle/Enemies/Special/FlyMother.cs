using System.Collections;

namespace Vantorix.Game;

/// <summary>A mother ship that roams between points and sends out small enemies.</summary>
public partial class FlyMother : Component
{
    /// <summary>
    /// Maximum number of small enemies at a time. More of them would catch all the shots of a weak ship.
    /// </summary>
    const int MaxFighters = 4;
    const int FighterTypes = 5;
    const float DefaultHealth = 400;

    public Transform posSpawn = null!;
    public Transform[] posMove = [];
    public float timeStartMove;
    public float timeWaitMove;
    public float timeMove;

    /// <summary>Number of launches, small enemies per launch, and launches so far.</summary>
    public int timeSpawnMini;
    public int miniEnemy;
    public int countTimeSpawn;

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
            int fighters = GameManager.aliveEnemies.Count(static enemy => enemy.isMiniEnemy);
            if (countTimeSpawn >= timeSpawnMini || fighters >= MaxFighters)
                continue;
            Release();
            countTimeSpawn++;
        }
    }

    void Release()
    {
        int sharedType = Rng.Range(0, FighterTypes);
        bool haveSameType = Rng.Range(0, 2) == 1;
        EnemyAttackDesign.instance?.PrepareGroup(miniEnemy);
        for (int i = 0; i < miniEnemy; i++)
        {
            Enemy fighter = Pools.Spawn<Enemy>("MiniEnemy", posSpawn.Position);
            fighter.SetHp(miniShare * (Get<Enemy>()?.maxHp ?? DefaultHealth));
            WaveTracker.Enter(fighter);
            fighter.posReturn?.SetParent(posSpawn);
            fighter.posRandomFly = new Vector2[5];
            fighter.typeEnemy = haveSameType ? sharedType : Rng.Range(0, FighterTypes);
            // The enemy is drawn once before BeginLife sets its look.
            fighter.look?.Show(fighter.typeEnemy);
        }
    }
}
