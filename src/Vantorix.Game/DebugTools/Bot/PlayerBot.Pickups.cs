namespace Vantorix.Game;

// Chooses which of the falling pickups to fetch.
public sealed partial class PlayerBot
{
    /// <summary>
    /// During a fight, a careful player leaves pickups above this height of the field, because they fall anyway.
    /// </summary>
    const float MaxPickupHeight = -1.5f;

    /// <summary>During a fight, a careful player climbs no higher than this for a pickup.</summary>
    const float MaxPickupClimb = 4;

    public bool ShouldFetchPickups = true;

    /// <summary>Gifts in survival battles that the bot prefers to all others.</summary>
    public SurvivalGiftType[] PreferredGifts = [];

    GameObject? targetPickup;
    int targetPickupSpawnCount;

    /// <summary>Whether the bot has chosen a pickup that can still be collected.</summary>
    bool HasTargetPickup =>
        targetPickup is { IsDestroyed: false, IsActive: true } && targetPickup.SpawnCount == targetPickupSpawnCount;

    static bool CanShipTouch => PlayerShip.Instance.Get<Collider>() is { IsActiveAndEnabled: true };

    /// <summary>
    /// Chooses the first falling pickup that is useful. Those far above the ship are left until all enemies are gone.
    /// </summary>
    void ChoosePickup()
    {
        if (!ShouldFetchPickups || !CanShipTouch || HasTargetPickup)
            return;
        targetPickup = null;
        bool isFighting = Battlefield.Enemies.Count + Battlefield.Rocks.Count > 0;
        float maxHeight =
            isFighting && !Skill.IsGreedy
                ? Math.Min(ShipPosition.Y + MaxPickupClimb, MaxPickupHeight)
                : float.PositiveInfinity;
        foreach (Component pickup in Battlefield.Pickups)
        {
            if (!pickup.Exists() || !pickup.GameObject.IsActive || pickup.Transform.Position.Y > maxHeight)
                continue;
            if (!IsUseful(pickup))
                continue;
            // The ship can take only one of the gifts that fall together.
            Component choice = pickup;
            if (pickup is SurvivalGiftPickup && SurvivalGifts.Current is { OfferedPickups: { Count: > 0 } gifts })
                choice = ChooseGift(gifts);
            targetPickup = choice.GameObject;
            targetPickupSpawnCount = targetPickup.SpawnCount;
            return;
        }
    }

    static bool IsUseful(Component pickup)
    {
        bool isTrap = pickup is WhackItem { Content.Type: WhackItemType.Enemy or WhackItemType.Mine };
        if (isTrap)
            return false;
        if (pickup is Pickup { Type: <= Pickup.LastNormalShip } ship)
            return PlayerShip.CanPickUpShips && Pickup.GetShip(ship.Type) > Controller.CurrentShip;
        return true;
    }

    SurvivalGiftPickup ChooseGift(List<SurvivalGiftPickup> gifts) =>
        gifts.Find(gift => PreferredGifts.Contains(gift.Gift.Type)) ?? GameRandom.Pick(gifts);
}
