using System.Numerics;

namespace Vantorix.Game;

/// <summary>
/// A weapon of a ship's skin that only appears while the ship is evolved. It strikes at regular intervals.
/// </summary>
public abstract class EvolveRig : Component
{
    /// <summary>Only visible in the evolved form.</summary>
    public GameObject? parts;

    /// <summary>Seconds between two strikes.</summary>
    public float gap = 1;
    public MGShipSkin? skin;

    float untilStrike;

    protected static PlayerController Ship => PlayerController.Instance;

    protected override void Update()
    {
        bool isOn = skin is { isUI: false } && Player.instanceExists && Player.Instance.IsEvolving;
        if (parts != null && parts.ActiveSelf != isOn)
        {
            parts.SetActive(isOn);
            untilStrike = gap;
        }
        if (!isOn || Ship.GetShootBanned())
            return;
        Animate(Time.Delta);
        untilStrike -= Time.Delta;
        if (untilStrike > 0)
            return;
        untilStrike += gap;
        Strike();
    }

    protected virtual void Animate(float delta) { }

    protected virtual void Strike() { }
}

/// <summary>Ship 4 draws a bow of light and shoots arrows that go through everything.</summary>
public class MGEvolve4 : EvolveRig
{
    public MGPlayerSkarvelShot? arrow;

    /// <summary>The bowstring, which runs from tip to tip behind the arrow.</summary>
    public LineRenderer? line;
    public Vector2 tip = new(0.75f, -0.05f);

    const float MaxPull = 0.55f;

    float drawn;

    protected override void Animate(float delta)
    {
        drawn = Math.Min(1, drawn + delta / gap);
        if (line == null)
            return;
        line.Points.Clear();
        line.Points.Add(tip with { X = -tip.X });
        line.Points.Add(tip - new Vector2(tip.X, MaxPull * drawn));
        line.Points.Add(tip);
    }

    protected override void Strike()
    {
        drawn = 0;
        if (arrow == null)
            return;
        arrow.baseDamage = Ship.evolve4_arrowDmg;
        arrow.Fire();
    }
}

/// <summary>Lightning jumps from the laser of ship 5 to the enemies around.</summary>
public class MGEvolve5 : EvolveRig
{
    const float BaseDamage = 5;

    protected override void Strike() => Pulse();

    /// <summary>Starts where the laser hits, or else at a random point along it.</summary>
    public void Pulse()
    {
        if (skin?.beams is not [var laser, ..])
            return;
        float share = laser.HitTarget == null ? Rng.Range(0.5f, 0.8f) : 1;
        Vector2 start = laser.Transform.Position + laser.Transform.Up * (laser.Length * share);
        Ship.Evolve5_FireChainLaser(start, BaseDamage);
    }
}

/// <summary>Blades rotate around ship 8, with a laser at the end of each.</summary>
public class MGEvolve8 : EvolveRig
{
    const int BladesAtLevel1 = 2;

    /// <summary>Degrees per second.</summary>
    public float rotateSpeed = 270;
    public float laserDps = 12;

    /// <summary>Additional damage for each power level, as a fraction of the base damage.</summary>
    public float laserPowerDpsMult = 0.1f;
    public Transform[] blades = [];
    public MGSimpleLaser[] lasers = [];

    protected override void Start()
    {
        float dps = laserDps * PlayerController.bull8evolve_dmgMult_lasers;
        foreach (MGSimpleLaser laser in lasers)
        {
            laser.dps = dps;
            laser.powerBonusMult = dps * laserPowerDpsMult;
        }
    }

    protected override void Animate(float delta)
    {
        parts!.Transform.LocalRotation -= rotateSpeed * delta;
        bool showsAll = ItemManager.evolveLevel[ShipIndex.Ship8] >= 2;
        for (int i = 0; i < blades.Length; i++)
            blades[i].GameObject.SetActive(showsAll || i % BladesAtLevel1 == 0);
    }
}
