namespace Vantorix.Game;

/// <summary>
/// The actions with chests, keys and parts of golden ships. Each of them pays and grants in a single step, without any
/// UI.
/// </summary>
public static class GoldenShipWorkshop
{
    public const int PiecesPerKey = 10;
    public const int MaxChestsAtOnce = 20;

    const GoldenShipKind GoldenType = GoldenShipKind.GOLDEN;

    /// <summary>The last ship is left out, because its parts cannot be granted.</summary>
    public const int ShipsWithParts = 13;

    static ProfileChangeLog? Log => ProfileChangeLog.IsEnabled ? ProfileChangeLog.Instance : null;

    public static int DifferentPartsOwned(int ship) =>
        Enumerable
            .Range(0, GoldenShipStock.PartsPerShip[ship])
            .Count(part => GoldenShipStock.OwnedPartCount(ship, part, GoldenType) > 0);

    public static int LevelOf(int ship) => GoldenShipStock.ShipLevel(ship, GoldenType);

    public static bool HasAllParts(int ship) => DifferentPartsOwned(ship) == GoldenShipStock.PartsPerShip[ship];

    public static bool CanBuild(int ship) => HasAllParts(ship) && LevelOf(ship) < GameNumbers.MaxGoldenShipLevel;

    /// <summary>Returns the ship, or another one that can be built if this one cannot.</summary>
    public static int FindBuildable(int ship) =>
        CanBuild(ship) ? ship : Enumerable.Range(0, ShipsWithParts).Where(CanBuild).DefaultIfEmpty(ship).First();

    public static int OpenableChests =>
        Math.Min(MaxChestsAtOnce, Math.Min(GoldenShipStock.ChestCount(GoldenType), GoldenShipStock.KeyCount()));

    public static int CraftableKeys => GoldenShipStock.KeyPieceCount() / PiecesPerKey;

    /// <summary>Whether there is something to open, make or build.</summary>
    public static bool HasNews =>
        OpenableChests > 0 || CraftableKeys > 0 || Enumerable.Range(0, ShipsWithParts).Any(CanBuild);

    /// <summary>Opens as many chests as possible. Each takes a key and holds one part.</summary>
    public static RewardList? OpenChests()
    {
        int count = OpenableChests;
        if (count == 0)
            return null;
        RewardList reward = new();
        GoldenShipStock.AddChests(-count, TransactionSource.Chest, reward.BindingToken, GoldenType);
        GoldenShipStock.AddKeys(-count, TransactionSource.Chest, reward.BindingToken);
        List<int> parts = [];
        for (int i = 0; i < count; i++)
        {
            RewardType part = DrawPart();
            reward.Grant(part, 1, TransactionSource.Chest);
            parts.Add((int)part);
        }
        QuestManager.Instance.AddDailyQuestProgress(QuestManager.OpenChest, count);
        QuestManager.Instance.AddWeeklyQuestProgress(QuestManager.OpenChest, count);
        GoldenShipHistory.Add(GoldenShipActionType.OpenChest, parts);
        Log?.LogGoldenChestOpened(ChestType.GoldenChest, ChestOpening.Normal, reward.BindingToken);
        SaveData.Save(false);
        return reward;
    }

    /// <summary>
    /// Draws a part. It has a 50% chance to belong to the owned ship closest to a complete set, and another 50% chance
    /// to be one that is missing. Ships at their last level get no parts while others can still grow.
    /// </summary>
    static RewardType DrawPart()
    {
        int ship = DrawShip();
        return DrawPartOf(ship, GameRandom.Fraction < 0.5f);
    }

    static int DrawShip()
    {
        int[] upgradable =
        [
            .. Enumerable.Range(0, ShipsWithParts).Where(static ship => LevelOf(ship) < GameNumbers.MaxGoldenShipLevel),
        ];
        int[] owned = [.. upgradable.Where(static ship => Ships.IsOwned(ship + 1))];
        if (owned.Length > 0 && GameRandom.Fraction < 0.5f)
            return owned.MaxBy(static ship => (float)DifferentPartsOwned(ship) / GoldenShipStock.PartsPerShip[ship]);
        return upgradable.Length > 0 ? GameRandom.Pick(upgradable) : GameRandom.Range(0, ShipsWithParts);
    }

    static RewardType DrawPartOf(int ship, bool prefersMissing)
    {
        int[] missing =
        [
            .. Enumerable
                .Range(0, GoldenShipStock.PartsPerShip[ship])
                .Where(part => GoldenShipStock.OwnedPartCount(ship, part, GoldenType) == 0),
        ];
        int part =
            prefersMissing && missing.Length > 0
                ? missing[GameRandom.Range(0, missing.Length)]
                : GameRandom.Range(0, GoldenShipStock.PartsPerShip[ship]);
        return GoldenShipStock.RewardOfPart(ship + 1, part + 1, GoldenType);
    }

    public static RewardList? CraftKeys()
    {
        int keys = CraftableKeys;
        if (keys == 0)
            return null;
        RewardList reward = new();
        GoldenShipStock.AddKeyPieces(-keys * PiecesPerKey, TransactionSource.HextechCraftKey, reward.BindingToken);
        reward.Grant(RewardType.HEXTECH_KEY, keys, TransactionSource.HextechCraftKey);
        Log?.LogGoldenShipKeyCrafted(reward.BindingToken);
        SaveData.Save(false);
        return reward;
    }

    /// <summary>Builds the golden ship from a set of parts. Each further set raises its level.</summary>
    public static bool TryBuild(int ship)
    {
        if (!CanBuild(ship))
            return false;
        string token = GameUtilities.NewActionToken();
        List<int> used = [];
        for (int part = 0; part < GoldenShipStock.PartsPerShip[ship]; part++)
        {
            GoldenShipStock.AddParts(ship, part, -1, TransactionSource.HextechCraftShip, token, GoldenType);
            used.Add(-(int)GoldenShipStock.RewardOfPart(ship + 1, part + 1, GoldenType));
        }
        GoldenShipStock.SetShipLevel(ship, LevelOf(ship) + 1, GoldenType);
        GoldenShipHistory.Add(GoldenShipActionType.BuildShip, used);
        Log?.LogGoldenShipCrafted(ship, GoldenType, token);
        PlayerState.RecalculateCombatPower(false, true);
        SaveData.Save(false);
        return true;
    }

    /// <summary>
    /// Merges two parts of a ship into one that is missing. Returns null if none is missing, because one of the two
    /// would just come back.
    /// </summary>
    public static RewardList? MergeParts(int ship, int first, int second)
    {
        bool hasBoth =
            GoldenShipStock.OwnedPartCount(ship, first, GoldenType) >= (first == second ? 2 : 1)
            && GoldenShipStock.OwnedPartCount(ship, second, GoldenType) >= 1;
        if (!hasBoth || HasAllParts(ship))
            return null;
        // Draw before removing the two parts, which could otherwise count as missing and come back.
        RewardType newPart = DrawPartOf(ship, prefersMissing: true);
        RewardList reward = new();
        foreach (int part in new[] { first, second })
            GoldenShipStock.AddParts(ship, part, -1, TransactionSource.HextechMerge, reward.BindingToken, GoldenType);
        reward.Grant(newPart, 1, TransactionSource.HextechMerge);
        int firstId = (int)GoldenShipStock.RewardOfPart(ship + 1, first + 1, GoldenType);
        int secondId = (int)GoldenShipStock.RewardOfPart(ship + 1, second + 1, GoldenType);
        Log?.LogGoldenShipPartsMerged([firstId, secondId], reward.BindingToken);
        GoldenShipHistory.Add(GoldenShipActionType.MergeParts, [(int)newPart, -firstId, -secondId]);
        SaveData.Save(false);
        return reward;
    }
}
