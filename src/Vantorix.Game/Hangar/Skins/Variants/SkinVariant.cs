namespace Vantorix.Game;

/// <summary>
/// A look of a skin that is mixed at random. Each part of the ship takes its sprite from one of ten sets, and the
/// digits of the number say from which. Sets with a higher digit are rarer. The rarer the parts, the higher the
/// bonuses, but these are only displayed: battles ignore them.
/// </summary>
public sealed record SkinVariant(ulong Number, int Damage, int FireRate, int BulletSpeed)
{
    const int MinBonus = 2;
    const int MaxBonus = 40;
    const float QualitySpread = 0.15f;

    /// <summary>How likely each range of digits is.</summary>
    static readonly (float Weight, int From, int To)[] RarityTiers =
    [
        (0.5f, 0, 2),
        (0.32f, 3, 5),
        (0.15f, 6, 7),
        (0.03f, 8, 9),
    ];

    /// <summary>
    /// The mean rarity goes from 0 to 1. These are the widths of the ranges in which a variant has one, two and three
    /// bonuses.
    /// </summary>
    static readonly float[] BonusCountRanges = [0.15f, 0.25f, 0.6f];

    /// <summary>Text colours of the bonuses, one for each ten percent.</summary>
    static readonly string[] BonusColors = ["#58B3FF", "#52EE67", "#FFC01A", "#FF49F2"];

    /// <summary>Returns the variant with this number for a skin with so many parts.</summary>
    public static SkinVariant Of(ulong number, int partCount)
    {
        // Seeded with the number, so that a variant always has the same bonuses.
        Random random = new((int)(number % int.MaxValue));
        int[] rarities = [.. Enumerable.Range(0, partCount).Select(part => number.GetDigitAt(part))];
        // Each part brings a quality, which then belongs to a random one of the three bonuses.
        float[] qualities = [.. rarities.Select(rarity => PickQuality(rarity, random))];
        int[] bonusOrder = [0, 1, 2];
        random.Shuffle(qualities);
        random.Shuffle(bonusOrder);
        float meanRarity = rarities.Sum() / (9f * partCount);
        int bonusCount = Math.Min(partCount, RandomChoice.FindIndexAtRunningTotal(meanRarity, BonusCountRanges) + 1);
        int[] bonuses = new int[bonusOrder.Length];
        for (int i = 0; i < bonusCount; i++)
            bonuses[bonusOrder[i]] = (int)MathF.Round(qualities[i] * (MaxBonus - MinBonus) + MinBonus);
        return new(number, bonuses[0], bonuses[1], bonuses[2]);
    }

    /// <summary>Returns a quality from 0 to 1, which is close to a tenth of the rarity.</summary>
    static float PickQuality(int rarity, Random random)
    {
        float deviation = QualitySpread * (2 * random.NextSingle() - 1);
        return Math.Clamp(rarity * 0.1f + deviation, 0, 1);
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
