using System.Collections;

namespace Vantorix.Game;

// The fly attack: the enemy flies a round through the field while its weapon fires.
public partial class Enemy
{
    public float delayFly;
    public Vector2[] posRandomFly = new Vector2[5];
    public SkarvelShotCtrl? flyWeapon;
    public SkarvelLinearLockOnShot? skarvelShotFly;

    public void StartFlyAttack()
    {
        if (GameObject.Active && !IsSwoopDisabled() && EnemyAttackDesign.instance is { } design)
            flyRoutine = StartRoutine(FlyAttack(design));
    }

    IEnumerator FlyAttack(EnemyAttackDesign design)
    {
        while (true)
        {
            isCheckReturn = false;
            yield return Wait.Seconds(delayFly);
            if (flyWeapon.IsAlive())
            {
                flyWeapon.GameObject.SetActive(true);
                flyWeapon.StartShotRoutine();
            }
            Track(mTransform.TweenPath(posRandomFly, design.timeFly).Ease(Ease.Linear)).OnComplete(FlyHome);
            yield return Wait.Seconds(design.timeFly + design.timeWaitNextFly);
            while (!isCheckReturn)
                yield return null;
        }
    }

    void FlyHome() =>
        Track(mTransform.TweenPosition(SlotPosition, 1.5f).Ease(Ease.Linear))
            .OnComplete(() =>
            {
                isCheckReturn = true;
                flyWeapon?.GameObject.SetActive(false);
            });
}
