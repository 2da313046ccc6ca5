/*
 * Applies a pickup to the player and then removes it. Collect, which runs when an unlocked pickup
 * touches the player, branches on the type: power-ups and super mode act directly, and other types
 * are turned into a ship number. CollectShipOrMerge may replace that ship with a merged one, using
 * the two part slots that ShipMergeHint keeps between pickups, and SwitchToShip then makes the
 * change. FindMerge only looks up a merge and leaves the slots alone.
 */
namespace Vantorix.Game;

/// <summary>What happens when a pickup is collected.</summary>
public partial class Pickup
{
    public virtual void Collect()
    {
        if (GameContext.Instance.IsTutorial)
            BattleTutorial.Instance?.EndLesson();
        // Kept in a local, because the report at the end runs after the object may have gone back
        // to the pool.
        int collectedType = Type;
        switch (collectedType)
        {
            case PowerUp:
                PlayerController.Instance.Power.Raise(1);
                SoundManager.Instance.PlayEffect("power-up");
                break;
            case TwinPowerUp:
                PlayerController.Instance.Power.Raise(1);
                PlayerController.Instance.Power.Raise(1);
                SoundManager.Instance.PlayEffect("power-up");
                break;
            case SuperMode:
                PlayerController.Instance.SuperMode.Start(secondsPassed: 0);
                break;
            // Ship types end up here; type 13, for example, becomes ship 11. If ships cannot be
            // picked up, the pickup is still used up.
            default:
                if (PlayerShip.CanPickUpShips)
                    SwitchToShip(CollectShipOrMerge(GetShip(collectedType)));
                break;
        }
        PowerDisplay.Refresh();
        if (HasCollectEffect)
            PlayPickupEffect();
        // If pooling is off or Despawn returns false, the object is only deactivated.
        if (!ShouldPool || !Pools.Despawn(GameObject))
            GameObject.SetActive(false);
        if (collectedType == PowerUp)
            BattleExpertItems.Report(ExpertItemConditionId.OnPowerUpTaken);
    }

    void PlayPickupEffect()
    {
        SoundManager.Instance.PlayEffect(Sounds.Coin);
        if (CollectParticles.Exists())
            CollectParticles.Play();
        else
            PlayerShip.Instance.PlayPickupEffect();
    }

    /// <summary>
    /// Returns the ship that the player flies after collecting one. That is a merged ship if both of its parts have
    /// been collected now, and otherwise the ship itself.
    /// </summary>
    static int CollectShipOrMerge(int collected)
    {
        int[] collectedParts = ShipMergeHint.CollectedShips;
        foreach (int mergedShip in BattleDrops.OwnedMergedShips.Where(Ships.IsMergingEnabled))
        {
            (int first, int second) = Ships.GetParts(mergedShip);
            // With empty slots and parts 2 and 5, taking 2 fills slot 0 and returns 2; taking 5
            // later fills slot 1 and returns the merged ship.
            RememberPart(first, place: 0);
            RememberPart(second, place: 1);
            if (collectedParts[0] == first && collectedParts[1] == second)
                return mergedShip;
        }
        return collected;

        void RememberPart(int part, int place)
        {
            // A filled slot is kept, so a part of another merged ship cannot displace it.
            if (collected == part && collectedParts[place] == ShipMergeHint.NoShip)
                collectedParts[place] = part;
        }
    }

    /// <summary>
    /// Returns the merged ship that contains this part, and its two parts; zeros if there is none.
    /// </summary>
    public static (int Ship, int First, int Second) FindMerge(int part)
    {
        foreach (int ship in BattleDrops.OwnedMergedShips.Where(Ships.IsMergingEnabled))
        {
            (int first, int second) = Ships.GetParts(ship);
            if (part == first || part == second)
                return (ship, first, second);
        }
        // Ships are numbered from 1, so a Ship of 0 clearly means none.
        return default;
    }

    void SwitchToShip(int ship)
    {
        if (ForcedSkin >= 0)
            BattleSkins.Lend(ship, ForcedSkin);
        PlayerShip.Instance.ChangeShipAndLimitPower(ship);
    }
}
