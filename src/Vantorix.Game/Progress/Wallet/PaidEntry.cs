namespace Vantorix.Game;

/// <summary>
/// What the way into a battle has cost, boosters included. Until the battle stands, a program that ends takes it along; the next visit
/// home gives it back.
/// </summary>
static class PaidEntry
{
    const string Key = "PaidEntry", ClanKey = "PaidEntryClan", Energy = "Energy", Pilot = "Pilot";

    public const string Loadout = "Loadout", UniverseEnergy = "UniverseEnergy", RushFree = "RushFree", RushCrystals = "RushCrystals", RushVideo = "RushVideo",
        Tournament = "Tournament", WorldBoss = "WorldBoss", ClanBoss = "ClanBoss", ClanBossCrystals = "ClanBossCrystals", Card = "Card", FreeCard = "FreeCard";

    static readonly Dictionary<string, Action<int>> Back = new()
    {
        [Energy] = static energy => ItemManager.AddPVPEnergy(energy, CollectEnergy.GiftCode),
        [Loadout] = static givenRun =>
        {
            LoadoutBoosters.Recover();
            UILoadout.TakeBackRun(givenRun);
        },
        [UniverseEnergy] = static energy => UniverseXManager.AddXEnergy(energy, TransactionSource.UniX_Map, null),
        [RushFree] = RushState.AddBossRushFreeTurn,
        [RushCrystals] = static crystals =>
        {
            RushState.AddBossRushCrystalTurn(1);
            Wallet.GiveBackCrystals(crystals, MGUtils.NewId_FromRandomLong(), Spending.BossRush.Source);
        },
        [RushVideo] = RushState.AddBossRushVideoTurn,
        [Tournament] = Wallet.GiveBack,
        [WorldBoss] = WorldBossTurns.GiveBack,
        [ClanBoss] = ClanBossFight.GiveBack,
        [ClanBossCrystals] = static crystals => Wallet.GiveBackCrystals(crystals, MGUtils.NewId_FromRandomLong(), TransactionSource.None),
        [Card] = static kind =>
        {
            DailyChallenge card = DailyChallenge.Of((TypeChallenge)kind);
            card.Left = Math.Min(card.Turns, card.Left + 1);
            Wallet.GiveBack(card.Price.Gold);
            Wallet.GiveBackCrystals(card.Price.Crystals, MGUtils.NewId_FromRandomLong(), Spending.Challenge.Source);
        },
        [FreeCard] = static kind =>
        {
            DailyChallenge card = DailyChallenge.Of((TypeChallenge)kind);
            (card.Left, card.IsPaid) = (Math.Min(card.Turns, card.Left + 1), true);
        },
    };

    /// <summary>Beside what this way has cost already. An older version on another device stumbles over kinds that it does not know.</summary>
    public static void Note(string kind, int amount)
    {
        string key = kind is ClanBoss or ClanBossCrystals ? ClanKey : Key;
        MGEncryptedData.SetString(key, $"{MGEncryptedData.GetString(key)} {kind} {amount}".TrimStart());
    }

    public static void NoteEnergy(int energy)
    {
        Note(Energy, energy);
        NotePilots(energy);
    }

    /// <summary>Whoever came along has paid as much as the player.</summary>
    public static void NotePilots(int energy)
    {
        foreach (int pilot in ItemManager.PilotsAboard)
            Note(Pilot + pilot, energy);
    }

    /// <summary>The battle is there: nothing of it comes back. What still lies in a loadout that led elsewhere does.</summary>
    public static void Use()
    {
        if (Take().Contains(Loadout))
            LoadoutBoosters.Settle();
    }

    public static void GiveBack()
    {
        foreach (string[] part in Take().Chunk(2))
        {
            int amount = int.Parse(part[1]);
            if (part[0].StartsWith(Pilot, StringComparison.Ordinal))
                PilotManager.GiveBackEnergy(int.Parse(part[0][Pilot.Length..]), amount);
            else
                Back[part[0]](amount);
        }
    }

    /// <summary>Each kind and its amount.</summary>
    static string[] Take()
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
