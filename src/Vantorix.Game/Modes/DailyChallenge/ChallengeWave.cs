namespace Vantorix.Game;

/// <summary>How the daily challenge changes the enemies of a wave. The wave's object has this component.</summary>
sealed class ChallengeWave : Component
{
    /// <summary>
    /// The changes at one difficulty. The factor on the health of enemies depends on the reward.
    /// </summary>
    sealed record Adjustment(
        float GoldHealthFactor,
        float TicketHealthFactor,
        float OtherHealthFactor,
        float ExtraBulletSpeed,
        int BomberPercent,
        float ExtraJumpSeconds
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
            ExtraJumpSeconds: -0.1f
        ),
        [Difficulties.Crazy] = new(
            GoldHealthFactor: 3.5f,
            TicketHealthFactor: 2.1f,
            OtherHealthFactor: 2.25f,
            ExtraBulletSpeed: 2.5f,
            BomberPercent: 20,
            ExtraJumpSeconds: -0.2f
        ),
    };

    // Limits for the bombs. A bomb blocks its area much longer than a bullet, so many of them
    // would leave no safe place.
    const int MinBombInterval = 4;
    const int MaxBombInterval = 8;
    const int MaxBombers = 1;

    /// <summary>The indexes of the enemies that carry the challenge's prize.</summary>
    HashSet<int>? prizeCarriers;
    int adaptedCount;
    int bomberCount;

    /// <summary>Changes the data of the next enemy and its flight. Few enemies of a wave become bombers.</summary>
    /// <param name="enemies">The number of enemies in the wave.</param>
    public void Adapt(EnemyData enemy, FlightData flight, int enemies)
    {
        prizeCarriers ??= PickPrizeCarriers(enemies);
        enemy.HasExtraChallengeGold = prizeCarriers.Contains(adaptedCount);
        adaptedCount++;
        AdaptToDifficulty(enemy, flight);
        if (!enemy.IsBomber)
            return;
        bomberCount++;
        if (bomberCount > MaxBombers)
            enemy.IsShooter = enemy.IsBomber = false;
    }

    /// <summary>Makes an enemy of the daily challenge tougher, and turns some of them into bombers.</summary>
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
        flight.JumpSeconds += adjustment.ExtraJumpSeconds;
        // Enemies with more health are on the field for longer. To leave the player as much room as usual, fewer of
        // them attack.
        if (GameRandom.Range(0, healthFactor) > 1)
        {
            enemy.IsShooter = flight.ShouldJumpAtShip = false;
            return;
        }
        if (GameRandom.Range(0, 100) >= adjustment.BomberPercent)
            return;
        enemy.IsShooter = enemy.IsBomber = true;
        enemy.FireInterval += GameRandom.Range(MinBombInterval, MaxBombInterval);
    }

    static HashSet<int> PickPrizeCarriers(int enemies)
    {
        HashSet<int> carriers = [];
        int candidates = enemies - 2;
        if (candidates <= 0)
            return carriers;
        int count = Math.Min(GameRandom.Range(3, 7), candidates);
        while (carriers.Count < count)
            carriers.Add(GameRandom.Range(0, candidates));
        return carriers;
    }
}
