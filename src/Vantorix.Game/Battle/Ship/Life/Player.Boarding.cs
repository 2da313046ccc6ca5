namespace Vantorix.Game;

public partial class Player
{
    /// <summary>Goes on in another ship, at the power that it has there. Types count from 0.</summary>
    public void Board(int type)
    {
        playerCtrl.UpdateLevelBull(type);
        ChangePlayer(type);
        PlayerController.RefreshPowerDisplay();
    }
}
