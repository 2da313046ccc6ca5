namespace Vantorix.Game;

/// <summary>
/// A list of quests that is reset regularly. Claimed quests give points, and the points unlock five chests.
/// </summary>
/// <param name="table">Name of the file that lists the quests.</param>
/// <param name="counterNames">What the quests can count. The index of a name is the number of the quest.</param>
public sealed class QuestBoard(
    string table,
    string[] counterNames,
    string progressKey,
    string claimKey,
    string chestKey
)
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
            .. NumberedRows.Sort(quests.Quests, quest => GetQuestNumber(quest.CounterName), $"Quests/{table}.xml"),
        ];
        return quests;
    }

    int GetQuestNumber(string counterName)
    {
        int number = Array.IndexOf(counterNames, counterName);
        if (number < 0)
            throw new FormatException($"Quests/{table}.xml: unknown value \"{counterName}\" for counterName");
        return number;
    }

    public int GetProgress(int quest) => ProtectedData.Get(progressKey + quest);

    /// <summary>Adds progress, even beyond the target.</summary>
    public void AddProgress(int quest, int amount) =>
        ProtectedData.Set(progressKey + quest, GetProgress(quest).AddSaturated(amount));

    public bool IsReached(int quest) => GetProgress(quest) >= Table.Quests[quest].Target;

    public bool IsClaimed(int quest) => ProtectedData.Get(claimKey + quest) == 1;

    public bool IsChestClaimed(int chest) => ProtectedData.Get(chestKey + chest) == 1;

    /// <summary>Points of the claimed quests.</summary>
    public int Points =>
        Enumerable.Range(0, Table.Quests.Count).Where(IsClaimed).Sum(quest => Table.Quests[quest].Points);

    public bool CanClaim(int quest) => IsReached(quest) && !IsClaimed(quest);

    public bool CanOpenChest(int chest) => Points >= PointsByChest[chest] && !IsChestClaimed(chest);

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
    public bool TryOpenChest(int chest)
    {
        if (!CanOpenChest(chest))
            return false;
        ProtectedData.Set(chestKey + chest, 1);
        return true;
    }

    public void Reset()
    {
        for (int quest = 0; quest < Table.Quests.Count; quest++)
        {
            ProtectedData.Set(progressKey + quest, 0);
            ProtectedData.Set(claimKey + quest, 0);
        }
        for (int chest = 0; chest < PointsByChest.Length; chest++)
            ProtectedData.Set(chestKey + chest, 0);
    }
}
