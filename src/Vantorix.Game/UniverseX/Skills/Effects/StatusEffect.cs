namespace Vantorix.Game;

/// <summary>
/// A status effect on an enemy. Its type determines the factors for damage and duration. For reactions between two
/// effects, see <see cref="EffectCombinations"/>.
/// </summary>
public sealed class StatusEffect
{
    public const float INTERVAL_TIME = 0.25f;
    public const float MAX_MUL_DAMAGE = 3.5f;
    public const float MAX_MUL_TIME = 3;

    /// <summary>
    /// Factors of wind. The first one applies to the damage that its target takes, and both apply to an effect that
    /// wind reacts with.
    /// </summary>
    public const float WIND_DAMAGE = 1.12f;
    public const float WIND_TIME = 1.2f;

    /// <param name="Ticks">Whether it hurts four times a second. Otherwise it only lasts for a while.</param>
    sealed record Kind(float Damage, float Time, bool Ticks, string? Visual);

    static readonly Dictionary<AOEDamage.EFFECT, Kind> Kinds = new()
    {
        [AOEDamage.EFFECT.WIND] = new(1, 1, false, "UniverseX/Effects/SilentEffect"),
        [AOEDamage.EFFECT.BURN] = new(1, 1.5f, true, "UniverseX/Effects/BurningEffect"),
        [AOEDamage.EFFECT.ZAP] = new(1.5f, 1, false, null),
        [AOEDamage.EFFECT.FREEZE] = new(1, 1, false, null),
        [AOEDamage.EFFECT.WOUND] = new(2, 1, true, "UniverseX/Effects/BleedingEffect"),
        [AOEDamage.EFFECT.POISON] = new(0.75f, 1, true, "UniverseX/Effects/PoisonEffect"),
    };

    Kind kind = null!;
    float mulDamage;
    float mulTime;
    float passed;
    float untilNext;
    MGEffectAttacher? visual;

    public AOEDamage.EFFECT Type { get; private set; }
    public UniverseXImpact Target { get; private set; } = null!;
    public float BaseDamage { get; private set; }
    public float BaseTime { get; private set; }

    public float Damage => BaseDamage * kind.Damage * mulDamage;
    public float Seconds => BaseTime * kind.Time * mulTime;

    /// <summary>Without the increase by wind.</summary>
    public float DamageWithoutWind => BaseDamage * kind.Damage;
    public float SecondsWithoutWind => BaseTime * kind.Time;

    public void Initialize(UniverseXImpact target, AOEDamage.EFFECT type, float time, float damage)
    {
        Target = target;
        Type = type;
        BaseTime = time;
        BaseDamage = damage;
        kind = Kinds[type];
        mulDamage = 1;
        mulTime = 1;
    }

    /// <summary>Makes the effect stronger and longer after a reaction with wind.</summary>
    public void Amplify()
    {
        mulTime = Math.Min(mulTime * WIND_TIME, MAX_MUL_TIME);
        mulDamage = Math.Min(mulDamage * WIND_DAMAGE, MAX_MUL_DAMAGE);
    }

    /// <summary>Starts the effect, or restarts it if it is running.</summary>
    public void Begin()
    {
        passed = 0;
        untilNext = kind.Ticks ? INTERVAL_TIME : Seconds;
        Target.ShowIndicator(Type);
        if (kind.Visual != null)
        {
            visual?.Detach();
            visual = Target.Attach(kind.Visual, -1);
        }
    }

    /// <summary>Returns false when the effect has ended.</summary>
    public bool Step(float delta)
    {
        untilNext -= delta;
        if (untilNext > 1e-4f)
            return true;
        if (!kind.Ticks)
            return false;
        untilNext += INTERVAL_TIME;
        if (Target.TakeDamage((int)(Damage * INTERVAL_TIME)) <= 0)
            return true;
        Target.RunTakeDamageAnim(0.1f);
        bool isOver = passed > Seconds;
        passed += INTERVAL_TIME;
        return !isOver;
    }

    public void End()
    {
        visual?.Detach();
        visual = null;
    }
}
