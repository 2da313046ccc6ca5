/*
 * Keeps the ship's death state in plain public fields; IsDeath computes nothing of its own but
 * reads isDie, so the two can't disagree.
 */
namespace Vantorix.Game;

public partial class Player
{
    public static float safeZoneDur = 3;

    public bool isDie;
    public bool canDie = true;
    public int timesDied;
    public int pvpMinDownBull;
    public bool IsDeath => isDie;

    [Unbuilt("death")]
    public void Die(bool forced) { }

    [Unbuilt("revive")]
    public void Relife() { }

    [Unbuilt("safe zone")]
    public void ActiveSafeZone() { }

    [Unbuilt("safe zone")]
    public void ActiveSafeZone(float time) { }

    [Unbuilt("death explosion")]
    public void PlayDeadExplosion(bool rewind) { }
}
