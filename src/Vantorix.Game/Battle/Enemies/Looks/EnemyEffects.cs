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

    /// <summary>Effects with one cached object, which plays wherever it is needed.</summary>
    static readonly string[] OneShots = ["Explosion", "FxHeadshot", "FxRupture", "FxShieldDisrupt"];

    /// <summary>Pooled effects that despawn after playing.</summary>
    static readonly string[] Pooled =
    [
        "EffDie",
        "ExStone",
        "FxEnemyTele",
        "FxNotiTele",
        "FxEnemyBombDestroy",
        "explosion-large",
    ];

    /// <summary>Effects that follow an enemy until they are detached.</summary>
    static readonly string[] Attached =
    [
        "EnemyEmpEffect",
        "EnemyDoTEffect",
        "EnemyChilledEffect",
        "EnemyBurnedEffect",
        "EnemyRupturedEffect",
        "EnemyInjExpEffect",
    ];

    public static void Register()
    {
        foreach (string name in OneShots)
        {
            Templates.Register(
                "OneShotExplosions/" + name,
                root =>
                {
                    OneShotExplosion explosion = root.Add<OneShotExplosion>();
                    explosion.Particles = AddParticles(root, name, playNow: false);
                    explosion.MaxExplosionsPerFrame = MaxExplosionsPerFrame;
                }
            );
        }
        foreach (string name in Pooled)
        {
            Templates.Register(
                name,
                root =>
                {
                    AddParticles(root, name, playNow: true);
                    root.Add<DespawnWhenFinished>();
                }
            );
        }
        foreach (string name in Attached)
        {
            Templates.Register(
                name,
                root =>
                {
                    AddParticles(root, name, playNow: true);
                    root.Add<FollowingEffect>();
                }
            );
        }
        foreach (ElementType element in Enum.GetValues<ElementType>())
        {
            if (element != ElementType.None)
                RegisterElement(element);
        }
    }

    static void RegisterElement(ElementType element)
    {
        Templates.Register(
            "Battle/ElemTrail_" + element,
            root => AddParticles(root, "ElemTrail" + element, playNow: false).SortingLayer = "Enemies"
        );
        Templates.Register(
            "ElemDBomb_" + element,
            root =>
            {
                OneShotEffect effect = root.Add<OneShotEffect>();
                effect.ParticleEffect = AddParticles(root, "ElemBomb" + element, playNow: false);
                effect.Duration = CloudSeconds;
                AddCloud(TemplateParts.AddChild(root, "Cloud"), element);
                SineWaveMove sinking = root.Add<SineWaveMove>();
                sinking.Speed = 1.5f;
                sinking.Frequency = 2.5f;
                sinking.Amplitude = 0.7f;
            }
        );
    }

    /// <summary>Adds the cloud that the burst leaves behind. It sinks towards the ship.</summary>
    static void AddCloud(GameObject cloud, ElementType element)
    {
        AddParticles(cloud, "ElemCloud" + element, playNow: true).SortingLayer = "Enemies";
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
        ImpactTemplates.AddParticles(root, effect, playNow);
}
