using System.Collections;

namespace Vantorix.Game;

// Abilities that an opponent's attack gives to the enemies on this player's field.
public partial class TrapManager
{
    const float AbilitySeconds = 5;
    const int MaxFrostEnemies = 3;
    const int MaxBombers = 2;

    // While one of these is true, enemies may gain the ability, up to a maximum number.
    public bool CanGiveFreezingAttacks;
    public bool CanGiveShields;
    public bool CanGiveBombBullets;

    // Number of enemies that have gained the ability.
    public int FreezingEnemyCount;
    public int ShieldedEnemyCount;
    public int BombingEnemyCount;

    public int MaxShieldedEnemies;

    Routine? freezingAttacksTimer;
    Routine? enemyShieldsTimer;
    Routine? bombBulletsTimer;

    public void StartFreezingAttacks()
    {
        StopRoutine(freezingAttacksTimer);
        freezingAttacksTimer = StartRoutine(AllowFreezingAttacks());
    }

    IEnumerator AllowFreezingAttacks()
    {
        FreezingEnemyCount = 0;
        CanGiveFreezingAttacks = true;
        yield return Wait.Seconds(AbilitySeconds);
        CanGiveFreezingAttacks = false;
        FreezingEnemyCount = 0;
    }

    public void StartEnemyShields(int maxEnemies)
    {
        MaxShieldedEnemies = maxEnemies;
        StopRoutine(enemyShieldsTimer);
        enemyShieldsTimer = StartRoutine(AllowShields());
    }

    IEnumerator AllowShields()
    {
        ShieldedEnemyCount = 0;
        CanGiveShields = true;
        yield return Wait.Seconds(AbilitySeconds);
        CanGiveShields = false;
        ShieldedEnemyCount = 0;
    }

    public void StartBombBullets()
    {
        StopRoutine(bombBulletsTimer);
        bombBulletsTimer = StartRoutine(AllowBombBullets());
    }

    IEnumerator AllowBombBullets()
    {
        BombingEnemyCount = 0;
        CanGiveBombBullets = true;
        yield return Wait.Seconds(AbilitySeconds);
        CanGiveBombBullets = false;
        BombingEnemyCount = 0;
    }

    /// <summary>
    /// Gives an enemy the abilities that are available, until enough enemies have them. Called in every frame, so the
    /// random numbers only decide which enemies are first.
    /// </summary>
    internal void GiveAbilities(Enemy enemy)
    {
        const int AbilityPercent = 20;
        bool canGetFrost = CanGiveFreezingAttacks && FreezingEnemyCount < MaxFrostEnemies && !enemy.IsFrostEnemy;
        if (canGetFrost && GameRandom.Range(0, 100) < AbilityPercent)
        {
            enemy.MaxHealth *= 2;
            enemy.Health = enemy.MaxHealth;
            enemy.IsFrostEnemy = true;
            enemy.FrostMark?.SetActive(true);
            FreezingEnemyCount++;
        }
        bool canGetShield = CanGiveShields && ShieldedEnemyCount < MaxShieldedEnemies && !enemy.Shield.HasCycle;
        if (canGetShield && GameRandom.Range(0, 100) < AbilityPercent)
        {
            enemy.Shield.HasCycle = true;
            enemy.Shield.PhaseSeconds = 3;
            enemy.Shield.StartCycle();
            ShieldedEnemyCount++;
        }
        EnemyFire fire = enemy.Fire;
        bool canGetBombs = CanGiveBombBullets && BombingEnemyCount < MaxBombers && fire.IsShooter && !fire.IsBomber;
        if (canGetBombs && GameRandom.Range(0, 3) == 1)
        {
            fire.IsBomber = true;
            BombingEnemyCount++;
        }
    }
}
