namespace Vantorix.Game;

/// <summary>
/// The mission track: for a week, four quests in each of four kinds, one after the other. A kind has one running total, on which
/// each of its quests has a higher target.
/// </summary>
public static partial class OnlineQuestManager
{
    public const int Kinds = 4, QuestsEach = 4, FirstLevel = 30;
    const int Bosses = 45, BossesInTheTrack = 40;

    static List<BattlePass> Table => Assets.Data<List<BattlePass>>("01 FendrelJson/BattlePass")!;

    public static BattlePass QuestOf(int typeQuest, int numQuest) => Table[typeQuest * QuestsEach + numQuest];

    public static int GetProgress(int typeQuest) => DecodeData.Get(GAMESTATE.BATTLE_PASS_PROGRESS + typeQuest);

    /// <summary>Counts while the kind has quests left, in the present week, whoever has looked at it.</summary>
    public static void AddProgress(int typeQuest, int progress)
    {
        BeginWeek();
        if (!IsFinished(typeQuest))
            DecodeData.Set(GAMESTATE.BATTLE_PASS_PROGRESS + typeQuest, GetProgress(typeQuest).AddSaturated(progress));
    }

    /// <summary>0 to 4, which is all of them claimed.</summary>
    public static int GetCurrentQuest(int typeQuest) => DecodeData.Get(GAMESTATE.BATTLE_PASS_CURRENT + typeQuest);

    public static bool IsFinished(int typeQuest) => GetCurrentQuest(typeQuest) >= QuestsEach;

    /// <summary>The quest that is due has reached its target.</summary>
    public static bool GetNotiQuestDone(int typeQuest) =>
        !IsFinished(typeQuest) && GetProgress(typeQuest) >= QuestOf(typeQuest, GetCurrentQuest(typeQuest)).require;

    public static int Waiting => Enumerable.Range(0, Kinds).Count(GetNotiQuestDone);

    public static bool IsNotiQuestDone() => Waiting > 0;

    /// <summary>A beaten boss counts once a week. They are numbered from 1.</summary>
    public static void CountBoss(int boss)
    {
        BeginWeek();
        if (boss is < 1 or > Bosses || GetBossKilled(boss))
            return;
        DecodeData.Set("BattleBossKilled" + (boss - 1), 1);
        AddProgress((int)TypeBattleQuest.BOSS_QUEST, 1);
    }

    public static bool GetBossKilled(int boss) => DecodeData.Get("BattleBossKilled" + (boss - 1)) == 1;

    /// <summary>The first boss that would still count this week, 0 when there is none.</summary>
    public static int GetBossCanPlay() => Enumerable.Range(1, BossesInTheTrack).FirstOrDefault(static boss => !GetBossKilled(boss));

    /// <summary>The skin of the matrix whose pieces the track pays.</summary>
    public static SkinMatrixSale GetSkinCanClaim()
    {
        if (DecodeData.Get("QSKM") == 0)
            ItemManager.ResetNowDayMatrix();
        return (SkinMatrixSale)DecodeData.Get("QSKM");
    }

    public static void SetSkinCanClaim(int skin) => DecodeData.Set("QSKM", skin);
}
