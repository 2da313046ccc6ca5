namespace Vantorix.Game;

/// <summary>
/// Takes payments: either the whole price or nothing. Callers grant the goods directly after the payment, so that
/// nothing can happen in between.
/// </summary>
public static class Purchase
{
    static int OwnedGold => ProtectedData.Get(SaveKeys.Gold);
    static int OwnedCrystals => ProtectedData.Get(SaveKeys.Crystals);

    public static bool HasStones(Price price) =>
        price.Stones == 0 || StoneStock.GetCount(price.StoneKind) >= price.Stones;

    public static bool HasAllButStones(Price price) =>
        OwnedGold >= price.Gold
        && OwnedCrystals >= price.Crystals
        && ItemStock.GetShipPieces() >= price.Pieces
        && BossRushState.GetOrbs() >= price.Orbs
        && ItemStock.GetDroneTickets() >= price.Tickets;

    public static bool CanAfford(Price price) => HasStones(price) && HasAllButStones(price);

    /// <summary>
    /// Takes the price and returns the token that binds all changes of the action together. If something is missing,
    /// tells the player and returns null.
    /// </summary>
    public static string? TryPay(Price price, PaymentPurpose purpose)
    {
        if (!CanAfford(price))
        {
            ShowMissingResources(price);
            return null;
        }
        string token = BindingTokens.Create();
        if (price.Gold > 0)
            Wallet.SpendGold(price.Gold, purpose.Gold, token, purpose.Source);
        if (price.Crystals > 0)
            Wallet.SpendCrystals(price.Crystals, purpose.Crystals, token, purpose.Source);
        if (price.Pieces > 0)
            ItemStock.AddOrSpendShipPieces(-price.Pieces, purpose.Pieces, token, purpose.Source);
        if (price.Tickets > 0)
            ItemStock.AddDroneTickets(-price.Tickets, isCampaign: false, token, purpose.Source);
        if (price.Orbs > 0)
            BossRushState.AddOrbs(-price.Orbs, token, purpose.Source);
        if (price.Stones > 0)
            StoneStock.Add(price.StoneKind, -price.Stones, token, purpose.Source);
        return token;
    }

    /// <summary>Plays the purchase sound, for goods that show neither a reward popup nor an effect.</summary>
    public static void PlaySound() => SoundManager.Instance.PlayInterfaceSound("purchase", isOneShot: true);

    /// <summary>
    /// Asks the player before paying. If the price is too high, tells what is missing instead.
    /// </summary>
    /// <param name="isOwned">
    /// Asked again after the player's answer, so that nobody pays for something that was bought in the meantime.
    /// </param>
    /// <param name="onPaid">Grants the goods. Receives the token of the payment.</param>
    public static void ConfirmAndPay(
        Price price,
        PaymentPurpose purpose,
        string question,
        Func<bool> isOwned,
        Action<string> onPaid
    )
    {
        if (!CanAfford(price))
        {
            ShowMissingResources(price);
            return;
        }
        ConfirmPopup.Instance.Show(
            question,
            () =>
            {
                if (!isOwned() && TryPay(price, purpose) is { } bindingToken)
                    onPaid(bindingToken);
            }
        );
    }

    /// <summary>
    /// Tells the player what is missing, and offers it for sale. No shop can open during a battle, so there it is only
    /// a toast.
    /// </summary>
    public static void ShowMissingResources(Price price)
    {
        if (BattleManager.HasInstance && !BattleManager.HasEnded)
        {
            string message =
                OwnedGold < price.Gold ? "msg_not_enough_gold"
                : OwnedCrystals < price.Crystals ? "msg_not_enough_crystal"
                : "hangar_missing_stones";
            ToastManager.Instance.Show(Localize(message));
        }
        else if (!HasStones(price))
            StoneGuide.ShowSources(price);
        else if (ItemStock.GetDroneTickets() < price.Tickets)
            PurchasePopup.OfferMissingResource(RewardType.DroneTicket, price.Tickets - ItemStock.GetDroneTickets());
        else if (ItemStock.GetShipPieces() < price.Pieces)
            PurchasePopup.OfferMissingPieces(price.Pieces - ItemStock.GetShipPieces());
        else if (OwnedCrystals < price.Crystals)
            PurchasePopup.OfferMissingCrystals(price.Crystals);
        else if (OwnedGold < price.Gold)
            PurchasePopup.OfferMissingGold(price.Gold);
        else
            PurchasePopup.OfferMissingResource(RewardType.OverloadOrb, price.Orbs - BossRushState.GetOrbs());
    }
}
