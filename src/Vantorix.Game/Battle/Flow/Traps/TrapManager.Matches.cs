using System.Collections;

namespace Vantorix.Game;

// Abilities that an opponent's attack gives to the enemies on this player's field.
public partial class TrapManager
{
    const float AbilitySeconds = 5;

    // While one of these is active, enemies may gain the ability, up to a maximum number.
    public bool CanGiveFreezingAttacks;
    public bool CanGiveShields;
    public bool CanGiveBombBullets;
    public int FreezingEnemyCount;
    public int ShieldedEnemyCount;
    public int MaxShieldedEnemies;
    public int BombingEnemyCount;

    Routine? freezingAttacksTimer;
    Routine? enemyShieldsTimer;
    Routine? bombBulletsTimer;

    public void StartFreezingAttacks() =>
        RestartTimer(
            ref freezingAttacksTimer,
            isActive =>
            {
                CanGiveFreezingAttacks = isActive;
                FreezingEnemyCount = 0;
            }
        );

    public void StartEnemyShields(int maxEnemies)
    {
        MaxShieldedEnemies = maxEnemies;
        RestartTimer(
            ref enemyShieldsTimer,
            isActive =>
            {
                CanGiveShields = isActive;
                ShieldedEnemyCount = 0;
            }
        );
    }

    public void StartBombBullets() =>
        RestartTimer(
            ref bombBulletsTimer,
            isActive =>
            {
                CanGiveBombBullets = isActive;
                BombingEnemyCount = 0;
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
