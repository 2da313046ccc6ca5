namespace Vantorix.Game;

/// <summary>
/// Records what the player has paid to enter a battle, including boosters. If the app ends before the battle has
/// started, the next visit to the home screen refunds it. The payments are stored as text, such as "Energy 5 Pilot3 5":
/// each has a kind and a number.
/// </summary>
static class PaidEntry
{
    const string PaymentsKey = "PaidEntry";
    const string ClanPaymentsKey = "PaidEntryClan";

    /// <summary>The number of the pilot follows this word. The pilot has paid energy.</summary>
    const string PilotPrefix = "Pilot";

    /// <summary>A kind of payment.</summary>
    /// <param name="Name">Its name in the stored text.</param>
    /// <param name="Refund">Gives back what was paid. It receives the number that was stored with the payment.</param>
    internal sealed record Kind(string Name, Action<int> Refund);

    static readonly Dictionary<string, Kind> KindsByName = [];

    static Kind Create(string name, Action<int> refund) => KindsByName[name] = new Kind(name, refund);

    static readonly Kind Energy = Create("Energy", static energy => PlayerEnergy.Add(energy, EnergySource.GiftCode));

    /// <summary>Boosters. The number is 1 if the player has given up a saved endless run for this battle.</summary>
    public static readonly Kind Loadout = Create(
        "Loadout",
        static discardedRuns =>
        {
            LoadoutBoosters.RecoverAfterCrash();
            if (discardedRuns > 0)
                SavedEndlessRun.Exists = true;
        }
    );

    public static readonly Kind UniverseEnergy = Create(
        "UniverseEnergy",
        static energy => UniverseXWallet.AddEnergy(energy, TransactionSource.UniX_Map, null)
    );

    public static readonly Kind RushFreeTurn = Create("RushFree", BossRushState.AddFreeTurns);

    /// <summary>The crystals for a turn of the boss rush.</summary>
    public static readonly Kind RushCrystals = Create(
        "RushCrystals",
        static crystals =>
        {
            BossRushState.AddCrystalTurns(1);
            Wallet.RefundCrystals(crystals, BindingTokens.Create(), PaymentPurpose.BossRush.Source);
        }
    );

    /// <summary>An extra free turn of the boss rush, which counts as a free reward.</summary>
    public static readonly Kind RushFreeReward = Create("RushVideo", BossRushState.AddExtraFreeTurns);

    /// <summary>The gold for a tournament.</summary>
    public static readonly Kind Tournament = Create("Tournament", Wallet.RefundGold);

    /// <summary>The seconds of the wait that were paid for; 0 if the player has used a turn.</summary>
    public static readonly Kind WorldBoss = Create("WorldBoss", WorldBossTurns.Refund);

    /// <summary>The number of the fight against the clan boss.</summary>
    public static readonly Kind ClanBoss = Create("ClanBoss", ClanBossFight.Refund);

    public static readonly Kind ClanBossCrystals = Create(
        "ClanBossCrystals",
        static crystals => Wallet.RefundCrystals(crystals, BindingTokens.Create(), TransactionSource.None)
    );

    /// <summary>A turn of a daily challenge. The number is the challenge's <see cref="ChallengePrize"/>.</summary>
    public static readonly Kind ChallengeTurn = Create(
        "Card",
        static prize =>
        {
            DailyChallenge challenge = ReturnChallengeTurn(prize);
            Wallet.RefundGold(challenge.Price.Gold);
            Wallet.RefundCrystals(challenge.Price.Crystals, BindingTokens.Create(), PaymentPurpose.Challenge.Source);
        }
    );

    /// <summary>The same for a turn that did not cost anything.</summary>
    public static readonly Kind FreeChallengeTurn = Create(
        "FreeCard",
        static prize => ReturnChallengeTurn(prize).HasFreeTurnLeft = true
    );

    static DailyChallenge ReturnChallengeTurn(int prize)
    {
        DailyChallenge challenge = DailyChallenge.Of((ChallengePrize)prize);
        challenge.TurnsLeft = Math.Min(challenge.TurnsPerDay, challenge.TurnsLeft + 1);
        return challenge;
    }

    /// <summary>
    /// Adds a payment to those already recorded. Clan bosses use a key of their own, because older versions on other
    /// devices fail on kinds that they do not know.
    /// </summary>
    /// <param name="number">Usually the amount that was paid. The descriptions of the kinds tell the others.</param>
    public static void AddPayment(Kind kind, int number) =>
        AddPayment(kind == ClanBoss || kind == ClanBossCrystals ? ClanPaymentsKey : PaymentsKey, kind.Name, number);

    static void AddPayment(string key, string kind, int number) =>
        SaveData.SetString(key, $"{SaveData.GetString(key)} {kind} {number}".TrimStart());

    public static void AddEnergyPayment(int energy)
    {
        AddPayment(Energy, energy);
        AddPilotEnergyPayments(energy);
    }

    /// <summary>Records the energy of the pilots on board. Each of them pays as much as the player.</summary>
    public static void AddPilotEnergyPayments(int energy)
    {
        foreach (int pilot in PlayerEnergy.PilotsAboard)
            AddPayment(PaymentsKey, PilotPrefix + pilot, energy);
    }

    /// <summary>
    /// Clears the record when the battle starts, so that nothing is refunded. Boosters are settled only if this battle
    /// was entered from the loadout; otherwise they can still be returned.
    /// </summary>
    public static void MarkAsUsed()
    {
        if (TakePayments().Any(static payment => payment.Kind == Loadout.Name))
            LoadoutBoosters.ForgetReservations();
    }

    /// <summary>Gives back everything that is recorded.</summary>
    public static void Refund()
    {
        foreach ((string kind, int number) in TakePayments())
        {
            if (kind.StartsWith(PilotPrefix, StringComparison.Ordinal))
                PilotManager.RefundEnergy(pilot: int.Parse(kind[PilotPrefix.Length..]), energy: number);
            else
                KindsByName[kind].Refund(number);
        }
    }

    /// <summary>Clears the record and returns what it contained.</summary>
    static (string Kind, int Number)[] TakePayments()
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
