namespace Vantorix.Game;

/// <summary>Heals an enemy when its clip says so.</summary>
public sealed class MendsEnemy : Component
{
    public Enemy enemy = null!;

    /// <summary>Of its full health.</summary>
    public float share = 0.05f;

    public ParticleSystem? effect;

    public void Mend()
    {
        enemy.GradAddHealth(share * enemy.maxHp);
        effect?.Play();
    }
}
