namespace Vantorix.Game;

// Pieces lie in chests: whoever lacks some is led there, and only sees an offer after a "no".
public partial class UIDialogBuyItem
{
    public static void AskForPieces(int missing)
    {
        if (HomeWays.Level < SpinController.FirstLevel)
        {
            ShowEnough(TypeRewardAll.PIECE, missing);
            return;
        }
        DialogConfirm.Instance.Show(Say("hangar_pieces_in_chests", Number(missing)), static () => SpinController.Show(SpinController.Type.Chest), () => OfferAfter(TypeRewardAll.PIECE, missing));
    }
}
