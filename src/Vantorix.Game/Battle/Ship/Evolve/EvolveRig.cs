using System.Numerics;

namespace Vantorix.Game;

/// <summary>A weapon that a ship's look brings out while the ship is evolved. It strikes in a steady rhythm.</summary>
public abstract class EvolveRig : Component
{
    /// <summary>Shown in the evolved form only.</summary>
    public GameObject? parts;

    /// <summary>Seconds between two strokes.</summary>
    public float gap = 1;
    public MGShipSkin? skin;

    float untilStroke;

    protected static PlayerController Ship => PlayerController.Instance;

    protected override void Update()
    {
        bool isOn = skin is { isUI: false } && Player.instanceExists && Player.Instance.IsEvolving;
        if (parts != null && parts.ActiveSelf != isOn)
        {
            parts.SetActive(isOn);
            untilStroke = gap;
        }
        if (!isOn || Ship.GetShootBanned())
            return;
        Work(Time.Delta);
        if ((untilStroke -= Time.Delta) > 0)
            return;
        untilStroke += gap;
        Strike();
    }

    protected virtual void Work(float delta) { }

    protected virtual void Strike() { }
}

/// <summary>Ship 4 draws a bow of light and shoots arrows that go through everything.</summary>
public class MGEvolve4 : EvolveRig
{
    public MGPlayerSkarvelShot? arrow;

    /// <summary>The string, from tip to tip over the arrow's end.</summary>
    public LineRenderer? line;
    public Vector2 tip = new(0.75f, -0.05f);

    const float Pull = 0.55f;

    float drawn;

    protected override void Work(float delta)
    {
        drawn = Math.Min(1, drawn + delta / gap);
        if (line == null)
            return;
        line.Points.Clear();
        line.Points.Add(tip with { X = -tip.X });
        line.Points.Add(tip - new Vector2(tip.X, Pull * drawn));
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

/// <summary>From ship 5's laser lightning leaps at the enemies around.</summary>
public class MGEvolve5 : EvolveRig
{
    const float BaseDamage = 5;

    protected override void Strike() => Pulse();

    /// <summary>Where the laser strikes, else from somewhere along it.</summary>
    public void Pulse()
    {
        if (skin?.beams is not [var laser, ..])
            return;
        float along = laser.Struck == null ? Rng.Range(0.5f, 0.8f) : 1;
        Ship.Evolve5_FireChainLaser(laser.Transform.Position + laser.Transform.Up * (laser.Length * along), BaseDamage);
    }
}

/// <summary>Blades turn round ship 8, a laser at the end of each.</summary>
public class MGEvolve8 : EvolveRig
{
    const int BladesAtLevel1 = 2;

    /// <summary>Degrees a second.</summary>
    public float rotateSpeed = 270;
    public float laserDps = 12;

    /// <summary>More of it for every power level.</summary>
    public float laserPowerDpsMult = 0.1f;
    public Transform[] blades = [];
    public MGSimpleLaser[] lasers = [];

    protected override void Start()
    {
        float dps = laserDps * PlayerController.bull8evolve_dmgMult_lasers;
        foreach (MGSimpleLaser laser in lasers)
            (laser.dps, laser.powerBonusMult) = (dps, dps * laserPowerDpsMult);
    }

    protected override void Work(float delta)
    {
        parts!.Transform.LocalRotation -= rotateSpeed * delta;
        bool all = ItemManager.evolveLevel[7] >= 2;
        for (int i = 0; i < blades.Length; i++)
            blades[i].GameObject.SetActive(all || i % BladesAtLevel1 == 0);
    }
}
