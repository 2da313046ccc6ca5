using System.Collections;

namespace Vantorix.Game;

// Abilities that an opponent's attack gives to the enemies on this player's field.
public partial class TrapManager
{
    const float AbilitySeconds = 5;

    // While one of these is active, enemies may gain the ability, up to a maximum number.
    public bool isFrozen;
    public bool isShield;
    public bool isBombBullet;
    public int countEnemyFrozen;
    public int countEnemyShield;
    public int maxEnemyShield;
    public int countEnemyBomb;

    Routine? frozenTimer;
    Routine? shieldTimer;
    Routine? bombTimer;

    public void ActivateFrozen() =>
        RestartTimer(
            ref frozenTimer,
            isActive =>
            {
                isFrozen = isActive;
                countEnemyFrozen = 0;
            }
        );

    public void ActivateShield(int maxEnemies)
    {
        maxEnemyShield = maxEnemies;
        RestartTimer(
            ref shieldTimer,
            isActive =>
            {
                isShield = isActive;
                countEnemyShield = 0;
            }
        );
    }

    public void ActivateBombBullet() =>
        RestartTimer(
            ref bombTimer,
            isActive =>
            {
                isBombBullet = isActive;
                countEnemyBomb = 0;
            }
        );

    void RestartTimer(ref Routine? timer, Action<bool> setActive)
    {
        StopRoutine(timer);
        timer = StartRoutine(EnableForDuration(setActive));
    }

    static IEnumerator EnableForDuration(Action<bool> setActive)
    {
        setActive(true);
        yield return Wait.Seconds(AbilitySeconds);
        setActive(false);
    }
}
