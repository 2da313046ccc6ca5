namespace Vantorix.Game;

/// <summary>
/// A variant mixed from several sets, with bonuses that grow with the rarity of its parts. They are only displayed:
/// battles ignore them.
/// </summary>
public sealed record SkinVariant(ulong Number, int Damage, int FireRate, int BulletSpeed)
{
    const int MinBonus = 2;
    const int MaxBonus = 40;
    const float QualitySpread = 0.15f;

    static readonly (float Weight, int From, int To)[] RarityTiers =
    [
        (0.5f, 0, 2),
        (0.32f, 3, 5),
        (0.15f, 6, 7),
        (0.03f, 8, 9),
    ];

    /// <summary>Widths of the ranges of mean rarity, from 0 to 1, that give one, two and three bonuses.</summary>
    static readonly float[] BonusCountRanges = [0.15f, 0.25f, 0.6f];

    /// <summary>Text colours of the bonuses, one for each ten percent.</summary>
    static readonly string[] BonusColors = ["#58B3FF", "#52EE67", "#FFC01A", "#FF49F2"];

    public static SkinVariant Of(ulong number, int parts)
    {
        // Seeded with the number, so that a variant always has the same bonuses.
        Random random = new((int)(number % int.MaxValue));
        int[] digits = [.. Enumerable.Range(0, parts).Select(part => number.GetDigitAt(part))];
        float[] qualities =
        [
            .. digits.Select(digit => Math.Clamp(digit * 0.1f + QualitySpread * (2 * random.NextSingle() - 1), 0, 1)),
        ];
        int[] order = [0, 1, 2];
        random.Shuffle(qualities);
        random.Shuffle(order);
        float meanRarity = digits.Sum() / (9f * parts);
        int count = Math.Min(parts, GameUtilities.IndexAtRunningTotal(meanRarity, BonusCountRanges) + 1);
        int[] bonuses = new int[order.Length];
        for (int i = 0; i < count; i++)
            bonuses[order[i]] = (int)MathF.Round(qualities[i] * (MaxBonus - MinBonus) + MinBonus);
        return new(number, bonuses[0], bonuses[1], bonuses[2]);
    }

    /// <summary>Draws a random variant. Rare parts are less likely.</summary>
    public static ulong Draw(int parts)
    {
        ulong number = 0;
        float[] weights = [.. RarityTiers.Select(static tier => tier.Weight)];
        for (int part = 0; part < parts; part++)
        {
            (_, int from, int to) = RarityTiers[GameUtilities.RollWeightedIndex(weights)];
            number = 10 * number + (ulong)GameRandom.Range(from, to + 1);
        }
        return number;
    }

    public string BonusText => JoinBonuses(static (percent, stat) => $"{percent}% {stat}");

    public string ColoredBonusText =>
        JoinBonuses(static (percent, stat) => $"<color={BonusColors[(percent - 1) / 10]}>{percent}% {stat}</color>");

    string JoinBonuses(Func<int, string, string> format) =>
        string.Join(
            "  ",
            new (int Percent, string Stat)[]
            {
                (Damage, "damage"),
                (FireRate, "fire rate"),
                (BulletSpeed, "bullet speed"),
            }
                .Where(static bonus => bonus.Percent > 0)
                .Select(bonus => format(bonus.Percent, bonus.Stat))
        );
}
