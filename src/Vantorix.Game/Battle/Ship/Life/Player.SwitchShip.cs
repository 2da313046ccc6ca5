namespace Vantorix.Game;

public partial class Player
{
    /// <summary>Switches to another ship, at that ship's own power level. Types count from 0.</summary>
    public void SwitchShip(int type)
    {
        playerCtrl.UpdateLevelBull(type);
        ChangePlayer(type);
        PlayerController.RefreshPowerDisplay();
    }
}
