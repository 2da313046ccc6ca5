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

    static readonly Dictionary<StatusEffectType, Kind> Kinds = new()
    {
        [StatusEffectType.Wind] = new() { Visual = "UniverseX/Effects/Silent" },
        [StatusEffectType.Burn] = new()
        {
            DurationFactor = 1.5f,
            IsDamaging = true,
            Visual = "UniverseX/Effects/Burning",
        },
        [StatusEffectType.Zap] = new() { DamageFactor = 1.5f },
        [StatusEffectType.Freeze] = new(),
        [StatusEffectType.Wound] = new()
        {
            DamageFactor = 2,
            IsDamaging = true,
            Visual = "UniverseX/Effects/Bleeding",
        },
        [StatusEffectType.Poison] = new()
        {
            DamageFactor = 0.75f,
            IsDamaging = true,
            Visual = "UniverseX/Effects/Poisoned",
        },
    };

    Kind kind = null!;

    // How much the wind has increased this effect.
    float currentWindDamageFactor;
    float currentWindDurationFactor;

    float secondsUntilTick;
    int ticksLeft;
    FollowingEffect? visual;

    public StatusEffectType Type { get; private set; }
    public UniverseXTarget Target { get; private set; } = null!;
    public float BaseDamage { get; private set; }
    public float BaseSeconds { get; private set; }

    public float Damage => BaseDamage * kind.DamageFactor * currentWindDamageFactor;
    public float Seconds => BaseSeconds * kind.DurationFactor * currentWindDurationFactor;

    public float DamageWithoutWind => BaseDamage * kind.DamageFactor;
    public float SecondsWithoutWind => BaseSeconds * kind.DurationFactor;

    public void Initialize(UniverseXTarget target, StatusEffectType type, float seconds, float damage)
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
        if (kind.IsDamaging)
        {
            // An effect of 1 second hurts six times: four times in that second, and twice after it.
            ticksLeft = (int)(Seconds / TickSeconds) + 2;
            secondsUntilTick = TickSeconds;
        }
        else
        {
            ticksLeft = 1;
            secondsUntilTick = Seconds;
        }
        Target.ShowEffectIcon(Type);
        if (kind.Visual != null)
        {
            visual?.Detach();
            visual = Target.AttachVisual(kind.Visual, -1);
        }
    }

    /// <summary>Returns whether the effect is over. A dead enemy ends its effects itself.</summary>
    public bool Advance(float delta)
    {
        secondsUntilTick -= delta;
        if (secondsUntilTick > ToleranceSeconds)
            return false;
        secondsUntilTick += TickSeconds;
        if (kind.IsDamaging)
        {
            bool isDead = Target.TakeDamage((int)(Damage * TickSeconds)) <= 0;
            if (isDead)
                return false;
            Target.PlayHitAnimation(0.1f);
        }
        ticksLeft--;
        return ticksLeft == 0;
    }

    public void End()
    {
        visual?.Detach();
        visual = null;
    }
}
