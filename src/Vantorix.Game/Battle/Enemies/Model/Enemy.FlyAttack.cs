using System.Collections;

namespace Vantorix.Game;

// The fly attack: the enemy flies a round through the field while its weapon fires.
public partial class Enemy
{
    public float FlyAttackDelay;
    public Vector2[] FlyAttackPath = new Vector2[5];
    public ShotController? FlyAttackGun;
    public LinearLockOnShot? FlyAttackShot;

    public void StartFlyAttack()
    {
        if (GameObject.Active && !IsDiveDisabled() && FlyAttackPlanner.Instance is { } design)
            flyAttackRoutine = StartRoutine(RepeatFlyAttacks(design));
    }

    IEnumerator RepeatFlyAttacks(FlyAttackPlanner design)
    {
        while (true)
        {
            IsBackInFormation = false;
            yield return Wait.Seconds(FlyAttackDelay);
            if (FlyAttackGun.IsAlive())
            {
                FlyAttackGun.GameObject.SetActive(true);
                FlyAttackGun.StartShooting();
            }
            RegisterMove(OwnTransform.TweenPath(FlyAttackPath, design.FlightSeconds).Ease(Ease.Linear))
                .OnComplete(FlyHome);
            yield return Wait.Seconds(design.FlightSeconds + design.SecondsBetweenFlights);
            while (!IsBackInFormation)
                yield return null;
        }
    }

    void FlyHome() =>
        RegisterMove(OwnTransform.TweenPosition(SlotPosition, 1.5f).Ease(Ease.Linear))
            .OnComplete(() =>
            {
                IsBackInFormation = true;
                FlyAttackGun?.GameObject.SetActive(false);
            });
}
