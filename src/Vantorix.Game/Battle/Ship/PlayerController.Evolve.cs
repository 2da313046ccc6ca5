namespace Vantorix.Game;

/// <summary>The controller's side of an evolve: what the weapons need, and the skin's transformation.</summary>
public partial class PlayerController
{
    /// <summary>Chance in percent that ship 13's highest evolve grants a spare life.</summary>
    const float SpareLifeChance = 8;

    public void ActivateEvolve()
    {
        switch (typeBull)
        {
            case 6:
                bull7evolve_timeTillNextShot = bull7evolve_shotInterval;
                break;
            case 8:
                Fire9_ShieldWave(true);
                break;
            case 12 when player.evolveLevel == 3 && Rng.Chance(SpareLifeChance):
                ItemManager.life = true;
                player.safeZone?.SetActive(true);
                break;
        }
        isPlayingTransAnim = true;
        currentMGShipSkin?.ActivateEvolve();
    }

    public void DeactivateEvolve() => currentMGShipSkin?.DeactivateEvolve();
}
