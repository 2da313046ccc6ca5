using System.Collections;

namespace Vantorix.Game;

public partial class Enemy
{
    const float ThinShieldAlpha = 0.156f;

    public GameObject? objShield;
    public Animator? animatorShield;
    public SpriteRenderer? sprShield;

    /// <summary>Whether shots hit the shield instead of the enemy.</summary>
    public bool protectByShield;

    Routine? shieldCycle;

    void StartShieldCycle()
    {
        StopRoutine(shieldCycle);
        if (isShield && GameObject.Active)
            shieldCycle = StartRoutine(WaitDelayShield());
    }

    /// <summary>Keeps the shield down and up in turn, for <see cref="delayTimeShield"/> seconds each.</summary>
    IEnumerator WaitDelayShield()
    {
        while (isShield)
        {
            yield return Wait.Seconds(delayTimeShield);
            if (curEmpDur <= 0)
                enableShield();
            yield return Wait.Seconds(delayTimeShield);
            disableShield();
        }
    }

    public void enableShield() => SetShieldUp(true);

    public void disableShield() => SetShieldUp(false);

    void SetShieldUp(bool up)
    {
        objShield?.SetActive(up);
        protectByShield = up;
    }

    /// <summary>Shows or hides the thin shield of an enemy that is still flying in.</summary>
    public void SetShieldProtectedEnemy(bool enable)
    {
        if (animatorShield.IsAlive())
            animatorShield.Enabled = !enable;
        sprShield?.SetAlpha(enable ? ThinShieldAlpha : 1);
        SetShieldUp(enable);
    }

    /// <summary>Takes the shield down, even while the enemy flies in or dives. Its cycle continues.</summary>
    public void DisruptShield()
    {
        enemySpecial?.DropShield();
        if (!isShield && !protectByShield)
            return;
        SetShieldProtectedEnemy(false);
        MGEffectManager.PlayShieldDisruptEffect(mTransform.Position);
    }

    /// <summary>Breaks the shield that was hit, with the chance given by the player's expert item.</summary>
    public static bool TryBreakShield(GameObject shield)
    {
        if (!GameManager.Instance.mod_ShieldBreakChance.Check(1))
            return false;
        BreakShield(shield);
        GameManager.Instance.PlayEIPopUpEffect(shield.Transform.Position, ExpertItemId.ShieldBreaker, 0.6f, null);
        return true;
    }

    /// <summary>Breaks the shield of the enemy to which this object belongs.</summary>
    public static void BreakShield(GameObject shield) => shield.GetInParent<Enemy>()?.DisruptShield();
}
