using System.Numerics;

namespace Vantorix.Game;

/// <summary>
/// Adds the effects and sounds of the ship's rarer states, such as an evolve, the cloak with which it evades hits, a
/// stun, and the chronosphere, which undoes a death.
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
        // Golden ships have the same effect as those with the last skin.
        player.TopSkinEffect = PlayerShipTemplate.AddHiddenEffect(root, "Golden", "Ship/Golden");
        controller.Weapons.ChainStartSparks = ShipLooks.AddEffect(root, "ElectroFlash", "LightningSpark", Vector2.Zero);
        Ship11Weapon ship11 = controller.Weapons.Get<Ship11Weapon>();
        ship11.FrostChosenEffect = AddOneShotEffect(root, "ChoosesFrost", "Freeze");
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
        GameObject display = Templates.Create("Ship/ShieldCharger", parent: root.Transform);
        ShieldCharge charge = player.Shields.Ship8Charge;
        charge.Animator = display.Get<Animator>();
        charge.Bar = display.GetInChildren<ArcBar>(inactive: true);
        charge.Effect = display.GetInChildren<ParticleSystem>(inactive: true);
        charge.FullMarker = display.Transform.Find("Core/Mark")?.GameObject;
        charge.Text = display.Transform.Find("Damage/Number")?.GameObject.Get<Text>();
        charge.FullText = display.Transform.Find("Damage/Over")?.GameObject.Get<Text>();
        charge.ExplosionTemplate = "ShieldChargeBlast";
    }
}
