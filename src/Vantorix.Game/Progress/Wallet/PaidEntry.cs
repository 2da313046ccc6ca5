namespace Vantorix.Game;

/// <summary>
/// What the way into a battle has cost. Until the battle stands, a program that ends takes it along; the next visit home gives it back.
/// </summary>
static class PaidEntry
{
    const string Key = "PaidEntry";

    public const string Energy = "Energy", UniverseEnergy = "UniverseEnergy", RushFree = "RushFree", RushCrystals = "RushCrystals", RushVideo = "RushVideo";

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
    };

    public static void Note(string kind, int amount) => MGEncryptedData.SetString(Key, $"{kind} {amount}");

    /// <summary>The battle is there.</summary>
    public static void Use()
    {
        if (MGEncryptedData.GetString(Key) != "")
            MGEncryptedData.SetString(Key, "");
    }

    public static void GiveBack()
    {
        if (MGEncryptedData.GetString(Key).Split(' ') is not [var kind, var amount])
            return;
        Use();
        Back[kind](int.Parse(amount));
    }
}
