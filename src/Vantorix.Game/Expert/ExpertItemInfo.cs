using System.Text.Json.Serialization;

namespace Vantorix.Game;

/// <summary>A condition of an expert item.</summary>
public sealed class ExpertItemConditionInfo
{
    [JsonPropertyName("id")]
    public ExpertItemConditionId Id;

    /// <summary>By rarity: what the condition compares with, or its chance in percent.</summary>
    [JsonPropertyName("values")]
    public float[] Values = [];

    /// <summary>The ships that the condition names, numbered from 1.</summary>
    [JsonPropertyName("ships")]
    public int[] Ships = [];
}

/// <summary>An effect of an expert item.</summary>
public sealed class ExpertItemEffectInfo
{
    [JsonPropertyName("id")]
    public ExpertItemEffectId Id;

    /// <summary>By rarity: how strong the effect is, in the unit that its name says.</summary>
    [JsonPropertyName("values")]
    public float[] Values = [];
}

/// <summary>The values that the description of an expert item can contain.</summary>
public enum ExpertItemValue
{
    Effect,

    /// <summary>
    /// The value of the second condition, such as a chance. The first condition is an event without a value.
    /// </summary>
    Condition,
    Duration,
    Cooldown,
    SecondsBetweenRolls,

    /// <summary>See <see cref="ExpertItemInfo.PassCounts"/>.</summary>
    Passes,

    /// <summary>See <see cref="ExpertItemInfo.ChancePercents"/>.</summary>
    Chance,
}

/// <summary>
/// The data of an expert item: what activates it, its effects, its duration and its cooldown. Arrays hold one value for
/// each rarity, or a single one for all.
/// </summary>
public sealed class ExpertItemInfo
{
    [JsonPropertyName("itemId")]
    public ExpertItemId Id;

    [JsonPropertyName("icon")]
    public Sprite? Icon;

    /// <summary>Whether an event deactivates the item if one of its other conditions fails.</summary>
    [JsonPropertyName("revokeOnFailCond")]
    public bool ShouldEndWhenConditionFails;

    /// <summary>Whether the item works only once in a battle.</summary>
    [JsonPropertyName("triggerOnce")]
    public bool IsOncePerBattle;

    /// <summary>Whether hits on bosses do not activate the item, because it has no effect on them.</summary>
    [JsonPropertyName("sparesBosses")]
    public bool ShouldIgnoreBosses;

    /// <summary>The wave at which <see cref="ExpertItemConditionId.ChancePerWave"/> stops growing.</summary>
    [JsonPropertyName("waveMultMax")]
    public int MaxChanceWave = 10;

    /// <summary>Conditions for an item without a duration to be shown as ready.</summary>
    [JsonPropertyName("applyConditions")]
    public List<ExpertItemConditionInfo> ReadyConditions = [];

    [JsonPropertyName("conditions")]
    public List<ExpertItemConditionInfo> Conditions = [];

    [JsonPropertyName("effects")]
    public List<ExpertItemEffectInfo> Effects = [];

    /// <summary>
    /// The chance, in percent, of what some items do in addition to their effects: throw a bomb, start super mode, or
    /// lend ships an attack in matches.
    /// </summary>
    [JsonPropertyName("newValueExpert")]
    public float[] ChancePercents = [];

    /// <summary>Seconds until the effects can be applied again.</summary>
    [JsonPropertyName("cooldown")]
    public float[] CooldownSeconds = [];

    /// <summary>If set, the cooldown is random between <see cref="CooldownSeconds"/> and this.</summary>
    [JsonPropertyName("cooldownMax")]
    public float[] MaxCooldownSeconds = [];

    /// <summary>
    /// How often an activation applies the effects; 0 stands for once, and a negative number for again and again.
    /// </summary>
    [JsonPropertyName("loops")]
    public int[] PassCounts = [];

    /// <summary>With 0, the item stays active until its next activation.</summary>
    [JsonPropertyName("duration")]
    public float[] DurationSeconds = [];

    /// <summary>Minimum seconds between two rolls of a chance that the item grants.</summary>
    [JsonPropertyName("checkInterval")]
    public float[] SecondsBetweenRolls = [];

    /// <summary>The values in the description, in the order of its placeholders.</summary>
    [JsonPropertyName("told")]
    public ExpertItemValue[] DescriptionValues = [];

    [JsonPropertyName("itemName")]
    public string IdText => Id.ToString();

    [JsonPropertyName("itemNameLoc")]
    public string NameKey => "expert_" + IdText.ToLowerInvariant();
    public string Name => Localize(NameKey);

    /// <summary>
    /// Returns whether the item helps the ship. Two items improve missiles or lasers, and name the ships that have them
    /// in a condition.
    /// </summary>
    public bool IsUsefulFor(int ship) =>
        Conditions.TrueForAll(condition =>
            condition.Id != ExpertItemConditionId.UsingShip || condition.Ships.Contains(ship)
        );

    /// <summary>The conditions of the item, one bit each.</summary>
    [JsonPropertyName("Triggers")]
    public ulong ConditionMask => Conditions.Aggregate(0UL, static (mask, condition) => mask | GetBit(condition.Id));

    internal static ulong GetBit(ExpertItemConditionId condition) => 1UL << (int)condition;

    public string GetDescription(int rarity) =>
        Localize(NameKey + "_about", [.. DescriptionValues.Select(value => (object)FormatValue(value, rarity))]);

    /// <summary>
    /// Returns the description, with the cooldown and the time between two rolls if it does not name them itself.
    /// </summary>
    public string GetDescriptionWithCooldowns(int rarity)
    {
        string description = GetDescription(rarity);
        if (
            SecondsBetweenRolls.GetForRarity(rarity) > 0
            && !DescriptionValues.Contains(ExpertItemValue.SecondsBetweenRolls)
        )
            description = Localize(
                "expert_tried",
                description,
                FormatValue(ExpertItemValue.SecondsBetweenRolls, rarity)
            );
        if (CooldownSeconds.GetForRarity(rarity) > 0 && !DescriptionValues.Contains(ExpertItemValue.Cooldown))
            description = Localize("expert_rests", description, FormatValue(ExpertItemValue.Cooldown, rarity));
        return description;
    }

    string FormatValue(ExpertItemValue value, int rarity)
    {
        float[] valuesByRarity = value switch
        {
            ExpertItemValue.Effect => Effects[0].Values,
            ExpertItemValue.Condition => Conditions[1].Values,
            ExpertItemValue.Duration => DurationSeconds,
            ExpertItemValue.Cooldown => CooldownSeconds,
            ExpertItemValue.SecondsBetweenRolls => SecondsBetweenRolls,
            ExpertItemValue.Passes => [.. PassCounts.Select(static count => (float)count)],
            ExpertItemValue.Chance => ChancePercents,
            _ => throw new ArgumentOutOfRangeException(nameof(value)),
        };
        return FormatNumber(valuesByRarity.GetForRarity(rarity), "0.##");
    }
}

static class TieredValues
{
    /// <summary>
    /// Returns the value for the rarity. An array with a single value has it for every rarity, and an empty one has 0.
    /// </summary>
    public static T GetForRarity<T>(this T[] values, int rarity)
        where T : struct
    {
        if (values.Length == 0)
            return default;
        return rarity < values.Length ? values[rarity] : values[0];
    }
}
