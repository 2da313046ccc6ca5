/*
 * Sells turns on ShipWheel and plays each result as an animation. TakeTurn has ShipWheel draw the
 * result, grant a won ship and save; only then does the wheel turn to the drawn place, and
 * ShowOutcome reports the result when it stops. In between, isSpinning blocks the buttons, closing
 * and the size of the golden sector, while Refresh keeps reading the turn count and the price from
 * ShipWheel.
 */
namespace Vantorix.Game;

/// <summary>A wheel with a single golden sector, which wins a ship.</summary>
public sealed class ShipWheelPopup : SingletonPopup<ShipWheelPopup>
{
    public WheelFace Wheel = null!;
    public Image WinningSector = null!;
    public Text ChanceText = null!;
    public Text RulesText = null!;
    public Text TurnCountText = null!;
    public Text TurnPriceText = null!;
    public Button TurnButton = null!;
    public Button BuyTurnButton = null!;
    public Button CloseButton = null!;

    bool isSpinning;

    public static void Show() => Instance.ShowOnTop();

    protected override void Start()
    {
        CloseButton.Clicked.SetOnlyListener(Hide);
        TurnButton.Clicked.SetOnlyListener(TakeTurn);
        BuyTurnButton.Clicked.SetOnlyListener(() =>
        {
            SoundManager.PlayClick();
            // BuyTurn does not look at the chance itself. Without this check, a player with fewer
            // than MinCrystals would pay 3000 gold for a turn that cannot win.
            if (!isSpinning && CheckChanceAndNotify())
                ShipWheel.BuyTurn();
        });
        Refresh();
    }

    protected override void Update() => Refresh();

    /// <summary>Updates the buttons and texts. The sector keeps its size while the wheel turns.</summary>
    void Refresh()
    {
        TurnButton.Interactable = BuyTurnButton.Interactable = !isSpinning;
        // Dimmed but still clickable, so that a click reaches TakeTurn, which tells the player
        // what is missing.
        TurnButton.Dim(ShipWheel.WinChance <= 0 || ShipWheel.AvailableTurns < 1);
        PlainPrice.Show(
            TurnPriceText,
            RewardType.Gold,
            ShipWheel.TurnPrice,
            isOpen: ShipWheel.WinChance > 0 && !ShipWheel.IsSoldOut
        );
        TurnCountText.Value = Localize("spin_own", ShipWheel.AvailableTurns);
        if (isSpinning)
            return;
        // With 250 crystals the chance is 0.25 * 250 / 500 = 0.125: an eighth of the wheel is
        // golden, and the text gets 12.5.
        WinningSector.Fill = ShipWheel.WinChance;
        ChanceText.Value = Localize("ship_wheel_chance", FormatNumber(100 * ShipWheel.WinChance, "0.#"));
        RulesText.Value = Localize(
            ShipWheel.WinChance > 0 ? "ship_wheel_about" : "ship_wheel_closed",
            ShipWheel.MinCrystals
        );
    }

    /// <summary>Returns whether a turn can win. If not, explains why, so that nobody pays for a useless turn.</summary>
    bool CheckChanceAndNotify()
    {
        if (ShipWheel.WinChance <= 0)
            ToastManager.Instance.Show(RulesText.Value);
        return ShipWheel.WinChance > 0;
    }

    void TakeTurn()
    {
        SoundManager.PlayClick();
        if (isSpinning || !ShipWheel.IsOpen || !CheckChanceAndNotify())
            return;
        if (ShipWheel.AvailableTurns < 1)
        {
            ToastManager.Instance.Show(Localize(ShipWheel.IsSoldOut ? "msg_out_of_turn" : "ship_wheel_buy_first"));
            return;
        }
        (float place, RewardList? won) = ShipWheel.TakeTurn();
        isSpinning = true;
        // A place below the chance wins. At a chance of 0.125, a place of 0.1 becomes 36 degrees,
        // less than the 45 that the sector covers.
        Wheel.SpinToAngle(360 * place, () => ShowOutcome(won));
    }

    void ShowOutcome(RewardList? won)
    {
        isSpinning = false;
        if (won == null)
        {
            ToastManager.Instance.Show(Localize("ship_wheel_missed"));
            return;
        }
        SoundManager.Instance.PlayInterfaceSound(Sounds.Unlock, isOneShot: true);
        RewardPopup.Instance.ShowAfterClosing(this, won);
    }

    /// <summary>Does nothing while the wheel turns.</summary>
    public override void Hide()
    {
        if (!isSpinning)
            base.Hide();
    }
}
