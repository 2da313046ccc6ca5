/*
 * Keeps the player's counts of pieces, chests and drone tickets in encoded storage and tells the
 * logs, analytics and quests about changes. An add method reads the stored count, adds with
 * AddSaturated and writes the sum back. The three chest types share AddChest, which finds the
 * storage key through ChestKeys. Separately, AddEXPChest counts opened chests by chest number, and
 * ChestLevelOf turns such a count into a level and the experience at which that level began.
 * Nothing is cached, so each getter reads storage again.
 */
namespace Vantorix.Game;

// Pieces, chests and drone tickets.
public partial class ItemManager
{
    /// <summary>
    /// Indexed by the numeric value of TypeChest, so the order here has to match that enum.
    /// GetChest and SetChest use the length as the limit for valid types.
    /// </summary>
    static readonly string[] ChestKeys = [SaveKeys.NORMAL_CHEST, SaveKeys.EPIC_CHEST, SaveKeys.MYTHICAL_CHEST];

    /// <summary>Experience needed for each chest level, starting with level 1.</summary>
    public static readonly int[] expChestLv = [0, 10, 20, 40, 80, 150, 300, 600, 1000, 1500];

    public static int GetPiece() => GetEncoded(SaveKeys.PIECE);

    /// <summary>A negative value spends.</summary>
    public static void AddPiece(int value, PieceSource source, string? bindingToken, TransactionSource sourceTrans)
    {
        // Both counts are taken before anything is written, because the log entry needs the old
        // and the new one.
        int before = GetPiece();
        int after = before.AddSaturated(value);
        if (value != 0)
        {
            Report(
                $"UPDATE PIECE EXCEPTION: value {value}; Exception: ",
                log =>
                {
                    // The sign picks the event, and spending is logged as a positive amount: with
                    // 100 pieces, a value of -30 logs 30 spent, 100 before and 70 after.
                    if (value > 0)
                        log.OnObtainPiece(value, source, after, "", bindingToken, before, sourceTrans);
                    else
                        log.OnSpendPiece(-value, source, after, "", bindingToken, before, sourceTrans);
                }
            );
        }
        // Written before the cloud save is requested, so that the save can include the new count.
        SetEncoded(SaveKeys.PIECE, after);
        SaveToCloud(SendSaveReason.AddPiece);
    }

    public static int GetNormalChest() => GetEncoded(SaveKeys.NORMAL_CHEST);

    public static int GetEpicChest() => GetEncoded(SaveKeys.EPIC_CHEST);

    public static int GetMythicalChest() => GetEncoded(SaveKeys.MYTHICAL_CHEST);

    public static int GetChest(TypeChest chest) =>
        (int)chest < ChestKeys.Length ? GetEncoded(ChestKeys[(int)chest]) : 0;

    /// <summary>
    /// A type beyond ChestKeys is ignored without an error. The result is 0 in either case, so it
    /// doesn't tell whether anything was written.
    /// </summary>
    public static int SetChest(TypeChest chest, int amount)
    {
        if ((int)chest < ChestKeys.Length)
            SetEncoded(ChestKeys[(int)chest], amount);
        return 0;
    }

    public static void AddNormalChest(
        int value,
        CollectChest source,
        string? bindingToken,
        TransactionSource sourceTrans
    ) => AddChest(TypeChest.NormalChest, value, source, bindingToken, sourceTrans);

    public static void AddEpicChest(
        int value,
        CollectChest source,
        string? bindingToken,
        TransactionSource sourceTrans
    ) => AddChest(TypeChest.EpicChest, value, source, bindingToken, sourceTrans);

    public static void AddMythicalChest(
        int value,
        CollectChest source,
        string? bindingToken,
        TransactionSource sourceTrans
    ) => AddChest(TypeChest.MythicalChest, value, source, bindingToken, sourceTrans);

    static void AddChest(
        TypeChest chest,
        int value,
        CollectChest source,
        string? bindingToken,
        TransactionSource sourceTrans
    )
    {
        int after = GetChest(chest).AddSaturated(value);
        SetChest(chest, after);
        // Analytics counts the event once, whatever the amount, and only when chests are gained.
        if (value > 0)
            CountChest(chest, source);
        Report("", log => log.OnObtainChest(chest, value, source, after, bindingToken, sourceTrans));
    }

    static void CountChest(TypeChest chest, CollectChest source)
    {
        switch (chest)
        {
            case TypeChest.NormalChest:
                AnalyticsManager.Instance.CollectNormalChest(source);
                break;
            case TypeChest.EpicChest:
                AnalyticsManager.Instance.CollectEpicChest(source);
                break;
            case TypeChest.MythicalChest:
                AnalyticsManager.Instance.CollectMythicalChest(source);
                break;
        }
    }

    public static int GetEXPChest(int chest) => GetEncoded(SaveKeys.EXP_CHEST + chest);

    /// <summary>Counts a chest of this type that was opened.</summary>
    public static void AddEXPChest(int chest)
    {
        SetEncoded(SaveKeys.EXP_CHEST + chest, GetEXPChest(chest).AddSaturated(1));
        NewQuestManager.instance.AddDailyQuestProgress(NewQuestManager.OpenChest, 1);
        NewQuestManager.instance.AddWeeklyQuestProgress(NewQuestManager.OpenChests, 1);
    }

    /// <summary>Returns a level from 1 to 10.</summary>
    public static int GetLevelChest(int chest) => ChestLevelOf(GetEXPChest(chest)).Level;

    /// <summary>
    /// Returns the experience within the current level. On the first and the last level, that is all of it.
    /// </summary>
    public static int GetEXPChestUI(int chest)
    {
        // Read once, so that the level and the remainder come from the same count.
        int experience = GetEXPChest(chest);
        (int level, int start) = ChestLevelOf(experience);
        // The last level has no next threshold to count towards, so 3700 experience shows as 3700,
        // not as 0.
        return level == expChestLv.Length ? experience : experience - start;
    }

    /// <summary>
    /// Entries of expChestLv are steps, not totals, so they are summed on the way up. With 35
    /// experience, 10 reaches level 2 and 10 + 20 = 30 reaches level 3, but 30 + 40 = 70 is not
    /// reached: the result is level 3 with start 30. Level 10 begins at 3700.
    /// </summary>
    static (int Level, int Start) ChestLevelOf(int experience)
    {
        int level = 1;
        int start = 0;
        // The index is used before it is incremented: expChestLv[level] is the cost of going from
        // this level to the next.
        while (level < expChestLv.Length && experience >= start + expChestLv[level])
            start += expChestLv[level++];
        return (level, start);
    }

    public static int GetTicketMiniship() => GetEncoded(SaveKeys.TICKET);

    public static void AddTicketMiniship(
        int value,
        bool isCampaign,
        string? bindingToken,
        TransactionSource sourceTrans
    )
    {
        SetEncoded(SaveKeys.TICKET, GetTicketMiniship().AddSaturated(value));
        SaveToCloud(SendSaveReason.SetTicketMS);
        if (isCampaign)
            OnlineQuestManager.AddProgress((int)TypeBattleQuest.CAMPAIGN_QUEST, value);
        // Spent tickets and sources for which ForTickets gives null are left out of analytics, but
        // the log below still gets them.
        if (value > 0 && sourceTrans.ForTickets() is { } where)
            AnalyticsManager.Instance.CollectTicket(value, where);
        Report("", log => log.OnAddDroneTicket(value, bindingToken, sourceTrans));
    }
}
