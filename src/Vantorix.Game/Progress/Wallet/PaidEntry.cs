namespace Vantorix.Game;

/// <summary>
/// What the way into a battle has cost, boosters included. Until the battle stands, a program that ends takes it along; the next visit
/// home gives it back.
/// </summary>
static class PaidEntry
{
    const string Key = "PaidEntry";

    public const string Energy = "Energy", UniverseEnergy = "UniverseEnergy", RushFree = "RushFree", RushCrystals = "RushCrystals", RushVideo = "RushVideo",
        Tournament = "Tournament", WorldBoss = "WorldBoss", Card = "Card", FreeCard = "FreeCard";

    static readonly Dictionary<string, Action<int>> Back = new()
    {
        [Energy] = static energy => ItemManager.SetPVPEnergy(energy, CollectEnergy.GiftCode),
        [UniverseEnergy] = static energy => UniverseXManager.SetXEnergy(energy, TransactionSource.UniX_Map, null),
        [RushFree] = NewbieEventManager.SetBossRushFreeTurn,
        [RushCrystals] = static crystals =>
        {
            NewbieEventManager.SetBossRushCrystalTurn(1);
            Rewards.Grant(TypeRewardAll.CRYSTAL, crystals, TransactionSource.BossRush, null);
        },
        [RushVideo] = NewbieEventManager.SetBossRushVideoTurn,
        [Tournament] = static gold =>
        {
            GoldInapp.GiveBack(gold);
            ItemManager.SetPVPEnergy(ItemManager.costEnergyEndless, CollectEnergy.GiftCode);
        },
        [WorldBoss] = WorldBossTurns.GiveBack,
        [Card] = static kind =>
        {
            DailyChallenge card = DailyChallenge.Of((TypeChallenge)kind);
            card.Left = Math.Min(card.Turns, card.Left + 1);
            GoldInapp.GiveBack(card.Price.Gold);
            GoldInapp.GiveBackCrystals(card.Price.Crystals, MGUtils.NewId_FromRandomLong(), Spending.Challenge.Source);
        },
        [FreeCard] = static kind =>
        {
            DailyChallenge card = DailyChallenge.Of((TypeChallenge)kind);
            (card.Left, card.IsPaid) = (Math.Min(card.Turns, card.Left + 1), true);
        },
    };

    /// <summary>Beside what this way has cost already.</summary>
    public static void Note(string kind, int amount) => MGEncryptedData.SetString(Key, $"{MGEncryptedData.GetString(Key)} {kind} {amount}".TrimStart());

    /// <summary>The battle is there: nothing of it comes back. What still lies in a loadout that led elsewhere does.</summary>
    public static void Use()
    {
        if (Take().Contains(Energy))
            LoadoutBoosters.Settle();
    }

    public static void GiveBack()
    {
        string[] paid = Take();
        if (paid.Length == 0)
            return;
        LoadoutBoosters.Recover();
        foreach (string[] part in paid.Chunk(2))
            Back[part[0]](int.Parse(part[1]));
    }

    /// <summary>Each kind and its amount.</summary>
    static string[] Take()
    {
        string paid = MGEncryptedData.GetString(Key);
        if (paid != "")
            MGEncryptedData.SetString(Key, "");
        return paid.Split(' ', StringSplitOptions.RemoveEmptyEntries);
    }
}
