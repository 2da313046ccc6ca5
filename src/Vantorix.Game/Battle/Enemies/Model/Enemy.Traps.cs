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
        if (TrapManager.instance is not { } trap)
            return;
        if (trap.isFrozen && trap.countEnemyFrozen <= 2 && !isFrozenAttack && Rng.Range(0, 100) < BuffPercent)
        {
            maxHp *= 2;
            hp = maxHp;
            isFrozenAttack = true;
            fxFrozenAtt?.SetActive(true);
            trap.countEnemyFrozen++;
        }
        if (
            trap.isShield
            && trap.countEnemyShield < trap.maxEnemyShield
            && !isShield
            && Rng.Range(0, 100) < BuffPercent
        )
        {
            isShield = true;
            delayTimeShield = 3;
            StartShieldCycle();
            trap.countEnemyShield++;
        }
        if (trap.isBombBullet && trap.countEnemyBomb <= 1 && isFire && !isFireBomb && Rng.Range(0, 3) == 1)
        {
            isFireBomb = true;
            trap.countEnemyBomb++;
        }
    }
}
