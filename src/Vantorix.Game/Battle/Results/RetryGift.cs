namespace Vantorix.Game;

/// <summary>A booster that a player who keeps losing can get for another try.</summary>
public enum RetryBooster
{
    None,
    Shield,
    Bomb,
    ExtraLife,
}

/// <summary>
/// What a player who keeps losing has got for another try: a booster, or a ship with a skin.
/// <see cref="RetryOfferPopup"/> draws and offers it.
/// </summary>
public static class RetryGift
{
    public static RetryBooster Booster;

    /// <summary>Number of the ship; 0 for none.</summary>
    public static int Ship;
    public static int Skin;

    /// <summary>Campaign defeats in a row since the last offer.</summary>
    public static int LossesSinceOffer;

    /// <summary>
    /// Uses the booster at the start of a battle. If the player already has the same one, or plays another mode, it
    /// goes into the inventory.
    /// </summary>
    public static void ApplyBooster(PlayerShip ship)
    {
        bool isUsed = RetryOfferPopup.IsUsableInBattle && TryUse(Booster, ship);
        if (!isUsed)
            RetryOfferPopup.MovePrizeToStock();
        Booster = RetryBooster.None;
    }

    /// <summary>Returns false if the player already has the same booster.</summary>
    static bool TryUse(RetryBooster booster, PlayerShip ship)
    {
        switch (booster)
        {
            case RetryBooster.Shield when !ActiveBoosters.HasShield:
                ActiveBoosters.HasShield = true;
                ActiveBoosters.ShieldType = (int)ShieldType.Basic;
                return true;
            case RetryBooster.Bomb when !ActiveBoosters.HasBomb:
                ActiveBoosters.HasBomb = true;
                return true;
            case RetryBooster.ExtraLife when !ActiveBoosters.HasExtraLife:
                ship.SafeZone.GrantExtraLife();
                return true;
            default:
                return false;
        }
    }

    /// <summary>Applies the skin that comes with the ship.</summary>
    public static void ApplySkin()
    {
        if (Ship is >= 1 and <= BattleManager.ShipSlots)
            BattleSkins.SetSkin(Ship, Skin);
    }

    /// <summary>
    /// Starts the battle in the ship that came with a retry, unless the player has paid for another one. Its skin is
    /// only lent.
    /// </summary>
    public static void UseShip()
    {
        const int DefaultShip = 1;
        if (BattleEquipment.StartShip == DefaultShip)
            BattleEquipment.StartShip = Ship;
        BattleSkins.HasBorrowedSkin = true;
        Ship = 0;
        Skin = 0;
    }
}
