namespace Vantorix.Game;

public partial class PlayerShip
{
    /// <summary>Switches to another ship. The collected power counts only up to that ship's own maximum.</summary>
    public void ChangeShipAndLimitPower(int shipIndex)
    {
        Controller.SetShipAndLimitPower(shipIndex);
        ChangeShip(shipIndex);
        PlayerController.RefreshPowerDisplay();
    }
}
