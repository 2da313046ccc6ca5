/*
 * Shows the state of ShipWheel, passes purchases and turns on to it and animates the result.
 * ClickSpin receives a result that is already drawn, granted and saved, so the animation cannot
 * change it, and Stop only announces it. isTurning is set from the draw until Stop and keeps a
 * second turn, a purchase or closing from interfering.
 */
namespace Vantorix.Game;

/// <summary>A wheel with a single golden sector, which wins a ship.</summary>
public sealed class SpinNewSpaceShip : SingletonPopup<SpinNewSpaceShip>
{
    public WheelFace wheel = null!;
    public Image sector = null!;
    public Text txtChance = null!;
    public Text txtAbout = null!;
    public Text txtTurns = null!;
    public Text txtPrice = null!;
    public Button btnSpin = null!;
    public Button btnAdd = null!;
    public Button btnClose = null!;

    bool isTurning;

    public static void Show() => Instance.ShowOnTop();

    protected override void Start()
    {
        btnClose.OnClick.Set(Hide);
        btnSpin.OnClick.Set(ClickSpin);
        btnAdd.OnClick.Set(() =>
        {
            SoundManager.PlayClick();
            if (!isTurning && CanWin())
                ShipWheel.BuyTurn();
        });
        Refresh();
    }

    protected override void Update() => Refresh();

    /// <summary>Updates the buttons and texts. The sector keeps its size while the wheel turns.</summary>
    void Refresh()
    {
        btnSpin.Interactable = btnAdd.Interactable = !isTurning;
        btnSpin.Dim(ShipWheel.Chance <= 0 || ShipWheel.Turns < 1);
        PlainPrice.Show(
            txtPrice,
            TypeRewardAll.GOLD,
            ShipWheel.TurnPrice,
            isOpen: ShipWheel.Chance > 0 && !ShipWheel.IsSoldOut
        );
        txtTurns.Value = Localize("spin_own", ShipWheel.Turns);
        // The result was drawn against the chance before the turn. If the sector changed size now,
        // the wheel could stop at a place that contradicts the result.
        if (isTurning)
            return;
        sector.Fill = ShipWheel.Chance;
        txtChance.Value = Localize("ship_wheel_chance", Number(100 * ShipWheel.Chance, "0.#"));
        txtAbout.Value = Localize(
            ShipWheel.Chance > 0 ? "ship_wheel_about" : "ship_wheel_closed",
            ShipWheel.MinCrystals
        );
    }

    /// <summary>Returns whether a turn can win. If not, explains why, so that nobody pays for a useless turn.</summary>
    bool CanWin()
    {
        // The toast reuses the text that Refresh has set, which is the closed notice with
        // MinCrystals while the chance is 0.
        if (ShipWheel.Chance <= 0)
            ToastManager.instance.Show(txtAbout.Value);
        return ShipWheel.Chance > 0;
    }

    void ClickSpin()
    {
        SoundManager.PlayClick();
        // IsOpen turns false once the ship is owned, so turns left over after a win cannot be
        // taken.
        if (isTurning || !ShipWheel.IsOpen || !CanWin())
            return;
        if (ShipWheel.Turns < 1)
        {
            // Once two turns have been bought today, no more can be bought, so only before that is
            // the player told to buy one.
            ToastManager.instance.Show(Localize(ShipWheel.IsSoldOut ? "msg_out_of_turn" : "ship_wheel_buy_first"));
            return;
        }
        (float place, RewardList? won) = ShipWheel.TakeTurn();
        isTurning = true;
        wheel.TurnTo(360 * place, () => Stop(won));
    }

    void Stop(RewardList? won)
    {
        // Cleared after a win and a miss alike; otherwise the buttons would stay disabled and Hide
        // would keep doing nothing.
        isTurning = false;
        if (won == null)
        {
            ToastManager.instance.Show(Localize("ship_wheel_missed"));
            return;
        }
        SoundManager.instance.PlaySoundUI(Sounds.SOUND_UNLOCK, isOneShot: true);
        Hide(() => UIRewardAll.instance.Show(won));
    }

    /// <summary>Does nothing while the wheel turns.</summary>
    public override void Hide()
    {
        if (!isTurning)
            base.Hide();
    }
}
