/*
 * Start fills the shelf and wires the buttons, and ShowPilot derives the picture and the prompt
 * from saved purchases and the chosen pilot. Update rewrites the countdown and hides the popup
 * once the sale ends, relying on the state that Start recorded.
 */
namespace Vantorix.Game;

/// <summary>Shows the packs of the month, and the pilot that the last one contains.</summary>
public sealed class MonthlySalePopup : SingletonPopup<MonthlySalePopup>
{
    public ProductList Shelf = null!;
    public Text CountdownText = null!;
    public Text ChoosePilotText = null!;
    public Image PilotImage = null!;
    public Button ChoosePilotButton = null!;
    public Button CloseButton = null!;

    bool wasRunning;

    public static void Show() => Instance.ShowOnTop();

    protected override void Start()
    {
        CloseButton.Clicked.SetOnlyListener(Hide);
        ChoosePilotButton.Clicked.SetOnlyListener(() =>
        {
            // Checked on every click, because ShowPilot hides only the text and leaves the button
            // active.
            if (CanChoosePilot)
                ChoosePilotPopup.AskForPilot(Shelf.Refresh);
        });
        wasRunning = MonthlySale.IsRunning;
        Shelf.Show(static () => MonthlySale.Packs);
        ShowPilot();
        GameObject.Add<RefreshWhenUncovered>().Refresh = ShowPilot;
    }

    /// <summary>Also true if the player has bought the pilot, but closed the dialog without choosing one.</summary>
    static bool IsPilotAvailable =>
        MonthlySale.IsPilotPackAvailable || OwedGoods.GetNextAmount(PilotChoice.ItemName) > 0;

    static bool CanChoosePilot => IsPilotAvailable && PilotChoice.MissingPilots.Any();

    void ShowPilot()
    {
        int pilot = PilotChoice.ChosenPilot;
        // A chosen pilot is not enough: while the pack is available or a choice is owed, the
        // reward icon stays.
        bool wasGranted = pilot != 0 && !IsPilotAvailable;
        PilotImage.Sprite = wasGranted ? PilotBook.LoadPortrait(pilot) : Rewards.FindIcon(PilotChoice.Reward);
        ChoosePilotText.GameObject.SetActive(CanChoosePilot);
    }

    protected override void Update()
    {
        CountdownText.Value = OfferPopup.FormatTimeLeft(MonthlySale.EndTime - TrustedTime.Instance.Now);
        // Nothing resets wasRunning, so after the end hiding is retried each frame until no
        // purchase popup exists.
        bool hasEnded = wasRunning && !MonthlySale.IsRunning;
        if (hasEnded && IsShown && !StorePurchasePopup.HasInstance)
            Hide();
    }
}
