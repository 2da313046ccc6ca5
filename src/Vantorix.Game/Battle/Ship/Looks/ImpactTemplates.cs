namespace Vantorix.Game;

/// <summary>Explosions and sparks of the player's shots, by the names at which the battle asks for them. Their looks stand in data/Effects.</summary>
static class ImpactTemplates
{
    /// <summary>Each is one cached object that plays wherever it is asked to, with what is heard of it.</summary>
    static readonly (string Name, string Sound)[] OneShots =
    [
        ("BeamHit", ""), ("EffBossHit", "hit"), ("EffHitBull7", "hit"), ("EffHitBull8", "hit-metal"), ("EffHitShield", "hit-shield"),
        ("ExplosionSpecial", ""), ("FxCrit", ""), ("MissileBarrageExplosion", "explosion-tiny"), ("MissileHit", "explosion-tiny"),
    ];

    /// <summary>The same, of the roguelite: their looks stand in a folder of their own.</summary>
    static readonly string[] RogueliteOneShots = ["ShieldBreak", "SlashHit", "ThunderHit", "ToxicHit"];

    /// <summary>Each is a pooled effect that goes when it has played.</summary>
    static readonly string[] Pooled = ["EffHitBull10", "EffHitBull8Skin1", "FxEvade"];

    public static void Register()
    {
        foreach ((string name, string sound) in OneShots)
            RegisterOneShot(name, name, sound);
        foreach (string name in RogueliteOneShots)
            RegisterOneShot(name, "UniverseX/" + name);
        Templates.Register("PlayerExplosion", static thing => Particles(thing, "PlayerExplosion", playNow: false));
        foreach (string name in Pooled)
        {
            Templates.Register(name, thing =>
            {
                Particles(thing, name, playNow: true);
                thing.Add<GoesWhenPlayed>();
                thing.Add<MGImpactEffect>();
            });
        }
    }

    static void RegisterOneShot(string name, string effect, string sound = "") => Templates.Register("OneShotExplosions/" + name, thing =>
    {
        MGOneShotExplosion blast = thing.Add<MGOneShotExplosion>();
        blast.psExp = Particles(thing, effect, playNow: false);
        blast.acExp = sound == "" ? [] : [sound];
    });

    public static ParticleSystem Particles(GameObject thing, string effect, bool playNow, string layer = "Effects")
    {
        ParticleSystem particles = thing.Add<ParticleSystem>();
        particles.Data = ParticleData.Load(effect);
        particles.PlayOnEnable = playNow;
        particles.SortingLayer = layer;
        return particles;
    }
}

/// <summary>Returns its object to the pool once its particles are gone.</summary>
sealed class GoesWhenPlayed : Component
{
    ParticleSystem? particles;

    protected override void Update()
    {
        particles ??= Get<ParticleSystem>();
        if (particles is not { IsAliveAny: true })
            Pools.Despawn(GameObject);
    }
}
