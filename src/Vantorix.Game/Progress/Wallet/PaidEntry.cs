namespace Vantorix.Game;

/// <summary>
/// Records what the player has paid to enter a battle, including boosters. If the app ends before the battle has
/// started, the next visit to the home screen refunds it.
/// </summary>
static class PaidEntry
{
    const string Key = "PaidEntry";
    const string ClanKey = "PaidEntryClan";
    const string Energy = "Energy";
    const string Pilot = "Pilot";

    public const string Loadout = "Loadout";
    public const string UniverseEnergy = "UniverseEnergy";
    public const string RushFree = "RushFree";
    public const string RushCrystals = "RushCrystals";
    public const string RushVideo = "RushVideo";
    public const string Tournament = "Tournament";
    public const string WorldBoss = "WorldBoss";
    public const string ClanBoss = "ClanBoss";
    public const string ClanBossCrystals = "ClanBossCrystals";
    public const string Card = "Card";
    public const string FreeCard = "FreeCard";

    static readonly Dictionary<string, Action<int>> Refunds = new()
    {
        [Energy] = static energy => ItemManager.AddPVPEnergy(energy, CollectEnergy.GiftCode),
        [Loadout] = static givenRun =>
        {
            LoadoutBoosters.RefundReservations();
            UILoadout.RestoreSavedRun(givenRun);
        },
        [UniverseEnergy] = static energy => UniverseXManager.AddXEnergy(energy, TransactionSource.UniX_Map, null),
        [RushFree] = RushState.AddBossRushFreeTurn,
        [RushCrystals] = static crystals =>
        {
            RushState.AddBossRushCrystalTurn(1);
            Wallet.RefundCrystals(crystals, MGUtils.NewId_FromRandomLong(), PaymentPurpose.BossRush.Source);
        },
        [RushVideo] = RushState.AddBossRushVideoTurn,
        [Tournament] = Wallet.RefundGold,
        [WorldBoss] = WorldBossTurns.Refund,
        [ClanBoss] = ClanBossFight.Refund,
        [ClanBossCrystals] = static crystals =>
            Wallet.RefundCrystals(crystals, MGUtils.NewId_FromRandomLong(), TransactionSource.None),
        [Card] = static kind =>
        {
            DailyChallenge card = DailyChallenge.Of((TypeChallenge)kind);
            card.Left = Math.Min(card.Turns, card.Left + 1);
            Wallet.RefundGold(card.Price.Gold);
            Wallet.RefundCrystals(card.Price.Crystals, MGUtils.NewId_FromRandomLong(), PaymentPurpose.Challenge.Source);
        },
        [FreeCard] = static kind =>
        {
            DailyChallenge card = DailyChallenge.Of((TypeChallenge)kind);
            card.Left = Math.Min(card.Turns, card.Left + 1);
            card.IsPaid = true;
        },
    };

    /// <summary>
    /// Adds a payment to those already recorded. Clan bosses use a key of their own, because older versions on other
    /// devices fail on kinds that they do not know.
    /// </summary>
    public static void AddPayment(string kind, int amount)
    {
        string key = kind is ClanBoss or ClanBossCrystals ? ClanKey : Key;
        MGEncryptedData.SetString(key, $"{MGEncryptedData.GetString(key)} {kind} {amount}".TrimStart());
    }

    public static void AddEnergy(int energy)
    {
        AddPayment(Energy, energy);
        AddPilotEnergy(energy);
    }

    /// <summary>Records the energy of the pilots on board. Each of them pays as much as the player.</summary>
    public static void AddPilotEnergy(int energy)
    {
        foreach (int pilot in ItemManager.PilotsAboard)
            AddPayment(Pilot + pilot, energy);
    }

    /// <summary>
    /// Clears the record when the battle starts, so that nothing is refunded. Boosters are settled only if this battle
    /// was entered from the loadout; otherwise they can still be returned.
    /// </summary>
    public static void MarkAsUsed()
    {
        if (TakeAll().Contains(Loadout))
            LoadoutBoosters.ClearReservations();
    }

    public static void Refund()
    {
        foreach (string[] payment in TakeAll().Chunk(2))
        {
            string kind = payment[0];
            int amount = int.Parse(payment[1]);
            if (kind.StartsWith(Pilot, StringComparison.Ordinal))
                PilotManager.RefundEnergy(int.Parse(kind[Pilot.Length..]), amount);
            else
                Refunds[kind](amount);
        }
    }

    /// <summary>Clears the record and returns its kinds and amounts in turn.</summary>
    static string[] TakeAll()
    {
        string paid = "";
        foreach (string key in new[] { Key, ClanKey }.Where(static key => MGEncryptedData.GetString(key) != ""))
        {
            paid += " " + MGEncryptedData.GetString(key);
            MGEncryptedData.SetString(key, "");
        }
        return paid.Split(' ', StringSplitOptions.RemoveEmptyEntries);
    }
}
