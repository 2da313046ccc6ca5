using System.Numerics;

namespace Vantorix.Game;

/// <summary>What distinguishes the hull of a ship, apart from its sprite.</summary>
/// <param name="Engines">
/// Positions of the engines from the centre of the hull. The left one of each pair is missing, because it mirrors the
/// right one.
/// </param>
/// <param name="GlowColor">Colour of the evolved ship's glow with its first skin.</param>
/// <param name="AddParts">Adds what only this ship has, in the colours of a palette.</param>
sealed record Hull(Vector2[] Engines, float FlameSize, string GlowColor, Action<ShipSkin, string?>? AddParts = null);

/// <summary>
/// Builds the visible ships from their sprites: hull, engine flames, muzzle flash, and the parts of the evolved form.
/// Each combination of ship and skin has its own template. A skin is a palette that changes the colours of the sprites.
/// </summary>
static class ShipLooks
{
    const int ShardCount = 6;

    [ByShip]
    static readonly ShipTable<Hull> Hulls =
    [
        new([new(0.13f, -0.49f)], 0.5f, "#4AB4FF"),
        new([new(0.27f, -0.47f), new(0, -0.36f)], 0.5f, "#62E0A0"),
        new([new(0.11f, -0.4f)], 0.46f, "#7DFFE6"),
        new([new(0.17f, -0.43f)], 0.46f, "#8FB4FF"),
        new([new(0.14f, -0.35f)], 0.5f, "#D68AFF"),
        new([new(0.07f, -0.53f)], 0.42f, "#FFE08A"),
        new([new(0.09f, -0.38f)], 0.46f, "#FFDF6A"),
        new([new(0, -0.56f)], 0.6f, "#7DFFFF"),
        new([new(0.22f, -0.44f)], 0.62f, "#C8FF6A"),
        new([new(0.1f, -0.47f)], 0.46f, "#FF8AD0"),
        new([new(0.2f, -0.49f), new(0, -0.53f)], 0.5f, "#4AE0FF"),
        new([new(0, -0.45f)], 0.54f, "#FFB0EC", AddRobot),
        new([new(0.12f, -0.45f)], 0.5f, "#FF5A3A"),
        new([new(0.15f, -0.49f)], 0.5f, "#7DE8FF", static (skin, _) => Ship14Looks.AddGuns(skin)),
    ];

    public static Hull GetHull(int ship) => Hulls[Math.Clamp(ship, 1, Hulls.Count)];

    public static string GetSpriteName(int ship) => $"ships/ship-{ship:00}";

    public static string? GetPalette(int skin) => SkinKind.Find(Math.Min(skin, GameNumbers.SkinsPerShip))?.Palette;

    public static Color GetGlowColor(string baseColor, int skin) =>
        Color.FromHex(SkinKind.Find(skin)?.GlowColor ?? baseColor);

    public static void Register()
    {
        for (int ship = 1; ship <= GameNumbers.ShipCount; ship++)
        {
            for (int skin = 0; skin < ShipSkinController.SkinCount; skin++)
                RegisterSkin(ship, skin);
        }
    }

    static void RegisterSkin(int ship, int skin) =>
        Templates.Register($"{ShipSkinController.SkinTemplateFolder}{ship}/{skin}", root => Build(root, ship, skin));

    static void Build(GameObject root, int ship, int skin)
    {
        Hull hull = GetHull(ship);
        string? palette = GetPalette(skin);
        ShipSkin shipSkin = ExtraGunLooks.AddSkin(root, ship, skin);
        shipSkin.GlowColor = GetGlowColor(hull.GlowColor, skin);
        GameObject body = AddBody(root);
        shipSkin.Body = body.Transform;
        AddEvolvedBackground(body, shipSkin, ship, palette);
        AddFlames(body, hull, palette);
        SpriteRenderer hullRenderer = AddSprite(body, "Hull", GetSpriteName(ship), order: 0, palette: palette);
        AddEvolvedGlow(body, shipSkin, hullRenderer);
        ExtraGunLooks.AddGuns(body, shipSkin, palette);
        AddExplosion(root, body);
        shipSkin.MuzzleFlash = AddEffect(root, "Muzzle", "Ship/Muzzle", new Vector2(0, 0.62f));
        BeamLooks.AddShipBeams(root, shipSkin, ship, skin);
        EvolveWeaponLooks.AddWeapon(root, shipSkin, ship, skin);
        hull.AddParts?.Invoke(shipSkin, palette);
        shipSkin.GatherEffect = AddEffect(body, "Gather", "EvolveGather", Vector2.Zero);
        shipSkin.BurstEffect = AddEffect(body, "Burst", "EvolveBurst", Vector2.Zero);
    }

    /// <summary>
    /// Adds the part that leans when the ship turns. Muzzle flashes and lasers must not lean, so they are not on the
    /// body, but on the root.
    /// </summary>
    static GameObject AddBody(GameObject root)
    {
        GameObject leaningPart = AddChild(root, "Leaning");
        leaningPart.Add<ShipBanking>();
        return AddChild(leaningPart, "Body");
    }

    /// <summary>Adds what an evolved ship shows behind its hull: the halo and the blades.</summary>
    static void AddEvolvedBackground(GameObject body, ShipSkin shipSkin, int ship, string? palette)
    {
        shipSkin.Halo = AddSprite(body, "Halo", "effects/glow", order: -12, additive: true);
        shipSkin.Halo.Transform.LocalScale = new Vector2(2.1f);
        string bladeSprite = GetSpriteName(ship) + "-evolve";
        shipSkin.EvolvedBlades = AddSprite(body, "Blades", bladeSprite, order: -6, palette: palette);
    }

    /// <summary>Adds the light of an evolved ship that has the shape of its hull: the outline and the ghost.</summary>
    static void AddEvolvedGlow(GameObject body, ShipSkin shipSkin, SpriteRenderer hull)
    {
        shipSkin.EvolveGlow = body.Add<SharedSpriteGlow>();
        shipSkin.EvolveGlow.GlowingSprites = [hull];
        shipSkin.EvolveGhost = AddGhost(body, hull.Sprite!, shipSkin.GlowColor);
    }

    static void AddExplosion(GameObject root, GameObject body)
    {
        SkinExplosion explosion = root.Add<SkinExplosion>();
        explosion.Body = body;
        explosion.PartsThatFlyOff = AddShards(body);
    }

    static void AddFlames(GameObject body, Hull hull, string? palette)
    {
        foreach (Vector2 engine in hull.Engines)
        {
            AddFlame(body, engine, hull.FlameSize, palette);
            if (engine.X != 0)
                AddFlame(body, engine with { X = -engine.X }, hull.FlameSize, palette);
        }
    }

    /// <summary>Adds an image of light in the shape of the hull, which pulses out of the evolved ship.</summary>
    static PulsingSprites AddGhost(GameObject body, Sprite hull, Color color)
    {
        SpriteRenderer renderer = AddSprite(body, "Ghost", hull, order: 3, additive: true);
        renderer.Color = color;
        PulsingSprites ghost = renderer.GameObject.Add<PulsingSprites>();
        ghost.Sprites = [renderer];
        ghost.GameObject.SetActive(false);
        return ghost;
    }

    /// <summary>Adds the arms with which ship 12 turns into a robot.</summary>
    static void AddRobot(ShipSkin skin, string? palette)
    {
        GameObject body = skin.Body!.GameObject;
        RobotArms arms = body.Add<RobotArms>();
        arms.Arms = [AddArm(body, side: 1, palette), AddArm(body, side: -1, palette)];
        skin.GameObject.Add<Ship12Transformer>().Arms = arms;
    }

    static SpriteRenderer AddArm(GameObject body, int side, string? palette)
    {
        SpriteRenderer arm = AddSprite(body, "Arm", "ships/super-wing", order: -5, palette: palette);
        arm.Transform.LocalPosition = new Vector2(0.3f * side, -0.05f);
        return arm;
    }

    public static void AddFlame(GameObject body, Vector2 position, float size, string? palette)
    {
        SpriteRenderer flame = AddSprite(body, "Flame", "ships/flame", order: -4, additive: true, palette: palette);
        flame.Transform.LocalPosition = position;
        flame.GameObject.Add<EngineFlame>().Size = size;
    }

    /// <summary>Creates the shards into which a destroyed ship breaks.</summary>
    static List<GameObject> AddShards(GameObject body)
    {
        List<GameObject> shards = [];
        for (int i = 0; i < ShardCount; i++)
        {
            SpriteRenderer shard = AddSprite(body, "Shard", $"effects/debris-{i % 3 + 1}", order: 2);
            shard.Transform.LocalPosition = Angles.ToDirection(i * 60 + 30) * 0.28f;
            shard.GameObject.SetActive(false);
            shards.Add(shard.GameObject);
        }
        return shards;
    }

    public static GameObject AddChild(GameObject parent, string name, Vector2 position = default)
    {
        GameObject child = new(name, parent: parent.Transform);
        child.Transform.LocalPosition = position;
        return child;
    }

    /// <param name="order">The higher the number, the further in front the sprite is drawn.</param>
    /// <param name="additive">Whether the sprite is light, which brightens what is behind it.</param>
    public static SpriteRenderer AddSprite(
        GameObject parent,
        string name,
        string sprite,
        int order,
        bool additive = false,
        string? palette = null
    ) => AddSprite(parent, name, Sprite.Load(sprite, palette), order, additive);

    static SpriteRenderer AddSprite(GameObject parent, string name, Sprite sprite, int order, bool additive)
    {
        SpriteRenderer renderer = AddChild(parent, name).Add<SpriteRenderer>();
        renderer.Sprite = sprite;
        renderer.SortingLayer = "Player";
        renderer.Order = order;
        renderer.Additive = additive;
        return renderer;
    }

    public static ParticleSystem AddEffect(
        GameObject parent,
        string name,
        string effect,
        Vector2 position,
        bool playNow = false
    ) => EffectParts.AddParticles(AddChild(parent, name, position), effect, playNow);
}
