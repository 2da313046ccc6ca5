namespace Vantorix.Game;

/// <summary>A condition or an effect with its number at each rarity. Other values are texts, such as lists of ships.</summary>
public sealed class ExpertItem_ConditionInfo
{
    public ExpertItem_ConditionId id;
    public float[] values = [];

    /// <summary>The numbers of ships that it names.</summary>
    public int[] ships = [];
}

/// <inheritdoc cref="ExpertItem_ConditionInfo"/>
public sealed class ExpertItem_EffectInfo
{
    public ExpertItem_EffectId id;
    public float[] values = [];
}

/// <summary>What an expert item is: what sets it off, what it then does, how long and how often. Lists hold a value for each rarity, or one for all.</summary>
public sealed class ExpertItemInfo
{
    public ExpertItemId itemId;
    public Sprite? icon;

    /// <summary>A trigger that arrives while another condition fails ends what runs.</summary>
    public bool revokeOnFailCond;

    /// <summary>Used up for the battle once it has helped.</summary>
    public bool triggerOnce;

    /// <summary>It waits for another enemy, for to a boss it does nothing.</summary>
    public bool sparesBosses;

    /// <summary>Chances that grow with the waves stop growing here.</summary>
    public int waveMultMax = 10;

    /// <summary>Whether an item that lasts shows as ready.</summary>
    public List<ExpertItem_ConditionInfo> applyConditions = [];
    public List<ExpertItem_ConditionInfo> conditions = [];
    public List<ExpertItem_EffectInfo> effects = [];

    /// <summary>For the items whose rule stands in the battle's own code.</summary>
    public float[] newValueExpert = [];

    /// <summary>Seconds between two passes; with a most, something between the two.</summary>
    public float[] cooldown = [], cooldownMax = [];

    /// <summary>Seconds; 0 lasts until the next activation.</summary>
    public float[] duration = [];
    public int[] loops = [];

    /// <summary>Seconds between two tries of a chance that it gives.</summary>
    public float[] checkInterval = [];

    /// <summary>The values that its description names, in the order of their numbers: c0, c1, c2, e0, d, cd, ci, ls, nv.</summary>
    public string[] told = [];

    public string itemName => itemId.ToString();
    public string itemNameLoc => "expert_" + itemName.ToLowerInvariant();
    public string Name => Say(itemNameLoc);

    /// <summary>Two of them raise a kind of weapon that not every ship has.</summary>
    public bool IsOfUseTo(int ship) => applyConditions.TrueForAll(condition => condition.id != ExpertItem_ConditionId.UsingShip || condition.ships.Contains(ship));

    public ulong Triggers => conditions.Aggregate(0UL, static (mask, condition) => mask | 1UL << (int)condition.id);

    public string GetDescription(int rarity) =>
        Say("ei_" + itemName.ToLowerInvariant(), [.. told.Select(code => (object)DecodeDescParam(code, rarity))]);

    /// <summary>With how often its chance is tried, which is less than at every hit, and the rest that it needs before it can act again.</summary>
    public string GetWholeDescription(int rarity)
    {
        string words = GetDescription(rarity);
        foreach ((float[] seconds, string code, string key) in new[] { (checkInterval, "ci", "expert_tried"), (cooldown, "cd", "expert_rests") })
            words = seconds.At(rarity) > 0 && !told.Contains(code) ? Say(key, words, DecodeDescParam(code, rarity)) : words;
        return words;
    }

    public string DecodeDescParam(string code, int rarity) => Number(code switch
    {
        "c0" or "c1" or "c2" => conditions[code[1] - '0'].values.At(rarity),
        "e0" => effects[0].values.At(rarity),
        "d" => duration.At(rarity),
        "cd" => cooldown.At(rarity),
        "ci" => checkInterval.At(rarity),
        "ls" => loops.At(rarity),
        "nv" => newValueExpert.At(rarity),
        _ => throw new ArgumentException($"No value is called \"{code}\""),
    }, "0.##");
}

static class TieredValues
{
    /// <summary>A list with one value has it for every rarity.</summary>
    public static T At<T>(this T[] values, int rarity) where T : struct => values.Length == 0 ? default : rarity < values.Length ? values[rarity] : values[0];
}
