using System.Numerics;

namespace Vantorix.Game;

/// <summary>
/// Builds what is visible of the ships' lasers. Each has a bright core, a wide halo, arcs that wind around it, and a
/// light at each end. All of them have the colour of the skin.
/// </summary>
static class BeamLooks
{
    /// <param name="Position">Where the laser starts, relative to its parent.</param>
    /// <param name="Arcs">Number of arcs that wind around it.</param>
    /// <param name="Drawing">Sprite of the core.</param>
    /// <param name="Color">Colour for the first skin of a ship.</param>
    readonly record struct Laser(
        Vector2 Position,
        bool CanPierce,
        float Reach,
        int Arcs,
        string Drawing,
        ShotColor Color
    );

    /// <summary>By ship number.</summary>
    static readonly Dictionary<int, Laser[]> Lasers = new()
    {
        [5] = [new(new(0, 0.5f), CanPierce: false, Reach: 13, Arcs: 2, "bullets/laser-2", ShotColor.Indigo)],
        [9] = [new(new(0, 0.5f), CanPierce: true, Reach: 14, Arcs: 2, "bullets/laser-3", ShotColor.Cold)],
        [10] = [CreateWingLaser(-1), CreateWingLaser(1)],
    };

    /// <param name="side">-1 for the left wing, 1 for the right one.</param>
    static Laser CreateWingLaser(int side)
    {
        Vector2 position = ShipGuns.Ship10LaserPosition;
        position.X *= side;
        return new(position, CanPierce: false, Reach: 10, Arcs: 0, "bullets/laser-1", ShotColor.Blue);
    }

    /// <summary>Colour of the glow around a laser, by the colour of its core.</summary>
    static readonly Dictionary<ShotColor, string> GlowColors = new()
    {
        [ShotColor.Blue] = "#4AB4FF",
        [ShotColor.Violet] = "#A26BFF",
        [ShotColor.Green] = "#5BFFB0",
        [ShotColor.White] = "#CFE8FF",
        [ShotColor.Indigo] = "#6B7BFF",
        [ShotColor.Teal] = "#35F0E0",
        [ShotColor.Cold] = "#8FE0FF",
    };

    /// <summary>Returns the glow colour of a skin.</summary>
    /// <param name="baseColor">Colour for the first skin of the ship.</param>
    public static Color GetGlowColor(ShotColor baseColor, int skin) =>
        Color.FromHex(GlowColors[GetSkinColor(baseColor, skin)]);

    /// <summary>Each skin uses the colour that follows that of the previous skin.</summary>
    static ShotColor GetSkinColor(ShotColor baseColor, int skin) =>
        (ShotColor)(((int)baseColor + skin) % GlowColors.Count);

    /// <summary>Adds the lasers of a ship, if it has any.</summary>
    public static void AddLasers(GameObject root, ShipSkin shipSkin, int ship, int skin)
    {
        if (!Lasers.TryGetValue(ship, out Laser[]? lasers))
            return;
        foreach (Laser laser in lasers)
        {
            ShotColor color = GetSkinColor(laser.Color, skin);
            GameObject laserObject = ShipLooks.AddChild(root, "Laser", laser.Position);
            shipSkin.LaserObjects.Add(laserObject);
            shipSkin.Beams.Add(BuildBeam(laserObject, laser, color));
        }
    }

    /// <summary>Creates a large beam, which stays hidden until it is fired.</summary>
    public static ShipBeam AddLargeBeam(GameObject ship)
    {
        GameObject beamObject = ShipLooks.AddChild(ship, "GreatBeam", new(0, 0.5f));
        beamObject.SetActive(false);
        Laser laser = new(default, CanPierce: true, Reach: 14, Arcs: 2, "bullets/laser-3", ShotColor.Cold);
        ShipBeam beam = BuildBeam(beamObject, laser, laser.Color);
        beam.Width = 1;
        beam.MuzzleSize = 1;
        return beam;
    }

    /// <summary>Creates a beam that pierces everything. The caller sets its width.</summary>
    public static ShipBeam AddPiercingBeam(GameObject parent)
    {
        Laser laser = new(default, CanPierce: true, Reach: 15, Arcs: 2, "bullets/laser-3", ShotColor.Teal);
        ShipBeam beam = BuildBeam(ShipLooks.AddChild(parent, "Beam"), laser, laser.Color);
        beam.MuzzleSize = 0.9f;
        return beam;
    }

    public static ShipBeam AddSmallBeam(GameObject parent, Vector2 position, float reach, ShotColor baseColor, int skin)
    {
        ShotColor color = GetSkinColor(baseColor, skin);
        Laser laser = new(position, CanPierce: false, reach, Arcs: 0, "bullets/laser-1", color);
        ShipBeam beam = BuildBeam(ShipLooks.AddChild(parent, "Laser", position), laser, color);
        beam.Width = 0.16f;
        beam.MuzzleSize = 0.25f;
        beam.ImpactSize = 0.35f;
        return beam;
    }

    static ShipBeam BuildBeam(GameObject root, Laser laser, ShotColor color)
    {
        Color glowColor = Color.FromHex(GlowColors[color]);
        ShipBeam beam = root.Add<ShipBeam>();
        beam.CanPierce = laser.CanPierce;
        beam.Reach = laser.Reach;
        beam.GlowColor = glowColor.WithAlpha(0.4f);
        beam.Halo = AddLine(root, "Halo", Sprite.Load("effects/beam-wide"), order: -22, beam.GlowColor);
        // A pure white core would hide the white centres of bullets that cross it.
        beam.Core = AddLine(
            root,
            "Core",
            Sprite.Load(laser.Drawing, "fire-" + color.ToString().ToLowerInvariant()),
            order: -20,
            Color.Lerp(glowColor, Color.White, 0.1f).WithAlpha(0.75f)
        );
        beam.Core.TextureRepeat = 1.5f;
        beam.Arcs = new LineRenderer[laser.Arcs];
        for (int i = 0; i < laser.Arcs; i++)
        {
            beam.Arcs[i] = AddLine(
                root,
                "Arc",
                Sprite.Load("effects/beam"),
                order: -18,
                Color.Lerp(glowColor, Color.White, 0.5f).WithAlpha(0.8f)
            );
            beam.Arcs[i].StartWidth = beam.Arcs[i].EndWidth = 0.07f;
        }
        beam.Muzzle = AddLight(root, "Muzzle", glowColor);
        beam.Impact = AddLight(root, "Impact", glowColor);
        beam.Sparks = ShipLooks.AddEffect(root, "Sparks", "Ship/BeamSparks", Vector2.Zero);
        return beam;
    }

    static LineRenderer AddLine(GameObject parent, string name, Sprite sprite, int order, Color color)
    {
        LineRenderer line = ShipLooks.AddChild(parent, name).Add<LineRenderer>();
        line.Texture = sprite;
        line.Additive = true;
        line.SortingLayer = "PlayerBullets";
        line.Order = order;
        line.StartColor = line.EndColor = color;
        return line;
    }

    static SpriteRenderer AddLight(GameObject parent, string name, Color color)
    {
        SpriteRenderer light = ShipLooks.AddSprite(parent, name, "effects/glow", order: 20, additive: true);
        light.Color = Color.Lerp(color, Color.White, 0.35f);
        return light;
    }
}
