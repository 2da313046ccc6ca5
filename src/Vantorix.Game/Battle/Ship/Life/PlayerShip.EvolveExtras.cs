/*
 * Picks an extra by the ship index passed in; an index without a case gets nothing. Shield times
 * and drones depend on EvolvedSeconds and EvolveStage, so both must be set before the call.
 */
namespace Vantorix.Game;

/// <summary>Extra effects that some ships get while evolved, besides their evolved weapon.</summary>
public partial class PlayerShip
{
    /// <summary>Seconds that a shield from an evolve outlasts the evolved form.</summary>
    const float ShieldAfterEvolveSeconds = 0.5f;

    void GiveEvolveExtra(int shipIndex)
    {
        switch (shipIndex)
        {
            case ShipIndex.Ship3:
                LaunchShip3Drones();
                break;
            case ShipIndex.Ship8:
                IsShieldRecharging = false;
                // An evolve of 10 seconds asks for a shield of 10.5.
                ActivateShip8Shield(EvolvedSeconds + ShieldAfterEvolveSeconds, forced: true);
                break;
            case ShipIndex.Ship9:
                Temperature.Value = ShipTemperature.Neutral;
                break;
            // At other stages no case matches, and ship 10 gets nothing here.
            case ShipIndex.Ship10 when EvolveStage == 1:
                Ship10Guard?.ShowFullRing();
                break;
            case ShipIndex.Ship11:
                Controller.FrostPulseEffect?.SetActive(true);
                // Drones stay in their list between evolves, so without this check stage 1 would
                // relaunch those of an earlier evolve.
                if (EvolveStage >= 2)
                    LaunchShip11Drones();
                break;
            case ShipIndex.Ship12:
                IsShieldRecharging = false;
                IsShip12ShieldFromEvolve = true;
                ActivateShip12Shield(EvolvedSeconds + ShieldAfterEvolveSeconds, forced: true);
                break;
            case ShipIndex.Ship14:
                Ship14Weapons.Instance?.TrySummonRightDragon();
                Ship14Weapons.Instance?.TrySummonLeftDragon();
                break;
        }
    }
}
