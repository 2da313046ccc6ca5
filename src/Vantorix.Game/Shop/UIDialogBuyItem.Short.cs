namespace Vantorix.Game;

// What the player hears when a price is too high.
public partial class UIDialogBuyItem
{
    public static void CallShowGoldEnough(int price) => Tell("msg_not_enough_x_gold", price);

    public static void ShowNotEnoughCrystal(int price) => Tell("msg_not_enough_x_crystal", price);

    /// <summary>Tells how many more of something are needed.</summary>
    public static void ShowEnough(TypeRewardAll what, int missing) =>
        Tell(what switch { TypeRewardAll.OVERLOAD_BALL => "hangar_missing_orbs", TypeRewardAll.TICKET_MINISHIP => "hangar_missing_tickets", _ => "hangar_missing_pieces" }, missing);

    static void Tell(string key, int number) =>
        DialogConfirm.Instance.Show(LocalizationManager.Instance.GetLocalizedValue(key, number.ToString("N0", System.Globalization.CultureInfo.InvariantCulture)));
}
