namespace Vantorix.Game;

/// <summary>The controller's part in an evolve: preparing the weapons and starting the skin's transformation.</summary>
public partial class PlayerController
{
    /// <summary>Chance in percent that ship 13 gains an extra life when it evolves at the highest level.</summary>
    const float ExtraLifeChance = 8;

    public void ActivateEvolve()
    {
        switch (typeBull)
        {
            case ShipIndex.Ship7:
                bull7evolve_timeTillNextShot = bull7evolve_shotInterval;
                break;
            case ShipIndex.Ship9:
                Fire9_ShieldWave(true);
                break;
            case ShipIndex.Ship13 when player.evolveLevel == 3 && Rng.Chance(ExtraLifeChance):
                ItemManager.life = true;
                player.safeZone?.SetActive(true);
                break;
        }
        isPlayingTransAnim = true;
        currentMGShipSkin?.ActivateEvolve();
    }

    public void DeactivateEvolve() => currentMGShipSkin?.DeactivateEvolve();
}
