namespace Vantorix.Game;

/// <summary>
/// A look of a skin that is mixed at random. Each part of the ship takes its sprite from one of ten sets, and the
/// digits of the number say from which. The higher the digit, the rarer the part, and the higher the bonuses of the
/// variant. The bonuses are only displayed: battles ignore them.
/// </summary>
/// <param name="Damage">Bonus in percent. 0 if the variant does not have this one.</param>
/// <param name="FireRate">Bonus in percent, or 0.</param>
/// <param name="BulletSpeed">Bonus in percent, or 0.</param>
public sealed record SkinVariant(ulong Number, int Damage, int FireRate, int BulletSpeed)
{
    const int StatCount = 3;
    const int MinBonus = 2;
    const int MaxBonus = 40;

    /// <summary>How likely it is that the digit of a part is in each of these ranges.</summary>
    static readonly (float Weight, int From, int To)[] RarityTiers =
    [
        (0.5f, 0, 2),
        (0.32f, 3, 5),
        (0.15f, 6, 7),
        (0.03f, 8, 9),
    ];

    /// <summary>Text colours of the bonuses, one for each ten percent.</summary>
    static readonly string[] BonusColors = ["#58B3FF", "#52EE67", "#FFC01A", "#FF49F2"];

    /// <summary>Returns the variant with this number for a skin with so many parts.</summary>
    public static SkinVariant Of(ulong number, int partCount)
    {
        int[] digits = [.. Enumerable.Range(0, partCount).Select(part => number.GetDigitAt(part))];
        // Seeded with the number, so that a variant always has the same bonuses.
        Random random = new((int)(number % int.MaxValue));
        int[] partBonuses = [.. digits.Select(digit => PickBonus(digit, random))];
        int[] stats = [.. Enumerable.Range(0, StatCount)];
        random.Shuffle(partBonuses);
        random.Shuffle(stats);
        int bonusCount = GetBonusCount(digits);
        int[] bonusByStat = new int[StatCount];
        for (int i = 0; i < bonusCount; i++)
            bonusByStat[stats[i]] = partBonuses[i];
        return new(number, Damage: bonusByStat[0], FireRate: bonusByStat[1], BulletSpeed: bonusByStat[2]);
    }

    /// <summary>Draws the bonus that a part brings. A higher digit usually means a higher bonus.</summary>
    static int PickBonus(int digit, Random random)
    {
        const float MaxDeviation = 0.15f;
        float deviation = MaxDeviation * (2 * random.NextSingle() - 1);
        float strength = Math.Clamp(digit * 0.1f + deviation, 0, 1);
        return (int)MathF.Round(strength * (MaxBonus - MinBonus) + MinBonus);
    }

    /// <summary>Returns how many bonuses a variant has: one to three, depending on the mean of its digits.</summary>
    static int GetBonusCount(int[] digits)
    {
        float meanRarity = digits.Sum() / (9f * digits.Length);
        int count = meanRarity switch
        {
            <= 0.15f => 1,
            <= 0.4f => 2,
            _ => 3,
        };
        return Math.Min(digits.Length, count);
    }

    /// <summary>Draws the number of a random variant, digit by digit. Rare parts are less likely.</summary>
    public static ulong PickNumber(int partCount)
    {
        ulong number = 0;
        float[] weights = [.. RarityTiers.Select(static tier => tier.Weight)];
        for (int part = 0; part < partCount; part++)
        {
            (_, int from, int to) = RarityTiers[RandomChoice.PickWeightedIndex(weights)];
            number = 10 * number + (ulong)GameRandom.Range(from, to + 1);
        }
        return number;
    }

    public string BonusText => string.Join("  ", Bonuses.Select(static bonus => $"{bonus.Percent}% {bonus.Stat}"));

    public string ColoredBonusText =>
        string.Join(
            "  ",
            Bonuses.Select(static bonus => $"<color={GetColor(bonus.Percent)}>{bonus.Percent}% {bonus.Stat}</color>")
        );

    static string GetColor(int percent) => BonusColors[(percent - 1) / 10];

    IEnumerable<(int Percent, string Stat)> Bonuses
    {
        get
        {
            if (Damage > 0)
                yield return (Damage, "damage");
            if (FireRate > 0)
                yield return (FireRate, "fire rate");
            if (BulletSpeed > 0)
                yield return (BulletSpeed, "bullet speed");
        }
    }
}
