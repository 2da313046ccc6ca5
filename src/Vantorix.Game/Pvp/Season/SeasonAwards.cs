using System.Globalization;

namespace Vantorix.Game;

/// <summary>
/// Rewards at the end of a season: those of all levels up to the one reached. Its random stones depend only on season
/// and points, so players get exactly what they were shown.
/// </summary>
public sealed class SeasonAwards
{
    /// <summary>Rewards of each level. For stones, First and Last are the range of possible kinds.</summary>
    static readonly (string Goods, int First, int Last)[] RewardsByLevel =
    [
        ("GOLD 6000", 0, 0),
        ("STONE 1", 1, 3),
        ("NORMAL_CHEST 1", 0, 0),
        ("TICKET_MINISHIP 2 CRYSTAL 10", 0, 0),
        ("STONE 2", 4, 6),
        ("TICKET_MATRIX 1", 0, 0),
        ("CRYSTAL 10 EPIC_CHEST 1", 0, 0),
        ("STONE 3", 6, 8),
        ("TICKET_MATRIX 2", 0, 0),
        ("HEXTECH_KEY_PIECE 5 MYTHICAL_CHEST 1", 0, 0),
        ("STONE 4", 7, 9),
        ("TICKET_MINISHIP 10", 0, 0),
        ("PIECE 3 MYTHICAL_CHEST 2", 0, 0),
        ("STONE 5", 8, 10),
        ("HEXTECH_CHEST 2", 0, 0),
    ];

    public SeasonAwards(int season, int points)
    {
        Points = points;
        LevelIndex = Math.Max(0, MatchPointLevels.LevelOf(points) - 1);
        if (points >= TwinPower.MinMatchPoints)
            Prizes.Add(TwinPower.PrizeOf(season));
        JavaRandom stones = new((ulong)(season * 100_000L + points));
        foreach ((string goods, int first, int last) in RewardsByLevel.Take(LevelIndex + 1))
        {
            // Pairs of a kind and an amount.
            string[] words = goods.Split(' ');
            for (int i = 0; i < words.Length; i += 2)
            {
                RewardType id =
                    words[i] == "STONE"
                        ? RewardType.EVOLVE_STONE_1 + first + stones.NextInt(last - first + 1) - 1
                        : Enum.Parse<RewardType>(words[i]);
                Add(id, int.Parse(words[i + 1], CultureInfo.InvariantCulture));
            }
        }
    }

    public int Points { get; }

    /// <summary>Index of the level reached, from 0.</summary>
    public int LevelIndex { get; }

    public List<Prize> Prizes { get; } = [];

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
