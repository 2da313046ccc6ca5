using System.Collections;

namespace Vantorix.Game;

public partial class Enemy
{
    const float SeeThrough = 0.156f;

    public GameObject? objShield;
    public Animator? animatorShield;
    public SpriteRenderer? sprShield;

    /// <summary>Shots hit the shield instead.</summary>
    public bool protectByShield;

    Routine? shieldCycle;

    void StartShieldCycle()
    {
        StopRoutine(shieldCycle);
        if (isShield && GameObject.Active)
            shieldCycle = StartRoutine(WaitDelayShield());
    }

    /// <summary>Down for a while, up for as long.</summary>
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

    public void enableShield() => RaiseShield(true);

    public void disableShield() => RaiseShield(false);

    void RaiseShield(bool up)
    {
        objShield?.SetActive(up);
        protectByShield = up;
    }

    /// <summary>The thin shield of an enemy that is still flying in.</summary>
    public void SetShieldProtectedEnemy(bool enable)
    {
        if (animatorShield.IsAlive())
            animatorShield.Enabled = !enable;
        sprShield?.SetAlpha(enable ? SeeThrough : 1);
        RaiseShield(enable);
    }

    /// <summary>Down for now, also on the way in or in a dive; its rhythm goes on.</summary>
    public void DisruptShield()
    {
        enemySpecial?.DropShield();
        if (!isShield && !protectByShield)
            return;
        SetShieldProtectedEnemy(false);
        MGEffectManager.PlayShieldDisruptEffect(mTransform.Position);
    }

    /// <summary>The expert item for it may break the shield that was hit.</summary>
    public static bool TryBreakShield(GameObject shield)
    {
        if (!GameManager.Instance.mod_ShieldBreakChance.Check(1))
            return false;
        BreakShield(shield);
        GameManager.Instance.PlayEIPopUpEffect(shield.Transform.Position, ExpertItemId.ShieldBreaker, 0.6f, null);
        return true;
    }

    /// <summary>Of the enemy to which that shield belongs.</summary>
    public static void BreakShield(GameObject shield) => shield.GetInParent<Enemy>()?.DisruptShield();
}
