namespace Vantorix.Game;

// Chests contain pieces, so a player who lacks some is sent there and only sees an offer after declining.
public partial class UIDialogBuyItem
{
    public static void AskForPieces(int missing)
    {
        if (HomeEntries.Level < SpinController.FirstLevel)
        {
            ShowEnough(TypeRewardAll.PIECE, missing);
            return;
        }
        DialogConfirm.Instance.Show(
            Localize("hangar_pieces_in_chests", Number(missing)),
            static () => SpinController.Show(SpinController.Type.Chest),
            () => OfferAlternative(TypeRewardAll.PIECE, missing)
        );
    }
}
