namespace Vantorix.Game;

/// <summary>The controller's side of an evolve: what the weapons need, and the skin's transformation.</summary>
public partial class PlayerController
{
    /// <summary>Chance in percent that ship 13's highest evolve grants a spare life.</summary>
    const float SpareLifeChance = 8;

    public MGPlayerSkarvelShot? evolve4_arrowShot;

    public void ActivateEvolve()
    {
        switch (typeBull)
        {
            case 3:
                ArmEvolveArrow();
                break;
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

    /// <summary>The arrow shot sits inside ship 4's body, in every skin.</summary>
    void ArmEvolveArrow()
    {
        evolve4_arrowShot ??= player.playerType.ElementAtOrDefault(3)?.GetInChildren<MGPlayerSkarvelShot>(inactive: true);
        if (evolve4_arrowShot != null)
            evolve4_arrowShot.baseDamage = evolve4_arrowDmg;
    }

    public void DeactivateEvolve() => currentMGShipSkin?.DeactivateEvolve();
}
