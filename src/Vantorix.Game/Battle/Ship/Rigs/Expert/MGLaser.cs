/*
 * Burns enemies and stones along a beam and manages the one pooled ray that an item lends the
 * ship. Register builds the template that Fire spawns from; Fire then sets the rate and ties the
 * ray to the ship. From there the ray deals its damage in Update until Stop gives it back.
 */
namespace Vantorix.Game;

/// <summary>A broad beam through everything on its way. Each thing loses a share of its own full health a second.</summary>
public sealed class MGLaser : Component
{
    const float Reach = 15;

    static readonly Hit[] OnTheWay = new Hit[64];

    public float hpPercPerSec, bossMult = 1, castRadius = 0.45f;

    protected override void Update()
    {
        SoundManager.Instance.Sustain("beam-loop");
        // The rate is a fraction, not a percentage: at 0.5 and a frame of 0.02 s, share is 0.01,
        // so an enemy with 1000 maxHp loses 10, or 1 if bossMult is 0.1 and applies.
        float share = hpPercPerSec * Time.Delta;
        int count = Strikes.All(Transform.Position, castRadius, Transform.Up, Reach, OnTheWay);
        for (int i = 0; i < count; i++)
        {
            GameObject thing = OnTheWay[i].Object;
            if (thing.GetInParent<Enemy>() is { } enemy)
                enemy.TakeDamageByLazer(share * enemy.maxHp * (enemy.boss || enemy.enemyOld ? bossMult : 1), 0, DamageType.Beam, 1);
            else if (thing.GetInParent<Stone>() is { } rock)
                rock.TakeDamageByLaser(share * rock.maxHp, DamageType.Beam);
        }
    }
}

/// <summary>The ray that an expert item lends the ship.</summary>
static class PiercingLaser
{
    const string Template = "PiercingRay";
    const float OnBosses = 0.1f;

    static MGLaser? ray;

    public static void Register() => Templates.Register(Template, static thing =>
    {
        thing.Add<MGLaser>().bossMult = OnBosses;
        BeamLooks.Ray(thing, 0.9f);
        thing.Add<MGEffectAttacher>();
    });

    public static void Fire(float hpPercPerSec)
    {
        // Without this, a second call would overwrite the reference to a ray that is still
        // burning.
        Stop();
        Transform ship = Player.Instance.Transform;
        ray = Pools.Spawn<MGLaser>(Template, ship.Position);
        ray.hpPercPerSec = hpPercPerSec;
        ray.GameObject.Get<MGEffectAttacher>()!.target = ship;
        SoundManager.instance.PlaySoundFx("charge");
    }

    public static void Stop()
    {
        // A ray that is already inactive or gone is only forgotten, not despawned a second time.
        if (ray is { GameObject.Active: true } && ray.IsAlive())
            Pools.Despawn(ray.GameObject);
        ray = null;
    }
}
