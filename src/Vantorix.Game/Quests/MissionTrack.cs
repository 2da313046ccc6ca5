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

    /// <summary>The last boss to which the "Go" button of a quest leads.</summary>
    const int LastProposedBoss = 40;

    /// <summary>The four kinds of quests.</summary>
    public static readonly MissionTrackKind[] Kinds =
    [
        MissionTrackKind.Campaign,
        MissionTrackKind.Endless,
        MissionTrackKind.Boss,
        MissionTrackKind.Match,
    ];

    public static List<MissionTrackQuest> Quests => Assets.LoadShared<List<MissionTrackQuest>>("Quests/MissionTrack")!;

    /// <param name="index">Index of the quest within its kind, from 0 to 3.</param>
    public static MissionTrackQuest GetQuest(MissionTrackKind kind, int index) =>
        Quests[(int)kind * QuestsPerKind + index];

    static string GetProgressKey(MissionTrackKind kind) => SaveKeys.MissionTrackProgress + (int)kind;

    static string GetCurrentQuestKey(MissionTrackKind kind) => SaveKeys.MissionTrackStep + (int)kind;

    public static int GetProgress(MissionTrackKind kind) => ProtectedData.Get(GetProgressKey(kind));

    /// <summary>
    /// Adds progress to a kind until all its quests are claimed. Starts a new week first, if necessary.
    /// </summary>
    public static void AddProgress(MissionTrackKind kind, int progress)
    {
        BeginWeekIfDue();
        if (!HasClaimedAllQuests(kind))
            ProtectedData.Set(GetProgressKey(kind), GetProgress(kind).AddSaturated(progress));
    }

    /// <summary>Returns the index of the current quest, from 0; 4 if all are claimed.</summary>
    public static int GetCurrentQuestIndex(MissionTrackKind kind) => ProtectedData.Get(GetCurrentQuestKey(kind));

    public static bool HasClaimedAllQuests(MissionTrackKind kind) => GetCurrentQuestIndex(kind) >= QuestsPerKind;

    /// <summary>Returns whether the current quest has reached its target.</summary>
    public static bool IsCurrentQuestDone(MissionTrackKind kind) =>
        !HasClaimedAllQuests(kind) && GetProgress(kind) >= GetQuest(kind, GetCurrentQuestIndex(kind)).Target;

    public static int ClaimableCount => Kinds.Count(IsCurrentQuestDone);

    public static bool HasClaimable() => ClaimableCount > 0;

    // Saves count these bosses from 0.
    static string GetBossKey(int boss) => "BattleBossKilled" + (boss - 1);

    /// <summary>Counts a beaten boss, each boss once a week.</summary>
    public static void CountBoss(int boss)
    {
        BeginWeekIfDue();
        if (boss is < 1 or > GameNumbers.BossCount || IsBossCounted(boss))
            return;
        ProtectedData.Set(GetBossKey(boss), 1);
        AddProgress(MissionTrackKind.Boss, 1);
    }

    public static bool IsBossCounted(int boss) => ProtectedData.Get(GetBossKey(boss)) == 1;

    /// <summary>Returns the first boss that has not counted this week; 0 if there is none.</summary>
    public static int FindUncountedBoss() =>
        Enumerable.Range(1, LastProposedBoss).FirstOrDefault(static boss => !IsBossCounted(boss));

    /// <summary>Returns the matrix skin whose pieces are a reward of the mission track.</summary>
    public static WeeklySaleSkin GetRewardSkin()
    {
        // There is none yet, or only a newer version on another device knows it.
        if (!Enum.IsDefined((WeeklySaleSkin)ProtectedData.Get(SaveKeys.MissionTrackRewardSkin)))
            SkinOfTheWeek.StartNext();
        return (WeeklySaleSkin)ProtectedData.Get(SaveKeys.MissionTrackRewardSkin);
    }

    public static void SetRewardSkin(int skin) => ProtectedData.Set(SaveKeys.MissionTrackRewardSkin, skin);
}
