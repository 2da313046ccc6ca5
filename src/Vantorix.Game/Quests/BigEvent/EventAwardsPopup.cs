/*
 * Builds one task entry per leaderboard place, counting up from 1, and then brings the popup to
 * the top.
 */
namespace Vantorix.Game;

/// <summary>Lists the award for each rank on the event leaderboard.</summary>
public sealed class EventAwardsPopup : SingletonPopup<EventAwardsPopup>
{
    public TaskList AwardList = null!;

    public void Show()
    {
        // Places are generated in ascending order, so sorting stays off; without a click handler,
        // entries only display their prizes.
        AwardList.ShowTasks(
            Enumerable
                .Range(1, EventAwards.PlaceCount)
                .Select(static place => new TaskEntry(
                    Localize("event_place_of", place),
                    Progress: 0,
                    Target: 0,
                    TaskState.Open,
                    EventRankAward.GetPrizes(place),
                    OnClick: null
                )),
            isSorted: false
        );
        ShowOnTop();
    }
}
