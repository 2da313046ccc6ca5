/*
 * Shows the monthly packs on a shelf together with the pilot they include. Start fills both and
 * lets the player choose a pilot in UISelectPilotIAP, which refills the shelf afterwards. Update
 * runs the countdown and closes the popup when the sale ends.
 */
namespace Vantorix.Game;

/// <summary>Shows the packs of the month, and the pilot that the last one contains.</summary>
public sealed class UIMonthlySale : SingletonPopup<UIMonthlySale>
{
    public CardShelf shelf = null!;
    public Text txtTime = null!;
    public Text txtPilot = null!;
    public Image imgPilot = null!;
    public Button btnPilot = null!;
    public Button btnClose = null!;

    /// <summary>
    /// Whether the sale ran when the popup started. If it did not, Update never closes the popup by
    /// itself.
    /// </summary>
    bool wasRunning;

    public static void Show() => Instance.ShowOnTop();

    protected override void Start()
    {
        btnClose.OnClick.Set(Hide);
        btnPilot.OnClick.Set(() =>
        {
            if (CanChoose)
                UISelectPilotIAP.Choose(shelf.Fill);
        });
        wasRunning = MonthlySale.IsRunning;
        shelf.Show(static () => MonthlySale.Packs);
        ShowPilot();
        GameObject.Add<RefreshWhenUncovered>().Look = ShowPilot;
    }

    /// <summary>Also true if the player has bought the pilot, but closed the dialog without choosing one.</summary>
    static bool IsPilotAvailable => MonthlySale.IsPilotLeft || OwedGoods.Next(UISelectPilotIAP.OwedName) > 0;

    /// <summary>
    /// Needs both a pilot still to be had and one that the player does not own.
    /// </summary>
    static bool CanChoose => IsPilotAvailable && UISelectPilotIAP.MissingPilots.Any();

    void ShowPilot()
    {
        int pilot = ItemManager.GetPilotMonthly();
        // A chosen pilot that is no longer available has been handed out, so its portrait is
        // shown. In other cases the icon stands for what the pack would give.
        bool wasGranted = pilot != 0 && !IsPilotAvailable;
        imgPilot.Sprite = wasGranted ? PilotBook.Portrait(pilot) : Rewards.Icon(UISelectPilotIAP.DisplayedReward);
        txtPilot.GameObject.SetActive(CanChoose);
    }

    protected override void Update()
    {
        txtTime.Value = UIOffer.TimeText(MonthlySale.Ends - TrustedTime.Instance.Now);
        bool hasEnded = wasRunning && !MonthlySale.IsRunning;
        if (hasEnded && IsShowed && !UIStoreCard.hasInstance)
            Hide();
    }
}
