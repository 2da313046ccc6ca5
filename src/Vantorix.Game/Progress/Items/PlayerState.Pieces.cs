/*
 * Manages three balances in the save, card pieces, chests and drone tickets, together with the
 * level that each chest type gains by being opened. A change to a balance adds with saturation,
 * stores the result and reports it to the profile log; positive chest and ticket amounts can also
 * reach analytics. Pieces and tickets request a cloud save themselves, whereas chests do not.
 * Chest levels are not stored but worked out from the experience whenever they are asked for.
 */
namespace Vantorix.Game;

// Pieces, chests and drone tickets.
public partial class PlayerState
{
    /// <summary>
    /// Indexed by the number of the ChestType, so the order here must match the enum.
    /// </summary>
    static readonly string[] ChestKeys = [SaveKeys.NormalChests, SaveKeys.EpicChests, SaveKeys.MythicalChests];

    /// <summary>Experience needed for each chest level, starting with level 1.</summary>
    public static readonly int[] ExperienceByChestLevel = [0, 10, 20, 40, 80, 150, 300, 600, 1000, 1500];

    public static int GetPieces() => GetProtected(SaveKeys.CardPieces);

    /// <summary>A negative value spends.</summary>
    public static void AddOrSpendPieces(
        int value,
        PieceSource source,
        string? bindingToken,
        TransactionSource sourceTrans
    )
    {
        int before = GetPieces();
        // No result tells the caller whether the balance covered a spend, so that has to be
        // checked with GetPieces beforehand.
        int after = before.AddSaturated(value);
        // A value of 0 is not logged, but the balance is still written and uploaded below.
        if (value != 0)
        {
            ReportToProfileLog(
                $"UPDATE PIECE EXCEPTION: value {value}; Exception: ",
                log =>
                {
                    if (value > 0)
                        log.LogPiecesEarned(value, source, after, "", bindingToken, before, sourceTrans);
                    else
                        log.LogPiecesSpent(-value, source, after, "", bindingToken, before, sourceTrans);
                }
            );
        }
        SetProtected(SaveKeys.CardPieces, after);
        SaveToCloud(SaveUploadReason.AddPiece);
    }

    public static int GetNormalChests() => GetProtected(SaveKeys.NormalChests);

    public static int GetEpicChests() => GetProtected(SaveKeys.EpicChests);

    public static int GetMythicalChests() => GetProtected(SaveKeys.MythicalChests);

    public static int GetChests(ChestType chest) =>
        (int)chest < ChestKeys.Length ? GetProtected(ChestKeys[(int)chest]) : 0;

    /// <summary>
    /// Types without a key are ignored, and the result is 0 either way, so it does not show whether
    /// anything was stored.
    /// </summary>
    public static int SetChests(ChestType chest, int amount)
    {
        if ((int)chest < ChestKeys.Length)
            SetProtected(ChestKeys[(int)chest], amount);
        return 0;
    }

    public static void AddNormalChests(
        int value,
        ChestSource source,
        string? bindingToken,
        TransactionSource sourceTrans
    ) => AddChests(ChestType.NormalChest, value, source, bindingToken, sourceTrans);

    public static void AddEpicChests(
        int value,
        ChestSource source,
        string? bindingToken,
        TransactionSource sourceTrans
    ) => AddChests(ChestType.EpicChest, value, source, bindingToken, sourceTrans);

    public static void AddMythicalChests(
        int value,
        ChestSource source,
        string? bindingToken,
        TransactionSource sourceTrans
    ) => AddChests(ChestType.MythicalChest, value, source, bindingToken, sourceTrans);

    static void AddChests(
        ChestType chest,
        int value,
        ChestSource source,
        string? bindingToken,
        TransactionSource sourceTrans
    )
    {
        // The new balance is worked out first because both the save and the profile log need it.
        int after = GetChests(chest).AddSaturated(value);
        SetChests(chest, after);
        // Analytics counts only chests gained, while the profile log below gets every change,
        // including zero and negative ones.
        if (value > 0)
            ReportChestToAnalytics(chest, source);
        ReportToProfileLog("", log => log.LogChestsEarned(chest, value, source, after, bindingToken, sourceTrans));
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

    public static int GetChestExperience(int chest) => GetProtected(SaveKeys.ChestExperience + chest);

    /// <summary>Counts a chest of this type that was opened.</summary>
    public static void CountOpenedChest(int chest)
    {
        // One opened chest is worth one experience point. The number of chests owned is not
        // lowered here, so the caller has to do that.
        SetProtected(SaveKeys.ChestExperience + chest, GetChestExperience(chest).AddSaturated(1));
        QuestManager.Instance.AddDailyQuestProgress(QuestManager.OpenChest, 1);
        QuestManager.Instance.AddWeeklyQuestProgress(QuestManager.OpenChests, 1);
    }

    /// <summary>Returns a level from 1 to 10.</summary>
    public static int GetChestLevel(int chest) => ChestLevelOf(GetChestExperience(chest)).Level;

    /// <summary>
    /// Returns the experience within the current level. On the first and the last level, that is all of it.
    /// </summary>
    public static int GetExperienceInChestLevel(int chest)
    {
        int experience = GetChestExperience(chest);
        (int level, int start) = ChestLevelOf(experience);
        // With 35 experience the level is 3 and starts at 30, so the result is 5. The last level
        // starts at 3700 and has no next step, so 4000 stays 4000.
        return level == ExperienceByChestLevel.Length ? experience : experience - start;
    }

    static (int Level, int Start) ChestLevelOf(int experience)
    {
        int level = 1;
        int start = 0;
        // Each table entry is the cost of one step, not a running total. For 35 experience, 10
        // leads to level 2 and 20 more to level 3, which starts at 30; level 4 would need 70. The
        // length check comes first, so the last level never reads past the table.
        while (level < ExperienceByChestLevel.Length && experience >= start + ExperienceByChestLevel[level])
            start += ExperienceByChestLevel[level++];
        return (level, start);
    }

    public static int GetDroneTickets() => GetProtected(SaveKeys.DroneTickets);

    public static void AddDroneTickets(int value, bool isCampaign, string? bindingToken, TransactionSource sourceTrans)
    {
        SetProtected(SaveKeys.DroneTickets, GetDroneTickets().AddSaturated(value));
        SaveToCloud(SaveUploadReason.SetTicketMS);
        if (isCampaign)
            MissionTrack.AddProgress((int)BattlePassQuestKind.CampaignQuest, value);
        // Sources for which ForTickets returns null are left out of analytics, but still appear in
        // the profile log.
        if (value > 0 && sourceTrans.ForTickets() is { } where)
            AnalyticsManager.Instance.ReportTicketsEarned(value, where);
        ReportToProfileLog("", log => log.LogDroneTickets(value, bindingToken, sourceTrans));
    }
}
