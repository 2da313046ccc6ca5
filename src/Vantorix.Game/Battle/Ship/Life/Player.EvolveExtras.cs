namespace Vantorix.Game;

/// <summary>Extra effects that some ships get while evolved, besides their evolved weapon.</summary>
public partial class Player
{
    /// <summary>Seconds that a shield from an evolve outlasts the evolved form.</summary>
    const float ShieldAfterEvolveSeconds = 0.5f;

    /// <param name="ship">Weapon index of the evolved ship.</param>
    void GiveEvolveExtra(int ship)
    {
        switch (ship)
        {
            case 2:
                Evolve3SpawnDrone();
                break;
            case 7:
                checkActive = false;
                ActivateShield(evolve_totalActiveTime + ShieldAfterEvolveSeconds, true);
                break;
            case 8:
                temperature = TEMPERATURE_DEFAULT;
                break;
            case 9 when evolveLevel == 1:
                ship10Controller?.ActivateSkill();
                break;
            case 10:
                playerCtrl.fxShield11?.SetActive(true);
                if (evolveLevel >= 2)
                    Evolve11SpawnDrone();
                break;
            case 11:
                checkActive = false;
                isEvolve12 = true;
                ActivateShield12(evolve_totalActiveTime + ShieldAfterEvolveSeconds, true);
                break;
            case 13:
                Spaceship14.instance?.SummonDragonRight();
                Spaceship14.instance?.SummonDragonLeft();
                break;
        }
    }
}
