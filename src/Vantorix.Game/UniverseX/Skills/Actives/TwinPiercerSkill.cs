namespace Vantorix.Game;

/// <summary>Lances that pierce all enemies in their way, and may make them bleed.</summary>
sealed class TwinPiercerSkill : ActiveSkill
{
    const float FlightSeconds = 1;

    /// <summary>From this level on, a second pair is thrown.</summary>
    const int FirstDoubleLevel = 3;

    protected override void Activate()
    {
        Throw(0);
        if (SkillLevel >= FirstDoubleLevel)
            Throw(8);
    }

    void Throw(float lean)
    {
        ThrowLance(-0.5f, lean);
        ThrowLance(0.5f, -lean);
    }

    void ThrowLance(float x, float angle)
    {
        SkillShot lance = Shoot("UniverseX/Shots/Lance", ShipPosition + new Vector2(x, 0.5f), angle);
        Pools.Despawn(lance.GameObject, FlightSeconds);
    }

    public override void OnTargetHit(SkillShot shot, IDamageable target)
    {
        Hurt(target, IDamageable.HitImpactType.Penetrate);
        RollEffect(target, StatusEffectType.Wound, Data.EffectChancePercent / 100);
    }
}
