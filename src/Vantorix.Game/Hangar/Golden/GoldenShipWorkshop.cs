namespace Vantorix.Game;

/// <summary>
/// The actions with chests, keys and parts of golden ships, without any UI. Each pays and grants in a single step.
/// </summary>
public static class GoldenShipWorkshop
{
    public const int PiecesPerKey = 10;
    public const int MaxChestsAtOnce = 20;

    /// <summary>The last ship is left out, because its parts cannot be granted.</summary>
    public const int ShipsWithParts = 13;

    static ProfileChangeLog? Log => ProfileChangeLog.IsEnabled ? ProfileChangeLog.Instance : null;

    public static int CountDifferentParts(int ship) =>
        Enumerable
            .Range(1, GoldenShipStock.PartsPerShip[ship])
            .Count(part => GoldenShipStock.GetOwnedPartCount(ship, part) > 0);

    public static int GetLevel(int ship) => GoldenShipStock.GetShipLevel(ship);

    public static bool HasAllParts(int ship) => CountDifferentParts(ship) == GoldenShipStock.PartsPerShip[ship];

    public static bool CanBuild(int ship) => HasAllParts(ship) && GetLevel(ship) < GameNumbers.MaxGoldenShipLevel;

    /// <summary>
    /// Returns the preferred ship, unless only others can be built. Then it returns the first of them.
    /// </summary>
    public static int FindBuildable(int preferredShip)
    {
        if (CanBuild(preferredShip))
            return preferredShip;
        return Enumerable.Range(1, ShipsWithParts).Where(CanBuild).DefaultIfEmpty(preferredShip).First();
    }

    public static int OpenableChests =>
        Math.Min(MaxChestsAtOnce, Math.Min(GoldenShipStock.GetChestCount(), GoldenShipStock.GetKeyCount()));

    public static int CraftableKeys => GoldenShipStock.GetKeyPieceCount() / PiecesPerKey;

    /// <summary>Whether there is something to open, make or build.</summary>
    public static bool HasNews =>
        OpenableChests > 0 || CraftableKeys > 0 || Enumerable.Range(1, ShipsWithParts).Any(CanBuild);

    /// <summary>
    /// Opens as many chests as possible. Each takes a key and holds one part. Returns null if none can be opened.
    /// </summary>
    public static RewardList? OpenChests()
    {
        int count = OpenableChests;
        if (count == 0)
            return null;
        RewardList rewards = new();
        GoldenShipStock.AddChests(-count, TransactionSource.Chest, rewards.BindingToken);
        GoldenShipStock.AddKeys(-count, TransactionSource.Chest, rewards.BindingToken);
        List<int> parts = [];
        for (int i = 0; i < count; i++)
        {
            RewardType part = PickPart();
            rewards.Grant(part, 1, TransactionSource.Chest);
            parts.Add((int)part);
        }
        QuestManager.Instance.AddDailyQuestProgress(DailyQuest.OpenChest, count);
        QuestManager.Instance.AddWeeklyQuestProgress(WeeklyQuest.OpenChests, count);
        GoldenShipHistory.Add(GoldenShipActionType.OpenChest, parts);
        Log?.LogGoldenChestOpened(ChestType.GoldenChest, ChestOpening.Normal, rewards.BindingToken);
        SaveData.Save();
        return rewards;
    }

    static RewardType PickPart()
    {
        int ship = PickShip();
        bool prefersMissing = GameRandom.Fraction < 0.5f;
        return PickShipPart(ship, prefersMissing);
    }

    /// <summary>
    /// Draws a ship. In half of the cases, it is the owned ship closest to a complete set. Ships at their last level
    /// are left out while others can still grow.
    /// </summary>
    static int PickShip()
    {
        int[] upgradable =
        [
            .. Enumerable
                .Range(1, ShipsWithParts)
                .Where(static ship => GetLevel(ship) < GameNumbers.MaxGoldenShipLevel),
        ];
        int[] owned = [.. upgradable.Where(static ship => Ships.IsOwned(ship))];
        if (owned.Length > 0 && GameRandom.Fraction < 0.5f)
            return owned.MaxBy(static ship => (float)CountDifferentParts(ship) / GoldenShipStock.PartsPerShip[ship]);
        return upgradable.Length > 0 ? GameRandom.Pick(upgradable) : GameRandom.Range(1, ShipsWithParts + 1);
    }

    /// <summary>Draws a part of this ship, if preferred one that the player lacks.</summary>
    static RewardType PickShipPart(int ship, bool prefersMissing)
    {
        int partCount = GoldenShipStock.PartsPerShip[ship];
        int[] missing =
        [
            .. Enumerable.Range(1, partCount).Where(part => GoldenShipStock.GetOwnedPartCount(ship, part) == 0),
        ];
        int drawnPart =
            prefersMissing && missing.Length > 0
                ? missing[GameRandom.Range(0, missing.Length)]
                : GameRandom.Range(1, partCount + 1);
        return NumberedRewards.FindGoldenShipPart(ship, drawnPart);
    }

    /// <summary>Makes as many keys as possible. Returns null if there are not enough pieces for one.</summary>
    public static RewardList? CraftKeys()
    {
        int keys = CraftableKeys;
        if (keys == 0)
            return null;
        RewardList rewards = new();
        GoldenShipStock.AddKeyPieces(-keys * PiecesPerKey, TransactionSource.HextechCraftKey, rewards.BindingToken);
        rewards.Grant(RewardType.GoldenKey, keys, TransactionSource.HextechCraftKey);
        Log?.LogGoldenShipKeyCrafted(rewards.BindingToken);
        SaveData.Save();
        return rewards;
    }

    /// <summary>Builds the golden ship from a set of parts. Each further set raises its level.</summary>
    public static bool TryBuild(int ship)
    {
        if (!CanBuild(ship))
            return false;
        string token = BindingTokens.Create();
        List<int> usedParts = [];
        for (int part = 1; part <= GoldenShipStock.PartsPerShip[ship]; part++)
        {
            GoldenShipStock.AddParts(ship, part, -1, TransactionSource.HextechCraftShip, token);
            // The history marks used parts by a negative id.
            usedParts.Add(-(int)NumberedRewards.FindGoldenShipPart(ship, part));
        }
        GoldenShipStock.SetShipLevel(ship, GetLevel(ship) + 1);
        GoldenShipHistory.Add(GoldenShipActionType.BuildShip, usedParts);
        Log?.LogGoldenShipCrafted(ship, token);
        CombatPowerCalculator.Recalculate(saveToCloud: true);
        SaveData.Save();
        return true;
    }

    /// <summary>
    /// Merges two parts of a ship into one that the player lacks. Returns null if the player does not have both parts,
    /// or already has all parts of the ship.
    /// </summary>
    public static RewardList? MergeParts(int ship, int first, int second)
    {
        int firstCount = GoldenShipStock.GetOwnedPartCount(ship, first);
        int secondCount = GoldenShipStock.GetOwnedPartCount(ship, second);
        bool hasBoth = first == second ? firstCount >= 2 : firstCount >= 1 && secondCount >= 1;
        if (!hasBoth || HasAllParts(ship))
            return null;
        // Draw before removing the two parts, which could otherwise count as missing and come back.
        RewardType newPart = PickShipPart(ship, prefersMissing: true);
        RewardList rewards = new();
        string token = rewards.BindingToken;
        GoldenShipStock.AddParts(ship, first, -1, TransactionSource.HextechMerge, token);
        GoldenShipStock.AddParts(ship, second, -1, TransactionSource.HextechMerge, token);
        rewards.Grant(newPart, 1, TransactionSource.HextechMerge);
        int firstId = (int)NumberedRewards.FindGoldenShipPart(ship, first);
        int secondId = (int)NumberedRewards.FindGoldenShipPart(ship, second);
        Log?.LogGoldenShipPartsMerged([firstId, secondId], rewards.BindingToken);
        GoldenShipHistory.Add(GoldenShipActionType.MergeParts, [(int)newPart, -firstId, -secondId]);
        SaveData.Save();
        return rewards;
    }
}
