namespace Vantorix.Game;

// What opponents send.
[Unbuilt("traps of opponents in matches")]
public partial class TrapManager
{
    // An opponent's trap that hardens enemies, and how many it has reached.
    public bool isFrozen, isShield, isBombBullet;
    public int countEnemyFrozen, countEnemyShield, maxEnemyShield, countEnemyBomb;

    public void OnPlayerChangeShip() { }
    public void DeactivatePvpSkill(int playerIndex) { }

    /// <summary>Seconds between two attacks of ship 1's match skill.</summary>
    public static float GetShip1Delay() => 0;
}
