namespace Vantorix.Game;

/// <summary>
/// A list of quests that is reset regularly. Claimed quests give points, and the points unlock five chests.
/// </summary>
public sealed class QuestBoard(string table, string[] counts, string progressKey, string claimKey, string chestKey)
{
    /// <summary>Points needed for each chest.</summary>
    public static readonly int[] PointsByChest = [20, 40, 60, 80, 100];

    QuestTable? cachedTable;

    /// <summary>The quests in the order of the numbers under which their progress is stored.</summary>
    public QuestTable Table => cachedTable ??= ReadTable();

    QuestTable ReadTable()
    {
        QuestTable quests = Assets.LoadShared<QuestTable>("Quests/" + table)!;
        quests.Quests =
        [
            .. NumberedRows.InOrder(quests.Quests, quest => QuestNumberOf(quest.CounterName), $"Quests/{table}.xml"),
        ];
        return quests;
    }

    int QuestNumberOf(string counter) =>
        Array.IndexOf(counts, counter) is >= 0 and var number
            ? number
            : throw new FormatException($"Quests/{table}.xml: unknown value \"{counter}\" for counts");

    public int GetProgress(int quest) => ProtectedData.Get(progressKey + quest);

    /// <summary>Adds progress, even beyond the target.</summary>
    public void AddProgress(int quest, int value) =>
        ProtectedData.Set(progressKey + quest, GetProgress(quest).AddSaturated(value));

    public bool IsReached(int quest) => GetProgress(quest) >= Table.Quests[quest].Target;

    public bool IsClaimed(int quest) => ProtectedData.Get(claimKey + quest) == 1;

    public bool IsChestClaimed(int stage) => ProtectedData.Get(chestKey + stage) == 1;

    /// <summary>Points of the claimed quests.</summary>
    public int Points =>
        Enumerable.Range(0, Table.Quests.Count).Where(IsClaimed).Sum(quest => Table.Quests[quest].Points);

    public bool CanClaim(int quest) => IsReached(quest) && !IsClaimed(quest);

    public bool CanOpenChest(int stage) => Points >= PointsByChest[stage] && !IsChestClaimed(stage);

    /// <summary>Number of quests and chests to claim.</summary>
    public int ClaimableCount =>
        Enumerable.Range(0, Table.Quests.Count).Count(CanClaim)
        + Enumerable.Range(0, PointsByChest.Length).Count(CanOpenChest);

    public bool HasRedDot => ClaimableCount > 0;

    /// <summary>Returns false if there is nothing to claim.</summary>
    public bool TryClaim(int quest)
    {
        if (!CanClaim(quest))
            return false;
        ProtectedData.Set(claimKey + quest, 1);
        return true;
    }

    /// <inheritdoc cref="TryClaim"/>
    public bool TryOpenChest(int stage)
    {
        if (!CanOpenChest(stage))
            return false;
        ProtectedData.Set(chestKey + stage, 1);
        return true;
    }

    public void Reset()
    {
        for (int quest = 0; quest < Table.Quests.Count; quest++)
        {
            ProtectedData.Set(progressKey + quest, 0);
            ProtectedData.Set(claimKey + quest, 0);
        }
        for (int stage = 0; stage < PointsByChest.Length; stage++)
            ProtectedData.Set(chestKey + stage, 0);
    }
}
