namespace Vantorix.Game;

/// <summary>
/// Anything that the skills of the roguelite mode can damage: enemies, rocks, and the box with new skills.
/// </summary>
public interface IDamageable
{
    public enum HitImpactType
    {
        None = -1,
        Laser = 0,
        ExplodeSpecial = 1,
        Penetrate = 2,
        Slash = 3,
        Toxic = 4,
    }

    GameObject GameObject { get; }
    Transform Transform { get; }

    float Health { get; }

    bool IsTargetable => true;

    /// <summary>Returns the remaining health. At 0 or less, the target is dead or gone.</summary>
    float TakeDamage(int damage);

    /// <summary>Plays the hit animation, such as a small hop.</summary>
    void PlayHitAnimation(float intensity);

    void SpawnHitImpact(HitImpactType type, float scale = 1);

    /// <param name="damage">Damage per second. Lightning does all of it at once.</param>
    void ApplyStatusEffect(StatusEffectType type, float seconds, float damage);

    /// <summary>
    /// Returns what a collider belongs to; null for a shield, a bomb, or a part of a boss that cannot be hurt in the
    /// current phase.
    /// </summary>
    public static IDamageable? FindTarget(Collider shape)
    {
        IDamageable? target = shape.GameObject.Get<IDamageable>() ?? UniverseXTarget.FindOrAdd(shape.GameObject);
        return target is { IsTargetable: true } ? target : null;
    }
}
