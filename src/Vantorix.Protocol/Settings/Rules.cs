using System.Collections;
using System.ComponentModel.DataAnnotations;

namespace Vantorix.Protocol;

// Rules for what operators write, beside those that the platform has. Each says in words what would be right.

/// <summary>0 or 1.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class SwitchAttribute() : RangeAttribute(0, 1);

/// <summary>Amounts by name, none below 1.</summary>
[AttributeUsage(AttributeTargets.Property)]
public sealed class AmountsAttribute : ValidationAttribute
{
    public AmountsAttribute() => ErrorMessage = "{0} needs whole numbers above 0, such as {{ \"GOLD\": 100 }}.";

    public bool MayBeNone { get; set; }

    public override bool IsValid(object? value) => value is IDictionary amounts && (MayBeNone || amounts.Count > 0) && amounts.Values.Cast<int>().All(static amount => amount > 0);
}

/// <summary>Some names only stand for what quests count, or for nothing: a player would read them, and have nothing.</summary>
[AttributeUsage(AttributeTargets.Property)]
public sealed class GivableAttribute : ValidationAttribute
{
    static readonly string[] Empty =
        [nameof(TypeRewardAll.NONE), nameof(InboxItem.NOTHING), nameof(TypeRewardAll.BOSS_RUSH_POINT), nameof(TypeRewardAll.DAILY_QUEST_POINT), nameof(TypeRewardAll.WEEKLY_QUEST_POINT)];

    public GivableAttribute() => ErrorMessage = $"{{0}} can hold nothing of these names: {string.Join(", ", Empty)}.";

    public override bool IsValid(object? value) => value is not IDictionary goods || !goods.Keys.Cast<object>().Any(static name => Array.IndexOf(Empty, name.ToString()) >= 0);
}

/// <summary>Two letters each: no other word names one.</summary>
[AttributeUsage(AttributeTargets.Property)]
public sealed class CountriesAttribute : ValidationAttribute
{
    public CountriesAttribute() => ErrorMessage = "{0} needs two letters for each, such as [ \"de\", \"at\" ].";

    public override bool IsValid(object? value) => value is string[] countries && Array.TrueForAll(countries, static country => country.Length == 2 && country.All(char.IsAsciiLetter));
}

/// <summary>None may be negative or beyond all measure.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class FactorsAttribute : ValidationAttribute
{
    public FactorsAttribute() => ErrorMessage = "{0} needs numbers between 0 and 100.";

    public override bool IsValid(object? value) => value is float[] factors && Array.TrueForAll(factors, static factor => factor is >= 0 and <= 100);
}

/// <summary>Nothing, or a page of the web: games open it in a browser.</summary>
[AttributeUsage(AttributeTargets.Property)]
public sealed class WebPageAttribute : ValidationAttribute
{
    public WebPageAttribute() => ErrorMessage = "{0} has to begin with https:// or http://.";

    public override bool IsValid(object? value) =>
        value is "" || value is string text && Uri.TryCreate(text, UriKind.Absolute, out Uri? page) && (page.Scheme == Uri.UriSchemeHttps || page.Scheme == Uri.UriSchemeHttp);
}
