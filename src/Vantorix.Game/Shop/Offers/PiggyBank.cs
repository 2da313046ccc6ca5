namespace Vantorix.Game;

/// <summary>
/// A piggy bank that turns experience from battles into crystals and evolve stones. The player can buy all of its
/// contents; the next bank is then larger.
/// </summary>
public static class PiggyBank
{
    public const int UnlockLevel = 13;
    const int ExperiencePerItem = 50;

    // The items in the bank are numbered: 0 stands for crystals, and 1 to 10 for evolve stones of this kind.
    const int Crystals = 0;
    static readonly IEnumerable<int> AllStones = Enumerable.Range(1, StoneStock.KindCount);

    /// <param name="Capacity">How many points of experience fill the bank.</param>
    /// <param name="MaxStones">The most stones of each kind that fit in, beginning with kind 1.</param>
    sealed record BankLevel(string Sku, int Gold, int Capacity, int MaxCrystals, int[] MaxStones);

    /// <summary>The banks that the player gets one after another. The last one repeats.</summary>
    static readonly BankLevel[] Levels =
    [
        new("piggybank1", Gold: 2000, Capacity: 1150, MaxCrystals: 15, MaxStones: [2, 2, 2, 2]),
        new("piggybank2", Gold: 4000, Capacity: 2100, MaxCrystals: 30, MaxStones: [2, 2, 2, 2, 2, 2]),
        new("piggybank3", Gold: 6000, Capacity: 4500, MaxCrystals: 70, MaxStones: [2, 2, 2, 2, 3, 3, 3, 3]),
        new("piggybank33", Gold: 8000, Capacity: 4500, MaxCrystals: 70, MaxStones: [2, 2, 2, 2, 2, 2, 2, 2, 2, 2]),
    ];

    /// <summary>The value of each item by its number, compared with a crystal.</summary>
    static readonly int[] ItemValues = [1, 2, 2, 2, 3, 3, 4, 4, 5, 5, 5];

    static BankLevel CurrentLevel => Levels[Math.Clamp(EventCounters.GetPiggyBankLevel(), 1, Levels.Length) - 1];

    public static string Sku => CurrentLevel.Sku;

    public static float FilledShare =>
        Math.Min(1, (float)EventCounters.GetPiggyBankExperience() / CurrentLevel.Capacity);

    public static bool IsFull => EventCounters.GetPiggyBankExperience() >= CurrentLevel.Capacity;

    public static IEnumerable<PackItem> Goods =>
        [
            new(RewardType.Gold, CurrentLevel.Gold),
            .. Enumerable
                .Range(0, ItemValues.Length)
                .Select(static item => new PackItem(
                    item == Crystals ? "CRYSTAL" : "EVOLVE_STONE_" + item,
                    EventCounters.GetPiggyBankItems(item)
                ))
                .Where(static item => item.Amount > 0),
        ];

    /// <summary>
    /// Moves the experience earned since the last call into the bank, one item for every fifty points. Returns the
    /// number of new items.
    /// </summary>
    public static int DepositEarnedExperience()
    {
        if (HomeEntries.HighestOpenLevel < UnlockLevel)
            return 0;
        int room = CurrentLevel.Capacity - EventCounters.GetPiggyBankExperience();
        int newItems = Math.Min(room, EventCounters.GetWaitingPiggyBankExperience()) / ExperiencePerItem;
        if (newItems <= 0)
            return 0;
        EventCounters.AddPiggyBankExperience(ExperiencePerItem * newItems);
        EventCounters.AddWaitingPiggyBankExperience(-ExperiencePerItem * newItems);
        for (int i = 0; i < newItems; i++)
            AddItem();
        return newItems;
    }

    /// <summary>
    /// Adds a crystal or a stone, so that the total values of both grow at the same rate. Of the stones, it chooses the
    /// kind of which there are fewest.
    /// </summary>
    static void AddItem()
    {
        int[] maxStones = CurrentLevel.MaxStones;
        int[] stonesWithRoom =
        [
            .. Enumerable
                .Range(1, maxStones.Length)
                .Where(stone => EventCounters.GetPiggyBankItems(stone) < maxStones[stone - 1]),
        ];
        bool hasRoomForCrystal = EventCounters.GetPiggyBankItems(Crystals) < CurrentLevel.MaxCrystals;
        bool areStonesBehind = AllStones.Sum(GetTotalValue) < GetTotalValue(Crystals);
        if (stonesWithRoom.Length > 0 && (areStonesBehind || !hasRoomForCrystal))
            EventCounters.AddPiggyBankItem(stonesWithRoom.MinBy(EventCounters.GetPiggyBankItems));
        else if (hasRoomForCrystal)
            EventCounters.AddPiggyBankItem(Crystals);
    }

    static int GetTotalValue(int item) => EventCounters.GetPiggyBankItems(item) * ItemValues[item];

    /// <summary>Starts the next bank after this one was paid out.</summary>
    public static void StartNextBank()
    {
        EventCounters.RaisePiggyBankLevel();
        EventCounters.ResetPiggyBankExperience();
        EventCounters.ResetWaitingPiggyBankExperience();
        for (int item = 0; item < ItemValues.Length; item++)
            EventCounters.ResetPiggyBankItems(item);
    }
}
