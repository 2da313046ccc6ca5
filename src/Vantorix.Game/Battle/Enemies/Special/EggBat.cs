/*
 * Two routines run side by side from the moment the bat is enabled: one moves it in short random
 * flights without end, the other waits and then swaps it for an egg. The egg takes over the bat's
 * place, its parent and a multiple of its remaining health.
 */
using System.Collections;

namespace Vantorix.Game;

/// <summary>A bat hatched from an egg. If it survives for a while, it turns into an egg itself.</summary>
public sealed class EggBat : Component
{
    const float SecondsBeforeEgg = 5;
    const float PauseBetweenFlights = 0.5f;
    const float FirstFlightDistance = 1.9f;
    const float FirstFlightSeconds = 1;
    const float FlutterDistance = 0.3f;
    const float FlutterSeconds = 2;
    const int EggHealthFactor = 10;
    const float Left = -3;
    const float Right = 3;
    const float Lowest = -1.5f;
    const float Highest = 4.2f;

    public Enemy Enemy = null!;

    protected override void OnEnable()
    {
        WaveTracker.Enter(Enemy);
        StartRoutine(Wander());
        StartRoutine(TurnIntoEgg());
    }

    /// <summary>Flies away from the egg, then flutters near the place reached.</summary>
    IEnumerator Wander()
    {
        FlyNearby(FirstFlightDistance, FirstFlightSeconds, Ease.OutQuad);
        yield return Wait.Seconds(FirstFlightSeconds + PauseBetweenFlights);
        while (true)
        {
            FlyNearby(FlutterDistance, FlutterSeconds, Ease.Linear);
            yield return Wait.Seconds(FlutterSeconds + PauseBetweenFlights);
        }
    }

    void FlyNearby(float maxOffset, float seconds, Ease ease)
    {
        // Each axis is drawn separately, so the first flight can cover up to about 2.7 units
        // diagonally, not just 1.9.
        Vector2 offset = new(GameRandom.Range(-maxOffset, maxOffset), GameRandom.Range(-maxOffset, maxOffset));
        Vector2 target = Transform.Position + offset;
        // From X = 2.5, an offset of 1.5 would lead to 4, so the flight ends at 3 instead.
        target = new Vector2(Math.Clamp(target.X, Left, Right), Math.Clamp(target.Y, Lowest, Highest));
        Transform.TweenPosition(target, seconds).Ease(ease);
    }

    IEnumerator TurnIntoEgg()
    {
        // Flutters start 1.5 and 4 seconds after enabling, so the change at 5 seconds comes in
        // mid-flight.
        yield return Wait.Seconds(SecondsBeforeEgg);
        BattleEffects.Spawn("Teleport", Transform.Position);
        BatEgg egg = Pools.Spawn<BatEgg>("Enemies/Egg", Transform.Position, parent: Transform.Parent);
        egg.MaxBats = 1;
        // Based on the health left, so a damaged bat leaves a weaker egg: 30 left gives 300.
        egg.Enemy.SetFullHealth(Enemy.Health * EggHealthFactor);
        Pools.Despawn(GameObject);
    }
}
