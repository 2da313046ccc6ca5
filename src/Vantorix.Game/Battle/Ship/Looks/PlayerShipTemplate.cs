using System.Numerics;

namespace Vantorix.Game;

/// <summary>
/// Builds the ship object used in every battle: its controller and state, the bodies of all fourteen ships, and their
/// effects.
/// </summary>
static class PlayerShipTemplate
{
    public const string Name = "PlayerShip";

    /// <summary>Only the cockpit can be hit.</summary>
    const float HitRadius = 0.17f;

    /// <summary>Position of the ship at the start of a battle.</summary>
    public static readonly Vector2 StartPosition = new(0, -4.2f);

    public static void Register() => Templates.Register(Name, Build);

    static void Build(GameObject root)
    {
        root.Tag = "Player";
        root.Layer = CollisionLayers.Player;
        root.Add<AudioSource>().Group = "SFX";
        root.Add<CircleCollider>().Radius = HitRadius;
        PlayerController controller = root.Add<PlayerController>();
        PlayerShip player = root.Add<PlayerShip>();
        player.Bodies.All =
        [
            .. Enumerable.Range(1, GameNumbers.ShipCount).Select(ship => AddBody(root, controller, ship)),
        ];
        AddBars(root, player);
        AddEffects(root, controller, player);
        AddShields(root, player);
        controller.FrontShield = AddPart(root, "BounceShield").Get<Shield>();
        player.Drones = [.. DroneManager.Create().AllDrones.Select(static drone => drone.GameObject)];
        ShipMounts.AddMounts(root, controller, player);
        ShipStateEffects.Add(root, controller, player);
    }

    /// <summary>Adds the hidden body of a ship. Its skins are created when they are needed.</summary>
    static GameObject AddBody(GameObject root, PlayerController controller, int ship)
    {
        GameObject body = ShipLooks.AddChild(root, $"Ship{ship}");
        ShipSkinController skinController = body.Add<ShipSkinController>();
        skinController.Ship = ship;
        skinController.Controller = controller;
        body.SetActive(false);
        return body;
    }

    static void AddBars(GameObject root, PlayerShip player)
    {
        player.Bars.EvolveBar = AddBar(root, "EvolveBar");
        player.Bars.ShieldPulseBar = AddBar(root, "ShieldBar");
    }

    static ArcBar AddBar(GameObject root, string name)
    {
        GameObject bar = ShipLooks.AddChild(root, name);
        bar.SetActive(false);
        return bar.Add<ArcBar>();
    }

    /// <summary>
    /// Gives each effect to the class that plays it. Those of weapons and steering belong to the controller, and all
    /// others to the player's ship.
    /// </summary>
    static void AddEffects(GameObject root, PlayerController controller, PlayerShip player)
    {
        player.SafeZone.Ring = AddHiddenEffect(root, "SafeZone", "SafeZone");
        player.IceBlock.Effect = AddHiddenEffect(root, "IceBlock", "ShipInIceBlock");
        player.PowerUpFlash = AddHiddenEffect(root, "PowerUp", "PowerUp");
        player.PickupEffect = ShipLooks.AddEffect(root, "PickupCollected", "PickupCollected", Vector2.Zero);
        controller.SuperMode.Effect = ShipLooks.AddEffect(root, "Super", "SuperMode", Vector2.Zero);
        player.Temperature.BurnedEffect = ShipLooks.AddEffect(root, "Burned", "Ship/Burned", Vector2.Zero);
        player.Temperature.ChilledEffect = ShipLooks.AddEffect(root, "Chilled", "Ship/Chilled", Vector2.Zero);
        player.Temperature.FrozenEffect = ShipLooks.AddEffect(root, "Frozen", "Ship/Frozen", Vector2.Zero);
        controller.Stun.WeaponFreezeEffect = AddHiddenEffect(root, "BrokenGun", "BrokenGun");
        player.MergeFlash = AddHiddenEffect(root, "Merge", "Ship/Merge");
        controller.Weapons.ElectroBomb.Glow = ShipLooks.AddEffect(root, "ElectroGlow", "ElectroGlow", Vector2.Zero);
        ParticleSystem shine = ShipLooks.AddEffect(root, "EvolveShine", "Ship/EvolveShine", Vector2.Zero);
        shine.GameObject.Add<TopEvolveShine>().Particles = shine;
        controller.SuperMode.Wings = AddSuperWing(root);
    }

    static void AddShields(GameObject root, PlayerShip player)
    {
        player.Shields.Ship8Shield = AddPart(root, "Ship8Shield");
        player.Shields.Ship12Shield = AddPart(root, "Ship12Shield");
        player.HawkShield.Effect = AddPart(root, "HawkWing");
        GameObject pulse = AddPart(root, "ShieldPulse");
        player.ShieldPulses.Animator = pulse.Get<Animator>();
        player.ShieldPulses.Bullet = pulse.GetInChildren<PlayerBullet>(inactive: true);
        player.ShieldPulses.IceEffect = ShipLooks.AddEffect(
            root,
            "ShieldPulseIce",
            "Ship/ShieldPulseIce",
            Vector2.Zero
        );
        player.ShieldPulses.FireEffect = ShipLooks.AddEffect(
            root,
            "ShieldPulseFire",
            "Ship/ShieldPulseFire",
            Vector2.Zero
        );
    }

    /// <summary>Adds a part that has a template of its own, in data/Ship.</summary>
    static GameObject AddPart(GameObject root, string name) => Templates.Create("Ship/" + name, parent: root.Transform);

    /// <summary>
    /// Creates a hidden object whose effect plays whenever the object is activated. Effects from <see
    /// cref="ShipLooks.AddEffect"/> are always active, and have to be played by a call.
    /// </summary>
    public static GameObject AddHiddenEffect(GameObject parent, string name, string effect, Vector2 position = default)
    {
        GameObject effectObject = ShipLooks.AddChild(parent, name, position);
        EffectParts.AddParticles(effectObject, effect, playNow: true);
        effectObject.SetActive(false);
        return effectObject;
    }

    /// <summary>Adds the object that shows the equipped super wing. Icy wings also shed frost from both tips.</summary>
    static GameObject AddSuperWing(GameObject root)
    {
        SpriteRenderer wings = ShipLooks.AddSprite(root, "SuperWing", "wings/wing-01", order: -8);
        wings.GameObject.Add<WingBeat>().FrostEffects =
        [
            AddWingFrost(wings.GameObject, -WingBeat.TipDistance),
            AddWingFrost(wings.GameObject, WingBeat.TipDistance),
        ];
        wings.GameObject.SetActive(false);
        return wings.GameObject;
    }

    static GameObject AddWingFrost(GameObject wings, float x) =>
        AddHiddenEffect(wings, "Frost", "Ship/WingFrost", new Vector2(x, 0.2f));
}
