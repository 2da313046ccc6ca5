namespace Vantorix.Game;

public partial class PlayerShip
{
    /// <summary>Switches to another ship, at that ship's own power level. Types count from 0.</summary>
    public void ChangeShipAndLimitPower(int type)
    {
        Controller.SetShipAndLimitPower(type);
        ChangeShip(type);
        PlayerController.RefreshPowerDisplay();
    }
}
