namespace Vantorix.Game;

/// <summary>What the player gets for another try after a defeat, by number. 0 stands for nothing.</summary>
public static class RetryGift
{
    public static bool IsOfferOpen;
    public static int Booster;
    public static int Ship;
    public static int Skin;
    public static int Drone;
    public static int LossesSinceOffer;

    /// <summary>
    /// Applies the booster won after the last defeat. If the player already has the same one, or plays another mode, it
    /// goes into the inventory.
    /// </summary>
    public static void ApplyBooster(PlayerShip ship)
    {
        if (!RetryOfferPopup.IsUsableInBattle)
            RetryOfferPopup.MovePrizeToStock();
        switch (Booster)
        {
            case RetryOfferPopup.Shield when !SessionRunner.HasUnusedShield:
                SessionRunner.HasUnusedShield = true;
                ActiveBoosters.ShieldType = (int)ShieldType.Basic;
                break;
            case RetryOfferPopup.Bomb when !SessionRunner.HasUnusedBomb:
                SessionRunner.HasUnusedBomb = true;
                break;
            case RetryOfferPopup.Life when !ActiveBoosters.HasExtraLife:
                ship.SafeZone.GrantExtraLife();
                break;
            default:
                RetryOfferPopup.MovePrizeToStock();
                break;
        }
        Booster = 0;
    }

    /// <summary>Applies the skin that comes with the ship.</summary>
    public static void ApplySkin()
    {
        if (Ship is >= 1 and <= BattleManager.ShipSlots)
            BattleSkins.GetSkinRef(Ship) = Skin;
    }

    /// <summary>
    /// Starts the battle in the ship that came with a retry, unless the player has paid for another one. Its skin is
    /// only lent.
    /// </summary>
    public static void UseShip()
    {
        if (BattleEquipment.StartShip == 1)
            BattleEquipment.StartShip = Ship;
        BattleSkins.HasBorrowedSkin = true;
        Ship = 0;
        Skin = 0;
    }
}
