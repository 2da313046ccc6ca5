/*
 * Compares helpers for numbers, angles, colours, texts, languages and random numbers with worked
 * examples. The two long tests pass their examples to Check, which collects mismatches instead of
 * throwing, and assert at their end that the list is empty, so one run shows every wrong value.
 * The other tests assert directly, and the last one searches whole assemblies by reflection.
 */
using System.Globalization;
using System.Reflection;
using System.Runtime.CompilerServices;
using System.Text.RegularExpressions;

namespace Vantorix.Tests;

public class UtilityTests
{
    /// <summary>
    /// xUnit makes a new instance for each test, so the list starts empty. A test that calls Check
    /// has to end with Assert.Empty(mistakes), or its mismatches go unnoticed.
    /// </summary>
    readonly List<string> mistakes = [];

    /// <param name="call">The call as it stands in the test, for the error message.</param>
    void Check<T>(T expected, T actual, [CallerArgumentExpression(nameof(actual))] string call = "")
    {
        // T is inferred from both arguments, so the literal -10 becomes a float if the call
        // returns one; a boxed int never equals a boxed float. Floats are compared without
        // tolerance.
        if (!Equals(expected, actual))
            mistakes.Add(string.Create(CultureInfo.InvariantCulture, $"{call} is {actual}, not {expected}"));
    }

    [Fact]
    public void Numbers_and_angles_are_calculated_as_expected()
    {
        Check(-10, Geometry.ClampAngle(350, -30, 30));
        Check(-30, Geometry.ClampAngle(200, -30, 30));
        Check(20, Geometry.ClampAngle(10, 20, 40));
        Check(270, Geometry.NormalizeAngle(-90));
        Check(0, Geometry.NormalizeAngle(720));
        Check(1, new LineThroughPoints(new(0, 0), new(2, 4)).GetXAt(2));
        // 125 * 2^0 = 125 gives 120, and 100 * 1.5^2 = 225 gives 220: prices are cut, not rounded
        // up.
        Check(120, NumberFormulas.GetUpgradePrice(1, 125, 2));
        Check(220, NumberFormulas.GetUpgradePrice(3, 100, 1.5f));
        Check(0.12f, NumberFormulas.RoundToTwoDecimals(0.125f));
        Check(19000, ReadableNumbers.RoundToReadable(19999));
        Check(-40, ReadableNumbers.RoundToReadable(-47, 10));
        Check(1, 1234.GetDigitAt(3));
        Check(-2, 0.MoveAwayFromZero(2));
        Check(1, 7f.FindRangeIndex([5, 10]));
        Check(-1, (-1f).FindRangeIndex([5, 10]));
        // The running totals are 1, 2 and 3. A value equal to a total belongs to that entry, so 2
        // gives index 1.
        Check(1, RandomChoice.FindIndexAtRunningTotal(2, [1, 1, 1]));
        Check(2, RandomChoice.PickWeightedIndex([0, 0, 5]));
        // Only three indices exist though five are asked for, so all three come back. They are
        // sorted because their order is random.
        Check("012", string.Concat(RandomChoice.PickDistinctIndices(3, 5).Order()));
        Check(new Color(0, 1, 0), ColorConversion.Tint(new Color(1, 0, 0), new Color(0, 0.5f, 0)));
        Assert.Empty(mistakes);
    }

    [Fact]
    public void Texts_are_formatted_and_read_as_expected()
    {
        Check("999", NumberFormulas.FormatCompactNumber(999.9f));
        Check("1.2K", NumberFormulas.FormatCompactNumber(1234));
        // 999.999K is rounded to one decimal without moving on to the next unit.
        Check("1000.0K", NumberFormulas.FormatCompactNumber(999_999));
        Check("3.0B", NumberFormulas.FormatCompactNumber(3e9f));
        // Rounds down, not towards zero: -5.5 becomes -6, as 999.9 becomes 999 above.
        Check("-6", NumberFormulas.FormatCompactNumber(-5.5f));
        Check("MCMXCIV", 1994.ToRoman());
        Check("1d 01:00:04", new TimeSpan(25, 0, 4).ToTimeTextWithDays());
        Check("25h   00m   04s", Regex.Replace(new TimeSpan(25, 0, 4).ToStyledTime(), "<.*?>", ""));
        Check("FE7F00", new Color(1, 0.5f, 0).ToHex());
        Check(new Color(1, 128 / 255f, 0), "ff8000".ToColor());
        Check("abc def g", string.Join(' ', "abcdefg".SplitInParts(3)));
        Check("abc-def-g", "abcdefg".InsertBetweenParts("-", 3));
        Check("adebcf", string.Concat("abcdef".MoveSection(1, 3, 2)));
        Check("Hello World A B", "helloWorldAB".ToSpacedWords());
        Check("ab", "<color=#fff>a</color>b".RemoveColorTags());
        Check("abcdefghij", new FragmentedString("abcdefghij", 4).GetString());
        Check("abc", new FragmentedString("abc", 4).GetString());
        Check("short", TextEncoding.Compress("short"));
        Check("""{"a":1,"b":"x"}""", TextEncoding.ToJsonFromPairs("a", 1, "b", "x"));
        // The last value wins, and a final -n without a value does not undo it. The next two lines
        // tell an unreadable value (0) from a missing one (-1).
        Check(7, StartupArguments.GetNumber("-n", ["-n", "5", "-n", "7", "-n"]));
        Check(0, StartupArguments.GetNumber("-n", ["-n", "x"]));
        Check(-1, StartupArguments.GetNumber("-n", ["-n"]));
        Assert.Empty(mistakes);
    }

    /// <summary>Linux, Windows and macOS write the same language in different ways.</summary>
    [Theory]
    [InlineData("{0}")]
    [InlineData("{0}_XX")]
    [InlineData("{0}_XX.UTF-8")]
    [InlineData("{0}.UTF-8")]
    [InlineData("{0}@euro")]
    [InlineData("{0}-XX")]
    [InlineData("{0}-Abcd-XX")]
    public void First_start_uses_the_language_of_the_system(string spelling)
    {
        // In the order of LanguageSetting.
        string[] codes = ["en", "id", "pt", "ja", "zh", "es", "ru", "ko", "it", "de", "fr", "vi", "th", "tr", "ar"];
        // GetValues sorts by numeric value, so a new language needs its code at the matching
        // place. For example, "pt_XX.UTF-8" must give the third value.
        Assert.Equal(
            Enum.GetValues<LanguageSetting>(),
            codes.Select(code =>
                DeviceLanguage.ParseLanguage(string.Format(CultureInfo.InvariantCulture, spelling, code))
            )
        );
    }

    [Fact]
    public void JavaRandom_returns_the_expected_numbers_for_a_seed()
    {
        // The two shared calls continue one sequence, 0 and then 3, while a new object with the
        // same seed starts again at 0.
        Assert.Equal(
            [0, 3, 0],
            [JavaRandom.NextSharedNumber(42, 10), JavaRandom.NextSharedNumber(42, 10), new JavaRandom(42).NextInt(10)]
        );
        Assert.Throws<ArgumentException>(() => new JavaRandom(1).NextInt(0));
    }

    /// <summary>
    /// ToString of a record prints all its public properties. A computed one of the record's own type would make it
    /// recurse for ever.
    /// </summary>
    [Fact]
    public void Records_have_no_computed_property_of_their_own_type()
    {
        // A non-public PrintMembers method marks a type as a record. Properties with an init
        // accessor count as writable, so only those without any setter are reported.
        Assert.Empty(
            from program in new[] { typeof(Prize), typeof(BaseRequest), typeof(Vantorix.Server.GameServer) }
            from type in program.Assembly.GetTypes()
            where type.GetMethod("PrintMembers", BindingFlags.Instance | BindingFlags.NonPublic) != null
            from shown in type.GetProperties(BindingFlags.Instance | BindingFlags.Public)
            where shown.PropertyType == type && !shown.CanWrite
            select $"{type.Name}.{shown.Name}"
        );
    }
}
