namespace Vantorix.Game;

/// <summary>
/// Registers the effects of enemies and their weapons under the names that the battle uses. Their looks are defined in
/// data/Effects.
/// </summary>
static class EnemyEffects
{
    /// <summary>Higher than usual, because a bomb may clear the whole field in one frame.</summary>
    const int MaxExplosionsPerFrame = 10;

    /// <summary>Seconds for which the cloud of an element lasts.</summary>
    const float CloudSeconds = 5;

    /// <summary>Degrees per second by which a cloud of fire heats the ship, and one of ice cools it.</summary>
    const float CloudDegreesPerSecond = 30;

    /// <summary>Explosions with one cached object, which plays wherever it is needed.</summary>
    static readonly string[] CachedExplosions = ["Explosion", "Headshot", "WeakSpotBurst", "EnemyShieldDisrupted"];

    /// <summary>Pooled effects that despawn after playing.</summary>
    static readonly string[] PooledEffects =
    [
        "EnemyDeath",
        "RockExplosion",
        "Teleport",
        "TeleportWarning",
        "EnemyBombExplosion",
        "LargeExplosion",
    ];

    /// <summary>Effects that show the state of an enemy, and follow it until they are detached.</summary>
    static readonly string[] StateEffects =
    [
        "EnemyEmp",
        "EnemyDamageOverTime",
        "EnemyChilled",
        "EnemyBurned",
        "EnemyWeakSpot",
        "EnemyToxic",
    ];

    public static void Register()
    {
        foreach (string name in CachedExplosions)
            RegisterExplosion(name);
        foreach (string name in PooledEffects)
            RegisterEffect<DespawnWhenFinished>(name);
        foreach (string name in StateEffects)
            RegisterEffect<FollowingEffect>(name);
        foreach (ElementType element in Enum.GetValues<ElementType>())
        {
            if (element == ElementType.None)
                continue;
            RegisterTrail(element);
            RegisterBlast(element);
        }
    }

    static void RegisterExplosion(string name) =>
        Templates.Register(
            "OneShotExplosions/" + name,
            root =>
            {
                ReusedExplosion explosion = root.Add<ReusedExplosion>();
                explosion.Particles = AddParticles(root, name, playNow: false);
                explosion.MaxExplosionsPerFrame = MaxExplosionsPerFrame;
            }
        );

    /// <summary>Registers an effect that plays as soon as it appears.</summary>
    /// <typeparam name="T">The component that moves the effect or ends it.</typeparam>
    static void RegisterEffect<T>(string name)
        where T : Component, new() =>
        Templates.Register(
            name,
            root =>
            {
                AddParticles(root, name, playNow: true);
                root.Add<T>();
            }
        );

    /// <summary>Registers the trail of a flying enemy that leaves an element behind.</summary>
    static void RegisterTrail(ElementType element) =>
        Templates.Register(
            "Battle/ElementTrail" + element,
            root => AddParticles(root, "ElementTrail" + element, playNow: false).SortingLayer = "Enemies"
        );

    /// <summary>
    /// Returns the name of the blast with which an enemy dies if it has a <see cref="Enemy.DeathBlastElement"/>.
    /// </summary>
    public static string GetBlastTemplate(ElementType element) => "DeathBlast" + element;

    /// <summary>
    /// Registers a blast: a burst, and a cloud that stays for some seconds and sinks towards the ship.
    /// </summary>
    static void RegisterBlast(ElementType element) =>
        Templates.Register(
            GetBlastTemplate(element),
            root =>
            {
                OneShotEffect burst = root.Add<OneShotEffect>();
                burst.ParticleEffect = AddParticles(root, "ElementBurst" + element, playNow: false);
                burst.Duration = CloudSeconds;
                AddCloud(TemplateParts.AddChild(root, "Cloud"), element);
                SineWaveMove sinking = root.Add<SineWaveMove>();
                sinking.Speed = 1.5f;
                sinking.Frequency = 2.5f;
                sinking.Amplitude = 0.7f;
            }
        );

    /// <summary>Makes the object a cloud that applies the element to a ship inside.</summary>
    static void AddCloud(GameObject cloud, ElementType element)
    {
        AddParticles(cloud, "ElementCloud" + element, playNow: true).SortingLayer = "Enemies";
        cloud.Layer = CollisionLayers.Zone;
        cloud.Add<CircleCollider>().Radius = 0.6f;
        if (element is ElementType.Fire or ElementType.Ice)
        {
            cloud.Add<TemperatureZone>().TemperaturePerSecond =
                element == ElementType.Fire ? CloudDegreesPerSecond : -CloudDegreesPerSecond;
            return;
        }
        DebuffOnContact debuff = cloud.Add<DebuffOnContact>();
        debuff.DebuffSeconds = 3.5f;
        debuff.Debuff = element switch
        {
            ElementType.Electro => PlayerDebuff.Disrupted,
            ElementType.Acid => PlayerDebuff.Corroded,
            _ => PlayerDebuff.Disoriented,
        };
    }

    static ParticleSystem AddParticles(GameObject root, string effect, bool playNow) =>
        EffectParts.AddParticles(root, effect, playNow);
}
