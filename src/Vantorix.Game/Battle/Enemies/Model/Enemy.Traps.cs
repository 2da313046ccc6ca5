namespace Vantorix.Game;

// Abilities that an opponent's trap gives to the enemies in a match.
public partial class Enemy
{
    const int MaxFrostEnemiesOfTrap = 3;
    const int MaxBombersOfTrap = 2;

    /// <summary>
    /// Takes the abilities that a trap has to give, until enough enemies have them. Called in every frame, so the
    /// random numbers only decide which enemies are first.
    /// </summary>
    void TakeTrapBuffs()
    {
        const int BuffPercent = 20;
        if (TrapManager.Instance is not { } trap)
            return;
        bool canGetFrost =
            trap.CanGiveFreezingAttacks && trap.FreezingEnemyCount < MaxFrostEnemiesOfTrap && !IsFrostEnemy;
        if (canGetFrost && GameRandom.Range(0, 100) < BuffPercent)
        {
            MaxHealth *= 2;
            Health = MaxHealth;
            IsFrostEnemy = true;
            FrostMark?.SetActive(true);
            trap.FreezingEnemyCount++;
        }
        bool canGetShield = trap.CanGiveShields && trap.ShieldedEnemyCount < trap.MaxShieldedEnemies && !HasShieldCycle;
        if (canGetShield && GameRandom.Range(0, 100) < BuffPercent)
        {
            HasShieldCycle = true;
            ShieldPhaseSeconds = 3;
            StartShieldCycle();
            trap.ShieldedEnemyCount++;
        }
        bool canGetBombs =
            trap.CanGiveBombBullets && trap.BombingEnemyCount < MaxBombersOfTrap && IsShooter && !IsBomber;
        if (canGetBombs && GameRandom.Range(0, 3) == 1)
        {
            IsBomber = true;
            trap.BombingEnemyCount++;
        }
    }
}
