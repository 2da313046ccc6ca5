namespace Vantorix.Game;

/// <summary>
/// Heals an enemy when its animation calls for it. The total is limited to its full health, because a weak ship could
/// never kill it otherwise.
/// </summary>
public sealed class SelfHealing : Component
{
    public Enemy Enemy = null!;

    /// <summary>Fraction of the full health that is restored each time.</summary>
    public float HealFraction = 0.05f;

    public ParticleSystem? HealEffect;

    float healedFraction;

    public void HealEnemy()
    {
        if (healedFraction >= 1)
            return;
        healedFraction += HealFraction;
        Enemy.HealGradually(HealFraction * Enemy.MaxHealth);
        HealEffect?.Play();
    }
}
