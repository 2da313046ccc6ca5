namespace Vantorix.Game;

public partial class PlayerShip
{
    /// <summary>
    /// Switches to another ship during a battle. The collected power counts only up to the maximum of the new ship.
    /// </summary>
    public void ChangeShipAndLimitPower(int shipIndex)
    {
        Controller.SetShipAndLimitPower(shipIndex);
        ChangeShip(shipIndex);
        PowerDisplay.Refresh();
    }
}
