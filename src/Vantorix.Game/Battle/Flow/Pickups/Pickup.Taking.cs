namespace Vantorix.Game;

/// <summary>What happens when a pickup is collected.</summary>
public partial class Pickup
{
    public virtual void Collect()
    {
        if (GameContext.Instance.IsTutorial)
            BattleTutorial.Instance?.EndLesson();
        int collected = Type;
        switch (collected)
        {
            case PowerUp:
                PlayerController.Instance.Power.Raise(1);
                SoundManager.SharedInstance.PlayEffect("power-up");
                break;
            case TwinPowerUp:
                PlayerController.Instance.Power.Raise(1);
                PlayerController.Instance.Power.Raise(1);
                SoundManager.SharedInstance.PlayEffect("power-up");
                break;
            case SuperMode:
                PlayerController.Instance.SuperMode.Start(secondsPassed: 0);
                break;
            default:
                if (PlayerShip.CanPickUpShips)
                    SwitchToShip(MergeWithCollectedPart(GetShip(collected)));
                break;
        }
        PowerDisplay.Refresh();
        if (HasCollectEffect)
            PlayPickupEffect();
        if (!ShouldPool || !Pools.Despawn(GameObject))
            GameObject.SetActive(false);
        if (collected == PowerUp)
            BattleExpertItems.Report(ExpertItemConditionId.OnPowerUpTaken);
    }

    void PlayPickupEffect()
    {
        SoundManager.SharedInstance.PlayEffect(Sounds.Coin);
        if (CollectParticles.Exists())
            CollectParticles.Play();
        else
            PlayerShip.Instance.PlayPickupEffect();
    }

    /// <summary>
    /// Remembers a collected ship if it is a part of a merged ship. Returns that merged ship if both parts have now
    /// been collected, and otherwise the ship passed in.
    /// </summary>
    static int MergeWithCollectedPart(int collected)
    {
        int[] parts = ShipMergeHint.CollectedShips;
        foreach (int ship in DropCounters.OwnedMergedShips.Where(Ships.IsMergingEnabled))
        {
            (int first, int second) = Ships.GetParts(ship);
            if (collected == second && parts[1] == ShipMergeHint.NoShip)
                parts[1] = second;
            else if (collected == first && parts[0] == ShipMergeHint.NoShip)
                parts[0] = first;
            if (parts[0] == first && parts[1] == second)
                return ship;
        }
        return collected;
    }

    /// <summary>
    /// Returns the merged ship that contains this part, and its two parts; zeros if there is none.
    /// </summary>
    public static (int Ship, int First, int Second) FindMerge(int part)
    {
        foreach (int ship in DropCounters.OwnedMergedShips.Where(Ships.IsMergingEnabled))
        {
            (int first, int second) = Ships.GetParts(ship);
            if (part == first || part == second)
                return (ship, first, second);
        }
        return default;
    }

    void SwitchToShip(int ship)
    {
        PlayerController.Instance.SetShipAndLimitPower(ship);
        if (ForcedSkin >= 0)
            BattleSkins.Lend(ship, ForcedSkin);
        PlayerShip.Instance.ChangeShip(ship);
    }
}
