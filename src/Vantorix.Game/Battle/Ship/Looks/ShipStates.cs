/*
 * Equips a ship with the effects, sounds and animators of its special states by filling fields of
 * its Player and PlayerController. Add is the entry point and hands the shield charger to
 * AddShieldCharge. Effects made by AddOneShotEffect also carry a HideWhenFinished, which
 * deactivates their object once the particles stop, so activating the object is enough to play
 * them.
 */
using System.Numerics;

namespace Vantorix.Game;

/// <summary>
/// Adds the effects and sounds of the ship's rarer states: evolve, evade, stun, rewind, and charged shields.
/// </summary>
static class ShipStates
{
    public static void Add(GameObject thing, PlayerController controller, Player state)
    {
        state.acEvolveActivate = "transform";
        state.acEvolveDeactivate = "transform-end";
        state.acEvade = "teleport";
        controller.acStun = "gun-broken";
        state.psChronosphere = ShipLooks.Effect(thing, "Chronosphere", "Ship/Chronosphere", Vector2.Zero);
        state.psChronosphereRelease = ShipLooks.Effect(thing, "ChronoRelease", "Ship/ChronoRelease", Vector2.Zero);
        state.thunderFx = PlayerShip.AddHiddenEffect(thing, "Thunder", "Ship/ThunderAura");
        state.skinEffect = PlayerShip.AddHiddenEffect(thing, "Golden", "Ship/Golden");
        controller.psEBomb_Fire = ShipLooks.Effect(thing, "ElectroFlash", "lightning-spark", Vector2.Zero);
        controller.fxSpecialFrost11 = AddOneShotEffect(thing, "ChoosesFrost", "freeze");
        controller.fxSpecialFire11 = AddOneShotEffect(thing, "ChoosesFire", "Ship/FirePulse");
        controller.fxShield11 = AddOneShotEffect(thing, "Frost", "Ship/FrostPulse");
        AddShieldCharge(thing, state);
        state.ship10ShieldBuff = Templates.Create("Ship/ShieldBuff", parent: thing.Transform).Get<Animator>();
    }

    /// <summary>Creates an effect that plays when it is shown, and hides itself afterwards.</summary>
    static GameObject AddOneShotEffect(GameObject thing, string name, string effect)
    {
        GameObject made = PlayerShip.AddHiddenEffect(thing, name, effect);
        // Activating an object that is still active changes nothing, so the effect must switch
        // itself off before it can be shown again.
        made.Add<HideWhenFinished>();
        return made;
    }

    static void AddShieldCharge(GameObject thing, Player state)
    {
        GameObject rig = Templates.Create("Ship/ShieldCharger", parent: thing.Transform);
        state.ship8skin4_shieldAnim = rig.Get<Animator>();
        // Inactive children are searched too, so a bar that starts hidden is still found.
        state.ship8skin4_shieldChargeProg = rig.GetInChildren<ArcBar>(inactive: true);
        state.ship8skin4_fxCharge = rig.GetInChildren<ParticleSystem>(inactive: true);
        state.ship8skin4_centerExpMarker = rig.Transform.Find("Core/Mark")?.GameObject;
        // Matches only if the rig has exactly two texts, and their order decides which is which.
        // With one or three, both fields keep their old values.
        if (rig.GetAllInChildren<Text>(inactive: true) is [var damage, var over])
        {
            state.ship8skin4_dmgText = damage;
            state.ship8skin4_dmgTextOverDmg = over;
        }
        state.ship8skin4_explosion = "ShieldChargeBlast";
    }
}

/// <summary>Hides its object once its particles are gone.</summary>
sealed class HideWhenFinished : Component
{
    ParticleSystem? particles;

    protected override void Update()
    {
        particles ??= Get<ParticleSystem>();
        // Also true when there is no particle system, so such an object is hidden at its first
        // update.
        if (particles is not { IsRunning: true })
            GameObject.SetActive(false);
    }
}
