namespace Vantorix.Game;

/// <summary>How the daily challenge changes the enemies of a wave. The wave's object has this component.</summary>
sealed class ChallengeWave : Component
{
    /// <summary>
    /// The changes at one difficulty. The factor on the health of enemies depends on the prize of the card.
    /// </summary>
    /// <param name="BomberPercent">The chance that an enemy that attacks throws bombs.</param>
    /// <param name="SavedJumpSeconds">How much less time an enemy needs for a jump.</param>
    sealed record Adjustment(
        float GoldHealthFactor,
        float TicketHealthFactor,
        float OtherHealthFactor,
        float ExtraBulletSpeed,
        int BomberPercent,
        float SavedJumpSeconds
    );

    /// <summary>The adjustments by difficulty. The lowest one has none.</summary>
    static readonly Dictionary<int, Adjustment> Adjustments = new()
    {
        [Difficulties.Hard] = new(
            GoldHealthFactor: 2,
            TicketHealthFactor: 1.5f,
            OtherHealthFactor: 1.7f,
            ExtraBulletSpeed: 1.5f,
            BomberPercent: 10,
            SavedJumpSeconds: 0.1f
        ),
        [Difficulties.Crazy] = new(
            GoldHealthFactor: 3.5f,
            TicketHealthFactor: 2.1f,
            OtherHealthFactor: 2.25f,
            ExtraBulletSpeed: 2.5f,
            BomberPercent: 20,
            SavedJumpSeconds: 0.2f
        ),
    };

    // Limits for the bombs. A bomb blocks its area much longer than a bullet, so several of them would leave no safe
    // place.
    const int MinBombInterval = 4;
    const int MaxBombInterval = 8;
    const int MaxBombers = 1;

    /// <summary>The last enemies of a wave never carry extra gold.</summary>
    const int EnemiesWithoutGold = 2;

    /// <summary>The indexes of the enemies that carry extra gold.</summary>
    HashSet<int>? goldCarriers;

    /// <summary>The index of the next enemy to adapt.</summary>
    int nextIndex;
    int bomberCount;

    /// <summary>Changes the data of the next enemy and its flight. At most one enemy of a wave throws bombs.</summary>
    /// <param name="enemyCount">The number of enemies in the wave.</param>
    public void Adapt(EnemyData enemy, FlightData flight, int enemyCount)
    {
        goldCarriers ??= PickGoldCarriers(enemyCount);
        enemy.HasExtraChallengeGold = goldCarriers.Contains(nextIndex);
        nextIndex++;
        AdaptToDifficulty(enemy, flight);
        if (!enemy.IsBomber)
            return;
        bomberCount++;
        if (bomberCount > MaxBombers)
            enemy.IsShooter = enemy.IsBomber = false;
    }

    /// <summary>Makes an enemy tougher on higher difficulties, and turns some of them into bombers.</summary>
    static void AdaptToDifficulty(EnemyData enemy, FlightData flight)
    {
        if (!Adjustments.TryGetValue(CurrentChallenge.Difficulty, out Adjustment? adjustment))
            return;
        float healthFactor = CurrentChallenge.Prize switch
        {
            ChallengePrize.Gold => adjustment.GoldHealthFactor,
            ChallengePrize.Ticket => adjustment.TicketHealthFactor,
            _ => adjustment.OtherHealthFactor,
        };
        enemy.Health = (int)(enemy.Health * healthFactor);
        enemy.BulletSpeed += adjustment.ExtraBulletSpeed;
        flight.JumpSeconds -= adjustment.SavedJumpSeconds;
        // Enemies with more health are on the field for longer. To leave the player as much room as usual, fewer of
        // them attack: with twice the health, only every second one.
        bool canAttack = GameRandom.Range(0, healthFactor) <= 1;
        if (!canAttack)
        {
            enemy.IsShooter = flight.ShouldJumpAtShip = false;
            return;
        }
        if (GameRandom.Range(0, 100) >= adjustment.BomberPercent)
            return;
        enemy.IsShooter = enemy.IsBomber = true;
        enemy.FireInterval += GameRandom.Range(MinBombInterval, MaxBombInterval);
    }

    static HashSet<int> PickGoldCarriers(int enemyCount)
    {
        HashSet<int> carriers = [];
        int candidates = enemyCount - EnemiesWithoutGold;
        if (candidates <= 0)
            return carriers;
        int count = Math.Min(GameRandom.Range(3, 7), candidates);
        while (carriers.Count < count)
            carriers.Add(GameRandom.Range(0, candidates));
        return carriers;
    }
}
