namespace Vantorix.Game;

/// <summary>
/// The player's pieces, chests and drone tickets. Each change is also reported to the statistics and to the profile
/// log.
/// </summary>
public static class ItemStock
{
    /// <summary>Keys of the number of chests. Golden chests are in <see cref="GoldenShipStock"/>.</summary>
    static readonly Dictionary<ChestType, string> ChestKeys = new()
    {
        [ChestType.NormalChest] = SaveKeys.NormalChests,
        [ChestType.EpicChest] = SaveKeys.EpicChests,
        [ChestType.MythicalChest] = SaveKeys.MythicalChests,
    };

    /// <summary>
    /// Experience needed to reach each chest level from the one before, starting with level 1. Players gain it by
    /// opening chests.
    /// </summary>
    public static readonly int[] ExperienceByChestLevel = [0, 10, 20, 40, 80, 150, 300, 600, 1000, 1500];

    public static int GetShipPieces() => PlayerValues.GetProtected(SaveKeys.ShipPieces);

    /// <summary>A negative amount spends.</summary>
    public static void AddOrSpendShipPieces(
        int amount,
        PieceSource source,
        string? bindingToken,
        TransactionSource transactionSource
    )
    {
        int before = GetShipPieces();
        int after = before.AddSaturated(amount);
        if (amount != 0)
        {
            ProfileChangeLog.Report(
                $"Cannot log a change of {amount} pieces: ",
                log =>
                {
                    if (amount > 0)
                        log.LogPiecesEarned(amount, source, before, after, transactionSource, bindingToken);
                    else
                        log.LogPiecesSpent(-amount, source, before, after, transactionSource, bindingToken);
                }
            );
        }
        PlayerValues.SetProtected(SaveKeys.ShipPieces, after);
        ProgressSync.RequestSave(isUrgent: false, SaveUploadReason.AddPiece);
    }

    public static int GetChests(ChestType chest) => PlayerValues.GetProtected(ChestKeys[chest]);

    public static void SetChests(ChestType chest, int amount) => PlayerValues.SetProtected(ChestKeys[chest], amount);

    /// <param name="amount">A negative amount takes chests away.</param>
    public static void AddChests(
        ChestType chest,
        int amount,
        ChestSource source,
        string? bindingToken,
        TransactionSource transactionSource
    )
    {
        int after = GetChests(chest).AddSaturated(amount);
        SetChests(chest, after);
        if (amount > 0)
            ReportChestToAnalytics(chest, source);
        ProfileChangeLog.Report(
            "Cannot log chests: ",
            log => log.LogChests(chest, amount, source, after, transactionSource, bindingToken)
        );
    }

    static void ReportChestToAnalytics(ChestType chest, ChestSource source)
    {
        switch (chest)
        {
            case ChestType.NormalChest:
                AnalyticsManager.Instance.ReportNormalChestEarned(source);
                break;
            case ChestType.EpicChest:
                AnalyticsManager.Instance.ReportEpicChestEarned(source);
                break;
            case ChestType.MythicalChest:
                AnalyticsManager.Instance.ReportMythicalChestEarned(source);
                break;
        }
    }

    public static int GetChestExperience(ChestType chest) =>
        PlayerValues.GetProtected(SaveKeys.ChestExperience + (int)chest);

    /// <summary>Each opened chest adds to the experience of its type.</summary>
    public static void CountOpenedChest(ChestType chest)
    {
        PlayerValues.SetProtected(SaveKeys.ChestExperience + (int)chest, GetChestExperience(chest).AddSaturated(1));
        QuestManager.Instance.AddDailyQuestProgress(DailyQuest.OpenChest, 1);
        QuestManager.Instance.AddWeeklyQuestProgress(WeeklyQuest.OpenChests, 1);
    }

    /// <summary>Returns a level from 1 to 10.</summary>
    public static int GetChestLevel(ChestType chest) => CalculateChestLevel(GetChestExperience(chest)).Level;

    /// <summary>
    /// Returns the experience gained since the start of the current level. On the last level, returns all experience.
    /// </summary>
    public static int GetExperienceInChestLevel(ChestType chest)
    {
        int experience = GetChestExperience(chest);
        (int level, int start) = CalculateChestLevel(experience);
        bool isLastLevel = level == ExperienceByChestLevel.Length;
        return isLastLevel ? experience : experience - start;
    }

    /// <summary>Returns the level, and the total experience at which it starts.</summary>
    static (int Level, int Start) CalculateChestLevel(int experience)
    {
        int level = 1;
        int start = 0;
        while (level < ExperienceByChestLevel.Length)
        {
            int startOfNext = start + ExperienceByChestLevel[level];
            if (experience < startOfNext)
                break;
            start = startOfNext;
            level++;
        }
        return (level, start);
    }

    public static int GetDroneTickets() => PlayerValues.GetProtected(SaveKeys.DroneTickets);

    /// <param name="amount">A negative amount spends.</param>
    /// <param name="isCampaign">Whether the tickets count for the campaign quest of the battle pass.</param>
    public static void AddDroneTickets(
        int amount,
        bool isCampaign,
        string? bindingToken,
        TransactionSource transactionSource
    )
    {
        PlayerValues.SetProtected(SaveKeys.DroneTickets, GetDroneTickets().AddSaturated(amount));
        ProgressSync.RequestSave(isUrgent: false, SaveUploadReason.SetTicketMS);
        if (isCampaign)
            MissionTrack.AddProgress(MissionTrackKind.Campaign, amount);
        if (amount > 0 && transactionSource.ToDroneTicketSource() is { } where)
            AnalyticsManager.Instance.ReportTicketsEarned(amount, where);
        ProfileChangeLog.Report(
            "Cannot log drone tickets: ",
            log => log.LogDroneTickets(amount, transactionSource, bindingToken)
        );
    }
}
