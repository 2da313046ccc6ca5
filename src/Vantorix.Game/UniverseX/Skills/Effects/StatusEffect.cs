namespace Vantorix.Game;

/// <summary>
/// A status effect on an enemy. Its type determines the factors for damage and duration. For reactions between two
/// effects, see <see cref="EffectCombinations"/>.
/// </summary>
public sealed class StatusEffect
{
    public const float TickSeconds = 0.25f;
    public const float MaxDamageFactor = 3.5f;
    public const float MaxDurationFactor = 3;

    /// <summary>
    /// Factor on all damage that a target takes in the wind, and on the damage of an effect that wind reacts with.
    /// </summary>
    public const float WindDamageFactor = 1.12f;

    /// <summary>Factor on the duration of an effect that wind reacts with.</summary>
    public const float WindDurationFactor = 1.2f;

    /// <param name="Damage">Factor on the damage.</param>
    /// <param name="Time">Factor on the duration.</param>
    /// <param name="IsDamaging">Whether it hurts every <see cref="TickSeconds"/>.</param>
    sealed record Kind(float Damage, float Time, bool IsDamaging, string? Visual);

    static readonly Dictionary<AreaDamage.StatusEffectType, Kind> Kinds = new()
    {
        [AreaDamage.StatusEffectType.WIND] = new(1, 1, false, "UniverseX/Effects/SilentEffect"),
        [AreaDamage.StatusEffectType.BURN] = new(1, 1.5f, true, "UniverseX/Effects/BurningEffect"),
        [AreaDamage.StatusEffectType.ZAP] = new(1.5f, 1, false, null),
        [AreaDamage.StatusEffectType.FREEZE] = new(1, 1, false, null),
        [AreaDamage.StatusEffectType.WOUND] = new(2, 1, true, "UniverseX/Effects/BleedingEffect"),
        [AreaDamage.StatusEffectType.POISON] = new(0.75f, 1, true, "UniverseX/Effects/PoisonEffect"),
    };

    Kind kind = null!;

    // The increase by wind.
    float damageFactor;
    float durationFactor;
    float elapsedSeconds;
    float secondsUntilTick;
    FollowingEffect? visual;

    public AreaDamage.StatusEffectType Type { get; private set; }
    public UniverseXTarget Target { get; private set; } = null!;
    public float BaseDamage { get; private set; }
    public float BaseSeconds { get; private set; }

    public float Damage => BaseDamage * kind.Damage * damageFactor;
    public float Seconds => BaseSeconds * kind.Time * durationFactor;

    public float DamageWithoutWind => BaseDamage * kind.Damage;
    public float SecondsWithoutWind => BaseSeconds * kind.Time;

    public void Initialize(UniverseXTarget target, AreaDamage.StatusEffectType type, float time, float damage)
    {
        Target = target;
        Type = type;
        BaseSeconds = time;
        BaseDamage = damage;
        kind = Kinds[type];
        damageFactor = 1;
        durationFactor = 1;
    }

    /// <summary>Makes the effect stronger and longer after a reaction with wind.</summary>
    public void Amplify()
    {
        durationFactor = Math.Min(durationFactor * WindDurationFactor, MaxDurationFactor);
        damageFactor = Math.Min(damageFactor * WindDamageFactor, MaxDamageFactor);
    }

    /// <summary>Starts the effect, or restarts it if it is running.</summary>
    public void Begin()
    {
        elapsedSeconds = 0;
        secondsUntilTick = kind.IsDamaging ? TickSeconds : Seconds;
        Target.ShowEffectIcon(Type);
        if (kind.Visual != null)
        {
            visual?.Detach();
            visual = Target.AttachVisual(kind.Visual, -1);
        }
    }

    /// <summary>Returns false when the effect has ended.</summary>
    public bool Advance(float delta)
    {
        secondsUntilTick -= delta;
        if (secondsUntilTick > 1e-4f)
            return true;
        if (!kind.IsDamaging)
            return false;
        secondsUntilTick += TickSeconds;
        // If the enemy dies, it ends its effects itself.
        if (Target.TakeDamage((int)(Damage * TickSeconds)) <= 0)
            return true;
        Target.PlayHitAnimation(0.1f);
        bool isOver = elapsedSeconds > Seconds;
        elapsedSeconds += TickSeconds;
        return !isOver;
    }

    public void End()
    {
        visual?.Detach();
        visual = null;
    }
}
