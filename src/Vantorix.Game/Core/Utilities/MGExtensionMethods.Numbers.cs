using System.Globalization;

namespace Vantorix.Game;

public static partial class MGExtensionMethods
{
    /// <summary>Adds without overflow: the result is clamped to the range of int.</summary>
    public static int AddSaturated(this int value, int add) =>
        (int)Math.Clamp((long)value + add, int.MinValue, int.MaxValue);

    /// <summary>Returns a decimal digit. Index 0 is the units digit.</summary>
    public static int GetValueAt(this int number, int index) => (int)(number / Power10(index) % 10);

    public static int GetValueAt(this ulong number, int index) => (int)(number / (ulong)Power10(index) % 10);

    static long Power10(int index) => (long)Math.Pow(10, index);

    /// <summary>Varies the number at random by up to <paramref name="offset"/>, a fraction of it.</summary>
    public static int ApplyOffset(this int number, float offset) =>
        (int)MathF.Round(number * Rng.Range(1 - offset, 1 + offset));

    /// <summary>Moves the value away from 0. A value of 0 becomes negative.</summary>
    public static float PlusAbsolute(this float value, float increment) =>
        (MathF.Abs(value) + increment) * (value > 0 ? 1 : -1);

    public static int PlusAbsolute(this int value, int increment) =>
        (Math.Abs(value) + increment) * (value > 0 ? 1 : -1);

    public static int Sign(this float f) => Math.Sign(f);

    public static int SetBitTo1(this int value, int position) => value | 1 << position;

    public static int SetBitTo0(this int value, int position) => value & ~(1 << position);

    public static bool IsBitSetTo1(this int value, int position) => (value & 1 << position) != 0;

    public static bool IsBitSetTo0(this int value, int position) => !value.IsBitSetTo1(position);

    /// <summary>Converts the mask of a single layer to the number of that layer.</summary>
    public static int ToLayer(this int mask) => (int)MathF.Round(MathF.Log2((uint)mask));

    public static string ToString_yyyyMMddHHmmss(this DateTime time) =>
        time.ToString("yyyyMMddHHmmss", CultureInfo.InvariantCulture);

    public static string ToString_yyyyMMddHHmmssF(this DateTime time) =>
        time.ToString("yyyy/MM/dd HH:mm:ss", CultureInfo.InvariantCulture);

    /// <summary>Formats hours, minutes and seconds as rich text with large golden digits.</summary>
    public static string ToStringHHMMSS(this TimeSpan ts, bool ignoreHour = false)
    {
        const string Gap = "   ";
        static string Part(int number, string unit) => $"<size=50><color=#ffd570>{number:00}</color></size>{unit}";
        string text = Part(ts.Minutes, "m") + Gap + Part(ts.Seconds, "s");
        int hours = (int)ts.TotalHours;
        return hours < 1 && ignoreHour ? text : Part(hours, "h") + Gap + text;
    }

    public static string ToStringDDHHMMSS(this TimeSpan ts) =>
        (ts.Days > 0 ? $"{ts.Days}d " : "") + $"{ts.Hours:00}:{ts.Minutes:00}:{ts.Seconds:00}";
}
