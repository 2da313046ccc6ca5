using System.Globalization;
using System.Reflection;

namespace Vantorix.Tests;

public class UtilityTests
{
    static readonly object?[][] Cases =
    [
        [RandomChoice.FindIndexAtRunningTotal(2, [1, 1, 1]), 1],
        [RandomChoice.PickWeightedIndex([0, 0, 5]), 2],
        [RandomChoice.PickDistinctIndices(3, 5).Order().Sum(i => i * i), 5],
        [Geometry.ClampAngle(350, -30, 30), -10f],
        [Geometry.ClampAngle(200, -30, 30), -30f],
        [Geometry.ClampAngle(10, 20, 40), 20f],
        [Geometry.NormalizeAngle(-90), 270f],
        [Geometry.NormalizeAngle(720), 0f],
        [NumberFormulas.FormatCompactNumber(999.9f), "999"],
        [NumberFormulas.FormatCompactNumber(1234), "1.2K"],
        [NumberFormulas.FormatCompactNumber(999_999), "1000.0K"],
        [NumberFormulas.FormatCompactNumber(3e9f), "3.0B"],
        [NumberFormulas.FormatCompactNumber(-5.5f), "-6"],
        [NumberFormulas.GetUpgradePrice(1, 125, 2), 120],
        [NumberFormulas.GetUpgradePrice(3, 100, 1.5f), 220],
        [NumberFormulas.RoundToTwoDecimals(0.125f), 0.12f],
        [TextEncoding.Compress("short"), "short"],
        [TextEncoding.ToJsonFromPairs("a", 1, "b", "x"), """{"a":1,"b":"x"}"""],
        [ColorConversion.Tint(new Color(1, 0, 0), new Color(0, 0.5f, 0)), new Color(0, 1, 0)],
        [
            new float[] { 5, 10 }
                .Select(b => 7f.FindRangeIndex([5, 10]))
                .First(),
            1,
        ],
        [(-1f).FindRangeIndex([5, 10]), -1],
        [string.Join(' ', "abcdefg".SplitInParts(3)), "abc def g"],
        ["abcdefg".InsertBetweenParts("-", 3), "abc-def-g"],
        ["helloWorldAB".ToSpacedWords(), "Hello World A B"],
        ["<color=#fff>a</color>b".RemoveColorTags(), "ab"],
        [1994.ToRoman(), "MCMXCIV"],
        [1234.GetDigitAt(3), 1],
        [0.MoveAwayFromZero(2), -2],
        [string.Concat("abcdef".MoveSection(1, 3, 2)), "adebcf"],
        [new TimeSpan(25, 0, 4).ToTimeTextWithDays(), "1d 01:00:04"],
        [
            new TimeSpan(25, 0, 4).ToStyledTime().RemoveColorTags().Replace("<size=50>", "").Replace("</size>", ""),
            "25h   00m   04s",
        ],
        [new Color(1, 0.5f, 0).ToHex(), "FE7F00"],
        ["ff8000".ToColor(), new Color(1, 128 / 255f, 0)],
        [ReadableNumbers.RoundToReadable(19999), 19000],
        [ReadableNumbers.RoundToReadable(-47, 10), -40],
        [new LineThroughPoints(new(0, 0), new(2, 4)).GetXAt(2), 1f],
        [new FragmentedString("abcdefghij", 4).GetString(), "abcdefghij"],
        [new FragmentedString("abc", 4).GetString(), "abc"],
        [StoredNames.Parse<RewardType>("HEXTECH_PARTGOLDEN111"), (RewardType)416],
        [StartupArguments.GetNumber("-n", ["-n", "5", "-n", "7", "-n"]), 7],
        [StartupArguments.GetNumber("-n", ["-n", "x"]), 0],
        [StartupArguments.GetNumber("-n", ["-n"]), -1],
    ];

    [Fact]
    public void Utility_functions_return_the_expected_values()
    {
        foreach ((object?[] pair, int number) in Cases.Select((c, i) => (c, i)))
            Assert.True(
                Equals(pair[1], pair[0]),
                string.Create(CultureInfo.InvariantCulture, $"case {number}: expected {pair[1]}, got {pair[0]}")
            );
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
