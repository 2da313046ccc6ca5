using System.Collections;

namespace Vantorix.Game;

// Abilities that an opponent's attack gives to the enemies on this player's field.
public partial class TrapManager
{
    const float AbilitySeconds = 5;

    /// <summary>An ability that enemies can get for a few seconds, until enough of them have it.</summary>
    sealed class EnemyAbility
    {
        public int MaxEnemies;

        /// <summary>Number of enemies that have got the ability.</summary>
        public int EnemyCount;
        public bool IsOffered;
        public Routine? Timer;

        public bool IsAvailable => IsOffered && EnemyCount < MaxEnemies;
    }

    /// <summary>Makes enemies tougher and lets them freeze the ship when they die.</summary>
    readonly EnemyAbility frost = new() { MaxEnemies = 3 };
    readonly EnemyAbility shields = new();
    readonly EnemyAbility bombs = new() { MaxEnemies = 2 };

    public void StartFrostEnemies() => Offer(frost);

    public void StartEnemyShields(int maxEnemies)
    {
        shields.MaxEnemies = maxEnemies;
        Offer(shields);
    }

    public void StartBombBullets() => Offer(bombs);

    void Offer(EnemyAbility ability)
    {
        StopRoutine(ability.Timer);
        ability.Timer = StartRoutine(OfferForAWhile(ability));
    }

    static IEnumerator OfferForAWhile(EnemyAbility ability)
    {
        ability.EnemyCount = 0;
        ability.IsOffered = true;
        yield return Wait.Seconds(AbilitySeconds);
        ability.IsOffered = false;
    }

    /// <summary>
    /// Gives an enemy the abilities that are available, until enough enemies have them. Called in every frame, so the
    /// random numbers only decide which enemies are first.
    /// </summary>
    internal void GiveAbilities(Enemy enemy)
    {
        const int AbilityPercent = 20;
        if (frost.IsAvailable && !enemy.IsFrostEnemy && GameRandom.Range(0, 100) < AbilityPercent)
        {
            enemy.MaxHealth *= 2;
            enemy.Health = enemy.MaxHealth;
            enemy.IsFrostEnemy = true;
            enemy.FrostMark?.SetActive(true);
            frost.EnemyCount++;
        }
        if (shields.IsAvailable && !enemy.Shield.HasCycle && GameRandom.Range(0, 100) < AbilityPercent)
        {
            enemy.Shield.HasCycle = true;
            enemy.Shield.PhaseSeconds = 3;
            enemy.Shield.StartCycle();
            shields.EnemyCount++;
        }
        EnemyFire fire = enemy.Fire;
        if (bombs.IsAvailable && fire.IsShooter && !fire.IsBomber && GameRandom.Range(0, 3) == 1)
        {
            fire.IsBomber = true;
            bombs.EnemyCount++;
        }
    }
}
