namespace Vantorix.Game;

/// <summary>Short effects of ships, enemies and their bullets. An effect without a template is skipped.</summary>
static class BattleEffects
{
    /// <summary>Plays a cached effect that many hits share.</summary>
    public static void PlayImpact(string name, Vector2 position, ImpactType kind = ImpactType.BulletImpact) =>
        ImpactEffects.Spawn(name, position, 0, kind, oneShot: true);

    /// <summary>Plays the explosion of an enemy, in the colour of its look.</summary>
    public static void PlayBurst(Vector2 position, EnemyLook? look)
    {
        if (BattleManager.HasInstance && !ImpactEffectCounter.IsAtLimit(ImpactType.DeadExplosion))
            Explosions.Play("Explosion", position, color: look?.MainColor);
    }

    /// <summary>Starts or stops an optional effect, unless it is already in that state.</summary>
    public static void SetPlaying(ParticleSystem? effect, bool isOn)
    {
        if (!effect.Exists() || effect.IsEmitting == isOn)
            return;
        if (isOn)
            effect.Play();
        else
            effect.Stop();
    }

    public static void Spawn(string name, Vector2 position)
    {
        if (Templates.Exists(name))
            Pools.Spawn(name, position);
    }
}
