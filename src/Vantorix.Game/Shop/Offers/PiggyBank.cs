namespace Vantorix.Game;

/// <summary>
/// A bank that fills while the player flies: experience of battles becomes crystals and evolve stones in it. Whoever buys it gets
/// all of it, and the next one is larger.
/// </summary>
public static class PiggyBank
{
    public const int FirstLevel = 13;
    const int ExperienceEach = 50, Crystals = 0;

    /// <summary>By the bank's level; the last holds for all after it. Caps begin with the crystals, then the stones by kind.</summary>
    static readonly (string Sku, int Gold, int Capacity, int[] Caps)[] Levels =
    [
        ("piggybank1", 2000, 1150, [15, 2, 2, 2, 2]), ("piggybank2", 4000, 2100, [30, 2, 2, 2, 2, 2, 2]),
        ("piggybank3", 6000, 4500, [70, 2, 2, 2, 2, 3, 3, 3, 3]), ("piggybank33", 8000, 4500, [70, 2, 2, 2, 2, 2, 2, 2, 2, 2, 2]),
    ];

    /// <summary>What a stone of each kind weighs against crystals.</summary>
    static readonly int[] Weights = [1, 2, 2, 2, 3, 3, 4, 4, 5, 5, 5];

    static (string Sku, int Gold, int Capacity, int[] Caps) Now => Levels[Math.Clamp(ItemManager.GetPiggyLevel(), 1, Levels.Length) - 1];

    public static string Sku => Now.Sku;

    public static float Fullness => Math.Min(1, (float)ItemManager.GetPiggyEXP() / Now.Capacity);

    public static bool IsFull => ItemManager.GetPiggyEXP() >= Now.Capacity;

    public static IEnumerable<PackGood> Goods =>
    [
        new("GOLD", Now.Gold),
        .. Enumerable.Range(0, Weights.Length).Select(static item => new PackGood(item == Crystals ? "CRYSTAL" : "EVOLVE_STONE_" + item, ItemManager.GetPiggyItem(item))).Where(static good => good.Amount > 0),
    ];

    /// <summary>Moves what was earned since into the bank, an item for every fifty points. Returns how many came.</summary>
    public static int Fill()
    {
        if (HomeWays.Level < FirstLevel)
            return 0;
        int room = Now.Capacity - ItemManager.GetPiggyEXP(), steps = Math.Min(room, ItemManager.GetPiggyEXPEarned()) / ExperienceEach;
        if (steps <= 0)
            return 0;
        ItemManager.AddPiggyEXP(ExperienceEach * steps);
        ItemManager.AddPiggyEXPEarned(-ExperienceEach * steps);
        for (int i = 0; i < steps; i++)
            AddOne();
        return steps;
    }

    /// <summary>Crystals and stones keep each other's pace.</summary>
    static void AddOne()
    {
        int[] caps = Now.Caps;
        int crystals = ItemManager.GetPiggyItem(Crystals), stones = Enumerable.Range(1, 10).Sum(static kind => ItemManager.GetPiggyItem(kind) * Weights[kind]);
        int[] open = [.. Enumerable.Range(1, caps.Length - 1).Where(kind => ItemManager.GetPiggyItem(kind) < caps[kind])];
        if (open.Length > 0 && (stones < crystals || crystals >= caps[Crystals]))
            ItemManager.AddPiggyItem(open.MinBy(ItemManager.GetPiggyItem));
        else if (crystals < caps[Crystals])
            ItemManager.AddPiggyItem(Crystals);
    }

    /// <summary>After it was paid out.</summary>
    public static void Renew()
    {
        ItemManager.AddPiggyLevel();
        ItemManager.ResetPiggyEXP();
        ItemManager.ResetPiggyEXPEarned();
        for (int item = 0; item < Weights.Length; item++)
            ItemManager.ResetPiggyItem(item);
    }
}
