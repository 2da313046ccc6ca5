namespace Vantorix.Game;

/// <summary>
/// Records what the player has paid to enter a battle, including boosters. If the app ends before the battle has
/// started, the next visit to the home screen refunds it. Each payment has a kind and a detail, and the kind decides
/// what the detail means: usually an amount.
/// </summary>
static class PaidEntry
{
    // The payments are stored under these keys as text, such as "Energy 5 Pilot3 5".
    const string PaymentsKey = "PaidEntry";
    const string ClanPaymentsKey = "PaidEntryClan";

    // The kinds of payment. In the text, the number of the pilot follows "Pilot".
    const string Energy = "Energy";
    const string Pilot = "Pilot";

    /// <summary>Boosters. The detail is 1 if the player has given up a saved endless run for this battle.</summary>
    public const string Loadout = "Loadout";
    public const string UniverseEnergy = "UniverseEnergy";
    public const string RushFreeTurn = "RushFree";
    public const string RushCrystals = "RushCrystals";
    public const string RushFreeReward = "RushVideo";
    public const string Tournament = "Tournament";

    /// <summary>An attempt, or the seconds of the wait that were paid for instead.</summary>
    public const string WorldBoss = "WorldBoss";
    public const string ClanBoss = "ClanBoss";
    public const string ClanBossCrystals = "ClanBossCrystals";

    /// <summary>A turn of a daily challenge. The detail is the challenge's <see cref="ChallengePrize"/>.</summary>
    public const string ChallengeTurn = "Card";

    /// <summary>The same for a turn that did not cost anything.</summary>
    public const string FreeChallengeTurn = "FreeCard";

    /// <summary>For each kind, a function that receives the detail and gives back what was paid.</summary>
    static readonly Dictionary<string, Action<int>> RefundsByKind = new()
    {
        [Energy] = static energy => PlayerEnergy.Add(energy, EnergySource.GiftCode),
        [Loadout] = static givenRun =>
        {
            LoadoutBoosters.ReturnReserved();
            SavedEndlessRun.RestoreDiscarded(givenRun);
        },
        [UniverseEnergy] = static energy => UniverseXWallet.AddEnergy(energy, TransactionSource.UniX_Map, null),
        [RushFreeTurn] = BossRushState.AddFreeTurns,
        [RushCrystals] = static crystals =>
        {
            BossRushState.AddCrystalTurns(1);
            Wallet.RefundCrystals(crystals, BindingTokens.Create(), PaymentPurpose.BossRush.Source);
        },
        [RushFreeReward] = BossRushState.AddExtraFreeTurns,
        [Tournament] = Wallet.RefundGold,
        [WorldBoss] = WorldBossTurns.Refund,
        [ClanBoss] = ClanBossFight.Refund,
        [ClanBossCrystals] = static crystals =>
            Wallet.RefundCrystals(crystals, BindingTokens.Create(), TransactionSource.None),
        [ChallengeTurn] = static kind =>
        {
            DailyChallenge card = DailyChallenge.Of((ChallengePrize)kind);
            card.TurnsLeft = Math.Min(card.TurnsPerDay, card.TurnsLeft + 1);
            Wallet.RefundGold(card.Price.Gold);
            Wallet.RefundCrystals(card.Price.Crystals, BindingTokens.Create(), PaymentPurpose.Challenge.Source);
        },
        [FreeChallengeTurn] = static kind =>
        {
            DailyChallenge card = DailyChallenge.Of((ChallengePrize)kind);
            card.TurnsLeft = Math.Min(card.TurnsPerDay, card.TurnsLeft + 1);
            card.IsNextTurnPaid = true;
        },
    };

    /// <summary>
    /// Adds a payment to those already recorded. Clan bosses use a key of their own, because older versions on other
    /// devices fail on kinds that they do not know.
    /// </summary>
    public static void AddPayment(string kind, int detail)
    {
        string key = kind is ClanBoss or ClanBossCrystals ? ClanPaymentsKey : PaymentsKey;
        SaveData.SetString(key, $"{SaveData.GetString(key)} {kind} {detail}".TrimStart());
    }

    public static void AddEnergyPayment(int energy)
    {
        AddPayment(Energy, energy);
        AddPilotEnergyPayments(energy);
    }

    /// <summary>Records the energy of the pilots on board. Each of them pays as much as the player.</summary>
    public static void AddPilotEnergyPayments(int energy)
    {
        foreach (int pilot in PlayerEnergy.PilotsAboard)
            AddPayment(Pilot + pilot, energy);
    }

    /// <summary>
    /// Clears the record when the battle starts, so that nothing is refunded. Boosters are settled only if this battle
    /// was entered from the loadout; otherwise they can still be returned.
    /// </summary>
    public static void MarkAsUsed()
    {
        if (TakePayments().Any(static payment => payment.Kind == Loadout))
            LoadoutBoosters.ClearReservations();
    }

    /// <summary>Gives back everything that is recorded.</summary>
    public static void Refund()
    {
        foreach ((string kind, int detail) in TakePayments())
        {
            if (kind.StartsWith(Pilot, StringComparison.Ordinal))
                PilotManager.RefundEnergy(int.Parse(kind[Pilot.Length..]), detail);
            else
                RefundsByKind[kind](detail);
        }
    }

    /// <summary>Clears the record and returns what it contained.</summary>
    static (string Kind, int Detail)[] TakePayments()
    {
        string all = "";
        foreach (string key in new[] { PaymentsKey, ClanPaymentsKey })
        {
            string payments = SaveData.GetString(key);
            if (payments == "")
                continue;
            all += " " + payments;
            SaveData.SetString(key, "");
        }
        string[] words = all.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        return [.. words.Chunk(2).Select(static pair => (pair[0], int.Parse(pair[1])))];
    }
}
