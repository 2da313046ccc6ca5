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
        ("BossHit", "hit"),
        ("VioletHit", "hit"),
        ("BlueHit", "hit-metal"),
        ("ShieldHit", "hit-shield"),
        ("OrangeBurst", ""),
        ("CriticalHit", ""),
        ("MissileBarrageExplosion", "explosion-tiny"),
        ("MissileHit", "explosion-tiny"),
    ];

    /// <summary>One-shot effects of the roguelite mode. Their particles are described in a subfolder.</summary>
    static readonly string[] RogueliteOneShots = ["ShieldBreak", "SlashHit", "ThunderHit", "ToxicHit"];

    /// <summary>Effects that can play in several places at once, so each time one is taken from its pool.</summary>
    static readonly string[] PooledEffects = ["PooledOrangeBurst", "PooledBlueHit", "Evaded"];

    public static void Register()
    {
        foreach ((string name, string sound) in OneShots)
            RegisterOneShot(name, name, sound);
        foreach (string name in RogueliteOneShots)
            RegisterOneShot(name, "UniverseX/" + name);
        foreach (string name in PooledEffects)
            RegisterPooledEffect(name);
        // There is only one ship, which keeps this effect and plays it at each of its deaths.
        Templates.Register(
            "PlayerExplosion",
            static root => EffectParts.AddParticles(root, "PlayerExplosion", playNow: false)
        );
    }

    static void RegisterPooledEffect(string name) =>
        Templates.Register(
            name,
            root =>
            {
                EffectParts.AddParticles(root, name, playNow: true);
                root.Add<DespawnWhenFinished>();
                root.Add<CountedImpactEffect>();
            }
        );

    static void RegisterOneShot(string name, string effect, string sound = "") =>
        Templates.Register(
            "OneShotExplosions/" + name,
            root =>
            {
                ReusedExplosion explosion = root.Add<ReusedExplosion>();
                explosion.Particles = EffectParts.AddParticles(root, effect, playNow: false);
                explosion.Sounds = sound == "" ? [] : [sound];
            }
        );
}
