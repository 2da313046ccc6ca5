namespace Vantorix.Game;

/// <summary>A condition or an effect, with a value for each rarity.</summary>
public sealed class ExpertItem_ConditionInfo
{
    public ExpertItem_ConditionId id;
    public float[] values = [];

    /// <summary>The ships that the condition names, numbered from 1.</summary>
    public int[] ships = [];
}

/// <inheritdoc cref="ExpertItem_ConditionInfo"/>
public sealed class ExpertItem_EffectInfo
{
    public ExpertItem_EffectId id;
    public float[] values = [];
}

/// <summary>
/// The data of an expert item: what activates it, its effects, its duration and its number of passes. Arrays hold one
/// value for each rarity, or a single one for all.
/// </summary>
public sealed class ExpertItemInfo
{
    public ExpertItemId itemId;
    public Sprite? icon;

    /// <summary>Whether an event deactivates the item if one of its other conditions fails.</summary>
    public bool revokeOnFailCond;

    /// <summary>Whether the item works only once in a battle.</summary>
    public bool triggerOnce;

    /// <summary>Whether hits on bosses do not activate the item, because it has no effect on them.</summary>
    public bool sparesBosses;

    /// <summary>The wave at which <see cref="ExpertItem_ConditionId.ChanceMultWave"/> stops growing.</summary>
    public int waveMultMax = 10;

    /// <summary>Conditions for an item without a duration to be shown as ready.</summary>
    public List<ExpertItem_ConditionInfo> applyConditions = [];
    public List<ExpertItem_ConditionInfo> conditions = [];
    public List<ExpertItem_EffectInfo> effects = [];

    /// <summary>Values for items whose rules are implemented in the battle code.</summary>
    public float[] newValueExpert = [];

    /// <summary>Seconds between two passes. With a maximum, the time is random between the two.</summary>
    public float[] cooldown = [];
    public float[] cooldownMax = [];

    /// <summary>In seconds. With 0, the item stays active until its next activation.</summary>
    public float[] duration = [];
    public int[] loops = [];

    /// <summary>Minimum seconds between two rolls of a chance that the item grants.</summary>
    public float[] checkInterval = [];

    /// <summary>
    /// Codes of the values in the description, in the order of its placeholders. <see cref="DecodeDescParam"/> lists
    /// them all.
    /// </summary>
    public string[] told = [];

    public string itemName => itemId.ToString();
    public string itemNameLoc => "expert_" + itemName.ToLowerInvariant();
    public string Name => Localize(itemNameLoc);

    /// <summary>
    /// Returns whether the item helps the ship. Two items improve a kind of weapon that not every ship has.
    /// </summary>
    public bool IsUsefulFor(int ship) =>
        applyConditions.TrueForAll(condition =>
            condition.id != ExpertItem_ConditionId.UsingShip || condition.ships.Contains(ship)
        );

    public ulong Triggers => conditions.Aggregate(0UL, static (mask, condition) => mask | 1UL << (int)condition.id);

    public string GetDescription(int rarity) =>
        Localize("ei_" + itemName.ToLowerInvariant(), [.. told.Select(code => (object)DecodeDescParam(code, rarity))]);

    /// <summary>
    /// Returns the description, with the cooldown and the time between two rolls if it does not name them itself.
    /// </summary>
    public string GetWholeDescription(int rarity)
    {
        string description = GetDescription(rarity);
        if (checkInterval.At(rarity) > 0 && !told.Contains("ci"))
            description = Localize("expert_tried", description, DecodeDescParam("ci", rarity));
        if (cooldown.At(rarity) > 0 && !told.Contains("cd"))
            description = Localize("expert_rests", description, DecodeDescParam("cd", rarity));
        return description;
    }

    public string DecodeDescParam(string code, int rarity) =>
        Number(
            code switch
            {
                "c0" or "c1" or "c2" => conditions[code[1] - '0'].values.At(rarity),
                "e0" => effects[0].values.At(rarity),
                "d" => duration.At(rarity),
                "cd" => cooldown.At(rarity),
                "ci" => checkInterval.At(rarity),
                "ls" => loops.At(rarity),
                "nv" => newValueExpert.At(rarity),
                _ => throw new ArgumentException($"Unknown value \"{code}\" in the description of an expert item."),
            },
            "0.##"
        );
}

static class TieredValues
{
    /// <summary>Returns the value for the rarity. An array with a single value has it for every rarity.</summary>
    public static T At<T>(this T[] values, int rarity)
        where T : struct =>
        values.Length == 0 ? default
        : rarity < values.Length ? values[rarity]
        : values[0];
}
