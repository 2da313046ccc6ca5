/*
 * Assembles the player's ship from code and registers the recipe as a template. Build first adds
 * the controller and the player state to the root, because the helpers after it create child
 * objects and store them in the fields of those two. Bodies, bars and many effects start hidden,
 * and are there to be activated during battle. The bodies get a skin controller each, which
 * creates the actual skins later.
 */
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
    public static readonly Vector2 StartPosition = new(0, -4.2f);

    /// <summary>
    /// Names go by position, one for each of the fourteen ships, and the array is handed to the
    /// controller as it stands. Inserting or removing a name shifts the sounds of all ships after
    /// it.
    /// </summary>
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

    static void Build(GameObject root)
    {
        root.Tag = "Player";
        root.Layer = Layers.Player;
        root.Add<AudioSource>().Group = "SFX";
        root.Add<CircleCollider>().Radius = HitRadius;
        PlayerController controller = root.Add<PlayerController>();
        Player player = root.Add<Player>();
        controller.clip = ShotSounds;
        AddBodies(root, controller, player);
        AddBars(root, player);
        AddEffects(root, controller, player);
        AddShields(root, player);
        controller.frontShieldContainer = ShipLooks.AddChild(root, "Front").Transform;
        controller.frontShieldTemplate = "Ship/FrontShield";
        player.miniShip = [.. MiniShipManager.Create().miniships.Select(static drone => drone.GameObject)];
        ShipGuns.Add(root, controller, player);
        ShipStateEffects.Add(root, controller, player);
    }

    static void AddBodies(GameObject root, PlayerController controller, Player player)
    {
        // The index counts from 0 but the object names from 1, so ship 0 becomes "Ship1". Bodies
        // are added in index order, which makes the position in playerType equal to shipIndex;
        // keep the two in step.
        for (int ship = 0; ship < GameNumbers.MAX_SHIP; ship++)
        {
            GameObject body = ShipLooks.AddChild(root, $"Ship{ship + 1}");
            MGShipSkinController skinController = body.Add<MGShipSkinController>();
            skinController.shipIndex = ship;
            skinController.playerCtrl = controller;
            body.SetActive(false);
            player.playerType.Add(body);
        }
    }

    static void AddBars(GameObject root, Player player)
    {
        player.evolveActivateProg = AddBar(root, "EvolveBar");
        player.shieldPulse_prog = AddBar(root, "ShieldBar");
    }

    static ArcBar AddBar(GameObject root, string name)
    {
        GameObject bar = ShipLooks.AddChild(root, name);
        // Switched off before ArcBar is added, so the component begins on an inactive object.
        bar.SetActive(false);
        return bar.Add<ArcBar>();
    }

    static void AddEffects(GameObject root, PlayerController controller, Player player)
    {
        // Two kinds of effect are stored here. AddHiddenEffect gives an object that plays when it
        // is activated, while AddEffect gives the particle system itself, placed at the ship's
        // centre. Swapping one for the other changes how the effect has to be started.
        player.safeZone = AddHiddenEffect(root, "SafeZone", "SafeZone");
        player.frozenSpr = AddHiddenEffect(root, "FrozenShip", "FrozenShip");
        player.fxUpgradeBullet = AddHiddenEffect(root, "PowerUp", "PowerUp");
        player.fxTakeBonus = ShipLooks.AddEffect(root, "TakeBonus", "TakeBonus", Vector2.Zero);
        player.fxSuper = ShipLooks.AddEffect(root, "Super", "SuperMode", Vector2.Zero);
        player.psTempBurned = ShipLooks.AddEffect(root, "Burned", "ShipBurned", Vector2.Zero);
        player.psTempChilled = ShipLooks.AddEffect(root, "Chilled", "ShipChilled", Vector2.Zero);
        player.psTempFrozen = ShipLooks.AddEffect(root, "Frozen", "ShipFrozen", Vector2.Zero);
        controller.fxBeFrozen = AddHiddenEffect(root, "BrokenGun", "BrokenGun");
        controller.fxMerge = AddHiddenEffect(root, "Merge", "ShipMerge");
        controller.psEBomb = ShipLooks.AddEffect(root, "ElectroGlow", "ElectroGlow", Vector2.Zero);
        ParticleSystem shine = ShipLooks.AddEffect(root, "EvolveShine", "Ship/EvolveShine", Vector2.Zero);
        // The component sits on the same object as the particles it is given, so both are
        // activated and deactivated together.
        shine.GameObject.Add<MGEvolveL3Shine>().ps = shine;
        player.superWing = AddSuperWing(root);
    }

    static void AddShields(GameObject root, Player player)
    {
        player.safeSpaceShip8 = Part(root, "ShieldCharge8");
        player.safeSpaceShip12 = Part(root, "Shield12");
        // Both fields hold the same object, so hiding it through one hides it for the other as
        // well.
        player.goldenWingsEff = player.cooldownGolden = Part(root, "HawkWing");
        GameObject pulse = Part(root, "ShieldPulse");
        player.shieldPulse_anim = pulse.Get<Animator>();
        // The search includes inactive children, so the bullet is found even if the template keeps
        // it switched off.
        player.shieldPulseBulletCtrl = pulse.GetInChildren<BulletController>(inactive: true);
        player.shieldPulseIce_ps = ShipLooks.AddEffect(root, "PulseIce", "Ship/PulseIce", Vector2.Zero);
        player.shieldPulseFire_ps = ShipLooks.AddEffect(root, "PulseFire", "Ship/PulseFire", Vector2.Zero);
    }

    /// <summary>
    /// The name is also the template's path: "Shield12" is created from "Ship/Shield12" as a child
    /// of the root.
    /// </summary>
    static GameObject Part(GameObject root, string name) => Templates.Create("Ship/" + name, parent: root.Transform);

    /// <summary>Creates a hidden effect that plays whenever it is activated.</summary>
    public static GameObject AddHiddenEffect(GameObject parent, string name, string effect, Vector2 position = default)
    {
        GameObject effectObject = ShipLooks.AddChild(parent, name, position);
        ImpactTemplates.AddParticles(effectObject, effect, playNow: true);
        // Hidden last, after the particles were added with playNow, so that the effect waits for
        // its object to be activated.
        effectObject.SetActive(false);
        return effectObject;
    }

    static GameObject AddSuperWing(GameObject root)
    {
        SpriteRenderer wings = ShipLooks.AddSprite(root, "SuperWing", "wings/wing-01", -8);
        WingBeat wingBeat = wings.GameObject.Add<WingBeat>();
        // Sides -1 and 1 put one frost effect at each wing tip, mirrored in x and both 0.2 up.
        // They are children of the wings and hidden themselves, so frost shows only while both the
        // wings and the effect are active.
        wingBeat.frost =
        [
            .. new[] { -1, 1 }.Select(side =>
                AddHiddenEffect(
                    wings.GameObject,
                    "Frost",
                    "Ship/WingFrost",
                    new Vector2(WingBeat.TipDistance * side, 0.2f)
                )
            ),
        ];
        wings.GameObject.SetActive(false);
        return wings.GameObject;
    }
}
