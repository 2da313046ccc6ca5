using System.Globalization;
using System.Reflection;

namespace Vantorix.Tests;

public class UtilityTests
{
    static readonly object?[][] Cases =
    [
        [MGUtils.FindChance(2, [1, 1, 1]), 1],
        [MGUtils.RollChance([0, 0, 5]), 2],
        [MGUtils.GetRandomIndexes(3, 5).Order().Sum(i => i * i), 5],
        [MGUtils.ClampAngle(350, -30, 30), -10f],
        [MGUtils.ClampAngle(200, -30, 30), -30f],
        [MGUtils.ClampAngle(10, 20, 40), 20f],
        [MGUtils.FullAngleTo360(-90), 270f],
        [MGUtils.FullAngleTo360(720), 0f],
        [MGUtils.GetCompactNumber(999.9f), "999"],
        [MGUtils.GetCompactNumber(1234), "1.2K"],
        [MGUtils.GetCompactNumber(999_999), "1000.0K"],
        [MGUtils.GetCompactNumber(3e9f), "3.0B"],
        [MGUtils.GetCompactNumber(-5.5f), "-6"],
        [MGUtils.GetUpgradeGold(1, 125, 2), 120],
        [MGUtils.GetUpgradeGold(3, 100, 1.5f), 220],
        [MGUtils.RoundToTwoDecimalPlaces(0.125f), 0.12f],
        [MGUtils.CompressString("short"), "short"],
        [MGUtils.GetJsonFromPairs("a", 1, "b", "x"), """{"a":1,"b":"x"}"""],
        [MGUtils.TintColor(new Color(1, 0, 0), new Color(0, 0.5f, 0)), new Color(0, 1, 0)],
        [
            new float[] { 5, 10 }
                .Select(b => 7f.GetIndexInRangeArray([5, 10]))
                .First(),
            1,
        ],
        [(-1f).GetIndexInRangeArray([5, 10]), -1],
        [string.Join(' ', "abcdefg".Split(3)), "abc def g"],
        ["abcdefg".InsertEveryNthChar("-", 3), "abc-def-g"],
        ["helloWorldAB".ToUpperFirstLetterWithSpaces(), "Hello World A B"],
        ["<color=#fff>a</color>b".RemoveColorTags(), "ab"],
        [1994.ToRoman(), "MCMXCIV"],
        [1234.GetValueAt(3), 1],
        [0.PlusAbsolute(2), -2],
        [string.Concat("abcdef".MoveSection(1, 3, 2)), "adebcf"],
        [new TimeSpan(25, 0, 4).ToStringDDHHMMSS(), "1d 01:00:04"],
        [
            new TimeSpan(25, 0, 4).ToStringHHMMSS().RemoveColorTags().Replace("<size=50>", "").Replace("</size>", ""),
            "25h   00m   04s",
        ],
        [new Color(1, 0.5f, 0).ToHex(), "FE7F00"],
        ["ff8000".ToColor(), new Color(1, 128 / 255f, 0)],
        [GMath.Round(19999), 19000],
        [GMath.Round(-47, 10), -40],
        [new MathfVector(new(0, 0), new(2, 4)).PointIntersectionByY(2), 1f],
        [new MGFragmentedString("abcdefghij", 4).GetString(), "abcdefghij"],
        [new MGFragmentedString("abc", 4).GetString(), "abc"],
        [Enum.Parse<TypeRewardAll>("HEXTECH_PARTGOLDEN111"), (TypeRewardAll)416],
        [DeviceLanguage.From("th_TH.UTF-8"), LanguageSetting.Thai],
        [DeviceLanguage.From("tr_TR"), LanguageSetting.Turkish],
        [MGCryptoLoader.GetStartupParamInt("-n", ["-n", "5", "-n", "7", "-n"]), 7],
        [MGCryptoLoader.GetStartupParamInt("-n", ["-n", "x"]), 0],
        [MGCryptoLoader.GetStartupParamInt("-n", ["-n"]), -1],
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

    [Fact]
    public void JavaRandom_returns_the_expected_numbers_for_a_seed()
    {
        Assert.Equal(
            [0, 3, 0],
            [JavaRandom.SeededRndAt(42, 10), JavaRandom.SeededRndAt(42, 10), new JavaRandom(42).NextInt(10)]
        );
        Assert.Throws<ArgumentException>(() => new JavaRandom(1).NextInt(0));
    }

    /// <summary>
    /// ToString of a record prints all its public properties. A computed one of the record's own type would make it
    /// recurse for ever.
    /// </summary>
    [Fact]
    public void Protocol_records_have_no_computed_property_of_their_own_type()
    {
        Assert.Empty(
            from type in typeof(Prize).Assembly.GetTypes()
            where type.GetMethod("PrintMembers", BindingFlags.Instance | BindingFlags.NonPublic) != null
            from shown in type.GetProperties(BindingFlags.Instance | BindingFlags.Public)
            where shown.PropertyType == type && !shown.CanWrite
            select $"{type.Name}.{shown.Name}"
        );
    }
}
