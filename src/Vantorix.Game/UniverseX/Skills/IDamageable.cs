namespace Vantorix.Game;

/// <summary>What the skills of the roguelite mode can hurt: enemies, rocks, and the box that holds new skills.</summary>
public interface IDamageable
{
    public enum HitImpactType { None = -1, Laser = 0, ExplodeSpecial = 1, Penetrate = 2, Slash = 3, Toxic = 4 }

    GameObject GameObject { get; }
    Transform Transform { get; }

    /// <summary>What it has left.</summary>
    float Hp { get; }

    bool IsTarget => true;

    /// <summary>Returns what is left; 0 or less is dead or gone.</summary>
    float TakeDamage(int damage);

    /// <summary>Makes it hop.</summary>
    void RunTakeDamageAnim(float intensity);

    void SpawnHitImpact(HitImpactType type, float scale);

    void StartEffect(AOEDamage.EFFECT type, float time, float damage);

    /// <summary>Whoever owns that shape; none for a shield, a bomb, or a part of a boss whose phase has not come.</summary>
    public static IDamageable? Of(Collider shape) => shape.GameObject.Get<IDamageable>() is { IsTarget: true } target ? target : null;
}
