using System.Numerics;

namespace Vantorix.Game;

/// <summary>Builds the lasers of ships.</summary>
static class BeamLooks
{
    readonly record struct Laser(Vector2 At, bool Pierces, float Reach, int Arcs, string Drawing, ShotColor Color);

    static readonly Dictionary<int, Laser[]> Lasers = new()
    {
        [5] = [new(new(0, 0.5f), false, 13, 2, "bullets/laser-2", ShotColor.Indigo)],
        [9] = [new(new(0, 0.5f), true, 14, 2, "bullets/laser-3", ShotColor.Cold)],
        [10] = [Wing(-1), Wing(1)],
    };

    static Laser Wing(int side) =>
        new(ShipGuns.Wing10 with { X = side * ShipGuns.Wing10.X }, false, 10, 0, "bullets/laser-1", ShotColor.Blue);

    /// <summary>Colour of the glow around a beam, by the colour of its core.</summary>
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

    /// <summary>Returns the glow colour that a skin uses in place of the given one.</summary>
    public static Color GlowColorOf(ShotColor color, int skin) => Color.Hex(GlowColors[InSkin(color, skin)]);

    static ShotColor InSkin(ShotColor color, int skin) => (ShotColor)(((int)color + skin) % GlowColors.Count);

    public static void Add(GameObject ship, MGShipSkin look, int number, int skin)
    {
        if (!Lasers.TryGetValue(number, out Laser[]? lasers))
            return;
        foreach (Laser laser in lasers)
        {
            ShotColor color = InSkin(laser.Color, skin);
            GameObject thing = ShipLooks.Child(ship, "Laser", laser.At);
            look.laserContainers.Add(thing);
            look.beams.Add(Build(thing, laser, color));
        }
    }

    /// <summary>Creates a large beam, which stays hidden until it is fired.</summary>
    public static ShipBeam GreatBeam(GameObject ship)
    {
        GameObject thing = ShipLooks.Child(ship, "GreatBeam", new(0, 0.5f));
        thing.SetActive(false);
        ShipBeam beam = Build(
            thing,
            new Laser(default, true, 14, 2, "bullets/laser-3", ShotColor.Cold),
            ShotColor.Cold
        );
        beam.width = 1;
        beam.muzzleSize = 1;
        return beam;
    }

    /// <summary>Creates a beam that pierces everything. The caller sets its width.</summary>
    public static ShipBeam Ray(GameObject thing)
    {
        ShipBeam beam = Build(
            ShipLooks.Child(thing, "Beam"),
            new Laser(default, true, 15, 2, "bullets/laser-3", ShotColor.Teal),
            ShotColor.Teal
        );
        beam.muzzleSize = 0.9f;
        return beam;
    }

    public static ShipBeam SmallBeam(GameObject parent, Vector2 at, float reach, ShotColor own, int skin)
    {
        ShotColor color = InSkin(own, skin);
        ShipBeam beam = Build(
            ShipLooks.Child(parent, "Laser", at),
            new Laser(at, false, reach, 0, "bullets/laser-1", color),
            color
        );
        beam.width = 0.16f;
        beam.muzzleSize = 0.25f;
        beam.impactSize = 0.35f;
        return beam;
    }

    static ShipBeam Build(GameObject thing, Laser laser, ShotColor color)
    {
        Color light = Color.Hex(GlowColors[color]);
        ShipBeam beam = thing.Add<ShipBeam>();
        beam.pierces = laser.Pierces;
        beam.reach = laser.Reach;
        beam.light = light.WithAlpha(0.4f);
        beam.halo = Line(thing, "Halo", Sprite.Load("effects/beam-wide"), -22, beam.light);
        // A pure white core would hide the white centres of bullets that cross it.
        beam.core = Line(
            thing,
            "Core",
            Sprite.Load(laser.Drawing, "fire-" + color.ToString().ToLowerInvariant()),
            -20,
            Color.Lerp(light, Color.White, 0.1f).WithAlpha(0.75f)
        );
        beam.core.TextureRepeat = 1.5f;
        beam.arcs = new LineRenderer[laser.Arcs];
        for (int i = 0; i < laser.Arcs; i++)
        {
            beam.arcs[i] = Line(
                thing,
                "Arc",
                Sprite.Load("effects/beam"),
                -18,
                Color.Lerp(light, Color.White, 0.5f).WithAlpha(0.8f)
            );
            beam.arcs[i].StartWidth = beam.arcs[i].EndWidth = 0.07f;
        }
        beam.muzzle = Light(thing, "Muzzle", light);
        beam.impact = Light(thing, "Impact", light);
        beam.sparks = ShipLooks.Effect(thing, "Sparks", "Ship/BeamSparks", Vector2.Zero);
        return beam;
    }

    static LineRenderer Line(GameObject parent, string name, Sprite picture, int order, Color color)
    {
        LineRenderer line = ShipLooks.Child(parent, name).Add<LineRenderer>();
        line.Texture = picture;
        line.Additive = true;
        line.SortingLayer = "PlayerBullets";
        line.Order = order;
        line.StartColor = line.EndColor = color;
        return line;
    }

    static SpriteRenderer Light(GameObject parent, string name, Color color)
    {
        SpriteRenderer light = ShipLooks.Picture(parent, name, "effects/glow", 20, additive: true);
        light.Color = Color.Lerp(color, Color.White, 0.35f);
        return light;
    }
}
