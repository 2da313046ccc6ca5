namespace Vantorix.Game;

/// <summary>Bared while the convoy game runs. It never breaks: what hits it wears down the fighters' bar.</summary>
public class MGCD_EnemyHit : Enemy
{
    /// <summary>Of the bar, in hundredths, for a point of damage.</summary>
    public float hpPercPerDmg = 0.001f;

    /// <summary>Instead: the bar is worth this part of the boss's health.</summary>
    public float bossShare;

    float Worth => bossShare > 0 && GetInParent<MGBossController>() is { maxHp: > 0 } boss ? 1 / boss.HelperHealth(bossShare) : hpPercPerDmg * 0.01f;

    public override void AddHealth(float delta, DamageType dmgType, BulletController? bc = null)
    {
        if (delta >= 0 || !enableDamage)
            return;
        float loss = LossOf(GameManager.ApplyDmgMults(-delta, dmgType, this));
        dmgTakenInHalfSec += loss;
        MGMinigame_ConvoyDefense.instance?.OnEnemyHit(-loss * Worth);
    }

    /// <summary>A bomb costs it nothing.</summary>
    protected override float OnHpChanged(float delta) => hp;
}

/// <summary>On whatever flies against the convoy: its end counts for the convoy.</summary>
public class MGCD_Enemy : Component
{
    protected override void Wake() => Get<Enemy>()!.onKilled.Add(OnDie);

    static void OnDie() => MGMinigame_ConvoyDefense.instance?.OnEnemyDie();
}
