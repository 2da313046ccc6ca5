using System.Collections;

namespace Vantorix.Game;

public partial class Enemy
{
    const float ThinShieldAlpha = 0.156f;

    public GameObject? ShieldBubble;
    public Animator? ShieldAnimator;
    public SpriteRenderer? ShieldSprite;

    /// <summary>Whether shots hit the shield instead of the enemy.</summary>
    public bool IsProtectedByShield;

    Routine? shieldRoutine;

    void StartShieldCycle()
    {
        StopRoutine(shieldRoutine);
        if (HasShieldCycle && GameObject.Active)
            shieldRoutine = StartRoutine(RepeatShieldCycle());
    }

    /// <summary>Keeps the shield down and up in turn, for <see cref="ShieldPhaseSeconds"/> seconds each.</summary>
    IEnumerator RepeatShieldCycle()
    {
        while (HasShieldCycle)
        {
            yield return Wait.Seconds(ShieldPhaseSeconds);
            if (EmpSecondsLeft <= 0)
                TurnShieldOn();
            yield return Wait.Seconds(ShieldPhaseSeconds);
            TurnShieldOff();
        }
    }

    public void TurnShieldOn() => SetShieldUp(true);

    public void TurnShieldOff() => SetShieldUp(false);

    void SetShieldUp(bool up)
    {
        ShieldBubble?.SetActive(up);
        IsProtectedByShield = up;
    }

    /// <summary>Shows or hides the thin shield of an enemy that is still flying in.</summary>
    public void SetEntryShield(bool enable)
    {
        if (ShieldAnimator.IsAlive())
            ShieldAnimator.Enabled = !enable;
        ShieldSprite?.SetAlpha(enable ? ThinShieldAlpha : 1);
        SetShieldUp(enable);
    }

    /// <summary>Takes the shield down, even while the enemy flies in or dives. Its cycle continues.</summary>
    public void DisruptShield()
    {
        DivingBomber?.LowerShield();
        if (!HasShieldCycle && !IsProtectedByShield)
            return;
        SetEntryShield(false);
        ImpactEffectCounter.PlayShieldDisruptEffect(OwnTransform.Position);
    }

    /// <summary>Breaks the shield that was hit, with the chance given by the player's expert item.</summary>
    public static bool TryBreakShield(GameObject shield)
    {
        if (!BattleManager.Instance.ShieldBreakChance.RollChance(1))
            return false;
        BreakShield(shield);
        BattleManager.Instance.ShowExpertItemIcon(shield.Transform.Position, ExpertItemId.ShieldBreaker, 0.6f, null);
        return true;
    }

    /// <summary>Breaks the shield of the enemy to which this object belongs.</summary>
    public static void BreakShield(GameObject shield) => shield.GetInParent<Enemy>()?.DisruptShield();
}
