namespace Vantorix.Game;

/// <summary>
/// The actions with chests, keys and parts of golden ships. Each of them pays and grants in a single step, without any
/// UI.
/// </summary>
public static class HextechWorkshop
{
    public const int PiecesPerKey = 10;
    public const int MaxChestsAtOnce = 20;

    const TypeHextechShip Golden = TypeHextechShip.GOLDEN;

    /// <summary>The last ship is left out, because its parts cannot be granted.</summary>
    public const int ShipsWithParts = 13;

    static UpdateProfileBehaviour? Log => UpdateProfileBehaviour.ENABLED ? UpdateProfileBehaviour.instance : null;

    public static int PartsOwned(int ship) =>
        Enumerable
            .Range(0, HextechManager.totalPart[ship])
            .Count(part => HextechManager.GetHextechPart(ship, part, Golden) > 0);

    public static int Level(int ship) => HextechManager.GetHextechShipLv(ship, Golden);

    public static bool IsComplete(int ship) => PartsOwned(ship) == HextechManager.totalPart[ship];

    public static bool CanBuild(int ship) => IsComplete(ship) && Level(ship) < GameNumbers.MAX_GOLDEN_SHIP_LV;

    /// <summary>Returns the ship, or another one that can be built if this one cannot.</summary>
    public static int FindBuildable(int ship) =>
        CanBuild(ship) ? ship : Enumerable.Range(0, ShipsWithParts).Where(CanBuild).DefaultIfEmpty(ship).First();

    public static int OpenableChests =>
        Math.Min(MaxChestsAtOnce, Math.Min(HextechManager.GetHextechChest(Golden), HextechManager.GetHextechKey()));

    public static int CraftableKeys => HextechManager.GetHextechKeyPiece() / PiecesPerKey;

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
        HextechManager.AddHextechChest(-count, TransactionSource.Chest, reward.BindingToken, Golden);
        HextechManager.AddHextechKey(-count, TransactionSource.Chest, reward.BindingToken);
        List<int> parts = [];
        for (int i = 0; i < count; i++)
        {
            TypeRewardAll part = DrawPart();
            reward.Grant(part, 1, TransactionSource.Chest);
            parts.Add((int)part);
        }
        NewQuestManager.instance.AddDailyQuestProgress(NewQuestManager.OpenChest, count);
        NewQuestManager.instance.AddWeeklyQuestProgress(NewQuestManager.OpenChest, count);
        HextechHistory.Add(HextechHistoryType.OpenChest, parts);
        Log?.OnOpenChestSS(TypeChest.GoldenChest, TypeOpenChest.Normal, reward.BindingToken);
        MGEncryptedData.Save(false);
        return reward;
    }

    /// <summary>
    /// Draws a part. It has a 50% chance to belong to the owned ship closest to a complete set, and another 50% chance
    /// to be one that is missing. Ships at their last level get no parts while others can still grow.
    /// </summary>
    static TypeRewardAll DrawPart()
    {
        int ship = DrawShip();
        return DrawPartOf(ship, Rng.Value < 0.5f);
    }

    static int DrawShip()
    {
        int[] upgradable =
        [
            .. Enumerable.Range(0, ShipsWithParts).Where(static ship => Level(ship) < GameNumbers.MAX_GOLDEN_SHIP_LV),
        ];
        int[] owned = [.. upgradable.Where(static ship => Ships.IsOwned(ship + 1))];
        if (owned.Length > 0 && Rng.Value < 0.5f)
            return owned.MaxBy(static ship => (float)PartsOwned(ship) / HextechManager.totalPart[ship]);
        return upgradable.Length > 0 ? Rng.Pick(upgradable) : Rng.Range(0, ShipsWithParts);
    }

    static TypeRewardAll DrawPartOf(int ship, bool prefersMissing)
    {
        int[] missing =
        [
            .. Enumerable
                .Range(0, HextechManager.totalPart[ship])
                .Where(part => HextechManager.GetHextechPart(ship, part, Golden) == 0),
        ];
        int part =
            prefersMissing && missing.Length > 0
                ? missing[Rng.Range(0, missing.Length)]
                : Rng.Range(0, HextechManager.totalPart[ship]);
        return HextechManager.GetShipPartEnum(ship + 1, part + 1, Golden);
    }

    public static RewardList? MakeKeys()
    {
        int keys = CraftableKeys;
        if (keys == 0)
            return null;
        RewardList reward = new();
        HextechManager.AddHextechKeyPiece(-keys * PiecesPerKey, TransactionSource.HextechCraftKey, reward.BindingToken);
        reward.Grant(TypeRewardAll.HEXTECH_KEY, keys, TransactionSource.HextechCraftKey);
        Log?.OnHextechCraftKey(reward.BindingToken);
        MGEncryptedData.Save(false);
        return reward;
    }

    /// <summary>Builds the golden ship from a set of parts. Each further set raises its level.</summary>
    public static bool TryBuild(int ship)
    {
        if (!CanBuild(ship))
            return false;
        string token = MGUtils.NewId_FromRandomLong();
        List<int> used = [];
        for (int part = 0; part < HextechManager.totalPart[ship]; part++)
        {
            HextechManager.AddHextechPart(ship, part, -1, TransactionSource.HextechCraftShip, token, Golden);
            used.Add(-(int)HextechManager.GetShipPartEnum(ship + 1, part + 1, Golden));
        }
        HextechManager.SetRawShipLv(ship, Level(ship) + 1, Golden);
        HextechHistory.Add(HextechHistoryType.CraftShip, used);
        Log?.OnHextechCraftShip(ship, Golden, token);
        ItemManager.UpdateCP(false, true);
        MGEncryptedData.Save(false);
        return true;
    }

    /// <summary>
    /// Merges two parts of a ship into one that is missing. Returns null if none is missing, because one of the two
    /// would just come back.
    /// </summary>
    public static RewardList? Merge(int ship, int first, int second)
    {
        bool hasBoth =
            HextechManager.GetHextechPart(ship, first, Golden) >= (first == second ? 2 : 1)
            && HextechManager.GetHextechPart(ship, second, Golden) >= 1;
        if (!hasBoth || IsComplete(ship))
            return null;
        // Draw before removing the two parts, which could otherwise count as missing and come back.
        TypeRewardAll newPart = DrawPartOf(ship, prefersMissing: true);
        RewardList reward = new();
        foreach (int part in new[] { first, second })
            HextechManager.AddHextechPart(ship, part, -1, TransactionSource.HextechMerge, reward.BindingToken, Golden);
        reward.Grant(newPart, 1, TransactionSource.HextechMerge);
        int firstId = (int)HextechManager.GetShipPartEnum(ship + 1, first + 1, Golden);
        int secondId = (int)HextechManager.GetShipPartEnum(ship + 1, second + 1, Golden);
        Log?.OnHextechMergePart([firstId, secondId], reward.BindingToken);
        HextechHistory.Add(HextechHistoryType.MergePart, [(int)newPart, -firstId, -secondId]);
        MGEncryptedData.Save(false);
        return reward;
    }
}
