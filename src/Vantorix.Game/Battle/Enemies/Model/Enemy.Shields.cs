using System.Collections;

namespace Vantorix.Game;

// The shield of an enemy. It is up while the enemy flies in or dives. Some enemies also raise it again and again.
public partial class Enemy
{
    /// <summary>Opacity of the shield while the enemy flies in.</summary>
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
        if (HasShieldCycle && GameObject.IsActive)
            shieldRoutine = StartRoutine(RepeatShieldCycle());
    }

    /// <summary>Keeps the shield down and up in turn, for <see cref="ShieldPhaseSeconds"/> seconds each.</summary>
    IEnumerator RepeatShieldCycle()
    {
        while (HasShieldCycle)
        {
            yield return Wait.Seconds(ShieldPhaseSeconds);
            if (GunSilenceSecondsLeft <= 0)
                TurnShieldOn();
            yield return Wait.Seconds(ShieldPhaseSeconds);
            TurnShieldOff();
        }
    }

    public void TurnShieldOn() => SetShieldUp(true);

    public void TurnShieldOff() => SetShieldUp(false);

    void SetShieldUp(bool isUp)
    {
        ShieldBubble?.SetActive(isUp);
        IsProtectedByShield = isUp;
    }

    /// <summary>Shows or hides the thin shield of an enemy that is still flying in.</summary>
    public void SetEntryShield(bool isUp)
    {
        if (ShieldAnimator.Exists())
            ShieldAnimator.Enabled = !isUp;
        ShieldSprite?.SetAlpha(isUp ? ThinShieldAlpha : 1);
        SetShieldUp(isUp);
    }

    /// <summary>Takes the shield down, even while the enemy flies in. Its cycle continues.</summary>
    public void DisruptShield()
    {
        if (!HasShieldCycle && !IsProtectedByShield)
            return;
        SetEntryShield(false);
        Explosions.Play("FxShieldDisrupt", Transform.Position);
    }

    /// <summary>
    /// May break the shield that was hit. The chance comes from an expert item of the player. Returns whether it broke.
    /// </summary>
    public static bool TryBreakShield(GameObject shield)
    {
        if (!BattleManager.Instance.ShieldPiercingChance.RollChance(1))
            return false;
        BreakShield(shield);
        BattleManager.Instance.ShowExpertItemIcon(shield.Transform.Position, ExpertItemId.ShieldBreaker, 0.6f, null);
        return true;
    }

    /// <summary>Breaks the shield of the enemy to which this object belongs.</summary>
    public static void BreakShield(GameObject shield) => shield.GetInParent<Enemy>()?.DisruptShield();
}
