namespace Vantorix.Game;

/// <summary>The effects of enemies and their weapons, by the names at which the battle asks for them. Their looks stand in data/Effects.</summary>
static class EnemyEffects
{
    /// <summary>A bomb may clear the whole field in one frame.</summary>
    const int MostAtOnce = 10;

    /// <summary>Seconds that the cloud of an element hangs in the air, and degrees a second that it heats or cools.</summary>
    const float CloudTime = 5, CloudHeat = 30;

    /// <summary>Each is one cached object that plays wherever it is asked to.</summary>
    static readonly string[] OneShots = ["Explosion", "FxHeadshot", "FxRupture", "FxShieldDisrupt"];

    /// <summary>Each is a pooled effect that goes when it has played.</summary>
    static readonly string[] Pooled = ["EffDie", "ExStone", "FxEnemyTele", "FxNotiTele", "FxEnemyBombDestroy", "explosion-large"];

    /// <summary>These follow an enemy about until they are let go.</summary>
    static readonly string[] Attached =
        ["EnemyEmpEffect", "EnemyDoTEffect", "EnemyChilledEffect", "EnemyBurnedEffect", "EnemyRupturedEffect", "EnemyInjExpEffect"];

    public static void Register()
    {
        foreach (string name in OneShots)
            Templates.Register("OneShotExplosions/" + name, thing =>
            {
                MGOneShotExplosion explosion = thing.Add<MGOneShotExplosion>();
                (explosion.psExp, explosion.maxInstanceCount) = (Particles(thing, name, playNow: false), MostAtOnce);
            });
        foreach (string name in Pooled)
        {
            Templates.Register(name, thing =>
            {
                Particles(thing, name, playNow: true);
                thing.Add<GoesWhenPlayed>();
            });
        }
        foreach (string name in Attached)
        {
            Templates.Register(name, thing =>
            {
                Particles(thing, name, playNow: true);
                thing.Add<MGEffectAttacher>();
            });
        }
        foreach (ElementType element in Enum.GetValues<ElementType>().Skip(1))
            RegisterElement(element);
    }

    static void RegisterElement(ElementType element)
    {
        Templates.Register("MG/ElemTrail_" + element, thing => Particles(thing, "ElemTrail" + element, playNow: false).SortingLayer = "Enemies");
        Templates.Register("ElemDBomb_" + element, thing =>
        {
            MGEffectOneShot effect = thing.Add<MGEffectOneShot>();
            (effect.ps, effect.duration) = (Particles(thing, "ElemBomb" + element, playNow: false), CloudTime);
            AddCloud(Build.Child(thing, "Cloud"), element);
            SineWaveMove sinking = thing.Add<SineWaveMove>();
            (sinking.speed, sinking.freq, sinking.mag) = (1.5f, 2.5f, 0.7f);
        });
    }

    /// <summary>What the burst leaves in the air: it sinks towards the ship.</summary>
    static void AddCloud(GameObject cloud, ElementType element)
    {
        Particles(cloud, "ElemCloud" + element, playNow: true).SortingLayer = "Enemies";
        cloud.Layer = Layers.Zone;
        cloud.Add<CircleCollider>().Radius = 0.6f;
        if (element is ElementType.Fire or ElementType.Ice)
            cloud.Add<MGFlameCollider>().tempPerSec = element == ElementType.Fire ? CloudHeat : -CloudHeat;
        else
            cloud.Add<MGSetPlayerDebuff>().debuffType = element switch
            {
                ElementType.Electro => PlayerDebuff.Disrupted,
                ElementType.Acid => PlayerDebuff.Corroded,
                _ => PlayerDebuff.Disoriented,
            };
        cloud.Get<MGSetPlayerDebuff>()?.duration = 3.5f;
    }

    static ParticleSystem Particles(GameObject thing, string effect, bool playNow) => ImpactTemplates.Particles(thing, effect, playNow);
}
