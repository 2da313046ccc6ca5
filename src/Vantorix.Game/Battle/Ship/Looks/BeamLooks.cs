using System.Numerics;

namespace Vantorix.Game;

/// <summary>
/// Builds the beams that lasers show. Each has a bright core, a wide halo, arcs that wind around it, and a light at
/// each end. All of them have the colour of the skin.
/// </summary>
static class BeamLooks
{
    /// <param name="Arcs">Number of arcs that wind around the beam.</param>
    /// <param name="Sprite">Sprite of the core.</param>
    /// <param name="Color">Colour for the first skin of a ship.</param>
    readonly record struct Look(bool CanPierce, float Reach, int Arcs, string Sprite, ShotColor Color);

    static readonly Vector2 NosePosition = new(0, 0.5f);
    static readonly Vector2 RightWingPosition = ShipMounts.Ship10LaserPosition;
    static readonly Vector2 LeftWingPosition = RightWingPosition with { X = -RightWingPosition.X };

    static readonly Look WingLook = new(CanPierce: false, Reach: 10, Arcs: 0, "bullets/laser-1", ShotColor.Blue);

    /// <summary>The beams of each ship that has some, and where they start. By ship number.</summary>
    static readonly Dictionary<int, (Vector2 Position, Look Look)[]> ShipBeams = new()
    {
        [5] = [(NosePosition, new(CanPierce: false, Reach: 13, Arcs: 2, "bullets/laser-2", ShotColor.Indigo))],
        [9] = [(NosePosition, new(CanPierce: true, Reach: 14, Arcs: 2, "bullets/laser-3", ShotColor.Cyan))],
        [10] = [(LeftWingPosition, WingLook), (RightWingPosition, WingLook)],
    };

    /// <summary>Colour of the glow around a beam, by the colour of its core.</summary>
    static readonly Dictionary<ShotColor, string> GlowColors = new()
    {
        [ShotColor.Blue] = "#4AB4FF",
        [ShotColor.Violet] = "#A26BFF",
        [ShotColor.Green] = "#5BFFB0",
        [ShotColor.White] = "#CFE8FF",
        [ShotColor.Indigo] = "#6B7BFF",
        [ShotColor.Teal] = "#35F0E0",
        [ShotColor.Cyan] = "#8FE0FF",
    };

    /// <summary>Returns the glow colour of a skin.</summary>
    /// <param name="baseColor">Colour for the first skin of the ship.</param>
    public static Color GetGlowColor(ShotColor baseColor, int skin) =>
        Color.FromHex(GlowColors[GetSkinColor(baseColor, skin)]);

    /// <summary>Each skin uses the colour that follows that of the previous skin.</summary>
    static ShotColor GetSkinColor(ShotColor baseColor, int skin) =>
        (ShotColor)(((int)baseColor + skin) % GlowColors.Count);

    /// <summary>Adds the beams of a ship, if it has any.</summary>
    public static void AddShipBeams(GameObject root, ShipSkin shipSkin, int ship, int skin)
    {
        if (!ShipBeams.TryGetValue(ship, out (Vector2 Position, Look Look)[]? beams))
            return;
        foreach ((Vector2 position, Look look) in beams)
        {
            GameObject beamObject = ShipLooks.AddChild(root, "Laser", position);
            shipSkin.LaserObjects.Add(beamObject);
            shipSkin.Beams.Add(BuildBeam(beamObject, look with { Color = GetSkinColor(look.Color, skin) }));
        }
    }

    /// <summary>Creates a large beam, which stays hidden until it is fired.</summary>
    public static ShipBeam AddLargeBeam(GameObject ship)
    {
        GameObject beamObject = ShipLooks.AddChild(ship, "GreatBeam", NosePosition);
        beamObject.SetActive(false);
        Look look = new(CanPierce: true, Reach: 14, Arcs: 2, "bullets/laser-3", ShotColor.Cyan);
        ShipBeam beam = BuildBeam(beamObject, look);
        beam.Width = 1;
        beam.MuzzleSize = 1;
        return beam;
    }

    /// <summary>Creates a beam that pierces everything. The caller sets its width.</summary>
    public static ShipBeam AddPiercingBeam(GameObject parent)
    {
        Look look = new(CanPierce: true, Reach: 15, Arcs: 2, "bullets/laser-3", ShotColor.Teal);
        ShipBeam beam = BuildBeam(ShipLooks.AddChild(parent, "Beam"), look);
        beam.MuzzleSize = 0.9f;
        return beam;
    }

    public static ShipBeam AddSmallBeam(GameObject parent, Vector2 position, float reach, ShotColor baseColor, int skin)
    {
        Look look = new(CanPierce: false, reach, Arcs: 0, "bullets/laser-1", GetSkinColor(baseColor, skin));
        ShipBeam beam = BuildBeam(ShipLooks.AddChild(parent, "Laser", position), look);
        beam.Width = 0.16f;
        beam.MuzzleSize = 0.25f;
        beam.ImpactSize = 0.35f;
        return beam;
    }

    static ShipBeam BuildBeam(GameObject root, Look look)
    {
        Color glowColor = Color.FromHex(GlowColors[look.Color]);
        ShipBeam beam = root.Add<ShipBeam>();
        beam.CanPierce = look.CanPierce;
        beam.Reach = look.Reach;
        beam.GlowColor = glowColor.WithAlpha(0.4f);
        beam.Halo = AddLine(root, "Halo", Sprite.Load("effects/beam-wide"), order: -22, beam.GlowColor);
        // A pure white core would hide the white centres of bullets that cross it.
        beam.Core = AddLine(
            root,
            "Core",
            Sprite.Load(look.Sprite, "fire-" + look.Color.ToString().ToLowerInvariant()),
            order: -20,
            Color.Lerp(glowColor, Color.White, 0.1f).WithAlpha(0.75f)
        );
        beam.Core.TextureRepeat = 1.5f;
        beam.Arcs = new LineRenderer[look.Arcs];
        for (int i = 0; i < look.Arcs; i++)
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
