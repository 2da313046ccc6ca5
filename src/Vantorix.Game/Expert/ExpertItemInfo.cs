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

/// <summary>
/// The data of an expert item: what activates it, its effects, its duration and its number of passes. Arrays hold one
/// value for each rarity, or a single one for all.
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

    /// <summary>Values for items whose rules are implemented in the battle code.</summary>
    [JsonPropertyName("newValueExpert")]
    public float[] BattleRuleValues = [];

    /// <summary>Seconds after each pass.</summary>
    [JsonPropertyName("cooldown")]
    public float[] CooldownSeconds = [];

    /// <summary>If set, the cooldown is random between <see cref="CooldownSeconds"/> and this.</summary>
    [JsonPropertyName("cooldownMax")]
    public float[] MaxCooldownSeconds = [];

    /// <summary>With 0, the item stays active until its next activation.</summary>
    [JsonPropertyName("duration")]
    public float[] DurationSeconds = [];

    /// <summary>How often an activation applies the effects. A negative number means again and again.</summary>
    [JsonPropertyName("loops")]
    public int[] PassCounts = [];

    /// <summary>Minimum seconds between two rolls of a chance that the item grants.</summary>
    [JsonPropertyName("checkInterval")]
    public float[] SecondsBetweenRolls = [];

    /// <summary>
    /// Codes of the values in the description, in the order of its placeholders. See
    /// <see cref="FormatDescriptionValue"/> for their meaning.
    /// </summary>
    [JsonPropertyName("told")]
    public string[] DescriptionValueCodes = [];

    [JsonPropertyName("itemName")]
    public string IdText => Id.ToString();

    [JsonPropertyName("itemNameLoc")]
    public string NameKey => "expert_" + IdText.ToLowerInvariant();
    public string Name => Localize(NameKey);

    /// <summary>
    /// Returns whether the item helps the ship. Two items improve a kind of weapon that not every ship has.
    /// </summary>
    public bool IsUsefulFor(int ship) =>
        ReadyConditions.TrueForAll(condition =>
            condition.Id != ExpertItemConditionId.UsingShip || condition.Ships.Contains(ship)
        );

    /// <summary>The conditions of the item, one bit each.</summary>
    [JsonPropertyName("Triggers")]
    public ulong TriggerMask => Conditions.Aggregate(0UL, static (mask, condition) => mask | GetBit(condition.Id));

    internal static ulong GetBit(ExpertItemConditionId condition) => 1UL << (int)condition;

    public string GetDescription(int rarity) =>
        Localize(
            "ei_" + IdText.ToLowerInvariant(),
            [.. DescriptionValueCodes.Select(code => (object)FormatDescriptionValue(code, rarity))]
        );

    /// <summary>
    /// Returns the description, with the cooldown and the time between two rolls if it does not name them itself.
    /// </summary>
    public string GetDescriptionWithCooldowns(int rarity)
    {
        string description = GetDescription(rarity);
        if (SecondsBetweenRolls.GetForRarity(rarity) > 0 && !DescriptionValueCodes.Contains("ci"))
            description = Localize("expert_tried", description, FormatDescriptionValue("ci", rarity));
        if (CooldownSeconds.GetForRarity(rarity) > 0 && !DescriptionValueCodes.Contains("cd"))
            description = Localize("expert_rests", description, FormatDescriptionValue("cd", rarity));
        return description;
    }

    public string FormatDescriptionValue(string code, int rarity) =>
        FormatNumber(
            code switch
            {
                "c0" => Conditions[0].Values.GetForRarity(rarity),
                "c1" => Conditions[1].Values.GetForRarity(rarity),
                "c2" => Conditions[2].Values.GetForRarity(rarity),
                "e0" => Effects[0].Values.GetForRarity(rarity),
                "d" => DurationSeconds.GetForRarity(rarity),
                "cd" => CooldownSeconds.GetForRarity(rarity),
                "ci" => SecondsBetweenRolls.GetForRarity(rarity),
                "ls" => PassCounts.GetForRarity(rarity),
                "nv" => BattleRuleValues.GetForRarity(rarity),
                _ => throw new ArgumentException($"Unknown value \"{code}\" in the description of an expert item."),
            },
            "0.##"
        );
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
