namespace Vantorix.Game;

/// <summary>
/// The mission track: each week there are four kinds of quests, and four quests of each kind, one after the other. A
/// kind has one running total, and each of its quests has a higher target.
/// </summary>
public static partial class MissionTrack
{
    public const int KindCount = 4;
    public const int QuestsPerKind = 4;
    public const int MinPlayerLevel = 30;
    const int BossCount = 45;

    /// <summary>The highest boss that the mission track proposes.</summary>
    const int TrackBossCount = 40;

    public static List<MissionTrackQuest> Quests => Assets.LoadShared<List<MissionTrackQuest>>("Quests/MissionTrack")!;

    public static MissionTrackQuest GetQuest(int kind, int index) => Quests[kind * QuestsPerKind + index];

    public static int GetProgress(int kind) => ProtectedData.Get(SaveKeys.MissionTrackProgress + kind);

    /// <summary>
    /// Adds progress to a kind until all its quests are claimed. Starts a new week first, if necessary.
    /// </summary>
    public static void AddProgress(int kind, int progress)
    {
        BeginWeek();
        if (!HasClaimedAllQuests(kind))
            ProtectedData.Set(SaveKeys.MissionTrackProgress + kind, GetProgress(kind).AddSaturated(progress));
    }

    /// <summary>Returns the index of the current quest, from 0; 4 if all are claimed.</summary>
    public static int GetCurrentQuestIndex(int kind) => ProtectedData.Get(SaveKeys.MissionTrackStep + kind);

    public static bool HasClaimedAllQuests(int kind) => GetCurrentQuestIndex(kind) >= QuestsPerKind;

    /// <summary>Returns whether the current quest has reached its target.</summary>
    public static bool IsCurrentQuestDone(int kind) =>
        !HasClaimedAllQuests(kind) && GetProgress(kind) >= GetQuest(kind, GetCurrentQuestIndex(kind)).Target;

    public static int ClaimableCount => Enumerable.Range(0, KindCount).Count(IsCurrentQuestDone);

    public static bool HasClaimable() => ClaimableCount > 0;

    // Saves count these bosses from 0.
    static string GetBossKey(int boss) => "BattleBossKilled" + (boss - 1);

    /// <summary>Counts a beaten boss, each boss once a week.</summary>
    public static void CountBoss(int boss)
    {
        BeginWeek();
        if (boss is < 1 or > BossCount || IsBossCounted(boss))
            return;
        ProtectedData.Set(GetBossKey(boss), 1);
        AddProgress((int)MissionTrackKind.BossQuest, 1);
    }

    public static bool IsBossCounted(int boss) => ProtectedData.Get(GetBossKey(boss)) == 1;

    /// <summary>Returns the first boss that has not counted this week; 0 if there is none.</summary>
    public static int FindUncountedBoss() =>
        Enumerable.Range(1, TrackBossCount).FirstOrDefault(static boss => !IsBossCounted(boss));

    /// <summary>Returns the matrix skin whose pieces are a reward of the mission track.</summary>
    public static WeeklySaleSkin GetRewardSkin()
    {
        if (ProtectedData.Get(SaveKeys.MissionTrackRewardSkin) == 0)
            MatrixStock.StartNextSkinSale();
        return (WeeklySaleSkin)ProtectedData.Get(SaveKeys.MissionTrackRewardSkin);
    }

    public static void SetRewardSkin(int skin) => ProtectedData.Set(SaveKeys.MissionTrackRewardSkin, skin);
}
