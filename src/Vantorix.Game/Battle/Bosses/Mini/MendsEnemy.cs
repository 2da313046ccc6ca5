namespace Vantorix.Game;

/// <summary>Heals an enemy when its clip says so: once over in all, or a weak ship would never be done with it.</summary>
public sealed class MendsEnemy : Component
{
    public Enemy enemy = null!;

    /// <summary>Of its full health.</summary>
    public float share = 0.05f;

    public ParticleSystem? effect;

    float mended;

    public void Mend()
    {
        if (mended >= 1)
            return;
        mended += share;
        enemy.GradAddHealth(share * enemy.maxHp);
        effect?.Play();
    }
}
