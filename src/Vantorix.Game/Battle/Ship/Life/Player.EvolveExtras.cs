namespace Vantorix.Game;

/// <summary>Extra effects that some ships get while evolved, besides their evolved weapon.</summary>
public partial class Player
{
    /// <summary>Seconds that a shield from an evolve outlasts the evolved form.</summary>
    const float ShieldAfterEvolveSeconds = 0.5f;

    /// <param name="ship">Index of the evolved ship.</param>
    void GiveEvolveExtra(int ship)
    {
        switch (ship)
        {
            case ShipIndex.Ship3:
                Evolve3SpawnDrone();
                break;
            case ShipIndex.Ship8:
                checkActive = false;
                ActivateShield(evolve_totalActiveTime + ShieldAfterEvolveSeconds, true);
                break;
            case ShipIndex.Ship9:
                temperature = TEMPERATURE_DEFAULT;
                break;
            case ShipIndex.Ship10 when evolveLevel == 1:
                ship10Controller?.ActivateSkill();
                break;
            case ShipIndex.Ship11:
                playerCtrl.fxShield11?.SetActive(true);
                if (evolveLevel >= 2)
                    Evolve11SpawnDrone();
                break;
            case ShipIndex.Ship12:
                checkActive = false;
                isEvolve12 = true;
                ActivateShield12(evolve_totalActiveTime + ShieldAfterEvolveSeconds, true);
                break;
            case ShipIndex.Ship14:
                Spaceship14.instance?.SummonDragonRight();
                Spaceship14.instance?.SummonDragonLeft();
                break;
        }
    }
}
