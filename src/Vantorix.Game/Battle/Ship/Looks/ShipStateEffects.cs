using System.Numerics;

namespace Vantorix.Game;

/// <summary>
/// Adds the effects and sounds of the ship's rarer states: evolve, evade, stun, rewind, and charged shields.
/// </summary>
static class ShipStateEffects
{
    public static void Add(GameObject root, PlayerController controller, Player player)
    {
        player.acEvolveActivate = "transform";
        player.acEvolveDeactivate = "transform-end";
        player.acEvade = "teleport";
        controller.acStun = "gun-broken";
        player.psChronosphere = ShipLooks.AddEffect(root, "Chronosphere", "Ship/Chronosphere", Vector2.Zero);
        player.psChronosphereRelease = ShipLooks.AddEffect(root, "ChronoRelease", "Ship/ChronoRelease", Vector2.Zero);
        player.thunderFx = PlayerShip.AddHiddenEffect(root, "Thunder", "Ship/ThunderAura");
        player.skinEffect = PlayerShip.AddHiddenEffect(root, "Golden", "Ship/Golden");
        controller.psEBomb_Fire = ShipLooks.AddEffect(root, "ElectroFlash", "lightning-spark", Vector2.Zero);
        controller.fxSpecialFrost11 = AddOneShotEffect(root, "ChoosesFrost", "freeze");
        controller.fxSpecialFire11 = AddOneShotEffect(root, "ChoosesFire", "Ship/FirePulse");
        controller.fxShield11 = AddOneShotEffect(root, "Frost", "Ship/FrostPulse");
        AddShieldCharge(root, player);
        player.ship10ShieldBuff = Templates.Create("Ship/ShieldBuff", parent: root.Transform).Get<Animator>();
    }

    /// <summary>Creates an effect that plays when it is shown, and hides itself afterwards.</summary>
    static GameObject AddOneShotEffect(GameObject root, string name, string effect)
    {
        GameObject effectObject = PlayerShip.AddHiddenEffect(root, name, effect);
        effectObject.Add<HideWhenFinished>();
        return effectObject;
    }

    static void AddShieldCharge(GameObject root, Player player)
    {
        GameObject charger = Templates.Create("Ship/ShieldCharger", parent: root.Transform);
        player.ship8skin4_shieldAnim = charger.Get<Animator>();
        player.ship8skin4_shieldChargeProg = charger.GetInChildren<ArcBar>(inactive: true);
        player.ship8skin4_fxCharge = charger.GetInChildren<ParticleSystem>(inactive: true);
        player.ship8skin4_centerExpMarker = charger.Transform.Find("Core/Mark")?.GameObject;
        if (charger.GetAllInChildren<Text>(inactive: true) is [var damage, var overcharge])
        {
            player.ship8skin4_dmgText = damage;
            player.ship8skin4_dmgTextOverDmg = overcharge;
        }
        player.ship8skin4_explosion = "ShieldChargeBlast";
    }
}

/// <summary>Hides its object once its particles are gone.</summary>
sealed class HideWhenFinished : Component
{
    ParticleSystem? particles;

    protected override void Update()
    {
        particles ??= Get<ParticleSystem>();
        if (particles is not { IsRunning: true })
            GameObject.SetActive(false);
    }
}
