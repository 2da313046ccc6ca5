namespace Vantorix.Game;

/// <summary>
/// The mission track: each week there are four kinds of quests, and four quests of each kind, one after the other. A
/// kind has one running total, and each of its quests has a higher target.
/// </summary>
public static partial class OnlineQuestManager
{
    public const int Kinds = 4;
    public const int QuestsEach = 4;
    public const int FirstLevel = 30;
    const int BossCount = 45;
    const int TrackBossCount = 40;
    const string BossKilledKey = "BattleBossKilled";

    static List<BattlePass> Table => Assets.Data<List<BattlePass>>("01 FendrelJson/BattlePass")!;

    public static BattlePass QuestOf(int typeQuest, int numQuest) => Table[typeQuest * QuestsEach + numQuest];

    public static int GetProgress(int typeQuest) => DecodeData.Get(SaveKeys.BATTLE_PASS_PROGRESS + typeQuest);

    /// <summary>
    /// Adds progress to a kind until all its quests are claimed. Starts a new week first, if necessary.
    /// </summary>
    public static void AddProgress(int typeQuest, int progress)
    {
        BeginWeek();
        if (!IsFinished(typeQuest))
            DecodeData.Set(SaveKeys.BATTLE_PASS_PROGRESS + typeQuest, GetProgress(typeQuest).AddSaturated(progress));
    }

    /// <summary>Returns the index of the current quest, from 0; 4 if all are claimed.</summary>
    public static int GetCurrentQuest(int typeQuest) => DecodeData.Get(SaveKeys.BATTLE_PASS_CURRENT + typeQuest);

    public static bool IsFinished(int typeQuest) => GetCurrentQuest(typeQuest) >= QuestsEach;

    /// <summary>Returns whether the current quest has reached its target.</summary>
    public static bool GetNotiQuestDone(int typeQuest) =>
        !IsFinished(typeQuest) && GetProgress(typeQuest) >= QuestOf(typeQuest, GetCurrentQuest(typeQuest)).require;

    public static int ClaimableCount => Enumerable.Range(0, Kinds).Count(GetNotiQuestDone);

    public static bool IsNotiQuestDone() => ClaimableCount > 0;

    /// <summary>Counts a beaten boss, each boss once a week. Bosses are numbered from 1.</summary>
    public static void CountBoss(int boss)
    {
        BeginWeek();
        if (boss is < 1 or > BossCount || GetBossKilled(boss))
            return;
        DecodeData.Set(BossKilledKey + (boss - 1), 1);
        AddProgress((int)TypeBattleQuest.BOSS_QUEST, 1);
    }

    public static bool GetBossKilled(int boss) => DecodeData.Get(BossKilledKey + (boss - 1)) == 1;

    /// <summary>Returns the first boss that has not counted this week; 0 if there is none.</summary>
    public static int GetBossCanPlay() =>
        Enumerable.Range(1, TrackBossCount).FirstOrDefault(static boss => !GetBossKilled(boss));

    /// <summary>Returns the matrix skin whose pieces are a reward of the mission track.</summary>
    public static SkinMatrixSale GetSkinCanClaim()
    {
        if (DecodeData.Get(SaveKeys.QUEST_SKIN_MATRIX) == 0)
            ItemManager.ResetNowDayMatrix();
        return (SkinMatrixSale)DecodeData.Get(SaveKeys.QUEST_SKIN_MATRIX);
    }

    public static void SetSkinCanClaim(int skin) => DecodeData.Set(SaveKeys.QUEST_SKIN_MATRIX, skin);
}
