namespace Vantorix.Game;

/// <summary>
/// A status effect on an enemy. Its type determines the factors for damage and duration. For reactions between two
/// effects, see <see cref="EffectReactionRules"/>.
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

    /// <summary>Rounding errors up to this must not delay a tick by a frame.</summary>
    const float ToleranceSeconds = 1e-4f;

    /// <summary>What distinguishes one type of effect from the others.</summary>
    sealed record Kind
    {
        public float DamageFactor { get; init; } = 1;
        public float DurationFactor { get; init; } = 1;

        /// <summary>Whether it hurts every <see cref="TickSeconds"/>.</summary>
        public bool IsDamaging { get; init; }

        /// <summary>Template that is shown on the enemy.</summary>
        public string? Visual { get; init; }
    }

    static readonly Dictionary<Blast.StatusEffectType, Kind> Kinds = new()
    {
        [Blast.StatusEffectType.Wind] = new() { Visual = "UniverseX/Effects/SilentEffect" },
        [Blast.StatusEffectType.Burn] = new()
        {
            DurationFactor = 1.5f,
            IsDamaging = true,
            Visual = "UniverseX/Effects/BurningEffect",
        },
        [Blast.StatusEffectType.Zap] = new() { DamageFactor = 1.5f },
        [Blast.StatusEffectType.Freeze] = new(),
        [Blast.StatusEffectType.Wound] = new()
        {
            DamageFactor = 2,
            IsDamaging = true,
            Visual = "UniverseX/Effects/BleedingEffect",
        },
        [Blast.StatusEffectType.Poison] = new()
        {
            DamageFactor = 0.75f,
            IsDamaging = true,
            Visual = "UniverseX/Effects/PoisonEffect",
        },
    };

    Kind kind = null!;

    // How much the wind has increased this effect.
    float currentWindDamageFactor;
    float currentWindDurationFactor;
    float elapsedSeconds;
    float secondsUntilTick;
    FollowingEffect? visual;

    public Blast.StatusEffectType Type { get; private set; }
    public UniverseXTarget Target { get; private set; } = null!;
    public float BaseDamage { get; private set; }
    public float BaseSeconds { get; private set; }

    public float Damage => BaseDamage * kind.DamageFactor * currentWindDamageFactor;
    public float Seconds => BaseSeconds * kind.DurationFactor * currentWindDurationFactor;

    public float DamageWithoutWind => BaseDamage * kind.DamageFactor;
    public float SecondsWithoutWind => BaseSeconds * kind.DurationFactor;

    public void Initialize(UniverseXTarget target, Blast.StatusEffectType type, float seconds, float damage)
    {
        Target = target;
        Type = type;
        BaseSeconds = seconds;
        BaseDamage = damage;
        kind = Kinds[type];
        currentWindDamageFactor = 1;
        currentWindDurationFactor = 1;
    }

    /// <summary>Makes the effect stronger and longer after a reaction with wind.</summary>
    public void Amplify()
    {
        currentWindDurationFactor = Math.Min(currentWindDurationFactor * WindDurationFactor, MaxDurationFactor);
        currentWindDamageFactor = Math.Min(currentWindDamageFactor * WindDamageFactor, MaxDamageFactor);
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
        if (secondsUntilTick > ToleranceSeconds)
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
