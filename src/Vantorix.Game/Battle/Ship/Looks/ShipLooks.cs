using System.Numerics;

namespace Vantorix.Game;

/// <summary>Where the parts of a hull's drawing sit, in world units from its middle.</summary>
/// <param name="Engines">Half of them: each has a twin on the other side, but for one in the middle.</param>
/// <param name="Flame">Size of the flames.</param>
/// <param name="Blades">Where the evolved ship's blades unfold.</param>
sealed record Hull(Vector2[] Engines, float Flame, Vector2 Blades, string Glow);

/// <summary>Builds the ships' looks from their drawings: hull, flames, muzzle flash, and the parts of the evolved form.</summary>
static class ShipLooks
{
    static readonly Hull[] Hulls =
    [
        new([new(0.14f, -0.46f)], 0.5f, new(0.34f, -0.1f), "#4AB4FF"),
        new([new(0.14f, -0.46f)], 0.5f, new(0.36f, -0.1f), "#62E0A0"),
    ];

    public static Hull HullOf(int ship) => Hulls[Math.Clamp(ship, 1, Hulls.Length) - 1];

    public static string SpriteOf(int ship) => $"ships/ship-{ship:00}";

    public static string? PaletteOf(int skin) => skin == 0 ? null : $"skin-{skin}";

    public static void Register()
    {
        for (int ship = 1; ship <= SyncDataUtil.MAX_SHIP; ship++)
        {
            for (int skin = 0; skin < MGShipSkinController.SkinCount; skin++)
            {
                (int s, int k) = (ship, skin);
                Templates.Register($"{MGShipSkinController.SKIN_PATH}{ship}/{skin}", thing => Build(thing, s, k));
            }
        }
    }

    static void Build(GameObject thing, int ship, int skin)
    {
        Hull hull = HullOf(ship);
        string? palette = PaletteOf(skin);
        MGShipSkin look = thing.Add<MGShipSkin>();
        look.glowColor = Color.Hex(hull.Glow);
        GameObject leaning = Child(thing, "Leaning");
        leaning.Add<ShipBanking>();
        GameObject body = Child(leaning, "Body");
        look.body = body.Transform;
        look.halo = Picture(body, "Halo", "effects/glow", -12, additive: true);
        look.halo.Transform.LocalScale = new Vector2(2.1f);
        AddBlades(look, body, hull, palette);
        foreach (Vector2 engine in hull.Engines)
        {
            AddFlame(body, engine, hull.Flame, palette);
            if (engine.X != 0)
                AddFlame(body, engine with { X = -engine.X }, hull.Flame, palette);
        }
        SpriteRenderer drawing = Picture(body, "Hull", SpriteOf(ship), 0, palette: palette);
        look.deadExpPieces = MakePieces(body, drawing);
        look.deactivateOnExplode = [];
        look.muzzle = Effect(thing, "Muzzle", "ShipMuzzle", new Vector2(0, 0.62f));
        look.psGather = Effect(body, "Gather", "EvolveGather", Vector2.Zero);
        look.psBurst = Effect(body, "Burst", "EvolveBurst", Vector2.Zero);
    }

    static void AddBlades(MGShipSkin look, GameObject body, Hull hull, string? palette)
    {
        for (int side = -1; side <= 1; side += 2)
        {
            SpriteRenderer drawing = Picture(body, "Blade", "ships/evolve-blade", -2, palette: palette);
            drawing.FlipX = side < 0;
            ShipBlade blade = drawing.GameObject.Add<ShipBlade>();
            Vector2 root = hull.Blades with { X = hull.Blades.X * side };
            (blade.foldedAt, blade.foldedTurn) = (root * 0.4f, 0);
            (blade.openAt, blade.openTurn) = (root, -14 * side);
            look.blades.Add(blade);
        }
    }

    static void AddFlame(GameObject body, Vector2 at, float size, string? palette)
    {
        SpriteRenderer flame = Picture(body, "Flame", "ships/flame", -4, additive: true, palette: palette);
        flame.Transform.LocalPosition = at;
        flame.GameObject.Add<EngineFlame>().size = size;
    }

    /// <summary>A dead ship falls apart into shards of its colour.</summary>
    static List<GameObject> MakePieces(GameObject body, SpriteRenderer hull)
    {
        List<GameObject> pieces = [];
        for (int i = 0; i < 6; i++)
        {
            SpriteRenderer shard = Picture(body, "Shard", $"effects/debris-{i % 3 + 1}", 2);
            shard.Transform.LocalPosition = Angles.Direction(i * 60 + 30) * 0.28f;
            shard.GameObject.SetActive(false);
            pieces.Add(shard.GameObject);
        }
        return pieces;
    }

    public static GameObject Child(GameObject parent, string name, Vector2 at = default)
    {
        GameObject child = new(name, parent: parent.Transform);
        child.Transform.LocalPosition = at;
        return child;
    }

    public static SpriteRenderer Picture(GameObject parent, string name, string sprite, int order, bool additive = false, string? palette = null)
    {
        SpriteRenderer picture = Child(parent, name).Add<SpriteRenderer>();
        picture.Sprite = Sprite.Load(sprite, palette);
        picture.SortingLayer = "Player";
        picture.Order = order;
        picture.Additive = additive;
        return picture;
    }

    public static ParticleSystem Effect(GameObject parent, string name, string effect, Vector2 at, bool playNow = false) =>
        ImpactTemplates.Particles(Child(parent, name, at), effect, playNow);
}
