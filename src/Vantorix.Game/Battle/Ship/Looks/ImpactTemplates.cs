namespace Vantorix.Game;

/// <summary>
/// Templates of the explosions and sparks where the player's shots hit. Their particles are described in data/Effects.
/// </summary>
static class ImpactTemplates
{
    /// <summary>
    /// One-shot effects. Each has a single object, which is moved to wherever the effect plays. The sound is optional.
    /// </summary>
    static readonly (string Name, string Sound)[] OneShots =
    [
        ("BeamHit", ""),
        ("EffBossHit", "hit"),
        ("EffHitBull7", "hit"),
        ("EffHitBull8", "hit-metal"),
        ("EffHitShield", "hit-shield"),
        ("ExplosionSpecial", ""),
        ("FxCrit", ""),
        ("MissileBarrageExplosion", "explosion-tiny"),
        ("MissileHit", "explosion-tiny"),
    ];

    /// <summary>One-shot effects of the roguelite mode. Their particles are described in a subfolder.</summary>
    static readonly string[] RogueliteOneShots = ["ShieldBreak", "SlashHit", "ThunderHit", "ToxicHit"];

    /// <summary>Effects that can play in several places at once, so each time one is taken from its pool.</summary>
    static readonly string[] PooledEffects = ["EffHitBull10", "EffHitBull8Skin1", "FxEvade"];

    public static void Register()
    {
        foreach ((string name, string sound) in OneShots)
            RegisterOneShot(name, name, sound);
        foreach (string name in RogueliteOneShots)
            RegisterOneShot(name, "UniverseX/" + name);
        Templates.Register("PlayerExplosion", static root => AddParticles(root, "PlayerExplosion", playNow: false));
        foreach (string name in PooledEffects)
        {
            Templates.Register(
                name,
                root =>
                {
                    AddParticles(root, name, playNow: true);
                    root.Add<DespawnWhenFinished>();
                    root.Add<CountedImpactEffect>();
                }
            );
        }
    }

    static void RegisterOneShot(string name, string effect, string sound = "") =>
        Templates.Register(
            "OneShotExplosions/" + name,
            root =>
            {
                OneShotExplosion explosion = root.Add<OneShotExplosion>();
                explosion.Particles = AddParticles(root, effect, playNow: false);
                explosion.Sounds = sound == "" ? [] : [sound];
            }
        );

    /// <param name="playNow">Whether the particles appear whenever their object is activated.</param>
    public static ParticleSystem AddParticles(GameObject root, string effect, bool playNow, string layer = "Effects")
    {
        ParticleSystem particles = root.Add<ParticleSystem>();
        particles.PlayedEffect = ParticleEffect.Load(effect);
        particles.PlayOnEnable = playNow;
        particles.SortingLayer = layer;
        return particles;
    }
}

/// <summary>Returns its object to the pool once its particles are gone.</summary>
sealed class DespawnWhenFinished : Component
{
    ParticleSystem? particles;

    protected override void Update()
    {
        particles ??= Get<ParticleSystem>();
        if (particles is not { IsEmittingOrVisible: true })
            Pools.Despawn(GameObject);
    }
}
