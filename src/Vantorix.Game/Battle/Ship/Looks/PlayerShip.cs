using System.Numerics;

namespace Vantorix.Game;

/// <summary>
/// Builds the ship object used in every battle: its controller and state, the bodies of all fourteen ships, and their
/// effects.
/// </summary>
static class PlayerShip
{
    public const string Template = "PlayerShip";

    /// <summary>Only the cockpit can be hit.</summary>
    const float HitRadius = 0.17f;

    /// <summary>Position of the ship at the start of a battle.</summary>
    public static readonly Vector2 StartPlace = new(0, -4.2f);

    [ByShip]
    static readonly string[] ShotSounds =
    [
        "shot-pulse",
        "shot-double",
        "shot-needle",
        "shot-heavy",
        "shot-spark",
        "shot-heavy",
        "shot-spread",
        "shot-pulse",
        "shot-plasma",
        "shot-plasma",
        "shot-wave",
        "shot-twin",
        "shot-blade",
        "shot-crystal",
    ];

    public static void Register() => Templates.Register(Template, Build);

    static void Build(GameObject thing)
    {
        thing.Tag = "Player";
        thing.Layer = Layers.Player;
        thing.Add<AudioSource>().Group = "SFX";
        thing.Add<CircleCollider>().Radius = HitRadius;
        PlayerController controller = thing.Add<PlayerController>();
        Player state = thing.Add<Player>();
        controller.clip = ShotSounds;
        AddBodies(thing, controller, state);
        AddBars(thing, state);
        AddEffects(thing, controller, state);
        AddShields(thing, state);
        controller.frontShieldContainer = ShipLooks.Child(thing, "Front").Transform;
        controller.frontShieldTemplate = "Ship/FrontShield";
        state.miniShip = [.. MiniShipManager.Create().miniships.Select(static drone => drone.GameObject)];
        ShipGuns.Add(thing, controller, state);
        ShipStates.Add(thing, controller, state);
    }

    static void AddBodies(GameObject thing, PlayerController controller, Player state)
    {
        for (int ship = 0; ship < GameNumbers.MAX_SHIP; ship++)
        {
            GameObject body = ShipLooks.Child(thing, $"Ship{ship + 1}");
            MGShipSkinController looks = body.Add<MGShipSkinController>();
            looks.shipIndex = ship;
            looks.playerCtrl = controller;
            body.SetActive(false);
            state.playerType.Add(body);
        }
    }

    static void AddBars(GameObject thing, Player state)
    {
        state.evolveActivateProg = Bar(thing, "EvolveBar");
        state.shieldPulse_prog = Bar(thing, "ShieldBar");
    }

    static ArcBar Bar(GameObject thing, string name)
    {
        GameObject bar = ShipLooks.Child(thing, name);
        bar.SetActive(false);
        return bar.Add<ArcBar>();
    }

    static void AddEffects(GameObject thing, PlayerController controller, Player state)
    {
        state.safeZone = AddHiddenEffect(thing, "SafeZone", "SafeZone");
        state.frozenSpr = AddHiddenEffect(thing, "FrozenShip", "FrozenShip");
        state.fxUpgradeBullet = AddHiddenEffect(thing, "PowerUp", "PowerUp");
        state.fxTakeBonus = ShipLooks.Effect(thing, "TakeBonus", "TakeBonus", Vector2.Zero);
        state.fxSuper = ShipLooks.Effect(thing, "Super", "SuperMode", Vector2.Zero);
        state.psTempBurned = ShipLooks.Effect(thing, "Burned", "ShipBurned", Vector2.Zero);
        state.psTempChilled = ShipLooks.Effect(thing, "Chilled", "ShipChilled", Vector2.Zero);
        state.psTempFrozen = ShipLooks.Effect(thing, "Frozen", "ShipFrozen", Vector2.Zero);
        controller.fxBeFrozen = AddHiddenEffect(thing, "BrokenGun", "BrokenGun");
        controller.fxMerge = AddHiddenEffect(thing, "Merge", "ShipMerge");
        controller.psEBomb = ShipLooks.Effect(thing, "ElectroGlow", "ElectroGlow", Vector2.Zero);
        ParticleSystem shine = ShipLooks.Effect(thing, "EvolveShine", "Ship/EvolveShine", Vector2.Zero);
        shine.GameObject.Add<MGEvolveL3Shine>().ps = shine;
        state.superWing = SuperWing(thing);
    }

    static void AddShields(GameObject thing, Player state)
    {
        state.safeSpaceShip8 = Part(thing, "ShieldCharge8");
        state.safeSpaceShip12 = Part(thing, "Shield12");
        state.goldenWingsEff = state.cooldownGolden = Part(thing, "HawkWing");
        GameObject pulse = Part(thing, "ShieldPulse");
        state.shieldPulse_anim = pulse.Get<Animator>();
        state.shieldPulseBulletCtrl = pulse.GetInChildren<BulletController>(inactive: true);
        state.shieldPulseIce_ps = ShipLooks.Effect(thing, "PulseIce", "Ship/PulseIce", Vector2.Zero);
        state.shieldPulseFire_ps = ShipLooks.Effect(thing, "PulseFire", "Ship/PulseFire", Vector2.Zero);
    }

    static GameObject Part(GameObject thing, string name) => Templates.Create("Ship/" + name, parent: thing.Transform);

    /// <summary>Creates a hidden effect that plays whenever it is activated.</summary>
    public static GameObject AddHiddenEffect(GameObject thing, string name, string effect, Vector2 at = default)
    {
        GameObject made = ShipLooks.Child(thing, name, at);
        ImpactTemplates.Particles(made, effect, playNow: true);
        made.SetActive(false);
        return made;
    }

    static GameObject SuperWing(GameObject thing)
    {
        SpriteRenderer wings = ShipLooks.Picture(thing, "SuperWing", "wings/wing-01", -8);
        WingBeat beat = wings.GameObject.Add<WingBeat>();
        beat.frost =
        [
            .. new[] { -1, 1 }.Select(side =>
                AddHiddenEffect(wings.GameObject, "Frost", "Ship/WingFrost", new Vector2(WingBeat.Tip * side, 0.2f))
            ),
        ];
        wings.GameObject.SetActive(false);
        return wings.GameObject;
    }
}
