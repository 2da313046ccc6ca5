namespace Vantorix.Game;

/// <summary>
/// Evens out the length of boss fights: the faster a boss loses health, the less damage each hit does, and the slower,
/// the more. A strong ship still gets a proper fight, a weak one can finish it, and better weapons still win sooner.
/// Copies of one boss share an instance.
/// </summary>
public sealed class BossEndurance(float seconds, int copies)
{
    /// <summary>
    /// Exponents that flatten differences in firepower: twice the damage has only 2^(1 - exponent) times the effect.
    /// The second one applies to weak ships, which are helped more than strong ones are slowed.
    /// </summary>
    const float DampingExponent = 0.7f;
    const float WeakShipDampingExponent = 0.8f;

    /// <summary>
    /// Fraction of the health, and of the target time, that counts as spent before the first hit. It keeps the first
    /// few hits from being judged alone.
    /// </summary>
    const float HeadStartFraction = 0.08f;

    double firstHitTime = -1;
    float damageDealtFraction;

    /// <summary>
    /// The player's damage rate, as a multiple of the rate that would end the fight in the target time.
    /// </summary>
    public float RelativeDamageRate =>
        (HeadStartFraction + damageDealtFraction) / (HeadStartFraction + (float)(Time.Now - firstHitTime) / seconds);

    /// <summary>
    /// Divisor for the damage of each hit. The health of a boss's helpers is multiplied by it, so that they are as
    /// tough as the boss.
    /// </summary>
    public float DamageDivisor =>
        firstHitTime < 0
            ? 1
            : MathF.Pow(RelativeDamageRate, RelativeDamageRate < 1 ? WeakShipDampingExponent : DampingExponent);

    /// <summary>
    /// Returns the damage that a hit does to a boss with the given maximum health. Bombs are not evened out.
    /// </summary>
    public float ScaleDamage(float damage, DamageType damageType, float maxHealth)
    {
        if (damageType == DamageType.Bomb)
            return damage;
        if (firstHitTime < 0)
            firstHitTime = Time.Now;
        // The player's damage bonus against bosses is left out, so that it keeps its full effect.
        damageDealtFraction += damage / PowerDisplay.BossDamageFactor / (maxHealth * copies);
        return damage / DamageDivisor;
    }
}
