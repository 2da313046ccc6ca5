namespace Vantorix.Game;

/// <summary>A slot of a wheel. Its chance is its weight divided by the sum of all weights.</summary>
public readonly record struct WheelSlot(int Weight, PackItem Item)
{
    /// <summary>Whether the slot holds an extra ship. Their names are "NUM_SPACE" and the number of the ship.</summary>
    public bool IsShip => Item.Name.StartsWith("NUM_SPACE", StringComparison.Ordinal);

    /// <summary>Whether the slot holds a stone, whose kind is drawn when it is won.</summary>
    bool IsStone => Item.Name == "STONE";

    public bool IsKnown => IsStone || Item.IsKnown;

    /// <summary>What to show before the spin.</summary>
    public PackItem DisplayedItem => IsStone ? new PackItem(RewardType.RandomEvolveStone, Item.Amount) : Item;

    public string AmountText => Rewards.FormatAmount(DisplayedItem.DisplayedReward, Item.Amount, "");
}

/// <summary>The slots of a wheel. The draw and the displayed odds use the same table.</summary>
public sealed class WheelTable(IReadOnlyList<WheelSlot> slots)
{
    static readonly Dictionary<string, WheelTable> All = DataTable
        .Read(
            "Tables/Wheels",
            static row =>
                (Wheel: row[0], Slot: new WheelSlot(int.Parse(row[1]), new PackItem(row[2], int.Parse(row[3]))))
        )
        .GroupBy(static row => row.Wheel, static row => row.Slot)
        .ToDictionary(static wheel => wheel.Key, static wheel => new WheelTable([.. wheel]));

    /// <summary>Chances of the kinds of stones on the lucky wheel.</summary>
    static readonly int[] LuckyStonePercents = [35, 25, 20, 10, 10];

    /// <summary>Chances of the kinds of stones on the wheel for strong fleets.</summary>
    static readonly int[] StrongFleetStonePercents = [15, 14, 13, 12, 11, 9, 8, 7, 6, 5];

    public static readonly WheelTable Lucky = All["Lucky"];
    public static readonly WheelTable StrongFleet = All["StrongFleet"];
    public static readonly WheelTable Event = All["Event"];

    /// <summary>For the data check: returns a message for each item that does not exist.</summary>
    public static IEnumerable<string> FindErrors() =>
        from wheel in All
        from slot in wheel.Value.Slots
        where !slot.IsKnown
        select $"Tables/Wheels.txt: {wheel.Key} contains the unknown item \"{slot.Item.Name}\"";

    public IReadOnlyList<WheelSlot> Slots => slots;

    int TotalWeight => slots.Sum(static slot => slot.Weight);

    /// <summary>Draws a slot and returns its index.</summary>
    public int PickSlot() => PickByWeight([.. slots.Select(static slot => slot.Weight)]);

    public string FormatChance(int slot) => FormatNumber(100f * slots[slot].Weight / TotalWeight, "0.#") + "%";

    public static RewardType PickStone(bool hasStrongFleet) =>
        StoneStock.GetReward(1 + PickByWeight(hasStrongFleet ? StrongFleetStonePercents : LuckyStonePercents));

    /// <summary>Returns a random index. The larger a weight, the likelier its index.</summary>
    internal static int PickByWeight(int[] weights)
    {
        int roll = GameRandom.Range(0, weights.Sum());
        int index = 0;
        while (roll >= weights[index])
        {
            roll -= weights[index];
            index++;
        }
        return index;
    }
}
