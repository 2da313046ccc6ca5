/*
 * Declares the home screen entries for quests, the seven days, the battle pass, missions and
 * events. Counts and notes sit behind delegates, so they are worked out when asked for and not
 * when the static fields are set up. Tasks names a scene, while the others open a popup through
 * OpenAction.
 */
namespace Vantorix.Game;

public static partial class HomeEntries
{
    public static readonly HomeEntry Tasks = new("home_quests", "icons/quest", HomePlace.Bottom, order: 20)
    {
        UnlockLevel = 5,
        Scene = "Quest",
        NewsCount = static () =>
        {
            // The play time may have completed a quest meanwhile.
            QuestManager.Instance.CreditPlayTime();
            // Adds up three separate sources, so 2 quests, 1 gold task and no achievement give 3.
            // The play time has to be credited before this sum, or a quest that it completes would
            // be missing.
            return QuestManager.Instance.ClaimableCount
                + DailyGoldTasks.ClaimableCount
                + AchievementManager.ClaimableCount;
        },
    };

    public static readonly HomeEntry SevenDays = new("home_seven_days", "icons/gift", HomePlace.Right, order: 20)
    {
        UnlockLevel = 5,
        AnnounceLevel = 1,
        OpenAction = static () => SevenDaysPopup.Instance.Show(),
        IsNeeded = MilestoneRewards.IsSevenDaysOffered,
        NewsCount = static () => MilestoneRewards.ClaimableCount,
        ShouldReturnToday = MilestoneRewards.HasClaimable,
        Note = static () => $"{MilestoneRewards.DaysPlayed}/{MilestoneRewards.LastPlayDay}",
    };

    /// <summary>
    /// ShouldReturnToday is true exactly when the news count is above zero, because both read
    /// ClaimableCount.
    /// </summary>
    public static readonly HomeEntry BattlePass = new("home_battle_pass", "icons/pass", HomePlace.Left, order: 20)
    {
        UnlockLevel = 13,
        OpenAction = static () => BattlePassPopup.Instance.Show(),
        NewsCount = static () => BattlePassManager.ClaimableCount,
        ShouldReturnToday = static () => BattlePassManager.ClaimableCount > 0,
        Note = static () => Localize("level_number", BattlePassManager.GetLevel()),
    };

    /// <summary>
    /// The note gives whole days from one day up, so 50 hours count as 2 days, and a clock below
    /// that.
    /// </summary>
    public static readonly HomeEntry Missions = new("home_missions", "icons/target", HomePlace.Left, order: 50)
    {
        UnlockLevel = MissionTrack.MinPlayerLevel,
        OpenAction = static () => MissionTrackPopup.Instance.Show(),
        NewsCount = static () => MissionTrack.ClaimableCount,
        Note = static () => EventTime.FormatTimeLeft(MissionTrack.RenewAndGetTimeLeft()),
    };

    /// <summary>
    /// The count covers entries with a red dot, while HasUnseenEvent needs just one entry whose
    /// start or end is to be announced.
    /// </summary>
    public static readonly HomeEntry Events = new("home_events", "icons/festival", HomePlace.Left, order: 30)
    {
        UnlockLevel = GameNumbers.EventUnlockLevel,
        AnnounceLevel = 18,
        OpenAction = static () => EventListPopup.Instance.Show(),
        NewsCount = static () => EventListEntry.All.Count(static entry => entry.HasRedDot),
        HasUnseenEvent = static () =>
            EventListEntry.All.Any(static entry => entry.ShouldAnnounceStart || entry.ShouldAnnounceEnd),
        Note = EventListEntry.GetHomeButtonText,
    };
}
