namespace Vantorix.Game;

/// <summary>
/// Evens out the length of boss fights: the faster a boss loses health, the less damage each hit does, and the slower,
/// the more. A strong ship still gets a proper fight, a weak one can finish it, and better weapons still win sooner.
/// Copies of one boss share an instance.
/// </summary>
public sealed class BossEndurance(float seconds, int copies)
{
    /// <summary>
    /// Flattens differences in firepower: twice the damage has only 2^(1 - exponent) times the effect.
    /// </summary>
    const float DampingExponent = 0.7f;

    /// <summary>
    /// The same exponent for ships that are too weak. It is higher, so they are helped more than strong ones are
    /// slowed.
    /// </summary>
    const float WeakShipDampingExponent = 0.8f;

    /// <summary>
    /// This much of the health, and of the target time, counts as spent before the first hit. Otherwise the first few
    /// hits alone would decide how strong the ship seems.
    /// </summary>
    const float HeadStartFraction = 0.08f;

    double firstHitTime = -1;
    float damageDealtFraction;

    /// <summary>
    /// The player's damage rate, as a multiple of the rate that would end the fight in the target time.
    /// </summary>
    public float RelativeDamageRate
    {
        get
        {
            float elapsedFraction = (float)(Time.Now - firstHitTime) / seconds;
            return (HeadStartFraction + damageDealtFraction) / (HeadStartFraction + elapsedFraction);
        }
    }

    /// <summary>
    /// Divisor for the damage of each hit. The health of a boss's helpers is multiplied by it, so that they are as
    /// tough as the boss.
    /// </summary>
    public float DamageDivisor
    {
        get
        {
            if (firstHitTime < 0)
                return 1;
            float rate = RelativeDamageRate;
            return MathF.Pow(rate, rate < 1 ? WeakShipDampingExponent : DampingExponent);
        }
    }

    /// <summary>
    /// Returns the damage that a hit does to a boss with the given maximum health. Bombs are not evened out.
    /// </summary>
    public float AdaptDamage(float damage, DamageType damageType, float maxHealth)
    {
        if (damageType == DamageType.Bomb)
            return damage;
        if (firstHitTime < 0)
            firstHitTime = Time.Now;
        // The player's damage bonus against bosses is left out, so that it keeps its full effect.
        damageDealtFraction += damage / BossMasteryBonus.DamageFactor / (maxHealth * copies);
        return damage / DamageDivisor;
    }
}
