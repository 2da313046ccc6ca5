using System.Collections;

namespace Vantorix.Game;

/// <summary>A bat hatched from an egg. If it survives for a while, it turns into an egg itself.</summary>
public sealed class EggBat : Component
{
    const float timeWait = 5;
    const float timeWait2 = 0.5f;
    const float FirstFlightDistance = 1.9f;
    const float FlutterDistance = 0.3f;
    const int EggHealthFactor = 10;
    const float Left = -3;
    const float Right = 3;
    const float Lowest = -1.5f;
    const float Highest = 4.2f;

    public Enemy enemy = null!;

    protected override void OnEnable()
    {
        WaveTracker.Enter(enemy);
        StartRoutine(Wander());
        StartRoutine(TurnIntoEgg());
    }

    /// <summary>Flies away from the egg, then flutters near the place reached.</summary>
    IEnumerator Wander()
    {
        for (float reach = FirstFlightDistance; ; reach = FlutterDistance)
        {
            Vector2 to = Transform.Position + new Vector2(Rng.Range(-reach, reach), Rng.Range(-reach, reach));
            to = new Vector2(Math.Clamp(to.X, Left, Right), Math.Clamp(to.Y, Lowest, Highest));
            Transform
                .TweenPosition(to, reach > FlutterDistance ? 1 : 2)
                .Ease(reach > FlutterDistance ? Ease.OutQuad : Ease.Linear);
            yield return Wait.Seconds(timeWait2 + (reach > FlutterDistance ? 1 : 2));
        }
    }

    IEnumerator TurnIntoEgg()
    {
        yield return Wait.Seconds(timeWait);
        BattleEffects.Spawn("FxEnemyTele", Transform.Position);
        HeroEnemyEgg egg = Pools.Spawn<HeroEnemyEgg>("HeroEnemyEgg", Transform.Position, parent: Transform.Parent);
        egg.maxSpawn = 1;
        egg.enemy.SetHp(enemy.hp * EggHealthFactor);
        Pools.Despawn(GameObject);
    }
}
