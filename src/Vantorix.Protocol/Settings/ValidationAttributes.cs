using System.Collections;
using System.ComponentModel.DataAnnotations;

namespace Vantorix.Protocol;

// Validation rules for the operator's files, in addition to those of .NET. Each error message says what would be valid.

/// <summary>Allows only 0 and 1.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class SwitchAttribute() : RangeAttribute(0, 1);

/// <summary>For a dictionary of names and amounts: requires amounts of at least 1.</summary>
[AttributeUsage(AttributeTargets.Property)]
public sealed class AmountsAttribute : ValidationAttribute
{
    public AmountsAttribute() => ErrorMessage = "{0} needs whole numbers above 0, such as {{ \"GOLD\": 100 }}.";

    public bool CanBeEmpty { get; set; }

    public override bool IsValid(object? value) =>
        value is IDictionary amounts
        && (CanBeEmpty || amounts.Count > 0)
        && amounts.Values.Cast<int>().All(static amount => amount > 0);
}

/// <summary>
/// For a dictionary of items and amounts: allows only items that can be given to a player. Some others only count
/// progress or stand for nothing. With these, the player would read of a gift and not receive any.
/// </summary>
[AttributeUsage(AttributeTargets.Property)]
public sealed class GivableAttribute : ValidationAttribute
{
    static readonly Enum[] ItemsWithoutReward =
    [
        RewardType.None,
        MailItem.Nothing,
        RewardType.BossRushPoint,
        RewardType.DailyQuestPoint,
        RewardType.WeeklyQuestPoint,
    ];

    public GivableAttribute() =>
        ErrorMessage =
            "{0} must not contain any of these names: "
            + $"{string.Join(", ", ItemsWithoutReward.Select(StoredNames.Get))}.";

    public override bool IsValid(object? value) =>
        value is not IDictionary items || !items.Keys.Cast<Enum>().Any(ItemsWithoutReward.Contains);
}

/// <summary>Requires countries to be given by their codes of two letters.</summary>
[AttributeUsage(AttributeTargets.Property)]
public sealed class CountriesAttribute : ValidationAttribute
{
    public CountriesAttribute() => ErrorMessage = "{0} needs two-letter country codes, such as [ \"de\", \"at\" ].";

    public override bool IsValid(object? value) =>
        value is string[] countries
        && Array.TrueForAll(countries, static country => country.Length == 2 && country.All(char.IsAsciiLetter));
}

/// <summary>Rejects negative and excessive factors.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class FactorsAttribute : ValidationAttribute
{
    public FactorsAttribute() => ErrorMessage = "{0} needs numbers between 0 and 100.";

    public override bool IsValid(object? value) =>
        value is float[] factors && Array.TrueForAll(factors, static factor => factor is >= 0 and <= 100);
}

/// <summary>Allows an empty text or a web address, which games open in a browser.</summary>
[AttributeUsage(AttributeTargets.Property)]
public sealed class WebPageAttribute : ValidationAttribute
{
    public WebPageAttribute() => ErrorMessage = "{0} must begin with https:// or http://.";

    public override bool IsValid(object? value)
    {
        if (value is not string text)
            return false;
        if (text == "")
            return true;
        return Uri.TryCreate(text, UriKind.Absolute, out Uri? page)
            && (page.Scheme == Uri.UriSchemeHttps || page.Scheme == Uri.UriSchemeHttp);
    }
}
