namespace Vantorix.Game;

// Chests contain pieces, so a player who lacks some is sent there and only sees an offer after declining.
public partial class PurchasePopup
{
    public static void OfferMissingPieces(int missing)
    {
        if (HomeEntries.HighestOpenLevel < GachaPopup.UnlockLevel)
        {
            OfferMissingResource(RewardType.ShipPiece, missing);
            return;
        }
        ConfirmPopup.Instance.Show(
            Localize("hangar_pieces_in_chests", FormatNumber(missing)),
            static () => GachaPopup.Show(GachaPopup.Page.Chest),
            () => OfferAlternative(RewardType.ShipPiece, missing)
        );
    }
}
