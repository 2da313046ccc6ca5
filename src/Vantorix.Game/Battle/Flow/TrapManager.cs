namespace Vantorix.Game;

[Unbuilt("battle traps")]
public partial class TrapManager : Component
{
    public static TrapManager? instance;

    // An opponent's trap that hardens enemies, and how many it has reached.
    public bool isFrozen, isShield, isBombBullet;
    public int countEnemyFrozen, countEnemyShield, maxEnemyShield, countEnemyBomb;

    public void OnPlayerChangeShip() { }
    public void DeactivatePvpSkill(int playerIndex) { }

    /// <summary>Seconds between two attacks of ship 1's match skill.</summary>
    public static float GetShip1Delay() => 0;
}
