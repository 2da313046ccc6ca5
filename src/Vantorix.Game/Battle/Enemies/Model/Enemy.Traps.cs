namespace Vantorix.Game;

public partial class Enemy
{
    /// <summary>
    /// Lets an opponent's trap strengthen the first few enemies. Called in every frame, so the chance only spreads this
    /// over a moment.
    /// </summary>
    void TakeTrapBuffs()
    {
        const int BuffPercent = 20;
        if (TrapManager.Instance is not { } trap)
            return;
        if (
            trap.CanGiveFreezingAttacks
            && trap.FreezingEnemyCount <= 2
            && !IsFrostEnemy
            && GameRandom.Range(0, 100) < BuffPercent
        )
        {
            MaxHp *= 2;
            Hp = MaxHp;
            IsFrostEnemy = true;
            FrostMark?.SetActive(true);
            trap.FreezingEnemyCount++;
        }
        if (
            trap.CanGiveShields
            && trap.ShieldedEnemyCount < trap.MaxShieldedEnemies
            && !HasShieldCycle
            && GameRandom.Range(0, 100) < BuffPercent
        )
        {
            HasShieldCycle = true;
            ShieldPhaseSeconds = 3;
            StartShieldCycle();
            trap.ShieldedEnemyCount++;
        }
        if (
            trap.CanGiveBombBullets
            && trap.BombingEnemyCount <= 1
            && IsShooter
            && !IsBomber
            && GameRandom.Range(0, 3) == 1
        )
        {
            IsBomber = true;
            trap.BombingEnemyCount++;
        }
    }
}
