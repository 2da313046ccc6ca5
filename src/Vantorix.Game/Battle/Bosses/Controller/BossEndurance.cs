namespace Vantorix.Game;

/// <summary>
/// How a boss bears the ship's fire: the quicker its health goes, the less each hit takes, and the slower, the more. So the fight
/// stays a fight for a ship at full power and comes to an end for one that arrives weak, and better weapons still end it sooner.
/// Copies of one boss share it.
/// </summary>
public sealed class BossEndurance(float seconds, int copies)
{
    /// <summary>Of twice the fire 2 to the power of (1 - this) is left. A weak ship is helped more than a strong one is slowed.</summary>
    const float Levelling = 0.7f, LevellingWeak = 0.8f;

    /// <summary>The part of its health that counts as lost in the usual time before the first hit, so that none is judged alone.</summary>
    const float Before = 0.08f;

    double firstHit = -1;
    float dealt;

    /// <summary>The ship's fire, in multiples of what would end the fight in the wanted seconds.</summary>
    public float Pressure => (Before + dealt) / (Before + (float)(Time.Now - firstHit) / seconds);

    /// <summary>What fire of its strength is worth in fire of the usual one: helpers of the boss are as tough as he is.</summary>
    public float Weight => firstHit < 0 ? 1 : MathF.Pow(Pressure, Pressure < 1 ? LevellingWeak : Levelling);

    /// <summary>What a hit takes from a boss that has so much health in all.</summary>
    public float Bear(float damage, DamageType kind, float maxHealth)
    {
        if (kind == DamageType.Bomb)
            return damage;
        if (firstHit < 0)
            firstHit = Time.Now;
        // What his crystals are worth against him he never gets used to.
        dealt += damage / PowerController.AgainstBoss / (maxHealth * copies);
        return damage / Weight;
    }
}
