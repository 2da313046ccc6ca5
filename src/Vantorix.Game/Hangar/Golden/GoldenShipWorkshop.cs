namespace Vantorix.Game;

/// <summary>
/// The actions with chests, keys and parts of golden ships. Each of them pays and grants in a single step, without any
/// UI. Ships and parts are given by their index.
/// </summary>
public static class GoldenShipWorkshop
{
    public const int PiecesPerKey = 10;
    public const int MaxChestsAtOnce = 20;

    /// <summary>The last ship is left out, because its parts cannot be granted.</summary>
    public const int ShipsWithParts = 13;

    static ProfileChangeLog? Log => ProfileChangeLog.IsEnabled ? ProfileChangeLog.Instance : null;

    public static int CountDifferentParts(int shipIndex) =>
        Enumerable
            .Range(0, GoldenShipStock.PartsPerShip[shipIndex])
            .Count(part => GoldenShipStock.GetOwnedPartCount(shipIndex, part) > 0);

    public static int GetLevel(int shipIndex) => GoldenShipStock.GetShipLevel(shipIndex);

    public static bool HasAllParts(int shipIndex) =>
        CountDifferentParts(shipIndex) == GoldenShipStock.PartsPerShip[shipIndex];

    public static bool CanBuild(int shipIndex) =>
        HasAllParts(shipIndex) && GetLevel(shipIndex) < GameNumbers.MaxGoldenShipLevel;

    /// <summary>
    /// Returns the preferred ship, unless only others can be built. Then it returns the first of them.
    /// </summary>
    public static int FindBuildable(int preferredShip)
    {
        if (CanBuild(preferredShip))
            return preferredShip;
        return Enumerable.Range(0, ShipsWithParts).Where(CanBuild).DefaultIfEmpty(preferredShip).First();
    }

    public static int OpenableChests =>
        Math.Min(MaxChestsAtOnce, Math.Min(GoldenShipStock.GetChestCount(), GoldenShipStock.GetKeyCount()));

    public static int CraftableKeys => GoldenShipStock.GetKeyPieceCount() / PiecesPerKey;

    /// <summary>Whether there is something to open, make or build.</summary>
    public static bool HasNews =>
        OpenableChests > 0 || CraftableKeys > 0 || Enumerable.Range(0, ShipsWithParts).Any(CanBuild);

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
        QuestManager.Instance.AddDailyQuestProgress(QuestManager.OpenChest, count);
        QuestManager.Instance.AddWeeklyQuestProgress(QuestManager.OpenChest, count);
        GoldenShipHistory.Add(GoldenShipActionType.OpenChest, parts);
        Log?.LogGoldenChestOpened(ChestType.GoldenChest, ChestOpening.Normal, rewards.BindingToken);
        SaveData.Save();
        return rewards;
    }

    static RewardType PickPart()
    {
        int shipIndex = PickShip();
        bool prefersMissing = GameRandom.Fraction < 0.5f;
        return PickShipPart(shipIndex, prefersMissing);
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
                .Range(0, ShipsWithParts)
                .Where(static ship => GetLevel(ship) < GameNumbers.MaxGoldenShipLevel),
        ];
        int[] owned = [.. upgradable.Where(static ship => Ships.IsOwned(ship + 1))];
        if (owned.Length > 0 && GameRandom.Fraction < 0.5f)
            return owned.MaxBy(static ship => (float)CountDifferentParts(ship) / GoldenShipStock.PartsPerShip[ship]);
        return upgradable.Length > 0 ? GameRandom.Pick(upgradable) : GameRandom.Range(0, ShipsWithParts);
    }

    /// <summary>Draws a part of this ship, if preferred one that the player lacks.</summary>
    static RewardType PickShipPart(int shipIndex, bool prefersMissing)
    {
        int partCount = GoldenShipStock.PartsPerShip[shipIndex];
        int[] missing =
        [
            .. Enumerable.Range(0, partCount).Where(part => GoldenShipStock.GetOwnedPartCount(shipIndex, part) == 0),
        ];
        int drawnPart =
            prefersMissing && missing.Length > 0
                ? missing[GameRandom.Range(0, missing.Length)]
                : GameRandom.Range(0, partCount);
        return GetPartReward(shipIndex, drawnPart);
    }

    static RewardType GetPartReward(int shipIndex, int partIndex) =>
        NumberedRewards.FindGoldenShipPart(shipIndex + 1, partIndex + 1);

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
    public static bool TryBuild(int shipIndex)
    {
        if (!CanBuild(shipIndex))
            return false;
        string token = BindingTokens.Create();
        List<int> usedParts = [];
        for (int part = 0; part < GoldenShipStock.PartsPerShip[shipIndex]; part++)
        {
            GoldenShipStock.AddParts(shipIndex, part, -1, TransactionSource.HextechCraftShip, token);
            usedParts.Add(-(int)GetPartReward(shipIndex, part));
        }
        GoldenShipStock.SetShipLevel(shipIndex, GetLevel(shipIndex) + 1);
        GoldenShipHistory.Add(GoldenShipActionType.BuildShip, usedParts);
        Log?.LogGoldenShipCrafted(shipIndex, token);
        CombatPowerCalculator.Recalculate(saveToCloud: true);
        SaveData.Save();
        return true;
    }

    /// <summary>
    /// Merges two parts of a ship into one that the player lacks. Returns null if the player does not have both parts,
    /// or already has all parts of the ship.
    /// </summary>
    public static RewardList? MergeParts(int shipIndex, int first, int second)
    {
        int firstCount = GoldenShipStock.GetOwnedPartCount(shipIndex, first);
        int secondCount = GoldenShipStock.GetOwnedPartCount(shipIndex, second);
        bool hasBoth = first == second ? firstCount >= 2 : firstCount >= 1 && secondCount >= 1;
        if (!hasBoth || HasAllParts(shipIndex))
            return null;
        // Draw before removing the two parts, which could otherwise count as missing and come back.
        RewardType newPart = PickShipPart(shipIndex, prefersMissing: true);
        RewardList rewards = new();
        string token = rewards.BindingToken;
        GoldenShipStock.AddParts(shipIndex, first, -1, TransactionSource.HextechMerge, token);
        GoldenShipStock.AddParts(shipIndex, second, -1, TransactionSource.HextechMerge, token);
        rewards.Grant(newPart, 1, TransactionSource.HextechMerge);
        int firstId = (int)GetPartReward(shipIndex, first);
        int secondId = (int)GetPartReward(shipIndex, second);
        Log?.LogGoldenShipPartsMerged([firstId, secondId], rewards.BindingToken);
        GoldenShipHistory.Add(GoldenShipActionType.MergeParts, [(int)newPart, -firstId, -secondId]);
        SaveData.Save();
        return rewards;
    }
}
