using System.Collections;

namespace Vantorix.Game;

// Abilities that an opponent's attack gives to the enemies on this player's field.
public partial class TrapManager
{
    const float AbilitySeconds = 5;

    // While one of these is active, enemies may gain the ability, up to a maximum number.
    public bool isFrozen,
        isShield,
        isBombBullet;
    public int countEnemyFrozen,
        countEnemyShield,
        maxEnemyShield,
        countEnemyBomb;

    Routine? freezing,
        shielding,
        arming;

    public void ActivateFrozen() => RestartTimer(ref freezing, on => (isFrozen, countEnemyFrozen) = (on, 0));

    public void ActivateShield(int most)
    {
        maxEnemyShield = most;
        RestartTimer(ref shielding, on => (isShield, countEnemyShield) = (on, 0));
    }

    public void ActivateBombBullet() => RestartTimer(ref arming, on => (isBombBullet, countEnemyBomb) = (on, 0));

    void RestartTimer(ref Routine? running, Action<bool> set)
    {
        StopRoutine(running);
        running = StartRoutine(EnableForDuration(set));
    }

    static IEnumerator EnableForDuration(Action<bool> set)
    {
        set(true);
        yield return Wait.Seconds(AbilitySeconds);
        set(false);
    }
}
