namespace Vantorix.Game;

/// <summary>
/// A piggy bank that turns experience from battles into crystals and evolve stones. The player can buy all of its
/// contents; the next bank is then larger.
/// </summary>
public static class PiggyBank
{
    public const int FirstLevel = 13;
    const int ExperiencePerItem = 50;
    const int Crystals = 0;

    /// <summary>
    /// By the bank's level; the last row applies to all further levels. The caps are those of crystals, then of each
    /// kind of stone.
    /// </summary>
    static readonly (string Sku, int Gold, int Capacity, int[] Caps)[] Levels =
    [
        ("piggybank1", 2000, 1150, [15, 2, 2, 2, 2]),
        ("piggybank2", 4000, 2100, [30, 2, 2, 2, 2, 2, 2]),
        ("piggybank3", 6000, 4500, [70, 2, 2, 2, 2, 3, 3, 3, 3]),
        ("piggybank33", 8000, 4500, [70, 2, 2, 2, 2, 2, 2, 2, 2, 2, 2]),
    ];

    /// <summary>The value of a crystal, then of each kind of stone.</summary>
    static readonly int[] Weights = [1, 2, 2, 2, 3, 3, 4, 4, 5, 5, 5];

    static (string Sku, int Gold, int Capacity, int[] Caps) Now =>
        Levels[Math.Clamp(ItemManager.GetPiggyLevel(), 1, Levels.Length) - 1];

    public static string Sku => Now.Sku;

    public static float Fullness => Math.Min(1, (float)ItemManager.GetPiggyEXP() / Now.Capacity);

    public static bool IsFull => ItemManager.GetPiggyEXP() >= Now.Capacity;

    public static IEnumerable<PackItem> Goods =>
        [
            new("GOLD", Now.Gold),
            .. Enumerable
                .Range(0, Weights.Length)
                .Select(static item => new PackItem(
                    item == Crystals ? "CRYSTAL" : "EVOLVE_STONE_" + item,
                    ItemManager.GetPiggyItem(item)
                ))
                .Where(static good => good.Amount > 0),
        ];

    /// <summary>
    /// Moves the experience earned since the last call into the bank, one item for every fifty points. Returns the
    /// number of new items.
    /// </summary>
    public static int Fill()
    {
        if (HomeEntries.Level < FirstLevel)
            return 0;
        int room = Now.Capacity - ItemManager.GetPiggyEXP();
        int steps = Math.Min(room, ItemManager.GetPiggyEXPEarned()) / ExperiencePerItem;
        if (steps <= 0)
            return 0;
        ItemManager.AddPiggyEXP(ExperiencePerItem * steps);
        ItemManager.AddPiggyEXPEarned(-ExperiencePerItem * steps);
        for (int i = 0; i < steps; i++)
            AddOne();
        return steps;
    }

    /// <summary>Adds a crystal or a stone, so that both grow at the same rate.</summary>
    static void AddOne()
    {
        int[] caps = Now.Caps;
        int crystals = ItemManager.GetPiggyItem(Crystals);
        int stones = Enumerable.Range(1, 10).Sum(static kind => ItemManager.GetPiggyItem(kind) * Weights[kind]);
        int[] open =
        [
            .. Enumerable.Range(1, caps.Length - 1).Where(kind => ItemManager.GetPiggyItem(kind) < caps[kind]),
        ];
        if (open.Length > 0 && (stones < crystals || crystals >= caps[Crystals]))
            ItemManager.AddPiggyItem(open.MinBy(ItemManager.GetPiggyItem));
        else if (crystals < caps[Crystals])
            ItemManager.AddPiggyItem(Crystals);
    }

    /// <summary>Starts the next bank after this one was paid out.</summary>
    public static void Renew()
    {
        ItemManager.AddPiggyLevel();
        ItemManager.ResetPiggyEXP();
        ItemManager.ResetPiggyEXPEarned();
        for (int item = 0; item < Weights.Length; item++)
            ItemManager.ResetPiggyItem(item);
    }
}
