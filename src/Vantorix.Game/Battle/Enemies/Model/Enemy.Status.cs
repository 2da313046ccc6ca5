namespace Vantorix.Game;

public partial class Enemy
{
    public bool checkFrozen, isRuptured, bull6_injExp, isTeleporting, isStopFire;
    public float currentSpeedMult = 1;

    [Unbuilt("enemy status effects")]
    public void ApplyDebuffs(float stunDuration, TemperatureState tempState) { }

    [Unbuilt("enemy status effects")]
    public virtual void ApplyStun(float duration) { }

    [Unbuilt("enemy status effects")]
    public virtual void ApplySlowed(float duration, float spdMult) { }

    [Unbuilt("enemy status effects")]
    public virtual void ApplyBurned(float duration, float dot) { }

    [Unbuilt("enemy status effects")]
    public virtual void ApplyRuptured(float duration) { }

    [Unbuilt("enemy status effects")]
    public virtual void ApplyInjectedExplosion() { }

    [Unbuilt("enemy status effects")]
    public void GotHitByEMP(float empDur) { }

    /// <summary>Of the enemy to which that shield belongs.</summary>
    [Unbuilt("enemy status effects")]
    public static void BreakShield(GameObject shield) { }

    [Unbuilt("enemy status effects")]
    public void SetMoveSpeedMult(float spdMult) { }

    [Unbuilt("enemy status effects")]
    public void SetFireRateMult(float mult) { }

    [Unbuilt("enemy status effects")]
    public virtual void SetBulletSpeedMult(float spdMult) { }
}
