namespace Vantorix.Game;

/// <summary>
/// A list of quests that is reset regularly. Claimed quests give points, and the points unlock five chests.
/// </summary>
public sealed class QuestBoard(string table, string[] counts, string progressKey, string claimKey, string chestKey)
{
    /// <summary>Points needed for each chest.</summary>
    public static readonly int[] pointStage = [20, 40, 60, 80, 100];

    SODailyQuest? read;

    /// <summary>The quests in the order of the numbers under which their progress is stored.</summary>
    public SODailyQuest Table => read ??= Read();

    SODailyQuest Read()
    {
        SODailyQuest quests = Assets.Data<SODailyQuest>("Quests/" + table)!;
        quests.listQuest =
        [
            .. NumberedRows.InOrder(quests.listQuest, quest => NumberOf(quest.counts), $"Quests/{table}.xml"),
        ];
        return quests;
    }

    int NumberOf(string counter) =>
        Array.IndexOf(counts, counter) is >= 0 and var number
            ? number
            : throw new FormatException($"Quests/{table}.xml: unknown value \"{counter}\" for counts");

    public int GetProgress(int quest) => DecodeData.Get(progressKey + quest);

    /// <summary>Adds progress, even beyond the target.</summary>
    public void AddProgress(int quest, int value) =>
        DecodeData.Set(progressKey + quest, GetProgress(quest).AddSaturated(value));

    public bool IsReached(int quest) => GetProgress(quest) >= Table.listQuest[quest].target;

    public bool IsClaimed(int quest) => DecodeData.Get(claimKey + quest) == 1;

    public bool IsChestClaimed(int stage) => DecodeData.Get(chestKey + stage) == 1;

    /// <summary>Points of the claimed quests.</summary>
    public int Points =>
        Enumerable.Range(0, Table.listQuest.Count).Where(IsClaimed).Sum(quest => Table.listQuest[quest].questPoint);

    public bool CanClaim(int quest) => IsReached(quest) && !IsClaimed(quest);

    public bool CanOpen(int stage) => Points >= pointStage[stage] && !IsChestClaimed(stage);

    /// <summary>Number of quests and chests to claim.</summary>
    public int ClaimableCount =>
        Enumerable.Range(0, Table.listQuest.Count).Count(CanClaim)
        + Enumerable.Range(0, pointStage.Length).Count(CanOpen);

    public bool HasNotice => ClaimableCount > 0;

    /// <summary>Returns false if there is nothing to claim.</summary>
    public bool TryClaim(int quest)
    {
        if (!CanClaim(quest))
            return false;
        DecodeData.Set(claimKey + quest, 1);
        return true;
    }

    /// <inheritdoc cref="TryClaim"/>
    public bool TryOpen(int stage)
    {
        if (!CanOpen(stage))
            return false;
        DecodeData.Set(chestKey + stage, 1);
        return true;
    }

    public void Reset()
    {
        for (int quest = 0; quest < Table.listQuest.Count; quest++)
        {
            DecodeData.Set(progressKey + quest, 0);
            DecodeData.Set(claimKey + quest, 0);
        }
        for (int stage = 0; stage < pointStage.Length; stage++)
            DecodeData.Set(chestKey + stage, 0);
    }
}
