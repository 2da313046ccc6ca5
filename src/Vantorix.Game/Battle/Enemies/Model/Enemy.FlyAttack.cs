using System.Collections;

namespace Vantorix.Game;

// The fly attack: the enemy leaves its formation, and fires while it flies a round through the field.
public partial class Enemy
{
    /// <summary>Seconds that the enemy waits in its formation before each flight.</summary>
    public float FlyAttackDelay;
    public Vector2[] FlyAttackPath = new Vector2[5];
    public PatternGun? FlyAttackGun;

    /// <summary>The shot of <see cref="FlyAttackGun"/>.</summary>
    public LinearLockOnShot? FlyAttackShot;

    public void StartFlyAttack()
    {
        if (GameObject.IsActive && !IsFlyAttackDisabled() && FlyAttackPlanner.Instance is { } planner)
            flyAttackRoutine = StartRoutine(RepeatFlyAttacks(planner));
    }

    IEnumerator RepeatFlyAttacks(FlyAttackPlanner planner)
    {
        while (true)
        {
            IsBackInFormation = false;
            yield return Wait.Seconds(FlyAttackDelay);
            if (FlyAttackGun.Exists())
            {
                FlyAttackGun.GameObject.SetActive(true);
                FlyAttackGun.StartShooting();
            }
            RegisterMove(Transform.TweenPath(FlyAttackPath, planner.FlightSeconds).Ease(Ease.Linear))
                .OnComplete(FlyHome);
            yield return Wait.Seconds(planner.FlightSeconds + planner.SecondsBetweenFlights);
            while (!IsBackInFormation)
                yield return null;
        }
    }

    void FlyHome() =>
        RegisterMove(Transform.TweenPosition(SlotPosition, 1.5f).Ease(Ease.Linear))
            .OnComplete(() =>
            {
                IsBackInFormation = true;
                FlyAttackGun?.GameObject.SetActive(false);
            });
}
