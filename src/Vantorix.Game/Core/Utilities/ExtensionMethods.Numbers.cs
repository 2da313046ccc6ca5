using System.Globalization;

namespace Vantorix.Game;

// Extension methods for numbers, single bits, dates and durations.
public static partial class ExtensionMethods
{
    /// <summary>Adds without overflow: the result is clamped to the range of int.</summary>
    public static int AddSaturated(this int value, int amount) =>
        (int)Math.Clamp((long)value + amount, int.MinValue, int.MaxValue);

    public static bool IsInRange(this float value, float min, float max) => min <= value && value <= max;

    /// <summary>Returns a decimal digit. Index 0 is the units digit.</summary>
    public static int GetDigitAt(this int number, int index) => (int)(number / PowerOfTen(index) % 10);

    public static int GetDigitAt(this ulong number, int index) => (int)(number / (ulong)PowerOfTen(index) % 10);

    static long PowerOfTen(int index) => (long)Math.Pow(10, index);

    /// <summary>Makes the number larger or smaller at random, by up to the given fraction of it.</summary>
    public static int VaryRandomly(this int number, float maxFraction) =>
        (int)MathF.Round(number * GameRandom.Range(1 - maxFraction, 1 + maxFraction));

    /// <summary>Moves the value away from 0. The value 0 counts as negative.</summary>
    public static float MoveAwayFromZero(this float value, float increment) =>
        (MathF.Abs(value) + increment) * (value > 0 ? 1 : -1);

    public static int MoveAwayFromZero(this int value, int increment) =>
        (Math.Abs(value) + increment) * (value > 0 ? 1 : -1);

    public static int Sign(this float value) => Math.Sign(value);

    public static int SetBitTo1(this int value, int position) => value | 1 << position;

    public static int SetBitTo0(this int value, int position) => value & ~(1 << position);

    public static bool IsBitOne(this int value, int position) => (value & 1 << position) != 0;

    public static bool IsBitZero(this int value, int position) => !value.IsBitOne(position);

    /// <summary>Converts the mask of a single layer to the number of that layer.</summary>
    public static int ToLayerNumber(this int mask) => (int)MathF.Round(MathF.Log2((uint)mask));

    public static string ToDateDigits(this DateTime time) =>
        time.ToString("yyyyMMddHHmmss", CultureInfo.InvariantCulture);

    public static string ToDateText(this DateTime time) =>
        time.ToString("yyyy/MM/dd HH:mm:ss", CultureInfo.InvariantCulture);

    /// <summary>Formats hours, minutes and seconds as rich text with large golden digits.</summary>
    /// <param name="hidesZeroHours">Whether to leave out the hours during the last one.</param>
    public static string ToStyledTime(this TimeSpan time, bool hidesZeroHours = false)
    {
        const string Gap = "   ";
        static string Part(int number, string unit) => $"<size=50><color=#ffd570>{number:00}</color></size>{unit}";
        string text = Part(time.Minutes, "m") + Gap + Part(time.Seconds, "s");
        int hours = (int)time.TotalHours;
        return hours < 1 && hidesZeroHours ? text : Part(hours, "h") + Gap + text;
    }

    /// <summary>Formats a duration as in "2d 03:04:05", without the days if there are none.</summary>
    public static string ToTimeTextWithDays(this TimeSpan time) =>
        (time.Days > 0 ? $"{time.Days}d " : "") + $"{time.Hours:00}:{time.Minutes:00}:{time.Seconds:00}";
}
