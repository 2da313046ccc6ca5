namespace Vantorix.Game;

/// <summary>
/// Rewards at the end of a season: those of all levels up to the one reached. Which random stones are among them
/// depends only on season and points, so players get exactly what they were shown.
/// </summary>
public sealed class MatchSeasonAwards
{
    /// <summary>The rewards of each level. For random stones, one kind of stone is drawn.</summary>
    static readonly Prize[][] PrizesByLevel =
    [
        [new(RewardType.Gold, 6000)],
        [new(RewardType.RandomEvolveStone, 1)],
        [new(RewardType.NormalChest, 1)],
        [new(RewardType.DroneTicket, 2), new(RewardType.Crystal, 10)],
        [new(RewardType.RandomEvolveStone, 2)],
        [new(RewardType.MatrixTicket, 1)],
        [new(RewardType.Crystal, 10), new(RewardType.EpicChest, 1)],
        [new(RewardType.RandomEvolveStone, 3)],
        [new(RewardType.MatrixTicket, 2)],
        [new(RewardType.GoldenKeyPiece, 5), new(RewardType.MythicalChest, 1)],
        [new(RewardType.RandomEvolveStone, 4)],
        [new(RewardType.DroneTicket, 10)],
        [new(RewardType.ShipPiece, 3), new(RewardType.MythicalChest, 2)],
        [new(RewardType.RandomEvolveStone, 5)],
        [new(RewardType.GoldenChest, 2)],
    ];

    /// <summary>
    /// The kinds from which each of the five random stones is drawn: this one and the two that follow it.
    /// </summary>
    static readonly RewardType[] FirstStones =
    [
        RewardType.EvolveStone1,
        RewardType.EvolveStone4,
        RewardType.EvolveStone6,
        RewardType.EvolveStone7,
        RewardType.EvolveStone8,
    ];

    public MatchSeasonAwards(int season, int points)
    {
        Points = points;
        Level = Math.Max(1, MatchPointLevels.GetLevel(points));
        if (points >= TwinPower.MinMatchPoints)
            Prizes.Add(TwinPower.GetPrize(season));
        AddLevelPrizes(season);
    }

    public int Points { get; }

    /// <summary>The level reached, from 1.</summary>
    public int Level { get; }

    public List<Prize> Prizes { get; } = [];

    void AddLevelPrizes(int season)
    {
        // Unlike the game's usual generator, this one always draws the same numbers for the same season and points.
        JavaRandom random = new((ulong)(season * 100_000L + Points));
        int drawnStones = 0;
        foreach (Prize prize in PrizesByLevel.Take(Level).SelectMany(static prizes => prizes))
        {
            RewardType id = prize.Id;
            if (id == RewardType.RandomEvolveStone)
            {
                id = FirstStones[drawnStones] + random.NextInt(3);
                drawnStones++;
            }
            Add(id, prize.Amount);
        }
    }

    /// <summary>Adds the amount to an existing reward of the same kind, if there is one.</summary>
    void Add(RewardType id, int amount)
    {
        int index = Prizes.FindIndex(prize => prize.Id == id);
        if (index >= 0)
            Prizes[index] = new(id, Prizes[index].Amount + amount);
        else
            Prizes.Add(new(id, amount));
    }

    internal RewardList Grant()
    {
        RewardList rewards = new();
        foreach (Prize prize in Prizes)
            rewards.Grant(prize.Id, prize.Amount, TransactionSource.PVPSeason);
        return rewards;
    }
}
