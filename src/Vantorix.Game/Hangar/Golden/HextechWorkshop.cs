namespace Vantorix.Game;

/// <summary>
/// What can be done with chests, keys and parts of golden ships. Each action is paid and granted in one go and goes into the
/// history; nothing here is shown.
/// </summary>
public static class HextechWorkshop
{
    public const int PiecesOfKey = 10, MostChests = 20;

    const TypeHextechShip Golden = TypeHextechShip.GOLDEN;

    /// <summary>Parts of the last ship cannot be granted.</summary>
    public const int ShipsWithParts = 13;

    static UpdateProfileBehaviour? Log => UpdateProfileBehaviour.ENABLED ? UpdateProfileBehaviour.instance : null;

    public static int PartsOwned(int ship) => Enumerable.Range(0, HextechManager.totalPart[ship]).Count(part => HextechManager.GetHextechPart(ship, part, Golden) > 0);

    public static int Level(int ship) => HextechManager.GetHextechShipLv(ship, Golden);

    public static bool IsComplete(int ship) => PartsOwned(ship) == HextechManager.totalPart[ship];

    public static bool CanBuild(int ship) => IsComplete(ship) && Level(ship) < GameNumbers.MAX_GOLDEN_SHIP_LV;

    /// <summary>That ship, or in its place one of which all parts are there.</summary>
    public static int Buildable(int ship) => CanBuild(ship) ? ship : Enumerable.Range(0, ShipsWithParts).Where(CanBuild).DefaultIfEmpty(ship).First();

    public static int Openable => Math.Min(MostChests, Math.Min(HextechManager.GetHextechChest(Golden), HextechManager.GetHextechKey()));

    public static int KeysToMake => HextechManager.GetHextechKeyPiece() / PiecesOfKey;

    /// <summary>Something can be opened, made or built.</summary>
    public static bool HasNews => Openable > 0 || KeysToMake > 0 || Enumerable.Range(0, ShipsWithParts).Any(CanBuild);

    /// <summary>Every chest takes a key and holds one part.</summary>
    public static RewardList? OpenChests()
    {
        int count = Openable;
        if (count == 0)
            return null;
        RewardList found = new();
        HextechManager.AddHextechChest(-count, TransactionSource.Chest, found.BindingToken, Golden);
        HextechManager.AddHextechKey(-count, TransactionSource.Chest, found.BindingToken);
        List<int> parts = [];
        for (int i = 0; i < count; i++)
        {
            TypeRewardAll part = Draw();
            found.Grant(part, 1, TransactionSource.Chest);
            parts.Add((int)part);
        }
        NewQuestManager.instance.AddDailyQuestProgress(NewQuestManager.OpenChest, count);
        NewQuestManager.instance.AddWeeklyQuestProgress(NewQuestManager.OpenChest, count);
        HextechHistory.Add(HextechHistoryType.OpenChest, parts);
        Log?.OnOpenChestSS(TypeChest.GoldenChest, TypeOpenChest.Normal, found.BindingToken);
        MGEncryptedData.Save(false);
        return found;
    }

    /// <summary>Half of the time the ship that is nearest to its end, and half of the time a part that it lacks. A ship at its last level needs none while another can still grow.</summary>
    static TypeRewardAll Draw()
    {
        int[] growing = [.. Enumerable.Range(0, ShipsWithParts).Where(static ship => Level(ship) < GameNumbers.MAX_GOLDEN_SHIP_LV)], open = [.. growing.Where(static ship => Ships.IsOwned(ship + 1))];
        int ship = open.Length > 0 && Rng.Value < 0.5f ? open.MaxBy(static ship => (float)PartsOwned(ship) / HextechManager.totalPart[ship])
            : growing.Length > 0 ? Rng.Pick(growing) : Rng.Range(0, ShipsWithParts);
        return PartOf(ship, Rng.Value < 0.5f);
    }

    static TypeRewardAll PartOf(int ship, bool isMissing)
    {
        int[] missing = [.. Enumerable.Range(0, HextechManager.totalPart[ship]).Where(part => HextechManager.GetHextechPart(ship, part, Golden) == 0)];
        int part = isMissing && missing.Length > 0 ? missing[Rng.Range(0, missing.Length)] : Rng.Range(0, HextechManager.totalPart[ship]);
        return HextechManager.GetShipPartEnum(ship + 1, part + 1, Golden);
    }

    public static RewardList? MakeKeys()
    {
        int keys = KeysToMake;
        if (keys == 0)
            return null;
        RewardList made = new();
        HextechManager.AddHextechKeyPiece(-keys * PiecesOfKey, TransactionSource.HextechCraftKey, made.BindingToken);
        made.Grant(TypeRewardAll.HEXTECH_KEY, keys, TransactionSource.HextechCraftKey);
        Log?.OnHextechCraftKey(made.BindingToken);
        MGEncryptedData.Save(false);
        return made;
    }

    /// <summary>A set of parts builds the golden ship, and every further set raises it.</summary>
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

    /// <summary>Two parts of a ship become one that it lacks: where none is lacking, one of the two would come back. The same part twice needs two of it.</summary>
    public static RewardList? Merge(int ship, int first, int second)
    {
        bool hasBoth = HextechManager.GetHextechPart(ship, first, Golden) >= (first == second ? 2 : 1) && HextechManager.GetHextechPart(ship, second, Golden) >= 1;
        if (!hasBoth || IsComplete(ship))
            return null;
        // Drawn before the two are gone: neither of them comes back in place of a missing one.
        TypeRewardAll gained = PartOf(ship, isMissing: true);
        RewardList made = new();
        foreach (int part in new[] { first, second })
            HextechManager.AddHextechPart(ship, part, -1, TransactionSource.HextechMerge, made.BindingToken, Golden);
        made.Grant(gained, 1, TransactionSource.HextechMerge);
        Log?.OnHextechMergePart([.. new[] { first, second }.Select(part => (int)HextechManager.GetShipPartEnum(ship + 1, part + 1, Golden))], made.BindingToken);
        HextechHistory.Add(HextechHistoryType.MergePart,
            [(int)gained, -(int)HextechManager.GetShipPartEnum(ship + 1, first + 1, Golden), -(int)HextechManager.GetShipPartEnum(ship + 1, second + 1, Golden)]);
        MGEncryptedData.Save(false);
        return made;
    }
}
