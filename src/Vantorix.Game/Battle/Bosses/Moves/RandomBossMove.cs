/*
 * Loops by chaining: OnEnable starts a coroutine that waits and then starts a tween to a random
 * target, and the tween's completion starts the coroutine again.
 */
using System.Collections;

namespace Vantorix.Game;

/// <summary>Moves to random places in a rectangle, with a pause before each move.</summary>
public class RandomBossMove : Component
{
    public float MinX;
    public float MaxX;
    public float MinY;
    public float MaxY;
    public float PauseSeconds;
    public float MoveSeconds = 1;

    protected override void OnEnable() => StartRoutine(PauseThenMove());

    public void StopMoving() => StopAllRoutines();

    IEnumerator PauseThenMove()
    {
        yield return Wait.Seconds(PauseSeconds);
        Vector2 target = new(GameRandom.Range(MinX, MaxX), GameRandom.Range(MinY, MaxY));
        Transform.TweenPosition(target, MoveSeconds).Ease(Ease.Linear).OnComplete(MoveAgain);
    }

    void MoveAgain()
    {
        // An inactive object ends the chain here; OnEnable begins a new one.
        if (GameObject.IsActive)
            StartRoutine(PauseThenMove());
    }
}
