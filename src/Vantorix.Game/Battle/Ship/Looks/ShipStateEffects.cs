using System.Numerics;

namespace Vantorix.Game;

/// <summary>
/// Adds the effects and sounds of the ship's rarer states: evolve, evade, stun, rewind, and charged shields.
/// </summary>
static class ShipStateEffects
{
    public static void Add(GameObject root, PlayerController controller, PlayerShip player)
    {
        player.Evolution.StartSound = "transform";
        player.Evolution.EndSound = "transform-end";
        player.Cloak.Sound = "teleport";
        controller.Stun.Sound = "gun-broken";
        player.Chronosphere.ReadyEffect = ShipLooks.AddEffect(root, "Chronosphere", "Ship/Chronosphere", Vector2.Zero);
        player.Chronosphere.ReleaseEffect = ShipLooks.AddEffect(
            root,
            "ChronoRelease",
            "Ship/ChronoRelease",
            Vector2.Zero
        );
        player.Shields.Ship12Lightning = PlayerShipTemplate.AddHiddenEffect(root, "Thunder", "Ship/ThunderAura");
        player.TopSkinEffect = PlayerShipTemplate.AddHiddenEffect(root, "Golden", "Ship/Golden");
        controller.Weapons.ChainStartSparks = ShipLooks.AddEffect(
            root,
            "ElectroFlash",
            "lightning-spark",
            Vector2.Zero
        );
        Ship11Weapon ship11 = controller.Weapons.Get<Ship11Weapon>();
        ship11.FrostChosenEffect = AddOneShotEffect(root, "ChoosesFrost", "freeze");
        ship11.FireChosenEffect = AddOneShotEffect(root, "ChoosesFire", "Ship/FirePulse");
        ship11.FrostPulseEffect = AddOneShotEffect(root, "Frost", "Ship/FrostPulse");
        AddShieldCharge(root, player);
        player.Ship10ShieldAnimator = Templates.Create("Ship/ShieldBuff", parent: root.Transform).Get<Animator>();
    }

    /// <summary>Creates an effect that plays when it is shown, and hides itself afterwards.</summary>
    static GameObject AddOneShotEffect(GameObject root, string name, string effect)
    {
        GameObject effectObject = PlayerShipTemplate.AddHiddenEffect(root, name, effect);
        effectObject.Add<HideWhenFinished>();
        return effectObject;
    }

    static void AddShieldCharge(GameObject root, PlayerShip player)
    {
        GameObject charge = Templates.Create("Ship/ShieldCharger", parent: root.Transform);
        player.Shields.Ship8Charge.Animator = charge.Get<Animator>();
        player.Shields.Ship8Charge.Bar = charge.GetInChildren<ArcBar>(inactive: true);
        player.Shields.Ship8Charge.Effect = charge.GetInChildren<ParticleSystem>(inactive: true);
        player.Shields.Ship8Charge.FullMarker = charge.Transform.Find("Core/Mark")?.GameObject;
        if (charge.GetAllInChildren<Text>(inactive: true) is [var chargeText, var fullChargeText])
        {
            player.Shields.Ship8Charge.Text = chargeText;
            player.Shields.Ship8Charge.FullText = fullChargeText;
        }
        player.Shields.Ship8Charge.ExplosionTemplate = "ShieldChargeBlast";
    }
}

/// <summary>Hides its object once its particles are gone.</summary>
sealed class HideWhenFinished : Component
{
    ParticleSystem? particles;

    protected override void Update()
    {
        particles ??= Get<ParticleSystem>();
        if (particles is not { IsEmittingOrVisible: true })
            GameObject.SetActive(false);
    }
}
