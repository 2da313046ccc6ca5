using System.Globalization;

namespace Vantorix.Game;

/// <summary>Rounds and formats numbers, and calculates prices and shares.</summary>
public static class NumberFormulas
{
    public static float ToShareOfRange(float value, float min, float max) => (value - min) / (max - min);

    public static float AddResistance(float baseResist, float addedResist) => baseResist + addedResist;

    /// <summary>Smallest number that is shown in each unit.</summary>
    static readonly (float From, string Unit)[] UnitsByMinNumber = [(1e9f, "B"), (1e6f, "M"), (1e3f, "K")];

    /// <summary>Returns texts such as 999, 1.2K or 2.5M.</summary>
    public static string FormatCompactNumber(float rawNumber)
    {
        foreach ((float from, string unit) in UnitsByMinNumber)
        {
            if (rawNumber >= from)
                return (rawNumber / from).ToString("F1", CultureInfo.InvariantCulture) + unit;
        }
        return MathF.Floor(rawNumber).ToString("F0", CultureInfo.InvariantCulture);
    }

    public static float RoundToOneDecimal(float value) => MathF.Round(value * 10) / 10;

    public static float RoundToTwoDecimals(float value) => MathF.Round(value * 100) / 100;

    /// <summary>Returns a price that grows exponentially with the level, rounded to a multiple of 10.</summary>
    public static int GetUpgradePrice(int level, float basePrice, float rate) =>
        (int)MathF.Round(MathF.Pow(rate, level - 1) * basePrice / 10) * 10;
}
