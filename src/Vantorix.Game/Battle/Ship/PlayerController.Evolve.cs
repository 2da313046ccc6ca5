namespace Vantorix.Game;

/// <summary>The controller's part in an evolve: preparing the weapons and starting the skin's transformation.</summary>
public partial class PlayerController
{
    /// <summary>Chance that ship 13 gains an extra life when it evolves at the highest level.</summary>
    const float ExtraLifePercent = 8;

    public void StartEvolving()
    {
        switch (CurrentShipIndex)
        {
            case ShipIndex.Ship7:
                SecondsToShip7EvolveShot = Ship7EvolveShotInterval;
                break;
            case ShipIndex.Ship9:
                Ship9Fireballs.Start(shouldRestart: true);
                break;
            case ShipIndex.Ship13 when Ship.EvolveStage == 3 && GameRandom.Chance(ExtraLifePercent):
                ActiveBoosters.HasExtraLife = true;
                Ship.SafeZone.Ring?.SetActive(true);
                break;
        }
        IsTransforming = true;
        CurrentSkin?.StartEvolving();
    }

    public void TransformBack() => CurrentSkin?.TransformBack();
}
