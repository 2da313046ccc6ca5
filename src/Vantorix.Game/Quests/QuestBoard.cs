namespace Vantorix.Game;

/// <summary>
/// A list of quests that is reset regularly. Claimed quests give points, and the points unlock five chests.
/// </summary>
/// <param name="fileName">Name of the file that lists the quests.</param>
/// <param name="counterNames">What the quests can count. Each quest has the index of its name.</param>
public sealed class QuestBoard(
    string fileName,
    string[] counterNames,
    string progressKey,
    string claimKey,
    string chestKey
)
{
    /// <summary>Points needed for each chest.</summary>
    public static readonly int[] PointsByChest = [20, 40, 60, 80, 100];

    QuestTable? cachedTable;

    /// <summary>The quests in the order of their indices, under which their progress is stored.</summary>
    public QuestTable Table => cachedTable ??= ReadTable();

    QuestTable ReadTable()
    {
        QuestTable table = Assets.LoadShared<QuestTable>("Quests/" + fileName)!;
        table.Quests =
        [
            .. NumberedRows.Sort(table.Quests, quest => GetQuestIndex(quest.CounterName), $"Quests/{fileName}.xml"),
        ];
        return table;
    }

    int GetQuestIndex(string counterName)
    {
        int index = Array.IndexOf(counterNames, counterName);
        if (index < 0)
            throw new FormatException($"Quests/{fileName}.xml: unknown value \"{counterName}\" for counterName");
        return index;
    }

    public int GetProgress(int questIndex) => ProtectedData.Get(progressKey + questIndex);

    /// <summary>Adds progress, even beyond the target.</summary>
    public void AddProgress(int questIndex, int amount) =>
        ProtectedData.Set(progressKey + questIndex, GetProgress(questIndex).AddSaturated(amount));

    public bool IsReached(int questIndex) => GetProgress(questIndex) >= Table.Quests[questIndex].Target;

    public bool IsClaimed(int questIndex) => ProtectedData.Get(claimKey + questIndex) == 1;

    public bool IsChestClaimed(int chestIndex) => ProtectedData.Get(chestKey + chestIndex) == 1;

    /// <summary>Points of the claimed quests.</summary>
    public int Points =>
        Enumerable.Range(0, Table.Quests.Count).Where(IsClaimed).Sum(questIndex => Table.Quests[questIndex].Points);

    public bool CanClaim(int questIndex) => IsReached(questIndex) && !IsClaimed(questIndex);

    public bool CanOpenChest(int chestIndex) => Points >= PointsByChest[chestIndex] && !IsChestClaimed(chestIndex);

    /// <summary>Number of quests and chests to claim.</summary>
    public int ClaimableCount =>
        Enumerable.Range(0, Table.Quests.Count).Count(CanClaim)
        + Enumerable.Range(0, PointsByChest.Length).Count(CanOpenChest);

    public bool HasRedDot => ClaimableCount > 0;

    /// <summary>Returns false if there is nothing to claim.</summary>
    public bool TryClaim(int questIndex)
    {
        if (!CanClaim(questIndex))
            return false;
        ProtectedData.Set(claimKey + questIndex, 1);
        return true;
    }

    /// <inheritdoc cref="TryClaim"/>
    public bool TryOpenChest(int chestIndex)
    {
        if (!CanOpenChest(chestIndex))
            return false;
        ProtectedData.Set(chestKey + chestIndex, 1);
        return true;
    }

    public void Reset()
    {
        for (int questIndex = 0; questIndex < Table.Quests.Count; questIndex++)
        {
            ProtectedData.Set(progressKey + questIndex, 0);
            ProtectedData.Set(claimKey + questIndex, 0);
        }
        for (int chestIndex = 0; chestIndex < PointsByChest.Length; chestIndex++)
            ProtectedData.Set(chestKey + chestIndex, 0);
    }
}
