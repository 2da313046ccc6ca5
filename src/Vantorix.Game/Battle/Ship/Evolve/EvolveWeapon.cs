using System.Numerics;

namespace Vantorix.Game;

/// <summary>
/// A weapon of a ship's skin that only appears while the ship is evolved. It strikes at regular intervals.
/// </summary>
public abstract class EvolveWeapon : Component
{
    /// <summary>Only visible in the evolved form.</summary>
    public GameObject? EvolvedParts;

    /// <summary>Seconds between two strikes.</summary>
    public float StrikeInterval = 1;
    public ShipSkin? Skin;

    float secondsToStrike;

    protected static PlayerController Controller => PlayerController.Instance;

    protected override void Update()
    {
        bool isOn = Skin is { IsInMenu: false } && PlayerShip.HasInstance && PlayerShip.Instance.IsEvolved;
        if (EvolvedParts != null && EvolvedParts.IsActiveSelf != isOn)
        {
            EvolvedParts.SetActive(isOn);
            secondsToStrike = StrikeInterval;
        }
        if (!isOn || Controller.FiringBan.IsActive)
            return;
        Animate(Time.Delta);
        secondsToStrike -= Time.Delta;
        if (secondsToStrike > 0)
            return;
        secondsToStrike += StrikeInterval;
        Strike();
    }

    protected virtual void Animate(float delta) { }

    protected virtual void Strike() { }
}

/// <summary>Ship 4 draws a bow of light and shoots arrows that go through everything.</summary>
public class Ship4EvolveBow : EvolveWeapon
{
    /// <summary>How far the string is pulled back when the arrow flies.</summary>
    const float MaxPull = 0.55f;
    const float ArrowDamage = 50;

    public PlayerPatternGun? Arrow;

    /// <summary>The bowstring, which runs from tip to tip behind the arrow.</summary>
    public LineRenderer? Bowstring;
    public Vector2 BowTip = new(0.75f, -0.05f);

    /// <summary>How far the bow is drawn, from 0 to 1.</summary>
    float drawnShare;

    protected override void Animate(float delta)
    {
        drawnShare = Math.Min(1, drawnShare + delta / StrikeInterval);
        if (Bowstring == null)
            return;
        Vector2 leftTip = BowTip with { X = -BowTip.X };
        Vector2 middle = new(0, BowTip.Y - MaxPull * drawnShare);
        Bowstring.Points.Clear();
        Bowstring.Points.Add(leftTip);
        Bowstring.Points.Add(middle);
        Bowstring.Points.Add(BowTip);
    }

    protected override void Strike()
    {
        drawnShare = 0;
        if (Arrow == null)
            return;
        Arrow.BaseDamage = ArrowDamage;
        Arrow.Fire();
    }
}

/// <summary>Lightning jumps from the laser of ship 5 to the enemies around.</summary>
public class Ship5EvolveLightning : EvolveWeapon
{
    const float BaseDamage = 5;

    /// <summary>The lightning starts where the laser hits, or else at a random point along it.</summary>
    protected override void Strike()
    {
        if (Skin?.Beams is not [var laser, ..])
            return;
        float share = laser.HitTarget == null ? GameRandom.Range(0.5f, 0.8f) : 1;
        Vector2 start = laser.Transform.Position + laser.Transform.Up * (laser.Length * share);
        Controller.Weapons.Get<Ship5Weapon>().FireLaserChain(start, BaseDamage);
    }
}

/// <summary>Blades rotate around ship 8, with a laser at the end of each.</summary>
public class Ship8EvolveBlades : EvolveWeapon
{
    /// <summary>Damage of each laser per second at power level 0.</summary>
    const float LaserDamage = 31.2f;

    /// <summary>Additional damage per second for each power level.</summary>
    const float LaserDamagePerPowerLevel = 3.12f;

    const float DegreesPerSecond = 270;

    public Transform[] Blades = [];
    public ThinLaser[] Lasers = [];

    protected override void Start()
    {
        foreach (ThinLaser laser in Lasers)
        {
            laser.DamagePerSecond = LaserDamage;
            laser.DamagePerPowerLevel = LaserDamagePerPowerLevel;
        }
    }

    protected override void Animate(float delta)
    {
        EvolvedParts!.Transform.LocalRotation -= DegreesPerSecond * delta;
        bool hasAllBlades = BattleEquipment.EvolveStages[8] >= 2;
        for (int i = 0; i < Blades.Length; i++)
        {
            // Evolve stage 1 has only every other blade.
            Blades[i].GameObject.SetActive(hasAllBlades || i % 2 == 0);
        }
    }
}
